namespace Quillmoor.Engine;

public enum UIStepKind
{
    Scale, Alpha, Move, Rotate, Visible, Picture, Page, Sound, Transition, Label,
}

/// <summary>One step of a transition: a value that moves, a value that is set, a sound, or only a label.</summary>
public sealed record UIStep(UIStepKind Kind, double At)
{
    /// <summary>The child by its name; empty for the component itself.</summary>
    public string Of { get; init; } = "";

    public double Seconds { get; init; }

    public Ease Ease { get; init; } = Ease.QuadOut;

    /// <summary>Turns, below 0 without end.</summary>
    public int Times { get; init; } = 1;

    public bool BackAndForth { get; init; }

    /// <summary>Names the end of the step.</summary>
    public string Label { get; init; } = "";

    public Vector2 From { get; init; }

    public Vector2 To { get; init; }

    /// <summary>The picture, the sound, the transition or the controller page that is meant.</summary>
    public string Text { get; init; } = "";

    public double End => At + (Times < 0 ? double.PositiveInfinity : Seconds * Times);

    /// <summary>How far the value has moved, some seconds after the step's start.</summary>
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

/// <summary>A transition of a layout or a template as its file describes it.</summary>
public sealed record UITransitionPlan(string Name, IReadOnlyList<UIStep> Steps)
{
    /// <summary>Plays by itself whenever the component comes onto the stage.</summary>
    public bool IsAuto { get; init; }

    public int Times { get; init; } = 1;

    public double Seconds { get; } = Steps.Count == 0 ? 0 : Steps.Max(static step => step.End);
}
