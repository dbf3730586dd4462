#include "bars/undo/undo_replay.h"

#include "bars/chart_bars.h"
#include "bars/links/links_bars.h"
#include "platform/com/variant_text.h"

namespace {

DATE DateOf(const VARIANT& value) { return VariantToDate(value).value_or(0); }

bool IsExtraCaption(long property) { return property >= ovBarExtraCaption && property <= ovBarExtraCaptionVOffset; }

// Dates and keys have ways of their own.
void PutProperty(CItemBar& bar, long property, const CVariant& value) {
    if (property == ovBarName) {
        bar.PutType(value);
    } else if (IsExtraCaption(property)) {
        bar.EditExtraCaptions().Set(property, value);
    } else if (value.IsEmpty()) {
        bar.EditValues().Remove(property);
    } else {
        bar.EditValues().PutValue(property, value);
    }
}

bool IsPlain(long property) { return property != ovBarStart && property != ovBarEnd && property != ovBarKey; }

}  // namespace

bool CUndoReplay::Do(Record& record) {
    // The kinds come in pairs: undoing the one is redoing the other.
    UndoKind kind = record.kind;
    const auto opposite = [&](UndoKind one, UndoKind other) {
        if (IsUndo() && (kind == one || kind == other)) kind = kind == one ? other : one;
    };
    if (kind == UndoKind::MoveBar) return MoveBar(record);
    PutDates();
    opposite(UndoKind::AddBar, UndoKind::RemoveBar);
    opposite(UndoKind::DefineSummaryBars, UndoKind::UndefineSummaryBars);
    opposite(UndoKind::AddLink, UndoKind::RemoveLink);
    opposite(UndoKind::GroupBars, UndoKind::UngroupBars);
    switch (kind) {
        case UndoKind::MoveBar:
            break;
        case UndoKind::ParentChangeBar:
            return ChangeParent(record);
        case UndoKind::PercentChange:
            return ChangePercent(record);
        case UndoKind::AddBar:
            return AddBar(record);
        case UndoKind::RemoveBar:
            return RemoveBar(record);
        case UndoKind::DefineSummaryBars:
            return DefineSummary(record);
        case UndoKind::UndefineSummaryBars:
            return UndefineSummary(record);
        case UndoKind::AddLink:
            return AddLink(record);
        case UndoKind::RemoveLink:
            return RemoveLink(record);
        case UndoKind::GroupBars:
            return Group(record);
        case UndoKind::UngroupBars:
            return Ungroup(record);
        case UndoKind::UpdateBar:
            return UpdateBar(record);
        case UndoKind::UpdateLink:
            return UpdateLink(record);
    }
    return false;
}

CItemBar* CUndoReplay::FindBar(const VARIANT& item, const VARIANT& key) const {
    const CWindowListItem* found = m_bars.Items().FindItem(VariantToLong(item));
    return found ? CChartBars::FindBar(*found, VariantToKey(key)) : nullptr;
}

CItemBar* CUndoReplay::FindBar(const Record& record, int key) const {
    return FindBar(CVariant(record.item), record.values[key]);
}

void CUndoReplay::PutDates() {
    const std::vector<NewBarDates> moves = std::move(m_moves);
    m_moves.clear();
    if (!moves.empty()) m_bars.Changes().PutDates(moves);
}

bool CUndoReplay::MoveBar(const Record& record) {
    CItemBar* bar = FindBar(record);
    const int start = IsUndo() ? 1 : 3;
    if (bar) m_moves.push_back({bar, {DateOf(record.values[start]), DateOf(record.values[start + 1])}});
    return bar;
}

bool CUndoReplay::ChangeParent(const Record& record) {
    CItemBar* bar = FindBar(record.values[IsUndo() ? 2 : 1], record.values[0]);
    CWindowListItem* target = m_bars.Items().FindItem(VariantToLong(record.values[IsUndo() ? 1 : 2]));
    return bar && target && m_bars.Changes().PutItem(*bar, *target);
}

bool CUndoReplay::ChangePercent(const Record& record) {
    CItemBar* bar = FindBar(record);
    if (!bar) return false;
    bar->EditValues().PutValue(ovBarPercent, record.values[IsUndo() ? 1 : 2]);
    m_bars.RefreshItem(bar->GetItem());
    return true;
}

bool CUndoReplay::AddBar(const Record& record) {
    CWindowListItem* item = m_bars.Items().FindItem(record.item);
    if (!item) return false;
    const std::vector<CVariant>& values = record.values;
    CItemBar* bar = m_bars.BarsOf(*item).AddBar(values[ovBarKey], values[ovBarName], values[ovBarStart],
                                                values[ovBarEnd], CVariant::Missing());
    if (!bar) return false;
    for (size_t property = 0; property < values.size(); property++) {
        const bool isNone = IsExtraCaption(static_cast<long>(property)) && values[property].IsEmpty();
        if (IsPlain(static_cast<long>(property)) && !isNone) PutProperty(*bar, static_cast<long>(property), values[property]);
    }
    m_moves.push_back({bar, {DateOf(values[ovBarStart]), DateOf(values[ovBarEnd])}});
    return true;
}

bool CUndoReplay::RemoveBar(Record& record) {
    CItemBar* bar = FindBar(record, ovBarKey);
    if (!bar) return false;
    record.values = undo::PropertiesOf(*bar);
    bar->GetBars().RemoveBar(*bar);
    return true;
}

bool CUndoReplay::DefineSummary(const Record& record) {
    CItemBar* summary = FindBar(record.values[0], record.values[1]);
    CItemBar* child = FindBar(record.values[2], record.values[3]);
    if (!summary || !child) return false;
    m_bars.Summaries().Define(*summary, *child);
    return true;
}

bool CUndoReplay::UndefineSummary(const Record& record) {
    CItemBar* summary = FindBar(record.values[0], record.values[1]);
    CItemBar* child = FindBar(record.values[2], record.values[3]);
    if (!summary || !child) return false;
    m_bars.Summaries().Undefine(*summary, *child);
    if (!summary->IsSummary()) {
        m_moves.push_back({summary, {DateOf(record.values[4]), DateOf(record.values[5])}});
    }
    return true;
}

bool CUndoReplay::AddLink(const Record& record) {
    std::array<CVariant, CLinkBars::PropertyCount> values;
    std::copy_n(record.values.begin(), values.size(), values.begin());
    return m_links.RestoreLink(record.values.back(), values);
}

bool CUndoReplay::RemoveLink(Record& record) {
    CLinkBars* link = m_links.FindLink(VariantToKey(record.values.back()));
    if (!link) return false;
    record.values = undo::PropertiesOf(*link);
    m_links.RemoveLink(*link);
    return true;
}

bool CUndoReplay::Group(const Record& record) {
    const std::vector<CVariant>& values = record.values;
    CItemBar *a = FindBar(values[0], values[1]), *b = FindBar(values[3], values[4]);
    if (!a || !b) return false;
    m_bars.Groups().GroupBars(*a, VariantToBool(values[2]), *b, VariantToBool(values[5]), VariantToLong(values[6]),
                              values[7]);
    return true;
}

bool CUndoReplay::Ungroup(const Record& record) {
    CItemBar *a = FindBar(record.values[0], record.values[1]), *b = FindBar(record.values[3], record.values[4]);
    if (!a || !b) return false;
    m_bars.Groups().UngroupBars(*a, *b);
    return true;
}

bool CUndoReplay::UpdateBar(const Record& record) {
    CItemBar* bar = FindBar(record);
    for (const ChangedProperty& change : record.changes) {  // the bar may have the other key now
        if (!bar && change.property == ovBarKey) bar = FindBar(CVariant(record.item), IsUndo() ? change.after : change.before);
    }
    if (!bar) return false;
    BarDates dates = bar->GetDates();
    for (const ChangedProperty& change : record.changes) {
        const CVariant& value = IsUndo() ? change.before : change.after;
        if (change.property == ovBarStart) dates.start = DateOf(value);
        if (change.property == ovBarEnd) dates.end = DateOf(value);
        if (change.property == ovBarKey) bar->GetBars().ChangeKey(*bar, value);
        if (IsPlain(change.property)) PutProperty(*bar, change.property, value);
    }
    m_moves.push_back({bar, dates});
    m_bars.RefreshItem(bar->GetItem());
    return true;
}

bool CUndoReplay::UpdateLink(const Record& record) {
    CLinkBars* link = m_links.FindLink(VariantToKey(record.values[0]));
    if (!link) return false;
    for (const ChangedProperty& change : record.changes) {
        m_links.SetProperty(*link, change.property, IsUndo() ? change.before : change.after);
    }
    return true;
}
