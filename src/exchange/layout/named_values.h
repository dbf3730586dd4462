// Values by their names, as lines of text: "c0.width=64", "select="0-3 7"", "date=#12/31/2026 18:00:00#".
#pragma once

#include <windows.h>
#include <oaidl.h>

#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "platform/com/variant.h"

// A date as it is written, between two "#".
std::wstring WriteDate(DATE date);
DATE ReadDate(std::wstring_view text);  // now, where it names no date
// Dates and numbers with commas between them, the same in every country. An empty value leaves its place empty.
std::wstring WriteValues(const std::vector<CVariant>& values);
std::vector<CVariant> ReadValues(std::wstring_view text);

// Names are in lower case, and each has one value. Asked for a value of another kind, it has none.
class CNamedValues {
public:
    CNamedValues() = default;
    explicit CNamedValues(std::wstring_view text);  // what can't be read is 0 or empty
    std::wstring ToText() const;

    std::vector<std::wstring_view> Names() const;  // in their order

    std::optional<long> Number(std::wstring_view name) const;
    std::optional<DATE> Date(std::wstring_view name) const;
    std::optional<std::wstring> Text(std::wstring_view name) const;

    void Put(std::wstring name, long number) { m_values[std::move(name)] = static_cast<double>(number); }
    void PutDate(std::wstring name, DATE date) { m_values[std::move(name)] = Day{date}; }
    void Put(std::wstring name, std::wstring text) { m_values[std::move(name)] = std::move(text); }
    void PutUnlessEmpty(std::wstring name, const std::wstring& text) {
        if (!text.empty()) Put(std::move(name), text);
    }

private:
    struct Day {
        DATE date;
    };
    using Value = std::variant<double, Day, std::wstring>;
    static Value ReadValue(std::wstring_view text);
    template <class T>
    const T* Find(std::wstring_view name) const;

    std::map<std::wstring, Value, std::less<>> m_values;
};
