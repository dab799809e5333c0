/*
 * Fills a hero's page with sample values once its widgets are laid out. OnLaidOut shows the
 * dressed model in the camera picture, then adds five slots on each side from _worn and a line for
 * each attribute from _values. The entries appear in the order of these tables, and BagShot.Show
 * fills in both kinds of widget.
 */
using Gloamhold.Engine;

namespace Gloamhold.Desktop;

/// <summary>The hero, whom a finger can turn, with all that he wears and his attributes.</summary>
sealed class HeroShot(Assets assets) : ILaidOut
{
    const string Gear = "WING championwings CAPE cape2 ARMOR championmail RSHOULDER pauldron3 LSHOULDER pauldron3 WEAPON sword3 HEAD helm3";

    /// <summary>
    /// The first five entries go to the left of the hero and the rest to the right, so an insertion
    /// pushes a later one across.
    /// </summary>
    static readonly (string Icon, int Level, int Frame, string Gems)[] _worn =
    [
        ("head4", 5, 5, "red yello"), ("body4", 6, 6, "puple red yello"), ("shoulder3", 4, 4, "green"), ("legs3", 3, 2, "-"), ("feet3", 4, 3, "red"),
        ("hand3", 4, 4, "green -"), ("neck3", 5, 5, "puple puple"), ("ring3", 3, 1, "-"), ("shield3", 4, 4, "yello red"), ("weapon4", 6, 6, "red yello puple"),
    ];

    static readonly (string Icon, string Value)[] _values =
    [
        ("a-hp", "21,300"), ("a-mp", "2,200"), ("a-atk", "6,480"), ("a-mag", "3,912"), ("a-def", "4,075"), ("a-pierce", "1,146"),
        ("a-crit", "24.5%"), ("a-dodge", "11.2%"), ("a-speed", "1.35"), ("a-steal", "4.0%"), ("a-fire", "+18%"), ("a-ice", "+32%"),
    ];

    /// <summary>
    /// These are null in the code and must have been filled in before OnLaidOut uses them.
    /// </summary>
    readonly Widget _left = null!, _right = null!, _attributes = null!;
    readonly CameraPicture _view = null!;

    public void OnLaidOut()
    {
        _view.Show(new ModelLibrary(assets), "hero", size: .7f).Wear(Gear);
        for (int i = 0; i < _worn.Length; i++)
        {
            var (icon, level, frame, gems) = _worn[i];
            // The number after the plus varies between 12 and 20 without chance: for i = 3 it is
            // 12 + 21 % 9 = 15.
            BagShot.Show((Slot)(i < 5 ? _left : _right).Add("slot", "z=108"), level, frame, icon, "+" + (12 + i * 7 % 9), gems);
        }
        // The text number follows the position, from 900050 for a-hp to 900061 for a-ice, so the
        // order of _values must match those texts.
        for (int i = 0; i < _values.Length; i++)
            BagShot.Show(_attributes.Add("attr", "w=309", "x=42", "tw=160", "vr=12", "icon=" + _values[i].Icon, "text=" + (900050 + i)), _values[i].Value, 0);
    }
}
