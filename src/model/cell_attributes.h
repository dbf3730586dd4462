// Everything a cell can carry beside its value. Most cells have none of it; the defaults are what they answer.
#pragma once

#include <string>
#include <vector>

#include "platform/com/variant.h"

struct CellAttributes {
    bool hasCheckBox = false;
    bool hasRadioButton = false;
    bool hasButton = false;
    bool buttonAutoWidth = false;
    bool buttonPressed = false;
    bool enabled = true;
    bool singleLine = true;
    bool hyperLink = false;

    long editorVisible = -1;  // EditorVisibleEnum
    long valueFormat = 0;     // ValueFormatEnum
    long merge = -1;          // the column whose cell covers this one
    long width = -1;          // of an inner cell; below 0 it shares what is free
    long radioGroup = -1;
    long vAlignment = 1;      // VAlignmentEnum; the middle follows the column
    long hAlignment = -1;     // AlignmentEnum; below 0 follows the column

    std::wstring toolTip = L"...";  // "..." shows the caption when it is cut
    CVariant data;
    long image = 0;  // from 1; 0 is none
    CVariant images;
    CVariant picture;
    long pictureWidth = -1;
    long pictureHeight = -1;
};
