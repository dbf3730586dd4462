// Asks the host whether the values that the user gives to cells may stay: each at once, or those of a row together as
// the focus leaves it.
#pragma once

#include <memory>
#include <vector>

#include "editors/edited_cell.h"
#include "typelib/ovtrovel.h"

class CBarPlaces;
class CWindowList;
class CWindowListItem;

class CValueCheck {
public:
    explicit CValueCheck(CWindowList& list);
    ~CValueCheck();

    ValidateValueType kind = ovNoValidate;  // CauseValidateValue

    // False also where the row that was changed before is refused: the focus needn't have left it.
    bool Accepts(const CEditedCell& edited, const CVariant& value);
    bool HasLeftRow() const;  // whose values the host wasn't asked for yet
    void CheckRow();          // a refused value takes the focus back to its row, or goes where nobody can correct it
    void PutBack();           // what was changed and isn't accepted

private:
    struct Changed {
        CEditedCell cell;
        CVariant before;
    };

    CWindowListItem* FindRow() const;  // null where it has gone, or nothing was changed
    bool MayCorrect(const CWindowListCell& cell) const;
    void Remember(const CEditedCell& edited);
    void Forget();

    CWindowList& m_list;
    std::vector<Changed> m_changed;        // the cells of one row
    std::unique_ptr<CBarPlaces> m_places;  // of the bars that these show
};
