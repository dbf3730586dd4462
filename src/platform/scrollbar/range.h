// Where a scroll bar stands between its ends. Whatever is set, the position stays where the bar can go.
#pragma once

namespace OVSCROLLBAR {

class CScrollRange {
public:
    int Minimum() const { return m_minimum; }
    int Maximum() const { return m_maximum; }
    int Page() const { return m_page; }
    int Line() const { return m_line; }
    int Position() const { return m_position; }

    // The last position: there the last page is in view, or nothing but the maximum itself.
    int MaxPosition() const;
    // From the first position to the last.
    long long Travel() const { return static_cast<long long>(MaxPosition()) - m_minimum; }
    int Clamp(long long position) const;

    void SetMinimum(int minimum) { SetRange(minimum < m_maximum ? minimum : m_maximum, m_maximum); }
    void SetMaximum(int maximum) { SetRange(m_minimum, maximum); }
    void SetRange(int minimum, int maximum);
    void SetPage(int page);
    void SetReachesMaximum(bool reaches);
    bool SetPosition(long long position);  // true when it changed

private:
    void KeepWithinRange();

    int m_minimum = 0;
    int m_maximum = 100;
    int m_page = 10;
    int m_line = 1;
    int m_position = 0;
    bool m_reachesMaximum = false;
};

}  // namespace OVSCROLLBAR
