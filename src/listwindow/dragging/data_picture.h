// What follows the mouse while data is dragged out of the control: the bar that lies under it, or else the first of the
// selected rows. The host chooses the colours (ovDragDropBefore, ovDragDropForeColor), the place beside the mouse
// (ovDragDropAlign), and whether there is a picture at all (ovDragDropAfter).
#pragma once

#include <memory>

#include "platform/track/drag_image.h"

class CListWithChart;

// It follows until it ends. Null where there is nothing to show. Painting rows fires events.
std::unique_ptr<track::CDragImage> ShowDraggedData(CListWithChart& view);
