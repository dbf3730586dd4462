// How the columns of a list share its width, where they always fill it (ColumnAutoResize).
#pragma once

#include <map>

class CWindowListColumns;

// They share by the widths that the host and the user gave them, however narrow the list has been since.
class CColumnShares {
public:
    // The width of each column, by its index, when all together have this one.
    std::map<long, long> Share(const CWindowListColumns& columns, long width) const;
    void Fit(CWindowListColumns& columns, long width);

private:
    struct GivenWidth {
        long own, fitted;
    };
    using GivenWidths = std::map<long, GivenWidth>;

    // Of those that share, shown or hidden: they begin anew when one has come or gone, or has another width.
    GivenWidths FindGiven(const CWindowListColumns& columns) const;

    GivenWidths m_given;
};
