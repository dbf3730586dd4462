/*
 * Keeps the icons that bars can have at their ends and paints them in a bar's colours. A request
 * to draw looks for a finished stamp by key, height and both colours; failing that, the pixels
 * come from a host's icon or the built-in drawing, are coloured and kept for the next time. One
 * lock guards icons and stamps alike, and it is recursive because methods that hold it call each
 * other.
 */
#include "bars/types/corner_icons.h"

#include <algorithm>

#include "bars/types/corner_art.h"
#include "platform/dpi.h"
#include "platform/drawing/blend.h"

namespace {

// Grey lies between the two colours; what has a colour of its own keeps it.
DWORD Coloured(DWORD pixel, COLORREF black, COLORREF white) {
    const int alpha = pixel >> 24;
    const auto channel = [&](int shift) { return static_cast<int>(pixel >> shift & 0xFF); };
    // The lowest channel is the grey part and the rest the pixel's own colour. For an opaque pixel
    // of 128 in all channels, with red for black and white for white, red becomes (255 * 127 + 255
    // * 128) / 255 = 255 and the others 128. The clamp keeps channels from exceeding alpha, as
    // multiplied colours require.
    const int grey = std::min({channel(0), channel(8), channel(16)});
    const auto mix = [&](int shift, int dark, int light) {
        const int own = channel(shift);
        const int level = own - grey + (dark * (alpha - own) + light * grey) / 255;
        return static_cast<DWORD>(std::clamp(level, 0, alpha)) << shift;
    };
    return (pixel & 0xFF000000) | mix(16, GetRValue(black), GetRValue(white)) |
           mix(8, GetGValue(black), GetGValue(white)) | mix(0, GetBValue(black), GetBValue(white));
}

// Icons of hosts are larger than a bar of the usual height, and grow with it by as many pixels.
SIZE AddedIconSize(int height) {
    // At 96 DPI a bar 11 high gets an icon of 16 pixels and one 20 high an icon of 25.
    const int more = height - DPIScaleY(11);
    return {std::max(1, DPIScaleX(16) + more), std::max(1, DPIScaleY(16) + more)};
}

}  // namespace

bool CShapeIcons::Has(long key) const {
    const std::lock_guard locked(m_lock);
    return m_added.contains(key) || (HasCornerArt(key) && !m_removed.contains(key));
}

bool CShapeIcons::Add(long key, HICON icon) {
    const std::lock_guard locked(m_lock);
    if (Has(key)) return true;
    CIcon copy(icon ? CopyIcon(icon) : nullptr);
    if (!copy) return false;
    // No stamps need to go here: a key reaches this point only when it has no icon, and Remove has
    // dropped the stamps it may have had.
    m_added.insert_or_assign(key, std::move(copy));
    return true;
}

void CShapeIcons::Remove(long key) {
    const std::lock_guard locked(m_lock);
    m_added.erase(key);
    // Nothing takes a key out of this set again, so a removed built-in icon returns only as one
    // that a host adds.
    if (HasCornerArt(key)) m_removed.insert(key);
    m_stamps.clear();
}

// The pointer is good only until the stamps change, so the caller must hold the lock for as long
// as it uses it. An unknown key gives null and is not remembered.
const CIconStamp* CShapeIcons::StampOf(const Look& look) {
    const auto found = m_stamps.find(look);
    if (found != m_stamps.end()) return &found->second;

    const auto [key, height, black, white] = look;
    SIZE size = {height, height};
    std::vector<DWORD> pixels;
    if (const auto added = m_added.find(key); added != m_added.end()) {
        size = AddedIconSize(height);
        CMemoryContext canvas(size.cx, size.cy);
        const HICON icon = added->second;
        DrawWithAlpha(canvas, [&](HDC dc) { DrawIconEx(dc, 0, 0, icon, size.cx, size.cy, 0, nullptr, DI_NORMAL); });
        pixels.assign(canvas.Pixels().begin(), canvas.Pixels().end());
    } else if (Has(key)) {
        pixels = DrawCornerArt(key, height);
    } else {
        return nullptr;
    }
    for (DWORD& pixel : pixels) pixel = Coloured(pixel, black, white);
    // A host may give every bar a colour of its own.
    constexpr size_t MostStamps = 500;
    // Must come before the insertion, or the new stamp would be lost with the rest.
    if (m_stamps.size() >= MostStamps) m_stamps.clear();
    return &m_stamps.try_emplace(look, size, pixels).first->second;
}

void CShapeIcons::Draw(HDC dc, const RECT& box, long key, COLORREF black, COLORREF white) {
    constexpr int Largest = 300;  // a host may give a bar any height
    if (IsRectEmpty(&box)) return;
    const std::lock_guard locked(m_lock);
    const CIconStamp* stamp = StampOf({key, std::min(Height(box), Largest), black, white});
    if (stamp) stamp->Draw(dc, box);
}

CShapeIcons& CornerIcons() {
    static CShapeIcons icons;
    return icons;
}
