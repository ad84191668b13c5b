#include "engine/scene/ComponentType.h"

template <class T>
Ref<T> SceneObject::Get() const {
    for (Component* component : components_)
        if (T* found = static_cast<T*>(ComponentType::Of<T>().as(*component))) return found;
    return nullptr;
}

template <class T>
Ref<T> SceneObject::GetBelow() const {
    if (Ref<T> found = Get<T>()) return found;
    for (SceneObject* child : children_)
        if (Ref<T> found = child->GetBelow<T>()) return found;
    return nullptr;
}

template <class T>
std::vector<Ref<T>> SceneObject::GetAllBelow() const {
    std::vector<Ref<T>> all;
    for (Component* component : components_)
        if (T* found = static_cast<T*>(ComponentType::Of<T>().as(*component))) all.push_back(found);
    for (SceneObject* child : children_)
        for (Ref<T>& found : child->GetAllBelow<T>()) all.push_back(std::move(found));
    return all;
}

template <class T>
Ref<T> SceneObject::GetAbove() const {
    for (const SceneObject* object = this; object; object = object->parent_)
        if (Ref<T> found = object->Get<T>()) return found;
    return nullptr;
}

template <class T>
Ref<T> SceneObject::Add() {
    return static_cast<T*>(ComponentType::Of<T>().as(Add(ComponentType::Of<T>())));
}
