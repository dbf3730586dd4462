// The members that only store a setting of the list: one row for each.
#pragma once

#include <algorithm>
#include <utility>

#include "control/members/members.h"
#include "control/wrong_formulas.h"

// The setting is named once and serves both ways: reading returns it, writing hands it to Accept
// together with the new value. The row for AutoEdit thus reads and writes Settings().autoEdit and
// asks for Paint.
#define LIST_SETTING(type, name, setting, refresh) \
    PROPERTY(type, name, Settings().setting, Accept(Settings().setting, value), refresh)

// The third argument is the least that it can be.
#define LIST_NUMBER(name, setting, least, refresh) \
    PROPERTY(long, name, Settings().setting, Settings().setting = std::max<long>(value, least), refresh)

// An icon for each state, from 1; 0 is the usual look.
#define STATE_ICON(state, name, setting)                                    \
    INDEXED_PROPERTY(state, long, name, *IconOf(Settings().setting, index), \
                     *IconOf(Settings().setting, index) = value, Paint)

// The rows expand to members that read and write the shared Settings(), and the last argument
// names the refresh that goes with a write. Debug is different: its state lives in this class,
// beside the object that tells of wrong formulas, and setting it can start a check at once.
class CTrovelSettings : public virtual CTrovelMembers {
public:
    // Rows and the tree
    LIST_NUMBER(DefaultItemHeight, defaultItemHeight, 1, Layout)
    LIST_NUMBER(Indent, indent, 0, Layout)
    LIST_SETTING(LinesAtRootEnum, LinesAtRoot, linesAtRoot, Layout)
    LIST_SETTING(HierarchyLineEnum, HasLines, hasLines, Layout)
    LIST_SETTING(ExpandButtonEnum, HasButtons, hasButtons, Layout)
    STATE_ICON(VARIANT_BOOL, HasButtonsCustom, hasButtonsCustom)
    STATE_ICON(CheckStateEnum, CheckImage, checkImage)
    STATE_ICON(VARIANT_BOOL, RadioImage, radioImage)
    LIST_SETTING(VARIANT_BOOL, ShowLockedItems, showLockedItems, Layout)
    LIST_SETTING(ItemsAllowSizingEnum, ItemsAllowSizing, itemsAllowSizing, Paint)
    LIST_SETTING(VARIANT_BOOL, ExpandOnDblClick, expandOnDblClick, Nothing)
    LIST_SETTING(VARIANT_BOOL, ExpandOnKeys, expandOnKeys, Nothing)

    // Colours and lines
    LIST_SETTING(OLE_COLOR, BackColorLock, backColorLock, Paint)
    LIST_SETTING(OLE_COLOR, ForeColorLock, foreColorLock, Paint)
    LIST_SETTING(OLE_COLOR, BackColorAlternate, backColorAlternate, Paint)
    LIST_SETTING(OLE_COLOR, SelBackColor, selBackColor, Paint)
    LIST_SETTING(OLE_COLOR, SelForeColor, selForeColor, Paint)
    LIST_SETTING(BackModeEnum, SelBackMode, selBackMode, Paint)
    LIST_SETTING(OLE_COLOR, HyperLinkColor, hyperLinkColor, Paint)
    LIST_SETTING(GridLinesEnum, DrawGridLines, drawGridLines, Layout)
    LIST_SETTING(GridLinesStyleEnum, GridLineStyle, gridLineStyle, Layout)
    LIST_SETTING(OLE_COLOR, GridLineColor, gridLineColor, Paint)

    // Selecting and finding
    LIST_SETTING(CellSelectEnum, FullRowSelect, fullRowSelect, Layout)
    LIST_NUMBER(SelectColumnInner, selectColumnInner, 0, Paint)
    LIST_SETTING(VARIANT_BOOL, SelectColumn, selectColumn, Paint)
    LIST_SETTING(VARIANT_BOOL, SelectByDrag, selectByDrag, Nothing)
    LIST_SETTING(VARIANT_BOOL, RClickSelect, rClickSelect, Nothing)
    LIST_SETTING(VARIANT_BOOL, HideSelection, hideSelection, Paint)
    LIST_SETTING(VARIANT_BOOL, ShowFocusRect, showFocusRect, Paint)
    LIST_SETTING(VARIANT_BOOL, MarkSearchColumn, markSearchColumn, Paint)
    LIST_SETTING(VARIANT_BOOL, AutoSearch, autoSearch, Nothing)
    PROPERTY(BSTR, ASCIILower, Settings().sameLetters.from, Settings().sameLetters.from = ViewOf(value), Paint)
    PROPERTY(BSTR, ASCIIUpper, Settings().sameLetters.to, Settings().sameLetters.to = ViewOf(value), Paint)

    // Editing
    LIST_SETTING(VARIANT_BOOL, AutoEdit, autoEdit, Paint)
    LIST_SETTING(ReadOnlyEnum, ReadOnly, readOnly, Paint)

    // Columns
    LIST_NUMBER(CountLockedColumns, countLockedColumns, 0, Layout)
    LIST_SETTING(VARIANT_BOOL, ColumnAutoResize, columnAutoResize, Layout)
    LIST_SETTING(VARIANT_BOOL, ColumnsAllowSizing, columnsAllowSizing, Paint)
    LIST_SETTING(SortOnClickEnum, SortOnClick, sortOnClick, Nothing)
    LIST_SETTING(VARIANT_BOOL, EnsureOnSort, ensureOnSort, Nothing)

    // Scrolling
    // It doesn't tell of a missing place for the answer.
    STDMETHODIMP get_ScrollBars(ScrollBarsEnum* bars) override {
        // A null pointer ends the call with S_OK before Read sees it.
        return bars ? Read(bars, [&] { return Settings().scrollBars; }) : S_OK;
    }
    // Written out by hand because its getter differs from the one that a row makes. The value is
    // stored as it comes, without Accept.
    STDMETHODIMP put_ScrollBars(ScrollBarsEnum bars) override {
        return Change(Layout, [&] { Settings().scrollBars = bars; });
    }
    // The least value is -1 here, not 0: -7 is stored as -1, while -1, 0 and 40 stay as they are.
    LIST_NUMBER(ScrollWidth, scrollWidth, -1, Rows)
    LIST_NUMBER(ScrollHeight, scrollHeight, -1, Rows)
    LIST_SETTING(VARIANT_BOOL, ScrollBySingleLine, scrollBySingleLine, Rows)
    LIST_SETTING(VARIANT_BOOL, ContinueColumnScroll, continueColumnScroll, Nothing)

    PROPERTY(VARIANT_BOOL, Debug, m_isDebugging, SetDebugging(value != 0), Layout)

    // Marks of cells with a tooltip
    LIST_SETTING(VARIANT_BOOL, MarkTooltipCells, markTooltipCells, Paint)
    LIST_SETTING(long, MarkTooltipCellsImage, markTooltipCellsImage, Paint)
    LIST_SETTING(OLE_COLOR, TooltipCellsColor, tooltipCellsColor, Paint)

protected:
    // Protected, so that classes built on this one can run the check too. While Debug is off it
    // does nothing, so callers needn't look at the flag first.
    void TellWrongFormulas() {
        if (m_isDebugging) m_wrongFormulas.Tell(*this, View());
    }

private:
    // Any value but 0 picks the second icon. VARIANT_TRUE is -1, and used as an index itself it
    // would point before the array; the comparison makes it 1.
    template <size_t count>
    static long* IconOf(long (&icons)[count], VARIANT_BOOL isOn) {
        return &icons[isOn != 0];
    }
    // The cast makes a negative state a huge number, so that one comparison guards both ends. For
    // an array of three icons, states 0 to 2 pass, while -1 and 3 get the spare icon.
    template <size_t count>
    long* IconOf(long (&icons)[count], CheckStateEnum state) {
        if (static_cast<size_t>(state) < count) return &icons[state];
        // The caller may write through the pointer, so the spare is set back to 0 on each such
        // call. A value put for a state out of range is lost, and the next read of it gives 0.
        m_noIcon = 0;
        return &m_noIcon;
    }

    // The flag has to change before TellWrongFormulas, which reads it. Forget runs when debugging
    // was off until now, so switching it on starts afresh; setting it to true a second time keeps
    // what is remembered and tells again.
    void SetDebugging(bool isOn) {
        if (!std::exchange(m_isDebugging, isOn)) m_wrongFormulas.Forget();
        TellWrongFormulas();
    }

    long m_noIcon = 0;  // of a state that there isn't
    bool m_isDebugging = false;
    // It outlasts Debug being switched off; what it remembers is dropped by the next SetDebugging.
    CWrongFormulas m_wrongFormulas;
};

#undef LIST_SETTING
#undef LIST_NUMBER
#undef STATE_ICON
