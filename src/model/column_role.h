// A column that has a part in the list, such as the one that shows its tree. Hosts name it by a number, which is kept
// while there is no such column: a document or a database may bring it back.
#pragma once

#include "model/columns.h"

class CColumnRole {
public:
    explicit CColumnRole(const CWindowListColumns& columns) : m_columns(columns) {}

    operator long() const { return m_columns.IndexOrFirst(m_number); }
    void operator=(long number) { m_number = number; }
    long GetNumber() const { return m_number; }  // as it was set

    // The first column takes the place of one that goes.
    void ColumnRemoved(long index) { m_number = m_number == index ? 0 : m_number - (m_number > index); }

private:
    const CWindowListColumns& m_columns;
    long m_number = 0;
};
