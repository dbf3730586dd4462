#include "template/object_template.h"

#include <optional>

#include "platform/bytes/text_origin.h"
#include "platform/com/bstr.h"
#include "platform/com/member_call.h"
#include "platform/com/safe_array.h"
#include "platform/com/variant_text.h"
#include "platform/drawing/picture.h"
#include "platform/text_case.h"
#include "template/literal.h"

namespace {

constexpr int MaxDepth = 50;  // of lists and arguments within each other

IDispatch* ObjectIn(const CVariant& value) { return value.Type() == VT_DISPATCH ? value.Get().pdispVal : nullptr; }

class CCounter {
public:
    explicit CCounter(int& counter) : m_counter(counter) { m_counter++; }
    ~CCounter() { m_counter--; }

private:
    int& m_counter;
};

}  // namespace

void CObjectTemplate::Run(IDispatch* object, const std::vector<TemplateStatement>& statements) {
    m_object = m_last = object;
    for (const TemplateStatement& statement : statements) {
        if (!statement.text.empty()) {
            m_last = m_object;
            RunStatement(statement.text);
        }
        if (statement.block.empty()) continue;
        if (m_last) CObjectTemplate(this).Run(m_last.Get(), statement.block);
        m_last = m_object;
    }
}

void CObjectTemplate::RunStatement(std::wstring_view text) {
    if (const auto names = DeclaredNames(text)) {
        for (std::wstring_view name : *names) {
            SetVariable(name, CVariant());
            m_variables.Declare(name);
        }
        return;
    }
    ComPtr<IDispatch> object = m_object;
    const std::wstring_view whole = text;
    while (const auto path = CutPath(text)) {
        if (!Read(path->left, object.Get())) return;
        object = m_last;
        text = path->right;
    }
    const auto [name, value] = SplitAssignment(text);
    if (value.empty()) {
        Read(name, object.Get());
    } else if (text == whole && IsVariable(name)) {
        CVariant assigned = Evaluate(value, object.Get());
        SetVariable(name, assigned);
        Produce(std::move(assigned));
    } else {
        Put(name, value, object.Get());
    }
}

bool CObjectTemplate::Read(std::wstring_view text, IDispatch* object) {
    CVariant value;
    const Answer answer = Ask(text, object, value);
    if (answer == Answer::Given) {
        Produce(std::move(value));
    } else if (answer == Answer::Unknown && IsVariable(text)) {
        ProduceObject(GetVariable(text));
    } else if (answer == Answer::Unknown && !AddTo(object, text)) {
        Produce(Evaluate(text, object));
    }
    return answer != Answer::Refused;
}

void CObjectTemplate::Put(std::wstring_view name, std::wstring_view text, IDispatch* object) {
    const CallParts call = SplitCall(name);
    const auto member = CMember::Find(object, call.name);
    if (!member) return;
    CVariant value = Evaluate(text, object);
    if (SUCCEEDED(member->Put(EvaluateAll(call.arguments, object), value))) Produce(std::move(value));
}

// A text that names nothing is a new element of a collection. False when the object is none.
bool CObjectTemplate::AddTo(IDispatch* collection, std::wstring_view text) {
    const auto add = CMember::Find(collection, L"Add");
    const auto enumerate = add ? CMember::Find(collection, L"_NewEnum") : std::nullopt;
    CVariant added;
    if (!enumerate || FAILED(enumerate->Call({}, added))) return false;

    const std::vector<CVariant> arguments = EvaluateAll(SplitArguments(text), collection);
    for (size_t count = arguments.size() + 1; count-- > 0;) {
        const HRESULT result = add->Call(std::span(arguments).first(count), added);
        if (SUCCEEDED(result)) ProduceObject(added);
        if (SUCCEEDED(result) || result == DISP_E_EXCEPTION) break;  // it takes fewer only where it didn't run
    }
    return true;
}

void CObjectTemplate::Produce(CVariant value) {
    ProduceObject(value);
    m_result = std::move(value);
}

void CObjectTemplate::ProduceObject(const CVariant& value) {
    if (value.Type() == VT_DISPATCH) m_last = ObjectIn(value);
}

CVariant CObjectTemplate::Evaluate(std::wstring_view text, IDispatch* object) {
    if (m_depth >= MaxDepth) return CVariant(0L);
    const CCounter counter(m_depth);
    if (IsVariable(text)) return GetVariable(text);
    if (const auto value = ReadLiteral(text)) return *value;
    if (const auto picture = LoadPicture(text)) return CVariant(picture.Get());
    if (const auto bytes = ReadBytes(text)) return *bytes;
    if (const auto list = Between(L"[", text, L"]")) return EvaluateList(*list, object);
    return EvaluatePath(text, object);
}

CVariant CObjectTemplate::EvaluateList(std::wstring_view text, IDispatch* object) {
    std::vector<CVariant> values = EvaluateAll(SplitArguments(text), object);
    CVariant list = MakeArray(VT_VARIANT, {static_cast<ULONG>(values.size())});
    const CArrayData data(ArrayOf(list));
    for (size_t i = 0; i < values.size(); i++) data.As<VARIANT>()[i] = values[i].Detach();
    return list;
}

CVariant CObjectTemplate::EvaluatePath(std::wstring_view text, IDispatch* start) {
    ComPtr<IDispatch> object = start;
    CVariant value;
    while (const auto path = CutPath(text)) {
        const Answer answer = Ask(path->left, object.Get(), value);
        if (answer == Answer::Refused) return CVariant(0L);
        if (answer == Answer::Unknown) value = GetVariable(path->left);
        if (value.Type() == VT_DISPATCH) object = ObjectIn(value);
        text = path->right;
    }
    return Ask(text, object.Get(), value) == Answer::Given ? value : CVariant(0L);
}

std::vector<CVariant> CObjectTemplate::EvaluateAll(const std::vector<std::wstring_view>& texts, IDispatch* object) {
    std::vector<CVariant> values;
    for (std::wstring_view text : texts) values.push_back(Evaluate(text, object));
    return values;
}

// The object that a number names, or what a member answers.
CObjectTemplate::Answer CObjectTemplate::Ask(std::wstring_view text, IDispatch* object, CVariant& value) {
    value = CVariant();
    if (const auto named = m_rights.references ? m_rights.references->Find(text) : nullptr) {
        value = CVariant(named.Get());
        return Answer::Given;
    }
    const CallParts call = SplitCall(text);
    if (EqualsIgnoringCase(call.name, L"createobject")) {
        return CreateObject(EvaluateAll(call.arguments, object), value);
    }
    const auto member = CMember::Find(object, call.name);
    if (!member) return Answer::Unknown;
    return SUCCEEDED(member->Call(EvaluateAll(call.arguments, object), value)) ? Answer::Given : Answer::Refused;
}

CObjectTemplate::Answer CObjectTemplate::CreateObject(const std::vector<CVariant>& arguments, CVariant& value) const {
    if (m_rights.isRestricted || arguments.size() != 1) return Answer::Refused;
    CLSID id;
    ComPtr<IDispatch> created;
    if (FAILED(CLSIDFromProgID(VariantToText(arguments[0]).c_str(), &id)) ||
        FAILED(CoCreateInstance(id, nullptr, CLSCTX_ALL, IID_PPV_ARGS(&created)))) {
        return Answer::Refused;
    }
    value = CVariant(created.Get());
    return Answer::Given;
}

ComPtr<IDispatch> CObjectTemplate::LoadPicture(std::wstring_view text) const {
    const auto inner = Between(L"loadpicture(", text, L")");
    if (!inner) return {};
    // In "C:\temp" there is no tab.
    const std::wstring source = ReadQuotedText(TrimBlanks(*inner)).value_or(std::wstring(TrimBlanks(*inner)));
    return PictureFromValue(CVariant(source), m_rights.isRestricted ? TextOrigin::Data : TextOrigin::Host);
}

bool CObjectTemplate::IsVariable(std::wstring_view name) {
    return VariablesWith(name) || EqualsIgnoringCase(name, L"Me");
}

CVariant CObjectTemplate::GetVariable(std::wstring_view name) {
    if (const auto* variables = VariablesWith(name)) return *variables->Find(name);
    // In a block, the object around it.
    if (EqualsIgnoringCase(name, L"Me")) return CVariant((m_parent ? m_parent : this)->m_object.Get());
    return {};
}

void CObjectTemplate::SetVariable(std::wstring_view name, CVariant value) {
    CTemplateVariables* variables = VariablesWith(name);
    (variables ? *variables : m_variables).Set(name, std::move(value));
}

CTemplateVariables* CObjectTemplate::VariablesWith(std::wstring_view name) {
    for (CObjectTemplate* scope = this; scope; scope = scope->m_parent) {
        if (scope->m_variables.Find(name)) return &scope->m_variables;
    }
    return nullptr;
}
