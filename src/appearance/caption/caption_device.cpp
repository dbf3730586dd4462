/*
 * Measures the runs and images of a caption on a device context. Measuring text selects its font
 * first, and Select makes a new one only when it differs from the one at hand. The context's own
 * font comes back at the latest in the destructor.
 */
#include "appearance/caption/caption_device.h"

#include <algorithm>

#include "appearance/caption/caption_host.h"
#include "platform/dpi.h"
#include "platform/drawing/draw_text.h"

namespace {

constexpr int IconSize = 16;
constexpr int ItalicOverhang = 2;  // slanted letters reach beyond their width

// Text that GDI alone can't measure.
bool NeedsDrawText(std::wstring_view text, const TextFontInfo& font) {
    return font.decoration.HasEffect() || text.find(L'\t') != text.npos;
}

}  // namespace

void CCaptionDevice::Select(const TextFontInfo& font) {
    if (font.HasSameFont(m_selected)) return;
    if (!font.HasFontChange()) return SelectContextFont();

    CGdiFont made = CreateTextFont(font, m_contextFont);
    // If no font could be made, the context's own stands in and m_selected is emptied, so the next
    // call tries again.
    if (!made) return SelectContextFont();
    // GDI fonts mustn't be deleted while they are selected, so the new one goes into the context
    // before m_font lets go of the old.
    SelectObject(m_dc, made);
    m_font = std::move(made);
    m_selected = font;
}

void CCaptionDevice::SelectContextFont() {
    if (m_font) SelectObject(m_dc, m_contextFont);
    m_font.Reset();
    m_selected = {};
}

TextHeight CCaptionDevice::HeightOf(const TextFontInfo& font) {
    Select(font);
    TEXTMETRICW metrics = {};
    GetTextMetricsW(m_dc, &metrics);
    return {metrics.tmHeight, metrics.tmDescent};
}

int CCaptionDevice::WidthOf(std::wstring_view text, const TextFontInfo& font) {
    if (text.empty()) return 0;
    const int overhang = font.italic ? ItalicOverhang : 0;
    Select(font);
    if (NeedsDrawText(text, font)) {
        RECT rect = {};
        DrawTextExt(text, m_dc, rect, DT_CALCRECT | DT_SINGLELINE | DT_EXPANDTABS | DT_NOPREFIX, &font);
        return rect.right + overhang;
    }
    SIZE size = {};
    GetTextExtentPoint32W(m_dc, text.data(), static_cast<int>(text.size()), &size);
    return size.cx + overhang;
}

size_t CCaptionDevice::CountWithin(int width, std::wstring_view text, const TextFontInfo& font) {
    if (!NeedsDrawText(text, font)) {
        Select(font);
        int count = 0;
        SIZE size = {};
        // WidthOf adds the overhang to the text, so here it is taken off the room.
        const int room = width - (font.italic ? ItalicOverhang : 0);
        GetTextExtentExPointW(m_dc, text.data(), static_cast<int>(text.size()), std::max(room, 0), &count, nullptr,
                              &size);
        return count;
    }
    size_t least = 0, most = text.size();
    while (least < most) {
        // Rounded up, or least 3 and most 4 would give 3 again and never end. The search relies on
        // longer text not being narrower.
        const size_t middle = (least + most + 1) / 2;
        if (WidthOf(text.substr(0, middle), font) <= width) {
            least = middle;
        } else {
            most = middle - 1;
        }
    }
    return least;
}

SIZE CCaptionDevice::SizeOf(const CHTMLElement& image) {
    SIZE size = {IconSize, IconSize};
    if (image.icon <= 0) size = m_host ? m_host->GetPictureSize(image.picture) : SIZE{};
    if (image.imageWidth > 0) {
        // The height follows the wanted width: a picture of 32 by 16 with a width of 64 gets 16 *
        // 64 / 32 = 32. A picture without a width has no ratio to keep.
        if (size.cx > 0) size.cy = MulDiv(size.cy, image.imageWidth, size.cx);
        size.cx = image.imageWidth;
    }
    return DPIScaleSize(size.cx, size.cy);
}
