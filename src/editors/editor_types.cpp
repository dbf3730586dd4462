/*
 * Maps each edit type in one constant table to the function that makes its editor, its own button
 * and the ways it is drawn while closed. The lookup gives a pointer into that table, which stays
 * valid for the whole run, or null for a type that isn't in it.
 */
#include "editors/editor_types.h"

#include <algorithm>
#include <iterator>

#include "editors/calculator/popup_calculator.h"
#include "editors/colour/color_field.h"
#include "editors/colour/popup_colours.h"
#include "editors/faces/progress_bar.h"
#include "editors/faces/samples.h"
#include "editors/font/popup_fonts.h"
#include "editors/mask/mask_field.h"
#include "editors/picture/popup_picture.h"
#include "editors/popup/drop_down_editor.h"
#include "editors/popup/popup_calendar.h"
#include "editors/popup/popup_list.h"
#include "editors/popup/popup_memo.h"
#include "editors/steps/slider_field.h"
#include "editors/text/date_field.h"
#include "editors/text/label_field.h"
#include "editors/text/pick_field.h"
#include "editors/text/text_field.h"
#include "editors/user_editor.h"

namespace {

// Gives every editor class a plain function of the same signature, which fits the table and can
// also be a template argument of MakeDropDown.
template <class Editor>
std::unique_ptr<ICellEditor> Make(IEditorHost& host) {
    return std::make_unique<Editor>(host);
}

// The short rows are filled by position, so they depend on the order of the members of EditorType:
// the link row has to write OwnButton::None for its colour to land in textColour. Rows that skip
// members name them instead. What a row leaves out keeps its default, so the progress bar has no
// make and can't be typed into.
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
    {CalculatorType, &MakeDropDown<&Make<CLabelField>, CPopupCalculator>, OwnButton::DropDown},
    {UserEditorType, &Make<CUserEditor>},
    {ButtonType, &Make<CTextField>, OwnButton::Push},
    {LinkEditType, &Make<CLinkField>, OwnButton::None, RGB(0, 0, 255)},
    {.type = ColorType,
     .make = &MakeDropDown<&Make<CColorField>, CPopupColorWindowList>,
     .button = OwnButton::DropDown,
     .drawBeside = &DrawColourSample,
     .hasSample = true},
    {.type = ColorListType,
     .make = &MakeDropDown<&Make<CLabelField>, CPopupWindowList>,
     .button = OwnButton::DropDown,
     .drawBeside = &DrawColourOfList,
     .hasSample = true},
    {.type = FontType,
     .make = &MakeDropDown<&Make<CMaskField>, CPopupFontFamilyListBox>,
     .button = OwnButton::DropDown,
     .drawBeside = &DrawFontSample,
     .hasSample = true},
    {.type = PictureType,
     .make = &MakeDropDown<&Make<CLabelField>, CPictureWindow>,
     .button = OwnButton::DropDown,
     .drawBeside = &DrawPictureSample,
     .hasSample = true},
    {.type = SliderType, .make = &Make<CSliderField>, .drawBeside = &DrawClosedSlider, .isGripAt = &IsOnClosedSlider},
    {.type = ProgressBarType, .drawValue = &DrawProgressBar},
};

}  // namespace

const EditorType* FindEditorType(EditTypeEnum type) {
    // The iterator of an array is a pointer, so a match can be returned as it is, but the end has
    // to become null.
    const auto found = std::ranges::find(Types, type, &EditorType::type);
    return found == std::end(Types) ? nullptr : found;
}
