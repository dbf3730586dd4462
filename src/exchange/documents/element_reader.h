// An element of a document that is read: its attributes, as texts and as what they mean by the document's formats.
#pragma once

#include <msxml.h>

#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "exchange/documents/formats.h"
#include "platform/com/bstr.h"
#include "platform/com/com_ptr.h"
#include "platform/com/variant.h"

namespace documents {

enum class ValueKind {
    Text,
    Number,
    Date,
    Numbers,  // a number, or several whole ones with commas between them in every country
};
using enum ValueKind;

class CElementReader {
public:
    CElementReader(ComPtr<IXMLDOMNode> node, const CFormats& formats);

    std::wstring_view Name() const { return m_name.View(); }
    const CFormats& Formats() const { return m_formats; }

    // All are empty for a missing attribute, and for a text that is none of that kind.
    bool Has(std::wstring_view name) const { return Find(name); }
    bool HasOthersThan(std::wstring_view name) const { return m_attributes.size() > (Has(name) ? 1u : 0u); }
    CVariant Text(std::wstring_view name) const;
    CVariant Value(std::wstring_view name, ValueKind kind) const;
    std::optional<long> Integer(std::wstring_view name) const;

    // The elements within, not what stands between them.
    template <class Action>
    void ForEach(Action action) const {
        for (ComPtr<IXMLDOMNode> child = FirstWithin(); child; child = NextTo(*child.Get())) {
            action(CElementReader(child, m_formats));
        }
    }
    template <class Action>
    void ForEach(std::wstring_view name, Action action) const {
        ForEach([&](const CElementReader& child) {
            if (child.Name() == name) action(child);
        });
    }
    bool HasElements() const { return FirstWithin(); }

private:
    const CVariant* Find(std::wstring_view name) const;
    ComPtr<IXMLDOMNode> FirstWithin() const;
    static ComPtr<IXMLDOMNode> NextTo(IXMLDOMNode& node);

    ComPtr<IXMLDOMNode> m_node;
    const CFormats& m_formats;
    CBstr m_name;
    std::vector<std::pair<CBstr, CVariant>> m_attributes;
};

}  // namespace documents
