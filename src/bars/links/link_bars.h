// A link from one bar to another: an arrow for those who read the plan, an order for those who schedule it.
#pragma once

#include <array>
#include <string>

#include "platform/com/variant.h"
#include "typelib/ovtrovel.h"

class CItemBar;
class CLinksBars;

// Which end of the first bar leads which end of the second, as the scheduler names it.
enum class LinkKind { StartToFinish = 1, FinishToStart = 2, FinishToFinish = 4, StartToStart = 8 };

// A pointer to a link holds until the next event, as one to a bar does.
class CLinkBars {
public:
    static constexpr long PropertyCount = ovLinkPDMDelay + 1;  // those that are stored, from 0 on
    using Values = std::array<CVariant, PropertyCount>;

    // CLinksBars makes and removes links.
    CLinkBars(const VARIANT& key, unsigned number);
    CLinkBars(const CLinkBars&) = delete;
    CLinkBars& operator=(const CLinkBars&) = delete;

    bool IsRemoved() const { return !m_isKept; }
    unsigned GetNumber() const { return m_number; }  // no other link of the process has it
    const std::wstring& GetKey() const { return m_key; }
    const CVariant& GetKeyValue() const { return m_keyValue; }  // as the host gave it

    // Null for a bar that isn't there: such a link is neither drawn nor scheduled.
    CItemBar* GetStartBar() const { return m_startBar; }
    CItemBar* GetEndBar() const { return m_endBar; }
    bool HasBars() const { return m_startBar && m_endBar; }
    CItemBar* GetOther(const CItemBar& bar) const { return m_startBar == &bar ? m_endBar : m_startBar; }

    // Any of LinkPropertyEnum that is stored, as the host gave it.
    const CVariant& Get(long property) const { return m_values[property]; }
    const Values& GetAll() const { return m_values; }
    long GetLong(long property) const;  // 0 for what is no number
    bool IsVisible() const;
    bool ShowsDirection() const;

    LinkKind GetKind() const;
    // In days; negative ones let the bars overlap.
    double GetDelay() const;
    double GetWorkingDelay() const;

private:
    friend class CLinksBars;

    unsigned m_number;
    std::wstring m_key;
    CVariant m_keyValue;
    Values m_values;
    CItemBar* m_startBar = nullptr;
    CItemBar* m_endBar = nullptr;
    bool m_isKept = false;
};
