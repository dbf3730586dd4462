#include "listwindow/hosting/item_hosts.h"

#include <algorithm>
#include <utility>

#include "cells/cell_place.h"
#include "cells/shown_cell.h"
#include "listwindow/hosting/ole_event.h"
#include "listwindow/input/list_input.h"
#include "listwindow/list_layout.h"
#include "listwindow/list_notifications.h"
#include "listwindow/list_window.h"
#include "listwindow/seen_cell.h"
#include "listwindow/window_look.h"
#include "model/list_model.h"
#include "platform/dpi.h"
#include "platform/drawing/gdi.h"
#include "platform/hosting/window_container.h"
#include "platform/window/border.h"
#include "platform/window/messages.h"

namespace {

const CWindowClass& HostClass() {
    static const CWindowClass host(
        {.name = L"Kimbaret.Trovel.WindowListHost", .style = CS_DBLCLKS, .background = COLOR_WINDOW + 1});
    return host;
}

// lParam: the MSG. Other windows of the list answer 0.
constinit CRegisteredMessage GiveKey{L"OV_GIVEKEY"};
enum KeyAnswer : LRESULT { Unused = 1, Used };

class CWindowListHost final : public CWindowEventContainer, public IHostedControl {
public:
    CWindowListHost(CWindowList& list, const CWindowListItem& item, const std::wstring& license)
        : CWindowEventContainer(HostClass(), item.Row().controlID, license), m_list(list), m_item(item.GetHandle()) {}

    ComPtr<IDispatch> GetControl() const override { return CWindowEventContainer::GetControl(); }
    // It keeps its size where its row is scrolled out by part.
    void CutTo(const RECT& room, RECT seen) {
        OffsetRect(&seen, -room.left, -room.top);
        if (!GetWindow()) return;
        const bool isWhole = Width(seen) == Width(room) && Height(seen) == Height(room);
        if (isWhole ? IsRectEmpty(&m_cut) : EqualRect(&m_cut, &seen)) return;
        m_cut = isWhole ? RECT{} : seen;
        SetWindowRgn(GetWindow(), isWhole ? nullptr : CreateRectRgnIndirect(&m_cut), TRUE);  // takes the region over
    }
    void Paint(HDC dc, const RECT& place, long appearance) {
        const CSavedContext saved(dc);
        const RECT room = PaintBorder(dc, place, appearance);
        IntersectClipRect(dc, room.left, room.top, room.right, room.bottom);
        const HWND host = GetWindow(), control = GetControlWindow();
        if (!control) {  // since the list got its window, the row hasn't been in view
            if (const auto object = GetControl()) OleDraw(object.Get(), DVASPECT_CONTENT, dc, &room);
            return;
        }
        // A row that was never in view has given it no size yet.
        if (!(GetWindowLongPtrW(host, GWL_STYLE) & WS_VISIBLE)) {
            SetAppearance(appearance);
            SetWindowPos(host, nullptr, 0, 0, Width(place), Height(place),
                         SWP_NOMOVE | SWP_NOZORDER | SWP_NOACTIVATE | SWP_NOREDRAW);
        }
        OffsetWindowOrgEx(dc, -room.left, -room.top, nullptr);
        SendMessageW(control, WM_PRINT, reinterpret_cast<WPARAM>(dc),
                     PRF_NONCLIENT | PRF_CLIENT | PRF_ERASEBKGND | PRF_CHILDREN);
    }
    void SetAppearance(long appearance) {
        if (std::exchange(m_appearance, appearance) != appearance) ShowBorder(GetWindow(), appearance);
    }

private:
    void OnEvent(const CMethodInformation& event, DISPPARAMS& arguments) override {
        const ComPtr<IUnknown> holder = m_list.Notifications().Holder();
        TellOleEvent(event, arguments,
                     [&](IDispatch* description) { m_list.Notifications().OnItemOleEvent(m_item, description); });
    }

    void OnFocusGained() override { m_list.Input().TellFocus(GetWindow()); }
    void OnFocusLost() override { m_list.Input().TellFocus(GetFocus()); }

    // Others may move it too.
    std::optional<LRESULT> ProcessWindowMessage(UINT message, WPARAM wParam, LPARAM lParam) override {
        if (message == WM_DESTROY) {
            m_cut = {};
            m_appearance = None2;
        }
        if (const auto answer = AnswerForBorder(GetWindow(), m_appearance, message, wParam, lParam)) return answer;
        if (message == GiveKey) return TakeKey(*reinterpret_cast<MSG*>(lParam)) ? Used : Unused;
        if (message != message::MoveHost) return CWindowEventContainer::ProcessWindowMessage(message, wParam, lParam);
        const RECT place = {LOWORD(wParam), LOWORD(lParam), HIWORD(wParam), HIWORD(lParam)};
        if (IsRectEmpty(&place)) {
            ShowWindow(GetWindow(), SW_HIDE);
        } else {
            ShowIn(GetParent(GetWindow()), place);
        }
        return 0;
    }

    CWindowList& m_list;
    HITEM m_item;
    long m_appearance = None2;
    RECT m_cut = {};  // what is seen of the window; empty: all
};

// What check box, icons and picture leave of the cell.
RECT RoomBesideParts(const IListLook& look, const CWindowListCell& cell, const RECT& place) {
    struct NoCaption : ICellCaption {
        CaptionSize Measure(long) override { return {}; }
    } none;
    CellParts parts = PartsOf(look, cell);
    const bool isAlone = !parts.hasCheck && !parts.hasIcon && !parts.iconCount && !parts.picture.cx;
    if (isAlone) return place;
    parts.hasMarkup = true;  // its caption takes all the rest
    const RECT rest = LayOutCell(parts, place, none).caption;
    return {rest.left, place.top, rest.right, place.bottom};
}

// In the room that its cell has.
RECT PlaceInCell(const IListLook& look, const CWindowListItem& item, const CWindowListCell& cell, const RECT& inCell) {
    RECT place = RoomBesideParts(look, cell, inCell);
    const long width = item.Row().width;
    if (width < -1) return place;
    constexpr int Margin = 4;
    InflateRect(&place, -Margin, -Margin);
    if (width > 0 && cell.GetHAlignment() == RightAlignment) place.left = place.right - width;
    if (width > 0 && cell.GetHAlignment() != RightAlignment) place.right = place.left + width;
    return place;
}

// The room of the control, and what of it is in view.
SeenCell PlaceOf(CWindowList& list, const CWindowListItem& item) {
    const CWindowListCell* cell = FindControlHostCell(item);
    if (!cell) return {};
    SeenCell found = FindSeenCell(list.Look(), list.Layout(), *cell);
    if (IsRectEmpty(&found.seen)) return found;
    found.room = PlaceInCell(list.Look(), item, *cell, found.room);
    IntersectRect(&found.seen, &found.seen, &found.room);
    return found;
}

// None while the item has no control.
std::shared_ptr<CWindowListHost> HostOf(const CWindowListItem& item) {
    return std::static_pointer_cast<CWindowListHost>(item.Row().control);
}

}  // namespace

bool TakeKeyInItem(CWindowList& list, MSG& key) {
    HWND host = key.hwnd;
    while (host && GetParent(host) != list.GetWindow()) host = GetParent(host);
    if (!host || host == key.hwnd) return false;
    const CWindowWatch window(list);
    const LRESULT answer = SendMessageW(host, GiveKey, 0, reinterpret_cast<LPARAM>(&key));
    if (answer == Used || window.IsGone()) return true;
    const bool isTab = key.message == WM_KEYDOWN && key.wParam == VK_TAB && list.Notifications().UsesTabKey();
    const bool leaves = answer == Unused && isTab;
    if (leaves) SetFocus(list.GetWindow());
    return leaves;
}

void PaintHostedControls(HDC dc, const IListLook& look, const CRowGeometry& rows, const ColumnArea& area) {
    const CIntersectClipRect onlyArea(dc, area.rect);
    for (const RowSpan& row : rows.Rows()) {
        if (!row.item->GetHandle()) continue;  // one of the controls may have removed it
        const CWindowListCell* cell = FindControlHostCell(*row.item);
        const auto host = HostOf(*row.item);
        if (!cell || !host) continue;
        const RECT inCell = GetCellRect(look, rows, area, *cell, CellPart::WithoutTree);
        const RECT place = PlaceInCell(look, *row.item, *cell, inCell);
        if (IsRectEmpty(&inCell) || IsRectEmpty(&place) || !RectVisible(dc, &place)) continue;
        const CIntersectClipRect onlyCell(dc, inCell);
        host->Paint(dc, place, row.item->Row().appearance);
    }
}

void CItemHosts::Load(CWindowListItem& item, const std::wstring& license) {
    constexpr int Height = 128;
    if (item.height == item.GetItems().GetOwner().DefaultItemHeight()) item.height = DPIScaleY(Height);
    std::shared_ptr<CWindowListHost> host(new CWindowListHost(m_list, item, license), &CWindowEventContainer::End);
    if (m_list.GetWindow()) host->ShowIn(m_list.GetWindow(), {}, item.Row().hostCreateStyle & ~WS_VISIBLE);
    item.EditRow().control = host;
    if (std::ranges::find(m_items, item.GetHandle()) == m_items.end()) m_items.push_back(item.GetHandle());
}

HWND CItemHosts::GetHost(const CWindowListItem& item) {
    const auto host = HostOf(item);
    return host ? host->GetWindow() : nullptr;
}

void CItemHosts::Place() {
    if (m_items.empty()) return;
    const CWindowWatch window(m_list);
    CWindowListItems& items = m_list.Model().items;
    std::erase_if(m_items, [&](HITEM handle) { return !items.FindItem(handle); });
    for (const HITEM handle : std::vector(m_items)) {
        const CWindowListItem* item = items.FindItem(handle);
        if (!item) continue;
        const auto host = HostOf(*item);
        const auto [room, seen] = PlaceOf(m_list, *item);
        if (IsRectEmpty(&seen)) {
            host->ReturnFocus();
            if (window.IsGone()) return;
            ShowWindow(host->GetWindow(), SW_HIDE);
        } else {
            host->CutTo(room, seen);
            host->ShowIn(m_list.GetWindow(), room, item->Row().hostCreateStyle & ~WS_VISIBLE);
            if (window.IsGone()) return;
            host->CutTo(room, seen);  // a new window isn't yet
            host->SetAppearance(item->Row().appearance);
        }
    }
}
