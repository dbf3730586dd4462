// The cell that somebody gives a value to, found again after programs have heard of that and loaded the rows anew.
#pragma once

#include <memory>

#include "model/handle_table.h"
#include "platform/com/variant.h"

class CWindowList;
class CWindowListCell;
struct IEditedPlace;

class CEditedCell {
public:
    CEditedCell(CWindowList& list, CWindowListCell& cell);

    CWindowListCell* Find() const;            // null for one that has gone
    void Store(const CVariant& value) const;  // as the user's; without a cell only what that showed has it
    void PutBehind(const CVariant& value) const;

private:
    CWindowList* m_list;
    HCELL m_cell;
    std::shared_ptr<IEditedPlace> m_place;
};
