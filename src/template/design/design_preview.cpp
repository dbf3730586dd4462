/*
 * Makes the control that the designer shows, fills it with a small sample project and dresses it
 * in the design. Open has to succeed before Target or PartAt is used, for both follow m_target
 * without a check. That pointer holds no reference of its own: it is good for as long as m_control
 * keeps the control.
 */
#include "template/design/design_preview.h"

#include "platform/com/bstr.h"

namespace {

// Something of each part that has colours.
constexpr const wchar_t* SampleContent =
    LR"(
BeginUpdate()
Appearance = 0
DefaultItemHeight = 20
ColumnAutoResize = False
CountLockedColumns = 1
SingleSort = False
SortBarVisible = True
FilterBarPromptVisible = True
ScrollBars = 15
Columns
{
    Add(`Task`) { Width = 130; Def(0) = True; DisplayFilterButton = True }
    Add(`Owner`) { Width = 80; SortOrder = 1 }
    Add(`Days`) { Width = 50; Alignment = 2 }
}
Chart
{
    PaneWidth(True) = 330
    FirstVisibleDate = #1/4/2027#
    OverviewVisible = True
}
Items
{
    Dim phase, task
    phase = AddItem([`House`, `Builders`, 21])
    AddBar(phase, `Summary`, #1/5/2027#, #1/26/2027#, `a`)
    task = InsertItem(phase, 0, [`Foundation`, `Anna`, 6])
    AddBar(task, `Task`, #1/5/2027#, #1/11/2027#, `a`)
    CellState(task, 0) = 1
    SelectItem(task) = True
    task = InsertItem(phase, 0, [`Walls`, `Ben`, 9])
    AddBar(task, `Task`, #1/11/2027#, #1/20/2027#, `a`)
    task = InsertItem(phase, 0, [`Roof`, `Cora`, 6])
    AddBar(task, `Task`, #1/20/2027#, #1/26/2027#, `a`)
    ExpandItem(phase) = True
    phase = AddItem([`Garden`, `Dan`, 5])
    AddBar(phase, `Task`, #1/22/2027#, #1/27/2027#, `a`)
    task = InsertItem(phase, 0, [`Trees`, `Dan`, 2])
    task = AddItem([`Moving in`, `Everybody`, 1])
    AddBar(task, `Milestone`, #1/28/2027#, #1/28/2027#, `a`)
}
EndUpdate()
)";

}  // namespace

bool CDesignPreview::Open(HWND designer, IUnknown* edited, const std::wstring& design) {
    // Disabled, so that the designer gets the mouse; the control in it looks enabled.
    ITrovel* const control = m_control.Open(designer, {}, edited, WS_VISIBLE | WS_DISABLED);
    ComPtr<IVisualDesignerTarget> target;
    // A control without the designer's interface is refused before anything is put into it.
    if (!control || FAILED(control->QueryInterface(IID_PPV_ARGS(&target)))) return false;
    control->put_Template(CBstr(SampleContent).Get());
    m_target = target->GetTarget();
    // This reports nothing back: with a text that can't be read the sample keeps its usual looks,
    // and Open still succeeds.
    m_target->PutDesign(design);
    return true;
}

void CDesignPreview::Repaint() {
    // RDW_UPDATENOW paints before the call returns, so the caller goes on with the new look on the
    // screen. Without RDW_ALLCHILDREN the child windows, such as the scroll bars, could keep the
    // old one.
    RedrawWindow(GetWindow(), nullptr, nullptr, RDW_INVALIDATE | RDW_ALLCHILDREN | RDW_UPDATENOW);
}
