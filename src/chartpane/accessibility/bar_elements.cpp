#include <algorithm>
#include <cmath>

#include "appearance/backgrounds/background.h"
#include "appearance/caption/plain_text.h"
#include "bars/chart_model.h"
#include "bars/row/bar_captions.h"
#include "bars/row/bar_geometry.h"
#include "bars/selection/chart_selection.h"
#include "chartpane/accessibility/chart_elements.h"
#include "chartpane/bar_types_of_pane.h"
#include "chartpane/chart_areas.h"
#include "chartpane/chart_host.h"
#include "chartpane/shown_links.h"
#include "chartpane/time_axis.h"
#include "chartpane/window_pane.h"
#include "model/list_model.h"
#include "platform/com/variant_text.h"
#include "platform/drawing/gdi.h"
#include "platform/text_case.h"

namespace {

CItemBar* FindBar(CWindowPane& chart, HITEM owner, const std::wstring& key) {
    const CWindowListItem* item = chart.Host().Model().items.FindItem(owner);
    CItemBars* bars = item ? CChartBars::FindBars(*item) : nullptr;
    return bars ? bars->FindBar(key) : nullptr;
}

// Each text once, with commas between them.
class CSpokenTexts {
public:
    void Add(std::wstring text) {
        const auto isSame = [&](const std::wstring& other) { return EqualsIgnoringCase(text, other); };
        if (!text.empty() && std::ranges::none_of(m_texts, isSame)) m_texts.push_back(std::move(text));
    }
    std::wstring Join() const {
        std::wstring all;
        for (const std::wstring& text : m_texts) all += (all.empty() ? L"" : L", ") + text;
        return all;
    }

private:
    std::vector<std::wstring> m_texts;
};

// "Ines, Draw the plans, 3/5/2026 - 3/25/2026": all that is written on it, its item and its dates.
std::wstring NameOfBar(CItemBar& bar) {
    const BarDates dates = bar.GetDates();
    std::vector<std::wstring> captions = {bar.Values().GetText(ovBarCaption)};
    for (const ExtraCaption& caption : bar.ExtraCaptions().All()) captions.push_back(caption.text);
    CSpokenTexts name;
    for (const std::wstring& caption : captions) {
        if (!bar.IsRemoved()) name.Add(SpokenTextOf(EvaluateForBar(caption, bar)));  // a formula may fire an event
    }
    if (bar.IsRemoved()) return {};
    const APPEARANCE::CClientSkinObjectExt* background = bar.GetBackground();
    for (int part = 0; background; part++) {
        const CVariant text = background->GetValue(part, APPEARANCE::BackgroundValue::Caption);
        if (text.Type() == VT_EMPTY) break;
        name.Add(SpokenTextOf(VariantToText(text)));
    }
    name.Add(NameOfItem(bar.GetItem()));
    name.Add(DatesAsRead(dates.start, dates.end));
    return name.Join();
}

bool SelectInChart(CWindowPane& chart, const ChartObject& object, long flags) {
    if (!(flags & ~SELFLAG_TAKEFOCUS)) return false;
    CChartSelection& selection = chart.Model().selection;
    const CChange once(selection.Changes());
    if (flags & SELFLAG_TAKESELECTION) selection.Clear();
    selection.Select(object, !(flags & SELFLAG_REMOVESELECTION));
    return true;
}

// From a bar to the one that it leads to, which names it: "2 days, Close the roof".
class CLinkElement final : public CElement {
public:
    CLinkElement(CWindowPane& chart, const CLinkBars& link) : m_chart(chart), m_key(link.GetKey()) {}

    ElementState State() override {
        ElementState state = {.role = ROLE_SYSTEM_LINK, .rect = Rect()};
        const CChartSelection& selection = m_chart.Model().selection;
        if (selection.AllowsLinks()) state.state |= STATE_SYSTEM_SELECTABLE;
        if (selection.IsSelected(Link())) state.state |= STATE_SYSTEM_SELECTED;
        return state;
    }
    std::wstring Name() override {
        CLinkBars& link = *Link();
        CItemBar& end = *link.GetEndBar();
        CSpokenTexts name;
        name.Add(SpokenTextOf(VariantToText(link.Get(ovLinkText))));
        const std::wstring item = NameOfItem(end.GetItem());
        name.Add(item.empty() && !end.IsRemoved() ? NameOfBar(end) : item);
        return name.Join();
    }
    bool Select(long flags) override {
        return m_chart.Model().selection.AllowsLinks() && SelectInChart(m_chart, Link(), flags);
    }

protected:
    bool IsThere() override { return Link() && Link()->HasBars(); }

private:
    CLinkBars* Link() const { return m_chart.Model().links.FindLink(m_key); }

    // Around all of its lines.
    RECT Rect() const {
        const CShownLinks::Picture& shown = m_chart.Links().picture;
        const auto drawn = std::ranges::find(shown.links, m_key, &DrawnLink::key);
        RECT rect = {};
        if (drawn == shown.links.end()) return rect;
        for (const RECT& line : drawn->route.lines) UnionRect(&rect, &rect, &line);
        IntersectRect(&rect, &rect, &shown.area);
        return rect;
    }

    CWindowPane& m_chart;
    std::wstring m_key;
};

// It names its bar by the item and the key; the row may be that of an item that hides the bar's own.
class CBarElement final : public CElement {
public:
    CBarElement(CWindowPane& chart, const CWindowListItem& row, const CItemBar& bar)
        : m_chart(chart), m_row(row.GetHandle()), m_item(bar.GetItem().GetHandle()), m_key(bar.GetKey()) {}

    ElementState State() override {
        CItemBar& bar = *Bar();
        ElementState state = {.role = ROLE_SYSTEM_GRAPHIC, .rect = SeenPart(bar), .action = L"Press"};
        const CChartSelection& selection = m_chart.Model().selection;
        if (selection.AllowsBars() && bar.IsSelectable()) state.state |= STATE_SYSTEM_SELECTABLE;
        if (selection.IsSelected(&bar)) state.state |= STATE_SYSTEM_SELECTED;
        if (!bar.IsVisible()) state.state |= STATE_SYSTEM_INVISIBLE;
        return state;
    }
    std::wstring Name() override { return NameOfBar(*Bar()); }
    std::wstring Value() override {  // how much of it is done
        const double percent = Bar()->GetPercent();
        return percent > 0 ? std::to_wstring(std::lround(100 * percent)) + L"%" : L"";
    }
    long PartAt(POINT) override { return -1; }  // its links lie around other bars, too

    bool Select(long flags) override {
        CItemBar& bar = *Bar();
        return m_chart.Model().selection.AllowsBars() && bar.IsSelectable() && SelectInChart(m_chart, &bar, flags);
    }

protected:
    bool IsThere() override { return Bar(); }
    void ComeIntoView() override {
        const DATE start = Bar()->GetDates().start;
        if (CWindowListItem* row = Row()) m_chart.Host().ShowItem(*row);
        const RECT rect = IsGone() ? RECT() : State().rect;
        if (!IsGone() && IsRectEmpty(&rect)) m_chart.time.ScrollTo(start, CTimeAxis::Place::Left);
    }
    std::vector<Ptr> Parts() override {
        std::vector<Ptr> parts;
        const CItemBar& bar = *Bar();
        const CLinksBars& links = m_chart.Model().links;
        if (!links.settings.AreShown()) return parts;
        for (const CLinkBars* link : links.LinksOf(bar)) {
            const bool leadsOn = link->HasBars() && link->GetStartBar() == &bar && link->IsVisible();
            if (leadsOn) parts.push_back(std::make_shared<CLinkElement>(m_chart, *link));
        }
        return parts;
    }

private:
    CItemBar* Bar() const { return FindBar(m_chart, m_item, m_key); }
    CWindowListItem* Row() const { return m_chart.Host().Model().items.FindItem(m_row); }

    // Types without a shape leave the bar to its background and its texts.
    RECT SeenPart(CItemBar& bar) const {
        const CWindowListItem* item = Row();
        const RECT row = item ? RectOfRow(m_chart, *item) : RECT(), body = m_chart.Areas().body;
        if (IsRectEmpty(&row)) return {};
        const CBarGeometry places(m_chart.time.scale.Layout(), *m_chart.barTypes);
        RECT rect = places.RectOf(bar, row);
        const bool isWritten = bar.GetBackground() || !bar.Values().GetText(ovBarCaption).empty();
        if (IsRectEmpty(&rect) && isWritten) rect = places.SpanOf(bar, OwnRow(bar, row));
        RECT seen;
        IntersectRect(&seen, &rect, &body);
        return seen;
    }

    CWindowPane& m_chart;
    HITEM m_row, m_item;
    std::wstring m_key;
};

}  // namespace

CElement::Ptr MakeBarElement(CWindowPane& chart, const CWindowListItem& row, const CItemBar& bar) {
    return std::make_shared<CBarElement>(chart, row, bar);
}
