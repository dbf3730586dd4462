/*
 * Handles what a host may say about a level in more than one way. A label or tooltip comes as a
 * text or as the number of a unit whose text the calendar supplies; replacement captions are kept
 * in a map by label.
 */
#include "chartpane/automation/level.h"

#include "platform/com/host_value.h"
#include "platform/com/variant_text.h"

namespace COM {

std::wstring CLevel::ShownLabel() const {
    TimeScale().Layout();  // which text has room may not be known yet
    return Get().GetShownLabel();
}

void CLevel::SetLabel(const VARIANT& given) {
    const CHostValue label(given);
    if (label->vt == VT_BSTR) return Get().SetLabel(ViewOf(label->bstrVal));
    const auto unit = static_cast<UnitEnum>(VariantToLong(label));
    Get().SetLabel(TimeScale().calendar.GetLabel(unit));
    // The text is looked up under the number as given, but -1 is no unit to step by: the level
    // then counts in years.
    Get().step.unit = unit == -1 ? ovYear : unit;
}

void CLevel::SetToolTip(const VARIANT& given) {
    const CHostValue toolTip(given);
    Get().toolTip = toolTip->vt == VT_BSTR
                        ? std::wstring(ViewOf(toolTip->bstrVal))
                        : TimeScale().calendar.GetLabelToolTip(static_cast<UnitEnum>(VariantToLong(toolTip)));
}

// Without a replacement the host's variable stays as it is.
STDMETHODIMP CLevel::get_ReplaceLabel(BSTR label, BSTR* caption) {
    bool isReplaced = false;
    std::wstring text;
    const HRESULT result = Read(&isReplaced, [&] {
        const auto found = Get().replacements.find(std::wstring(ViewOf(label)));
        if (found == Get().replacements.end()) return false;
        text = found->second;
        return true;
    });
    // The host's pointer needs its own check, because the Read above was given a local variable.
    if (!caption) return E_POINTER;
    return SUCCEEDED(result) && isReplaced ? Read(caption, [&] { return text; }) : result;
}

STDMETHODIMP CLevel::put_ReplaceLabel(BSTR label, BSTR caption) {
    return Change(Scale, [&] {
        const std::wstring text(ViewOf(label));
        // An empty label drops all replacements and ignores the caption; an empty caption drops
        // only the one for that label.
        if (text.empty()) {
            Get().replacements.clear();
        } else if (ViewOf(caption).empty()) {
            Get().replacements.erase(text);
        } else {
            Get().replacements[text] = ViewOf(caption);
        }
    });
}

STDMETHODIMP CLevel::DrawTickLinesFrom(long level, LevelLineEnum type) {
    return Change(Scale, [&] {
        // A negative level or a type of 0 takes the origin away: (2, 0) leaves none.
        Get().tickLinesFrom = level >= 0 && type ? std::optional(level) : std::nullopt;
        Get().tickLinesFromType = type;
    });
}

}  // namespace COM
