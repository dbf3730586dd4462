/*
 * Answers WM_GETOBJECT by wrapping an element in a COM object that clients call through
 * IAccessible. AnswerScreenReader makes the root and finds the element; from there clients move on
 * by get_accChild, accNavigate, accHitTest and the like, which hand out further wrappers, plain
 * numbers or the objects of other windows. Calls about the element run through Ask, which refuses
 * once it is gone and keeps things alive during the answer; AskChild adds the choice of a part,
 * and ActOnChild the check that the window takes input. Parts are counted from 0 inside and from 1
 * towards clients, where 0 is the object itself.
 */
#include "platform/accessibility/accessible.h"

#include "platform/accessibility/announce.h"
#include "platform/com/bstr.h"
#include "platform/com/enumerator.h"
#include "platform/deferred_deletion.h"
#include "platform/libraries.h"
#include "platform/one_line.h"
#include "platform/window/map_rect.h"

namespace {

// The functions are looked up at run time and may be null, so callers check them first. The
// library must stay the first member, as the other two are initialized from it.
struct AccessibilityLibrary {
    CSystemLibrary library{L"oleacc.dll"};
    decltype(&AccessibleObjectFromWindow) objectFromWindow =
        library.Find<decltype(&AccessibleObjectFromWindow)>("AccessibleObjectFromWindow");
    decltype(&LresultFromObject) resultFromObject = library.Find<decltype(&LresultFromObject)>("LresultFromObject");
};

const AccessibilityLibrary& Library() {
    // Loaded at the first call and then kept until the process ends.
    static const AccessibilityLibrary library;
    return library;
}

HRESULT ObjectOfWindow(HWND window, long part, REFIID iid, void** found) {
    if (!Library().objectFromWindow) return E_NOINTERFACE;
    return Library().objectFromWindow(window, static_cast<DWORD>(part), iid, found);
}

// The type is set only when an object came back. The caller must hand in an emptied VARIANT, or a
// failure would leave its old type standing.
HRESULT ObjectOfWindow(HWND window, long part, VARIANT* found) {
    const HRESULT result = ObjectOfWindow(window, part, IID_IDispatch, reinterpret_cast<void**>(&found->pdispVal));
    if (SUCCEEDED(result) && found->pdispVal) found->vt = VT_DISPATCH;
    return result;
}

// A missing value means the object itself, and so does one that is no number.
long ChildOf(const VARIANT& child) {
    CVariant number;
    return SUCCEEDED(VariantChangeType(number.Out(), const_cast<VARIANT*>(&child), 0, VT_I4)) ? number.Get().lVal : 0;
}

// A message box disables the window above.
bool TakesInput(HWND window) {
    while (window && IsWindowEnabled(window)) window = GetAncestor(window, GA_PARENT);
    // Null is reached only by climbing past the desktop, so one disabled window on the way is
    // enough to say no.
    return !window;
}

// An element without parts is a number of the object that it is part of; all others are objects themselves.
class CAccessibleElement final : public CComObject<IAccessible> {
public:
    explicit CAccessibleElement(CElement::Ptr element) : m_element(std::move(element)) {}

    // Of IDispatch only the identity is of use here: clients have to call the IAccessible methods
    // directly, not by name.
    STDMETHODIMP GetTypeInfoCount(UINT*) override { return E_NOTIMPL; }
    STDMETHODIMP GetTypeInfo(UINT, LCID, ITypeInfo**) override { return E_NOTIMPL; }
    STDMETHODIMP GetIDsOfNames(REFIID, LPOLESTR*, UINT, LCID, DISPID*) override { return E_NOTIMPL; }
    STDMETHODIMP Invoke(DISPID, REFIID, LCID, WORD, DISPPARAMS*, VARIANT*, EXCEPINFO*, UINT*) override {
        return E_NOTIMPL;
    }

    STDMETHODIMP get_accParent(IDispatch** parent) override;
    STDMETHODIMP get_accChildCount(long* count) override;
    STDMETHODIMP get_accChild(VARIANT child, IDispatch** found) override;
    STDMETHODIMP get_accName(VARIANT child, BSTR* name) override;
    STDMETHODIMP get_accValue(VARIANT child, BSTR* value) override;
    STDMETHODIMP get_accDescription(VARIANT child, BSTR* description) override;
    STDMETHODIMP get_accRole(VARIANT child, VARIANT* role) override;
    STDMETHODIMP get_accState(VARIANT child, VARIANT* state) override;
    STDMETHODIMP get_accHelp(VARIANT, BSTR*) override { return E_NOTIMPL; }
    STDMETHODIMP get_accHelpTopic(BSTR*, VARIANT, long*) override { return E_NOTIMPL; }
    STDMETHODIMP get_accKeyboardShortcut(VARIANT child, BSTR* shortcut) override;
    STDMETHODIMP get_accFocus(VARIANT* focus) override;
    STDMETHODIMP get_accSelection(VARIANT* selection) override;
    STDMETHODIMP get_accDefaultAction(VARIANT child, BSTR* action) override;
    STDMETHODIMP accSelect(long flags, VARIANT child) override;
    STDMETHODIMP accLocation(long* left, long* top, long* width, long* height, VARIANT child) override;
    STDMETHODIMP accNavigate(long direction, VARIANT start, VARIANT* end) override;
    STDMETHODIMP accHitTest(long x, long y, VARIANT* found) override;
    STDMETHODIMP accDoDefaultAction(VARIANT child) override;
    STDMETHODIMP put_accName(VARIANT child, BSTR name) override;
    STDMETHODIMP put_accValue(VARIANT child, BSTR value) override;

    // For the enumerator of a selection, which calls back after get_accSelection has returned. By
    // then the element may be gone, so this goes through Ask again.
    HRESULT HandOutPart(long index, VARIANT* found) {
        return Ask(found, [&] { return HandOut(index, found); });
    }

private:
    // What is asked may fire events, whose handlers may end the window and all that stands in it.
    template <class Answer>
    HRESULT Ask(bool hasRoomForAnswer, Answer answer) {
        return Guarded([&]() -> HRESULT {
            // This comes before the root is touched, and before the check of the arguments, so a
            // client with an old object hears that it is disconnected whatever it passes.
            if (m_element->IsGone()) return CO_E_OBJNOTCONNECTED;
            if (!hasRoomForAnswer) return E_INVALIDARG;
            // Both last until the answer has returned, so a handler that ends the window doesn't
            // pull the elements away from under the running call. The protection ends first, while
            // the reference is still held.
            const ComPtr<IUnknown> holder = m_element->Root().Holder();
            const PROTECTDELETEDOBJECT protect;
            return answer();
        });
    }
    template <class Answer>
    HRESULT AskChild(const VARIANT& child, bool hasRoomForAnswer, Answer answer) {
        return Ask(hasRoomForAnswer, [&]() -> HRESULT {
            const long number = ChildOf(child);
            // Child 3 is Part(2), and 0 is this element. A number without a part ends as
            // E_INVALIDARG.
            const CElement::Ptr target = number ? m_element->Part(number - 1) : m_element;
            return target ? answer(*target) : E_INVALIDARG;
        });
    }
    // Whoever reads the screen by ear changes nothing that the mouse can't reach.
    template <class Act>
    HRESULT ActOnChild(const VARIANT& child, Act act) {
        return AskChild(child, true, [&](CElement& target) -> HRESULT {
            // Checked at the time of the call, since a dialog may have disabled the window after
            // the client got its object.
            return TakesInput(target.Root().Window()) ? act(target) : DISP_E_MEMBERNOTFOUND;
        });
    }
    template <class Read>
    HRESULT ReadText(const VARIANT& child, BSTR* text, Read read) {
        // The pointer serves as the check for room too. The string is detached, so the client has
        // to free it.
        return AskChild(child, text, [&](CElement& target) {
            *text = CBstr(read(target)).Detach();
            return S_OK;
        });
    }
    HRESULT HandOut(long index, VARIANT* found);

    CElement::Ptr m_element;
};

// Gives a part in one of three forms: the object of the window that stands in its place, its
// number if it has no parts, or else a wrapper of its own. Part(2) without parts goes out as 3. It
// does no checks of its own, so it has to be called from within Ask.
HRESULT CAccessibleElement::HandOut(long index, VARIANT* found) {
    const CElement::Ptr part = m_element->Part(index);
    if (!part) return E_INVALIDARG;
    if (const HWND other = part->OtherWindow()) return ObjectOfWindow(other, OBJID_CLIENT, found);
    if (!part->HasParts()) {
        *found = CVariant(index + 1).Detach();
    } else {
        *found = CVariant(static_cast<IDispatch*>(MakeObject<CAccessibleElement>(part).Get())).Detach();
    }
    return S_OK;
}

STDMETHODIMP CAccessibleElement::get_accParent(IDispatch** parent) {
    return Ask(parent, [&]() -> HRESULT {
        *parent = nullptr;
        // Inside the window the parent is another element; only the root has to look to the window
        // outside.
        if (m_element->Parent()) {
            *parent = MakeObject<CAccessibleElement>(m_element->Parent()).Detach();
            return S_OK;
        }
        const HWND outer = GetParent(m_element->Root().Window());
        if (!outer) return CO_E_OBJNOTCONNECTED;
        // The outer window answers for itself, through the system, as it may not be one of ours.
        const HRESULT result = ObjectOfWindow(outer, OBJID_CLIENT, IID_IDispatch, reinterpret_cast<void**>(parent));
        // Only E_NOINTERFACE is passed on as it is; otherwise the pointer decides between S_OK and
        // S_FALSE.
        return result == E_NOINTERFACE ? result : *parent ? S_OK : S_FALSE;
    });
}

STDMETHODIMP CAccessibleElement::get_accChildCount(long* count) {
    return Ask(count, [&] {
        *count = m_element->Count();
        return S_OK;
    });
}

STDMETHODIMP CAccessibleElement::get_accChild(VARIANT child, IDispatch** found) {
    // Done before the checks, so that the client finds null after a refusal too.
    if (found) *found = nullptr;
    return AskChild(child, found, [&](CElement& target) -> HRESULT {
        if (const HWND other = target.OtherWindow()) {
            return ObjectOfWindow(other, OBJID_CLIENT, IID_IDispatch, reinterpret_cast<void**>(found));
        }
        // S_FALSE with null tells the client to go on using the number with this object.
        if (!target.HasParts()) return S_FALSE;
        *found = MakeObject<CAccessibleElement>(target.shared_from_this()).Detach();
        return S_OK;
    });
}

STDMETHODIMP CAccessibleElement::get_accName(VARIANT child, BSTR* name) {
    // A name may have line breaks, and here it goes out as a single line; the value and the
    // description are passed as they are.
    return ReadText(child, name, [](CElement& target) { return InOneLine(target.Name()); });
}

STDMETHODIMP CAccessibleElement::get_accValue(VARIANT child, BSTR* value) {
    return ReadText(child, value, [](CElement& target) { return target.Value(); });
}

STDMETHODIMP CAccessibleElement::get_accDescription(VARIANT child, BSTR* description) {
    return ReadText(child, description, [](CElement& target) { return target.Description(); });
}

STDMETHODIMP CAccessibleElement::get_accKeyboardShortcut(VARIANT child, BSTR* shortcut) {
    // No element has a shortcut, but a wrong child or a lost window is still reported as such.
    return ReadText(child, shortcut, [](CElement&) { return std::wstring(); });
}

STDMETHODIMP CAccessibleElement::get_accRole(VARIANT child, VARIANT* role) {
    return AskChild(child, role, [&](CElement& target) {
        *role = CVariant(target.State().role).Detach();
        return S_OK;
    });
}

STDMETHODIMP CAccessibleElement::get_accState(VARIANT child, VARIANT* state) {
    return AskChild(child, state, [&](CElement& target) {
        // Asked once, so that the flags and the rectangle belong together. An empty rectangle adds
        // the offscreen flag to the element's own state.
        const ElementState now = target.State();
        *state = CVariant(now.state | (IsRectEmpty(&now.rect) ? STATE_SYSTEM_OFFSCREEN : 0)).Detach();
        return S_OK;
    });
}

STDMETHODIMP CAccessibleElement::get_accFocus(VARIANT* focus) {
    return Ask(focus, [&]() -> HRESULT {
        *focus = {};
        const HWND window = WindowWithKeys();
        if (!window) return S_FALSE;
        // The keys may belong to another window, such as a popup that leads while the focus stays
        // elsewhere. That window then speaks for itself.
        if (window != m_element->Root().Window()) return ObjectOfWindow(window, OBJID_WINDOW, focus);
        CElement::Ptr holder = m_element;
        long index = holder->FocusedPart();
        if (index < 0) {
            *focus = CVariant(static_cast<long>(CHILDID_SELF)).Detach();
            return S_OK;
        }
        CElement::Ptr part = holder->Part(index);
        // A number has a meaning only together with the object that was asked, so it will do just
        // for a direct part.
        if (part && !part->HasParts()) return HandOut(index, focus);
        // Goes down to the innermost focused element. That one is wrapped as an object even if it
        // has no parts, since its number would count within its parent and not within this
        // element.
        while (part) {
            holder = part;
            index = holder->FocusedPart();
            part = index < 0 ? nullptr : holder->Part(index);
        }
        *focus = CVariant(static_cast<IDispatch*>(MakeObject<CAccessibleElement>(holder).Get())).Detach();
        return S_OK;
    });
}

// One of many, made when the reader comes to it.
struct SelectedPart {
    // Keeps the wrapper alive for as long as the client holds the enumerator.
    ComPtr<CAccessibleElement> holder;
    // From 0, as Part takes it.
    long index;
};

HRESULT HandOut(const SelectedPart& part, VARIANT* found) {
    // HandOut may fail without writing anything, and the slot must then be empty rather than
    // undefined.
    VariantInit(found);
    return part.holder->HandOutPart(part.index, found);
}

STDMETHODIMP CAccessibleElement::get_accSelection(VARIANT* selection) {
    return Ask(selection, [&]() -> HRESULT {
        *selection = {};
        const std::vector<long> selected = m_element->SelectedParts();
        if (selected.empty()) return E_INVALIDARG;
        // A single part goes out directly; an enumerator is needed only from two on.
        if (selected.size() == 1) return HandOut(selected.front(), selection);
        std::vector<SelectedPart> all;
        all.reserve(selected.size());
        // Only the indices are stored. An index is resolved when it is read, so it means the part
        // that stands there at that time.
        for (const long index : selected) all.push_back({this, index});
        const auto enumerator = Enumerate<IEnumVARIANT, VARIANT>(std::move(all));
        *selection = CVariant(static_cast<IUnknown*>(enumerator.Get())).Detach();
        return S_OK;
    });
}

STDMETHODIMP CAccessibleElement::get_accDefaultAction(VARIANT child, BSTR* action) {
    if (action) *action = nullptr;
    const HRESULT result = AskChild(child, action, [&](CElement& target) {
        const std::wstring word = target.State().action;
        // An element without an action leaves the null set above and says S_FALSE.
        if (word.empty()) return S_FALSE;
        *action = CBstr(word).Detach();
        return S_OK;
    });
    // A child that doesn't exist counts as one without an action. Without room for the answer,
    // E_INVALIDARG remains.
    return action && result == E_INVALIDARG ? S_FALSE : result;
}

STDMETHODIMP CAccessibleElement::accSelect(long flags, VARIANT child) {
    return ActOnChild(child, [&](CElement& target) -> HRESULT {
        const bool takesFocus = flags & SELFLAG_TAKEFOCUS;
        // The focus moves before the selection, to the window that stands in the element's place
        // if there is one.
        if (takesFocus) SetFocus(target.OtherWindow() ? target.OtherWindow() : target.Root().Window());
        // SetFocus sends messages, whose handlers may have ended the window, so what Ask found out
        // before has to be asked again.
        if (target.IsGone()) return CO_E_OBJNOTCONNECTED;
        // Taking the focus counts as success even if Select had nothing to do.
        return target.Select(flags) || takesFocus ? S_OK : DISP_E_MEMBERNOTFOUND;
    });
}

STDMETHODIMP CAccessibleElement::accLocation(long* left, long* top, long* width, long* height, VARIANT child) {
    // All four pointers are needed; with one missing nothing is written. The rectangle is in
    // client coordinates and is converted for the client.
    return AskChild(child, left && top && width && height, [&](CElement& target) {
        const RECT rect = OnScreen(target.Root().Window(), target.State().rect);
        *left = rect.left;
        *top = rect.top;
        *width = rect.right - rect.left;
        *height = rect.bottom - rect.top;
        return S_OK;
    });
}

STDMETHODIMP CAccessibleElement::accNavigate(long direction, VARIANT start, VARIANT* end) {
    return Ask(end, [&]() -> HRESULT {
        *end = {};
        // The start is counted from 1, so from 3, which is index 2, the previous part is index 1
        // and the next is index 3.
        const long count = m_element->Count(), from = ChildOf(start);
        if (count == 0) return S_FALSE;
        switch (direction) {
            case NAVDIR_UP:
            case NAVDIR_LEFT:
            case NAVDIR_PREVIOUS:
                // Part 1 has none before it.
                return from < 2 ? S_FALSE : HandOut(from - 2, end);
            case NAVDIR_DOWN:
            case NAVDIR_RIGHT:
            case NAVDIR_NEXT:
                // The last part's number equals the count, so nothing follows it.
                return from >= count ? S_FALSE : HandOut(from, end);
            case NAVDIR_FIRSTCHILD:
                // Only the element itself has a first and a last child here; a numbered part has
                // none.
                return from != CHILDID_SELF ? S_FALSE : HandOut(0, end);
            case NAVDIR_LASTCHILD:
                return from != CHILDID_SELF ? S_FALSE : HandOut(count - 1, end);
            default:
                return DISP_E_MEMBERNOTFOUND;
        }
    });
}

STDMETHODIMP CAccessibleElement::accHitTest(long x, long y, VARIANT* found) {
    return Ask(found, [&]() -> HRESULT {
        *found = {};
        POINT point = {x, y};
        // Clients give screen coordinates, while the elements work in those of the client area.
        ScreenToClient(m_element->Root().Window(), &point);
        const long index = m_element->PartAt(point);
        // Parts come before the element itself, which answers only where none of them is hit.
        if (index >= 0) return HandOut(index, found);
        const ElementState state = m_element->State();
        const bool isInside = PtInRect(&state.rect, point) && !(state.state & STATE_SYSTEM_INVISIBLE);
        if (isInside) *found = CVariant(static_cast<long>(CHILDID_SELF)).Detach();
        return S_OK;
    });
}

STDMETHODIMP CAccessibleElement::accDoDefaultAction(VARIANT child) {
    return ActOnChild(child, [](CElement& target) { return target.Press() ? S_OK : DISP_E_MEMBERNOTFOUND; });
}

STDMETHODIMP CAccessibleElement::put_accName(VARIANT child, BSTR) {
    // Names can't be set, yet a lost window or a wrong child is reported before the refusal.
    return AskChild(child, true, [](CElement&) { return DISP_E_MEMBERNOTFOUND; });
}

STDMETHODIMP CAccessibleElement::put_accValue(VARIANT child, BSTR value) {
    return ActOnChild(child, [&](CElement& target) {
        return target.SetValue(std::wstring(ViewOf(value))) ? S_OK : DISP_E_MEMBERNOTFOUND;
    });
}

// Null where nothing has the handle.
CElement::Ptr FindByHandle(CRootElement& root, long handle) {
    // The search runs outside Ask and so needs the same protection for itself.
    const ComPtr<IUnknown> holder = root.Holder();
    const PROTECTDELETEDOBJECT protect;
    CElement::Ptr found;
    // Each step asks the element reached so far which of its parts leads to the handle. When it
    // names none, that element is the answer; a part that can't be had ends the search with null.
    for (long at = root.PlaceOf(handle); at >= 0; at = found ? found->PlaceOf(handle) : -1) {
        found = (found ? *found : root).Part(at);
    }
    return found;
}

}  // namespace

LRESULT AnswerScreenReader(WPARAM wParam, LPARAM lParam,
                           const std::function<std::shared_ptr<CRootElement>()>& makeRoot) {
    // The object ids are negative 32-bit numbers. The cast restores the sign where a 64-bit lParam
    // carries OBJID_CLIENT as 0xFFFFFFFC instead of -4.
    const LONG part = static_cast<LONG>(lParam);
    const bool isHandle = part > 0;  // as events tell it
    if (!Library().resultFromObject || (part != OBJID_CLIENT && part != OBJID_WINDOW && !isHandle)) return 0;
    const std::shared_ptr<CRootElement> root = makeRoot();
    const CElement::Ptr element = isHandle ? FindByHandle(*root, part) : root;
    if (!element) return 0;
    const ComPtr<IAccessible> object = MakeObject<CAccessibleElement>(element);
    // The system takes its own reference, so ours may end with this function.
    return Library().resultFromObject(IID_IAccessible, wParam, object.Get());
}
