/*
 * Holds one text for each description, in English until a host sets another, and looks it up by
 * the enum's value as an index.
 */
#include "model/filter_captions.h"

// Macros, since only literals next to each other are joined by the compiler.
#define ABOUT_SELECTING L"You can select multiple filter items as many as you like by keeping the CTRL key pressed. "
#define ABOUT_NUMBERS                                                                                            \
    L" If the filter is of numeric type you can filter numbers giving numeric rules. For instance, \">10 <100\"" \
    L" filter indicates all numbers greater than 10 and less than 100."

// The texts go by position, in the order of the enum's values. A comma left out joins two of them
// and moves all that follow by one, without an error, as the array fills its end with empty texts.
CFilterCaptions::CFilterCaptions()
    : m_texts{
          L"(All)",
          L"(Blanks)",
          L"(NonBlanks)",
          L"Filter For:",
          L"Filter",
          L"Pattern/Numeric Filter",
          ABOUT_SELECTING,
          ABOUT_SELECTING
          L"Start typing characters if you like to enter a filter as a pattern that may include wild card characters "
          L"like *,? or #. Press ENTER key to filter the items using the typed pattern." ABOUT_NUMBERS,
          L"A pattern filter may contain the wild card characters '?' for any single character, '*' for zero or more "
          L"occurrences of any character, '#' for any digit character, '|' determines the options in the pattern. For "
          L"instance: '1*|2*' specifies all items that start with '1' or '2'." ABOUT_NUMBERS,
          L"IsBlank",
          L"not IsBlank",
          L"and",
          L"Date:",
          L"to",
          L"You can filter the items into a given interval of dates. For instance, you can filter all items dated "
          L"before a specified date ( <b>to 2/13/2004</b> ), or all items dated after a date ( <b>Feb 13 2004 to</b> ) "
          L"or all items that are in a given interval ( <b>2/13/2004 to 2/13/2005</b> ).",
          L"Date",
          L"Today",
          L"January February March April May June July August September October November December",
          L"S M T W T F S",
          L"(Checked)",
          L"(Unchecked)",
          L"IsChecked",
          L"not IsChecked",
          L"or",
          L"not",
          L"Exclude",
          L"Columns"} {}

const std::wstring& CFilterCaptions::operator[](DescriptionTypeEnum which) const {
    // Static, because a reference to it is returned.
    static const std::wstring none;
    // As size_t a negative value becomes a huge one, so one comparison covers both ends.
    return static_cast<size_t>(which) < m_texts.size() ? m_texts[which] : none;
}

void CFilterCaptions::Set(DescriptionTypeEnum which, std::wstring_view text) {
    // A value out of range is ignored.
    if (static_cast<size_t>(which) < m_texts.size()) m_texts[which] = text;
}
