// The settings of the chart have their usual values, keep what a host gives them, and come back as they were.
var settings = [
    // member, usual value, given, kept
    ["UnitWidth", 18, -4, 0],
    ["UnitWidthNonworking", 0, -5, -5],
    ["AdjustLevelsToBase", false, true, true],
    ["AMPM", "AM PM", "am", "am PM"],
    ["FirstWeekDay", 0, 1, 1],
    ["WeekNumberAs", 1, 0, 0],

    ["NonworkingDays", 65, 64, 64],
    ["NonworkingHours", 0, 255, 255],
    ["NonworkingDaysPattern", 2, 5, 5],
    ["NonworkingDaysColor", 0xC0C0C0, 255, 255],
    ["NonworkingHoursPattern", 2, 5, 5],
    ["NonworkingHoursColor", 0xC0C0C0, 255, 255],
    ["ShowNonworkingDates", true, false, false],
    ["ShowNonworkingUnits", true, false, false],
    ["AllowNonworkingBars", false, true, true],

    ["AllowInsideZoom", false, true, true],
    ["InsideZoomOnDblClick", true, false, false],
    ["AllowResizeInsideZoom", true, false, false],
    ["CondInsideZoom", "", "weekday(value) = 1", "weekday(value) = 1"],

    ["MarkNowDelay", 0, 0.5, 0.5],
    ["MarkNowColor", 0, 255, 255],
    ["MarkNowUnit", 16777216, 65536, 65536],
    ["MarkNowCount", 1, 0, 1],
    ["MarkNowWidth", 1, 0, 0],
    ["MarkNowTransparent", 0, 50, 50],

    ["ToolTip", "  <%ddd%> <%m%>/<%d%>/<%yyyy%>  ", "<%d%>", "<%d%>"],
    ["DrawDateTicker", false, true, true],
    ["DateTickerLabel", "", "<%d%>", "<%d%>"],
    ["AllowSelectDate", -1, 256, 256],
    ["SelectLevel", -1, 0, 0],

    ["OverviewVisible", 0, 258, 258],
    ["OverviewHeight", 24, -5, 0],
    ["OverviewBackColor", -2147483643, 255, 255],
    ["OverviewSelBackColor", 0xFFCC00, 255, 255],
    ["OverviewToolTip", "  <%ddd%> <%m%>/<%d%>/<%yyyy%>  ", "<%d%>", "<%d%>"],
    ["OverviewLevelLines", -1, 0, 0],
    ["OverviewShowMarkTimeZones", false, true, true],
    ["OverviewShowSelectDates", false, true, true],
    ["AllowOverviewZoom", -1, 3, 3],
    ["OverviewZoomUnit", 42, -1, 0],
    ["AllowZoomOnFly", 0, 24, 24],
    ["BackColorZoomOnFly", 0xFFFFFF, 255, 255]
];

for (var i = 0; i < settings.length; i++) {
    var member = settings[i][0], usual = settings[i][1];
    Host.Check(member, Trovel.Chart[member], usual);
    Trovel.Chart[member] = settings[i][2];
    Host.Check(member + " after a change", Trovel.Chart[member], settings[i][3]);
    Trovel.Chart[member] = usual;
}
