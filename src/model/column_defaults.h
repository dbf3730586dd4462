// What the cells and the header of a column take unless they have a setting of their own, by DefColumnEnum.
#pragma once

#include <map>
#include <string>

#include "platform/com/variant.h"
#include "platform/com/variant_text.h"

class CColumnDefaults {
public:
    CColumnDefaults();

    const CVariant& Get(long property) const;  // empty when never set
    void Set(long property, CVariant value) { m_values[property] = std::move(value); }

    long GetLong(long property, long otherwise = 0) const { return VariantToLong(Get(property), otherwise); }
    bool GetBool(long property) const { return VariantToBool(Get(property)); }
    std::wstring GetText(long property) const { return VariantToText(Get(property)); }

private:
    std::map<long, CVariant> m_values;
};
