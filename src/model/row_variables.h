// The cells of an item as the variables of a formula: %0 is the value in column 0, %C0 its text, %CS0 its check state,
// %CD0 its data.
#pragma once

#include "expression/variables.h"
#include "model/cell_caption.h"

class CWindowListItem;

class CRowVariables final : public EXPR::IVariables {
public:
    explicit CRowVariables(const CWindowListItem& item);
    ~CRowVariables();
    CRowVariables(const CRowVariables&) = delete;
    CRowVariables& operator=(const CRowVariables&) = delete;

    bool Read(long id, EXPR::CComVariantExpression& value) override;
    EXPR::CBudget* SharedBudget() override { return m_reading.budget; }

private:
    const CWindowListItem& m_item;
    CaptionWork::Reading& m_reading;
    EXPR::CBudget m_own;
};
