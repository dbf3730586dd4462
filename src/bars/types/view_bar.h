// A bar type: how the bars of its name look, what they come with, how they share a row and what the histogram shows.
#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "bars/item/view_item_bar.h"
#include "bars/types/bar_look.h"
#include "expression/general_expression.h"

class CViewBars;

// What hosts set through the histogram's properties. Colours without a value follow another one.
struct HistogramLook {
    long pattern = ovPatternEmpty;
    std::optional<OLE_COLOR> colour;
    std::optional<OLE_COLOR> borderColour;
    long borderSize = 3;
    long type = ovHistOverload;
    OLE_COLOR criticalColour = 0x0000FF;
    double criticalValue = 100;
    long items = 0;
    OLE_COLOR gridLinesColour = 0;   // 0 draws none
    OLE_COLOR rulerLinesColour = 0;  // 0 draws none
    long cumulativeColours = 6;
    std::map<long, OLE_COLOR> cumulativeColour;
    long cumulativeOriginalColours = ovShowCumulativeColor;
    long cumulativeLegend = 0;
    EXPR::CGeneralExpression showValues{{}, EXPR::FormatLanguage};
    EXPR::CGeneralExpression formatValues{{}, EXPR::FormatLanguage};
};

// How bars of an item that cover the same dates are shown.
struct Overlaying {
    static constexpr long Flags = ovOverlaidBarsTransparent | ovOverlaidBarsStackAutoArrange |
                                  ovOverlaidBarsIncludeCaption | ovOverlaidBarsStrict;

    long mode = ovOverlaidBarsNone;
    long flags = 0;
    long GetType() const { return mode | flags; }  // as hosts have both in one number
    void SetType(long type) {
        mode = type & 0xFF;
        flags = type & Flags;
    }
    std::map<long, CVariant> options;  // by mode, as hosts gave them
    long transparency = 50;            // percent

    const CVariant& OptionOf(long ofMode) const;  // the usual one where none was given
};

class CViewBar {
public:
    BarLook look;
    CViewItemBar defaults;  // what the bars of this type come with
    HistogramLook histogram;
    Overlaying overlaying;
    std::wstring overlaidGroup;  // names of types, separated by commas, whose bars are arranged with this one's

    explicit CViewBar(CViewBars* owner = nullptr) : m_owner(owner) {}
    CViewBar(const CViewBar&) = delete;
    CViewBar& operator=(const CViewBar&) = delete;

    CViewBars* GetOwner() const { return m_owner; }  // null once it is removed
    void Leave() { m_owner = nullptr; }
    std::wstring GetName() const;  // the first of its names
    void AddName(std::wstring_view name);

    void SetColour(OLE_COLOR colour) { look.colour = look.frameColour = colour; }
    // Names, the text of the group and most of the histogram's settings stay its own.
    void CopyFrom(const CViewBar& other);

    // The types in which non-working time and the finished part are drawn; null without one.
    const CViewBar* GetNonWorkingType() const;
    const CViewBar* GetProgressType() const;
    void SetPartTypes(std::wstring_view progress, std::wstring_view nonWorking);

    bool AllowsResizing() const;  // false for milestones and their like

    bool IsOverlaying() const;
    const CViewBar* GetIntersectType() const;  // that paints where bars cover each other; null unless it shall be seen
    std::vector<const CViewBar*> GetOverlaidGroupTypes() const;  // without itself

    OLE_COLOR GetHistogramColour() const { return histogram.colour.value_or(look.colour); }
    void SetHistogramColour(OLE_COLOR colour);
    OLE_COLOR GetHistogramBorderColour() const { return histogram.borderColour.value_or(GetHistogramColour()); }
    void SetHistogramBorderColour(OLE_COLOR colour);
    OLE_COLOR GetCumulativeColour(long index) const;
    void SetCumulativeColour(long index, OLE_COLOR colour);  // -1 forgets all of them
    bool HasHistogram() const { return histogram.pattern || histogram.colour; }

private:
    CViewBars* m_owner;
    std::wstring m_progressType;
    std::wstring m_nonWorkingType;
};
