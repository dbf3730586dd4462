/*
 * Goes through the script line by line with patterns instead of parsing it, and skips what stands
 * within procedures and classes.
 */
#include "host/declared_names.h"

#include <regex>

#include "platform/split_text.h"

std::vector<DeclaredName> DeclaredNames(const std::wstring& script) {
    constexpr auto Flags = std::regex::icase | std::regex::optimize;
    static const std::wregex start(LR"(^\s*(public\s+|private\s+)?(sub|function|class)\s)", Flags),
        end(LR"(\bend\s+(sub|function|class)\b)", Flags), declaration(LR"(^\s*(dim|const)\s+([^':]*))", Flags),
        name(LR"(\w+)");
    std::vector<DeclaredName> names;
    bool isInProcedure = false;
    unsigned long number = 0;
    for (const std::wstring_view text : SplitText(script, L"\n")) {
        const std::wstring line(text);
        number++;
        // Set before the search for declarations and cleared after it, so a procedure that starts
        // and ends on one line leaves the lines below it open.
        isInProcedure |= std::regex_search(line, start);
        std::wsmatch found, first;
        if (!isInProcedure && std::regex_search(line, found, declaration)) {
            const std::wstring declared = found[2];
            for (const std::wstring_view piece : SplitText(declared, L",")) {
                const std::wstring each(piece);
                // The first word is the name: "Const a = 1, b = 2" gives a and b, both with this
                // line's number.
                if (std::regex_search(each, first, name)) names.push_back({number, first.str()});
            }
        }
        if (std::regex_search(line, end)) isInProcedure = false;
    }
    return names;
}
