/*
 * Tells which bars of a row would be painted exactly under a later one, so that they can be left
 * out. Covers remembers type, ends and offset of each plain bar it is asked about and reports the
 * next one with the same four. The answers hold only if bars are asked about once, from the last
 * painted to the first.
 */
#include "bars/row/covered_bars.h"

#include <algorithm>

#include "bars/chart_model.h"
#include "model/formats/cache_conditionals.h"
#include "platform/drawing/colour.h"
#include "platform/text_case.h"

namespace {

// All bars look alike, and one that is drawn twice as if it were drawn once.
bool IsPlain(const CViewBar& type) {
    const BarLook& look = type.look;
    return !ColourIdentifier(look.colour) && !(look.pattern & ovPatternFrameShadow) &&
           look.start.shape == ovShapeIconEmpty && look.end.shape == ovShapeIconEmpty && !type.GetNonWorkingType() &&
           type.histogram.cumulativeOriginalColours != ovChangeColor;
}

bool LooksAsItsType(const CItemBar& bar, IBarRowHost& host) {
    // Any given property but key and name counts as a difference, even one that wouldn't show.
    const auto isUnseen = [](const auto& given) { return given.first == ovBarKey || given.first == ovBarName; };
    return bar.GetAlpha() == 255 && std::ranges::all_of(bar.Values().Given(), isUnseen) &&
           bar.ExtraCaptions().All().empty() && bar.SummaryParents().empty() &&
           !bar.GetChart().GetModel().selection.ShowsSelected(bar) && !host.ColourByLinks(bar);
}

}  // namespace

CCoveredBars::CCoveredBars(const CBarGeometry& places, const RECT& row, IBarRowHost& host)
    : m_places(places),
      m_row(row),
      m_host(host),
      m_isOn(!places.Types().transparency && !(host.Formats() && host.Formats()->HasBarFormats())) {}

const CViewBar* CCoveredBars::FindPlainType(const CItemBar& bar) {
    // A null result is remembered as well, so a run of bars whose type isn't plain costs one
    // lookup.
    if (bar.GetType() != m_lastName) {
        m_lastName = bar.GetType();
        const bool isOwners = EqualsIgnoringCase(m_lastName, L"OwnerDraw");
        m_lastType = isOwners ? nullptr : m_places.TypeOf(bar);
        if (m_lastType && !IsPlain(*m_lastType)) m_lastType = nullptr;
    }
    return m_lastType;
}

bool CCoveredBars::Covers(const CItemBar& bar) {
    const CViewBar* type = m_isOn ? FindPlainType(bar) : nullptr;
    if (!type || !LooksAsItsType(bar, m_host)) return false;
    const RECT span = m_places.SpanOf(bar, m_row);
    // A failed insertion means covered. After a bar at 100 to 150, a second of the same type and
    // offset there is covered, one at 100 to 151 isn't.
    return !m_taken.emplace(type, span.left, span.right, bar.GetOffset()).second;
}
