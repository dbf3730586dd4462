// Calls a member of an automation object straight through its interface when its arguments are plain: most calls of
// scripts are, and the type library takes ten times as long for them.
#pragma once

#include <optional>

#include "platform/com/member_table.h"

// The member's own code; nothing, and nothing has been called, when the type library has to sort out the arguments.
// `result` may be null.
std::optional<HRESULT> CallDirectly(const AutomationMember& member, void* object, const DISPPARAMS& arguments,
                                    VARIANT* result);

// What the type library answers for a member that fails: its code and its text go into `exception`, which may be null.
HRESULT ReportFailure(HRESULT code, EXCEPINFO* exception);
