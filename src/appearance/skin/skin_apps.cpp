/*
 * Keeps the elements by their identifiers and draws them for colours that carry such an
 * identifier. DrawByColour looks up the element of a colour and tries its theme part, then its
 * skin, then a plain fill. A skin that is not too large is drawn once into m_cache and copied from
 * there. The keys of the cache name identifiers and not skins, so whatever changes the elements
 * must end in Changed, or old pictures would go on showing.
 */
#include "appearance/skin/skin_apps.h"

#include <algorithm>
#include <vector>

#include "platform/com/variant_text.h"
#include "platform/drawing/theme.h"
#include "platform/window/messages.h"

namespace APPEARANCE {
namespace {

SIZE SizeOf(const RECT& rect) { return {Width(rect), Height(rect)}; }

// Draws a skin that is too large for the cache, but only as far as the clip box shows it. Its
// rectangle is counted from the visible corner: if it reaches from 0 to 10000 and 9000 to 9500 is
// seen, the rendering is 500 wide and the skin lies from -9000 to 1000 in it.
void DrawVisiblePart(HDC dc, const RECT& place, const COvSkinObjectRoot& skin, const Tint& tint) {
    RECT visible;
    if (GetClipBox(dc, &visible) == NULLREGION || !IntersectRect(&visible, &visible, &place)) return;
    RECT placeInPart = place;
    OffsetRect(&placeInPart, -visible.left, -visible.top);
    const CSkinRendering part(skin, placeInPart, SizeOf(visible), tint);
    if (part) part.Draw(dc, {visible.left, visible.top});
}

}  // namespace

// If the data can't be read, the former element of this identifier is gone all the same; Replace
// would keep it.
bool CSkinApps::Add(long identifier, const VARIANT& data) {
    const bool isLoaded = Load(identifier, data, m_textOrigin());
    Changed();
    return isLoaded;
}

std::optional<CSkinApp> CSkinApps::Read(long identifier, const VARIANT& data, TextOrigin origin) const {
    return CSkinApp::Load(data, origin, [&](long other) {
        const auto found = m_elements.find(other);
        // The identifier itself counts as not found, so that an element can't become a copy of
        // itself.
        return found == m_elements.end() || other == identifier ? nullptr : &found->second;
    });
}

bool CSkinApps::Load(long identifier, const VARIANT& data, TextOrigin origin) {
    auto element = Read(identifier, data, origin);
    // The old entry has to go first, because emplace would leave it in place.
    m_elements.erase(identifier);
    if (element) m_elements.emplace(identifier, *std::move(element));
    return element.has_value();
}

// A copy may stand before the element that it copies, so what failed is tried again as long as that helps.
void CSkinApps::LoadAll(std::vector<Source> waiting, TextOrigin origin) {
    // If 1 is "CP:2", 2 is "CP:3" and 3 is a skin, the passes load 3, then 2, then 1, and a fourth
    // finds nothing to do. Copies whose source never appears end the loop as well, since a pass
    // that loads nothing is the last.
    while (std::erase_if(waiting, [&](const Source& source) { return Load(source.first, *source.second, origin); })) {
    }
    Changed();
}

void CSkinApps::PutDesign(const std::map<long, CVariant>& elements) {
    m_elements.clear();
    std::vector<Source> sources;
    for (const auto& [identifier, data] : elements) sources.emplace_back(identifier, &data.Get());
    // The origin is raised to Design where the current one is lower.
    LoadAll(std::move(sources), std::max(m_textOrigin(), TextOrigin::Design));
}

bool CSkinApps::Replace(long identifier, const VARIANT& data) {
    auto element = Read(identifier, data, m_textOrigin());
    if (!element) return false;
    m_elements.insert_or_assign(identifier, *std::move(element));
    Changed();
    return true;
}

void CSkinApps::Move(long from, long to) {
    auto element = m_elements.extract(from);
    if (element.empty()) return;
    element.key() = to;
    m_elements.insert(std::move(element));
    Changed();
}

void CSkinApps::Remove(long identifier) {
    m_elements.erase(identifier);
    Changed();
}

void CSkinApps::Clear() {
    m_elements.clear();
    Changed();
}

void CSkinApps::SetRenderType(long type) {
    m_renderType = type;
    Changed();
}

void CSkinApps::Changed() {
    // The cache is emptied first, so that drawing from within m_changed can't meet an old
    // rendering.
    m_cache.Clear();
    if (m_changed) m_changed();
}

CVariant CSkinApps::GetArray() const {
    // The first dimension holds identifier and data, the second counts the elements. The first
    // runs fastest in memory, so the values lie there in pairs.
    SAFEARRAYBOUND bounds[] = {{2, 0}, {static_cast<ULONG>(m_elements.size()), 0}};
    VARIANT value = {};
    value.parray = SafeArrayCreate(VT_VARIANT, 2, bounds);
    if (!value.parray) return {};
    value.vt = VT_ARRAY | VT_VARIANT;
    CVariant array;
    *array.Out() = value;
    VARIANT* next = static_cast<VARIANT*>(value.parray->pvData);
    // Detach hands each value over to the array, which then owns it.
    for (const auto& [identifier, element] : m_elements) {
        *next++ = CVariant(identifier).Detach();
        *next++ = CVariant(element.data).Detach();
    }
    return array;
}

// Takes an array of the shape that GetArray returns, with any lower bounds, and ignores everything
// else. Elements that the array doesn't name stay.
void CSkinApps::PutArray(const VARIANT& elements) {
    // The sources point into this copy, so it must live until LoadAll is done.
    const CVariant copy(elements);
    if (copy.Type() != (VT_ARRAY | VT_VARIANT)) return;
    const SAFEARRAY* array = copy.Get().parray;
    LONG first = 0;
    LONG last = 0;
    if (!array || SafeArrayGetDim(copy.Get().parray) != 2 || FAILED(SafeArrayGetLBound(copy.Get().parray, 1, &first)) ||
        FAILED(SafeArrayGetUBound(copy.Get().parray, 1, &last)) || last - first != 1) {
        return;
    }
    std::vector<Source> sources;
    const VARIANT* values = static_cast<const VARIANT*>(array->pvData);
    const ULONG count = array->rgsabound[0].cElements;  // the last dimension comes first
    for (ULONG i = 0; i < count; ++i) sources.emplace_back(VariantToLong(values[2 * i]), &values[2 * i + 1]);
    LoadAll(std::move(sources), m_textOrigin());
}

const CSkinApp* CSkinApps::Find(OLE_COLOR colour) const {
    const int identifier = ColourIdentifier(colour);
    const auto found = m_elements.find(identifier);
    // Identifier 0 stands for a plain colour and never finds an element.
    return identifier == 0 || found == m_elements.end() ? nullptr : &found->second;
}

// The rendering belongs to the cache and lasts only until the next Keep or Clear, so callers use
// it at once and don't store it. They ask CanKeep before they call. A rendering that failed isn't
// kept, so the next call tries again.
const CSkinRendering* CSkinApps::Rendering(OLE_COLOR colour, const COvSkinObjectRoot& skin, SIZE size) {
    const Tint tint = TintOf(m_renderType, ColourValue(colour));
    const CRenderingCache::Key key(ColourIdentifier(colour), size.cx, size.cy, tint);
    if (const CSkinRendering* known = m_cache.Find(key)) return known;
    auto rendering = std::make_unique<CSkinRendering>(skin, RECT{0, 0, size.cx, size.cy}, size, tint);
    return *rendering ? &m_cache.Keep(key, std::move(rendering)) : nullptr;
}

void CSkinApps::DrawByColour(OLE_COLOR colour, HDC dc, const RECT& rect) {
    const CSkinApp* element = Find(colour);
    if (!element) return FillSolid(dc, rect, ColourValue(colour));
    const RECT place = element->Grown(rect);
    if (IsRectEmpty(&place)) return;
    const ThemePart& theme = element->theme;
    // If the theme can't draw the part, the skin or the plain fill below takes over.
    if (!theme.className.empty() && Themes().DrawThemePart(dc, place, theme.className, theme.part, theme.state)) return;
    if (!element->skin) return FillSolid(dc, place, ColourValue(colour));

    if (!CRenderingCache::CanKeep(SizeOf(place))) {
        DrawVisiblePart(dc, place, *element->skin, TintOf(m_renderType, ColourValue(colour)));
    } else if (const CSkinRendering* rendering = Rendering(colour, *element->skin, SizeOf(place))) {
        rendering->Draw(dc, {place.left, place.top});
    }
}

// Null means that there is no shape to apply: no skin, an empty place, one too large for the
// cache, or a rendering without a region.
HRGN CSkinApps::RegionOf(OLE_COLOR colour, const RECT& rect) {
    const CSkinApp* element = Find(colour);
    if (!element || !element->skin) return nullptr;
    const RECT place = element->Grown(rect);
    if (IsRectEmpty(&place) || !CRenderingCache::CanKeep(SizeOf(place))) return nullptr;
    const CSkinRendering* rendering = Rendering(colour, *element->skin, SizeOf(place));
    if (!rendering || !rendering->Region()) return nullptr;
    // The caller gets a copy of its own, since the cached region goes away with its rendering. The
    // rendering starts at 0, 0, so the copy is moved to the place.
    HRGN region = CreateRectRgn(0, 0, 0, 0);
    CombineRgn(region, rendering->Region(), nullptr, RGN_COPY);
    OffsetRgn(region, place.left, place.top);
    return region;
}

std::wstring CSkinApps::WidthOf(OLE_COLOR colour) const {
    const CSkinApp* element = Find(colour);
    return element && element->skin ? element->skin->client.w.Text() : std::wstring();
}

std::wstring CSkinApps::HeightOf(OLE_COLOR colour) const {
    const CSkinApp* element = Find(colour);
    return element && element->skin ? element->skin->client.h.Text() : std::wstring();
}

std::optional<RECT> CSkinApps::ClientRectOf(OLE_COLOR colour, const RECT& rect) const {
    const CSkinApp* element = Find(colour);
    if (!element) return {};
    const RECT place = element->Grown(rect);
    const ThemePart& theme = element->theme;
    RECT content;
    // The theme is asked for the content first; without an answer from it the skin's ClientPart
    // decides, and without a skin there is nothing.
    if (!theme.className.empty() &&
        Themes().GetThemePartContentRect(nullptr, theme.className, theme.part, theme.state, place, content)) {
        return content;
    }
    return element->skin ? PlaceOf(COvSkinObject::ClientPart, *element->skin, place) : std::nullopt;
}

LRESULT CSkinApps::HandleMessage(UINT message, WPARAM wParam, LPARAM lParam) {
    if (message == message::SkinCount) return wParam ? -1 : static_cast<LRESULT>(m_elements.size());
    const bool asksForItem = message == message::SkinItem;
    if (!asksForItem && message != message::SkinPaint) return 0;

    OLE_COLOR colour = static_cast<OLE_COLOR>(wParam);
    long identifier = 0;
    if (asksForItem) {
        const size_t position = ColourIdentifier(colour);  // counted from 1
        // Positions follow the order of the identifiers: with 3, 7 and 9 in the map, position 2
        // finds 7. For a position outside the map the identifier stays 0, and the colour is drawn
        // plain.
        if (position && position <= m_elements.size()) identifier = std::next(m_elements.begin(), position - 1)->first;
        colour = MakeColour(identifier, ColourValue(colour));
    }
    RECT shown;
    if (HDC dc = reinterpret_cast<HDC>(lParam); dc && GetClipBox(dc, &shown) != ERROR) DrawByColour(colour, dc, shown);
    return identifier;
}

}  // namespace APPEARANCE
