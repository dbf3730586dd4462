// The slider at the right of a cell: where its parts stand, and which value a place on it means.
#pragma once

#include <windows.h>

#include <vector>

class CEditorOptions;
struct ILook;

class CSlider {
public:
    CSlider(const CEditorOptions& options, const RECT& cell);

    bool IsEmpty() const { return IsRectEmpty(&m_bar) || m_track.left >= m_track.right; }  // none is wanted, or fits
    const RECT& Bar() const { return m_bar; }
    RECT Rest() const;  // what it leaves of the cell
    RECT Thumb(double value) const;
    RECT Grip() const;  // where a press takes hold of it
    std::vector<long> Marks() const;

    double Limit(double value) const;  // to its range
    double ValueAt(long x) const;      // a whole number of steps from its lower end

    void Draw(const ILook& look, HDC dc, double value, bool isEnabled) const;

private:
    long PlaceOf(double value) const;

    double m_minimum, m_maximum, m_step, m_markInterval;
    RECT m_cell;
    RECT m_bar = {};
    RECT m_track = {};  // where the middle of the thumb may be
};
