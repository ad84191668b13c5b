/*
 * Compares two JSON documents and builds the patch that turns the first into the second. Generate
 * lets DiffMerge collect the differences, then copies the members of AlwaysIncludePaths from the
 * target, whether they changed or not.
 */
#include "game/playerdata/sync/MergePatchGenerator.h"

#include <stdexcept>

namespace Dozarodev::Sync::MergePatchGenerator {

std::vector<Path> AlwaysIncludePaths = {{"ConstantData", "CurrentLevelIndex"}};

Json Generate(const Json& source, const Json& target) {
    if (target.IsNull()) return Json::Object();
    Json patch = DiffMerge(source, target);
    for (const Path& path : AlwaysIncludePaths) {
        if (const Json* value = GetByPath(target, path)) SetByPath(patch, path, *value);
    }
    return patch;
}

// Both documents mostly list the same members in the same order, so the search starts at the same place.
static const Json* Find(const Json& document, size_t place, const std::string& name) {
    const auto& members = document.Members();
    if (place < members.size() && members[place].Name == name) return &members[place].Value;
    return document.Find(name);
}

// Going from {"a":1,"b":2} to {"a":1,"c":3} gives {"c":3,"b":null}: null stands for a removed
// member.
Json DiffMerge(const Json& source, const Json& target) {
    Json difference = Json::Object();
    size_t place = 0;
    for (const auto& [name, value] : target.Members()) {
        const Json* old = Find(source, place++, name);
        if (old && old->IsObject() && value.IsObject()) {
            Json inner = DiffMerge(*old, value);
            // An empty inner patch means that nothing changed in there, so the member is left out.
            if (inner.Count() > 0) difference.Set(name, std::move(inner));
        } else if (!old || *old != value) {
            // Only objects are compared member by member. A list with one changed item is sent
            // whole, since a merge patch can't address items.
            difference.Set(name, value);
        }
    }
    place = 0;
    for (const auto& [name, value] : source.Members()) {
        if (!Find(target, place++, name)) difference.Set(name, nullptr);
    }
    return difference;
}

// The result points into the document and is good only as long as that lives unchanged.
const Json* GetByPath(const Json& document, const Path& path) {
    const Json* here = &document;
    for (const std::string& name : path) {
        here = here->Find(name);
        if (!here) return nullptr;
    }
    return here;
}

void SetByPath(Json& patch, const Path& path, const Json& value) {
    if (path.empty()) throw std::invalid_argument("a path without names");
    Json* here = &patch;
    for (size_t i = 0; i + 1 < path.size(); ++i) {
        Json* next = here->Find(path[i]);
        // Whatever stands in the way and isn't an object is replaced by an empty one.
        here = next && next->IsObject() ? next : &here->Set(path[i], Json::Object());
    }
    here->Set(path.back(), value);
}

}
