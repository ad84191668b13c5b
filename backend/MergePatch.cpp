#include "backend/MergePatch.h"

#include "engine/data/JsonDocument.h"

void ApplyMergePatch(Json& document, const Json& patch) {
    if (!patch.IsObject()) {
        document = patch;
        return;
    }
    if (!document.IsObject()) document = Json::Object();
    for (const JsonMember& member : patch.Members()) {
        if (member.Value.IsNull()) {
            document.Remove(member.Name);
        } else if (Json* old = document.Find(member.Name)) {
            ApplyMergePatch(*old, member.Value);
        } else {
            ApplyMergePatch(document.Set(member.Name, nullptr), member.Value);
        }
    }
}
