// What a bar shows behind or over itself, composed as its host wrote it.
#pragma once

#include <map>
#include <memory>

#include "appearance/backgrounds/background_node.h"
#include "appearance/look.h"

namespace APPEARANCE {

// What can be told of each part, by the number that it has when every part comes before its children; the root is 0.
enum class BackgroundValue {
    Text,  // of the part and all within it, as it would be written; only read
    Fill,  // VT_EMPTY for none
    Place,
    Dock,
    Caption,
    WordWrap,
    Align,
    Pattern,  // with the bits for the frame
    PatternColour,
    FrameColour,  // VT_EMPTY for no frame
    ThickFrame,
    Data,
};

// Backgrounds of one text share what was read of it, until one gets values of its own.
class CClientSkinObjectExt {
public:
    explicit CClientSkinObjectExt(std::shared_ptr<const CSkinObjectExt> root) : m_root(std::move(root)) {}

    // Straight to the device. Captions have the font and the text colour of the context.
    void Draw(HDC dc, const RECT& rect, ILook& look) const;

    CVariant GetValue(int part, BackgroundValue value) const;  // VT_EMPTY for a part that isn't there
    void SetValue(int part, BackgroundValue value, const VARIANT& to);

private:
    std::shared_ptr<const CSkinObjectExt> m_root;
};

// Reads each text once while anybody shows it.
class CMapSkinObjectRootExts {
public:
    std::shared_ptr<const CSkinObjectExt> Read(const std::wstring& text);

private:
    std::map<std::wstring, std::weak_ptr<const CSkinObjectExt>> m_known;
    size_t m_mostKnown = 64;  // then those that nobody shows any more are dropped
};

}  // namespace APPEARANCE
