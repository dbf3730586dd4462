// Where the editor of a cell goes, and the font and colours that it takes from the cell.
#pragma once

#include <memory>

#include "editors/cell_editor.h"

class CWindowList;
class CWindowListCell;
struct CellFont;

struct EditorPlace {
    RECT rect = {};  // client pixels of the list; empty when the cell isn't in view
    EditorLook look;
    std::shared_ptr<const CellFont> font;  // whose handle the look has
};
// What the tree and the lines leave of the cell: its buttons stand at both ends.
RECT FindCellRoom(CWindowList& list, const CWindowListCell& cell);
EditorPlace FindEditorPlace(CWindowList& list, CWindowListCell& cell);
