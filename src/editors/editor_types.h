// What there is for each EditTypeEnum: how its editor is made, and what its cells show while it is closed.
#pragma once

#include <memory>
#include <optional>

#include "editors/cell_editor.h"
#include "typelib/ovtrovel.h"

class CEditorSettings;
class CPictureStamps;
struct IListLook;

// A cell whose editor is closed. The context has its font and colours.
struct ClosedEditor {
    const IListLook& list;
    const CEditorSettings& settings;
    const VARIANT& value;
    long alignment = LeftAlignment;        // of the text
    bool isEnabled = false;                // the next press edits it
    bool hasSampleAtRight = false;         // as in lists that are read from there
    TextOrigin origin = TextOrigin::Data;  // of the value
    CPictureStamps* pictures = nullptr;    // as they were last drawn, where that is kept
};

// The button that an editor has by itself, at the right of those that the host added.
enum class OwnButton { None, Push, DropDown };

struct EditorType {
    EditTypeEnum type;
    std::unique_ptr<ICellEditor> (*make)(IEditorHost& host) = nullptr;  // null: nothing can be typed
    OwnButton button = OwnButton::None;
    std::optional<COLORREF> textColour = {};  // in place of the cell's, while it is open
    // In a form of its own, and where its text stands then. Null: a text, as everywhere.
    RECT (*drawValue)(const ClosedEditor& cell, HDC dc, RECT room) = nullptr;
    // What stands beside the text, in the room that it cuts off, and whether a press there goes on in the open editor.
    void (*drawBeside)(const ClosedEditor& cell, HDC dc, RECT& room) = nullptr;
    bool (*isGripAt)(const CEditorSettings& settings, const RECT& room, POINT point) = nullptr;
    bool hasSample = false;  // that is what it draws: it stays there while the editor is open, and is in its list
};

const EditorType* FindEditorType(EditTypeEnum type);  // null for a type that has no editor
