// Things that are compiled from a text, kept for the whole process so that the next use finds them ready.
#pragma once

#include <map>
#include <memory>
#include <mutex>
#include <string>
#include <string_view>

template <class Compiled>
class CTextCache {
public:
    template <class Compile>
    std::shared_ptr<const Compiled> Get(std::wstring_view text, Compile compile) {
        const std::lock_guard lock(m_lock);
        if (const auto found = m_entries.find(text); found != m_entries.end()) return found->second;
        if (m_entries.size() == kMost) m_entries.clear();
        return m_entries.emplace(text, std::make_shared<const Compiled>(compile(text))).first->second;
    }

private:
    static constexpr size_t kMost = 256;

    std::mutex m_lock;
    std::map<std::wstring, std::shared_ptr<const Compiled>, std::less<>> m_entries;
};
