namespace Quillmoor.Engine;

public enum UIStepKind
{
    Scale, Alpha, Move, Rotate, Visible, Picture, Page, Sound, Transition, Label,
}

/// <summary>One step of a transition.</summary>
public sealed record UIStep(UIStepKind Kind, double At)
{
    /// <summary>The name of the child. Empty for the component itself.</summary>
    public string Of { get; init; } = "";

    public double Seconds { get; init; }

    public Ease Ease { get; init; } = Ease.QuadOut;

    /// <summary>Number of loops. Below 0, the step repeats forever.</summary>
    public int Times { get; init; } = 1;

    public bool BackAndForth { get; init; }

    /// <summary>The name of the time at which the step ends.</summary>
    public string Label { get; init; } = "";

    public Vector2 From { get; init; }

    public Vector2 To { get; init; }

    /// <summary>The image, sound, transition or controller page of the step.</summary>
    public string Text { get; init; } = "";

    public double End => At + (Times < 0 ? double.PositiveInfinity : Seconds * Times);

    /// <summary>Returns the progress of the value, from 0 to 1, some seconds after the start of the step.</summary>
    public float PartAt(double since)
    {
        if (Seconds <= 0)
            return 1;
        since = Math.Max(0, since);
        var turn = Math.Floor(since / Seconds);
        var over = Times >= 0 && turn >= Times;
        var part = over ? 1 : (float)(since / Seconds - turn);
        var isBack = BackAndForth && (over ? Times - 1 : turn) % 2 == 1;
        return Easing.At(Ease, isBack ? 1 - part : part);
    }
}

/// <summary>A transition as it is defined in the file of a layout or template.</summary>
public sealed record UITransitionPlan(string Name, IReadOnlyList<UIStep> Steps)
{
    /// <summary>True if the transition plays automatically when the component is added to the stage.</summary>
    public bool IsAuto { get; init; }

    public int Times { get; init; } = 1;

    public double Seconds { get; } = Steps.Count == 0 ? 0 : Steps.Max(static step => step.End);
}
