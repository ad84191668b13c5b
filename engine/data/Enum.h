#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

// The names and values of one enumeration, in declared order.
struct EnumNames {
    struct Entry {
        std::string Name;
        int Value;
    };
    std::vector<Entry> Entries;

    EnumNames(const char* declaration, std::vector<int> values);
    // Empty when no entry has this value.
    std::string_view NameOf(int value) const;
    // In any letter case.
    std::optional<int> ValueOf(std::string_view name) const;
};

// Stands in for an enumerator while the list is repeated, and so learns its value: the given one or one more than the last.
class EnumValue {
public:
    EnumValue() : EnumValue(last_.empty() ? 0 : last_.back() + 1) {}
    EnumValue(int value) : value_(value) { last_.push_back(value); }
    EnumValue(const EnumValue& same) : EnumValue(same.value_) {}
    operator int() const { return value_; }
    static std::vector<int> TakeAll() { return std::exchange(last_, {}); }

private:
    static inline thread_local std::vector<int> last_;
    int value_;
};

// ENUM(WinType, Plain, Super, Flawless = 5) at namespace scope declares `enum class WinType` and its names.
#define ENUM(Type, ...)                             \
    enum class Type { __VA_ARGS__ };                \
    template <class Names = EnumNames>              \
    const Names& NamesOfEnum(Type) {                \
        static const Names names(#__VA_ARGS__, [] { \
            [[maybe_unused]] EnumValue __VA_ARGS__; \
            return EnumValue::TakeAll();            \
        }());                                       \
        return names;                               \
    }

template <class T>
concept NamedEnum = std::is_enum_v<T> && requires(T value) { NamesOfEnum(value); };

// The name of a value; its number as text when it has none.
template <NamedEnum T>
std::string NameOf(T value) {
    std::string_view name = NamesOfEnum(value).NameOf(static_cast<int>(value));
    return name.empty() ? std::to_string(static_cast<int>(value)) : std::string(name);
}

// The value with this name, in any letter case.
template <NamedEnum T>
std::optional<T> ByName(std::string_view name) {
    std::optional<int> value = NamesOfEnum(T()).ValueOf(name);
    return value ? std::optional(static_cast<T>(*value)) : std::nullopt;
}

// All values in declared order.
template <NamedEnum T>
std::vector<T> ValuesOf() {
    std::vector<T> values;
    for (const auto& entry : NamesOfEnum(T()).Entries) values.push_back(static_cast<T>(entry.Value));
    return values;
}
