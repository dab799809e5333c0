/*
 * The constructor splits the text once into parts, each a stretch of plain text with the formula
 * after it, and Fill joins them again with the results for one scope. Faults in the braces thus
 * show on construction, faults in values on filling.
 */
using System.Globalization;

namespace Gloamhold.Pack;

/// <summary>A cell's text with formulas in braces: <c>{price * 2}</c>, or <c>{tier.no:000}</c> with a number format.</summary>
sealed class Template
{
    readonly List<(string Before, Formula Formula, string? Form)> _parts = [];
    readonly string _textAfterFormulas;

    public Template(string text, Balance balance)
    {
        int at = 0;
        while (text.IndexOf('{', at) is >= 0 and var open)
        {
            int close = text.IndexOf('}', open);
            if (close < 0)
                throw new TableFault("a { has no }");
            string formula = text[(open + 1)..close];
            // The last colon parts formula and format: {tier.no:000} has the format 000 and turns
            // 7 into 007.
            int colon = formula.LastIndexOf(':');
            if (int.TryParse(formula, out _)) // {0} is a placeholder that the game fills in
                _parts.Add((text[at..open], _ => $"{{{formula}}}", null));
            else
                _parts.Add((text[at..open], FormulaReader.Read(colon < 0 ? formula : formula[..colon], balance), colon < 0 ? null : formula[(colon + 1)..]));
            at = close + 1;
        }
        _textAfterFormulas = text[at..];
    }

    public string Fill(Scope scope)
    {
        if (_parts.Count == 0)
            return _textAfterFormulas;
        string text = "";
        // With a format the result must be a number, or ToNumber throws; without one, texts are
        // allowed and numbers keep at most six decimals.
        foreach (var (before, formula, form) in _parts)
            text += before + (form is null ? Value.ToText(formula(scope)) : Value.ToNumber(formula(scope)).ToString(form, CultureInfo.InvariantCulture));
        return text + _textAfterFormulas;
    }
}
