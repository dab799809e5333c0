namespace Gloamhold;

/// <summary>A number in a hidden form. See <see cref="RandomData"/>.</summary>
public interface IGuarded<T>
{
    T data { get; set; }
}
