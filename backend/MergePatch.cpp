#include "backend/MergePatch.h"

#include "engine/data/JsonDocument.h"

void ApplyMergePatch(Json& document, const Json& patch) {
    if (!patch.IsObject()) {
        document = patch;
        return;
    }
    // Made anew, since taking members out one by one costs the whole object each time.
    Json merged = Json::Object();
    for (const JsonMember& member : document.Members()) {
        const Json* change = patch.Find(member.Name);
        if (!change || !change->IsNull()) merged.Set(member.Name, std::move(*document.Find(member.Name)));
    }
    for (const JsonMember& member : patch.Members()) {
        if (member.Value.IsNull()) continue;
        Json* old = merged.Find(member.Name);
        ApplyMergePatch(old ? *old : merged.Set(member.Name, nullptr), member.Value);
    }
    document = std::move(merged);
}
