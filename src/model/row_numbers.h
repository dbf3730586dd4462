// The functions by which the format of a column numbers its rows, as in "1 index ``" or "1 rpos `.|A-Z|0-9`".
#pragma once

#include <string>
#include <string_view>

#include "expression/general_expression.h"

class CWindowListItem;

// The language of FormatColumn and FormatCell: that of all formats, with index, pos, opos, apos and their path forms
// rindex, rpos, ropos, rapos.
const EXPR::Language& CellFormatLanguage();

// Whether such a format may show something else when other rows come, go or move.
bool CountsRows(const EXPR::CGeneralExpression& format);

// The item whose cell is being formatted, for as long as the object lives.
class CFormattedItem {
public:
    explicit CFormattedItem(const CWindowListItem& item);
    ~CFormattedItem();
    CFormattedItem(const CFormattedItem&) = delete;
    CFormattedItem& operator=(const CFormattedItem&) = delete;

private:
    const CWindowListItem* m_before;
};

// Digits are listed in order, ranges as in "0-9A-F". A single one stands before the decimal number.
std::wstring FormatNumberWithDigits(long number, std::wstring_view digits);
