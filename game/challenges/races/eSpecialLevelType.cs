/*
 * Race types, cast from column 2 of the race table.
 */
namespace Gloamhold;

public enum eSpecialLevelType
{
    eSLTNone,
    eSLTResource,
    eSLTGear,
    eSLTDark,
}
