// Drawing a skin of 20 objects at a size that was drawn before, against a BitBlt of the same size.
#include <algorithm>
#include <cstdio>
#include <string>

#include "appearance/skin/skin_apps.h"
#include "appearance/skin/skin_format.h"
#include "platform/drawing/gdi.h"
#include "rounds.h"

using namespace APPEARANCE;

namespace {

// One drawing is too short to time alone, so a hundred are timed together: 5 ms for them is 50 us
// each.
constexpr int Rounds = 100, TimesARound = 100;

Runner Drawing(std::function<void()> draw) {
    return Repeat([=] {
        for (int i = 0; i < TimesARound; ++i) draw();
    });
}

// Rows that lie below each other, and a middle. `isRounded` leaves the corners out, so that the copy has to be clipped.
CVariant Skin(bool isRounded) {
    COvSkinObjectRoot skin;
    skin.regionMode = RegionMode::Children;
    for (int row = 0; row < 9; ++row) {
        // The four outermost rows are drawn in by 4, 3, 2 and 1 pixels, the others by none.
        const std::wstring inset = std::to_wstring(isRounded ? std::max(0, 4 - row) : 0);
        // Each pass adds a row at the top and its mirror at the bottom: row 0 lies at 0 and
        // 100%-1, row 8 at 8 and 100%-9. With the middle that makes 19 children.
        for (const std::wstring& y : {std::to_wstring(row), L"100%-" + std::to_wstring(row + 1)}) {
            COvSkinObject& part = skin.children.emplace_back();
            part.fill = RGB(240 - row, 240, 240 - row);
            part.client = {inset, y, L"100%-" + inset + L"-" + inset, L"1"};
        }
    }
    COvSkinObject& middle = skin.children.emplace_back();
    middle.fill = RGB(220, 225, 235);
    // Fills what nine rows above and nine below leave over, which is 4 pixels at a height of 22
    // and 2 at a height of 20.
    middle.client = {L"0", L"9", L"100%", L"100%-18"};
    return CVariant(WriteSkinText(skin));
}

}  // namespace

int main() {
    // Has room for the largest rectangle, which ends at 1010 x 510.
    const CMemoryContext target(1200, 600);
    CSkinApps skins;
    constexpr long Rectangular = 1, Rounded = 2;
    skins.Add(Rectangular, Skin(false));
    skins.Add(Rounded, Skin(true));
    for (const SIZE size : {SIZE{80, 22}, SIZE{300, 20}, SIZE{1000, 500}}) {
        const CMemoryContext source(size.cx, size.cy);
        FillSolid(source, {0, 0, size.cx, size.cy}, RGB(220, 225, 235));
        const RECT rect = {10, 10, 10 + size.cx, 10 + size.cy};
        const auto drawSkin = [&](long identifier) {
            // The colour is worked out once and kept by value, while target and rectangle are
            // referred to and must last until the times are taken.
            return Drawing([&, colour = MakeColour(identifier, 0)] { DrawColour(&skins, colour, target, rect); });
        };
        // The first round may include work that a size needs only once. As the fastest round
        // counts, the later ones decide the result.
        const std::vector<double> times = BestTimes(
            Rounds, {Drawing([&] { BitBlt(target, rect.left, rect.top, size.cx, size.cy, source, 0, 0, SRCCOPY); }),
                     drawSkin(Rectangular), drawSkin(Rounded)});
        std::printf("%4ld x %-4ld BitBlt %7.2f us", size.cx, size.cy, times[0] * 1000 / TimesARound);
        for (const int i : {1, 2}) {
            std::printf(", %s %7.2f us (%.2f times)", i == 1 ? "skin" : "rounded", times[i] * 1000 / TimesARound,
                        times[i] / times[0]);
        }
        std::printf("\n");
    }
}
