// The captions of a bar: what they say, where they stand, and the links in them.
#pragma once

#include <windows.h>

#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "bars/item/bar_dates.h"

class CBarGeometry;
class CItemBar;
struct CaptionLink;
struct ILook;

// With the formulas in it evaluated: %3 is a property of the bar, ItemBarPropertyEnum, and %C0 the text of a cell.
std::wstring EvaluateForBar(std::wstring_view text, CItemBar& bar);
std::wstring GetToolTipText(CItemBar& bar);

// Where a bar lies that has a caption.
struct CaptionRoom {
    RECT span;  // its dates, as high as the row
    RECT row;
    std::optional<RECT> shape;  // what its type draws, with the icons at its ends; none without a type

    CaptionRoom MovedBy(long right, long down) const;
};
// The row is the bar's own, moved by its offset.
CaptionRoom RoomOf(const CItemBar& bar, const CBarGeometry& places, const RECT& ownRow);

struct CaptionPlace {
    RECT rect;
    bool fits = true;
};
// Nothing for a caption that is only shown where it fits. Alignments are those of ovBarHAlignCaption and
// ovBarVAlignCaption.
std::optional<CaptionPlace> PlaceCaption(const CaptionRoom& room, SIZE size, long hAlign, long vAlign);

// A bar's dates and those that its caption covers, which is so many days long.
BarDates IncludeCaption(BarDates dates, double captionDays, long hAlign);

// How far a bar's caption reaches to the right of its dates; 0 where it doesn't stand beside them. The context has the
// chart's font.
int CaptionWidthBeside(HDC dc, ILook& look, const CaptionRoom& room, CItemBar& bar);

// Draws a caption with the context's font and text colour. On paper it is moved into the row and wrapped there.
void DrawBarCaption(HDC dc, ILook& look, const CaptionRoom& room, std::wstring_view text, long hAlign, long vAlign,
                    bool isForPaper);
// The link of a drawn bar's caption under a point; null where there is none. The context has the chart's font.
std::shared_ptr<const CaptionLink> FindCaptionLink(HDC dc, ILook& look, const CBarGeometry& places, CItemBar& bar,
                                                   const RECT& row, POINT point);
