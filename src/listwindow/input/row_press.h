// What a click on a row does: it expands, checks or selects.
#pragma once

class CWindowListItems;
struct HeldKeys;
struct HitInfo;

void PressRow(CWindowListItems& items, const HitInfo& hit, HeldKeys keys);
