// Laying out and painting 10,000 different captions against DrawTextW of the same words.
#include <cstdio>
#include <string>

#include "appearance/caption/html_caption.h"
#include "platform/drawing/gdi.h"
#include "rounds.h"

namespace {

// Each step paints Count / Steps = 100 captions, so Steps has to divide Count for all numbers to
// get their turn.
constexpr int Count = 10'000, Steps = 100, Rounds = 10;
constexpr RECT Cell = {10, 10, 310, 28};

Runner ForEachNumber(std::function<void(const std::wstring&)> paint) {
    return {[=]() -> Step {
                return [=](int step) {
                    // Step 3 paints the numbers 300 to 399. Over all steps every number from 0 to
                    // 9,999 comes once, so no caption repeats within a round.
                    for (int i = 0; i < Count / Steps; ++i) paint(std::to_wstring(step * Count / Steps + i));
                };
            },
            Steps};
}

}  // namespace

int main() {
    const struct {
        const char* name;
        const wchar_t* before;
        const wchar_t* after;
    } captions[] = {
        {"without markup", L"Task number ", L" of the plan"},
        {"two colours", L"Task <fgcolor=FF0000>number</fgcolor> <fgcolor=0000FF>", L"</fgcolor> of the plan"},
        {"bold and colour", L"Task <b>number</b> <fgcolor=0000FF>", L"</fgcolor> of the plan"},
    };
    // Large enough for Cell, which ends at 310 by 28. The runners hold it by reference, so it has
    // to outlive BestTimes.
    const CMemoryContext dc(400, 40);
    std::vector<Runner> runners = {ForEachNumber([&](const std::wstring& number) {
        // The text is put together inside the measured work here as well as for the captions
        // below, so both sides pay for it.
        const std::wstring text = L"Task number " + number + L" of the plan";
        // DrawTextW takes a rectangle that it may change, hence a copy of the constant.
        RECT rect = Cell;
        DrawTextW(dc, text.data(), static_cast<int>(text.size()), &rect, DT_SINGLELINE | DT_VCENTER | DT_NOPREFIX);
    })};
    for (const auto& each : captions) {
        runners.push_back(ForEachNumber([&](const std::wstring& number) {
            // A new object for each number, so that setting the text and laying it out are part of
            // every paint.
            CHTMLCaption caption;
            caption.SetText(each.before + number + each.after);
            caption.Draw(dc, Cell);
        }));
    }
    const std::vector<double> times = BestTimes(Rounds, runners);
    // From milliseconds for all captions to microseconds for one: 50 ms * 1000 / 10,000 = 5 us.
    const auto microseconds = [](double time) { return time * 1000 / Count; };
    std::printf("%-18s %6.2f us\n", "DrawTextW", microseconds(times[0]));
    for (size_t i = 0; i < std::size(captions); ++i) {
        // times[0] belongs to DrawTextW, so the captions are shifted by one.
        std::printf("%-18s %6.2f us, %.2f times\n", captions[i].name, microseconds(times[i + 1]),
                    times[i + 1] / times[0]);
    }
}
