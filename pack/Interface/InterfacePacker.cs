/*
 * Offers the style and skin names first, then reads the layouts with one shared reader, which
 * passes on faults and the names of needed assets through callbacks to the packing. The templates
 * file is read before the windows, and the templates are checked last, once the reader has seen
 * every window.
 */
using System.Text;

namespace Gloamhold.Pack;

/// <summary>Checks and packs the windows' layouts: every tag, attribute, number, template, skin, icon, style and text that they name.</summary>
sealed class InterfacePacker : IPacker
{
    const string TemplatesFile = "common.xml";

    public void Pack(Packing packing)
    {
        foreach (string styles in packing.Files("interface", "styles.txt"))
            OfferStyles(packing, styles);
        foreach (string name in Skins.Names)
            packing.Offer("skin", name);

        var reader = new LayoutReader { Fault = packing.ReportFault, AssetNamed = packing.Need };
        var files = packing.Files("interface", "*.xml").ToList();
        if (files.Find(file => Path.GetFileName(file) == TemplatesFile) is { } templates)
            reader.ReadTemplates(templates, File.ReadAllText(templates));
        foreach (string file in files)
        {
            string xml = File.ReadAllText(file);
            if (Path.GetFileName(file) != TemplatesFile)
                reader.ReadWindow(file, xml);
            // The templates file is packed as well, though it is not read as a window.
            packing.Add("interface/" + Path.GetFileName(file), Encoding.UTF8.GetBytes(xml));
        }
        reader.CheckTemplates();
    }

    static void OfferStyles(Packing packing, string file)
    {
        try
        {
            foreach (string name in TextStyles.Read(File.ReadAllText(file)).Names)
                packing.Offer("style", name);
        }
        catch (FormatException fault)
        {
            packing.ReportFault(file, 0, fault.Message);
        }
    }
}
