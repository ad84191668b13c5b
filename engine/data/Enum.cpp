#include "engine/data/Enum.h"

#include <algorithm>

#include "engine/data/Names.h"

EnumNames::EnumNames(const char* declaration, std::vector<int> values) {
    std::vector<std::string_view> items = SplitDeclaration(declaration);
    for (size_t i = 0; i < items.size() && i < values.size(); ++i)
        Entries.push_back({std::string(FirstWord(items[i])), values[i]});
}

std::string_view EnumNames::NameOf(int value) const {
    auto found = std::ranges::find(Entries, value, &Entry::Value);
    return found == Entries.end() ? std::string_view() : found->Name;
}

std::optional<int> EnumNames::ValueOf(std::string_view name) const {
    for (const Entry& entry : Entries)
        if (entry.Name == name) return entry.Value;
    for (const Entry& entry : Entries)
        if (SameIgnoringCase(entry.Name, name)) return entry.Value;
    return std::nullopt;
}
