// The image of the entry that a cell's value stands for: it stands before the text, whether the editor is open or not.
#pragma once

#include <windows.h>

#include <oaidl.h>

class CEditorSettings;
class CIconList;

long FindEntryImage(const CEditorSettings& settings, const VARIANT& value);  // from 1; 0 is none
// Cuts its place from the room, at the right for texts that stand there, and draws it if there is a context.
void DrawEntryImage(HDC dc, const CIconList& icons, long image, bool isAtRight, RECT& room);
