// What a template has added to a list, so that another can take its place.
#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "model/handle_table.h"

class CWindowListColumnInfo;
struct CListModel;

class CTemplateFill {
public:
    void Record(CListModel& model, const std::function<void()>& run);  // in place of what was added before
    void TakeAway(CListModel& model);

    bool IsEmpty() const { return m_columns.empty() && m_items.empty(); }

private:
    std::vector<std::weak_ptr<CWindowListColumnInfo>> m_columns;
    std::vector<HITEM> m_items;  // in the order of adding
};
