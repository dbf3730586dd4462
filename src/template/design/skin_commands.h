// What the designer does to the skins of a design. The colours that name a skin, and the copies made of it, follow it
// to another identifier, and go back when it is removed.
#pragma once

#include <array>
#include <optional>
#include <string>

#include "template/design/designer_target.h"

// "CP:2 -1 -1 1 1": another skin with its sides moved.
struct SkinCopy {
    long original = 0;
    std::array<long, 4> sides = {};  // left, top, right, bottom
};
std::optional<SkinCopy> ReadSkinCopy(const VARIANT& skin);  // nothing for any other skin
std::wstring WriteSkinCopy(const SkinCopy& copy);

std::wstring NameOfSkin(long identifier);  // "0A", as the designer shows it

class CSkinCommands {
public:
    explicit CSkinCommands(CVisualDesignerTarget& target) : m_target(target) {}

    // Each tells the skin that shall be selected now, 0 for none. What is there already isn't added again.
    long Add(const std::wstring& source);
    long AddCopy(long original);
    bool Replace(long identifier, const std::wstring& file);  // false leaves the one that was there
    void Remove(long identifier);
    void RemoveAll();
    // To the next identifiers up or down, with all that follow, as far as these are free.
    long Move(long identifier, int by);
    void MoveSide(long copy, int side, int by);

private:
    long FirstFree() const;
    bool Has(long identifier) const;
    void MoveOne(long from, long to);
    void TakeBackColours(long identifier);

    CVisualDesignerTarget& m_target;
};
