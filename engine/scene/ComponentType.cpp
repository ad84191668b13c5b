/*
 * Keeps the register of component classes, makes their components and calls their operations by
 * name. Register enters a class under its name and its key. The first Make of a class also learns
 * where its settings and references lie, as NoteMember is called while the constructor runs.
 * CallOperation takes a call as templates write it, finds a component that answers and hands it
 * the arguments as text.
 */
#include "engine/scene/ComponentType.h"

#include <algorithm>
#include <new>
#include <unordered_map>
#include <utility>

#include "engine/data/Names.h"
#include "engine/data/Problem.h"
#include "engine/scene/Component.h"

namespace {

std::vector<ComponentType*>& Known() {
    static std::vector<ComponentType*> all;
    return all;
}

std::unordered_map<std::string_view, ComponentType*>& ByName() {
    static std::unordered_map<std::string_view, ComponentType*> all;
    return all;
}
std::unordered_map<const void*, ComponentType*>& ByKey() {
    static std::unordered_map<const void*, ComponentType*> all;
    return all;
}

// The first component of a class that is being made: its settings and references note themselves while they are constructed.
struct First {
    ComponentType* type = nullptr;
    char* memory = nullptr;
    size_t size = 0;
};
First first;

}

// Notes a member by its distance from the start of the memory being filled. Whatever lies outside
// that memory, or is constructed when no first component is being made, is passed over.
void NoteMember(void* member, ComponentMember description) {
    const ptrdiff_t at = static_cast<char*>(member) - first.memory;
    if (!first.type || at < 0 || at >= static_cast<ptrdiff_t>(first.size)) return;
    description.at = at;
    first.type->members.push_back(description);
}

Component* ComponentType::Make() {
    void* memory = ::operator new(size_);
    if (membersKnown_) return make_(memory);

    // The constructor may itself make the first component of another class, so the outer one is
    // put aside and restored afterwards.
    const First outer = std::exchange(first, {this, static_cast<char*>(memory), size_});
    Component* component = make_(memory);
    first = outer;
    // Distances were taken from the start of the memory, but are used from the Component part. If
    // that part begins 16 bytes in, a member noted at 40 ends up at 24.
    const ptrdiff_t base = reinterpret_cast<char*>(component) - static_cast<char*>(memory);
    for (ComponentMember& member : members) member.at -= base;
    membersKnown_ = true;
    return component;
}

void ComponentType::Register(std::string_view className, std::vector<Operation> itsOperations) {
    // A class that is written in several files may name its operations in each of them.
    operations.insert(operations.end(), itsOperations.begin(), itsOperations.end());
    // The name is already set when a further file registers the same class: its operations were
    // added above, and the class isn't listed twice.
    if (std::exchange(name, className) == className) return;
    Known().push_back(this);
    ByName()[name] = this;
    ByKey()[key] = this;
}

const std::vector<ComponentType*>& ComponentType::All() { return Known(); }

ComponentType* ComponentType::Named(std::string_view name) {
    auto found = ByName().find(name);
    return found == ByName().end() ? nullptr : found->second;
}

ComponentType* ComponentType::WithKey(const void* key) {
    auto found = ByKey().find(key);
    return found == ByKey().end() ? nullptr : found->second;
}

void component::RunFor(Component& on, Task<> task) { on.Run(std::move(task)); }

// ---- Operations by name ----

namespace {

// The component's own class comes first, then any registered class that it can be cast to.
const ComponentType::Operation* FindOperation(Component& component, std::string_view name) {
    for (const auto& operation : component.Type().operations)
        if (operation.name == name) return &operation;
    // One that it has from a class above.
    for (ComponentType* type : ComponentType::All())
        for (const auto& operation : type->operations)
            if (operation.name == name && type->as(component)) return &operation;
    return nullptr;
}

}

void CallOperation(SceneObject& from, std::string_view call) {
    const std::string where = "The call " + std::string(call) + " of \"" + from.Name() + "\"";
    std::string_view name = call.substr(0, call.find('('));
    std::vector<std::string> arguments;
    if (name.size() < call.size()) {
        // "OnClaim(1, 2)" gives the name "OnClaim" and the list "1, 2", which the loop splits into
        // "1" and "2".
        std::string_view list = call.substr(name.size() + 1, call.rfind(')') - name.size() - 1);
        while (!Trimmed(list).empty()) {
            // Without a further comma the whole rest is the last argument, and the list then
            // becomes empty.
            const size_t comma = std::min(list.find(','), list.size());
            arguments.emplace_back(Trimmed(list.substr(0, comma)));
            list.remove_prefix(std::min(comma + 1, list.size()));
        }
    }

    Component* on = nullptr;
    const ComponentType::Operation* operation = nullptr;
    // With a dot, the class before it must be registered and have a live instance; the object that
    // the call came from plays no part.
    if (const size_t dot = name.find('.'); dot != name.npos) {
        ComponentType* type = ComponentType::Named(name.substr(0, dot));
        if (type && type->instance) on = type->instance();
        if (on) operation = FindOperation(*on, name.substr(dot + 1));
    } else {
        // The search starts at the calling object itself and ends at the first component that has
        // the operation.
        for (SceneObject* object = &from; object && !operation; object = object->Parent().Get())
            for (Component* component : object->Components()) {
                operation = FindOperation(*component, name);
                if (!operation) continue;
                on = component;
                break;
            }
    }
    if (!operation) return ReportProblem(where, "nobody answers it");
    try {
        if (!operation->call(*on, arguments)) ReportProblem(where, "its arguments don't fit");
    } catch (...) {
        ReportUncaught(std::string(on->Type().name) + "." + std::string(operation->name), where);
    }
}
