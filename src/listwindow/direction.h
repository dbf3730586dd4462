// Turns columns around for lists that read from right to left.
#pragma once

class CWindowListColumnInfo;
class CWindowListColumns;

// What isn't centred stands on the side where reading starts.
void TurnColumn(CWindowListColumnInfo& column, bool rightToLeft);
void TurnColumns(CWindowListColumns& columns, bool rightToLeft);  // and their order
