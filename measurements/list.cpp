// Painting and scrolling the list with ever more items, beside the system's own list view in virtual mode.
#include <windows.h>

#include <commctrl.h>

#include <cstdio>
#include <memory>
#include <string>
#include <vector>

#include "listwindow/list_notifications.h"
#include "listwindow/list_scroller.h"
#include "listwindow/list_window.h"
#include "model/list_model.h"
#include "platform/refresh.h"
#include "rounds.h"

namespace {

// Keeps four lists of 100 to 1,000,000 rows and one list view of the system under the same parent,
// all hidden, and shows each only while its own work is measured. Filling and the first painting
// are timed as a list is built, since they happen once. Repainting, the wheel and expanding follow
// as runners, and the repaint runners run a second time after the formats are set. Results are
// matched to lists by index, with the list view last.
constexpr RECT Place = {0, 0, 1280, 800};
constexpr int Columns = 5;
constexpr int Rounds = 30, TimesARound = 6;

// Both kinds of list show these texts: ours stores them in its cells, the list view asks for them
// while painting.
std::wstring TextOf(long row, int column) { return L"Task " + std::to_wstring(row) + L"." + std::to_wstring(column); }

void Repaint(HWND window) {
    InvalidateRect(window, nullptr, FALSE);
    // Paints before returning, so that the caller's time includes it.
    UpdateWindow(window);
}

void Wheel(HWND window, int notches) {
    SendMessageW(window, WM_MOUSEWHEEL, MAKEWPARAM(0, WHEEL_DELTA * notches), 0);
    UpdateWindow(window);
}

// Windows that are compared take turns in the same place.
class CShown {
public:
    explicit CShown(HWND window) : m_window(window) {
        // Shown without being activated, then painted once, so that the measured work does not pay
        // for the first appearance.
        ShowWindow(window, SW_SHOWNA);
        HandleMessages();
        Repaint(window);
    }
    ~CShown() { ShowWindow(m_window, SW_HIDE); }
    // The destructor hides the window, so a copy that went away would hide it under the one still
    // in use.
    CShown(const CShown&) = delete;
    CShown& operator=(const CShown&) = delete;

private:
    HWND m_window;
};

Runner OnScreen(HWND window, std::function<void()> work) {
    // A new CShown for each start, shared by the copies of the step. The window is hidden when the
    // last of them goes, which leaves the place free for the next.
    return {[=]() -> Step { return [shown = std::make_shared<CShown>(window), work](int) mutable { work(); }; },
            TimesARound};
}

Runner Repainting(HWND window) {
    return OnScreen(window, [=] { Repaint(window); });
}

// There and back, from the middle: at the ends there is less to do.
Runner Wheeling(HWND window) {
    // The first turn is -1, the next 1, so the even number of turns in a round ends where it
    // began.
    return OnScreen(window, [=, notches = 1]() mutable { Wheel(window, notches = -notches); });
}

// Five conditional formats, each for some of the rows.
void SetFormats(CListModel& model) {
    ConditionalExpressions formats;
    // The first column holds texts such as "Task 21.0", so each row with an odd number fits
    // exactly one ending and each even row none.
    for (const wchar_t* ending : {L"1.0", L"3.0", L"5.0", L"7.0", L"9.0"}) {
        auto format = std::make_shared<CConditionalExpression>();
        format->expression.SetExpression(L"%0 endwith `" + std::wstring(ending) + L"`");
        // Taken before the push, so the five get -1, 0, 1, 2 and 3. The cast comes before the
        // subtraction, as an unsigned 0 - 1 would wrap.
        format->applyTo = static_cast<long>(formats.size()) - 1;
        format->text.bold = true;
        format->text.foreColour = RGB(200, 0, 0);
        formats.push_back(format);
    }
    model.formats.SetFormats(formats);
}

struct List {
    IListNotifications nobody;
    CWindowList window{nobody};
    long count;
    double fill = 0, firstPaint = 0;

    List(HWND parent, long count) : count(count) {
        window.Open(parent, Place);
        // One round only, as Fill adds its columns and rows anew with each call. The first
        // painting below cannot be repeated either.
        fill = BestTimes(1, {Repeat([&] { Fill(); })})[0];
        firstPaint = BestTimes(1, {Repeat([&] {
                                   HandleMessages();
                                   UpdateWindow(window.GetWindow());
                               })})[0];
        // From the middle the wheel can turn both ways. The list is then hidden until a CShown
        // brings it up.
        window.Scroller().SetPosition(ovVScroll, count / 2);
        ShowWindow(window.GetWindow(), SW_HIDE);
    }

    void Fill() {
        CListModel& model = window.Model();
        // Ends with Fill, so whatever its release sets off at once is part of the filling time.
        const CRefreshScope refresh(window.RefreshLock(), Refresh::Layout);
        for (int column = 0; column < Columns; column++) model.columns.NewColumn(L"Column");
        for (long row = 0; row < count; row++) {
            CWindowListItem* item = model.items.InsertItem(nullptr);
            for (int column = 0; column < Columns; column++) {
                item->GetCell(column)->PutValue(CVariant(TextOf(row, column)));
            }
        }
        // A child for the first item, so that there is something to expand. The list thus has one
        // item more than `count`.
        model.items.InsertItem(model.items.GetFirstItem());
    }

    void ExpandOrCollapseFirst() {
        CWindowListItems& items = window.Model().items;
        // Turns the state round, so six calls leave the list as it was for the next round.
        items.Expand(*items.GetFirstItem(), !items.GetFirstItem()->IsExpanded());
        HandleMessages();
        UpdateWindow(window.GetWindow());
    }
};

// Belongs to the parent window, because a list view in virtual mode asks its parent for each text
// it needs.
LRESULT CALLBACK AnswerListView(HWND window, UINT message, WPARAM wParam, LPARAM lParam) {
    if (message != WM_NOTIFY || reinterpret_cast<NMHDR*>(lParam)->code != LVN_GETDISPINFOW) {
        return DefWindowProcW(window, message, wParam, lParam);
    }
    // Static because the list view reads the text after this function has returned. The next
    // request overwrites it.
    static std::wstring text;
    LVITEMW& item = reinterpret_cast<NMLVDISPINFOW*>(lParam)->item;
    text = TextOf(item.iItem, item.iSubItem);
    if (item.mask & LVIF_TEXT) item.pszText = text.data();
    return 0;
}

HWND MakeListView(HWND parent, long count) {
    // Created without WS_VISIBLE: like the lists, it waits for its turn.
    const HWND window = CreateWindowExW(0, WC_LISTVIEWW, L"", WS_CHILD | LVS_REPORT | LVS_OWNERDATA, 0, 0, Place.right,
                                        Place.bottom, parent, nullptr, nullptr, nullptr);
    ListView_SetExtendedListViewStyle(window, LVS_EX_DOUBLEBUFFER);
    for (int column = 0; column < Columns; column++) {
        LVCOLUMNW header{};
        header.mask = LVCF_WIDTH;
        // (1280 - 20) / 5 gives 252 pixels a column and leaves 20 over.
        header.cx = (Place.right - 20) / Columns;
        SendMessageW(window, LVM_INSERTCOLUMNW, column, reinterpret_cast<LPARAM>(&header));
    }
    // Only the number of rows is set; no text is stored. Row count / 2 is then brought into view,
    // as the other lists start from the middle too.
    SendMessageW(window, LVM_SETITEMCOUNT, count, 0);
    SendMessageW(window, LVM_ENSUREVISIBLE, count / 2, FALSE);
    return window;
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

    std::vector<std::unique_ptr<List>> lists;
    std::vector<Runner> repaint, wheel, expand;
    for (const long count : {100L, 10000L, 100000L, 1000000L}) {
        // The vector holds pointers, so a List stays where it is while the vector grows. The
        // runners refer to it and depend on that.
        List& list = *lists.emplace_back(std::make_unique<List>(parent, count));
        const HWND window = list.window.GetWindow();
        repaint.push_back(Repainting(window));
        wheel.push_back(Wheeling(window));
        expand.push_back(OnScreen(window, [&] { list.ExpandOrCollapseFirst(); }));
    }
    const HWND listView = MakeListView(parent, 1000000);
    // The list view comes after the four lists in both vectors and has no entry in `expand`, since
    // it has nothing to expand.
    repaint.push_back(Repainting(listView));
    wheel.push_back(Wheeling(listView));

    const auto measure = [](const std::vector<Runner>& runners) {
        std::vector<double> times = BestTimes(Rounds, runners);
        // A round repeats the work six times, so this gives the time of one.
        for (double& time : times) time /= TimesARound;
        return times;
    };
    const std::vector<double> repaints = measure(repaint), wheels = measure(wheel), expansions = measure(expand);
    // Only now, so that the plain measurements above ran without formats. The same repaint runners
    // then show what the formats add.
    for (const auto& list : lists) SetFormats(list->window.Model());
    const std::vector<double> formatted = measure(repaint);

    printf("%-10s %10s %12s %10s %10s %10s %10s\n", "items", "fill ms", "first paint", "repaint", "wheel", "expand",
           "5 formats");
    for (size_t i = 0; i < lists.size(); i++) {
        printf("%-10ld %10.1f %12.2f %10.2f %10.2f %10.2f %10.2f\n", lists[i]->count, lists[i]->fill,
               lists[i]->firstPaint, repaints[i], wheels[i], expansions[i], formatted[i]);
    }
    printf("%-10s %10s %12s %10.2f %10.2f\n", "list view", "", "", repaints.back(), wheels.back());
    // The lists go while their parent window still exists; destroying the parent first would take
    // their windows from under them.
    lists.clear();
    DestroyWindow(parent);
}
