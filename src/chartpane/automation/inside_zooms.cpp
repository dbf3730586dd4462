/*
 * Answers hosts that look up, list, add or remove inside zooms of the time scale. The zooms stay
 * in the scale's collection, ordered by date; ObjectOf wraps one in a new object at each request,
 * so two requests for the same zoom give two objects that change the same data.
 */
#include "chartpane/automation/inside_zooms.h"

#include <iterator>

#include "platform/com/enumerator.h"
#include "platform/com/host_value.h"
#include "platform/com/variant_text.h"

namespace COM {

STDMETHODIMP CInsideZoom::get_CustomFormat(IInsideZoomFormat** format) {
    return Read(format, [&]() -> ComPtr<IInsideZoomFormat> {
        if (!Get().customFormat) return nullptr;
        // The object holds the format weakly and fails its calls once the format is gone.
        return MakeObject<CInsideZoomFormat>(Link(), Get().customFormat);
    });
}

ComPtr<IInsideZoom> CInsideZooms::ObjectOf(const std::shared_ptr<CZoomUnit>& zoom) const {
    return zoom ? MakeObject<CInsideZoom>(Link(), zoom) : nullptr;
}

// An integer is a place in the order of their dates, anything else a date.
STDMETHODIMP CInsideZooms::get_Item(VARIANT date, IInsideZoom** zoom) {
    return Read(zoom, [&]() -> ComPtr<IInsideZoom> {
        const CZoomUnits& zooms = TimeScale().zooms;
        const CHostValue given(date);
        if (given->vt != VT_I2 && given->vt != VT_I4) {
            // By date nothing is found while allowInsideZoom is off; places, Count and the
            // enumeration still answer then.
            return zooms.allowInsideZoom ? ObjectOf(zooms.Find(VariantToNumber(given))) : nullptr;
        }
        const long place = VariantToLong(given);
        // Places start at 0: of three zooms 0 to 2 are valid, while -1 and 3 give Nothing. The
        // check must precede std::next, which would run past the end.
        if (place < 0 || place >= std::ssize(zooms.All())) return nullptr;
        return ObjectOf(std::next(zooms.All().begin(), place)->second);
    });
}

STDMETHODIMP CInsideZooms::get__NewEnum(IUnknown** zooms) {
    return Read(zooms, [&] {
        std::vector<CVariant> objects;
        for (const auto& [date, zoom] : TimeScale().zooms.All()) objects.emplace_back(ObjectOf(zoom).Get());
        return EnumerateVariants(std::move(objects));
    });
}

STDMETHODIMP CInsideZooms::Add(VARIANT date, IInsideZoom** zoom) {
    return Read(zoom, [&] { return ObjectOf(TimeScale().AddInsideZoom(VariantToDateOrNow(date))); });
}

STDMETHODIMP CInsideZooms::Remove(VARIANT date) {
    return Change(Scale, [&] { TimeScale().zooms.Remove(VariantToDateOrNow(date)); });
}

STDMETHODIMP CInsideZooms::Clear() {
    return Change(Scale, [&] { TimeScale().zooms.Clear(); });
}

}  // namespace COM
