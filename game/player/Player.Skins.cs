namespace Gloamhold;

// What he wears over his body.
public sealed partial class Player
{
    /// <summary>He is where his wardrobe is, and has been deep enough to need one.</summary>
    public bool CanChangeSkin => GameSwitch._skin && !GameApplication.Instance.IsInGame && GetMaxMapLev() >= DataManager.Instance().GetGameConfig()._skinUnlockLv.data;

    /// <summary>It waits on a layer that he has seen.</summary>
    public bool CanTakeSkin(SkinData skin) => !HaveGetSkin(skin.id) && skin._from is (SkinSource.Layer, var layer) && GetMaxMapLev() >= layer;

    /// <summary>Takes on a skin for good. False if he has it, or there is none.</summary>
    /// <param name="shows">It is shown to him.</param>
    public bool OnGetSkin(uint id, bool shows = false)
    {
        if (DataManager.Instance().GetSkinData(id) is not { } skin || HaveGetSkin(id))
            return false;
        _arrSkin.Add(id);
        foreach (uint right in skin._right)
            _roleRight.AddRight(right, _eRightEvent.Temple); // the next start gives it again
        if (shows)
            Newcomers.Enqueue((ActorKind.Skin, id));
        return true;
    }

    /// <summary>Takes on all that one way brings to who has come so far.</summary>
    void TakeSkins(SkinSource way, uint reached)
    {
        foreach (var skin in DataManager.Instance()._dicSkinData.Values)
            if (skin._from.Way == way && skin._from.Value <= reached)
                OnGetSkin(skin.id, shows: true);
    }

    /// <summary>Takes home a skin that waits for him.</summary>
    public bool TakeSkin(SkinData skin)
    {
        if (!CanTakeSkin(skin) || !OnGetSkin(skin.id))
            return false;
        KeepChoice();
        return true;
    }

    /// <summary>Puts on one that he owns; null shows his gear again.</summary>
    public void PutOn(SkinData? skin)
    {
        _curSkin.data = skin?.id ?? 0;
        KeepChoice();
    }
}
