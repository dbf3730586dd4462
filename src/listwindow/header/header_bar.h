// The column header above the rows: a click sorts, pulling an edge resizes, a double click on it fits the width.
#pragma once

#include <functional>
#include <optional>

#include "listwindow/header/columns_float_bar.h"
#include "listwindow/header/header_cell.h"
#include "listwindow/header/header_levels.h"
#include "listwindow/header/header_places.h"
#include "listwindow/header/header_settings.h"
#include "listwindow/header/header_surroundings.h"
#include "listwindow/header/sort_bar.h"
#include "listwindow/list_band.h"
#include "platform/drawing/colour.h"
#include "platform/drawing/picture_display.h"

// Points are client pixels of the list.
class CHeaderBar final : public IListBand {
public:
    explicit CHeaderBar(const HeaderSurroundings& list);

    HeaderSettings settings;  // whoever changes them asks the list for the refresh that it needs
    CPictureDisplay levelPicture;

    int GetHeight() override;
    void Paint(HDC dc, const RECT& band, const ColumnAreas& columns) override;
    void PaintOnPaper(HDC dc, const RECT& band, const ColumnAreas& columns) override;

    std::unique_ptr<IPressAim> AimAt(const MousePress& press) override;
    void OnHover(POINT point) override;
    void OnLeave() override;
    HCURSOR CursorAt(POINT point) override;

    CWindowListColumnInfo* ColumnAt(POINT point) const;
    CWindowListColumnInfo* ColumnWithEdgeAt(POINT point) const;  // that pulling there would resize
    // After the user changed the column. Locked columns can't be scrolled into view: he must be able to pull them back.
    void KeepLockedEdges(CWindowListColumnInfo& changed);
    std::wstring ToolTipAt(POINT point) const;
    RECT RectOf(const CWindowListColumnInfo& column) const;                     // empty while it isn't in view
    std::optional<bool> IsExpanded(const CWindowListColumnInfo& column) const;  // none where its header can't expand it

    CHeaderPlaces Places() const;
    long LevelCount() const { return Levels().Count(); }

    bool IsResizing() const { return m_isResizing; }  // the user pulls an edge

    CSortBar& SortBar() { return m_sortBar; }
    CWindowListFloatBar& FloatBar() { return m_floatBar; }
    // Anywhere else: while it is dragged, or in the float bar.
    void PaintAlone(HDC dc, const RECT& rect, const CWindowListColumnInfo& column, bool isPressed) const;

private:
    HeaderStyle Style() const { return {m_list.look, settings}; }
    CHeaderLevels Levels() const;
    CHeaderPlaces Places(const RECT& band, const ColumnAreas& columns) const;
    const HeaderPlace* EdgeAt(const CHeaderPlaces& places, POINT point) const;

    HeaderState StateOf(const CWindowListColumnInfo& column) const;
    void PaintColumn(HDC dc, const HeaderPlace& place, long bottom);
    struct PartLook {
        HeaderState state;
        std::optional<bool> isExpanded = {};
    };
    void PaintParts(HDC dc, const PlacedFormat& format, const RECT& rect,
                    const std::function<PartLook(const CWindowListColumnInfo& part)>& lookOf) const;
    void PaintTopOfFlat(HDC dc, const RECT& rect);
    bool HasOneGround() const;  // headers and what lies behind them have one colour
    void SetHotColumn(long column);
    void ShowToolTip(POINT point);
    std::function<void()> FindPush(const CHeaderPlaces& places, const HeaderPlace& place, const MousePress& press);
    void Resize(CWindowListColumnInfo& column, long start);
    void FitToContent(CWindowListColumnInfo& column, HeldKeys keys);
    void Repaint();

    HeaderSurroundings m_list;
    CSortBar m_sortBar{m_list, *this};
    CWindowListFloatBar m_floatBar{m_list, *this};
    const CWindowListColumnInfo* m_pressed = nullptr;  // only compared
    long m_hotColumn = -1;
    bool m_isResizing = false;
    bool m_isOnPaper = false;
};
