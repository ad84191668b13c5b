#pragma once

#include <optional>
#include <string>

// What an analytics event says: a path from the general to the particular (kingdom down to family) and a few values.
// A part that was not given stays absent, which is not the same as empty or 0.
struct EventProperties {
    std::optional<std::string> Kingdom;
    std::optional<std::string> Phylum;
    std::optional<std::string> Class;
    std::optional<std::string> Order;
    std::optional<std::string> Family;
    std::optional<int> Value;
    std::optional<float> Value2;
    std::optional<std::string> Value3;
    std::optional<int> TotalValue;
    std::optional<std::string> Platform;

    bool operator==(const EventProperties&) const = default;
};
