// Settings have their usual values, keep what a host gives them within their limits, and come back as they were.
// A system colour reads as a negative number, which is how VBScript writes it.
var settings = [
    // member, usual value, given, kept
    ["DefaultItemHeight", 18, 0, 1],
    ["Indent", 22, -5, 0],
    ["LinesAtRoot", 0, -1, -1],
    ["HasLines", -1, 1, 1],
    ["HasButtons", -1, 3, 3],
    ["TreeColumnIndex", 0, 1, 1],
    ["ShowLockedItems", true, false, false],
    ["ItemsAllowSizing", 0, -1, -1],
    ["ExpandOnDblClick", true, false, false],
    ["ExpandOnKeys", true, false, false],
    ["ExpandOnSearch", false, true, true],

    ["BackColorLock", 0x80000005 | 0, 255, 255],
    ["ForeColorLock", 0x80000008 | 0, 255, 255],
    ["BackColorAlternate", 0, 0xF0F0F0, 0xF0F0F0],
    ["SelBackColor", 0x8000000D | 0, 0x01000000, 0x01000000],
    ["SelForeColor", 0x8000000E | 0, 1, 1],
    ["SelBackMode", 0, 1, 1],
    ["HyperLinkColor", 0xFF6531, 0, 0],
    ["DrawGridLines", 0, -1, -1],
    ["GridLineStyle", 0, 16, 16],
    ["GridLineColor", 0x80000010 | 0, 0xE0E0E0, 0xE0E0E0],
    ["UseVisualTheme", 0x1FF, 0, 0],
    ["PictureDisplay", 48, 17, 17],

    ["Appearance", 2, 1, 1],
    ["BorderStyle", 0, 1, 1],
    ["HeaderVisible", true, false, false],
    ["HeaderHeight", 18, 30, 30],
    ["HeaderSingleLine", true, false, false],
    ["HeaderAppearance", 3, 1, 1],
    ["BackColorHeader", 0x8000000F | 0, 0x01000000, 0x01000000],
    ["ForeColorHeader", 0x80000008 | 0, 255, 255],
    ["BackColorLevelHeader", 0x8000000F | 0, 255, 255],
    ["SingleSort", true, false, false],  // before the sort bar, which turns it off
    ["SortBarVisible", false, true, true],
    ["SortBarHeight", 18, 30, 30],
    ["SortBarColumnWidth", -96, 100, 100],
    ["SortBarCaption", "Drag a <b>column</b> header here to sort by that column.", "none", "none"],

    ["FullRowSelect", -1, 0, 0],
    ["SingleSel", true, false, false],
    ["SelectColumnIndex", 0, 1, 1],
    ["SelectColumnInner", 0, -3, 0],
    ["SelectColumn", false, true, true],
    ["SelectByDrag", true, false, false],
    ["RClickSelect", false, true, true],
    ["HideSelection", false, true, true],
    ["ShowFocusRect", true, false, false],
    ["SearchColumnIndex", 0, 1, 1],
    ["MarkSearchColumn", false, true, true],
    ["AutoSearch", true, false, false],

    ["CountLockedColumns", 0, -1, 0],
    ["ColumnAutoResize", true, false, false],
    ["ColumnsAllowSizing", false, true, true],
    ["SortOnClick", -1, 0, 0],
    ["EnsureOnSort", true, false, false],
    ["AllowGroupBy", false, true, true],

    ["ScrollBars", 3, 15, 15],
    ["ScrollWidth", -1, -7, -1],
    ["ScrollHeight", -1, 20, 20],
    ["ScrollButtonWidth", -1, -7, -1],
    ["ScrollButtonHeight", -1, 30, 30],
    ["ScrollBySingleLine", false, true, true],
    ["ContinueColumnScroll", true, false, false],

    ["MarkTooltipCells", false, true, true],
    ["MarkTooltipCellsImage", 0, 2, 2],
    ["TooltipCellsColor", 0xFF6531, 255, 255],
    ["RightToLeft", false, true, true],
    ["UseTabKey", true, false, false]
];

Trovel.Columns.Add("Task");
Trovel.Columns.Add("Days");
for (var i = 0; i < settings.length; i++) {
    var member = settings[i][0];
    Host.Check(member + ", as it comes", Trovel[member], settings[i][1]);
    Trovel[member] = settings[i][2];
    Host.Check(member + ", set to " + settings[i][2], Trovel[member], settings[i][3]);
}
