// The cells of an item as the variables of a formula: %0 is the value in column 0, %C0 its text, %CS0 its check state,
// %CD0 its data.
#pragma once

#include "expression/variables.h"

class CWindowListItem;

class CRowVariables final : public EXPR::IVariables {
public:
    explicit CRowVariables(const CWindowListItem& item) : m_item(item) {}

    bool Read(long id, EXPR::CComVariantExpression& value) override;

private:
    const CWindowListItem& m_item;
};
