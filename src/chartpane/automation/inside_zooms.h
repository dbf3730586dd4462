// Inside zooms as hosts know them: `InsideZooms` of Chart, each of them, and how they look.
#pragma once

#include <algorithm>

#include "chartpane/automation/scale_part.h"

// The field is pasted behind `Get().`, so it may be a path such as step.unit. Each put asks for a
// Scale refresh, even for a colour.
#define FORMAT_SETTING(type, name, field) PROPERTY(type, name, Get().field, Accept(Get().field, value), Scale)
// 0 stands for none.
#define FORMAT_COLOUR(name, field) \
    PROPERTY(OLE_COLOR, name, Get().field.value_or(0), Get().field = value ? std::optional(value) : std::nullopt, Scale)

namespace COM {

// Changes the format in place, so the zoom that owns it shows the change without being handed
// anything back. An InsideCount of 0 or -3 is stored as 1.
class CInsideZoomFormat final : public CScalePart<IInsideZoomFormat, CInsideZoomLevel> {
public:
    using CScalePart::CScalePart;

    PROPERTY(BSTR, InsideLabel, Get().insideLabel, Get().SetInsideLabel(ViewOf(value)), Scale)
    FORMAT_SETTING(UnitEnum, InsideUnit, step.unit)
    PROPERTY(long, InsideCount, Get().step.count, Get().step.count = std::max(value, 1L), Scale)
    FORMAT_SETTING(BSTR, OwnerLabel, ownerLabel)
    FORMAT_SETTING(VARIANT_BOOL, DisplayOwnerLabel, displayOwnerLabel)
    FORMAT_SETTING(VARIANT_BOOL, DrawTickLines, drawTickLines)
    FORMAT_SETTING(VARIANT_BOOL, DrawGridLines, drawGridLines)
    FORMAT_SETTING(OLE_COLOR, GridLineColor, gridLineColor)
    FORMAT_SETTING(GridLinesStyleEnum, GridLineStyle, gridLineStyle)
    FORMAT_COLOUR(BackColor, backColor)
    FORMAT_COLOUR(ForeColor, foreColor)
    FORMAT_COLOUR(BackColorChart, backColorChart)
    FORMAT_SETTING(PatternEnum, PatternChart, patternChart)
    FORMAT_SETTING(OLE_COLOR, PatternColorChart, patternColorChart)
};

// One magnified unit, held weakly through CScalePart. Its dates can only be read.
// AllowCustomFormat has no flag behind it: it is true exactly while the zoom has a format of its
// own, and a put leaves it to the scale's zooms to bring that about.
class CInsideZoom final : public CScalePart<IInsideZoom, CZoomUnit> {
public:
    using CScalePart::CScalePart;

    STDMETHODIMP get_StartDate(DATE* date) override {
        return Read(date, [&] { return Get().start; });
    }
    // The zoom knows its start but is not asked for its end: the scale supplies that at each read.
    STDMETHODIMP get_EndDate(DATE* date) override {
        return Read(date, [&] { return TimeScale().EndOfInsideZoom(Get()); });
    }
    // A negative width is stored as 0.
    PROPERTY(long, Width, Get().width, Get().width = std::max(value, 0L), Scale)
    FORMAT_SETTING(VARIANT_BOOL, AllowResize, allowResize)
    FORMAT_SETTING(VARIANT_BOOL, AllowInsideFormat, allowInsideFormat)
    PROPERTY(VARIANT_BOOL, AllowCustomFormat, Get().customFormat != nullptr,
             TimeScale().zooms.AllowCustomFormat(Get(), value), Scale)
    STDMETHODIMP get_CustomFormat(IInsideZoomFormat** format) override;  // Nothing while it has none of its own
};

// It has nothing of its own that could end before the chart does.
class CInsideZooms final : public CScalePart<IInsideZooms, CListLink> {
public:
    // Leaves the link and the weak part empty, so that Run answers E_POINTER before a body could
    // reach the null scale.
    CInsideZooms() = default;
    // Passes the list link as the part too, since the base demands a living part for each call.
    explicit CInsideZooms(const ScaleLink& link) : CScalePart(link, link.list) {}

    STDMETHODIMP get_Count(long* count) override {
        // Counts all zooms, also while allowInsideZoom is off; get_Item takes integers from 0 to
        // one less than this.
        return Read(count, [&] { return TimeScale().zooms.All().size(); });
    }
    STDMETHODIMP get_Item(VARIANT date, IInsideZoom** zoom) override;
    STDMETHODIMP get__NewEnum(IUnknown** zooms) override;
    STDMETHODIMP Add(VARIANT date, IInsideZoom** zoom) override;
    STDMETHODIMP Remove(VARIANT date) override;
    STDMETHODIMP Clear() override;
    PROPERTY(VARIANT_BOOL, SplitBaseLevel, TimeScale().zooms.splitBaseLevel, TimeScale().zooms.splitBaseLevel = value,
             Scale)
    PROPERTY(long, DefaultWidth, TimeScale().zooms.defaultWidth, TimeScale().zooms.defaultWidth = std::max(value, 0L),
             Nothing)

private:
    ComPtr<IInsideZoom> ObjectOf(const std::shared_ptr<CZoomUnit>& zoom) const;  // Nothing for none
};

}  // namespace COM

#undef FORMAT_SETTING
#undef FORMAT_COLOUR
