/*
 * Joins the list window, the chart, the automation objects and the OLE parts into one control.
 * Calls of the host go to the model or to a part, mostly inside wrappers that turn failures into
 * an HRESULT and name the refresh that is needed. Notifications of the list come the other way:
 * several pass through the recordset binding, which is handed the host's event as a callback.
 * Opening a window applies the state kept while there was none and then runs the template; closing
 * it drops the object references, and the variables too once the site is gone.
 */
#include "control/trovel.h"

#include <olectl.h>

#include <algorithm>
#include <functional>

#include "control/key_state.h"
#include "control/version.h"
#include "exchange/dragging/object_description.h"
#include "listwindow/header/header_bar.h"
#include "listwindow/hosting/item_hosts.h"
#include "listwindow/list_layout.h"
#include "listwindow/list_refresh.h"
#include "listwindow/sheet.h"
#include "model/list_model.h"
#include "platform/com/bstr.h"
#include "platform/com/member_value.h"
#include "platform/com/variant_text.h"
#include "platform/drawing/gdi.h"
#include "platform/refresh.h"

// The events only keep the address of their source, which is made after them.
CTrovel::CTrovel() : CListEvents(m_events) {
    m_list.SetAppearance(Sunken);
    m_list.SetSkins(m_appearance->Skins());
    m_listWithChart.Chart().SetSkins(m_appearance->Skins());
    m_appearance->Skins().AskTextOrigin([this] { return OriginOfTexts(); });
    // A change of the skins goes to the list in any case; while it has no window, the host is told
    // as well that its picture of the control is out of date.
    m_appearance->Skins().OnChange([this] {
        m_list.SkinsChanged();
        if (!m_list.GetWindow()) m_core.ViewChanged();
    });
    m_list.Look().icons.SetChangeCallback([this] { IconsChanged(); });
}

// The appearance object is counted by reference and may outlive the control, so its callbacks must
// stop using `this` before the members go. The origin of texts is worked out now, while its
// members still exist, and that value answers from then on. The link is cut for the same reason:
// the automation objects share it.
CTrovel::~CTrovel() {
    m_appearance->Skins().OnChange({});
    m_appearance->Skins().AskTextOrigin([last = OriginOfTexts()] { return last; });
    m_link->Cut();
}

void CTrovel::IconsChanged() {
    RefreshList(Paint);
    // An open dialog marks the change as a designer's. Icons that change while it is closed
    // repaint the list but don't make the form dirty.
    if (!m_imageList.GetWindow()) return;
    // A designer sees them, and the form has to be saved with them.
    m_imageList.Refresh();
    m_core.SetDirty(true);
}

// Asks the base first and then the parts in the order listed; the fold stops at the first that
// answers. Where two parts offer the same interface, the earlier one serves it.
void* CTrovel::FindInterface(REFIID iid) {
    if (void* own = CAutomationObject::FindInterface(iid)) return own;
    void* found = nullptr;
    auto findIn = [&](auto&... parts) { ((found = parts.FindInterface(iid)) || ...); };
    findIn(m_persistence, m_object, m_inPlace, m_view, m_events, m_pages, m_printing, m_safety, m_design);
    return found;
}

void CTrovel::Draw(HDC dc, const RECT& bounds) {
    const CSavedContext saved(dc);
    // Moves the origin so that the sheet can paint from (0, 0). With bounds from (100, 50) to
    // (300, 150) the origin becomes (-100, -50), and a sheet of 200 by 100 lands at (100, 50).
    OffsetWindowOrgEx(dc, -bounds.left, -bounds.top, nullptr);
    const SIZE size = {Width(bounds), Height(bounds)};
    CSheet(View(), {.size = size, .showsSelection = true}).Paint(dc, {0, 0, size.cx, size.cy});
}

bool CTrovel::Open(HWND parent, const RECT& place) {
    if (!m_list.Open(parent, place)) return false;
    // Enabled may have been set before there was a window, so it is applied here. The template
    // comes last, as it runs only once the window exists.
    EnableWindow(m_list.GetWindow(), m_isEnabled != VARIANT_FALSE);
    AcceptDrops();
    RunTemplateOnOpening();
    return true;
}

void CTrovel::Close() {
    m_list.DestroyWindow();
    m_templates.References().Clear();
    // While the site is still set, the variables and the icon dialog outlast the window.
    if (m_core.Site()) return;
    // The host lets go of the control, which the variables of its templates may still hold.
    m_templates.Variables() = {};
    m_imageList.Close();
}

void CTrovel::OnHitTest() {
    if (IsDown(VK_LBUTTON) && m_core.IsDesignMode()) m_imageList.Flash();
}

bool CTrovel::TakeKey(MSG& key) { return m_list.Input().Editor().Editing().TakeKey(key) || TakeKeyInItem(m_list, key); }

bool CTrovel::WantsKey(const MSG& key) {
    if (key.message < WM_KEYFIRST || key.message > WM_KEYLAST) return false;
    switch (key.wParam) {
        case VK_BACK:
        case VK_DELETE:
        case VK_RETURN:
        case VK_ESCAPE:
        case VK_F2:
            return true;
        case VK_TAB:
            return UsesTabKey();
        case 'C':
        case 'V':
        case 'X':
            // The letters count only with Ctrl held down: GetKeyState is negative while the key's
            // high bit is set.
            return GetKeyState(VK_CONTROL) < 0;
        default:
            // The range from VK_PRIOR to VK_DOWN takes in Page Up, Page Down, End, Home and the
            // four arrows.
            return key.wParam >= VK_PRIOR && key.wParam <= VK_DOWN;
    }
}

ComPtr<IDispatch> CTrovel::ColumnObject(long column) { return m_columns->ObjectOf(column); }

void CTrovel::OnLaidOut() {
    m_recordset.LaidOut();
    TellWrongFormulas();
}

void CTrovel::OnValidateValue(CellName cell, const VARIANT& newValue, bool& cancel) {
    // Held until the event has returned, so that the binding knows for all that time that the host
    // is being asked.
    const CFlagScope telling = m_recordset.BeginTelling();
    CListEvents::OnValidateValue(cell, newValue, cancel);
}

void CTrovel::OnChange(CellName cell, VARIANT& newValue) {
    const auto tell = [&] { CListEvents::OnChange(cell, newValue); };
    // The binding gets the host's event as a callback and so can act around it. The callback is
    // passed by reference and lives in this call alone, so it must not be kept.
    m_recordset.Edit(cell, newValue, std::ref(tell));  // as it is, it would need memory for each cell
}

void CTrovel::OnPutBack(CellName cell, const VARIANT& value) {
    // A shallow copy, since `value` is const; it owns nothing and must not be cleared. The empty
    // callback means that this handler raises no change event for the host.
    VARIANT before = value;
    m_recordset.Edit(cell, before, [] {});
}

void CTrovel::OnSelectionChanged() {
    m_recordset.SelectionChanged([this] { CListEvents::OnSelectionChanged(); });
}

void CTrovel::OnFocusChanged() {
    m_recordset.FocusChanged([this] { CListEvents::OnFocusChanged(); });
}

void CTrovel::OnEditClose() {
    m_recordset.EditorClosed([this] { CListEvents::OnEditClose(); });
}

// A column in its header, or else the chart or the items. Each keeps working once the control is gone, so that a number
// doesn't hold that.
std::wstring CTrovel::DescribeObjectAt(POINT point) {
    const ListAreas& areas = m_list.Layout().Areas();
    const auto describe = [&](IDispatch* object, const RECT& place) {
        return DescribeObject(m_templates.References().Add(object), m_list.GetWindow(), place);
    };
    if (PtInRect(&areas.chart, point)) return describe(m_chart.Get(), areas.chart);
    // A point outside the header, or in it where no column is found, falls through to the items.
    const CWindowListColumnInfo* column = PtInRect(&areas.header, point) ? m_list.Header().ColumnAt(point) : nullptr;
    if (column) return describe(ColumnObject(column->GetIndex()).Get(), m_list.Header().RectOf(*column));
    return describe(m_items.Get(), areas.rows);
}

HRESULT CTrovel::get_Columns(IColumns** columns) { return columns ? m_columns.CopyTo(columns) : E_POINTER; }

HRESULT CTrovel::get_Items(IItems** items) { return items ? m_items.CopyTo(items) : E_POINTER; }

HRESULT CTrovel::get_Chart(IChart** chart) { return chart ? m_chart.CopyTo(chart) : E_POINTER; }

HRESULT CTrovel::get_VisualAppearance(IAppearance** appearance) {
    return appearance ? m_appearance.CopyTo(appearance) : E_POINTER;
}

HRESULT CTrovel::get_ConditionalFormats(IConditionalFormats** formats) {
    return formats ? m_formats.CopyTo(formats) : E_POINTER;
}

HRESULT CTrovel::get_VisualDesign(BSTR* text) {
    return Read(text, [&] { return m_design.GetDesign(); });
}

HRESULT CTrovel::put_VisualDesign(BSTR text) {
    constexpr DISPID VisualDesign = 256;
    return Change(Layout, [&] {
        m_design.PutDesign(ViewOf(text));
        m_core.DataChanged();
        m_events.PropertyChanged(VisualDesign);
    });
}

HRESULT CTrovel::get_FilterInclude(FilterIncludeEnum* include) {
    return Read(include, [&] { return m_list.Model().filter.include; });
}

HRESULT CTrovel::put_FilterInclude(FilterIncludeEnum include) {
    const HRESULT result = Change(Nothing, [&] { m_list.Model().filter.include = include; });
    // While a form is loaded the value is only stored, because other properties that the filter
    // depends on may not have been read yet.
    return FAILED(result) || m_persistence.IsLoading() ? result : ApplyFilter();
}

HRESULT CTrovel::BeginUpdate() {
    m_list.RefreshLock().LockRefresh();
    return S_OK;
}

HRESULT CTrovel::EndUpdate() {
    return Guarded([&] {
        // An EndUpdate without a lock to release does nothing and still succeeds.
        if (m_list.RefreshLock().IsRefreshLocked()) m_list.RefreshLock().UnlockRefresh(::Refresh::Rows);
    });
}

HRESULT CTrovel::Refresh() {
    // Both are emptied before the layout is asked for, so that it can't work with what they held.
    m_list.Model().formats.ClearAll();
    m_list.Model().items.captions.fields.ClearAll();
    m_list.FontChanged();  // the host may have changed those of the cells
    RefreshList(Layout);
    return S_OK;
}

HRESULT CTrovel::get_Enabled(VARIANT_BOOL* enabled) {
    return Read(enabled, [&] { return m_isEnabled; });
}

HRESULT CTrovel::put_Enabled(VARIANT_BOOL enabled) {
    return Change(Nothing, [&] {
        m_isEnabled = enabled;
        if (enabled == VARIANT_FALSE) m_list.Input().Editor().Finish();  // an open editor would go on taking keys
        // Compared with VARIANT_FALSE, so that a host that passes 1 instead of VARIANT_TRUE (-1)
        // also enables the window. Without a window the stored value waits for Open.
        if (m_list.GetWindow()) EnableWindow(m_list.GetWindow(), enabled != VARIANT_FALSE);
        m_core.ViewChanged();
    });
}

HRESULT CTrovel::get_UseTabKey(VARIANT_BOOL* uses) {
    return Read(uses, [&] { return m_usesTabKey; });
}

HRESULT CTrovel::put_UseTabKey(VARIANT_BOOL uses) {
    return Change(Nothing, [&] { m_usesTabKey = uses; });
}

HRESULT CTrovel::get_ShowImageList(VARIANT_BOOL* isShown) {
    return Read(isShown, [&] { return m_imageList.GetWindow() != nullptr; });
}

HRESULT CTrovel::put_ShowImageList(VARIANT_BOOL show) {
    // Outside a designer the call succeeds without doing anything, so a host that sets it at run
    // time gets no error.
    if (!m_core.IsDesignMode()) return S_OK;
    return Call([&] {
        if (!show) return m_imageList.Close();
        // The dialog is titled with the name that the host gives the control, or "Icons" if it
        // gives none.
        const std::wstring control = VariantToText(m_core.Ambient(DISPID_AMBIENT_DISPLAYNAME));
        if (!m_imageList.Show(control.empty() ? L"Icons" : control)) throw ComError(E_FAIL);
    });
}

HRESULT CTrovel::get_hWnd(long* window) {
    return Read(window, [&] { return HandleToLong(m_list.GetWindow()); });
}

HRESULT CTrovel::get_Version(BSTR* version) {
    if (!version) return E_POINTER;
    *version = CBstr(L"" TROVEL_VERSION_TEXT).Detach();
    return *version ? S_OK : E_OUTOFMEMORY;
}

HRESULT CTrovel::get_EventParam(long parameter, VARIANT* value) {
    // There is a current event only while one is being told; at other times the parameters can't
    // be reached and the result is E_POINTER.
    const CEventParams* event = m_events.Current();
    return event ? event->Get(parameter, value) : E_POINTER;
}

HRESULT CTrovel::put_EventParam(long parameter, VARIANT value) {
    const CEventParams* event = m_events.Current();
    return event ? event->Put(parameter, value) : E_POINTER;
}
