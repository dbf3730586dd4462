/*
 * Shortens the records of one step before it is stored. DropNeedless first lets PutUpdatesFirst
 * move the record of an update to where that update began, in place of the property records that
 * it covers. DropUnchanged then groups the records by subject, folds a group in a CNetChange and
 * removes the groups that end as they began. The folding relies on the order of the records, as it
 * takes the first value before and the last value after.
 */
#include "bars/undo/net_changes.h"

#include <algorithm>
#include <iterator>
#include <map>
#include <set>
#include <tuple>

#include "bars/links/link_bars.h"
#include "platform/com/date.h"
#include "platform/com/number_text.h"
#include "platform/com/same_value.h"
#include "platform/com/variant_text.h"

namespace {

using Record = CChartUndoRedoBasicOperation;

// A bar, a link, or two bars with what joins them.
using Subject = std::tuple<unsigned, unsigned, std::wstring>;

Subject SubjectOf(const Record& record) {
    switch (record.kind) {
        case UndoKind::AddLink:
        case UndoKind::RemoveLink:
        case UndoKind::UpdateLink:
            return {record.link, 0, {}};
        case UndoKind::DefineSummaryBars:
        case UndoKind::UndefineSummaryBars:
            return {record.bars[0], record.bars[1], {}};
        case UndoKind::GroupBars:
        case UndoKind::UngroupBars: {
            // Two bars may be joined by several ties, which these values tell apart.
            std::wstring tie;
            for (const int value : {2, 5, 6, 7, 8}) tie += VariantToText(record.values[value]) + L';';
            return {record.bars[0], record.bars[1], tie};
        }
        default:
            return {record.bars[0], 0, {}};
    }
}

bool IsNoText(const CVariant& value) {
    return value.IsEmpty() || (value.Get().vt == VT_BSTR && VariantToText(value).empty());
}

// What a host gives may be of another type than what is there by itself.
bool IsSame(const CVariant& one, const CVariant& other) {
    const bool areDates = one.Get().vt == VT_DATE && other.Get().vt == VT_DATE;
    if (areDates) return DatesNear(one.Get().date, other.Get().date);
    // Numbers are compared by value, so 5 as a long equals 5 as a double.
    if (IsNumber(one) && IsNumber(other)) return VariantToNumber(one) == VariantToNumber(other);
    return (IsNoText(one) && IsNoText(other)) || IsSameValue(one, other);
}

// How one subject was before its first record and is after its last.
class CNetChange {
public:
    void Add(const Record& record) {
        const std::vector<CVariant>& values = record.values;
        m_isOfBar = !record.link;
        switch (record.kind) {
            case UndoKind::MoveBar:
                Put(ovBarStart, values[1], values[3]);
                return Put(ovBarEnd, values[2], values[4]);
            case UndoKind::ParentChangeBar:
                return Put(ovBarParent, values[1], values[2]);
            case UndoKind::PercentChange:
                return Put(ovBarPercent, values[1], values[2]);
            case UndoKind::UpdateBar:
            case UndoKind::UpdateLink:
                for (const ChangedProperty& change : record.changes) Put(change.property, change.before, change.after);
                return;
            case UndoKind::AddBar:
            case UndoKind::AddLink:
            case UndoKind::DefineSummaryBars:
            case UndoKind::GroupBars:
                return PutAll(record, true);
            default:
                return PutAll(record, false);
        }
    }

    bool IsNone() const {
        const auto isSame = [&](const auto& value) {
            const auto& [before, after] = value.second;
            const bool isPercent = m_isOfBar && value.first == ovBarPercent;  // 0 where none was given
            return isPercent ? VariantToNumber(before) == VariantToNumber(after) : IsSame(before, after);
        };
        const auto existence = m_values.find(Existence);
        const bool wasNever = existence != m_values.end() && existence->second.first.IsEmpty();
        // What was not there at first counts by its existence alone: added and removed again, it
        // is gone, whatever its properties were. Otherwise every value has to match.
        return wasNever ? isSame(*existence) : std::ranges::all_of(m_values, isSame);
    }

private:
    // Negative, since PutAll uses the indexes of the values, from 0 on, as keys too.
    static constexpr long Existence = -1, Notes = -2;

    void Put(long property, const CVariant& before, const CVariant& after) {
        // An entry that exists keeps its first value before and takes the new one after: 10 to 20
        // and then 20 to 10 leaves 10 and 10, which is no change.
        m_values.try_emplace(property, before, after).first->second.second = after;
    }

    void PutAll(const Record& record, bool isThere) {
        const auto put = [&](long property, const CVariant& value) {
            if (!value.IsEmpty()) isThere ? Put(property, {}, value) : Put(property, value, {});
        };
        put(Existence, CVariant(true));
        if (record.bars[1] && !record.link) return;  // of two bars, that is all
        for (size_t i = 0; i < record.values.size(); i++) put(static_cast<long>(i), record.values[i]);
        if (!record.notes.empty()) put(Notes, CVariant(static_cast<long>(record.notes.size())));
        // Under the same key as a change of parent, so a bar that is removed and added on another
        // row counts as changed.
        if (record.item) put(ovBarParent, CVariant(record.item));
    }

    std::map<long, std::pair<CVariant, CVariant>> m_values;
    bool m_isOfBar = false;
};

bool IsUpdate(const Record& record) {
    return record.kind == UndoKind::UpdateBar || record.kind == UndoKind::UpdateLink;
}

// It tells of all that has become of the properties since it began, until the bar or link was removed, and comes before
// what followed from them.
void PlaceUpdate(Record update, std::vector<Record>& records) {
    // Needs lastUpdate not to fall from one record to the next, since the walk back ends at the
    // first older one.
    auto begun = records.end();
    while (begun != records.begin() && std::prev(begun)->lastUpdate >= update.update) --begun;
    const auto last = std::find_if(begun, records.end(), [&](const Record& other) {
        const bool isRemoval = other.kind == UndoKind::RemoveBar || other.kind == UndoKind::RemoveLink;
        return isRemoval && other.GetSubject() == update.GetSubject();
    });
    const auto isCovered = [&](const Record& other) {
        const bool isOfProperties =
            IsUpdate(other) || other.kind == UndoKind::MoveBar || other.kind == UndoKind::PercentChange;
        return isOfProperties && other.GetSubject() == update.GetSubject();
    };
    const auto covered = std::find_if(begun, last, isCovered);
    if (covered == last) {
        if (!update.changes.empty()) records.insert(begun, std::move(update));
        return;
    }
    // Erasing behind covered leaves begun and covered valid for the steps below.
    records.erase(std::remove_if(std::next(covered), last, isCovered), last);
    if (update.changes.empty()) {
        records.erase(covered);
        return;
    }
    // With A, B and the covered record from begun on, A and B move up one place over the covered
    // one, and the update takes the place of A.
    std::move_backward(begun, covered, std::next(covered));
    *begun = std::move(update);
}

void PutUpdatesFirst(std::vector<Record>& records, size_t settled) {
    const auto first = records.begin() + settled;
    if (std::none_of(first, records.end(), [](const Record& record) { return record.update != 0; })) return;
    // Taken out first, so that an update is placed among the records that came before it.
    std::vector<Record> added(std::make_move_iterator(first), std::make_move_iterator(records.end()));
    records.erase(first, records.end());
    for (Record& record : added) {
        record.update ? PlaceUpdate(std::move(record), records) : records.push_back(std::move(record));
    }
}

bool IsUnchanged(const Subject& subject, const std::vector<Record>& records) {
    CNetChange net;
    for (const Record& record : records) {
        if (record.GetSubject() == std::get<0>(subject) && SubjectOf(record) == subject) net.Add(record);
    }
    return net.IsNone();
}

void DropUnchanged(std::vector<Record>& records) {
    std::map<Subject, std::vector<const Record*>> changes;
    for (const Record& record : records) changes[SubjectOf(record)].push_back(&record);
    std::set<Subject> unchanged;
    for (const auto& [subject, own] : changes) {
        // A lone record of the remaining kinds is kept untested; an update or a pull may by itself
        // have ended where it began.
        if (own.size() == 1 && !IsOfPull(own.front()->kind) && !IsUpdate(*own.front())) continue;
        CNetChange net;
        for (const Record* record : own) net.Add(*record);
        if (net.IsNone()) unchanged.insert(subject);
    }
    if (unchanged.empty()) return;
    // A bar that goes takes along its links and ties, also where it goes again as the step is undone.
    std::set<unsigned> rebuilt;
    for (const Record& record : records) {
        const bool isRebuilt = record.kind == UndoKind::AddBar || record.kind == UndoKind::RemoveBar;
        if (isRebuilt && !unchanged.contains(SubjectOf(record))) rebuilt.insert(record.bars[0]);
    }
    // If bar 7 was removed and added again with other dates, undoing takes it away for a moment,
    // and an unchanged link of bar 7 goes with it. The records of that link must stay to bring it
    // back.
    const auto isOfRebuilt = [&](const Record* record) {
        return std::ranges::any_of(record->bars, [&](unsigned bar) { return rebuilt.contains(bar); });
    };
    std::erase_if(unchanged,
                  [&](const Subject& subject) { return std::ranges::any_of(changes.at(subject), isOfRebuilt); });
    // The pointers in changes lead into records, so this erasing has to come last.
    std::erase_if(records, [&](const Record& record) { return unchanged.contains(SubjectOf(record)); });
}

}  // namespace

void DropNeedless(std::vector<Record>& records, size_t settled) {
    // Found out before PutUpdatesFirst, which may move the update away from the end or drop it.
    const bool isOneUpdate = settled > 0 && records.size() == settled + 1 && IsUpdate(records.back());
    const Subject updated = isOneUpdate ? SubjectOf(records.back()) : Subject();
    PutUpdatesFirst(records, settled);
    // One update alters the net change of its own subject alone, so the others needn't be folded
    // again while that one is still changed.
    if (!isOneUpdate || IsUnchanged(updated, records)) DropUnchanged(records);
}
