namespace Gloamhold.Pack;

/// <summary>A formula that can be evaluated. It returns a number, a text, a list or a row of a list.</summary>
delegate object Formula(Scope scope);
