// How high rows have to be for what they show. Besides the host and the user nobody else writes heights into the model.
#pragma once

#include <memory>
#include <unordered_map>
#include <unordered_set>

#include "model/handle_table.h"

class CCellTexts;
class CListRefresh;
class CWindowListItem;
struct ColumnAreas;
struct IChartRoom;
struct RowNeed;

// What the row needs for its texts at these columns and for its bars, or the height that the host and the user left it.
long FittedHeight(CCellTexts& texts, const ColumnAreas& columns, CWindowListItem& item, const RowNeed& ofBars);

class CFittedHeights {
public:
    CFittedHeights(CCellTexts& texts, CListRefresh& refresh, IChartRoom& chart)
        : m_texts(texts), m_refresh(refresh), m_chart(chart) {}

    // A row is measured once, until it changes or what all depend on: columns, fonts, settings.
    void Fit(CWindowListItem& item, std::shared_ptr<const ColumnAreas> columns);
    void Forget(const CWindowListItem& item);
    void ForgetAll();

private:
    // A row that its texts or its least height made higher or lower than the host and the user had left it.
    struct FittedRow {
        long ownHeight, height;
        bool followsTexts;
    };
    long OwnHeight(const CWindowListItem& item) const;

    CCellTexts& m_texts;
    CListRefresh& m_refresh;
    IChartRoom& m_chart;
    std::unordered_set<HITEM> m_measured;
    std::unordered_map<HITEM, FittedRow> m_fitted;
};
