using SkiaSharp;

namespace Gloamhold.Pack;

/// <summary>Packs finished pictures. A layout can name "face.png" in place of a part of the skin or an icon.</summary>
sealed class PicturePacker : IPacker
{
    const int MaxPictureSide = 2048; // pixels; all pictures of the interface share one texture, so none may fill it

    public void Pack(Packing packing)
    {
        foreach (string file in packing.Files("pictures", "*.png"))
        {
            byte[] data = File.ReadAllBytes(file);
            using var image = SKBitmap.Decode(data);
            if (image is null)
                packing.ReportFault(file, 0, "is no picture");
            else if (Math.Max(image.Width, image.Height) > MaxPictureSide)
                packing.ReportFault(file, 0, $"is larger than {MaxPictureSide} pixels");
            packing.Offer("skin", Path.GetFileName(file));
            packing.Offer("icon", Path.GetFileName(file));
            packing.Add("pictures/" + Path.GetFileName(file), data);
        }
    }
}
