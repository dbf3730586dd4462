/*
 * Gives a new link its default values and reads the stored ones in the form that drawing and
 * scheduling need. Properties that the constructor doesn't name stay empty.
 */
#include "bars/links/link_bars.h"

#include "platform/com/variant_text.h"

CLinkBars::CLinkBars(const VARIANT& key, unsigned number)
    : m_number(number), m_key(VariantToKey(key)), m_keyValue(key) {
    // Not a colour or width itself: LookOf puts the chart's setting in its place.
    constexpr long FromChart = -1;
    for (const long property : {ovLinkColor, ovLinkStyle, ovLinkWidth, ovLinkArrowColor}) {
        m_values[property] = CVariant(FromChart);
    }
    for (const long property : {ovLinkEndPos, ovLinkShowRound, ovLinkPDMWorkingDelay, ovLinkPDMDelay}) {
        m_values[property] = CVariant(0L);
    }
    // With the end position 0 from above, a new link is FinishToStart.
    m_values[ovLinkStartPos] = CVariant(2L);
    m_values[ovLinkVisible] = m_values[ovLinkShowDir] = CVariant(true);
}

long CLinkBars::GetLong(long property) const { return VariantToLong(Get(property)); }

// An emptied value still counts as visible.
bool CLinkBars::IsVisible() const { return Get(ovLinkVisible).IsEmpty() || VariantToBool(Get(ovLinkVisible)); }

bool CLinkBars::ShowsDirection() const { return VariantToBool(Get(ovLinkShowDir)); }

LinkKind CLinkBars::GetKind() const {
    // Only 0 at the start and 2 at the end are told apart: a start of 1 counts as finish, an end
    // of 1 as start.
    const bool fromStart = GetLong(ovLinkStartPos) == 0, toEnd = GetLong(ovLinkEndPos) == 2;
    if (fromStart) return toEnd ? LinkKind::StartToFinish : LinkKind::StartToStart;
    return toEnd ? LinkKind::FinishToFinish : LinkKind::FinishToStart;
}

double CLinkBars::GetDelay() const { return VariantToNumber(Get(ovLinkPDMDelay)); }
double CLinkBars::GetWorkingDelay() const { return VariantToNumber(Get(ovLinkPDMWorkingDelay)); }
