// The state of a view as the text that hosts store: `Layout` of the control.
#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "exchange/layout/view_state.h"

std::wstring WriteState(const ViewState& state);
// Packed as it is written, or by hand: "HScroll=10;Select="0-3"". What can't be read is passed over; nothing for a text
// that says nothing.
std::optional<ViewState> ReadState(std::wstring_view text);
