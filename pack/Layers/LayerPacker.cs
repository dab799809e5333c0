/*
 * Turns each race and layer plan into a scrambled table whose name carries its scene number. In
 * pages.csv, the index of a row is the book's number, its first cell names the region, and the
 * other cells name pages. Plans with faults are reported but still packed; those that can't be
 * read are only reported.
 */
using System.Text;

namespace Gloamhold.Pack;

/// <summary>Packs the drawn floor plans as tables, and reports those that can't be finished. See docs/layers.md.</summary>
sealed class LayerPacker : IPacker
{
    /// <summary>
    /// Plan 12 of book 3 becomes scene 312, so plan numbers must stay below 100 or they run into
    /// the next book.
    /// </summary>
    const int PlansPerBook = 100;

    public void Pack(Packing packing)
    {
        foreach (string file in packing.Files("layers/races", "*.txt"))
            Pack(packing, file, "special_scene", Number(file), static check => check.CheckRace());
        foreach (string pages in packing.Files("layers", "pages.csv"))
        {
            string[] books = File.ReadAllLines(pages);
            packing.Add("tables/@scenepages", TableScrambler.Encode(Encoding.UTF8.GetBytes(string.Join("\r\n", books))));
            foreach (var (book, line) in books.Index())
                PackBook(packing, pages, book, line.Split(','));
        }
    }

    static void PackBook(Packing packing, string pages, int book, string[] line)
    {
        // File numbers must be unique within a folder, since ToDictionary throws on a second equal
        // key.
        var plans = packing.Files(book == 0 ? "layers/first" : $"layers/regions/{line[0]}", "*.txt").ToDictionary(Number);
        // A page is a plan number and a letter from a to h, such as 12c. The length is tested
        // first because an empty cell has no last character.
        foreach (string page in line.Skip(1))
            if (page.Length < 2 || page[^1] is < 'a' or > 'h' || !int.TryParse(page.AsSpan(0, page.Length - 1), out int plan) || !plans.ContainsKey(plan))
                packing.ReportFault(pages, book + 1, $"{line[0]} has no plan {page}");
        foreach (var (plan, file) in plans) // layers 1 to 3 always show their own plans, which the game knows as 0, -2 and -3
            Pack(packing, file, "scene", book > 0 ? book * PlansPerBook + plan : plan switch { 1 => 0, 2 or 3 => -plan, _ => plan }, static check => check.CheckLayer());
    }

    static void Pack(Packing packing, string file, string kind, int number, Func<PlanCheck, IEnumerable<(int Block, string What)>> faults)
    {
        try
        {
            var plan = new Drawing(File.ReadAllText(file));
            var check = new PlanCheck(plan);
            // This loop must come before ToTable: the check works out the reachable blocks that
            // IsOpen looks up, and until then IsOpen is false for every block.
            foreach (var (block, what) in faults(check))
                packing.ReportFault(file, block > 0 ? plan.LineOf(block) : 0, what);
            packing.Add($"tables/@{kind} ({number})", TableScrambler.Encode(Encoding.UTF8.GetBytes(plan.ToTable(check.IsOpen))));
        }
        catch (FormatException fault)
        {
            packing.ReportFault(file, 0, fault.Message);
        }
    }

    static int Number(string file) => int.TryParse(Path.GetFileNameWithoutExtension(file), out int number) ? number : 0;
}
