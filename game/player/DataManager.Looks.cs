namespace Gloamhold;

// Portraits, frames and skins.
public sealed partial class DataManager
{
    public readonly KeyedList<uint, CHeaderBoard> _ListHeaderBoard = new(static board => board._uID);
    public readonly Dictionary<uint, SkinData> _dicSkinData = [];

    /// <summary>Returns a portrait or frame. The id 0 stands for the one that every hero begins with.</summary>
    public CHeaderBoard? GetHeaderBoard(uint id, bool isFace) => _ListHeaderBoard.Of(id != 0 ? id : isFace ? IPlayer.FirstFace : IPlayer.FirstFrame);

    public SkinData? GetSkinData(uint id) => _dicSkinData.GetValueOrDefault(id);

    [Loads(25, "@headerboard", "LoadHeaderIconBoard failed!")]
    bool LoadHeaderBoards() => CHeaderBoard.Load(_ListHeaderBoard);

    [Loads(51, "@skin", "Load skin.txt failed!")]
    bool LoadSkins() => SkinData.Load(_dicSkinData);
}
