namespace Gloamhold.Engine;

/// <summary>Identifies a picture: a part of the skin (size 0), or an icon at a size in pixels.</summary>
readonly record struct PictureKey(string Name, int Size, bool Grey, Mood Mood = Mood.Night);
