// What the mouse finds on the rows: as it moves over them, and as a button goes down.
#pragma once

#include "model/handle_table.h"
#include "platform/window/mouse_target.h"

class CEditRequest;
class CWindowList;
class CWindowListCell;
class CWindowListItem;
struct HitInfo;

class CRowMouse final : public IMouseTarget {
public:
    CRowMouse(CWindowList& list, CEditRequest& editor) : m_list(list), m_editor(editor) {}

    std::unique_ptr<IPressAim> AimAt(const MousePress& press) override;
    void OnHover(POINT point) override;
    void OnLeave() override;
    HCURSOR CursorAt(POINT point) override;

private:
    bool IsOnColumnEdge(const HitInfo& hit, POINT point) const;
    void ShowHot(const CWindowListItem* item, CWindowListCell* link);
    void ShowToolTip(const HitInfo& hit, POINT point);

    CWindowList& m_list;
    CEditRequest& m_editor;
    HITEM m_linkItem = 0;  // whose link the mouse is over
};
