// How the cells of a database's field are edited.
#pragma once

#include "exchange/recordsets/database_object.h"

class CEditorSettings;

// A field that can't be written gets no editor.
void ChooseEditor(CEditorSettings& editor, CDatabaseObject field, bool isAdo);
