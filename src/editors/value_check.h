// Asks the host whether the values that the user gives to cells may stay: each at once, or those of a row together as
// the focus leaves it.
#pragma once

#include <memory>
#include <utility>
#include <vector>

#include "model/handle_table.h"
#include "platform/com/variant.h"
#include "typelib/ovtrovel.h"

class CBarPlaces;
class CWindowList;
class CWindowListCell;

class CValueCheck {
public:
    explicit CValueCheck(CWindowList& list);
    ~CValueCheck();

    ValidateValueType kind = ovNoValidate;  // CauseValidateValue

    // False also where the row that was changed before is refused: the focus needn't have left it.
    bool Accepts(CWindowListCell& cell, const CVariant& value);
    bool HasLeftRow() const;  // whose values the host wasn't asked for yet
    void CheckRow();          // a refused value takes the focus back to its row, or goes where nobody can correct it
    void PutBack();           // what was changed and isn't accepted

private:
    bool MayCorrect(const CWindowListCell& cell) const;
    void Remember(CWindowListCell& cell);
    void Forget();

    CWindowList& m_list;
    HITEM m_item = 0;
    std::vector<std::pair<HCELL, CVariant>> m_before;  // the values of its cells that were changed
    std::unique_ptr<CBarPlaces> m_places;              // of the bars that these show
};
