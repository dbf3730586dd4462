#include "bars/resources/resource_chart.h"

#include <algorithm>
#include <mutex>

#include "appearance/caption/plain_text.h"
#include "bars/chart_model.h"
#include "bars/item/bar_properties.h"
#include "bars/resources/bar_resources.h"
#include "model/cell_caption.h"
#include "model/list_model.h"
#include "platform/com/variant_text.h"
#include "platform/deferred_deletion.h"
#include "platform/refresh.h"

namespace {

constexpr const wchar_t* ColumnName = L"Resources";

// Controls find each other across the process.
struct Registry {
    struct Entry {
        CResourceChart* chart;
        DWORD thread;
    };
    std::mutex mutex;
    std::map<long, Entry> charts;
};

Registry& TheRegistry() {
    static Registry registry;
    return registry;
}

std::wstring KeyOf(const CItemBar& task) { return std::to_wstring(task.GetNumber()); }

std::wstring CaptionOf(const CWindowListItem& item, long column) {
    CWindowListCell* cell = item.GetCell(column);
    return cell ? VariantToText(GetCaption(*cell, true)) : std::wstring();
}

// The value: a format may number the people. Without a value, it may take the name from other columns.
std::wstring NameIn(const CWindowListItem& item, long column) {
    CWindowListCell* cell = item.GetCell(column);
    const bool isHtml = cell && cell->GetValueFormat() == ovHTML;  // asked first: a handler may remove the cell
    const std::wstring text = cell ? VariantToText(GetCaption(*cell, false)) : std::wstring();
    if (!text.empty()) return isHtml ? PlainTextOf(text) : text;
    cell = item.GetHandle() ? item.GetCell(column) : nullptr;
    return cell ? GetCaptionText(*cell) : text;
}

std::vector<BarResource> ResourcesOf(CItemBar& bar) {
    return ParseResources(VariantToText(bar.GetProperty(ovBarResources)));
}

// A bar that a program has made may have only one of both.
double EffortOf(CItemBar& bar) {
    const bool hasOnlyPercent = bar.Values().Has(ovBarPercent) && !bar.Values().Has(ovBarEffort);
    return std::max(VariantToNumber(bar.GetProperty(hasOnlyPercent ? ovBarPercent : ovBarEffort)), 0.0);
}

// Percentages of bars end at 100, those of people don't.
double UsageOf(CItemBar& bar) {
    const double percent = VariantToNumber(bar.GetProperty(ovBarPercent)), effort = EffortOf(bar);
    return percent == std::min(effort, 1.0) || !bar.Values().Has(ovBarPercent) ? effort : percent;
}

}  // namespace

// A bar of the plan, as it was when its people were asked for: handlers may change the plan meanwhile.
struct CResourceChart::Task {
    std::wstring key;
    std::wstring type;
    BarDates dates;
    std::wstring caption;
    bool keepsWorkingCount;
    std::vector<BarResource> resources;
};

CResourceChart::CResourceChart(CComIdentity& control, CListModel& list, CChartModel& chart, CLockRefresh& refresh)
    : m_control(control), m_list(list), m_chart(chart), m_refresh(refresh) {}

CResourceChart::~CResourceChart() {
    if (!m_handle) return;
    const std::lock_guard lock(TheRegistry().mutex);
    TheRegistry().charts.erase(m_handle);
}

long CResourceChart::GetHandle() {
    if (m_handle) return m_handle;
    const long handle = m_list.handles.Add(*this);
    const std::lock_guard lock(TheRegistry().mutex);
    TheRegistry().charts[handle] = {this, GetCurrentThreadId()};
    return m_handle = handle;
}

CResourceChart* CResourceChart::Find(long handle) {
    const std::lock_guard lock(TheRegistry().mutex);
    const auto found = TheRegistry().charts.find(handle);
    const bool isHere = found != TheRegistry().charts.end() && found->second.thread == GetCurrentThreadId();
    return isHere ? found->second.chart : nullptr;
}

long CResourceChart::FindColumn() const {
    for (long column = 0; column < m_list.columns.GetCount(); column++) {
        const std::wstring& key = m_list.columns.GetColumn(column)->key;
        if (CompareStringW(LOCALE_USER_DEFAULT, NORM_IGNORECASE, key.c_str(), -1, ColumnName, -1) == CSTR_EQUAL) {
            return column;
        }
    }
    return -1;
}

long CResourceChart::NeedColumn() {
    if (const long column = FindColumn(); column >= 0) return column;
    m_list.columns.NewColumn(ColumnName)->key = ColumnName;
    return FindColumn();
}

// Reading captions and changing bars fires events, whose handlers may remove any of them.
std::vector<CItemBar*> CResourceChart::GetBars() const {
    std::vector<CItemBar*> bars;
    m_chart.bars.ForEachBar([&](CItemBar& bar) { bars.push_back(&bar); });
    return bars;
}

std::vector<CResourceChart::Task> CResourceChart::GetTasks() {
    PROTECTDELETEDOBJECT protect;
    std::vector<Task> tasks;
    for (CItemBar* bar : GetBars()) {
        if (bar->IsRemoved()) continue;
        std::vector<BarResource> resources = ResourcesOf(*bar);
        if (resources.empty()) continue;
        Task task{KeyOf(*bar), bar->GetType(), bar->GetDates(), {}, bar->KeepsWorkingCount(), std::move(resources)};
        task.caption = CaptionOf(bar->GetItem(), 0);
        tasks.push_back(std::move(task));
    }
    return tasks;
}

CWindowListItem* CResourceChart::NeedItem(const std::wstring& name, long column, std::map<std::wstring, long>& items) {
    const auto found = items.find(name);
    if (found != items.end()) return m_list.items.FindItem(found->second);
    CWindowListItem* item = m_list.items.InsertItem(nullptr, {}, [&](CWindowListItem& added) {
        if (CWindowListCell* cell = added.GetCell(column)) cell->PutValue(CVariant(name));
    });
    if (item) items[name] = item->GetHandle();
    return item;
}

std::vector<CItemBar*> CResourceChart::AddBars(const Task& task, long column, std::map<std::wstring, long>& items) {
    std::vector<CItemBar*> bars;
    for (const BarResource& resource : task.resources) {
        CWindowListItem* item = NeedItem(resource.name, column, items);
        CItemBar* bar = item ? m_chart.bars.BarsOf(*item).AddBar(CVariant(task.key), CVariant(task.type),
                                                                 CVariant::Date(task.dates.start),
                                                                 CVariant::Date(task.dates.end), CVariant(task.caption))
                             : nullptr;
        if (!bar) continue;
        bar->SetProperty(ovBarHAlignCaption, CVariant(ovHOutside | RightAlignment));
        bar->SetProperty(ovBarShowPercentCaption, CVariant(true));
        bar->SetProperty(ovBarAlignPercentCaption, CVariant(CenterAlignment));
        PutPercent(*bar, resource.usage);
        bar->SetProperty(ovBarEffort, CVariant(resource.usage));
        bar->SetProperty(ovBarKeepWorkingCount, CVariant(task.keepsWorkingCount));
        bars.push_back(bar);
    }
    return bars;
}

// They move together, also once some of them have left. Ties of everybody to everybody cost by the square: where there
// are many, a few are tied to all, and each to the next two.
void CResourceChart::TieAll(const std::vector<CItemBar*>& bars) {
    constexpr ptrdiff_t Many = 12, Few = 4;
    const ptrdiff_t tiedToAll = std::ssize(bars) > Many ? Few : Many;
    for (auto one = bars.begin(); one != bars.end(); ++one) {
        for (auto other = bars.begin(); other != one; ++other) {
            if (other - bars.begin() >= tiedToAll && one - other > 2) continue;
            for (const bool ofStart : {true, false}) {
                if ((*one)->IsRemoved() || (*other)->IsRemoved()) continue;
                m_chart.bars.Groups().GroupBars(**other, ofStart, **one, ofStart, 0, CVariant());
            }
        }
    }
}

// One by one, so that the user can have them back.
void CResourceChart::RemoveBars() {
    for (CItemBar* bar : GetBars()) {
        if (!bar->IsRemoved()) bar->GetBars().RemoveBar(*bar);
    }
}

// Those of people, by what is read there. The headings of groups may read the same.
std::map<std::wstring, long> CResourceChart::GetItems(long column) {
    std::vector<CWindowListItem*> all;
    m_list.items.ForEachItem([&](CWindowListItem& item) { all.push_back(&item); });
    std::map<std::wstring, long> items;
    for (CWindowListItem* item : all) {
        if (!item->GetHandle() || item->IsHeading()) continue;
        const std::wstring name = NameIn(*item, column);
        if (item->GetHandle()) items[name] = item->GetHandle();
    }
    return items;
}

void CResourceChart::Load(CResourceChart& plan) {
    PROTECTDELETEDOBJECT protect;
    const CRefreshScope refresh(m_refresh, Refresh::Layout);
    const CChange step(m_chart.bars.Steps());
    const std::vector<Task> tasks = plan.GetTasks();
    const long column = NeedColumn();
    if (column < 0) return;
    const std::shared_ptr<Tasks> before = std::exchange(m_known, std::make_shared<Tasks>());

    RemoveBars();
    std::map<std::wstring, long> items = GetItems(column);
    for (const Task& task : tasks) {
        (*m_known)[task.key];
        TieAll(AddBars(task, column, items));
    }
    *m_known = GetShares(column);
    if (*m_known == *before) {
        m_known = before;
    } else {
        m_chart.undoRedo.AddSwap([this, other = before]() mutable { std::swap(m_known, other); });
    }
}

// Of the tasks that were loaded: without anybody where all bars are gone.
CResourceChart::Tasks CResourceChart::GetShares(long column) {
    PROTECTDELETEDOBJECT protect;
    Tasks tasks;
    for (const auto& [key, shares] : *m_known) tasks[key];
    for (CItemBar* bar : GetBars()) {
        const auto task = bar->IsRemoved() ? tasks.end() : tasks.find(bar->GetKey());
        std::wstring name = task == tasks.end() ? L"" : NameOfResource(NameIn(bar->GetItem(), column));
        if (name.empty() || bar->IsRemoved()) continue;
        const HITEM item = bar->GetItem().GetHandle();
        Share& share = task->second[bar->GetNumber()];
        share = {item, std::move(name), UsageOf(*bar), EffortOf(*bar), bar->GetPercent(), bar->GetDates()};
    }
    return tasks;
}

void CResourceChart::SaveTo(CResourceChart& plan) {
    const long column = FindColumn();
    if (column < 0) return;
    const std::shared_ptr<Tasks> known = m_known;  // a handler may load another plan
    const Tasks now = GetShares(column);
    const CChange step(plan.m_chart.bars.Steps());
    Tasks before = *known;
    plan.Take(*known, now);
    if (*known == before) return;
    plan.m_chart.undoRedo.AddSwap([known, other = std::move(before)]() mutable { std::swap(*known, other); });
}

void CResourceChart::Take(Tasks& known, const Tasks& now) {
    PROTECTDELETEDOBJECT protect;
    const CRefreshScope refresh(m_refresh, Refresh::Layout);
    std::vector<CItemBar*> tasks = GetBars();
    std::erase_if(tasks, [&](CItemBar* task) { return !now.contains(KeyOf(*task)); });
    std::vector<NewBarDates> moved;
    for (CItemBar* task : tasks) {
        if (task->IsRemoved()) continue;
        const Shares &before = known[KeyOf(*task)], &after = now.at(KeyOf(*task));
        if (const auto dates = FindNewDates(before, after)) moved.push_back({task, *dates});
        TakePeople(*task, before, after);
    }
    const std::set<CItemBar*> refused = TakeDates(moved);
    for (CItemBar* task : tasks) {  // what was refused is news the next time too
        if (!refused.contains(task)) known[KeyOf(*task)] = now.at(KeyOf(*task));
    }
}

// By its number, or by who has it where a program has drawn the bar anew. Null for somebody who is new to the task.
const CResourceChart::Share* CResourceChart::FindBefore(const Shares& known, unsigned bar, const Share& now) {
    auto at = known.find(bar);
    const auto isHis = [&](const auto& other) {
        return other.second.name == now.name || other.second.item == now.item;
    };
    if (at == known.end()) at = std::ranges::find_if(known, isHis);
    return at == known.end() ? nullptr : &at->second;
}

// Who took a task over from somebody else has the share that the bar shows; for a new bar its effort tells it.
void CResourceChart::TakePeople(CItemBar& task, const Shares& known, const Shares& now) {
    std::map<std::wstring, double> planned;
    const std::vector<BarResource> before = ResourcesOf(task);
    for (const auto& [name, usage] : before) planned[name] = usage;
    std::map<std::wstring, double> usages = planned;
    for (const auto& [bar, share] : known) {
        const auto isHis = [&](const auto& other) { return other.second.name == share.name; };
        if (std::ranges::none_of(now, isHis)) usages.erase(share.name);
    }
    for (const auto& [bar, share] : now) {
        const Share* was = FindBefore(known, bar, share);
        const bool isOther = was && was->name != share.name;
        const bool looksSame = was && was->percent == share.percent && was->effort == share.effort;
        const bool isSameShare = looksSame || (was && was->usage == share.usage);
        if (isOther && isSameShare && was->item == share.item) {  // only his name is another
            const auto at = planned.find(was->name);
            if (at != planned.end()) usages[share.name] = at->second;
        } else if (isOther || !isSameShare) {
            const bool tellsEffort = !was || (isOther && was->effort != share.effort);
            usages[share.name] = tellsEffort ? share.effort : share.usage;
        }
    }
    std::vector<BarResource> resources;
    for (const auto& [name, usage] : usages) resources.push_back({name, usage});
    if (resources == before) return;
    const CBarUpdate update(m_chart.bars.Observers(), task);
    task.SetProperty(ovBarResources, CVariant(WriteResources(resources)));
}

// Where a task was moved to: the bars of several people may have gone apart. None where nobody moved any, and whoever
// is new to it lies where the others did.
std::optional<BarDates> CResourceChart::FindNewDates(const Shares& known, const Shares& now) {
    std::optional<BarDates> dates;
    for (const auto& [bar, share] : now) {
        const Share* was = FindBefore(known, bar, share);
        const auto liesThere = [&](const auto& other) { return other.second.dates == share.dates; };
        if (was ? was->dates != share.dates : std::ranges::none_of(known, liesThere)) dates = share.dates;
    }
    return dates;
}

// Phases first, each before those within it: they take their tasks along. Answers which of them can't go there.
std::set<CItemBar*> CResourceChart::TakeDates(std::vector<NewBarDates> moved) {
    CBarChanges& changes = m_chart.bars.Changes();
    std::erase_if(moved, [](const NewBarDates& move) { return move.bar->IsRemoved(); });
    std::ranges::stable_sort(moved, std::greater(),
                             [](const NewBarDates& move) { return CSummaryBars::CollectMembers(*move.bar).size(); });
    std::set<CItemBar*> refused;
    for (const auto& [bar, dates] : moved) {
        if (!bar->IsSummary()) continue;
        if (!changes.Move(*bar, DaysBetween(bar->GetDates().start, dates.start))) refused.insert(bar);
    }
    std::erase_if(moved, [](const NewBarDates& move) { return move.bar->IsRemoved() || move.bar->IsSummary(); });
    if (changes.SetDates(moved)) return refused;
    for (const auto& [bar, dates] : moved) {
        if (!bar->IsRemoved() && !changes.SetDates(*bar, dates)) refused.insert(bar);
    }
    return refused;
}
