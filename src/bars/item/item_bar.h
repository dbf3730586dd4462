// One bar of an item: its dates, its type, and whatever else the host gave it.
#pragma once

#include <map>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "appearance/backgrounds/background.h"
#include "bars/following/child_dates.h"
#include "bars/following/group_bar.h"
#include "bars/item/bar_dates.h"
#include "bars/item/extra_captions.h"
#include "bars/item/view_item_bar.h"

class CChartBars;
class CItemBar;
class CItemBars;
class CWindowListItem;

// In the order in which the bars were made, so that a plan gives the same result each time.
struct BarOrder {
    bool operator()(const CItemBar* one, const CItemBar* other) const;
};
using BarSet = std::set<CItemBar*, BarOrder>;
using BarTies = std::multimap<CItemBar*, SGroupBar, BarOrder>;  // by the partner

// What the arrangement of a row shows in place of the host's values, which stay as they are.
struct ArrangedPlace {
    std::optional<long> offset;        // pixels down from the middle of the row
    std::optional<long> transparency;  // percent

    bool operator==(const ArrangedPlace&) const = default;
};

// A pointer to a bar holds until the next event. Whoever fires one holds a PROTECTDELETEDOBJECT and asks the bar
// afterwards whether it is removed.
class CItemBar {
public:
    // CItemBars makes and removes bars.
    explicit CItemBar(unsigned number) : m_number(number) {}
    CItemBar(const CItemBar&) = delete;
    CItemBar& operator=(const CItemBar&) = delete;

    bool IsRemoved() const;
    CItemBars& GetBars() const { return *m_bars; }
    CWindowListItem& GetItem() const;
    CChartBars& GetChart() const;

    unsigned GetNumber() const { return m_number; }        // no other bar of the process has it
    const std::wstring& GetKey() const { return *m_key; }  // no other bar of the item has it
    CVariant GetKeyValue() const;                          // as the host gave it
    const std::wstring& GetType() const { return m_type; }

    const BarDates& GetDates() const { return m_dates; }
    const BarDates& GetPreviousDates() const { return m_previous; }  // before the last change
    // As they are: neither limits nor other bars are asked. What follows a change is the business of CBarChanges.
    void PutDates(const BarDates& dates);
    void KeepPreviousDates() { KeepPreviousDates(m_dates); }
    void KeepPreviousDates(const BarDates& dates) { m_previous = dates; }

    // Any property, as hosts read and write it: ItemBarPropertyEnum.
    CVariant GetProperty(long property);
    void SetProperty(long property, const VARIANT& value);
    // What the host gave the bar, or its type does; names, keys and dates have their own members.
    const CViewItemBar& Values() const { return m_values; }
    CViewItemBar& EditValues();
    CVariant PutType(const VARIANT& name);  // both give back as CViewItemBar::PutValue does
    CVariant PutKeyValue(const VARIANT& key);

    bool CanMove() const { return m_values.GetBool(ovBarCanMove); }
    bool CanResize() const { return m_values.GetBool(ovBarCanResize) && !IsSummary(); }
    bool CanResizeStart() const { return HasResizeFlag(1); }
    bool CanResizeEnd() const { return HasResizeFlag(2); }
    bool CanStartLink() const { return m_values.GetBool(ovBarCanBeLinked) && m_values.GetBool(ovBarCanStartLink); }
    bool CanEndLink() const { return m_values.GetBool(ovBarCanBeLinked) && m_values.GetBool(ovBarCanEndLink); }
    bool IsTreatedAsNonworking() const { return m_values.GetBool(ovBarTreatAsNonworking); }
    bool KeepsWorkingCount() const;  // when it moves
    BarLimits GetLimits() const;
    double GetPercent() const;  // at most 1
    double GetEffort() const;

    BYTE GetAlpha() const;  // 0 is invisible
    bool IsVisible() const { return GetAlpha() != 0; }
    long GetOffset() const { return Arranged().offset ? *Arranged().offset : m_values.GetLong(ovBarOffset); }
    const ArrangedPlace& Arranged() const { return Has().arranged; }
    void SetArranged(const ArrangedPlace& place);
    bool IsSelectable() const { return IsVisible() && m_values.GetBool(ovBarSelectable); }

    const CExtraCaptions& ExtraCaptions() const { return Has().captions; }
    CExtraCaptions& EditExtraCaptions() { return Need().captions; }

    // Read when it is first shown; null without one.
    APPEARANCE::CClientSkinObjectExt* GetBackground();

    // Bars that follow: CGroupBars and CSummaryBars write these.
    const BarTies& Ties() const { return Has().ties; }
    bool KeepsLength() const { return Has().keepsLength; }  // when a tied bar pulls it
    const BarSet& SummaryChildren() const { return Has().children; }
    const BarSet& SummaryParents() const { return Has().parents; }
    bool IsSummary() const { return !SummaryChildren().empty(); }
    // Whoever gives it links or summary bars, or takes them, calls this.
    void LookAgain();
    const CChildDates& ChildDates() const { return Has().childDates; }

private:
    friend class CGroupBars;
    friend class CItemBars;
    friend class CSummaryBars;
    friend struct BarOrder;

    // What few bars have.
    struct More {
        CExtraCaptions captions;
        std::unique_ptr<APPEARANCE::CClientSkinObjectExt> background;
        ArrangedPlace arranged;
        BarTies ties;
        bool keepsLength = false;
        BarSet children;
        BarSet parents;
        CChildDates childDates;
    };
    const More& Has() const;
    More& Need();

    bool HasResizeFlag(long flag) const;

    CItemBars* m_bars = nullptr;          // none once it is removed
    const std::wstring* m_key = nullptr;  // where the item's bars keep it
    unsigned m_number;
    std::wstring m_type;
    BarDates m_dates;
    BarDates m_previous;
    CViewItemBar m_values;
    std::unique_ptr<More> m_more;
};

inline bool BarOrder::operator()(const CItemBar* one, const CItemBar* other) const {
    return one->m_number < other->m_number;
}
