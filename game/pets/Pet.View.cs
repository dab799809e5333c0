/*
 * Builds the pet's model under a node that the caller supplies, and plays animations on it.
 */
namespace Gloamhold;

public sealed partial class Pet
{
    Node? _model;

    public void CreateModel(Node parent)
    {
        // Removes the earlier model first, so that repeated calls don't stack models.
        Destory();
        if (_data is null)
            return;
        var library = GameApplication.Instance.Library;
        _model = new(_data._strPrefab, parent);
        _model.Add(new Figure(library.Models, _data._strPrefab));
        _model.Add(new ClipEffects(library, GameApplication.Instance.Sound));
    }

    public void Destory() => _model?.Destroy();

    public void PlayAnim(string anim) => _model?.Get<Figure>()?.Animator.Play(anim);
}
