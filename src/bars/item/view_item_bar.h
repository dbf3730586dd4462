// The values that a bar was given, or that a type gives to its bars: captions, colours, what users may do with it.
#pragma once

#include <string>
#include <utility>
#include <vector>

#include "platform/com/variant.h"
#include "typelib/ovtrovel.h"

// Properties are those of ItemBarPropertyEnum. There are many bars and each has few values, so only these are kept.
class CViewItemBar {
public:
    // Others are computed and never kept.
    static bool IsStored(long property) { return property >= ovBarName && property <= ovBarBackgroundExtInflate; }

    const CVariant& Get(long property) const;  // the default where no value was given
    bool Has(long property) const;
    // As it is; one that isn't stored changes nothing. Both give back what was there: as an object of the host ends it
    // may remove the bar, so whoever still needs the bar keeps it until he is done.
    CVariant PutValue(long property, const VARIANT& value);
    CVariant Remove(long property);  // back to the default

    // As they are used. What has no such form counts as the default.
    long GetLong(long property) const;
    bool GetBool(long property) const;
    double GetNumber(long property) const;
    std::wstring GetText(long property) const;

    bool HasValues() const { return !m_given.empty(); }
    const std::vector<std::pair<long, CVariant>>& Given() const { return m_given; }  // in the order of the properties
    void CopyFrom(const CViewItemBar* other) {
        if (other) m_given = other->m_given;
    }
    void Reset() { m_given.clear(); }

private:
    std::vector<std::pair<long, CVariant>> m_given;
};
