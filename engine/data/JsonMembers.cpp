#include "engine/data/JsonMembers.h"

#include <cstring>

namespace {

uint32_t HashOf(std::string_view name) {
    uint32_t hash = static_cast<uint32_t>(name.size()) * 0x9E3779B1u;
    size_t at = 0;
    for (; at + 4 <= name.size(); at += 4) {
        uint32_t four = 0;
        std::memcpy(&four, name.data() + at, 4);
        hash = (hash ^ four) * 0x85EBCA6Bu;
        hash ^= hash >> 15;
    }
    for (; at < name.size(); ++at) hash = (hash ^ static_cast<unsigned char>(name[at])) * 0x01000193u;
    return hash;
}

}

int Json::MemberTable::IndexOf(std::string_view name) const {
    if (hashes_.empty()) {
        for (size_t i = 0; i < Members.size(); ++i)
            if (Members[i].Name == name) return static_cast<int>(i);
        return -1;
    }
    uint32_t hash = HashOf(name);
    for (size_t i = 0; i < hashes_.size(); ++i)
        if (hashes_[i] == hash && Members[i].Name == name) return static_cast<int>(i);
    return -1;
}

Json& Json::MemberTable::Set(std::string name, Json value) {
    int index = IndexOf(name);
    if (index >= 0) return Members[static_cast<size_t>(index)].Value = std::move(value);
    if (!hashes_.empty()) {
        hashes_.push_back(HashOf(name));
    } else if (Members.size() == Short) {
        for (const JsonMember& member : Members) hashes_.push_back(HashOf(member.Name));
        hashes_.push_back(HashOf(name));
    }
    return Members.emplace_back(std::move(name), std::move(value)).Value;
}

bool Json::MemberTable::Remove(std::string_view name) {
    int index = IndexOf(name);
    if (index < 0) return false;
    Members.erase(Members.begin() + index);
    if (!hashes_.empty()) hashes_.erase(hashes_.begin() + index);
    return true;
}
