/*
 * Splits a caption into lines of runs by taking markup or text off the front until nothing is
 * left. Plain characters and entities gather in a pending text, which Flush turns into a run
 * whenever a tag or field is about to change what follows. Open tags are kept in a list and
 * applied to each new run in the order they were opened. Alongside, a counter follows the position
 * in the plain text, so that runs can later be matched with it.
 */
#include "appearance/caption/caption_parser.h"

#include <algorithm>
#include <utility>

#include "appearance/caption/caption_tags.h"

namespace {

constexpr std::wstring_view FieldOpening = L"<%";
constexpr std::wstring_view FieldClosing = L"%>";
constexpr size_t LengthOfBreak = 2;  // CR LF in the plain text

class CCaptionParser {
public:
    CCaptionParser(std::wstring_view text, CaptionReading reading) : m_rest(text), m_reading(reading) {}

    std::vector<HTMLLine> Parse() {
        if (m_rest.empty()) return {};
        m_lines.emplace_back().reserve(std::ranges::count(m_rest, L'<') + 1);  // runs are large to move
        while (!m_rest.empty()) {
            if (!ReadField() && !ReadEntity() && !ReadOpeningTag() && !ReadClosingTag()) TakeText();
        }
        Flush();
        return std::move(m_lines);
    }

private:
    void TakeText() {
        constexpr std::wstring_view MarkupStarts = L"<&%\r\n";
        // The search begins at 1, so at least one character is taken and the loop in Parse moves
        // on even when a "<" turns out to open nothing.
        const size_t length = std::min(m_rest.find_first_of(MarkupStarts, 1), m_rest.size());
        m_pending += Take(length);
    }

    bool ReadField() {
        if (!m_reading.fields) return false;
        if (m_rest.starts_with(FieldClosing)) {  // one that was never opened
            Take(FieldClosing.size());
            return true;
        }
        if (!m_rest.starts_with(FieldOpening)) return false;
        Flush();
        Take(FieldOpening.size());
        // Without a closing mark the rest of the caption is the name. The name also serves as the
        // run's text and counts by its length in the plain text.
        const std::wstring_view name = Take(std::min(m_rest.find(FieldClosing), m_rest.size()));
        Take(std::min(FieldClosing.size(), m_rest.size()));
        if (name.empty()) return true;
        AddRun(name).field = name;
        m_start += name.size();
        return true;
    }

    bool ReadEntity() {
        const std::optional<Entity> entity = FindEntity(m_rest);
        if (!entity) return false;
        m_pending += entity->text;
        Take(entity->length);
        return true;
    }

    bool ReadOpeningTag() {
        const std::optional<OpeningTag> found = FindOpeningTag(m_rest);
        if (!found) return false;
        Flush();
        Take(found->length);
        switch (found->tag->kind) {
            case TagKind::LineBreak:
                BreakLine();
                break;
            case TagKind::Image:
                ReadImage(*found->tag);
                break;
            default:
                m_open.push_back(*found);
        }
        return true;
    }

    // A closing tag ends the last open one of its kind, in whatever order they were opened.
    bool ReadClosingTag() {
        const CaptionTag* tag = FindClosingTag(m_rest);
        if (!tag) return false;
        // A line tag with nothing pending still gets an empty run to carry the line. It must be
        // added before the tag leaves the list, or the line would not be applied to it.
        if (m_pending.empty() && tag->kind == TagKind::Line) AddRun({});
        Flush();
        const auto open = std::find_if(m_open.rbegin(), m_open.rend(), [&](const auto& o) { return o.tag == tag; });
        // The search ran backwards, so the iterator is turned into the forward one for the same
        // element. A closing tag that matches nothing open is dropped all the same.
        if (open != m_open.rend()) m_open.erase(std::next(open).base());
        Take(tag->closing.size());
        return true;
    }

    void BreakLine() {
        // Counted even when breaks are dropped, so positions stay the same either way: in
        // "ab<br>cd" the second run starts at 4.
        m_start += LengthOfBreak;
        if (m_reading.dropBreaks) return;
        m_lines.emplace_back();
        // Alignment ends with its line, while other open tags carry on into the next.
        std::erase_if(m_open, [](const OpeningTag& open) { return open.tag->kind == TagKind::Alignment; });
    }

    void ReadImage(const CaptionTag& tag) {
        size_t length = 0;
        while (length < m_rest.size() && !StartsWithNoCase(m_rest.substr(length), tag.closing)) ++length;
        // An image that is never closed takes the rest of the caption as its content. Images add
        // nothing to the plain text.
        const std::wstring_view content = Take(length);
        Take(std::min(tag.closing.size(), m_rest.size()));
        if (!content.empty()) tag.apply(AddRun({}), content);
    }

    void Flush() {
        if (m_pending.empty()) return;
        CHTMLElement& run = AddRun({});
        run.text = std::exchange(m_pending, {});
        m_start += run.text.size();
    }

    CHTMLElement& AddRun(std::wstring_view text) {
        CHTMLElement& run = m_lines.back().emplace_back();
        run.text = text;
        run.start = m_start;
        for (const OpeningTag& open : m_open) open.tag->apply(run, open.argument);
        return run;
    }

    std::wstring_view Take(size_t length) {
        const std::wstring_view taken = m_rest.substr(0, length);
        m_rest.remove_prefix(length);
        return taken;
    }

    std::wstring_view m_rest;
    CaptionReading m_reading;
    std::wstring m_pending;
    size_t m_start = 0;
    std::vector<OpeningTag> m_open;
    std::vector<HTMLLine> m_lines;
};

}  // namespace

bool IsPlainCaption(std::wstring_view text) {
    return text.size() <= LongestCaption && text.find_first_of(L"<&\r\n") == text.npos;
}

std::vector<HTMLLine> ParseCaption(std::wstring_view text, CaptionReading reading) {
    // The cut comes before parsing, so the limit counts markup as well as visible text.
    return CCaptionParser(text.substr(0, LongestCaption), reading).Parse();
}
