// One part of a window as screen readers know it: a row, a cell, a button.
//
// A tree of them stands beside each window that has parts. Elements are made when somebody asks for them, and name what
// they stand for by its handle: each answer is about now, and about that row still when the list was sorted.
#pragma once

#include <windows.h>
#include <ole2.h>
#include <oleacc.h>

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "platform/com/com_ptr.h"
#include "platform/window/window.h"

struct ElementState {
    long role = ROLE_SYSTEM_CLIENT;
    long state = 0;            // STATE_SYSTEM_…
    RECT rect = {};            // what is seen of it, in client pixels of its window
    std::wstring action = {};  // what a press does, in a word; empty where it does nothing
};

class CRootElement;

class CElement : public std::enable_shared_from_this<CElement> {
public:
    using Ptr = std::shared_ptr<CElement>;

    virtual ~CElement() = default;

    virtual ElementState State() = 0;
    virtual std::wstring Name() = 0;  // as a person reads it, without markup
    virtual std::wstring Value() { return {}; }
    virtual std::wstring Description() { return {}; }

    // Its parts, from 0.
    virtual long Count() { return static_cast<long>(Parts().size()); }
    virtual bool HasParts() { return Count() > 0; }
    Ptr Part(long index);              // null where there is none
    virtual long PartAt(POINT point);  // in client pixels; -1 beside them
    virtual std::vector<long> SelectedParts();
    virtual long FocusedPart() { return -1; }         // the one that the keys act on, or that holds it
    virtual long PlaceOf(long handle) { return -1; }  // of the part that has the handle, or holds what has it

    virtual bool Press();  // as the mouse does, once the caller has its answer; false: it refuses
    virtual bool Select(long flags) { return false; }  // SELFLAG_…
    virtual bool SetValue(const std::wstring& value) { return false; }

    const Ptr& Parent() const { return m_parent; }
    CRootElement& Root();
    bool IsGone();  // or anything that it is part of

    // Of another window in this one, which answers for itself; null for all others.
    virtual HWND OtherWindow() const { return nullptr; }

protected:
    virtual bool IsThere() { return true; }
    virtual void ComeIntoView() {  // before it is pressed
        if (m_parent) m_parent->ComeIntoView();
    }
    virtual std::vector<Ptr> Parts() { return {}; }
    virtual Ptr MakePart(long index);

private:
    std::vector<Ptr> OwnParts();  // knowing whose they are

    Ptr m_parent;
};

// The window itself: its own parts and the windows in it.
class CRootElement : public CElement {
public:
    explicit CRootElement(const CUnkWindowImpl& window) : m_watch(window), m_window(window.GetWindow()) {}

    HWND Window() const { return m_window; }
    virtual ComPtr<IUnknown> Holder() { return nullptr; }  // keeps what the elements ask, while they are asked
    virtual void ClickSoon(POINT point);                   // what lies there now, in client pixels

    ElementState State() override;
    std::wstring Name() override;
    long Count() override;
    long PartAt(POINT point) override;  // windows lie above the parts
    long FocusedPart() override;
    long PlaceOf(long handle) override;

protected:
    virtual bool BeginsWithWindows() const { return false; }  // they stand before its own parts
    bool IsThere() override { return !m_watch.IsGone(); }
    Ptr MakePart(long index) override;

private:
    long PlaceOfWindows() { return BeginsWithWindows() ? 0 : CElement::Count(); }
    long FindPart(const std::function<bool(CElement& part)>& isIt);

    CWindowWatch m_watch;
    HWND m_window;
};

// A part without parts, such as a button.
CElement::Ptr MakeElement(std::wstring name, std::function<ElementState()> state);
CElement::Ptr MakeButton(std::wstring name, const RECT& rect, long state = 0);

// A window that consists of such parts. The function is asked each time anew, as long as the window is there.
using MakeParts = std::function<std::vector<CElement::Ptr>()>;
std::shared_ptr<CRootElement> MakeWindowElement(const CUnkWindowImpl& window, std::wstring name, MakeParts makeParts);
// One that only holds other windows.
std::shared_ptr<CRootElement> MakeFrameElement(const CUnkWindowImpl& window);
