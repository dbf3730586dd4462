// The bars and links that are selected in the chart, in the order in which they were.
#pragma once

#include <functional>
#include <map>
#include <string>
#include <unordered_map>
#include <variant>
#include <vector>

#include "bars/item/bars_owner.h"
#include "bars/links/links_bars.h"
#include "platform/changes.h"

using ChartObject = std::variant<CItemBar*, CLinkBars*>;

class CChartSelection final : private IBarObserver, private ILinkObserver {
public:
    CChartSelection(CChartBars& bars, CLinksBars& links);
    ~CChartSelection() override;

    // What users may select: SelectObjectsEnum. Nothing is selected after it, and nobody is told.
    long GetAllowed() const { return m_allowed; }
    void SetAllowed(long objects);
    bool AllowsBars() const { return (m_allowed & ovSelectBarsOnly) != 0; }
    bool AllowsLinks() const { return (m_allowed & ovSelectLinksOnly) != 0; }

    bool IsEmpty() const { return m_objects.empty(); }
    bool HasBars() const { return m_barCount > 0; }
    CItemBar* GetOnlyBar() const;  // null unless it alone is selected
    bool IsSelected(const ChartObject& object) const { return m_places.contains(object); }
    bool ShowsSelected(const CItemBar& bar) const;  // while it may be selected
    std::vector<ChartObject> GetObjects() const;
    std::vector<CItemBar*> GetBars() const;

    // A summary takes along the bars that it spans, unless only one object may be selected.
    void Select(const ChartObject& object);
    void Select(const ChartObject& object, bool select) { select ? Select(object) : Unselect(object); }
    void Unselect(const ChartObject& object);
    void Clear();
    void RemoveObjects();  // from the chart

    // What is done within one CChange on these is told once.
    CChanges& Changes() { return m_changes; }
    // Objects that went with their items, say, while nobody could be told: to be called once handlers may run.
    void TellGone();

    // As hosts name them, by SelectObjectsEnum: 16777217,"Key" for a bar, "Key" for a link. While they are told of a
    // change they may ask what has come and what has gone by it.
    std::vector<std::wstring> GetNames(long objects) const;

private:
    void Empty();
    bool Remove(const ChartObject& object);
    void Forget(const ChartObject& object);
    void Changed();
    void Tell();
    void Went(unsigned place, const ChartObject& object);
    std::vector<std::wstring> GetNamesFrom(unsigned place) const;

    void ForgetBar(CItemBar& bar) override { Forget(&bar); }
    void ForgetAllBars() override;
    void ForgetLink(CLinkBars& link) override { Forget(&link); }

    CChartBars& m_bars;
    CLinksBars& m_links;
    long m_allowed = ovSelectObjects;
    std::map<unsigned, ChartObject> m_objects;
    std::unordered_map<ChartObject, unsigned> m_places;  // in m_objects
    unsigned m_lastPlace = 0;
    size_t m_barCount = 0;
    CChanges m_changes{[this](unsigned what) {
        if (what) Tell();
    }};
    // Since it was last told: those that came have later places, those that went left their names.
    unsigned m_lastTold = 0;
    bool m_isGoneUntold = false;
    std::map<unsigned, std::wstring> m_gone;
};
