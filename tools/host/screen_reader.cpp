/*
 * Reads windows through IAccessible as lines of text, and acts on the part whose line fits.
 * ReadAloud, SelectPart and PressPart walk down from the window's client object with ForEachSeen,
 * while ReadAt goes down by hit tests. LineOf words a part for all of them, so the start of a line
 * that was read can serve to find the part. Hear gathers lines in heard until TakeHeard empties
 * it.
 */
#include "host/screen_reader.h"

#include <ole2.h>
#include <oleacc.h>

#include <functional>
#include <optional>
#include <utility>

#include "platform/com/bstr.h"
#include "platform/com/com_ptr.h"
#include "platform/com/error.h"
#include "platform/com/variant.h"

namespace {

// An object of its own, or one of the simple parts that an object has by their numbers.
struct Part {
    // A simple part keeps its holder's object, and child tells which part is meant: reading or
    // acting on it takes both.
    ComPtr<IAccessible> object;
    CVariant child{static_cast<long>(CHILDID_SELF)};

    bool IsObject() const { return child.Get().lVal == CHILDID_SELF; }
};

Part PartOf(HWND window) {
    Part part;
    Check(AccessibleObjectFromWindow(window, static_cast<DWORD>(OBJID_CLIENT), __uuidof(IAccessible),
                                     reinterpret_cast<void**>(part.object.GetAddressOf())));
    return part;
}

// A number stays with the holder's object, a dispatch pointer becomes an object with CHILDID_SELF.
// An empty answer, or an object without IAccessible, gives nothing.
std::optional<Part> PartOf(const Part& holder, const CVariant& found) {
    if (found.Type() == VT_I4) return Part{holder.object, found};
    Part part;
    if (found.Type() != VT_DISPATCH || FAILED(found.Get().pdispVal->QueryInterface(part.object.GetAddressOf())))
        return {};
    return part;
}

// An answer that isn't a VT_I4 counts as 0, so IsSeen takes a part that tells no state as seen.
long Number(const Part& part, HRESULT (STDMETHODCALLTYPE IAccessible::*read)(VARIANT, VARIANT*)) {
    CVariant number;
    (part.object.Get()->*read)(part.child, number.Out());
    return number.Type() == VT_I4 ? number.Get().lVal : 0;
}

std::wstring Text(const Part& part, HRESULT (STDMETHODCALLTYPE IAccessible::*read)(VARIANT, BSTR*)) {
    CBstr text;
    (part.object.Get()->*read)(part.child, text.Out());
    return text.Text();
}

long StateOf(const Part& part) { return Number(part, &IAccessible::get_accState); }

std::wstring LineOf(const Part& part) {
    wchar_t word[100] = L"";
    GetRoleTextW(Number(part, &IAccessible::get_accRole), word, 100);
    std::wstring line = word;
    if (const std::wstring name = Text(part, &IAccessible::get_accName); !name.empty()) line += L": " + name;
    if (const std::wstring value = Text(part, &IAccessible::get_accValue); !value.empty()) line += L" = " + value;
    const long state = StateOf(part);
    std::wstring states;
    for (const long told : {STATE_SYSTEM_UNAVAILABLE, STATE_SYSTEM_SELECTED, STATE_SYSTEM_FOCUSED, STATE_SYSTEM_CHECKED,
                            STATE_SYSTEM_MIXED, STATE_SYSTEM_EXPANDED, STATE_SYSTEM_COLLAPSED}) {
        if (state & told && GetStateTextW(told, word, 100))
            states += (states.empty() ? L" (" : L", ") + std::wstring(word);
    }
    return states.empty() ? line : line + states + L")";
}

bool IsSeen(const Part& part) { return !(StateOf(part) & (STATE_SYSTEM_INVISIBLE | STATE_SYSTEM_OFFSCREEN)); }

// Until one of them answers true. The rows that are scrolled out below the others aren't asked for.
using Visit = std::function<bool(const Part& part, int depth)>;
// Visits a part before its inner ones; true at any depth ends the whole walk.
bool ForEachSeen(const Part& part, const Visit& visit, int depth = 0) {
    if (visit(part, depth)) return true;
    if (!part.IsObject()) return false;
    bool sawOne = false;
    for (long before = 0;; before++) {
        CVariant found;
        // Children go by number: 0 with NAVDIR_FIRSTCHILD asks for the first, 1 with NAVDIR_NEXT
        // for the one after it, until the answer isn't S_OK.
        const long way = before ? NAVDIR_NEXT : NAVDIR_FIRSTCHILD;
        if (part.object->accNavigate(way, CVariant(before), found.Out()) != S_OK) return false;
        const std::optional<Part> inner = PartOf(part, found);
        const bool isSeen = inner && IsSeen(*inner);
        if (isSeen && ForEachSeen(*inner, visit, depth + 1)) return true;
        const bool isScrolledOut = inner && !isSeen && !(StateOf(*inner) & STATE_SYSTEM_INVISIBLE);
        // Rows above the seen ones are scrolled out too, so only one after a seen part ends the
        // level. Among rows alone, with 1 to 3 out, 4 to 9 seen and 10 out, the loop passes 1 to 3
        // and stops at 10.
        if (sawOne && isScrolledOut) {
            const long role = Number(*inner, &IAccessible::get_accRole);
            if (role == ROLE_SYSTEM_OUTLINEITEM || role == ROLE_SYSTEM_ROW) return false;
        }
        sawOne |= isSeen;
    }
}

std::optional<Part> Find(HWND window, const std::wstring& line) {
    std::optional<Part> found;
    ForEachSeen(PartOf(window), [&](const Part& part, int) {
        // The beginning is enough: "cell: Wi" finds "cell: Wires (selected)".
        if (LineOf(part).starts_with(line)) found = part;
        return found.has_value();
    });
    return found;
}

std::wstring heard;

void CALLBACK Hear(HWINEVENTHOOK, DWORD event, HWND window, LONG object, LONG child, DWORD, DWORD) {
    const wchar_t* word = event == EVENT_OBJECT_FOCUS         ? L"focus "
                          : event == EVENT_OBJECT_SELECTION   ? L"selected "
                          : event == EVENT_OBJECT_VALUECHANGE ? L"value "
                                                              : nullptr;
    Part part;
    // The event arrives after the change, so the object may be gone by now; then there is no line.
    if (!word || FAILED(AccessibleObjectFromEvent(window, object, child, &part.object, part.child.Out()))) return;
    heard += word + LineOf(part) + L"\n";
}

}  // namespace

std::wstring TakeHeard() {
    // Set once, by the first call. Out of context, events reach this same thread while it fetches
    // messages. As heard has no lock, later calls belong on that thread too.
    static const HWINEVENTHOOK hook = SetWinEventHook(EVENT_OBJECT_FOCUS, EVENT_OBJECT_VALUECHANGE, nullptr, &Hear,
                                                      GetCurrentProcessId(), 0, WINEVENT_OUTOFCONTEXT);
    return hook ? std::exchange(heard, {}) : std::wstring();
}

std::wstring ReadAloud(HWND window) {
    std::wstring text;
    ForEachSeen(PartOf(window), [&](const Part& part, int depth) {
        text += (text.empty() ? L"" : L"\n") + std::wstring(2 * depth, L' ') + LineOf(part);
        return false;
    });
    return text;
}

std::wstring ReadAt(POINT onScreen) {
    Part part = PartOf(WindowFromPoint(onScreen));
    for (;;) {
        CVariant found;
        part.object->accHitTest(onScreen.x, onScreen.y, found.Out());
        // An object is asked again for what lies in it; a number, CHILDID_SELF included, is the
        // innermost part. A point outside gives an empty answer.
        std::optional<Part> inner = PartOf(part, found);
        if (!inner) return L"";
        part = std::move(*inner);
        if (found.Type() == VT_I4) return LineOf(part);
    }
}

bool SelectPart(HWND window, const std::wstring& line, long flags) {
    const std::optional<Part> part = Find(window, line);
    return part && part->object->accSelect(flags, part->child) == S_OK;
}

bool PressPart(HWND window, const std::wstring& line) {
    const std::optional<Part> part = Find(window, line);
    return part && part->object->accDoDefaultAction(part->child) == S_OK;
}
