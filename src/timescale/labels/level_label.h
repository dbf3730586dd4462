// The label of a level as its host writes it: "<%d%><|><%dddd%> <%d%><||>2<||>4096" shows what fits into two days.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "typelib/ovtrovel.h"

class CCalendar;
struct IHTMLCaptionHost;

struct LevelLabel {
    std::vector<std::wstring> alternatives;  // captions with dates, as written; never none
    std::optional<long> count;
    std::optional<UnitEnum> unit;
};

LevelLabel ReadLevelLabel(std::wstring_view text);
std::wstring JoinAlternatives(const std::vector<std::wstring>& alternatives);  // in one label

// The alternatives of a label by their widths, measured once with a date whose names are long.
class CLabelWidths {
public:
    CLabelWidths() = default;
    CLabelWidths(const std::vector<std::wstring>& alternatives, HDC dc, const CCalendar& calendar,
                 IHTMLCaptionHost* host);

    // The widest one that a unit of this width has room for, or the narrowest.
    std::wstring_view Fitting(int width) const;

private:
    struct Alternative {
        int width;
        std::wstring text;
    };
    std::vector<Alternative> m_alternatives;  // from the narrowest
};
