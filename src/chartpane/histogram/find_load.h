// Looks up the loads that hosts ask for.
#pragma once

#include <windows.h>
#include <oaidl.h>

struct Loads;

// Of a date, or the "max" or "min" of all dates; -1 where nothing is counted. Types and groups are lists with commas,
// and a missing one names all: of several types it is the greatest load.
double FindLoad(const Loads& loads, const VARIANT& date, const VARIANT& types, const VARIANT& groups);

// At a point of the area where the loads are shown; 0 beside them.
double FindLoadAt(const Loads& loads, const RECT& area, POINT point);
