// The events of the control: what each is numbered, and what it passes. A reference is a value that the host may
// change.
#pragma once

#include <windows.h>
#include <oaidl.h>

#include <string_view>

#include "model/handle_table.h"
#include "typelib/ovtrovel.h"

// The parameter types hold no data. Raise takes them from the event and converts its values to
// them, and each type selects the CEventArgument that builds the VARIANT, so changing a type here
// changes what sinks receive.
template <class... Parameters>
struct Event {
    // Sinks are invoked with this number, and CEventParams looks up the name of the event by it,
    // so it has to agree with the type library.
    DISPID id;
};

namespace event {

using Text = std::wstring_view;

// Precedes each of the others and tells its number; only CEventSource raises it.
inline constexpr DISPID Any = 0x8FFF;

// The negative numbers are the standard ones of automation for keyboard and mouse events. The key
// is a short&, so a handler can replace it; the shift state is a copy.
inline constexpr Event<short&, short> KeyDown{-602};
inline constexpr Event<short&, short> KeyUp{-604};
inline constexpr Event<short&> KeyPress{-603};
inline constexpr Event<> Click{-600};
inline constexpr Event<short, short, long, long> MouseMove{-606};
inline constexpr Event<short, short, long, long> MouseDown{-605};
inline constexpr Event<short, short, long, long> MouseUp{-607};
inline constexpr Event<short, long, long> DblClick{-601};
// From here on the numbers are the control's own. They are not consecutive, and hosts bind to
// them, so an event keeps its number wherever its line stands.
inline constexpr Event<HITEM> AddItem{1};
inline constexpr Event<HITEM> RemoveItem{2};
inline constexpr Event<IDispatch*> ColumnClick{3};
inline constexpr Event<HITEM, long> CellImageClick{4};
inline constexpr Event<HITEM, long> CellStateChanged{5};
inline constexpr Event<> SelectionChanged{6};
inline constexpr Event<IDispatch*> AddColumn{7};
inline constexpr Event<IDispatch*> RemoveColumn{8};
// The bool tells the direction: true for the horizontal scroll bar.
inline constexpr Event<bool, long> OversizeChanged{9};
inline constexpr Event<bool, long> OffsetChanged{10};
inline constexpr Event<> RClick{11};
// A VARIANT& goes out as VT_BYREF | VT_VARIANT, so a handler may put a value of another type in
// its place.
inline constexpr Event<HITEM, long, VARIANT&> FormatColumn{15};
// The answer is a VARIANT and not a bool&, so that it can take any type; OnBeforeExpandItem
// converts it.
inline constexpr Event<HITEM, VARIANT&> BeforeExpandItem{16};
inline constexpr Event<HITEM> AfterExpandItem{17};
inline constexpr Event<HITEM, IDispatch*> ItemOleEvent{18};
inline constexpr Event<> LayoutChanged{19};
inline constexpr Event<HITEM, long> HyperLinkClick{20};
inline constexpr Event<> FilterChange{21};
// A handler can change the bool and the first two numbers, which are visibility and position; the
// last two, the size, are copies.
inline constexpr Event<HITEM, long, bool&, long&, long&, long, long> ToolTip{22};
inline constexpr Event<> FilterChanging{24};
inline constexpr Event<HITEM> AddGroupItem{31};
inline constexpr Event<> DateChange{50};
// An enumeration reaches the sink as a long.
inline constexpr Event<BarOperationEnum> ChartStartChanging{51};
inline constexpr Event<BarOperationEnum> ChartEndChanging{52};
// DATE is a typedef of double, so any parameter declared as double would go out as a date too.
inline constexpr Event<DATE> InsideZoom{53};
// The four long& and the bool& can be changed here, while AfterDrawPart passes only copies.
inline constexpr Event<DrawPartEnum, long, long&, long&, long&, long&, bool&> BeforeDrawPart{54};
inline constexpr Event<DrawPartEnum, long, long, long, long, long> AfterDrawPart{55};
inline constexpr Event<> Sort{100};
inline constexpr Event<HITEM, long, bool&> Edit{101};
// A const VARIANT& is passed as a value, unlike the VARIANT& of Change, which writes through to
// the caller's variable.
inline constexpr Event<HITEM, long, const VARIANT&> ButtonClick{102};
inline constexpr Event<HITEM, long, VARIANT&> Change{103};
inline constexpr Event<long, Text> Error{104};
inline constexpr Event<HITEM, long, const VARIANT&, bool&> ValidateValue{105};
inline constexpr Event<IDispatch*, HITEM, long> UserEditorOpen{106};
inline constexpr Event<IDispatch*, HITEM, long> UserEditorClose{107};
inline constexpr Event<IDispatch*, IDispatch*, bool&, HITEM, long> UserEditorOleEvent{108};
inline constexpr Event<> FocusChanged{109};
inline constexpr Event<> EditOpen{110};
inline constexpr Event<> EditClose{111};
inline constexpr Event<HITEM, const VARIANT&> BarResize{120};
inline constexpr Event<HITEM, DATE, DATE> CreateBar{121};
inline constexpr Event<Text> AddLink{122};
inline constexpr Event<> ChartSelectionChanged{123};
inline constexpr Event<DATE> DateTimeChanged{124};
inline constexpr Event<HITEM, const VARIANT&, HITEM, bool&> BarParentChange{125};
inline constexpr Event<> OverviewZoom{126};
inline constexpr Event<long, long, long, long> HistogramBoundsChanged{127};
inline constexpr Event<HITEM, const VARIANT&, HITEM, const VARIANT&, VARIANT&, bool&> AllowLink{128};
inline constexpr Event<HITEM, const VARIANT&> BarResizing{129};
inline constexpr Event<HITEM, HITEM, HITEM, HITEM, bool&> AllowAutoDrag{130};
inline constexpr Event<ScrollBarEnum, ScrollPartEnum> ScrollButtonClick{200};
inline constexpr Event<Text, Text> AnchorClick{450};
// The long& is the one argument that a handler can change; the same holds for OLEDragDrop and
// OLEStartDrag.
inline constexpr Event<IDispatch*, long&, short, short, long, long, short> OLEDragOver{1000};
inline constexpr Event<IDispatch*, long&, short, short, long, long> OLEDragDrop{1001};
inline constexpr Event<IDispatch*, long&> OLEStartDrag{1002};
inline constexpr Event<long> OLECompleteDrag{1003};
inline constexpr Event<long, bool&> OLEGiveFeedback{1004};

}  // namespace event
