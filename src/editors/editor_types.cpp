#include "editors/editor_types.h"

#include <algorithm>
#include <iterator>

#include "editors/faces/progress_bar.h"
#include "editors/mask/mask_field.h"
#include "editors/popup/drop_down_editor.h"
#include "editors/popup/popup_calendar.h"
#include "editors/popup/popup_list.h"
#include "editors/popup/popup_memo.h"
#include "editors/steps/slider_field.h"
#include "editors/text/date_field.h"
#include "editors/text/label_field.h"
#include "editors/text/pick_field.h"
#include "editors/text/text_field.h"

namespace {

template <class Editor>
std::unique_ptr<ICellEditor> Make(IEditorHost& host) {
    return std::make_unique<Editor>(host);
}

constexpr EditorType Types[] = {
    {EditType, &Make<CTextField>},
    {MemoType, &Make<CMemoField>},
    {DropDownType, &MakeDropDown<&Make<CMaskField>, CPopupWindowList>, OwnButton::DropDown},
    {DropDownListType, &MakeDropDown<&Make<CLabelField>, CPopupWindowList>, OwnButton::DropDown},
    {CheckListType, &MakeDropDown<&Make<CLabelField>, CPopupCheckList>, OwnButton::DropDown},
    {PickEditType, &MakeDropDown<&Make<CPickField>, CPopupWindowList>, OwnButton::DropDown},
    {MemoDropDownType, &MakeDropDown<&Make<CLabelField>, CPopupMemo>, OwnButton::DropDown},
    {SpinType, &Make<CSpinField>},
    {DateType, &MakeDropDown<&Make<CDateField>, CPopupCalendar>, OwnButton::DropDown},
    {MaskType, &Make<CMaskField>},
    {CalculatorType, &Make<CTextField>},
    {ButtonType, &Make<CTextField>, OwnButton::Push},
    {LinkEditType, &Make<CLinkField>, OwnButton::None, RGB(0, 0, 255)},
    {.type = SliderType, .make = &Make<CSliderField>, .drawBeside = &DrawClosedSlider, .isGripAt = &IsOnClosedSlider},
    {.type = ProgressBarType, .drawValue = &DrawProgressBar},
};

}  // namespace

const EditorType* FindEditorType(EditTypeEnum type) {
    const auto found = std::ranges::find(Types, type, &EditorType::type);
    return found == std::end(Types) ? nullptr : found;
}
