/*
 * Keeps the tree of scene objects: who stands below whom, what is switched on, where things lie,
 * and how they are copied and destroyed. Each change of parent or activity ends in UpdateActive,
 * which compares an object with its parent and switches the components of the whole subtree.
 * Places are worked out when asked for and dropped by Moved when something they depend on changes.
 * Destroyed objects and components leave the tree at once but wait in two lists until
 * FreeDestroyed deletes them.
 */
#include "engine/scene/SceneObject.h"

#include <algorithm>

#include "engine/data/Problem.h"
#include "engine/scene/Component.h"
#include "engine/scene/Stage.h"

namespace {

int lastId = 0;

// Out of the tree, but somebody further up the call stack may still be at work in them. The lists are never destroyed: objects
// that are left when the program ends stay as they are.
std::vector<SceneObject*>& destroyedObjects = *new std::vector<SceneObject*>;
std::vector<Component*>& destroyedComponents = *new std::vector<Component*>;

}

SceneObject::SceneObject(std::string name) : name_(std::move(name)), id_(++lastId) {}

// Children aren't deleted with their parent; FreeDestroyed takes them off beforehand and deletes
// them one by one.
SceneObject::~SceneObject() {
    for (Component* component : components_) delete component;
}

Ref<SceneObject> SceneObject::Create(std::string name, Ref<SceneObject> parent) {
    auto* object = new SceneObject(std::move(name));
    object->Attach(parent ? parent.Get() : &Stage::Scene());
    return object;
}

void SceneObject::Destroy(Ref<SceneObject> object) {
    if (!object || object->isRoot_) return;
    SceneObject* gone = object.Get();
    const bool wasActive = gone->active_;
    gone->active_ = false;
    // Switching off comes before Discard, so OnDisable runs while the object is still in the tree
    // and references to it still hold.
    if (wasActive) gone->UpdateActive();
    if (gone->destroyed_) return;  // OnDisable did it
    gone->Discard();
    gone->Detach();
    destroyedObjects.push_back(gone);
    Routine::EndOfDestroyed();
}

// Calls OnDestroy from the top of the subtree down. An object's references are cut only after its
// children are done, so a child's OnDestroy can still reach the objects above it.
void SceneObject::Discard() {
    destroyed_ = true;
    // Counted by index, as an OnDestroy may add to the list while it is being walked.
    for (size_t i = 0; i < components_.size(); ++i) {
        Component* component = components_[i];
        if (component->created_) Stage::Guard(*component, "OnDestroy", [&] { component->OnDestroy(); });
        component->StopTasks();
    }
    for (size_t i = 0; i < children_.size(); ++i) children_[i]->Discard();
    for (Component* component : components_) component->Forget();
    Forget();
}

void SceneObject::Destroy(Component& component) {
    SceneObject& object = *component.object_;
    // A component that has already left its object's list is not destroyed a second time.
    if (!object.Owns(&component)) return;
    object.SwitchOff(component);
    component.StopTasks();
    if (component.created_) Stage::Guard(component, "OnDestroy", [&] { component.OnDestroy(); });
    std::erase(object.components_, &component);
    component.Forget();
    destroyedComponents.push_back(&component);
    Routine::EndOfDestroyed();
}

// Each round deletes all waiting components but at most one object, which spreads the work for
// large trees. An object with three children needs four rounds; with `most` at 2, two of the
// children are left for the next call.
void Stage::FreeDestroyed(int most) {
    for (; most > 0 && !(destroyedObjects.empty() && destroyedComponents.empty()); --most) {
        for (Component* component : std::exchange(destroyedComponents, {})) delete component;
        if (destroyedObjects.empty()) continue;
        SceneObject* object = destroyedObjects.back();
        destroyedObjects.pop_back();
        // The children join the list as objects of their own. Their parent is about to be deleted,
        // so they must not point to it any longer.
        for (SceneObject* child : std::exchange(object->children_, {})) {
            child->parent_ = nullptr;
            destroyedObjects.push_back(child);
        }
        delete object;
    }
}

// ---- The tree ----

void SceneObject::Attach(SceneObject* parent) {
    parent_ = parent;
    parent->children_.push_back(this);
    // The place is marked as unknown before UpdateActive, so an OnCreate or OnEnable that asks for
    // it gets the one below the new parent.
    Moved();
    UpdateActive();
}

void SceneObject::Detach() {
    if (!parent_) return;
    ++Stage::changes;
    std::erase(parent_->children_, this);
    parent_ = nullptr;
}

void SceneObject::SetParent(Ref<SceneObject> parent, bool keepWorldPlace) {
    SceneObject* to = parent ? parent.Get() : &Stage::Scene();
    if (to == parent_ || isRoot_) return;
    // IsBelow also counts the object itself, so this refuses both a loop in the tree and an object
    // as its own parent.
    if (to->IsBelow(*this)) throw std::logic_error("\"" + name_ + "\" can't stand below itself");
    // Must be read before Detach, since it depends on the old parent.
    const Placement world = World();
    Detach();
    parent_ = to;
    to->children_.push_back(this);
    Moved();
    if (keepWorldPlace) {
        // What the new parent's world place has to be combined with to give the old world place.
        // The setters below need parent_ to be the new parent already, because the anchors are
        // measured in its area.
        const Placement local = to->World().Inverse() * world;
        SetLocalPosition(local.origin);
        SetAngles(local.Angles());
        SetScale(local.Scale());
    }
    // inScene_ still tells how things stood below the old parent, so a move between two active
    // parents calls neither OnDisable nor OnEnable.
    UpdateActive();
}

Ref<SceneObject> SceneObject::Child(int index) const { return index >= 0 && index < ChildCount() ? children_[index] : nullptr; }

// Walks the path one name at a time. When several children share a name, the next one is tried if
// the rest of the path isn't found below the first.
Ref<SceneObject> SceneObject::Find(std::string_view path) const {
    const size_t slash = path.find('/');
    const std::string_view first = path.substr(0, slash);
    for (SceneObject* child : children_)
        if (child->name_ == first) {
            if (slash == path.npos) return child;
            if (Ref<SceneObject> found = child->Find(path.substr(slash + 1))) return found;
        }
    return nullptr;
}

bool SceneObject::IsBelow(const SceneObject& other) const {
    for (const SceneObject* object = this; object; object = object->parent_)
        if (object == &other) return true;
    return false;
}

int SceneObject::Place() const {
    if (!parent_) return 0;
    return static_cast<int>(std::find(parent_->children_.begin(), parent_->children_.end(), this) - parent_->children_.begin());
}

void SceneObject::SetPlace(int place) {
    if (!parent_) return;
    ++Stage::changes;
    auto& siblings = parent_->children_;
    std::erase(siblings, this);
    // The object is taken out first, so the place counts among the others. With A, B and C, moving
    // A to place 5 is held to 2 and gives B, C, A.
    siblings.insert(siblings.begin() + std::clamp(place, 0, static_cast<int>(siblings.size())), this);
}

// ---- Active ----

void SceneObject::SetActive(bool active) {
    if (active_ == active || isRoot_) return;
    active_ = active;
    UpdateActive();
}

void SceneObject::UpdateActive() {
    // An object is in the scene when it is active itself and its parent is in the scene. Without a
    // parent it never is, apart from the root, which is left as it stands.
    const bool active = active_ && parent_ && parent_->inScene_;
    if (active == inScene_ || isRoot_) return;

    // First the whole subtree knows how it stands, then the components hear of it.
    std::vector<SceneObject*> changed;
    auto change = [&](auto& self, SceneObject* object) -> void {
        object->inScene_ = active;
        changed.push_back(object);
        // A child that is inactive itself was off before and stays off, and so does everything
        // below it.
        for (SceneObject* child : object->children_)
            if (child->active_ && child->inScene_ != active) self(self, child);
    };
    change(change, this);

    if (active) {
        // Components that are added meanwhile come to life by themselves.
        for (SceneObject* object : changed)
            for (size_t i = 0; i < object->components_.size(); ++i) {
                Component* component = object->components_[i];
                // An earlier OnCreate in this pass may have switched the object off again. Its
                // remaining components then get theirs the next time it becomes active.
                if (component->created_ || !object->inScene_) continue;
                component->created_ = true;
                Stage::Guard(*component, "OnCreate", [&] { component->OnCreate(); });
                if (!object->Owns(component)) --i;  // it was one too many and left at once
            }
        // A second pass, so that every OnEnable finds the OnCreate calls of the whole subtree
        // behind it.
        for (SceneObject* object : changed)
            for (size_t i = 0; i < object->components_.size(); ++i)
                if (object->inScene_) object->SwitchOn(*object->components_[i]);
    } else {
        for (SceneObject* object : changed)
            for (size_t i = 0; i < object->components_.size(); ++i) {
                Component* component = object->components_[i];
                if (object->inScene_) continue;  // an OnDisable switched it on again
                object->SwitchOff(*component);
                // Also for components that were off already: SetEnabled(false) doesn't call
                // StopTasks, so they may still have tasks going.
                component->StopTasks();
            }
    }
}

void SceneObject::SwitchOn(Component& component) {
    if (component.on_ || !component.enabled_ || !component.created_) return;
    // Set before OnEnable runs, so a switch on from within it does nothing, while a switch off
    // takes effect. SwitchOff clears it early for the same reason.
    component.on_ = true;
    Stage::Enlist(component);
    Stage::Guard(component, "OnEnable", [&] { component.OnEnable(); });
}

void SceneObject::SwitchOff(Component& component) {
    if (!component.on_) return;
    component.on_ = false;
    Stage::Strike(component);
    Stage::Guard(component, "OnDisable", [&] { component.OnDisable(); });
}

// ---- Components ----

bool SceneObject::Owns(const Component* component) const {
    return std::ranges::find(components_, component) != components_.end();
}

Component& SceneObject::Add(ComponentType& type) {
    Component* component = type.Make();
    // The component learns of its object only after its constructor has run, so the constructor
    // can't use Object() or Name().
    component->object_ = this;
    component->type_ = &type;
    components_.push_back(component);
    // Outside the scene nothing is called yet; UpdateActive makes up for it when the object comes
    // in.
    if (inScene_) {
        component->created_ = true;
        Stage::Guard(*component, "OnCreate", [&] { component->OnCreate(); });
        // OnCreate may have switched the object off or destroyed this very component.
        if (inScene_ && Owns(component)) SwitchOn(*component);
    }
    return *component;
}

// ---- Place and size ----

void SceneObject::Moved() const {
    // Where an object's place isn't known, none below it is known either.
    if (!std::exchange(worldKnown_, false)) return;
    // What lies below is placed relative to this object, so its known places are dropped too.
    for (const SceneObject* child : children_) child->Moved();
}

// The object's rectangle seen from its own pivot: 200 by 100 with the pivot at (0.5, 0.5) begins
// at (-100, -50).
Rect SceneObject::Area() const {
    const Vector2 size = Size();
    return {-pivot_.x * size.x, -pivot_.y * size.y, size.x, size.y};
}

Vector3 SceneObject::AnchorPlace() const {
    if (!parent_) return {};
    const Rect area = parent_->Area();
    // Between two separate anchors the pivot picks the point: with anchors at 0 and 1 and the
    // pivot at 0.25, a parent area from -100 to 100 gives -50.
    const Vector2 anchor{Lerp(anchorMin_.x, anchorMax_.x, pivot_.x), Lerp(anchorMin_.y, anchorMax_.y, pivot_.y)};
    return {area.x + area.width * anchor.x, area.y + area.height * anchor.y, 0};
}

const Placement& SceneObject::World() const {
    if (!worldKnown_) {
        world_ = Placement::At(LocalPosition(), angles_, scale_);
        // Asking the parent makes its place known as well. Moved relies on this when it stops at
        // an object whose place is unknown.
        if (parent_) world_ = parent_->World() * world_;
        worldKnown_ = true;
    }
    return world_;
}

// position_ counts from the anchor point, the local position from the parent's pivot.
Vector3 SceneObject::LocalPosition() const { return position_ + AnchorPlace(); }

void SceneObject::SetPosition(Vector3 position) {
    if (position_ == position) return;
    position_ = position;
    Moved();
}

void SceneObject::SetLocalPosition(Vector3 position) { SetPosition(position - AnchorPlace()); }

void SceneObject::SetWorldPosition(Vector3 position) {
    SetLocalPosition(parent_ ? parent_->World().Inverse() * position : position);
}

void SceneObject::SetAngles(Vector3 angles) {
    if (angles_ == angles) return;
    angles_ = angles;
    Moved();
}

void SceneObject::SetWorldAngles(Vector3 angles) {
    const Placement turned = Placement::At({}, angles, {1, 1, 1});
    // Only the parent's turn is undone. Its scale is left out, as it would distort the axes from
    // which the angles are read.
    SetAngles(parent_ ? (Placement::At({}, parent_->World().Angles(), {1, 1, 1}).Inverse() * turned).Angles() : angles);
}

void SceneObject::SetScale(Vector3 scale) {
    if (scale_ == scale) return;
    scale_ = scale;
    Moved();
}

void SceneObject::SetAnchors(Vector2 min, Vector2 max) {
    anchorMin_ = min;
    anchorMax_ = max;
    Moved();
}

void SceneObject::SetPivot(Vector2 pivot) {
    pivot_ = pivot;
    Moved();
}

Vector2 SceneObject::Size() const {
    if (anchorMin_ == anchorMax_ || !parent_) return size_;
    // With the anchors apart, size_ is what is added to the stretch between them: a parent 400
    // wide, anchors at 0 and 1 and a size_ of -40 give 360.
    return size_ + (anchorMax_ - anchorMin_) * parent_->Size();
}

// Turns a wanted size into that difference: from 360 to 300, a size_ of -40 becomes -100.
void SceneObject::SetSize(Vector2 size) { SetSizeDelta(size_ + size - Size()); }

void SceneObject::SetSizeDelta(Vector2 size) {
    if (size_ == size) return;
    size_ = size;
    Moved();
}

// ---- Copies ----

SceneObject* SceneObject::CopyTree(std::vector<std::pair<const SceneObject*, SceneObject*>>& copies) const {
    auto* copy = new SceneObject(name_);
    copies.emplace_back(this, copy);
    copy->tag_ = tag_;
    copy->position_ = position_;
    copy->angles_ = angles_;
    copy->scale_ = scale_;
    copy->anchorMin_ = anchorMin_;
    copy->anchorMax_ = anchorMax_;
    copy->pivot_ = pivot_;
    copy->size_ = size_;
    copy->active_ = active_;
    copy->components_.reserve(components_.size());
    // The copy has no parent yet, so Add just makes the component and calls nothing on it. The
    // order stays the same, which lets Clone pair components by index.
    for (const Component* component : components_) copy->Add(*component->type_).enabled_ = component->enabled_;
    copy->children_.reserve(children_.size());
    for (const SceneObject* child : children_) {
        SceneObject* below = child->CopyTree(copies);
        below->parent_ = copy;
        copy->children_.push_back(below);
    }
    return copy;
}

// Copies the tree first and the members second, because a reference may point to an object that is
// copied later than the one holding it.
Ref<SceneObject> SceneObject::Clone(const SceneObject& from, Ref<SceneObject> parent) {
    std::vector<std::pair<const SceneObject*, SceneObject*>> copies;
    SceneObject* result = from.CopyTree(copies);
    // Sorted by the address of the original for the binary search below.
    std::sort(copies.begin(), copies.end());

    // A reference to something that was copied too points to the copy, any other stays.
    auto follow = [&copies](const RefBase& reference, RefBase& to) {
        Referable* target = reference.Target();
        // A reference whose target is gone leaves the copy's reference as it was made.
        if (!target) return;
        auto* component = dynamic_cast<Component*>(target);
        const SceneObject* object = component ? &component->Object() : static_cast<SceneObject*>(target);
        // The null makes this pair sort before any real one with the same original, so the search
        // lands on that entry if there is one.
        auto found = std::lower_bound(copies.begin(), copies.end(), std::pair(object, static_cast<SceneObject*>(nullptr)));
        if (found == copies.end() || found->first != object) {
            to = reference;
        } else if (!component) {
            to.Bind(found->second, found->second);
        } else {
            const auto& all = object->components_;
            // The twin stands at the same index in the copied object.
            Component* twin = found->second->components_[std::find(all.begin(), all.end(), component) - all.begin()];
            // The same class at another address: what the user sees lies equally far from its beginning.
            to.Bind(twin, reinterpret_cast<char*>(twin) + reference.OffsetIn(*component));
        }
    };
    for (auto& [original, copy] : copies)
        for (size_t i = 0; i < original->components_.size(); ++i) {
            const Component* source = original->components_[i];
            Component* target = copy->components_[i];
            // Values are copied as they are, single references are followed, and lists are
            // followed entry by entry. A lost reference in a list still takes up an entry, so the
            // others keep their order.
            for (const ComponentMember& member : source->Type().members) {
                const void* value = member.In(*source);
                void* to = member.In(*target);
                if (member.value)
                    member.copy(to, value);
                else if (!member.many)
                    follow(*static_cast<const RefBase*>(value), *static_cast<RefBase*>(to));
                else
                    for (const RefBase& one : static_cast<const RefList*>(value)->all)
                        follow(one, static_cast<RefList*>(to)->all.emplace_back());
            }
        }
    // Comes last, so that OnCreate and OnEnable find every setting and reference in the copy
    // filled in.
    result->Attach(parent ? parent.Get() : &Stage::Scene());
    return result;
}
