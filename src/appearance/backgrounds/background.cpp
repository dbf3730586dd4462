/*
 * Draws a tree of nested rectangles and lets single parts be read and changed by number. Each
 * visible part paints its fill, hatch, frame and caption, then its children over them. Trees are
 * shared and treated as constant: SetValue changes a copy and swaps it in, so other holders of the
 * old tree see no change. CMapSkinObjectRootExts hands out one tree per text and holds it only
 * weakly, so the backgrounds keep the trees alive.
 */
#include "appearance/backgrounds/background.h"

#include <algorithm>

#include "appearance/backgrounds/background_text.h"
#include "appearance/caption/html_caption.h"
#include "platform/com/variant_text.h"
#include "platform/dpi.h"
#include "platform/drawing/aligned.h"
#include "platform/drawing/colour.h"
#include "platform/drawing/hatch.h"

namespace APPEARANCE {
namespace {

using Bits = CSkinObjectExt::PatternBits;

// Drawing.

void DrawCaption(const CSkinObjectExt& node, HDC dc, const RECT& place, ILook& look) {
    CHTMLCaption caption = CaptionOf(look, node.text);
    if (node.wrapsWords) caption.WrapWords(Width(place));
    const SIZE size = caption.GetSize(dc);
    // The low four bits of align place the caption across, the next four down: 0x21 puts it in the
    // middle at the bottom.
    const POINT corner = {place.left + Aligned(Width(place) - size.cx, node.align & 0xF),
                          place.top + Aligned(Height(place) - size.cy, node.align >> 4 & 0xF)};
    const RECT wanted = {corner.x, corner.y, corner.x + size.cx, corner.y + size.cy};
    RECT rect;
    if (IntersectRect(&rect, &wanted, &place)) caption.Draw(dc, rect);
}

void DrawPattern(const CSkinObjectExt& node, HDC dc, RECT place) {
    const DWORD hatch = node.pattern & Bits::Hatch;
    if (hatch <= ovPatternYard) FillHatch(dc, place, hatch, ColourValue(node.patternColour));
    if (!node.HasFrame()) return;
    DrawFrame(dc, place, ColourValue(node.frameColour));
    // place is a copy, so the inset for the second line of a thick frame doesn't shrink the room
    // for the children.
    InflateRect(&place, -DPILineWidth(), -DPILineWidth());
    if (node.HasThickFrame()) DrawFrame(dc, place, ColourValue(node.frameColour));
}

void DrawNode(const CSkinObjectExt& node, HDC dc, const RECT& place, ILook& look, bool isRoot) {
    if (IsRectEmpty(&place) || !RectVisible(dc, &place)) return;
    const CIntersectClipRect within(dc, place);
    if (node.fill && !node.hidesFill) {
        DrawColour(isRoot ? nullptr : look.Elements(), *node.fill, dc, place);
    }
    DrawPattern(node, dc, place);
    if (!node.text.empty()) DrawCaption(node, dc, place, look);

    // Place is asked for each child in order, even for one that then isn't visible, because a
    // docked child takes its side from what the earlier ones left.
    CDocking docking(place);
    for (const CSkinObjectExt& child : node.children) {
        DrawNode(child, dc, docking.Place(child.dock, child.client), look, false);
    }
}

// Values of single parts.

// Null for one that isn't there.
const CSkinObjectExt* Find(const CSkinObjectExt& node, int& part) {
    // The whole walk shares one counter, which falls by one at each part. If the root has two
    // children and the first has one of its own, part 3 counts 3, 2, 1 and meets 0 at the second
    // child. A negative number never meets 0 and gives null.
    if (part-- == 0) return &node;
    for (const CSkinObjectExt& child : node.children) {
        if (const CSkinObjectExt* found = Find(child, part)) return found;
    }
    return nullptr;
}

// Colours above 0x7FFFFFFF come out negative: 0xFFFFFFFF is told as -1.
CVariant Number(DWORD number) { return CVariant(static_cast<long>(number)); }

CVariant Get(const CSkinObjectExt& node, BackgroundValue value, bool isRoot) {
    switch (value) {
        case BackgroundValue::Text:
            return CVariant(WriteBackground(node, isRoot));
        case BackgroundValue::Fill:
            return node.fill ? Number(*node.fill) : CVariant();
        case BackgroundValue::Place:
            return CVariant(isRoot ? L"" : PlaceOf(node));
        case BackgroundValue::Dock:
            return Number(static_cast<DWORD>(node.dock));
        case BackgroundValue::Caption:
            return CVariant(node.text);
        case BackgroundValue::WordWrap:
            return CVariant(node.wrapsWords);
        case BackgroundValue::Align:
            return Number(node.align);
        case BackgroundValue::Pattern:
            return Number(node.pattern);
        case BackgroundValue::PatternColour:
            return Number(node.patternColour);
        case BackgroundValue::FrameColour:
            return node.HasFrame() ? Number(node.frameColour) : CVariant();
        case BackgroundValue::ThickFrame:
            return CVariant(node.HasThickFrame());
        case BackgroundValue::Data:
            return node.data;
    }
    return {};
}

void PutBits(DWORD& value, DWORD bits, bool isSet) { value = isSet ? value | bits : value & ~bits; }

void Put(CSkinObjectExt& node, BackgroundValue value, const VARIANT& to, bool isRoot) {
    const DWORD number = VariantToLong(to);
    switch (value) {
        case BackgroundValue::Text:
            break;
        case BackgroundValue::Fill:
            node.fill = to.vt == VT_EMPTY ? std::nullopt : std::optional(number);
            break;
        case BackgroundValue::Place:
            if (!isRoot) PutPlace(node, VariantToText(to));
            break;
        case BackgroundValue::Dock:
            // A negative number is a huge DWORD here, so the one comparison refuses it too.
            // PutPlace goes by the dock, so Dock has to be set before Place.
            if (number <= static_cast<DWORD>(Dock::Bottom)) node.dock = static_cast<Dock>(number);
            break;
        case BackgroundValue::Caption:
            node.text = VariantToText(to);
            break;
        case BackgroundValue::WordWrap:
            node.wrapsWords = VariantToBool(to);
            break;
        case BackgroundValue::Align:
            node.align = number;
            break;
        case BackgroundValue::Pattern:
            node.pattern = number;
            break;
        case BackgroundValue::PatternColour:
            node.patternColour = number;
            break;
        case BackgroundValue::FrameColour:
            node.frameColour = number;
            // VT_EMPTY clears only 0x100. The 0x200 of a thick frame may stay, but HasThickFrame
            // needs both bits, so no frame is drawn until a colour is set again.
            PutBits(node.pattern, Bits::Frame, to.vt != VT_EMPTY);
            break;
        case BackgroundValue::ThickFrame:
            PutBits(node.pattern, Bits::ThickFrame, VariantToBool(to));
            break;
        case BackgroundValue::Data:
            node.data = CVariant(to);
            break;
    }
}

}  // namespace

void CClientSkinObjectExt::Draw(HDC dc, const RECT& rect, ILook& look) const {
    DrawNode(*m_root, dc, rect, look, true);
}

CVariant CClientSkinObjectExt::GetValue(int part, BackgroundValue value) const {
    const CSkinObjectExt* node = Find(*m_root, part);
    return node ? Get(*node, value, node == m_root.get()) : CVariant();
}

void CClientSkinObjectExt::SetValue(int part, BackgroundValue value, const VARIANT& to) {
    // The whole tree is copied, because the old one may be shared with other backgrounds. m_root
    // changes only at the end, so an unknown part leaves it as it was.
    const auto own = std::make_shared<CSkinObjectExt>(*m_root);
    const CSkinObjectExt* node = Find(*own, part);
    if (!node) return;
    Put(const_cast<CSkinObjectExt&>(*node), value, to, node == own.get());
    m_root = own;
}

std::shared_ptr<const CSkinObjectExt> CMapSkinObjectRootExts::Read(const std::wstring& text) {
    // This has to come before the lookup, which adds an entry that is still expired and would be
    // dropped. The new limit is twice what survives, at least 64: with 50 left it is 100, so the
    // sweep doesn't run for each new text.
    if (m_known.size() >= m_mostKnown) {
        std::erase_if(m_known, [](const auto& known) { return known.second.expired(); });
        m_mostKnown = std::max<size_t>(64, 2 * m_known.size());
    }
    std::weak_ptr<const CSkinObjectExt>& known = m_known[text];
    auto root = known.lock();
    if (!root) known = root = std::make_shared<const CSkinObjectExt>(ReadBackground(text));
    return root;
}

}  // namespace APPEARANCE
