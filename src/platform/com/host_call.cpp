#include "platform/com/host_call.h"

#include <windows.h>

#include <memory>
#include <utility>

#include "platform/float_settings.h"
#include "platform/module.h"

namespace {

struct HostCall {
    int depth = 0;  // the number of those that are under way, with this one
    bool isLoop = false;
};

}  // namespace

static thread_local HostCall innermost;

// False for what only informs or warns, such as a breakpoint, and for what can't wait: a full stack, and exceptions
// whose object stands on the stack.
static bool CanWait(const EXCEPTION_RECORD& raised) {
    constexpr DWORD Informs = 1, Warns = 2, HasObjectOnStack = 0xE06D7363;
    const DWORD code = raised.ExceptionCode, severity = code >> 30;
    return severity != Informs && severity != Warns && code != EXCEPTION_STACK_OVERFLOW && code != HasObjectOnStack;
}

// Whether the call came back; else `raised` tells what came out of it.
extern "C" bool ComesBack(void (*call)(void*), void* data, EXCEPTION_RECORD* raised);

#ifdef __i386__

namespace {

// One of the thread's handlers, which the system knows from the innermost on.
struct Handler {
    Handler* around;
    EXCEPTION_DISPOSITION (*onRaised)(EXCEPTION_RECORD*, void* handler, CONTEXT*, void*);
    EXCEPTION_RECORD* raised;
    void* back[5];
};

Handler*& Innermost() { return *reinterpret_cast<Handler**>(NtCurrentTeb()); }

EXCEPTION_DISPOSITION OnRaised(EXCEPTION_RECORD* raised, void* handler, CONTEXT*, void*) {
    if (!IS_DISPATCHING(raised->ExceptionFlags) || !CanWait(*raised)) return ExceptionContinueSearch;
    *static_cast<Handler*>(handler)->raised = *raised;
    RtlUnwind(handler, nullptr, raised, nullptr);  // makes it the innermost, and may change every register
    __builtin_longjmp(Innermost()->back, 1);
}

}  // namespace

__attribute__((noinline)) bool ComesBack(void (*call)(void*), void* data, EXCEPTION_RECORD* raised) {
    Handler handler = {Innermost(), OnRaised, raised, {}};
    const bool isBack = !__builtin_setjmp(handler.back);
    if (isBack) {
        Innermost() = &handler;
        call(data);
    }
    Innermost() = Innermost()->around;
    return isBack;
}

#else

extern "C" const char AfterRaised[];

extern "C" EXCEPTION_DISPOSITION OnRaised(EXCEPTION_RECORD* raised, void* frame, CONTEXT* context,
                                          DISPATCHER_CONTEXT* dispatcher) {
    if (!IS_DISPATCHING(raised->ExceptionFlags) || !CanWait(*raised)) return ExceptionContinueSearch;
    **reinterpret_cast<EXCEPTION_RECORD**>(static_cast<char*>(frame) + 32) = *raised;
    RtlUnwindEx(frame, const_cast<char*>(AfterRaised), raised, nullptr, context, dispatcher->HistoryTable);
    return ExceptionContinueSearch;
}

// The compiler can't give a function a handler of its own. Functions of some languages give back only the lower halves
// of xmm6 to xmm15: the callers here rely on the whole.
asm(R"(
    .text
    .globl ComesBack
    .seh_proc ComesBack
ComesBack:
    subq $216, %rsp
    .seh_stackalloc 216
    .irp n, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15
    movaps %xmm\n, 16 * (\n - 3)(%rsp)
    .seh_savexmm %xmm\n, 16 * (\n - 3)
    .endr
    .seh_endprologue
    movq %r8, 32(%rsp)
    movq %rcx, %rax
    movq %rdx, %rcx
    call *%rax
    movl $1, %eax
    .globl AfterRaised
AfterRaised:
    .irp n, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15
    movaps 16 * (\n - 3)(%rsp), %xmm\n
    .endr
    addq $216, %rsp
    ret
    .seh_handler OnRaised, @except
    .seh_endproc
)");

#endif

namespace {

struct HeldException {
    EXCEPTION_RECORD raised;
    int depth;  // of the call around the one that it came out of: handlers further in have no part in it
    HHOOK hook = nullptr;
};

}  // namespace

// Of a window that holds an exception. The system would swallow one that comes out of a timer without a window.
static LRESULT CALLBACK RaiseAgain(HWND window, UINT message, WPARAM wParam, LPARAM lParam) {
    auto* const held = reinterpret_cast<HeldException*>(GetWindowLongPtrW(window, GWLP_USERDATA));
    if (message == WM_TIMER && !innermost.isLoop && innermost.depth <= held->depth) {
        const EXCEPTION_RECORD raised = held->raised;
        DestroyWindow(window);
        RaiseException(raised.ExceptionCode, raised.ExceptionFlags & EXCEPTION_NONCONTINUABLE, raised.NumberParameters,
                       raised.ExceptionInformation);
        return 0;
    }
    if (message == WM_NCDESTROY) {
        UnhookWindowsHookEx(held->hook);
        delete held;
        UnlockModule();
    }
    return DefWindowProcW(window, message, wParam, lParam);
}

// Handlers may open message boxes and menus. Their loops are the system's, which asks here before it sends a message.
static LRESULT CALLBACK StayOutOfSystem(int code, WPARAM wParam, LPARAM lParam) {
    const HWND window = reinterpret_cast<const MSG*>(lParam)->hwnd;
    const bool isHeld = GetWindowLongPtrW(window, GWLP_WNDPROC) == reinterpret_cast<LONG_PTR>(RaiseAgain);
    return code >= 0 && innermost.depth && isHeld ? TRUE : CallNextHookEx(nullptr, code, wParam, lParam);
}

static void RaiseLater(const EXCEPTION_RECORD& raised) {
    auto held = std::make_unique<HeldException>(raised, innermost.depth);
    const HWND window = CreateWindowExW(0, L"STATIC", nullptr, 0, 0, 0, 0, 0, HWND_MESSAGE, nullptr, nullptr, nullptr);
    if (!window) return;
    LockModule();
    held->hook = SetWindowsHookExW(WH_MSGFILTER, StayOutOfSystem, nullptr, GetCurrentThreadId());
    SetWindowLongPtrW(window, GWLP_USERDATA, reinterpret_cast<LONG_PTR>(held.release()));
    SetWindowLongPtrW(window, GWLP_WNDPROC, reinterpret_cast<LONG_PTR>(RaiseAgain));
    SetTimer(window, 1, USER_TIMER_MINIMUM, nullptr);
}

void CallHost(void (*call)(void*), void* data, bool isLoop) {
    const FloatSettings own = FloatSettings::Now(), ofHost = CQuietFloats::OfHost();
    if (ofHost.Raise()) ofHost.Apply();
    EXCEPTION_RECORD raised;
    const HostCall around = std::exchange(innermost, {innermost.depth + 1, isLoop});
    const bool isBack = ComesBack(call, data, &raised);
    innermost = around;
    if (!isBack || ofHost.Raise()) own.Apply();
    if (!isBack) RaiseLater(raised);
}
