/*
 * Paints a scroll bar from its model into a device context, back to front: the background colour,
 * the whole track, its two halves, the buttons, the thumb and last the caption of the whole track.
 * Each part runs through DrawPart, which asks the owner first, then looks for a skin, then for the
 * theme, and falls back on the classic look. A painter lives for one call and changes nothing in
 * the model. Two helpers share its numbering of skins: one finds the skin of a part in a state,
 * the other uses it to tell how much must be painted again when the thumb moves.
 */
#include "platform/scrollbar/painter.h"

#include <algorithm>
#include <iterator>
#include <optional>

#include "platform/drawing/gdi.h"
#include "platform/drawing/pattern.h"
#include "platform/scrollbar/layout.h"
#include "platform/scrollbar/theme_parts.h"

namespace OVSCROLLBAR {
namespace {

// The index in this list is part of the skin's number in BackgroundPartOf, so a changed order
// would give parts the skins of others. ovPartNone, at index 17, stands for all buttons.
constexpr unsigned SkinnedParts[] = {ovLeftBPart,      ovThumbPart,   ovRightBPart,  ovLowerBackPart, ovUpperBackPart,
                                     ovBackgroundPart, ovLeftB1Part,  ovLeftB2Part,  ovLeftB3Part,    ovLeftB4Part,
                                     ovLeftB5Part,     ovRightB1Part, ovRightB2Part, ovRightB3Part,   ovRightB4Part,
                                     ovRightB5Part,    ovRightB6Part, ovPartNone};
// The index is added to the skin's number: 1 is pushed, 2 inactive, 3 hot. PaintFloating counts
// its states in the same order.
constexpr unsigned SkinnedStates[] = {0, DFCS_PUSHED, DFCS_INACTIVE, DFCS_HOT};
constexpr int FirstSkinnedPart = ovVSUp;

constexpr int CaptionMargin = 2;

// The thumb comes last: it lies over the track.
constexpr unsigned PaintOrder[] = {ovLeftBPart,   ovLeftB5Part,  ovLeftB4Part,  ovLeftB3Part,  ovLeftB2Part,
                                   ovLeftB1Part,  ovRightBPart,  ovRightB1Part, ovRightB2Part, ovRightB3Part,
                                   ovRightB4Part, ovRightB5Part, ovRightB6Part, ovThumbPart};

// A value that isn't in the list gives count, which would run into the numbers of the next part or
// state; pass listed values only.
template <size_t count>
int IndexOf(const unsigned (&values)[count], unsigned value) {
    return static_cast<int>(std::find(values, values + count, value) - values);
}

class CPainter {
public:
    CPainter(const ScrollBarModel& model, HDC dc, IPartPainter* owner)
        : m_model(model), m_layout(model), m_dc(dc), m_owner(owner) {}

    void Paint() {
        DrawColour(m_model.elements, m_model.backColour, m_dc, m_model.area);
        // A skin for the whole track leaves its halves alone, unless they have skins of their own.
        const bool isTrackSkinned = DrawPart(ovBackgroundPart, true);
        // Even under a skinned track the halves go through DrawPart, because their owner, their
        // own skins and their captions still count; only the theme and the classic look are held
        // back.
        DrawPart(ovLowerBackPart, !isTrackSkinned);
        DrawPart(ovUpperBackPart, !isTrackSkinned);
        for (unsigned part : PaintOrder) DrawPart(part, true);
        // Waits until now, as the halves and the thumb would cover it.
        DrawCaption(ovBackgroundPart);
    }

    // Draws the thumb that floats outside the bar, so it takes its place from the caller and not
    // from the layout. Returns the skin used, or 0 when the theme or the classic look had to
    // serve.
    OLE_COLOR PaintFloating(const RECT& rect, unsigned state) {
        const int part = m_model.IsHorizontal() ? ovHSThumbExt : ovVSThumbExt;
        const int shift = state == DFCS_PUSHED ? 1 : state == DFCS_INACTIVE ? 2 : state == DFCS_HOT ? 3 : 0;
        OLE_COLOR skin = m_model.backgroundOf ? m_model.backgroundOf(part) : 0;
        // The skins of the states follow the normal one, so a hot thumb asks for part + 3. A state
        // without a skin keeps the normal one, and without a normal one the states aren't asked
        // for.
        if (const OLE_COLOR ofState = skin ? m_model.backgroundOf(part + shift) : 0) skin = ofState;
        DrawColour(m_model.elements, skin ? skin : m_model.backColour, m_dc, rect);
        if (!skin && !DrawThemedPart(m_model.kind, ovThumbPart, 0, m_dc, rect)) DrawClassic(ovThumbPart, 0, rect);
        RECT inside = rect;
        InflateRect(&inside, -CaptionMargin, -CaptionMargin);
        DrawCaption(ovExtentThumbPart, inside);
        return skin;
    }

private:
    // True when a skin drew the part.
    bool DrawPart(unsigned part, bool drawsWithoutSkin) {
        const RECT rect = m_layout.RectOf(part);
        if (IsRectEmpty(&rect) || !RectVisible(m_dc, &rect)) return false;
        // Keeps whoever draws the part, the owner included, from painting over its neighbours.
        const CIntersectClipRect onlyPart(m_dc, rect);
        const bool isOwnerDrawn = m_owner && Contains(m_model.ownerDrawnParts, part);
        bool isSkinned = false;
        // Lasts until the function returns and, declared after the clipping, is destroyed before
        // it.
        std::optional<CSavedContext> beforeOwner;
        if (isOwnerDrawn) beforeOwner.emplace(m_dc);
        // An owner that returns true has drawn the part alone, and DrawOverPart is left out. One
        // that returns false gets the bar's own drawing and then its turn on top. The caption
        // follows in both cases.
        if (!isOwnerDrawn || !m_owner->DrawPart(part, m_dc)) {
            const unsigned state = StateOf(part);
            if (const OLE_COLOR skin = SkinOf(part, state)) {
                DrawColour(m_model.elements, skin, m_dc, rect);
                isSkinned = true;
            } else if (drawsWithoutSkin && !DrawThemedPart(m_model.kind, part, state, m_dc, ThemedPlaceOf(part))) {
                DrawClassic(part, state, rect);
            }
            if (isOwnerDrawn) m_owner->DrawOverPart(part, m_dc);
        }
        if (part != ovBackgroundPart) DrawCaption(part);
        return isSkinned;
    }

    // The halves of the track show parts of one whole, so that they are drawn once and not for each position.
    RECT ThemedPlaceOf(unsigned part) const { return IsTrack(part) ? m_layout.Track() : m_layout.RectOf(part); }

    // The first match wins: a pressed part looks pressed even if it is disabled, and a disabled
    // one never looks hot.
    unsigned StateOf(unsigned part) const {
        if (m_model.press.pressedPart == part) return DFCS_PUSHED;
        if (!m_model.IsPartEnabled(part)) return DFCS_INACTIVE;
        return m_model.press.hotPart == part ? DFCS_HOT : 0;
    }

    // A state without a skin of its own takes the part's, and a button without any takes the one of all buttons.
    OLE_COLOR SkinOf(unsigned part, unsigned state) const {
        if (!m_model.backgroundOf) return 0;
        // From the closest match to the most general. A hot thumb of a horizontal bar tries its
        // hot skin, its normal skin, the hot skin of all buttons and their normal one. The last
        // two are numbered under Vertical for both directions; the track's parts stop after the
        // first two.
        const int candidates[] = {BackgroundPartOf(m_model.kind, part, state), BackgroundPartOf(m_model.kind, part, 0),
                                  BackgroundPartOf(Kind::Vertical, ovPartNone, state),
                                  BackgroundPartOf(Kind::Vertical, ovPartNone, 0)};
        const bool isButton = part == ovThumbPart || Contains(Buttons, part);
        for (size_t i = 0; i < (isButton ? std::size(candidates) : 2); ++i) {
            if (const OLE_COLOR skin = m_model.backgroundOf(candidates[i])) return skin;
        }
        return 0;
    }

    void DrawClassic(unsigned part, unsigned state, RECT rect) const {
        const unsigned look = state == DFCS_PUSHED ? DFCS_PUSHED | DFCS_FLAT : state;
        const bool isHorizontal = m_model.IsHorizontal();
        switch (part) {
            case ovLeftBPart:
                DrawFrameControl(m_dc, &rect, DFC_SCROLL, (isHorizontal ? DFCS_SCROLLLEFT : DFCS_SCROLLUP) | look);
                break;
            case ovRightBPart:
                DrawFrameControl(m_dc, &rect, DFC_SCROLL, (isHorizontal ? DFCS_SCROLLRIGHT : DFCS_SCROLLDOWN) | look);
                break;
            case ovLowerBackPart:
            case ovUpperBackPart:
                // Unpressed halves draw nothing, since the whole track beneath them is painted
                // already. A pressed one inverts it, so the track must come first.
                if (state == DFCS_PUSHED) InvertRect(m_dc, &rect);
                break;
            case ovBackgroundPart:
                if (m_model.kind == Kind::SizeBox) {
                    FillRect(m_dc, &rect, GetSysColorBrush(COLOR_MENU));
                } else {
                    DitherTrack(rect);
                }
                break;
            // The thumb and the extra buttons. A pressed button turns flat, while the thumb stays
            // raised as it is dragged.
            default: {
                FillRect(m_dc, &rect, GetSysColorBrush(COLOR_MENU));
                const bool isPressedButton = part != ovThumbPart && state == DFCS_PUSHED;
                DrawEdge(m_dc, &rect, EDGE_RAISED, BF_RECT | (isPressedButton ? BF_FLAT : 0));
            }
        }
    }

    // Lightens every other pixel; the rest keeps the background.
    void DitherTrack(const RECT& rect) const {
        static const CPattern everySecond({0x55, 0xAA, 0x55, 0xAA, 0x55, 0xAA, 0x55, 0xAA});
        COLORREF light = GetSysColor(COLOR_3DLIGHT);
        // On a background of the same colour the dither would not show.
        if (light == ColourValue(m_model.backColour)) light = GetSysColor(COLOR_WINDOW);
        everySecond.Fill(m_dc, rect, light);
    }

    // The halves of the track reach behind the thumb; their captions don't.
    RECT CaptionRectOf(unsigned part) const {
        RECT rect = m_layout.RectOf(part);
        const RECT thumb = m_layout.RectOf(ovThumbPart);
        if (!IsRectEmpty(&thumb)) {
            // References to the edges along the bar let one piece of code serve both directions.
            // If a vertical lower half starts at 16 and the thumb covers 60 to 80, the caption
            // gets 16 to 60, and 18 to 58 after the margin.
            LONG& lowerEnd = m_model.IsHorizontal() ? rect.right : rect.bottom;
            LONG& upperStart = m_model.IsHorizontal() ? rect.left : rect.top;
            if (part == ovLowerBackPart) lowerEnd = m_layout.Start(thumb);
            if (part == ovUpperBackPart) upperStart = m_layout.End(thumb);
        }
        InflateRect(&rect, -CaptionMargin, -CaptionMargin);
        return rect;
    }

    void DrawCaption(unsigned part) const { DrawCaption(part, CaptionRectOf(part)); }
    void DrawCaption(unsigned part, const RECT& rect) const {
        const auto found = m_model.captions.find(part);
        if (found == m_model.captions.end() || found->second.text.empty() || IsRectEmpty(&rect)) return;
        const PartCaption& caption = found->second;

        const CSavedContext saved(m_dc);
        // The clipping holds the caption inside its part, because offsets may push it out and
        // DT_NOCLIP lets DrawTextW run past its rectangle.
        IntersectClipRect(m_dc, rect.left, rect.top, rect.right, rect.bottom);
        HFONT font = nullptr;
        if (m_model.font) m_model.font->get_hFont(&font);
        const CSelectObject selected(m_dc, font);
        SetTextColor(m_dc, ColourValue(m_model.foreColour));
        SetBkMode(m_dc, TRANSPARENT);

        if (m_model.captionMaker && TakesMarkup(caption.text)) {
            const std::unique_ptr<ICaption> markup = m_model.captionMaker->MakeCaption(caption.text);
            markup->Draw(m_dc, PlaceCaption(caption, markup->Measure(m_dc, 0), rect), DT_LEFT);
        } else {
            SIZE size = {};
            GetTextExtentPoint32W(m_dc, caption.text.data(), static_cast<int>(caption.text.size()), &size);
            RECT place = PlaceCaption(caption, size, rect);
            // With 20 pixels for a centred text of 50, room is -30 and the text would start 15
            // pixels too early; this moves it back to the edge.
            place.left = std::max(place.left, rect.left + caption.offsetX);  // of a long word the start stays in view
            DrawTextW(m_dc, caption.text.data(), static_cast<int>(caption.text.size()), &place,
                      DT_SINGLELINE | DT_NOPREFIX | DT_NOCLIP);
        }
    }

    // A vertical bar is too narrow for markup other than a picture.
    bool TakesMarkup(std::wstring_view text) const {
        return m_model.IsHorizontal() || (text.starts_with(L"<img>") && text.find(L"</img>") != text.npos);
    }

    // Spreads the spare width by alignment: in 100 pixels a text of 40 starts at 0, 30 or 60. The
    // offsets are added afterwards, and the height is always centred.
    static RECT PlaceCaption(const PartCaption& caption, SIZE size, const RECT& rect) {
        const LONG room = Width(rect) - size.cx;
        const LONG left = rect.left + caption.offsetX +
                          (caption.alignment == 0   ? 0
                           : caption.alignment == 1 ? room / 2
                                                    : room);
        const LONG top = rect.top + caption.offsetY + (Height(rect) - size.cy) / 2;
        return {left, top, left + size.cx, top + size.cy};
    }

    const ScrollBarModel& m_model;
    const CScrollLayout m_layout;
    HDC m_dc;
    IPartPainter* m_owner;
};

}  // namespace

void PaintScrollBar(const ScrollBarModel& model, HDC dc, IPartPainter* owner) { CPainter(model, dc, owner).Paint(); }

// Returns the whole area when something besides the thumb may look different, an empty rectangle
// when the thumb stays on its pixels, and otherwise the union of its old and new place, so that
// the old one is wiped too.
RECT ChangedByThumb(const ScrollBarModel& model, const RECT& before, const RECT& now) {
    // A caption moves with the thumb's edge, and a skin in whichever state may show where its half
    // ends.
    const auto isPlain = [&](unsigned half) {
        return !model.captions.contains(half) && std::ranges::none_of(SkinnedStates, [&](unsigned state) {
            return model.backgroundOf && model.backgroundOf(BackgroundPartOf(model.kind, half, state));
        });
    };
    const bool changesOthers = model.ownerDrawnParts || model.disablesAtLimits;
    if (changesOthers || !isPlain(ovLowerBackPart) || !isPlain(ovUpperBackPart)) return model.area;
    RECT changed = {};
    if (!EqualRect(&before, &now)) UnionRect(&changed, &before, &now);
    return changed;
}

OLE_COLOR PaintFloatingThumb(const ScrollBarModel& model, HDC dc, const RECT& rect, unsigned state) {
    return CPainter(model, dc, nullptr).PaintFloating(rect, state);
}

// Each bar has 32 places for parts with 4 states each. The pushed thumb of a horizontal bar is (1
// * 32 + 1) * 4 + 1 = 133 after the first number, that of a vertical bar 5. A size box has one
// skin for everything.
int BackgroundPartOf(Kind kind, unsigned part, unsigned state) {
    if (kind == Kind::SizeBox) return ovScrollSizeGrip;
    constexpr int parts = 32;
    constexpr int states = 4;
    const int bar = kind == Kind::Horizontal ? 1 : 0;
    return FirstSkinnedPart + (bar * parts + IndexOf(SkinnedParts, part)) * states + IndexOf(SkinnedStates, state);
}

}  // namespace OVSCROLLBAR
