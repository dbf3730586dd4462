/*
 * Notes which columns and items a run adds to a list, so that they can be taken away later. Record
 * observes the model while the run works, then keeps weak pointers to the columns and handles of
 * the items. TakeAway resolves each of them again and skips what has gone in the meantime.
 */
#include "template/design/template_fill.h"

#include <utility>

#include "model/list_model.h"

namespace {

class CAdditions final : private IItemObserver, private IColumnObserver {
public:
    explicit CAdditions(CListModel& model) : m_model(model) {
        model.items.Observers().Add(*this);
        model.columns.Observers().Add(*this);
    }
    ~CAdditions() {
        m_model.columns.Observers().Remove(*this);
        m_model.items.Observers().Remove(*this);
    }

    std::vector<std::shared_ptr<CWindowListColumnInfo>> columns;
    std::vector<HITEM> items;

private:
    void ItemAdded(CWindowListItem& item) override { items.push_back(item.GetHandle()); }
    void ForgetItem(CWindowListItem&) override {}  // its handle finds nothing
    void ForgetAllItems() override { items.clear(); }
    void ColumnAdded() override { columns.push_back(m_model.columns.Share(m_model.columns.GetCount() - 1)); }
    // A column that has left the list is known by its index below 0.
    void ColumnRemoved(long) override {
        std::erase_if(columns, [](const auto& column) { return column->GetIndex() < 0; });
    }

    CListModel& m_model;
};

}  // namespace

void CTemplateFill::Record(CListModel& model, const std::function<void()>& run) {
    CAdditions added(model);
    run();
    m_columns.assign(added.columns.begin(), added.columns.end());
    m_items = std::move(added.items);
    // Items removed one by one during the run are still among the handles, as ForgetItem leaves
    // them there.
    std::erase_if(m_items, [&](HITEM item) { return !model.items.FindItem(item); });
}

// The last first: parents go after what stands below them.
void CTemplateFill::TakeAway(CListModel& model) {
    // Emptied before anything is removed, so a second call finds nothing to do.
    const std::vector<HITEM> items = std::exchange(m_items, {});
    for (auto handle = items.rbegin(); handle != items.rend(); ++handle) {
        if (CWindowListItem* item = model.items.FindItem(*handle)) model.items.RemoveSubtree(*item);
    }
    for (const auto& added : std::exchange(m_columns, {})) {
        if (const auto column = added.lock()) model.columns.RemoveColumn(*column);
    }
}
