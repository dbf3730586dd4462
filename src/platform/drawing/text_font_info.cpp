/*
 * Combines the text looks of two records and turns a record into a font. Merging adds styles and
 * lets set values win; the font is built from the description of a base font, changed field by
 * field.
 */
#include "platform/drawing/text_font_info.h"

void MergeTextFontInfo(TextFontInfo& info, const TextFontInfo& other) {
    info.bold |= other.bold;
    info.italic |= other.italic;
    info.underline |= other.underline;
    info.strikeout |= other.strikeout;
    info.vertical |= other.vertical;
    if (other.pointSize) info.pointSize = other.pointSize;
    if (other.font) info.font = other.font;

    gdiplus::DrawStringDecoration& mine = info.decoration;
    const gdiplus::DrawStringDecoration& theirs = other.decoration;
    // Mode and blend mean something only with a colour, so they come along with it or not at all.
    if (theirs.gradientColour) {
        mine.gradientColour = theirs.gradientColour;
        mine.gradientMode = theirs.gradientMode;
        mine.gradientBlend = theirs.gradientBlend;
    }
    if (theirs.outlineColour) {
        mine.outlineColour = theirs.outlineColour;
        mine.outlineWidth = theirs.outlineWidth;
    }
    if (theirs.shadowColour) {
        mine.shadowColour = theirs.shadowColour;
        mine.shadowOffset = theirs.shadowOffset;
        mine.shadowWidth = theirs.shadowWidth;
    }
}

CGdiFont CreateTextFont(const TextFontInfo& info, HFONT base) {
    if (!info.HasFontChange()) return {};

    ComPtr<IFont> font;
    HFONT own = nullptr;
    // This handle stays the font object's own: only its description is read. If there is none, the
    // base serves.
    if (info.font && SUCCEEDED(info.font.As(&font)) && SUCCEEDED(font->get_hFont(&own)) && own) base = own;

    LOGFONTW description = {};
    if (!GetObjectW(base, sizeof(description), &description)) return {};
    if (info.bold) description.lfWeight = FW_BOLD;
    if (info.italic) description.lfItalic = TRUE;
    if (info.underline) description.lfUnderline = TRUE;
    if (info.strikeout) description.lfStrikeOut = TRUE;
    if (info.pointSize) {
        constexpr int PointsPerInch = 72;
        // Negative heights measure characters without internal leading: 9 points at 96 DPI give
        // -12.
        description.lfHeight = -MulDiv(info.pointSize, GetDeviceCaps(CScreenContext(), LOGPIXELSY), PointsPerInch);
    }
    return CGdiFont(CreateFontIndirectW(&description));
}
