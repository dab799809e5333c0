namespace Gloamhold;

public sealed partial class Player
{
    /// <summary>True if the hero is at home and has been deep enough for the wardrobe.</summary>
    public bool CanChangeSkin => GameSwitch._skin && !GameApplication.Instance.IsInGame && GetMaxMapLev() >= DataManager.Instance().GetGameConfig()._skinUnlockLv.data;

    /// <summary>True if a skin waits for the hero on a layer that he has reached.</summary>
    public bool CanTakeSkin(SkinData skin) => !HaveGetSkin(skin.id) && skin._from is (SkinSource.Layer, var layer) && GetMaxMapLev() >= layer;

    /// <summary>Gives the hero a skin for good. Returns false if he has it already or it doesn't exist.</summary>
    /// <param name="shows">True to present the skin to the player.</param>
    public bool OnGetSkin(uint id, bool shows = false)
    {
        if (DataManager.Instance().GetSkinData(id) is not { } skin || HaveGetSkin(id))
            return false;
        _arrSkin.Add(id);
        foreach (uint right in skin._right)
            _roleRight.AddRight(right, _eRightEvent.Temple); // not saved: the skin gives it again after each start
        if (shows)
            Newcomers.Enqueue((ActorKind.Skin, id));
        return true;
    }

    /// <summary>Gives the hero all skins from one source, up to the layer or VIP level that he has reached.</summary>
    void TakeSkins(SkinSource source, uint reached)
    {
        foreach (var skin in DataManager.Instance()._dicSkinData.Values)
            if (skin._from.Way == source && skin._from.Value <= reached)
                OnGetSkin(skin.id, shows: true);
    }

    /// <summary>Collects a skin that waits for the hero. Returns false if it doesn't.</summary>
    public bool TakeSkin(SkinData skin)
    {
        if (!CanTakeSkin(skin) || !OnGetSkin(skin.id))
            return false;
        UpdateAndSave();
        return true;
    }

    /// <summary>Puts on a skin that the hero owns; null shows his gear again.</summary>
    public void PutOn(SkinData? skin)
    {
        _curSkin.data = skin?.id ?? 0;
        UpdateAndSave();
    }
}
