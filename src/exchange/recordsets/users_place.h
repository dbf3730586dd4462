// Where somebody works in the list: whatever becomes of the recordset, he stays there, or goes on in the same record.
#pragma once

#include <optional>
#include <vector>

#include "exchange/recordsets/recordset.h"
#include "model/handle_table.h"
#include "platform/flag_scope.h"

class CRecordRows;
class CWindowList;
class CWindowListItem;

class CUsersPlace {
public:
    explicit CUsersPlace(CWindowList& list) : m_list(list) {}

    // From the first key until programs have heard of the value that comes of it, no move of the recordset leads him
    // elsewhere.
    [[nodiscard]] CFlagScope BeginTelling() { return CFlagScope(m_isTelling); }
    bool IsBusy() const;

    void Follow(CWindowListItem* row);  // the recordset is led to its record; null for one without a row
    void Followed();                    // and the list is laid out, for which that takes messages from the queue
    bool ComeBack();                    // it has only been read through; false where that was no loop
    void Choose() { m_start.reset(); }  // he, or the program, has selected other rows

    // By its records: what he has typed is stored as he leaves, and he goes on there once they are read anew.
    struct Left {
        std::optional<RecordName> focus = {};
        long column = 0;
        bool takesTyping = false;
        std::vector<RecordName> selected = {};
    };
    Left Leave(CRecordRows& rows);
    bool Return(const Left& left, CRecordRows& rows);  // false where his record hasn't come again

private:
    struct Start {
        LONG turn;  // the message in which the recordset has been led from here; 0 while the list follows
        HITEM focus;
        std::vector<HITEM> selected = {};
    };
    void Select(const std::vector<HITEM>& rows, HITEM focus);

    CWindowList& m_list;
    bool m_isTelling = false;
    std::optional<Start> m_start;
};
