#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

// The phone maker's own analytics. On a computer the latest events are only noted here. Any thread may log.
namespace StoreAnalytics {

struct Parameter {
    std::string Name;
    std::variant<std::string, int64_t, double> Value;
    bool operator==(const Parameter&) const = default;
};
using Parameters = std::vector<Parameter>;

void LogEvent(std::string_view name, Parameters parameters);

// ---- For tests ----
std::vector<Parameters> Logged(std::string_view name);  // oldest first

}
