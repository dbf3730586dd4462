// The bar types of a chart, by their names.
#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "bars/types/view_bar.h"
#include "platform/drawing/icon.h"

// Whoever shows the bars.
struct IBarTypesOwner {
    virtual ~IBarTypesOwner() = default;

    virtual void BarTypesChanged() = 0;             // the chart paints itself again
    virtual CIcon IconOf(const VARIANT& icon) = 0;  // its number in the control's images, or its handle
};

// Names compare exactly; a type may have several.
class CViewBars {
public:
    explicit CViewBars(IBarTypesOwner* owner = nullptr) : m_owner(owner) {}
    ~CViewBars() { Clear(); }
    CViewBars(const CViewBars&) = delete;
    CViewBars& operator=(const CViewBars&) = delete;

    long transparency = 0;         // percent, of all bars
    bool overlaidOnMoving = true;  // bars are arranged also while one is moved

    IBarTypesOwner* GetOwner() const { return m_owner; }
    void Leave() { m_owner = nullptr; }  // the chart is gone, a host still holds the types

    long GetCount() const { return static_cast<long>(m_types.size()); }  // of the names
    CViewBar* Find(std::wstring_view name) const;
    std::shared_ptr<CViewBar> Share(const VARIANT& nameOrPlace) const;  // null when there is none
    std::vector<std::shared_ptr<CViewBar>> GetAll() const;              // each once, by the first of its names
    const auto& GetNames() const { return m_types; }                    // with the type that each leads to
    std::wstring NameOf(const CViewBar& type) const;
    bool HasOverlaying() const;

    // The type of that name, made when there is none. "Base%Progress:NonWorking" copies the base and draws the finished
    // part and non-working time as other types do. Null for no name.
    std::shared_ptr<CViewBar> Add(std::wstring_view name);
    void AddName(std::wstring_view name, CViewBar& type);
    void Remove(const VARIANT& nameOrPlace);  // with all names of that type
    void Clear();
    void AddDefaults();  // a second time only sets them back

private:
    std::map<std::wstring, std::shared_ptr<CViewBar>, std::less<>> m_types;
    IBarTypesOwner* m_owner;
};
