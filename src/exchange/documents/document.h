// A plan as an XML document: what SaveXML writes and LoadXML reads.
//
//     <Content>
//         <DateFormat/> <TimeFormat/> <NumberFormat/>   how its dates and numbers are worded
//         <Chart> … </Chart> <Columns> … </Columns> <Items> … </Items>
//     </Content>
//
// Each of these elements has a file of its own, with its writer and its reader.
#pragma once

#include <msxml.h>

#include <string>
#include <string_view>

#include "exchange/documents/plan.h"
#include "platform/com/com_ptr.h"

namespace documents {

std::wstring Save(const Plan& plan, std::wstring_view version);

// False for a document that is none of these, which changes nothing. Columns come in the place of those that are there,
// unless the document has none: then its rows are added. No bar moves, and nothing can be undone afterwards.
bool Load(const Plan& plan, const ComPtr<IXMLDOMNode>& root);

}  // namespace documents
