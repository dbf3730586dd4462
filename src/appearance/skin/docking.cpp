/*
 * Gives the parts of a skin their rectangles within the parent. CDocking remembers what is still
 * free, and a part docked to a side cuts its strip off there, so the order of the calls decides
 * which part gets a corner. A part with Dock::None leaves the free rectangle alone.
 */
#include "appearance/skin/docking.h"

#include <algorithm>

#include "platform/drawing/gdi.h"

namespace APPEARANCE {
namespace {

// GDI draws no further than this, whatever a skin asks for.
constexpr long long Farthest = 1 << 26;

LONG Move(LONG from, long long by) { return static_cast<LONG>(std::clamp(from + by, -Farthest, Farthest)); }

}  // namespace

// Percentages count from the whole parent, not from what is free: in a parent 100 wide, Left with
// 25% takes 0 to 25 and Right with 25% then takes 75 to 100. Client gets the rest without using it
// up.
RECT CDocking::Place(Dock dock, const COvSkinClient& client) {
    const auto across = [&](const CExpression& text) { return text.Evaluate(Width(m_parent)).value_or(0); };
    const auto down = [&](const CExpression& text) { return text.Evaluate(Height(m_parent)).value_or(0); };

    RECT place = m_free;
    switch (dock) {
        case Dock::None:
            place.left = Move(m_parent.left, across(client.x));
            place.top = Move(m_parent.top, down(client.y));
            place.right = Move(place.left, across(client.w));
            place.bottom = Move(place.top, down(client.h));
            break;
        case Dock::Left:
            m_free.left = place.right = Move(m_free.left, across(client.w));
            break;
        case Dock::Right:
            m_free.right = place.left = Move(m_free.right, -across(client.w));
            break;
        case Dock::Top:
            m_free.top = place.bottom = Move(m_free.top, down(client.h));
            break;
        case Dock::Bottom:
            m_free.bottom = place.top = Move(m_free.bottom, -down(client.h));
            break;
        case Dock::Client:
            break;
    }
    return place;
}

}  // namespace APPEARANCE
