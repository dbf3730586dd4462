// What lay under the mouse, by identity: until it is acted on, hosts may sort, fold or remove it.
#pragma once

#include <memory>
#include <optional>

#include "cells/hit_test.h"
#include "model/handle_table.h"

class CWindowListColumnInfo;
class CWindowListItems;

class CKeptHit {
public:
    explicit CKeptHit(const HitInfo& hit);

    // The very thing as it is now, with the places where the user saw it: the mouse is still there. None once it has
    // gone or is hidden. Where no row was, that is what was hit, whatever came there.
    std::optional<HitInfo> Find(CWindowListItems& items) const;
    bool Matches(const HitInfo& hit) const;  // the same cell, and the same link in it

private:
    HitInfo m_hit;  // its pointers may be old
    HITEM m_item = 0;
    HCELL m_cell = 0;
    std::shared_ptr<CWindowListColumnInfo> m_column;
    bool m_isColumnSeen = false;  // the heading of a group may stand in one that isn't
};
