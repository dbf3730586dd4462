#include "platform/float_settings.h"

#include <utility>

static thread_local FloatSettings ofHost;

FloatSettings CQuietFloats::OfHost() { return ofHost; }

void CQuietFloats::SwitchOff() {
    m_around = std::exchange(ofHost, m_before);
    FloatSettings quiet = m_before;
    quiet.x87 |= FloatSettings::NoneOfX87;
    quiet.sse |= FloatSettings::NoneOfSse;
    quiet.Apply();
}

void CQuietFloats::SwitchBack() {
    ofHost = m_around;
    m_before.Apply();
}
