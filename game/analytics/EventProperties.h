#pragma once

#include <optional>
#include <string>

// What an analytics event says: a path from the general to the particular (kingdom down to family) and a few values.
// A part that was not given stays absent, which is not the same as empty or 0.
struct EventProperties {
    std::optional<std::string> kingdom;
    std::optional<std::string> phylum;
    std::optional<std::string> analyticsClass;
    std::optional<std::string> order;
    std::optional<std::string> family;
    std::optional<int> value;
    std::optional<float> value2;
    std::optional<std::string> value3;
    std::optional<int> totalValue;
    std::optional<std::string> platform;

    bool operator==(const EventProperties&) const = default;
};
