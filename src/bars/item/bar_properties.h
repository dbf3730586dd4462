// The properties of a bar, those of ItemBarPropertyEnum: how each is read and written, and what it is without a value.
#pragma once

#include "platform/com/variant.h"

class CItemBar;

// What a property tells of the time of the bar.
enum class BarTime { Nothing, Start, End, LastDay, Length, WorkingTime, Other };

struct BarProperty {
    long id;
    CVariant (*read)(CItemBar& bar, long property);
    void (*write)(CItemBar& bar, long property, const VARIANT& value);  // null: hosts only read it
    CVariant standard = {};                                             // of a stored one
    BarTime time = BarTime::Nothing;
};

// Null for a number that is no property.
const BarProperty* FindBarProperty(long property);
const CVariant& DefaultOfBarProperty(long property);
BarTime TimeToldBy(long property);

// How much is done, from 0 to 1, of a bar that the host knows nothing of yet: else it hears that the bar was resized.
void PutPercent(CItemBar& bar, double percent);
