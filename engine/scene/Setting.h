#pragma once

#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>

#include "engine/data/JsonTypes.h"
#include "engine/draw/Color.h"
#include "engine/draw/Geometry.h"
#include "engine/scene/Ref.h"

class Component;

// What a component takes from its template: the values it can be given there, and the objects it finds there by name.
// Each type's members are noted once, when its first component is made.

struct ComponentMember {
    const char* name;
    ptrdiff_t at = 0;  // from the component's own address
    void* In(Component& component) const { return reinterpret_cast<char*>(&component) + at; }
    const void* In(const Component& component) const { return reinterpret_cast<const char*>(&component) + at; }

    // For a setting:
    const ValueType* value = nullptr;
    void (*copy)(void* to, const void* from) = nullptr;

    // For a reference: the key of its type, as ComponentType knows it.
    const void* type = nullptr;
    bool many = false, optional = false;
};

// Called by settings and references while they are constructed.
void NoteMember(void* member, ComponentMember description);

template <class T>
struct TypeKey {
    static inline char value;
};

// `Ref<Image> Wheel = InScene("Wheel");` is found by name when the template is loaded, and must be there exactly once.
struct SceneName {
    const char* name;
    bool optional = false;
};
constexpr SceneName InScene(const char* name) { return {name}; }
constexpr SceneName Maybe(const char* name) { return {name, true}; }

template <class T>
Ref<T>::Ref(const SceneName& name) {
    NoteMember(this, {.name = name.name, .type = &TypeKey<T>::value, .optional = name.optional});
}

template <class T>
Refs<T>::Refs(const SceneName& name) {
    NoteMember(this, {.name = name.name, .type = &TypeKey<T>::value, .many = true, .optional = name.optional});
}

// A value that a template may set, by an attribute of this name: `Setting<float> TurnSeconds{"TurnSeconds", 4.5f};`
// A list takes the elements of this name inside the component.
template <class T>
class Setting {
public:
    explicit Setting(const char* name, T value = T()) : value_(std::move(value)) {
        NoteMember(this, {.name = name, .value = &TypeOf<T>(), .copy = [](void* to, const void* from) {
                              static_cast<Setting*>(to)->value_ = static_cast<const Setting*>(from)->value_;
                          }});
    }
    Setting(const Setting&) = delete;
    Setting& operator=(const Setting& other) {
        value_ = other.value_;
        return *this;
    }
    Setting& operator=(T value) {
        value_ = std::move(value);
        return *this;
    }

    operator const T&() const { return value_; }
    const T& Get() const { return value_; }
    T& Get() { return value_; }
    const T* operator->() const { return &value_; }
    T* operator->() { return &value_; }

private:
    T value_;
};

// Two numbers, such as the shortest and the longest life of a spark; one number stands for both.
struct Range {
    float from = 0, to = 0;
    bool operator==(const Range&) const = default;
};

// Reads numbers parted by spaces and tells how many there are; -1 when something else stands there.
int ReadNumbers(std::string_view text, std::span<float> to);

// Written in templates as "#f6c453", "120 -40" and "0.4 0.8".
template <class T>
struct TextValueType {
    static bool Write(const void* value, JsonWriter& to);
    static bool Read(void* value, const Json& from, JsonReader& reader);
};
template <>
struct ValueTypeOf<Color> : TextValueType<Color> {};
template <>
struct ValueTypeOf<Vector2> : TextValueType<Vector2> {};
template <>
struct ValueTypeOf<Vector3> : TextValueType<Vector3> {};
template <>
struct ValueTypeOf<Range> : TextValueType<Range> {};
