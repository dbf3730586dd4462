/*
 * Turns a host's list of part names into an order that holds each of the five parts exactly once,
 * and back into names.
 */
#include "model/draw_parts_order.h"

#include <algorithm>

#include "platform/split_text.h"

namespace {

// In the order of Part, whose values are the indexes here.
constexpr std::wstring_view Names[] = {L"check", L"icon", L"icons", L"picture", L"caption"};

}  // namespace

void CCellDrawPartsOrder::Parse(std::wstring_view names) {
    size_t count = 0;
    const auto take = [&](long part) {
        const auto end = m_order.begin() + count;
        // Looks only at what is already placed, since the old order still stands behind it:
        // "caption,check" places 4, 0, and the defaults then add 1, 2, 3.
        if (std::find(m_order.begin(), end, part) == end) m_order[count++] = part;
    };
    for (std::wstring_view name : SplitText(names, L",")) {
        const auto named = std::find(std::begin(Names), std::end(Names), name);
        if (named != std::end(Names)) take(static_cast<long>(named - std::begin(Names)));
    }
    for (long part : Default) take(part);
}

std::wstring CCellDrawPartsOrder::Format() const {
    std::wstring names;
    for (long part : m_order) {
        if (!names.empty()) names += L',';
        names += Names[part];
    }
    return names;
}

void CCellDrawPartsOrder::SetReversed(bool reversed) {
    if (m_order == (reversed ? Default : Reversed)) m_order = reversed ? Reversed : Default;
}
