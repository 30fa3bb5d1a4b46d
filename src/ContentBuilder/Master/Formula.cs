/*
 * Works out a formula while reading it, without building a tree. Value starts a reader at Sum,
 * which calls Product, Power and Operand in turn; the deeper the method, the tighter its signs
 * bind. They share the position "at", which moves forward only. Brackets and arguments lead back
 * to Sum, and a call of a named formula starts a new reader on that formula's text.
 */
using System.Globalization;

namespace ContentBuilder.Master;

/// <summary>
/// Arithmetic as it is written in tables: <c>+ - * / % ^</c>, brackets, names, and functions. A division gives a fraction.
/// </summary>
internal sealed class Formula
{
    /// <summary>
    /// Arguments are worked out before the call, so a failure in the number that "same" or "pick"
    /// leaves out still counts. pick(2, 10, 20) gives 20, and round(12.5, 5) gives 15.
    /// </summary>
    private static readonly Dictionary<string, Func<double[], double>> BuiltIn = new()
    {
        ["floor"] = static a => Math.Floor(a[0]),
        ["ceil"] = static a => Math.Ceiling(a[0]),
        ["min"] = static a => a.Min(),
        ["max"] = static a => a.Max(),
        // To the nearest multiple of the second number, or of 1.
        ["round"] = static a => a.Length > 1 ? Math.Round(a[0] / a[1], MidpointRounding.AwayFromZero) * a[1] : Math.Round(a[0], MidpointRounding.AwayFromZero),
        // The one of the other numbers that the first one counts off.
        ["pick"] = static a => a[(int)a[0]],
        // The third number if the first two are the same, else the fourth.
        ["same"] = static a => a[0] == a[1] ? a[2] : a[3],
    };

    /// <summary>
    /// Bounds formulas that call each other: without it, one that needs itself would overflow the
    /// stack, which can't be caught.
    /// </summary>
    public const int Deepest = 50;

    private readonly string text;
    private readonly Func<string, double> names;
    private readonly IReadOnlyDictionary<string, Named> formulas;
    private readonly int depth;
    private int at;

    /// <summary>A formula with a name and parameters.</summary>
    public sealed record Named(string[] Parameters, string Text);

    private Formula(string text, Func<string, double> names, IReadOnlyDictionary<string, Named> formulas, int depth) =>
        (this.text, this.names, this.formulas, this.depth) = (text, names, formulas, depth);

    /// <exception cref="FormatException">Says what is wrong with it.</exception>
    public static double Value(string text, Func<string, double> names, IReadOnlyDictionary<string, Named> formulas, int depth = 0)
    {
        var formula = new Formula(text, names, formulas, depth);
        var value = formula.Sum();
        // Whatever is left over is a mistake: "2 3" stops after the 2 and is refused.
        return formula.Peek() == '\0' ? value : throw formula.Wrong();
    }

    /// <summary>
    /// Goes from left to right, so 10 - 3 - 2 is 5.
    /// </summary>
    private double Sum()
    {
        var value = Product();
        while (true)
            if (Take('+'))
                value += Product();
            else if (Take('-'))
                value -= Product();
            else
                return value;
    }

    /// <summary>
    /// These are operations on doubles: dividing by zero throws nothing, and a remainder takes the
    /// sign of its left side.
    /// </summary>
    private double Product()
    {
        var value = Power();
        while (true)
            if (Take('*'))
                value *= Power();
            else if (Take('/'))
                value /= Power();
            else if (Take('%'))
                value %= Power();
            else
                return value;
    }

    /// <summary>
    /// The minus is taken before the operand, so -2^2 is -4. The exponent is read by Power again,
    /// so 2^3^2 is 2^9 = 512, and 2^-1 works.
    /// </summary>
    private double Power()
    {
        if (Take('-'))
            return -Power();
        var value = Operand();
        return Take('^') ? Math.Pow(value, Power()) : value;
    }

    private double Operand()
    {
        if (Take('('))
        {
            var value = Sum();
            return Take(')') ? value : throw Wrong();
        }
        // Skips spaces, so that the word starts at its first sign.
        Peek();
        var start = at;
        while (at < text.Length && (char.IsLetterOrDigit(text[at]) || text[at] is '.' or '_'))
            at++;
        var word = text[start..at];
        if (word == "")
            throw Wrong();
        // The first sign decides between number and name, so no name can begin with a digit: "2nd"
        // is refused as a number.
        if (char.IsDigit(word[0]))
        {
            var isNumber = double.TryParse(word, NumberStyles.Float, CultureInfo.InvariantCulture, out var number);
            return isNumber ? number : throw new FormatException($"'{word}' is no number");
        }
        return Take('(') ? Call(word) : names(word);
    }

    private double Call(string name)
    {
        var values = new List<double>();
        while (!Take(')'))
        {
            values.Add(Sum());
            // Only looks at the closing bracket and leaves it to the loop, which takes it and
            // ends.
            if (!Take(',') && Peek() != ')')
                throw Wrong();
        }
        // Built-in functions come first, so a named formula with the same name is never reached.
        if (BuiltIn.TryGetValue(name, out var function))
            return function([.. values]);
        if (!formulas.TryGetValue(name, out var named))
            throw new FormatException($"no formula '{name}'");
        if (named.Parameters.Length != values.Count)
            throw new FormatException($"'{name}' takes {named.Parameters.Length} values");
        if (depth > Deepest)
            throw new FormatException($"'{name}' needs itself");
        // Parameters hide outer names. Any other name is passed to the caller's lookup, so a
        // formula also sees the parameters of the one that calls it.
        return Value(named.Text, parameter => Array.IndexOf(named.Parameters, parameter) is >= 0 and var i ? values[i] : names(parameter), formulas, depth + 1);
    }

    private char Peek()
    {
        while (at < text.Length && text[at] == ' ')
            at++;
        return at < text.Length ? text[at] : '\0';
    }

    /// <summary>
    /// Moves past the sign only if it is there; otherwise just spaces are skipped, and another sign
    /// can be tried.
    /// </summary>
    private bool Take(char sign)
    {
        if (Peek() != sign)
            return false;
        at++;
        return true;
    }

    private FormatException Wrong() => new($"can't read '{text}' from '{text[Math.Min(at, text.Length)..]}' on");
}
