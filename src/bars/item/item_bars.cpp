/*
 * Owns the bars of one item by key and keeps the chart's key index and the row's optional index by
 * dates in step with them. Bars come in through Entered and leave through Extract, also when they
 * change key or row; Abandon alone lets all go without either. Changes run inside a CChange step
 * and tell observers, whose handlers may remove bars, so a bar is asked again whether it is
 * removed after such calls. PROTECTDELETEDOBJECT and DeleteLater keep the pointers usable for that
 * question.
 */
#include "bars/item/item_bars.h"

#include <optional>

#include "bars/chart_model.h"
#include "bars/item/typed_value.h"
#include "platform/com/date.h"
#include "platform/com/host_value.h"
#include "platform/com/variant_text.h"
#include "platform/deferred_deletion.h"

CItemBar* CItemBars::FindBar(const std::wstring& key) {
    const auto at = m_bars.find(key);
    return at == m_bars.end() ? nullptr : &at->second;
}

CItemBar* CItemBars::GetNext(const std::wstring& key) {
    auto at = m_bars.find(key);
    // Null both for an unknown key and after the last bar; the increment happens only once the key
    // is found.
    return at == m_bars.end() || ++at == m_bars.end() ? nullptr : &at->second;
}

CBarsByDates* CItemBars::ByDates() {
    constexpr size_t Crowded = 256;
    // With up to 255 bars callers get null and walk the row. From 256 the index is built on the
    // first request, and Entered and Extract keep it up to date from then on.
    if (m_bars.size() < Crowded) return nullptr;
    if (!m_byDates) {
        m_byDates = std::make_unique<CBarsByDates>();
        for (CItemBar& bar : All()) m_byDates->Add(bar);
    }
    return m_byDates.get();
}

template <class Test>
std::vector<CItemBar*> CItemBars::AllOf(CBarsByDates::Found found, Test test) {
    std::vector<CItemBar*> bars;
    if (found) {
        bars = std::move(*found);
        // The index gives candidates, and the test still decides on each of them, as it does in
        // the plain walk below.
        std::erase_if(bars, [&](const CItemBar* bar) { return !test(*bar); });
        return bars;
    }
    for (CItemBar& bar : All()) {
        if (test(bar)) bars.push_back(&bar);
    }
    return bars;
}

std::vector<CItemBar*> CItemBars::AllAt(const BarDates& dates) {
    const double span = m_chart.GetEmptyBarSpan();
    CBarsByDates* index = ByDates();
    // The search begins a span early because a bar may reach that far beyond its end. With a span
    // of 1 day and dates from day 10 on, a bar that ended on day 8 reaches day 9: there is a gap,
    // and it counts only if ShowsBeside says so.
    return AllOf(index ? index->FindAt({AddDays(dates.start, -span), dates.end}) : std::nullopt,
                 [&](const CItemBar& bar) {
                     const BarDates& own = bar.GetDates();
                     const auto isGap = [](DATE from, DATE to) { return DateLess(0, DaysBetween(from, to)); };
                     const bool isBeside = isGap(AddDays(own.end, span), dates.start) || isGap(dates.end, own.start);
                     return !isBeside || ShowsBeside(bar);
                 });
}

std::vector<CItemBar*> CItemBars::AllRelated() {
    CBarsByDates* index = ByDates();
    return AllOf(index ? index->FindRelated() : std::nullopt, IsRelated);
}

CVariant CItemBars::GetProperty(const BarValue& value) {
    CItemBar* bar = FindBar(VariantToKey(value.key));
    return bar ? bar->GetProperty(value.property) : CVariant();
}

void CItemBars::SetProperty(const BarValue& value, const VARIANT& to) {
    CItemBar* bar = FindBar(VariantToKey(value.key));
    // A cell that is just being told of this property would otherwise write its own version back
    // to the bar.
    if (!bar || m_chart.Cells().AreToldOf(*bar, value.property)) return;
    PROTECTDELETEDOBJECT protect;
    if (const auto read = ReadTyped(*bar, value.property, to)) bar->SetProperty(value.property, *read);
    // What it refuses or corrects reaches the cell again.
    if (!bar->IsRemoved()) m_chart.Cells().PropertiesChanged(*bar, {value.property});
}

CItemBar& CItemBars::MakeBar(const std::wstring& key, unsigned number) {
    // For a key in use try_emplace gives back the bar that is there and ignores the number. AddBar
    // and RestoreBar therefore look for the key first.
    const auto at = m_bars.try_emplace(key, number).first;
    Entered(at);
    return at->second;
}

CItemBar& CItemBars::MakeBarOfType(const std::wstring& key, const VARIANT& type) {
    CItemBar& bar = MakeBar(key, m_chart.GetModel().undoRedo.NumberFor(m_item.GetHandle(), key));
    bar.PutType(type);
    const CViewItemBar* defaults = m_chart.GetOwner().FindTypeDefaults(bar.GetType());
    if (!defaults) return bar;
    // These four belong to the single bar and come from the call, so a type can't supply them.
    const auto isOwn = [](long property) {
        return property == ovBarName || property == ovBarKey || property == ovBarStart || property == ovBarEnd;
    };
    for (const auto& [property, value] : defaults->Given()) {
        if (property >= ovBarExtraCaption && property <= ovBarExtraCaptionVOffset) {
            bar.EditExtraCaptions().Set(property, value);
        } else if (!isOwn(property)) {
            bar.EditValues().PutValue(property, value);
        }
    }
    return bar;
}

CItemBar* CItemBars::AddBar(const VARIANT& key, const VARIANT& type, const VARIANT& start, const VARIANT& end,
                            const VARIANT& text) {
    const auto dateOf = [](const VARIANT& date) {
        const auto given = ReadDate(date);
        // A date that can't be read counts as now.
        return given ? *given : CurrentDate();
    };
    const BarDates dates = InOrder(dateOf(start), dateOf(end));
    PROTECTDELETEDOBJECT protect;
    const CHostValue keyValue(key), typeValue(type), caption(text);
    const std::wstring name = VariantToKey(keyValue);
    const CChange step(m_chart.Steps());
    CItemBar* bar = FindBar(name);
    const bool isNew = !bar;
    std::optional<CBarUpdate> update;
    // Only a bar that was there before needs its update observed; a new one is announced by
    // BarAdded once it is complete.
    if (!isNew) update.emplace(m_chart.Observers(), *bar);
    // Values that were replaced live until the call returns, so that an object among them isn't
    // released halfway through the change.
    CVariant typeBefore, captionBefore;
    if (isNew) {
        bar = &MakeBarOfType(name, typeValue);
    } else {
        typeBefore = bar->PutType(typeValue);
    }
    const CVariant keyBefore = bar->PutKeyValue(keyValue);
    if (!caption.IsMissing()) captionBefore = bar->EditValues().PutValue(ovBarCaption, caption);
    if (isNew) {
        const BarDates limited = bar->GetLimits().Clamp(dates);
        // Where the limits leave no valid dates, the given ones stand.
        bar->PutDates(AreValid(limited) ? limited : dates);
        bar->KeepPreviousDates();
        m_chart.Observers().Tell(&IBarObserver::BarAdded, *bar);
    } else if (!bar->IsSummary()) {
        m_chart.Changes().SetDates(*bar, dates);
    }
    update.reset();
    // The host may hear of it and remove the bar.
    if (!bar->IsRemoved()) m_chart.RefreshItem(bar->GetItem());
    if (isNew) m_chart.Cells().Tell();
    // Telling cells can run handlers, hence the question before each call and once more for the
    // result.
    if (!isNew && !bar->IsRemoved()) m_chart.Cells().PropertiesChanged(*bar, {ovBarName});
    if (!isNew && !bar->IsRemoved() && !caption.IsMissing()) m_chart.Cells().PropertiesChanged(*bar, {ovBarCaption});
    return bar->IsRemoved() ? nullptr : bar;
}

CItemBar* CItemBars::RestoreBar(unsigned number, const VARIANT& key, const BarDates& dates) {
    const std::wstring name = VariantToKey(key);
    // A bar that has taken the key meanwhile stays, and the caller gets null. Otherwise the dates
    // go in as they are, without limits or defaults of the type.
    if (FindBar(name)) return nullptr;
    CItemBar& bar = MakeBar(name, number);
    bar.PutKeyValue(key);
    bar.PutDates(dates);
    bar.KeepPreviousDates();
    m_chart.Observers().Tell(&IBarObserver::BarAdded, bar);
    m_chart.RefreshItem(m_item);
    return &bar;
}

// What somebody further up still works with is deleted when he is done.
void CItemBars::Delete(CItemBar& bar) {
    struct Removed {
        Bars::node_type bar;
    };
    // Observers and groups hear of it while the bar still knows its item; after Extract its m_bars
    // is null and GetItem can't be called.
    m_chart.Observers().Tell(&IBarObserver::ForgetBar, bar);
    m_chart.Groups().ForgetBar(bar);
    // The extracted node owns the bar, so its address holds until the deferred deletion and
    // IsRemoved can still be asked.
    DeleteLater(new Removed{Extract(bar)});
}

void CItemBars::RemoveBar(CItemBar& bar) {
    PROTECTDELETEDOBJECT protect;
    const CChange step(m_chart.Steps());
    m_chart.Observers().Tell(&IBarObserver::BarRemoving, bar);
    if (bar.IsRemoved()) return;  // a handler was faster
    // The summaries above the bar are collected while the ties exist, and updated after it has
    // gone.
    const std::vector<CItemBar*> summaries = m_chart.Summaries().ForgetBar(bar);
    Delete(bar);
    m_chart.RefreshItem(m_item);
    m_chart.Changes().UpdateSummaries(summaries);
    m_chart.Cells().Tell();
}

void CItemBars::Clear() {
    if (m_bars.empty()) return;
    PROTECTDELETEDOBJECT protect;
    std::vector<CItemBar*> summaries;
    // Each round starts from the first bar again, since Delete takes the node out and would leave
    // an iterator to it useless. Unlike RemoveBar, this doesn't send BarRemoving.
    while (CItemBar* bar = GetFirst()) {
        const std::vector<CItemBar*> above = m_chart.Summaries().ForgetBar(*bar);
        summaries.insert(summaries.end(), above.begin(), above.end());
        Delete(*bar);
    }
    // A summary bar may have been in this same row and gone with it. Its pointer still holds under
    // the protection above.
    std::erase_if(summaries, [](const CItemBar* summary) { return summary->IsRemoved(); });
    m_chart.RefreshItem(m_item);
    m_chart.Changes().UpdateSummaries(summaries);
    m_chart.Cells().Tell();
}

void CItemBars::Abandon() {
    // Without their row the bars count as removed. Neither observers nor the chart's key index are
    // told here.
    for (auto& [key, bar] : m_bars) bar.m_bars = nullptr;
    m_byDates.reset();
    DeleteLater(new Bars(std::move(m_bars)));
    // A container that was moved from has no specified content, so it is emptied explicitly.
    m_bars.clear();
}

void CItemBars::Entered(Bars::iterator bar) {
    bar->second.m_bars = this;
    // The bar points to the key inside its own node instead of holding a copy, so this has to be
    // set whenever a node comes in.
    bar->second.m_key = &bar->first;
    m_chart.Index().Enter(m_item, bar->first);
    if (m_byDates) m_byDates->Add(bar->second);
}

CItemBars::Bars::node_type CItemBars::Extract(CItemBar& bar) {
    // Both indexes are left before the node goes, while the bar's key and item can still be read.
    m_chart.Index().Leave(m_item, bar.GetKey());
    if (m_byDates) m_byDates->Remove(bar);
    bar.m_bars = nullptr;
    return m_bars.extract(bar.GetKey());
}

void CItemBars::ChangeKey(CItemBar& bar, const VARIANT& key) {
    const CHostValue value(key);
    const std::wstring name = VariantToKey(value), before = bar.GetKey();
    PROTECTDELETEDOBJECT protect;
    const CChange step(m_chart.Steps());
    if (name != before) {
        // The renamed bar wins: another one that has the key is removed, which may run handlers.
        if (CItemBar* other = FindBar(name)) RemoveBar(*other);
        if (!Contains(bar) || bar.GetKey() != before || FindBar(name)) return;  // a handler did something else
        Bars::node_type node = Extract(bar);
        // Changing the key in the extracted node keeps the bar at its address, so pointers to it
        // stay good.
        node.key() = name;
        Entered(m_bars.insert(std::move(node)).position);
    }
    const CVariant valueBefore = bar.PutKeyValue(value);
    // Observers hear of it when the new key and its value are both in place. If only the form of
    // the value differs, the key is the same and they aren't told.
    if (name != before) m_chart.Observers().Tell(&IBarObserver::KeyChanged, bar, before);
}

bool CItemBars::TakeBar(CItemBar& bar) {
    // Nothing has changed yet when a bar with this key is found, which includes the bar itself if
    // it is already in this row.
    if (FindBar(bar.GetKey())) return false;
    bar.SetArranged({});  // which was for the other row
    // The node moves over whole, so the bar keeps its number, dates and address.
    Entered(m_bars.insert(bar.GetBars().Extract(bar)).position);
    return true;
}

std::optional<BarDates> CItemBars::GetDates() const {
    if (m_bars.empty()) return {};
    BarDates span = m_bars.begin()->second.GetDates();
    // Starting from the first bar, the span grows with each: 3 to 5 and 4 to 9 give 3 to 9.
    for (const auto& [key, bar] : m_bars) span = span.Including(bar.GetDates());
    return m_chart.GetShownDates(span);
}
