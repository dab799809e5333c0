namespace Gloamhold.Pack;

/// <summary>Gives a number, a text or a row of a list.</summary>
delegate object Formula(Scope scope);
