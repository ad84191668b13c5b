/*
 * Finds the objects that a written name or path means, and binds the members of components to
 * them. Uses and objects are added first, each object with the use it stands in; Close then builds
 * the index by name, and Resolve searches with it. Resolve looks below the component's own object,
 * and only if that gives nothing, below the root of its use, which must be set by then. Problems
 * come back as text, and an empty text means that there is none.
 */
#include "engine/content/NameSearch.h"

#include <fmt/format.h>

#include <climits>

#include "engine/scene/Component.h"

namespace {

// Objects from outside that stand in a template's slot come after all that it has itself.
constexpr int FromOutside = 1000;

// "Tasks/*" are all children of Tasks, "A/B" is B below A: a child, or else anything further down.
enum class Fit { No, Below, Exact };
Fit FitOf(const SceneObject* object, std::string_view path) {
    const size_t slash = path.rfind('/');
    const std::string_view name = slash == path.npos ? path : path.substr(slash + 1);
    if (name != "*" && name != object->Name()) return Fit::No;
    if (slash == path.npos) return Fit::Exact;
    const std::string_view above = path.substr(0, slash);
    const SceneObject* parent = object->Parent().Get();
    // The last name has fitted, so the rest of the path is asked of the parent. For "A/B", a B
    // right below A is Exact. With an X between them, X doesn't fit "A", but the climb below
    // reaches A and gives Below. A star takes the parent's answer as it is and never climbs.
    const Fit direct = parent ? FitOf(parent, above) : Fit::No;
    if (name == "*" || direct == Fit::Exact) return direct;
    for (; parent; parent = parent->Parent().Get())
        if (FitOf(parent, above) != Fit::No) return Fit::Below;
    return Fit::No;
}

bool IsObject(const void* type) { return type == &TypeKey<SceneObject>::value; }

// The component of that type; for objects themselves, null.
Component* PartOf(const SceneObject& object, const ComponentType& type) {
    for (Component* component : object.Components())
        if (type.as(*component)) return component;
    return nullptr;
}

void Bind(RefBase& reference, SceneObject& object, const void* type) {
    if (IsObject(type)) return reference.Bind(&object, &object);
    ComponentType& wanted = *ComponentType::WithKey(type);
    // Never null here, because Matches lets only objects through that have this component.
    Component* component = PartOf(object, wanted);
    reference.Bind(component, wanted.as(*component));
}

}

int NameSearch::AddUse(int outer) {
    uses_.push_back({outer});
    return static_cast<int>(uses_.size()) - 1;
}

void NameSearch::SetRoot(int use, SceneObject& root) { uses_[use].root = &root; }

void NameSearch::Add(SceneObject& object, int use) { objects_.push_back({&object, use}); }

void NameSearch::SetUse(SceneObject& object, int use) {
    // Must happen before Close, which copies the entries into the index; a later change would miss
    // those copies.
    for (auto written = objects_.rbegin(); written != objects_.rend(); ++written)
        if (written->object == &object) {
            written->use = use;
            return;
        }
}

void NameSearch::Close() {
    for (const Written& written : objects_) byName_[written.object->Name()].push_back(written);
}

int NameSearch::StepsInwards(int use, int from) const {
    int steps = 0;
    // Climbs from the object's use outwards until it meets `from`. If use 2 stands in 1 and 1 in
    // 0, then from 0 it is 2 steps. From 2, an object of use 0 is never met, the climb runs out
    // below zero, and it counts as outside.
    for (; use != from; use = uses_[use].outer, ++steps)
        if (use < 0) return FromOutside;
    return steps;
}

std::vector<SceneObject*> NameSearch::Matches(const SceneObject& within, int use, const void* type, std::string_view path) const {
    std::vector<SceneObject*> matches;
    int nearest = INT_MAX;
    // Without a slash, rfind gives npos, and npos + 1 is 0, so the whole path is the name.
    const std::string_view name = path.substr(path.rfind('/') + 1);
    const auto called = byName_.find(name);
    if (name != "*" && called == byName_.end()) return matches;
    for (const Written& written : name == "*" ? objects_ : called->second) {
        const Fit fit = FitOf(written.object, path);
        if (fit == Fit::No || !written.object->IsBelow(within)) continue;
        if (!IsObject(type) && !PartOf(*written.object, *ComponentType::WithKey(type))) continue;
        // Doubling puts the use before the fit: in the same use Exact is 0 and Below 1, one use
        // further in they are 2 and 3. Only the lowest number stays, with all that share it.
        const int steps = StepsInwards(written.use, use) * 2 + (fit == Fit::Below);
        if (steps > nearest) continue;
        if (steps < nearest) matches.clear();
        nearest = steps;
        matches.push_back(written.object);
    }
    return matches;
}

std::string NameSearch::Resolve(Component& component, int use, const ComponentMember& member, std::string_view path) const {
    const auto name = [&] { return fmt::format("{}: {}", component.Type().name, path); };
    // Matches and Bind dereference what WithKey gives, so an unknown class has to end here.
    if (!IsObject(member.type) && !ComponentType::WithKey(member.type))
        return name() + " is of a class that has no COMPONENT line";

    auto matches = Matches(component.Object(), use, member.type, path);
    if (matches.empty()) matches = Matches(*uses_[use].root, use, member.type, path);
    void* reference = member.In(component);
    if (member.many) {
        for (SceneObject* match : matches) Bind(static_cast<RefList*>(reference)->all.emplace_back(), *match, member.type);
    } else if (matches.size() > 1) {
        // Several equally near matches are an error for a single reference, even an optional one.
        return fmt::format("{} is there {} times", name(), matches.size());
    } else if (!matches.empty()) {
        Bind(*static_cast<RefBase*>(reference), *matches[0], member.type);
    }
    if (!matches.empty() || member.optional) return "";
    // Searches once more for objects of any kind, to tell a name that isn't there from an object
    // that lacks the component.
    if (IsObject(member.type) || Matches(*uses_[use].root, use, &TypeKey<SceneObject>::value, path).empty())
        return name() + " is missing";
    return fmt::format("{} has no {}", name(), ComponentType::WithKey(member.type)->name);
}
