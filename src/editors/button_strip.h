// The buttons of an editor: those that the host added, and the one that some types have by themselves.
#pragma once

#include <windows.h>

#include <vector>

class CEditorSettings;
struct IListLook;

class CButtonStrip {
public:
    // They are cut from the room, from its left and right sides.
    CButtonStrip(const CEditorSettings& settings, RECT& room);

    static constexpr int None = -1;
    int At(POINT point) const;
    RECT RectOf(int button) const { return m_places[button]; }
    int Own() const { return m_hasOwn ? static_cast<int>(m_places.size()) - 1 : None; }
    bool IsDropDown(int button) const;
    bool IsEmpty() const { return m_places.empty(); }
    void Draw(HDC dc, IListLook& look, int pressed) const;

private:
    bool IsOwn(int button) const { return m_hasOwn && button == Own(); }

    const CEditorSettings& m_settings;
    std::vector<RECT> m_places;  // in the order of the settings, its own last
    bool m_hasOwn = false;
};
