namespace Quillmoor;

/// <summary>Parses and evaluates an expression with numbers, + - * / % and parentheses.</summary>
internal sealed class Expression(string text)
{
    private int place;

    public double Evaluate()
    {
        var value = Sum();
        return place == text.Length ? value : throw Malformed();
    }

    private double Sum()
    {
        var value = Product();
        while (Take("+-") is { } sign)
            value += sign == '+' ? Product() : -Product();
        return value;
    }

    private double Product()
    {
        var value = Factor();
        while (Take("*/%") is { } sign)
        {
            var other = Factor();
            value = sign switch { '*' => value * other, '/' => value / other, _ => value % other };
        }
        return value;
    }

    private double Factor()
    {
        // A long row of signs would otherwise overflow the stack and crash the program.
        System.Runtime.CompilerServices.RuntimeHelpers.EnsureSufficientExecutionStack();
        if (Take("+-") is { } sign)
            return sign == '-' ? -Factor() : Factor();
        if (Take("(") != null)
        {
            var value = Sum();
            return Take(")") != null ? value : throw Malformed();
        }
        var start = place;
        while (place < text.Length && (char.IsAsciiDigit(text[place]) || text[place] == '.'))
            place++;
        var digits = text.AsSpan(start, place - start);
        if (!double.TryParse(digits, NumberStyles.AllowDecimalPoint, CultureInfo.InvariantCulture, out var number))
            throw Malformed();
        SkipBlanks();
        return number;
    }

    private char? Take(string signs)
    {
        SkipBlanks();
        if (place == text.Length || !signs.Contains(text[place]))
            return null;
        var sign = text[place++];
        SkipBlanks();
        return sign;
    }

    private void SkipBlanks()
    {
        while (place < text.Length && char.IsWhiteSpace(text[place]))
            place++;
    }

    private FormatException Malformed() => new($"'{text}' is not a valid expression at character {place + 1}.");
}
