/*
 * Wraps one node of an XML document. The constructor copies its name and attributes, so later
 * queries search a list instead of the document; children are fetched when they are asked for, and
 * each becomes a reader of its own. Value finds an attribute's text and turns it into a number, a
 * flag or a date by the formats that the reader refers to.
 */
#include "exchange/documents/element_reader.h"

#include <algorithm>
#include <cmath>
#include <cwctype>

#include "platform/com/variant_text.h"

namespace documents {

namespace {

// The node itself, or the first one behind it that is an element.
ComPtr<IXMLDOMNode> ElementFrom(ComPtr<IXMLDOMNode> node) {
    while (node) {
        // Stays invalid if the call fails, so such a node is passed over. Behind the last sibling
        // the loop ends with null.
        DOMNodeType type = NODE_INVALID;
        node->get_nodeType(&type);
        if (type == NODE_ELEMENT) break;
        ComPtr<IXMLDOMNode> next;
        node->get_nextSibling(&next);
        node = std::move(next);
    }
    return node;
}

// Colours may come without a sign. Flags may be words, in the languages that the system knows.
CVariant NumberIn(const CVariant& text, const CFormats& formats) {
    constexpr double Least = -2147483648.0, Most = 4294967295.0;
    const std::wstring_view characters = ViewOf(text.Get().bstrVal);
    if (const auto number = formats.ReadNumber(characters)) {
        const bool isWhole = std::trunc(*number) == *number && *number >= Least && *number <= Most;
        // Goes through long long because a colour may exceed the range of long: 4294967295 becomes
        // -1, which has the same bits.
        return isWhole ? CVariant(static_cast<long>(static_cast<long long>(*number))) : CVariant(*number);
    }
    // The system takes numbers of this country for flags too.
    CVariant flag;
    const bool isWord = std::ranges::all_of(characters, [](wchar_t character) { return std::iswalpha(character); });
    if (isWord) VariantChangeType(flag.Out(), const_cast<VARIANT*>(&text.Get()), 0, VT_BOOL);
    return flag;
}

}  // namespace

// The formats are kept by reference, so they must outlive the reader. Load relies on this: it
// assigns the document's formats after collecting the elements, whose values are then read by the
// new ones. The node must not be null.
CElementReader::CElementReader(ComPtr<IXMLDOMNode> node, const CFormats& formats)
    : m_node(std::move(node)), m_formats(formats) {
    m_node->get_nodeName(m_name.Out());
    ComPtr<IXMLDOMNamedNodeMap> attributes;
    m_node->get_attributes(&attributes);
    ComPtr<IXMLDOMNode> attribute;
    while (attributes && attributes->nextNode(&attribute) == S_OK) {
        auto& [name, value] = m_attributes.emplace_back();
        attribute->get_nodeName(name.Out());
        attribute->get_nodeValue(value.Out());
        // Lets go of this attribute before nextNode puts the next one into the same pointer.
        attribute.Reset();
    }
}

ComPtr<IXMLDOMNode> CElementReader::FirstWithin() const {
    ComPtr<IXMLDOMNode> first;
    m_node->get_firstChild(&first);
    return ElementFrom(std::move(first));
}

ComPtr<IXMLDOMNode> CElementReader::NextTo(IXMLDOMNode& node) {
    ComPtr<IXMLDOMNode> next;
    node.get_nextSibling(&next);
    return ElementFrom(std::move(next));
}

// Hands out a value only if it is a text, so callers read bstrVal without asking for the type. The
// pointer leads into the reader's own list.
const CVariant* CElementReader::Find(std::wstring_view name) const {
    const auto found =
        std::ranges::find_if(m_attributes, [&](const auto& known) { return known.first.View() == name; });
    return found == m_attributes.end() || found->second.Type() != VT_BSTR ? nullptr : &found->second;
}

CVariant CElementReader::Text(std::wstring_view name) const {
    const CVariant* text = Find(name);
    return text ? *text : CVariant();
}

CVariant CElementReader::Value(std::wstring_view name, ValueKind kind) const {
    const CVariant* text = Find(name);
    if (!text) return {};
    const std::wstring_view characters = ViewOf(text->Get().bstrVal);
    switch (kind) {
        case ValueKind::Text:
            return *text;
        case ValueKind::Number:
            return NumberIn(*text, m_formats);
        case ValueKind::Numbers:
            // A comma makes it a list, which stays a text even where the comma is the decimal
            // sign: 1,2 isn't read as a number here.
            return characters.find(L',') == characters.npos ? NumberIn(*text, m_formats) : *text;
        case ValueKind::Date:
            break;
    }
    const auto date = m_formats.ReadDate(characters);
    return date ? CVariant::Date(*date) : CVariant();
}

// None for a missing attribute and for an unreadable one alike, as Value is empty in both cases.
std::optional<long> CElementReader::Integer(std::wstring_view name) const {
    const CVariant number = Value(name, ValueKind::Number);
    return number.IsEmpty() ? std::nullopt : std::optional(VariantToLong(number));
}

}  // namespace documents
