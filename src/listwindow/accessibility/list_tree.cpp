#include "listwindow/accessibility/list_tree.h"

#include "chartpane/chart_room.h"
#include "listwindow/accessibility/list_elements.h"
#include "listwindow/input/cell_focus.h"
#include "listwindow/input/list_input.h"
#include "listwindow/list_layout.h"
#include "listwindow/list_notifications.h"
#include "listwindow/list_window.h"
#include "listwindow/window_look.h"
#include "model/item.h"
#include "platform/accessibility/announce.h"

namespace {

class CListElement final : public CRootElement {
public:
    explicit CListElement(CWindowList& list) : CRootElement(list), m_list(list) {}

    ComPtr<IUnknown> Holder() override { return m_list.Notifications().Holder(); }
    void ClickSoon(POINT point) override { m_list.Input().ClickSoon(point); }
    std::wstring Name() override {
        const std::wstring name = CRootElement::Name();  // the host may have given it one
        const bool dropsDown = !m_list.Look().settings.takesFocus;
        return name.empty() && dropsDown ? L"List" : name;
    }

protected:
    std::vector<Ptr> Parts() override {
        const ListAreas areas = m_list.Layout().Areas();
        std::vector<Ptr> parts;
        const auto add = [&parts](const RECT& place, Ptr part) {
            if (part && !IsRectEmpty(&place)) parts.push_back(std::move(part));
        };
        if (IChartStrip* overview = m_list.Chart().Overview()) add(areas.overview, overview->MakeElement());
        add(areas.sortBar, MakeSortBarElement(m_list));
        add(areas.header, MakeHeaderElement(m_list));
        add(areas.lockedTop, MakeRowsElement(m_list, RowBand::Top));
        add(areas.rows, MakeRowsElement(m_list, RowBand::Scrolled));
        add(areas.lockedBottom, MakeRowsElement(m_list, RowBand::Bottom));
        if (IChartStrip* scales = m_list.Chart().ScalesBelowList()) add(areas.histogram, scales->MakeElement());
        add(areas.filterBar, MakeFilterBarElement(m_list));
        return parts;
    }

private:
    CWindowList& m_list;
};

}  // namespace

std::shared_ptr<CRootElement> MakeListTree(CWindowList& list) { return std::make_shared<CListElement>(list); }

bool HasKeys(CWindowList& list) {
    const CWindowLook& look = list.Look();
    return look.HasFocus() && (!look.settings.takesFocus || WindowWithKeys() == GetFocus());
}

void AnnounceFocus(CWindowList& list) {
    if (CWindowListCell* cell = CCellFocus(list).Get()) {
        Announce(list.GetWindow(), EVENT_OBJECT_FOCUS, cell->GetHandle());
    }
}
