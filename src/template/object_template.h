// Runs the text of a template on an automation object: properties are set, methods called, collections filled.
//
//     Columns { `Task`; `Days` { Width = 64 } }  ' two columns, and a block for the second
//     Dim count; count = Columns.Count
//     Items.AddItem([`Design`, count])
#pragma once

#include <windows.h>
#include <oaidl.h>

#include <string_view>
#include <vector>

#include "platform/com/com_ptr.h"
#include "platform/com/variant.h"
#include "template/object_references.h"
#include "template/template_text.h"
#include "template/variables.h"

struct TemplateRights {
    bool isRestricted = false;  // a stranger's text: it creates no objects and opens no files
    const CObjectReferences* references = nullptr;
};

// One scope: the template itself, or a block in it. A statement that fails is passed over.
class CObjectTemplate {
public:
    explicit CObjectTemplate(const TemplateRights& rights) : m_rights(rights) {}
    CObjectTemplate(const CObjectTemplate&) = delete;
    CObjectTemplate& operator=(const CObjectTemplate&) = delete;

    void Run(IDispatch* object, std::wstring_view text) { Run(object, ReadStatements(text)); }
    const CVariant& Result() const { return m_result; }  // of the last statement that gave one
    CTemplateVariables& Variables() { return m_variables; }

private:
    enum class Answer {
        Unknown,  // nobody knows the name
        Refused,  // the member exists but failed
        Given,
    };

    explicit CObjectTemplate(CObjectTemplate* parent) : m_rights(parent->m_rights), m_parent(parent) {}

    void Run(IDispatch* object, const std::vector<TemplateStatement>& statements);
    void RunStatement(std::wstring_view text);
    bool Read(std::wstring_view text, IDispatch* object);  // false when a member refused: the statement ends
    void Put(std::wstring_view name, std::wstring_view value, IDispatch* object);
    bool AddTo(IDispatch* collection, std::wstring_view text);
    void Produce(CVariant value);
    void ProduceObject(const CVariant& value);

    // What a text means on an object, beside which its names are looked up.
    CVariant Evaluate(std::wstring_view text, IDispatch* object);
    CVariant EvaluateList(std::wstring_view text, IDispatch* object);
    CVariant EvaluatePath(std::wstring_view text, IDispatch* object);
    std::vector<CVariant> EvaluateAll(const std::vector<std::wstring_view>& texts, IDispatch* object);
    Answer Ask(std::wstring_view text, IDispatch* object, CVariant& value);
    Answer CreateObject(const std::vector<CVariant>& arguments, CVariant& value) const;
    ComPtr<IDispatch> LoadPicture(std::wstring_view text) const;

    bool IsVariable(std::wstring_view name);
    CVariant GetVariable(std::wstring_view name);
    void SetVariable(std::wstring_view name, CVariant value);
    CTemplateVariables* VariablesWith(std::wstring_view name);  // null when no scope around has it

    const TemplateRights m_rights;
    CObjectTemplate* const m_parent = nullptr;
    CTemplateVariables m_variables;
    ComPtr<IDispatch> m_object;  // whose members the statements name
    ComPtr<IDispatch> m_last;    // what the last statement gave: the next block is for it
    CVariant m_result;
    int m_depth = 0;  // of the value that is being evaluated
};
