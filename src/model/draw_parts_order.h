// The order in which the cells of a column show their parts, from the left: check box, icon, icons, picture, caption.
#pragma once

#include <array>
#include <string>
#include <string_view>

class CCellDrawPartsOrder {
public:
    enum Part : long { Check, Icon, Icons, Picture, Caption };
    using Order = std::array<long, 5>;
    static constexpr Order Default = {Check, Icon, Icons, Picture, Caption};

    const Order& GetOrder() const { return m_order; }
    // Names as in "caption,check". Unknown names are passed over, parts that aren't named follow the others.
    void Parse(std::wstring_view names);
    std::wstring Format() const;

    // Turns the default order around, or the reversed one back; any other order stays.
    void SetReversed(bool reversed);

private:
    static constexpr Order Reversed = {Caption, Picture, Icons, Icon, Check};

    Order m_order = Default;
};
