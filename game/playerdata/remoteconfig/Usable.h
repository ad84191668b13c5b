#pragma once

#include "engine/data/List.h"
#include "engine/data/Shared.h"

// One rule for all that is served, the remote config's sections and the experiments' payloads: what is absent or empty, or lacks
// what nobody can play without, isn't used, and what is in force stays. A record says by IsUsable() what it can't lack.
template <class Record>
bool IsUsable(const Shared<Record>& served) {
    static_assert(sizeof(Record) > 0, "include the record's header, or its rule isn't heard");
    if constexpr (requires { served->IsUsable(); })
        return served && served->IsUsable();
    else
        return bool(served);
}
template <class Item>
bool IsUsable(const List<Item>& served) {
    return !served.empty();
}
