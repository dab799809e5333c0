namespace Gloamhold.Pack;

/// <summary>Turns one kind of asset into entries of the bundle, and says what is wrong with it.</summary>
interface IPacker
{
    void Pack(Packing packing);
}
