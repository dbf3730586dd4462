// Who works on a bar, and how much of each: "Anna[50%],Ben".
#pragma once

#include <string>
#include <string_view>
#include <vector>

struct BarResource {
    std::wstring name;
    double usage = 1;  // the share that the bar gets

    bool operator==(const BarResource&) const = default;
};

// Without the share and whatever else stands behind it.
std::wstring NameOfResource(std::wstring_view text);

// Sorted by name, each once: the last one given counts.
std::vector<BarResource> ParseResources(std::wstring_view text);
// With a format, each is what the format makes of `name` and `percent`.
std::wstring WriteResources(const std::vector<BarResource>& resources, std::wstring_view format = {});

// A text that begins with + adds to the current resources, one with - removes from them, any other replaces them.
std::wstring EditResources(std::wstring_view current, std::wstring_view text);
