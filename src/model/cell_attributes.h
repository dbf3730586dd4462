// Everything a cell can carry beside its value. Most cells have none of it; the defaults are what they answer.
#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "expression/general_expression.h"
#include "model/row_numbers.h"
#include "platform/com/variant.h"
#include "platform/drawing/text_font_info.h"
#include "typelib/ovtrovel.h"

class CEditorSettings;

// A cell can show a property of one of the item's bars in place of its value.
struct BarValue {
    long property;  // ItemBarPropertyEnum
    CVariant key;   // of the bar
};

struct CellAttributes {
    bool hasCheckBox = false;
    bool hasRadioButton = false;
    bool hasButton = false;
    bool buttonAutoWidth = false;
    bool buttonPressed = false;
    bool enabled = true;
    bool singleLine = true;
    bool hyperLink = false;

    long merge = -1;  // the column whose cell covers this one
    long width = -1;  // of a piece of a split cell; below 0 it shares what is free
    long radioGroup = -1;
    long valueFormat = ovText;
    long editorVisible = ovEditorVisibleOnFocus;
    long vAlignment = ovMiddle;      // the middle follows the column
    std::optional<long> hAlignment;  // follows the column when not set

    std::wstring toolTip = L"...";  // "..." shows the caption when it is cut
    CVariant data;
    TextFontInfo textFont;
    long image = 0;   // from 1; 0 is none
    CVariant images;  // the numbers of several images, as in "1,2"
    CVariant picture;
    long pictureWidth = -1;  // the picture's own below 1, as the height
    long pictureHeight = -1;

    EXPR::CGeneralExpression formatCell{{}, CellFormatLanguage()};
    std::optional<std::wstring> formatLevel;
    std::optional<BarValue> barValue;
    std::shared_ptr<CEditorSettings> editor;
};

// The numbers of the images in their order; what isn't a number counts as 0.
std::vector<long> ImageNumbers(const VARIANT& images);
