// A column that has a part in the list, such as the one that shows its tree. Hosts name it by a number, which is kept
// while there is no such column: a document or a database may bring it back.
#pragma once

#include "model/columns.h"

class CColumnRole {
public:
    explicit CColumnRole(const CWindowListColumns& columns) : m_columns(columns) {}

    operator long() const { return m_columns.IndexOrFirst(m_number); }
    void operator=(long number) {
        m_number = number;
        m_isAhead = number >= m_columns.GetCount();
    }
    long GetNumber() const { return m_number; }  // as it was set
    // For hosts, which may name a column before they add it, and store the number as they read it.
    long GetTold() const { return m_isAhead ? m_number : *this; }

    // The first column takes the place of one that goes.
    void ColumnRemoved(long index) { m_number = m_number == index ? 0 : m_number - (m_number > index); }

private:
    const CWindowListColumns& m_columns;
    long m_number = 0;
    bool m_isAhead = false;  // as it was set, there was no such column
};
