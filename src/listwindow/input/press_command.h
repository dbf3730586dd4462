// What a press on a row does, by what lies under the mouse and how the list is set up.
#pragma once

#include <optional>

#include "platform/window/input.h"
#include "typelib/ovtrovel.h"

// How a row that is clicked, or reached with the keys, joins the selection.
enum class SelectionStep {
    Focus,  // not at all: it only gets the focus
    Only,   // in place of all others
    Toggle,
    Range  // from the row that was selected first
};

// What of the row the press is meant for.
enum class PressedPart { Row, Expand, Check, Image, Button };

struct RowPress {
    long part = 0;  // HitTestInfoEnum
    HeldKeys keys = {};
    bool hasButton = false;      // the cell
    bool isSingleSel = true;     // of the list
    bool isSelected = false;     // the row already
    bool isAlone = false;        // and no other
    bool canSelectThere = true;  // not beside the one column where rows are selected
    bool selectsBlocks = false;  // of rows and columns: Ctrl doesn't count
};

struct PressCommand {
    PressedPart part = PressedPart::Row;
    std::optional<SelectionStep> selection = {};
    bool opensEditor = false;

    bool operator==(const PressCommand&) const = default;
};

PressCommand CommandOf(const RowPress& press);
