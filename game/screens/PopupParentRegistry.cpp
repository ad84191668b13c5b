#include "game/screens/PopupParentRegistry.h"

COMPONENT(PopupParentRegistry);

void PopupParentRegistry::OnCreate() {
    if (Instance) return SceneObject::Destroy(*this);
    Instance = this;
    for (const PathEntry& entry : entries.Get()) Register(entry.path, Object().Find(entry.target));
}

Ref<SceneObject> PopupParentRegistry::Resolve(const std::string& path) const {
    const auto found = lookup_.find(path);
    return found == lookup_.end() ? nullptr : found->second;
}

void PopupParentRegistry::Register(const std::string& path, Ref<SceneObject> target) {
    if (!path.empty() && target) lookup_[path] = std::move(target);
}
