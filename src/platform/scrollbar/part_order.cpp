/*
 * Turns a list of short names into a complete order of buttons and thumb: the named parts first,
 * then the rest from a table that serves both as dictionary and as usual order.
 */
#include "platform/scrollbar/part_order.h"

#include <algorithm>

#include "platform/scrollbar/parts.h"
#include "platform/split_text.h"
#include "platform/text_case.h"

namespace OVSCROLLBAR {
namespace {

struct NamedPart {
    std::wstring_view name;
    unsigned part;
};

constexpr NamedPart UsualOrder[] = {
    {L"l1", ovLeftB1Part},  {L"l2", ovLeftB2Part},  {L"l3", ovLeftB3Part},  {L"l4", ovLeftB4Part},
    {L"l5", ovLeftB5Part},  {L"l", ovLeftBPart},    {L"t", ovThumbPart},    {L"r", ovRightBPart},
    {L"r1", ovRightB1Part}, {L"r2", ovRightB2Part}, {L"r3", ovRightB3Part}, {L"r4", ovRightB4Part},
    {L"r5", ovRightB5Part}, {L"r6", ovRightB6Part},
};

unsigned PartFromName(std::wstring_view name) {
    for (const NamedPart& known : UsualOrder) {
        if (EqualsIgnoringCase(name, known.name)) return known.part;
    }
    return ovPartNone;
}

}  // namespace

void CPartOrder::SetText(std::wstring_view text) {
    m_text = text;
    m_parts.clear();
    if (text.empty()) return;

    // Drops unknown names and keeps the first of duplicates, so no part appears twice: "t,x,l,t"
    // gives the thumb and the left button, then l1 to l5, r and r1 to r6.
    const auto append = [this](unsigned part) {
        if (part != ovPartNone && std::find(m_parts.begin(), m_parts.end(), part) == m_parts.end()) {
            m_parts.push_back(part);
        }
    };
    for (std::wstring_view name : SplitText(text, L",")) append(PartFromName(name));
    for (const NamedPart& known : UsualOrder) append(known.part);
}

}  // namespace OVSCROLLBAR
