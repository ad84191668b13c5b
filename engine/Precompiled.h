#pragma once

// What the build reads once for all sources, which still include what they use. A change to any of these builds everything anew,
// so only headers that nearly all need and hardly anyone changes belong here.

#include <fmt/format.h>

#include <algorithm>
#include <array>
#include <chrono>
#include <cmath>
#include <coroutine>
#include <deque>
#include <filesystem>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <set>
#include <span>
#include <stdexcept>
#include <string>
#include <unordered_map>
#include <variant>
#include <vector>

#include "engine/data/DateTime.h"
#include "engine/data/Enum.h"
#include "engine/data/Fields.h"
#include "engine/data/List.h"
#include "engine/data/Shared.h"
#include "engine/scene/Component.h"
#include "engine/scene/Event.h"
#include "engine/time/Task.h"
#include "engine/time/Wait.h"

// Worked out here once, in place of in every source
static_assert(sizeof(std::optional<std::string>) + sizeof(std::optional<int>) + sizeof(std::optional<float>) +
              sizeof(std::optional<bool>) + sizeof(std::function<void()>) + sizeof(List<int>) + sizeof(List<std::string>) +
              sizeof(std::map<std::string, std::string>) + sizeof(std::map<std::string, int>) + sizeof(Event<>) + sizeof(Task<>));
