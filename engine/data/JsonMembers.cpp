/*
 * Finds, sets and removes the members of a JSON object while keeping their order. Beyond eight
 * members, places_ serves as an open-addressed table of indexes into Members. Set replaces a value
 * where it stands or appends it and enters the new index.
 */
#include "engine/data/JsonMembers.h"

#include <bit>

static size_t HashOf(std::string_view name) { return std::hash<std::string_view>()(name); }

int Json::MemberTable::IndexOf(std::string_view name) const {
    if (places_.empty()) {
        for (size_t i = 0; i < Members.size(); ++i)
            if (Members[i].Name == name) return static_cast<int>(i);
        return -1;
    }
    for (size_t place = HashOf(name);; ++place) {
        const int index = places_[place & (places_.size() - 1)];
        if (index < 0 || Members[index].Name == name) return index;
    }
}

void Json::MemberTable::Enter(size_t index) {
    const size_t mask = places_.size() - 1;
    size_t place = HashOf(Members[index].Name);
    while (places_[place & mask] >= 0) ++place;
    places_[place & mask] = static_cast<int>(index);
}

void Json::MemberTable::EnterAll() {
    if (Members.size() <= Short) return places_.clear();
    // Nine members get bit_ceil(36) = 64 places. Set rebuilds once more than half would be taken,
    // at the 33rd member, so a probe always meets a -1 and ends.
    places_.assign(std::bit_ceil(Members.size() * 4), -1);
    for (size_t i = 0; i < Members.size(); ++i) Enter(i);
}

Json& Json::MemberTable::Set(std::string name, Json value) {
    if (const int index = IndexOf(name); index >= 0) return Members[index].Value = std::move(value);
    Members.emplace_back(std::move(name), std::move(value));
    if (Members.size() * 2 > places_.size())
        EnterAll();
    else
        Enter(Members.size() - 1);
    return Members.back().Value;
}

bool Json::MemberTable::Remove(std::string_view name) {
    const int index = IndexOf(name);
    if (index < 0) return false;
    Members.erase(Members.begin() + index);
    // Erasing shifts the indexes of all later members, so the old places no longer hold.
    EnterAll();
    return true;
}
