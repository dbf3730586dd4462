// Painting and scrolling the list with ever more items, beside the system's own list view in virtual mode.
#include <windows.h>

#include <commctrl.h>

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <functional>
#include <string>
#include <vector>

#include "listwindow/list_window.h"

namespace {

constexpr RECT Place = {0, 0, 1280, 800};
constexpr int Columns = 5;

double Milliseconds(const std::function<void()>& work) {
    const auto start = std::chrono::steady_clock::now();
    work();
    return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count();
}

double Median(const std::function<void()>& work) {
    std::vector<double> times;
    for (int i = 0; i < 31; i++) times.push_back(Milliseconds(work));
    std::nth_element(times.begin(), times.begin() + 15, times.end());
    return times[15];
}

std::wstring TextOf(long row, int column) {
    return L"Task " + std::to_wstring(row) + L"." + std::to_wstring(column);
}

void HandleMessages() {
    MSG message;
    while (PeekMessageW(&message, nullptr, 0, 0, PM_REMOVE)) DispatchMessageW(&message);
}

void Repaint(HWND window) {
    InvalidateRect(window, nullptr, FALSE);
    UpdateWindow(window);
}

// There and back, so that it never stops at the end.
void Wheel(HWND window) {
    static int direction = 1;
    direction = -direction;
    SendMessageW(window, WM_MOUSEWHEEL, MAKEWPARAM(0, WHEEL_DELTA * direction), 0);
    UpdateWindow(window);
}

// Five conditional formats, each for some of the rows.
void SetFormats(CListModel& model) {
    ConditionalExpressions formats;
    for (const wchar_t* ending : {L"1.0", L"3.0", L"5.0", L"7.0", L"9.0"}) {
        auto format = std::make_shared<CConditionalExpression>();
        format->expression.SetExpression(L"%0 endwith `" + std::wstring(ending) + L"`");
        format->applyTo = static_cast<long>(formats.size()) - 1;
        format->text.bold = true;
        format->text.foreColour = RGB(200, 0, 0);
        formats.push_back(format);
    }
    model.formats.SetFormats(formats);
}

void MeasureList(HWND parent, long count) {
    IListNotifications nobody;
    CWindowList list(nobody);
    list.Open(parent, Place);
    CListModel& model = list.Model();
    const double fill = Milliseconds([&] {
        const CRefreshScope refresh(list.RefreshLock(), 1);
        for (int column = 0; column < Columns; column++) model.columns.NewColumn(L"Column");
        for (long row = 0; row < count; row++) {
            CWindowListItem* item = model.items.InsertItem(nullptr);
            for (int column = 0; column < Columns; column++) {
                item->GetCell(column)->PutValue(CVariant(TextOf(row, column)));
            }
        }
        model.items.InsertItem(model.items.GetFirstItem());
    });
    const HWND window = list.GetWindow();
    const double first = Milliseconds([&] {
        HandleMessages();
        UpdateWindow(window);
    });
    const double paint = Median([&] { Repaint(window); });
    const double wheel = Median([&] { Wheel(window); });
    const double expand = Median([&] {
        CWindowListItem& item = *model.items.GetFirstItem();
        model.items.Expand(item, !item.IsExpanded());
        HandleMessages();
        UpdateWindow(window);
    });
    SetFormats(model);
    const double formatted = Median([&] { Repaint(window); });
    printf("%-10ld %10.1f %12.2f %10.2f %10.2f %10.2f %10.2f\n", count, fill, first, paint, wheel, expand, formatted);
}

LRESULT CALLBACK AnswerListView(HWND window, UINT message, WPARAM wParam, LPARAM lParam) {
    if (message != WM_NOTIFY || reinterpret_cast<NMHDR*>(lParam)->code != LVN_GETDISPINFOW) {
        return DefWindowProcW(window, message, wParam, lParam);
    }
    static std::wstring text;
    LVITEMW& item = reinterpret_cast<NMLVDISPINFOW*>(lParam)->item;
    text = TextOf(item.iItem, item.iSubItem);
    if (item.mask & LVIF_TEXT) item.pszText = text.data();
    return 0;
}

void MeasureListView(HWND parent, long count) {
    const HWND window = CreateWindowExW(0, WC_LISTVIEWW, L"", WS_CHILD | WS_VISIBLE | LVS_REPORT | LVS_OWNERDATA, 0, 0,
                                        Place.right, Place.bottom, parent, nullptr, nullptr, nullptr);
    ListView_SetExtendedListViewStyle(window, LVS_EX_DOUBLEBUFFER);
    for (int column = 0; column < Columns; column++) {
        LVCOLUMNW header{};
        header.mask = LVCF_WIDTH;
        header.cx = (Place.right - 20) / Columns;
        SendMessageW(window, LVM_INSERTCOLUMNW, column, reinterpret_cast<LPARAM>(&header));
    }
    SendMessageW(window, LVM_SETITEMCOUNT, count, 0);
    HandleMessages();
    const double paint = Median([&] { Repaint(window); });
    const double wheel = Median([&] { Wheel(window); });
    printf("%-10s %10s %12s %10.2f %10.2f\n", "list view", "", "", paint, wheel);
    DestroyWindow(window);
}

}  // namespace

int main() {
    InitCommonControls();
    static const wchar_t Name[] = L"Bench";
    WNDCLASSW kind = {};
    kind.lpfnWndProc = AnswerListView;
    kind.lpszClassName = Name;
    RegisterClassW(&kind);
    const HWND parent = CreateWindowExW(0, Name, L"", WS_POPUP | WS_VISIBLE, 0, 0, Place.right, Place.bottom, nullptr,
                                        nullptr, nullptr, nullptr);
    printf("%-10s %10s %12s %10s %10s %10s %10s\n", "items", "fill ms", "first paint", "repaint", "wheel", "expand",
           "5 formats");
    for (const long count : {100L, 10000L, 100000L, 1000000L}) MeasureList(parent, count);
    MeasureListView(parent, 1000000);
    DestroyWindow(parent);
}
