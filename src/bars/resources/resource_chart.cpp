#include "bars/resources/resource_chart.h"

#include <algorithm>
#include <mutex>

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

std::vector<BarResource> ResourcesOf(CItemBar& bar) {
    return ParseResources(VariantToText(bar.GetProperty(ovBarResources)));
}

// Percentages of bars end at 100, those of people don't.
double UsageOf(CItemBar& bar) {
    const double percent = VariantToNumber(bar.GetProperty(ovBarPercent));
    const double loaded = VariantToNumber(bar.GetProperty(ovBarEffort));
    return percent == std::clamp(loaded, 0.0, 1.0) ? loaded : percent;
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

CResourceChart::CResourceChart(CListModel& list, CChartModel& chart, CLockRefresh& refresh)
    : m_list(list), m_chart(chart), m_refresh(refresh) {}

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

std::vector<CResourceChart::Task> CResourceChart::GetTasks() {
    std::vector<Task> tasks;
    m_chart.bars.ForEachBar([&](CItemBar& bar) {
        std::vector<BarResource> resources = ResourcesOf(bar);
        if (resources.empty()) return;
        tasks.push_back({KeyOf(bar), bar.GetType(), bar.GetDates(), CaptionOf(bar.GetItem(), 0),
                         bar.KeepsWorkingCount(), std::move(resources)});
    });
    return tasks;
}

CWindowListItem* CResourceChart::NeedItem(const std::wstring& name, long column,
                                          std::map<std::wstring, long>& items) {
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
        CItemBar* bar = item ? m_chart.bars.BarsOf(*item).AddBar(
                                   CVariant(task.key), CVariant(task.type), CVariant::Date(task.dates.start),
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

// One by one, so that the user can have them back.
void CResourceChart::RemoveBars() {
    std::vector<CItemBar*> removed;
    for (CWindowListItem* item : m_list.items.Storage().Elements()) {
        CItemBars* bars = CChartBars::FindBars(*item);
        if (!bars) continue;
        for (CItemBar& bar : bars->All()) removed.push_back(&bar);
    }
    for (CItemBar* bar : removed) {
        if (!bar->IsRemoved()) bar->GetBars().RemoveBar(*bar);
    }
}

void CResourceChart::Load(CResourceChart& plan) {
    PROTECTDELETEDOBJECT protect;
    const CRefreshScope refresh(m_refresh, Refresh::Layout);
    const CChange step(m_chart.bars.Steps());
    const std::vector<Task> tasks = plan.GetTasks();
    m_chart.undoRedo.AddSwap([this, other = std::exchange(m_loaded, {})]() mutable { std::swap(m_loaded, other); });
    const long column = NeedColumn();
    if (column < 0) return;

    RemoveBars();
    std::map<std::wstring, long> items;
    for (CWindowListItem* item : m_list.items.Storage().Elements()) {
        if (item->GetHandle()) items[CaptionOf(*item, column)] = item->GetHandle();
    }
    for (const Task& task : tasks) {
        m_loaded.insert(task.key);
        const std::vector<CItemBar*> bars = AddBars(task, column, items);
        for (CItemBar* bar : bars) {  // they move together
            if (bar == bars.front() || bar->IsRemoved() || bars.front()->IsRemoved()) continue;
            for (const bool ofStart : {true, false}) {
                m_chart.bars.Groups().GroupBars(*bars.front(), ofStart, *bar, ofStart, 0, CVariant());
            }
        }
    }
}

// With nobody for a task whose bars are all gone.
CResourceChart::Shares CResourceChart::GetShares(long column) {
    Shares shares;
    for (const std::wstring& task : m_loaded) shares[task];
    m_chart.bars.ForEachBar([&](CItemBar& bar) {
        const auto found = shares.find(bar.GetKey());
        const std::wstring caption = CaptionOf(bar.GetItem(), column);
        const std::wstring_view name = TrimBlanks(caption);
        if (found == shares.end() || name.empty()) return;
        const double effort = VariantToNumber(bar.GetProperty(ovBarEffort));
        found->second[std::wstring(name)] = {UsageOf(bar), std::max(effort, 0.0), bar.GetDates()};
    });
    return shares;
}

void CResourceChart::SaveTo(CResourceChart& plan) {
    const long column = FindColumn();
    if (column >= 0) plan.Take(GetShares(column));
}

void CResourceChart::Take(const Shares& shares) {
    PROTECTDELETEDOBJECT protect;
    const CRefreshScope refresh(m_refresh, Refresh::Layout);
    const CChange step(m_chart.bars.Steps());
    std::vector<CItemBar*> tasks;
    m_chart.bars.ForEachBar([&](CItemBar& bar) {
        if (shares.contains(KeyOf(bar))) tasks.push_back(&bar);
    });
    for (CItemBar* task : tasks) {
        if (!task->IsRemoved()) Take(*task, shares.at(KeyOf(*task)));
    }
}

// Who took a task over from somebody else has its effort.
void CResourceChart::Take(CItemBar& task, const std::map<std::wstring, Share>& shares) {
    std::vector<BarResource> resources;
    for (const BarResource& resource : ResourcesOf(task)) {
        const auto found = shares.find(resource.name);
        if (found != shares.end()) resources.push_back({resource.name, found->second.usage});
    }
    std::optional<BarDates> dates;
    for (const auto& [name, share] : shares) {
        dates = share.dates;
        const bool isKnown = std::ranges::find(resources, name, &BarResource::name) != resources.end();
        if (!isKnown) resources.push_back({name, share.effort});
    }
    const std::wstring text = WriteResources(resources);
    if (text != VariantToText(task.GetProperty(ovBarResources))) {
        m_chart.bars.Observers().Tell(&IBarObserver::BarUpdating, task);
        task.SetProperty(ovBarResources, CVariant(text));
        m_chart.bars.Observers().Tell(&IBarObserver::BarUpdated, task);
    }
    if (dates && !task.IsRemoved()) m_chart.bars.Changes().SetDates(task, *dates);
}
