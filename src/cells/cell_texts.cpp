/*
 * Keeps fonts and captions for painting, and measures cells with them. The measuring functions
 * build a CShownCell on the same caches. Entries are handed out as shared pointers, so a full
 * cache can be emptied at once while a caller goes on using what it got.
 */
#include "cells/cell_texts.h"

#include <algorithm>

#include "cells/list_look.h"
#include "cells/shown_cell.h"
#include "model/items.h"
#include "model/list_owner.h"
#include "platform/drawing/font_object.h"

namespace {

// More than a screen shows of either. What is dropped is made again when it is next seen.
constexpr size_t MaxFonts = 50;
constexpr size_t MaxCaptions = 1000;
constexpr long TallestCell = 1024;

HFONT GivenFont(const TextFontInfo& info) {
    ComPtr<IFont> font;
    if (info.font) info.font.As(&font);
    return FontHandle(font.Get());
}

// Without a font of its own the entry borrows the handle of the list's font and doesn't own it.
// That is why such entries have to be forgotten when the list's font changes. The line height can
// be read only while the font is selected into a context.
std::shared_ptr<const CellFont> MakeFont(const TextFontInfo& info, HFONT base) {
    auto font = std::make_shared<CellFont>();
    font->info = info;
    font->given = GivenFont(info);
    font->made = CreateTextFont(info, base);
    font->handle = font->made ? font->made.Get() : base;
    const CScreenContext dc;
    const CSelectObject selected(dc, font->handle);
    TEXTMETRICW metrics = {};
    GetTextMetricsW(dc, &metrics);
    font->lineHeight = metrics.tmHeight;
    return font;
}

long HeightOfCaption(CShownCell& shown, long width) {
    // 0 tells the callers that there is no caption to measure, be it for want of text or because
    // the width is 3 pixels or less.
    return width > 3 && shown.HasText() ? Height(shown.LayOut({0, 0, width, TallestCell}).caption) : 0;
}

// What an editor shows beside the text; 0 where it stands in place of the text.
long MeasureBeside(const IListLook& list, CWindowListCell& cell) {
    constexpr long Wide = 10'000;
    // The editor cuts what it needs from a very wide room, and the loss is the answer: if 9976 of
    // 10000 pixels are left, it needs 24. An empty room means that it takes the place of the text.
    RECT room = {0, 0, Wide, cell.GetItem().GetItems().GetOwner().DefaultItemHeight()};
    list.ClosedCells().DrawBeside(nullptr, cell, room);
    return room.left < room.right ? Wide - (room.right - room.left) : 0;
}

}  // namespace

std::shared_ptr<const CellFont> CCellTexts::FontOf(const TextFontInfo& info) {
    // The handle is compared too, because a font object that was changed gives another handle
    // while the info may look the same. The old entry then no longer matches and a new one is
    // made.
    const auto found = std::ranges::find_if(m_fonts, [&info, given = GivenFont(info)](const auto& font) {
        return font->given == given && font->info.HasSameFont(info);
    });
    if (found != m_fonts.end()) return *found;
    if (m_fonts.size() >= MaxFonts) m_fonts.clear();
    return m_fonts.emplace_back(MakeFont(info, m_look.Font()));
}

std::shared_ptr<CHTMLCaption> CCellTexts::CaptionOf(const std::wstring& text) {
    // Has to come before the lookup, since clearing later would leave the reference below
    // dangling.
    if (m_captions.size() >= MaxCaptions) m_captions.clear();
    std::shared_ptr<CHTMLCaption>& caption = m_captions[text];
    if (!caption) caption = std::make_shared<CHTMLCaption>(::CaptionOf(m_look, text));
    return caption;
}

std::shared_ptr<CScreenContext> CCellTexts::ScreenContext() {
    std::shared_ptr<CScreenContext> context = m_screen.lock();
    // Only a weak pointer is kept, so the context is released with its last user.
    if (!context) m_screen = context = std::make_shared<CScreenContext>();
    return context;
}

long MeasureCellWidth(CCellTexts& texts, HDC dc, CWindowListCell& cell) {
    CShownCell shown(texts, dc, cell);
    const CellParts& parts = shown.Parts();
    constexpr long AroundText = 8;
    // The flags count as 0 or 1. Two icons and a check box with images 16 wide take 3 * 18 = 54
    // pixels.
    const long images = parts.iconCount + parts.hasIcon + parts.hasCheck;
    const long picture = parts.picture.cx ? parts.picture.cx + 2 : 0;
    const long padding = parts.padding.left + parts.padding.right;
    const long besides = (parts.image.cx + 2) * images + picture + AroundText + padding;
    // A control's width comes from the row; a negative one means that the text decides, with what
    // the editor shows beside it.
    const long ofControl = cell.IsControlHostCell(false) ? cell.GetItem().Row().width : -1;
    return besides + (ofControl >= 0 ? ofControl : shown.GetTextWidth() + MeasureBeside(texts.Look(), cell));
}

long MeasureCellHeight(CCellTexts& texts, CWindowListCell& cell, long width) {
    const CListMeasure dc(texts);
    CShownCell shown(texts, dc, cell);
    const RECT& padding = shown.Parts().padding;
    const CWindowListItem& item = cell.GetItem();

    long height = HeightOfCaption(shown, width);
    if (!height) height = item.GetItems().GetOwner().DefaultItemHeight();
    height = std::max(height + padding.top + padding.bottom, item.Row().minHeight);
    // The upper limit is applied last and wins over the lower one: a caption of 30 with padding of
    // 4, a minimum of 40 and a maximum of 36 gives 36. A maximum below 1 is no limit.
    return item.Row().maxHeight >= 1 ? std::min(height, item.Row().maxHeight) : height;
}

long MeasureTextHeight(CCellTexts& texts, CWindowListCell& cell, long width) {
    const CListMeasure dc(texts);
    CShownCell shown(texts, dc, cell);
    const long height = HeightOfCaption(shown, width);
    // Unlike the cell's height, this has no default and ignores the row's limits.
    return height ? height + shown.Parts().padding.top + shown.Parts().padding.bottom : 0;
}
