#include "appearance/caption/word_wrap.h"

#include <algorithm>

#include "platform/characters.h"

namespace {

bool IsBlank(wchar_t c) { return c == L' ' || c == L'\t'; }

bool IsIdeographic(wchar_t c) { return (c >= 0x2E80 && c < 0xA4D0) || (c >= 0xF900 && c < 0xFB00) || c >= 0xFF00; }

// A line may end before or behind any character that holds no word together.
bool IsBreak(wchar_t c) {
    if (c < 0x80) {
        constexpr std::wstring_view EndsOfWords = L",.;!?'\")}]";
        const bool isLetterOrDigit = IsDigit(c) || (c >= L'A' && c <= L'Z') || (c >= L'a' && c <= L'z');
        return !isLetterOrDigit && EndsOfWords.find(c) == EndsOfWords.npos;
    }
    constexpr wchar_t NoBreakSpace = 0xA0, FirstLetter = 0xC0, Multiplied = 0xD7, Divided = 0xF7;
    if (c == NoBreakSpace) return false;
    if (c < FirstLetter || c == Multiplied || c == Divided) return true;
    return (c >= 0x2000 && c < 0x2070) || IsIdeographic(c);
}

// Both give the length of the text when it has no break.
size_t FirstBreak(std::wstring_view text) { return std::find_if(text.begin(), text.end(), IsBreak) - text.begin(); }

size_t LastBreak(std::wstring_view text) {
    for (size_t i = text.size(); i > 0; --i) {
        if (IsBreak(text[i - 1])) return i - 1;
    }
    return text.size();
}

class CWordWrap {
public:
    CWordWrap(int width, ICaptionMeasure& measure) : m_available(width), m_measure(measure), m_lines(1) {}

    void Place(PlacedRun run, bool isLast) {
        while (m_x + run.width > m_available) {
            if (const size_t count = WordsThatFit(run)) {
                Append(Part(run, 0, count));
                const bool dropsBlank = count < run.text.size() && IsBlank(run.text[count]);
                run = Part(run, count + dropsBlank);
            } else if (CarryLastWord(run)) {
                continue;
            } else if (run.element->IsImage()) {
                if (m_x == 0) break;
            } else if (const size_t some = CharactersThatFit(run)) {
                Append(Part(run, 0, some));
                run = Part(run, some);
            }
            const bool isDone = run.text.empty() && !run.element->IsImage();
            if (!isDone || !isLast) StartLine();
            if (isDone) return;
        }
        Append(run);
    }

    std::vector<PlacedLine> Lines() { return std::move(m_lines); }

private:
    std::vector<PlacedRun>& Runs() { return m_lines.back().runs; }

    void StartLine() {
        m_lines.emplace_back();
        m_x = 0;
    }

    void Append(const PlacedRun& run) {
        Runs().push_back(run);
        m_x += run.width;
    }

    PlacedRun Part(const PlacedRun& run, size_t from, size_t count = std::wstring_view::npos) {
        return PieceOf(run, from, count, m_measure);
    }

    // Up to the last break within the width, and the characters of the break as far as they fit.
    size_t WordsThatFit(const PlacedRun& run) {
        if (m_x > m_available || FirstBreak(run.text) == run.text.size()) return 0;
        const size_t within = m_measure.CountWithin(m_available - m_x, run.text, *run.font);
        const size_t last = LastBreak(run.text.substr(0, within + 1));
        if (last > within || last == run.text.size()) return 0;
        size_t count = std::max<size_t>(last, 1);
        while (count < within && IsBreak(run.text[count])) ++count;
        return count;
    }

    // A word made of several runs stays whole: what of it already stands on the line moves to the next.
    bool CarryLastWord(const PlacedRun& run) {
        const std::wstring_view firstWord = run.text.substr(0, FirstBreak(run.text));
        const int width = run.element->IsImage() ? run.width : m_measure.WidthOf(firstWord, *run.font);
        if (width > m_available) return false;

        std::vector<PlacedRun>& line = Runs();
        size_t index = line.size();
        size_t last = 0;
        do {
            if (index-- == 0) return false;
            last = LastBreak(line[index].text);
        } while (last == line[index].text.size());

        const PlacedRun broken = line[index];
        if (last == 0 && index == 0 && m_lines.size() > 1) {
            m_lines[m_lines.size() - 2].runs.push_back(Part(broken, 0, 1));
            line[0] = Part(broken, 1);
            m_x -= broken.width - line[0].width;
            return true;
        }

        std::vector<PlacedRun> moved(line.begin() + index + 1, line.end());
        line.resize(index + 1, broken);
        if (last + 1 < broken.text.size()) {
            last = std::max<size_t>(last, 1);
            line[index] = Part(broken, 0, last);
            moved.insert(moved.begin(), Part(broken, last + IsBlank(broken.text[last])));
        }
        StartLine();
        for (const PlacedRun& part : moved) Append(part);
        return true;
    }

    // At least one on a line of its own, however narrow.
    size_t CharactersThatFit(const PlacedRun& run) {
        size_t count = m_x > m_available ? 0 : m_measure.CountWithin(m_available - m_x, run.text, *run.font);
        if (count && IS_HIGH_SURROGATE(run.text[count - 1])) --count;
        if (count || m_x) return count;
        return run.text.size() > 1 && IS_HIGH_SURROGATE(run.text[0]) ? 2 : 1;
    }

    int m_available;
    ICaptionMeasure& m_measure;
    std::vector<PlacedLine> m_lines;
    int m_x = 0;
};

}  // namespace

std::vector<PlacedLine> WrapLines(const std::vector<PlacedLine>& lines, int width, ICaptionMeasure& measure) {
    std::vector<PlacedLine> wrapped;
    for (const PlacedLine& line : lines) {
        CWordWrap wrap(width, measure);
        if (width > 0) {
            for (const PlacedRun& run : line.runs) wrap.Place(run, &run == &line.runs.back());
        }
        std::ranges::move(wrap.Lines(), std::back_inserter(wrapped));
    }
    return wrapped;
}
