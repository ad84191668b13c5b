#pragma once

#include "engine/data/JsonDocument.h"

// The members of an object in their order. Short ones are searched name by name, long ones by a hash of each name.
struct Json::MemberTable {
    std::vector<JsonMember> Members;

    int IndexOf(std::string_view name) const;
    Json& Set(std::string name, Json value);
    bool Remove(std::string_view name);

private:
    static constexpr size_t Short = 8;
    std::vector<uint32_t> hashes_;  // empty while the object is short
};
