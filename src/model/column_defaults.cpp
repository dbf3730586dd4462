#include "model/column_defaults.h"

CColumnDefaults::CColumnDefaults() = default;

const CVariant& CColumnDefaults::Get(long property) const {
    static const CVariant never;
    const auto found = m_values.find(property);
    return found == m_values.end() ? never : found->second;
}
