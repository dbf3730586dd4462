#include "appearance/caption/reading_order.h"

#include <usp10.h>

#include <algorithm>
#include <string>
#include <utility>

#include "appearance/caption/caption_layout.h"
#include "platform/drawing/text_alignment.h"

namespace {

constexpr int FromRight = 1, FromLeftWithin = 2;
constexpr wchar_t Image = 0xFFFC;

// Of each character.
std::vector<int> LevelsOf(const std::wstring& text) {
    std::vector<int> levels(text.size(), FromLeftWithin);
    if (!ReadingFlag(text, true)) return levels;
    const int length = static_cast<int>(text.size());
    const SCRIPT_CONTROL control = {};
    SCRIPT_STATE state = {};
    state.uBidiLevel = FromRight;
    std::vector<SCRIPT_ITEM> items(text.size() + 2);  // the last one marks the end
    int count = 0;
    if (FAILED(ScriptItemize(text.data(), length, length + 1, &control, &state, items.data(), &count))) return levels;
    for (int i = 0; i < count; i++) {
        std::fill(levels.begin() + items[i].iCharPos, levels.begin() + items[i + 1].iCharPos,
                  static_cast<int>(items[i].a.s.uBidiLevel));
    }
    return levels;
}

void AddPieces(std::span<const PlacedRun> group, ICaptionMeasure& measure, std::vector<PlacedRun>& pieces) {
    std::wstring text;
    for (const PlacedRun& run : group) text += run.element->IsImage() ? std::wstring_view(&Image, 1) : run.text;
    const std::vector<int> levels = LevelsOf(text);
    auto from = levels.begin();
    for (const PlacedRun& run : group) {
        const auto begin = from, end = from + (run.element->IsImage() ? 1 : run.text.size());
        if (begin == end) pieces.emplace_back(run).level = FromRight;  // a line that runs on to the end
        while (from != end) {
            const auto next = std::find_if(from, end, [&](int level) { return level != *from; });
            const bool isWhole = from == begin && next == end;
            pieces.push_back(isWhole ? run : PieceOf(run, from - begin, next - from, measure));
            pieces.back().level = *from;
            from = next;
        }
    }
}

}  // namespace

void SplitByDirection(PlacedLine& line, ICaptionMeasure& measure) {
    std::vector<PlacedRun> pieces;
    for (const std::span<const PlacedRun> group : GroupsOf(line)) AddPieces(group, measure, pieces);
    line.runs = std::move(pieces);
}
