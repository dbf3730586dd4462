/*
 * Evaluates a formula, kept compiled in a cache for the whole process, with the name and the usage
 * handed over as variables -1 and -2. These ids must be the ones that ResourceLanguage gives its
 * names.
 */
#include "expression/resource_format.h"

#include "expression/general_expression.h"
#include "expression/text_cache.h"

std::wstring FormatResource(std::wstring_view format, std::wstring_view name, double usage) {
    static CTextCache<EXPR::CGeneralExpression> formats;
    if (format.empty()) return {};
    const auto expression = formats.Get(format, [](std::wstring_view text) {
        EXPR::CGeneralExpression compiled(std::wstring(text), EXPR::ResourceLanguage);
        compiled.IsValid();  // here and now, since other threads may share it
        return compiled;
    });
    EXPR::CVariantVariables variables;
    variables.Set(-1, name);
    variables.Set(-2, usage);
    return expression->GetValue(&variables).AsText();
}
