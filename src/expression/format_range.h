// A set of spans between two values each, in practice of dates, and whether one of them holds a value.
#pragma once

#include <map>

namespace EXPR {

class CFormatRange {
public:
    void Add(double start, double end);  // spans with the same start become the longest of them
    bool HasRanges() const { return !m_ends.empty(); }
    // A span holds its start but not its end, to half a second.
    bool Contains(double value) const;

private:
    std::map<double, double> m_ends;  // by the start, exactly
};

}  // namespace EXPR
