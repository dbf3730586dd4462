/*
 * Puts the filters of several columns into one text. The description of each column is collected
 * first, by column index; the criteria expression then asks CWords for these while it writes
 * itself out. Descriptions that it hasn't used are appended with the word for "and".
 */
#include "model/filter_description.h"

#include <algorithm>
#include <map>

#include "model/column.h"
#include "model/filter_captions.h"

namespace {

class CWords final : public EXPR::IVariableTexts {
public:
    explicit CWords(const CFilterCaptions& captions) : m_captions(captions) {}

    std::map<long, std::wstring> columns;  // by their index

    std::optional<std::wstring> VariableText(long column) override {
        const auto found = columns.find(column);
        return found == columns.end() ? std::nullopt : std::optional(found->second);
    }
    std::wstring OperatorText(std::wstring_view name) override {
        return m_captions[name == L"and" ? ovFilterBarAnd : name == L"or" ? ovFilterBarOr : ovFilterBarNot];
    }

private:
    const CFilterCaptions& m_captions;
};

}  // namespace

std::wstring DescribeFilter(const std::vector<std::shared_ptr<CWindowListColumnInfo>>& filtered,
                            const EXPR::CGeneralExpression& criteria, const CFilterCaptions& captions) {
    const std::wstring joint = L' ' + captions[ovFilterBarAnd] + L' ';
    const FilterWords words = {.blank = captions[ovFilterBarIsBlank],
                               .nonBlank = captions[ovFilterBarIsNonBlank],
                               .andWord = joint,
                               .checked = captions[ovFilterBarIsChecked],
                               .unchecked = captions[ovFilterBarIsUnchecked],
                               .notWord = captions[ovFilterBarNot]};
    CWords texts(captions);
    for (const auto& column : filtered) {
        // A column for which GetColumns() gives null is left out before its index is asked for.
        if (column->GetColumns()) texts.columns[column->GetIndex()] = column->filter.Describe(column->caption, words);
    }

    std::wstring text = criteria.HasExpression() ? criteria.ToText(texts) : L"";
    // The names count only if the criteria gave a text; otherwise their columns would be missing
    // from the result.
    const std::vector<long> named = text.empty() ? std::vector<long>() : criteria.GetUsedVariables();
    for (const auto& [column, description] : texts.columns) {
        // With criteria on column 0 and filters on columns 0 and 2, only that of 2 is added here.
        // Without criteria they are joined in the order of the indexes.
        if (description.empty() || std::ranges::count(named, column)) continue;
        if (!text.empty()) text += joint;
        text += description;
    }
    return text;
}
