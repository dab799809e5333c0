namespace Gloamhold;

/// <summary>A number that is hidden in memory. See <see cref="RandomData"/>.</summary>
public interface IGuarded<T>
{
    T data { get; set; }
}
