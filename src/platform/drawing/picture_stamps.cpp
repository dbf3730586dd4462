/*
 * Draws pictures from stored bytes and keeps each as a stamp, found again by its size and its
 * bytes. Draw falls back to CPictureValue where the context can't take stamps or Find returns
 * null.
 */
#include "platform/drawing/picture_stamps.h"

#include <utility>

#include "platform/bytes/streams.h"
#include "platform/drawing/blend.h"
#include "platform/drawing/picture_value.h"

const CIconStamp* CPictureStamps::Find(const VARIANT& value, SIZE size, TextOrigin origin) {
    constexpr size_t MostBytes = 1 << 26;
    auto bytes = BytesOf(value);
    if (!bytes || size.cx <= 0 || size.cy <= 0) return nullptr;
    // Must be counted before the bytes are moved into the key. 10,000 bytes drawn at 100 by 50
    // need 30,000.
    const size_t needed = bytes->size() + sizeof(DWORD) * size.cx * size.cy;
    Look look = {size.cx, size.cy, std::move(*bytes)};
    if (const auto found = m_stamps.find(look); found != m_stamps.end()) return &found->second;
    if (needed > MostBytes) return nullptr;
    // A full store is emptied as a whole. Pointers returned earlier die with it, so a stamp must
    // be used before the next Find.
    if (m_bytes + needed > MostBytes) {
        m_stamps.clear();
        m_bytes = 0;
    }
    m_bytes += needed;
    CMemoryContext canvas(size.cx, size.cy);
    const CPictureValue picture(value, origin);
    DrawWithAlpha(canvas, [&](HDC dc) { picture.Draw(dc, {0, 0, size.cx, size.cy}); });
    return &m_stamps.try_emplace(std::move(look), size, canvas.Pixels()).first->second;
}

void CPictureStamps::Draw(HDC dc, const RECT& rect, const VARIANT& value, TextOrigin origin) {
    const CIconStamp* stamp = CIconStamp::IsFor(dc) ? Find(value, {Width(rect), Height(rect)}, origin) : nullptr;
    if (stamp) {
        stamp->Draw(dc, rect);
    } else {
        CPictureValue(value, origin).Draw(dc, rect);
    }
}
