// How the cells of a database's field are edited.
#pragma once

#include "exchange/recordsets/database_object.h"

class CEditorSettings;

bool CountsByItself(CDatabaseObject& field, bool isAdo);
bool IsWritable(CDatabaseObject& field, bool isAdo);
// A field that can't be written gets no editor.
void ChooseEditor(CEditorSettings& editor, CDatabaseObject field, bool isAdo);
