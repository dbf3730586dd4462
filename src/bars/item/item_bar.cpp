/*
 * Holds the state of one bar and answers for it from three places: its own members, the values in
 * m_values, and a More block that is made when something first has to be written there. Reads go
 * through Has, writes through Need. The bar reaches its item and chart through m_bars, so after
 * removal IsRemoved is the question to ask before either. Changes of dates or values also pass to
 * the row's index by dates, if there is one.
 */
#include "bars/item/item_bar.h"

#include <algorithm>

#include "bars/chart_model.h"
#include "bars/item/bar_properties.h"
#include "bars/item/item_bars.h"
#include "platform/com/variant_text.h"

// One shared empty block answers for bars without their own, so that reading never allocates.
const CItemBar::More& CItemBar::Has() const {
    static const More nothing;
    return m_more ? *m_more : nothing;
}

CItemBar::More& CItemBar::Need() {
    if (!m_more) m_more = std::make_unique<More>();
    return *m_more;
}

// The order matters: GetItem goes through m_bars, which is null once the bar has been taken out.
// An item without a handle counts as removed too.
bool CItemBar::IsRemoved() const { return !m_bars || !GetItem().GetHandle(); }
CWindowListItem& CItemBar::GetItem() const { return m_bars->GetItem(); }
CChartBars& CItemBar::GetChart() const { return m_bars->GetChart(); }

void CItemBar::PutDates(const BarDates& dates) {
    // Summary bars are given both the old and the new dates, so this comes before m_dates is
    // overwritten. The index likewise lets go of the bar while it still has its old dates.
    for (CItemBar* summary : SummaryParents()) summary->Need().childDates.Move(m_dates, dates);
    CBarsByDates* const index = m_bars->m_byDates.get();
    if (index) index->Remove(*this);
    m_dates = dates;
    // Without memory for it the index goes, and is made anew when the row is asked again.
    if (index && FAILED(Guarded([&] { index->Add(*this); }))) m_bars->m_byDates.reset();
}

CViewItemBar& CItemBar::EditValues() {
    if (m_more) m_more->background.reset();  // it is read from one of them
    LookAgain();
    return m_values;
}

void CItemBar::LookAgain() {
    if (m_bars && m_bars->m_byDates) m_bars->m_byDates->LookAgainAt(*this);
}

CVariant CItemBar::GetProperty(long property) {
    const BarProperty* row = FindBarProperty(property);
    return row ? row->read(*this, property) : CVariant();
}

void CItemBar::SetProperty(long property, const VARIANT& value) {
    const BarProperty* row = FindBarProperty(property);
    if (!row || !row->write || GetChart().GetModel().undoRedo.Refuses(*this, property)) return;
    row->write(*this, property, value);
}

namespace {

// Texts are kept apart; of another value the host reads back what it gave.
CVariant PutText(CViewItemBar& values, long property, const VARIANT& value) {
    // VT_ERROR is how COM passes an omitted argument. After a text nothing stays in m_values, and
    // GetKeyValue falls back to the key itself; a number given as key is stored and read back as a
    // number.
    const bool isText = value.vt == VT_BSTR || value.vt == VT_EMPTY || value.vt == VT_ERROR;
    return isText ? values.Remove(property) : values.PutValue(property, value);
}

}  // namespace

CVariant CItemBar::PutType(const VARIANT& name) {
    m_type = VariantToKey(name);
    return PutText(m_values, ovBarName, name);
}
CVariant CItemBar::PutKeyValue(const VARIANT& key) { return PutText(m_values, ovBarKey, key); }

CVariant CItemBar::GetKeyValue() const { return m_values.Has(ovBarKey) ? m_values.Get(ovBarKey) : CVariant(GetKey()); }

bool CItemBar::HasResizeFlag(long flag) const {
    const long flags = m_values.GetLong(ovBarCanResize);
    // A negative value, such as -1 for a COM True, allows both ends. Otherwise 1 is the start, 2
    // the end, 3 both and 0 neither.
    return flags < 0 || flags & flag;
}

bool CItemBar::KeepsWorkingCount() const {
    return m_values.GetBool(ovBarKeepWorkingCount) && !IsTreatedAsNonworking() && !IsSummary();
}

BarLimits CItemBar::GetLimits() const {
    if (!m_values.HasValues()) return {};
    // A date limit that is absent or can't be read becomes 0.
    const auto date = [this](long property) { return ReadDate(m_values.Get(property)).value_or(0); };
    return {date(ovBarMinStart),
            date(ovBarMaxStart),
            date(ovBarMinEnd),
            date(ovBarMaxEnd),
            m_values.GetNumber(ovBarMinDuration),
            m_values.GetNumber(ovBarMaxDuration)};
}

double CItemBar::GetPercent() const { return std::min(m_values.GetNumber(ovBarPercent), 1.0); }
double CItemBar::GetEffort() const { return std::max(m_values.GetNumber(ovBarEffort), 0.0); }

BYTE CItemBar::GetAlpha() const {
    const std::optional<long>& arranged = Arranged().transparency;
    const long transparent = std::clamp(arranged ? *arranged : m_values.GetLong(ovBarTransparent), 0L, 100L);
    // Whole numbers round down: 50 percent gives 127 and 99 still gives 2, so a bar is invisible
    // at 100 alone.
    return static_cast<BYTE>(255 * (100 - transparent) / 100);
}

void CItemBar::SetArranged(const ArrangedPlace& place) {
    // An unchanged place neither allocates More nor marks the row as arranged.
    if (place == Arranged()) return;
    Need().arranged = place;
    m_bars->isArranged = true;
}

APPEARANCE::CClientSkinObjectExt* CItemBar::GetBackground() {
    // What has been read is kept until EditValues drops it, so a changed text is read anew at the
    // next call.
    if (!Has().background && m_values.Has(ovBarBackgroundExt)) {
        const std::wstring text = m_values.GetText(ovBarBackgroundExt);
        if (text.empty()) return nullptr;
        Need().background = std::make_unique<APPEARANCE::CClientSkinObjectExt>(GetChart().Backgrounds().Read(text));
    }
    return Has().background.get();
}
