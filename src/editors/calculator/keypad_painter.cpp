/*
 * Paints the calculator's buttons one by one, each with a face and then its caption on top. The
 * face is the host's picture for that state, else a themed part, else the classic frame. Released
 * and pressed are chosen apart, so a host that gives just one picture gets the usual face for the
 * other state.
 */
#include "editors/calculator/keypad_painter.h"

#include "appearance/caption/html_caption.h"
#include "appearance/look.h"
#include "appearance/skin/themed_parts.h"
#include "platform/drawing/gdi.h"
#include "platform/drawing/picture_display.h"

namespace {

void DrawFace(HDC dc, RECT place, const KeypadLook& look, bool isPressed) {
    ComPtr<IPicture> picture;
    if (const auto& given = isPressed ? look.pressed : look.released) given.As(&picture);
    if (picture) {
        DrawPicture(dc, place, picture.Get(), MiddleCenter);
        return;
    }
    const ThemedPart part = isPressed ? ThemedPart::CalculatorButtonPressed : ThemedPart::CalculatorButton;
    if (DrawThemedPart(look.look.VisualThemes(), part, dc, place)) return;
    DrawFrameControl(dc, &place, DFC_BUTTON, DFCS_BUTTONPUSH | (isPressed ? DFCS_PUSHED : 0));
}

}  // namespace

void DrawKeypad(HDC dc, POINT corner, const CKeypad& keypad, const KeypadLook& look, int pressed) {
    for (int i = 0; i < keypad.Count(); i++) {
        // An empty key is a gap in the grid, where the background stays as it was painted.
        if (keypad.KeyOf(i).empty()) continue;
        RECT place = keypad.PlaceOf(i);
        OffsetRect(&place, corner.x, corner.y);
        // Keeps large pictures and long captions off the neighbouring buttons.
        const CIntersectClipRect inside(dc, place);
        DrawFace(dc, place, look, i == pressed);
        CHTMLCaption caption = CaptionOf(look.look, keypad.CaptionOf(i), DT_CENTER);
        caption.FollowDirection(false);  // "1/x"
        caption.Draw(dc, place);
    }
}
