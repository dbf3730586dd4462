// Where the tree stands in its column: how far a row is indented, and the place of its expand button.
#pragma once

#include <windows.h>

#include <unordered_map>

class CWindowListItem;
struct IListLook;

struct TreeCell {
    RECT content = {};  // what the tree leaves to the cell
    RECT step = {};     // the last step of the indentation: the button's room
    RECT button = {};   // in its middle, whether there is a button or not
    bool hasButton = false;
    bool isOnRight = false;  // the tree grows from the right edge
};

// Good for one paint or hit test: it remembers what it has learned of the items.
class CTreeLayout {
public:
    explicit CTreeLayout(const IListLook& look);

    const IListLook& Look() const { return m_look; }
    long Step() const { return m_step; }  // of the indentation
    long GetIndentWidth(const CWindowListItem& item);
    bool NeedsButtonSpace(const CWindowListItem& item);
    bool HasExpandButton(const CWindowListItem& item) const;

    // The cell belongs to the tree column.
    TreeCell Layout(const CWindowListItem& item, const RECT& cell);
    // A row that divides the list stands on the side to which its caption is aligned. Only those that head a group have
    // a button.
    TreeCell LayoutDivider(const CWindowListItem& item, const RECT& row, bool isGroup, long alignment);

private:
    TreeCell Cut(const RECT& cell, long indent, bool isOnRight) const;

    const IListLook& m_look;
    long m_step;
    std::unordered_map<const CWindowListItem*, bool> m_haveButtons;  // the children of an item
};

bool IsTopLevel(const CWindowListItem& item);
bool HasChildrenToShow(const CWindowListItem& item);  // or says so
long ExpandButtonSize();                              // odd, so that it has a middle pixel
