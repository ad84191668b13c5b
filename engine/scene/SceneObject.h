#pragma once

#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/draw/Geometry.h"
#include "engine/scene/Placement.h"
#include "engine/scene/Ref.h"

class Component;
class ComponentType;

// A thing in a scene: a place in the tree, a rectangle in space, and the components that make it something.
// Each object belongs to its parent. The order of children is the order of drawing.
class SceneObject final : public Referable {
public:
    // Without a parent it stands in the scene that is shown.
    static Ref<SceneObject> Create(std::string name, Ref<SceneObject> parent = nullptr);
    // A copy with all that is below and with its state as it is; references inside point to the copies.
    static Ref<SceneObject> Clone(const SceneObject& from, Ref<SceneObject> parent = nullptr);
    // It leaves the tree at once and every reference to it reads as false; its memory is freed when the frame ends.
    static void Destroy(Ref<SceneObject> object);
    static void Destroy(Component& component);

    const std::string& Name() const { return name_; }
    void SetName(std::string name) { name_ = std::move(name); }
    const std::string& Tag() const { return tag_; }
    void SetTag(std::string tag) { tag_ = std::move(tag); }
    int Id() const { return id_; }

    // ---- The tree ----
    Ref<SceneObject> Parent() const { return parent_; }
    // Keeps the place in the world, or the place in the parent.
    void SetParent(Ref<SceneObject> parent, bool keepWorldPlace = true);
    int ChildCount() const { return static_cast<int>(children_.size()); }
    Ref<SceneObject> Child(int index) const;  // none when there is no such child
    std::span<SceneObject* const> Children() const { return children_; }
    // "A/B" is B below A. Children of that name first come first; inactive ones count.
    Ref<SceneObject> Find(std::string_view path) const;
    bool IsBelow(const SceneObject& other) const;  // also true for the object itself
    int Place() const;                             // among its siblings
    void SetPlace(int place);
    void SetFirst() { SetPlace(0); }
    void SetLast() { SetPlace(1 << 30); }

    // ---- Active ----
    bool IsActive() const { return active_; }
    bool IsActiveInScene() const { return inScene_; }  // with all that it stands in
    void SetActive(bool active);

    // ---- Components ----
    // None when there is no such component; using that throws.
    template <class T>
    Ref<T> Get() const;
    template <class T>
    Ref<T> GetBelow() const;  // here or below, the first in order, inactive ones too
    template <class T>
    std::vector<Ref<T>> GetAllBelow() const;
    template <class T>
    Ref<T> GetAbove() const;  // here or in the nearest object above
    template <class T>
    Ref<T> Add();
    Component& Add(ComponentType& type);
    const std::vector<Component*>& Components() const { return components_; }

    // ---- Place and size ----
    // The place of the pivot from the anchor in the parent; in space from the parent's pivot, or in the world.
    Vector3 Position() const { return position_; }
    Vector3 LocalPosition() const;
    Vector3 WorldPosition() const { return World().origin; }
    void SetPosition(Vector3 position);
    void SetLocalPosition(Vector3 position);
    void SetWorldPosition(Vector3 position);

    Vector3 Angles() const { return angles_; }
    Vector3 WorldAngles() const { return World().Angles(); }
    void SetAngles(Vector3 angles);
    void SetWorldAngles(Vector3 angles);

    Vector3 Scale() const { return scale_; }
    Vector3 WorldScale() const { return World().Scale(); }
    void SetScale(Vector3 scale);
    void SetScale(float scale) { SetScale({scale, scale, scale}); }

    // Anchors are places in the parent, from 0 0 (its lower left corner) to 1 1. Between two different ones the object
    // stretches: its size is then added to that of the stretch between them.
    Vector2 AnchorMin() const { return anchorMin_; }
    Vector2 AnchorMax() const { return anchorMax_; }
    void SetAnchors(Vector2 min, Vector2 max);
    Vector2 Pivot() const { return pivot_; }
    void SetPivot(Vector2 pivot);
    Vector2 Size() const;  // as it is
    Vector2 SizeDelta() const { return size_; }
    void SetSize(Vector2 size);  // as it shall be, whatever the anchors
    void SetSizeDelta(Vector2 size);
    Rect Area() const;  // in its own space, around the pivot

    const Placement& World() const;
    Vector2 ToWorld(Vector2 place) const { return Vector2(World() * place); }
    Vector2 FromWorld(Vector2 place) const { return Vector2(World().Inverse() * place); }

private:
    friend class Stage;
    friend class Component;

    explicit SceneObject(std::string name);
    ~SceneObject() override;

    void Attach(SceneObject* parent);
    void Detach();
    void UpdateActive();
    void SwitchOn(Component& component);
    void SwitchOff(Component& component);
    bool Owns(const Component* component) const;
    void Discard();
    void Moved() const;
    Vector3 AnchorPlace() const;
    SceneObject* CopyTree(std::vector<std::pair<const SceneObject*, SceneObject*>>& copies) const;

    std::string name_, tag_;
    SceneObject* parent_ = nullptr;
    std::vector<SceneObject*> children_;
    std::vector<Component*> components_;

    Vector3 position_, angles_, scale_{1, 1, 1};
    Vector2 anchorMin_{0.5f, 0.5f}, anchorMax_{0.5f, 0.5f}, pivot_{0.5f, 0.5f}, size_;
    mutable Placement world_;
    mutable bool worldKnown_ = false;

    int id_;
    bool active_ = true, inScene_ = false, isRoot_ = false, destroyed_ = false;
};

#include "engine/scene/SceneObject.inl"
