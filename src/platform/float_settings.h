// Floating-point exceptions stay off while the control works. Programs of some languages switch them on, and a formula
// that divides by zero would raise one in the middle of painting.
#pragma once

#include <xmmintrin.h>

// Of both units of the processor, for this thread.
struct FloatSettings {
    static constexpr unsigned short NoneOfX87 = 0x3F;
    static constexpr unsigned NoneOfSse = 0x1F80;

    unsigned short x87 = 0x37F;
    unsigned sse = NoneOfSse;

    static FloatSettings Now() {
        FloatSettings now;
        asm volatile("fnstcw %0" : "=m"(now.x87));
        now.sse = _mm_getcsr();
        return now;
    }
    // What was begun in the older unit is gone: an exception that is ready there would come with the next operation.
    void Apply() const {
        asm volatile("fninit\n\tfldcw %0" : : "m"(x87) : "memory");
        _mm_setcsr(sse);
    }

    bool Raise() const { return (x87 & NoneOfX87) != NoneOfX87 || (sse & NoneOfSse) != NoneOfSse; }
};

// Wherever hosts and messages come in.
class CQuietFloats {
public:
    CQuietFloats() : m_before(FloatSettings::Now()) {
        if (m_before.Raise()) SwitchOff();
    }
    ~CQuietFloats() {
        if (m_before.Raise()) SwitchBack();
    }
    CQuietFloats(const CQuietFloats&) = delete;
    CQuietFloats& operator=(const CQuietFloats&) = delete;

    // With which the host has called, and which its handlers expect.
    static FloatSettings OfHost();

private:
    void SwitchOff();
    void SwitchBack();

    const FloatSettings m_before;
    FloatSettings m_around;  // the host's, of an earlier call that is still under way
};
