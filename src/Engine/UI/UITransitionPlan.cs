namespace Quillmoor.Engine;

internal enum UIStepKind
{
    Scale, Alpha, Move, Rotate, Visible, Page, Sound, Transition, Label,
}

/// <summary>One step of a transition: a value that moves, a value that is set, a sound, or only a label.</summary>
internal sealed record UIStep(UIStepKind Kind, double At)
{
    /// <summary>The child by its name; empty for the component itself.</summary>
    public string Of { get; init; } = "";

    public double Seconds { get; init; }

    public Ease Ease { get; init; } = Ease.QuadOut;

    public int Times { get; init; } = 1;

    public bool BackAndForth { get; init; }

    public string Label { get; init; } = "";

    public Vector2 From { get; init; }

    public Vector2 To { get; init; }

    /// <summary>The sound, the transition or the controller that is meant.</summary>
    public string Text { get; init; } = "";
}

/// <summary>A transition as its file describes it.</summary>
internal sealed record UITransitionPlan(string Name, IReadOnlyList<UIStep> Steps)
{
    public bool IsAuto { get; init; }

    public int Times { get; init; } = 1;

    public double Seconds { get; } = Steps.Count == 0 ? 0 : Steps.Max(static step => step.At + step.Seconds * Math.Max(1, step.Times));
}
