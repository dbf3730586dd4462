// Laying out and painting 10,000 different captions against DrawTextW of the same words.
#include <chrono>
#include <cstdio>
#include <string>
#include <vector>

#include "appearance/caption/html_caption.h"
#include "platform/drawing/gdi.h"

namespace {

constexpr int Count = 10'000;
constexpr RECT Cell = {10, 10, 310, 28};

template <class Paint>
double Microseconds(Paint paint) {
    double best = 0;
    for (int round = 0; round < 5; ++round) {
        const auto start = std::chrono::steady_clock::now();
        for (int i = 0; i < Count; ++i) paint(i);
        const std::chrono::duration<double, std::micro> time = std::chrono::steady_clock::now() - start;
        if (!round || time.count() < best) best = time.count();
    }
    return best / Count;
}

double CaptionTime(HDC dc, const std::wstring& before, const std::wstring& after) {
    return Microseconds([&](int i) {
        CHTMLCaption caption;
        caption.SetText(before + std::to_wstring(i) + after);
        caption.Draw(dc, Cell);
    });
}

}  // namespace

int main() {
    CMemoryContext dc(400, 40);
    const double plain = Microseconds([&](int i) {
        const std::wstring text = L"Task number " + std::to_wstring(i) + L" of the plan";
        RECT rect = Cell;
        DrawTextW(dc, text.data(), static_cast<int>(text.size()), &rect, DT_SINGLELINE | DT_VCENTER | DT_NOPREFIX);
    });
    const struct {
        const char* name;
        const wchar_t* before;
        const wchar_t* after;
    } captions[] = {
        {"without markup", L"Task number ", L" of the plan"},
        {"two colours", L"Task <fgcolor=FF0000>number</fgcolor> <fgcolor=0000FF>", L"</fgcolor> of the plan"},
        {"bold and colour", L"Task <b>number</b> <fgcolor=0000FF>", L"</fgcolor> of the plan"},
    };
    std::printf("%-18s %6.2f us\n", "DrawTextW", plain);
    for (const auto& each : captions) {
        const double time = CaptionTime(dc, each.before, each.after);
        std::printf("%-18s %6.2f us, %.2f times\n", each.name, time, time / plain);
    }
}
