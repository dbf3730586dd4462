// A date that somebody watches, as the chart does the first visible one: told once for each outermost change.
#pragma once

#include <functional>

#include "platform/com/error.h"
#include "timescale/calendar/date_units.h"

class CWatchedDate {
public:
    CWatchedDate(DATE date, std::function<void()> changed) : m_date(date), m_changed(std::move(changed)) {}

    DATE Get() const { return m_date; }
    void Set(DATE date) {
        const Change change(*this);
        m_date = ClampDate(date);
    }

    // Groups changes: they are told when the last scope ends, if the date isn't what it was before the first.
    class Change {
    public:
        explicit Change(CWatchedDate& watched) : m_watched(watched) {
            if (!m_watched.m_changes++) m_watched.m_before = m_watched.m_date;
        }
        ~Change() {
            if (--m_watched.m_changes || m_watched.m_date == m_watched.m_before) return;
            Guarded([this] { m_watched.m_changed(); });
        }
        Change(const Change&) = delete;
        Change& operator=(const Change&) = delete;

    private:
        CWatchedDate& m_watched;
    };

private:
    DATE m_date;
    DATE m_before = m_date;
    int m_changes = 0;
    std::function<void()> m_changed;
};
