#pragma once

#include "engine/data/JsonDocument.h"

// The members of an object in their order. Short ones are searched name by name, long ones through a table of places.
struct Json::MemberTable {
    std::vector<JsonMember> Members;

    int IndexOf(std::string_view name) const;
    Json& Set(std::string name, Json value);
    bool Remove(std::string_view name);

private:
    static constexpr size_t Short = 8;
    void Enter(size_t index);
    void EnterAll();

    std::vector<int> places_;  // by the hash of a name or right after it: an index, or -1. Empty while the object is short.
};
