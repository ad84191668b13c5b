#pragma once

#include <string_view>
#include <type_traits>
#include <vector>

#include "engine/scene/Setting.h"
#include "engine/time/Task.h"

class Component;

// What the engine knows of a class of components: its name in templates, what it takes from them, which calls it answers,
// and the operations that templates call by name.
class ComponentType {
public:
    enum Answers { Frame = 1, FixedStep = 2, LateFrame = 4, Tap = 8 };

    struct Operation {
        std::string_view name;
        // Arguments in their written form. False when they don't fit.
        bool (*call)(Component& on, const std::vector<std::string>& arguments);
    };

    std::string_view name = "a component";
    const void* key = nullptr;
    int answers = 0;
    std::vector<ComponentMember> members;  // known once the first one was made
    std::vector<Operation> operations;

    Component* Make();
    bool IsAbstract() const { return !make_; }
    // The component as a T, for the key of T; null when it is none.
    void* (*as)(Component& component) = nullptr;
    // The one live object of its kind, for classes that have an Instance.
    Component* (*instance)() = nullptr;

    template <class T>
    static ComponentType& Of();

    // Classes named with COMPONENT; null for others.
    static ComponentType* Named(std::string_view name);
    static ComponentType* WithKey(const void* key);
    static const std::vector<ComponentType*>& All();

    void Register(std::string_view className, std::vector<Operation> itsOperations);

private:
    friend void NoteMember(void* member, ComponentMember description);
    Component* (*make_)(void* memory) = nullptr;
    size_t size_ = 0;
    bool membersKnown_ = false;
};

namespace component {

// A class answers a call when it has its own version of it, private or not.
#define ANSWERS(Call)                                                         \
    template <class T, class Base>                                            \
    constexpr bool Answers##Call() {                                          \
        if constexpr (requires { &T::On##Call; })                             \
            return !std::is_same_v<decltype(&T::On##Call), void (Base::*)()>; \
        else                                                                  \
            return true;                                                      \
    }
ANSWERS(Frame)
ANSWERS(FixedStep)
ANSWERS(LateFrame)
ANSWERS(Tap)
#undef ANSWERS

template <class T>
concept HasInstance = requires { T::Instance.Get(); };

template <class Value>
bool ReadArgument(const std::string& text, Value& value) {
    JsonReader reader;
    return TypeOf<Value>().Read(&value, Json(text), reader);
}

void RunFor(Component& on, Task<> task);

template <class Class, class Result, class... Values>
bool Call(Class& on, Result (Class::*operation)(Values...), const std::vector<std::string>& arguments) {
    if (arguments.size() != sizeof...(Values)) return false;
    std::tuple<std::decay_t<Values>...> values;
    size_t next = 0;
    bool fits = std::apply([&](auto&... value) { return (ReadArgument(arguments[next++], value) && ...); }, values);
    if (!fits) return false;
    auto call = [&](auto&... value) { return (on.*operation)(value...); };
    if constexpr (std::is_same_v<Result, Task<>>)
        RunFor(on, std::apply(call, values));
    else
        std::apply(call, values);
    return true;
}

template <class Class, auto Member>
bool CallOperation(Component& on, const std::vector<std::string>& arguments) {
    return Call(*static_cast<Class*>(ComponentType::Of<Class>().as(on)), Member, arguments);
}

template <class T>
struct Registration {
    Registration(std::string_view name, std::vector<ComponentType::Operation> operations) {
        ComponentType::Of<T>().Register(name, std::move(operations));
    }
};

#define COMPONENT_NOTHING ()
#define COMPONENT_AGAIN4(...) COMPONENT_AGAIN3(COMPONENT_AGAIN3(COMPONENT_AGAIN3(__VA_ARGS__)))
#define COMPONENT_AGAIN3(...) COMPONENT_AGAIN2(COMPONENT_AGAIN2(COMPONENT_AGAIN2(__VA_ARGS__)))
#define COMPONENT_AGAIN2(...) COMPONENT_AGAIN1(COMPONENT_AGAIN1(COMPONENT_AGAIN1(__VA_ARGS__)))
#define COMPONENT_AGAIN1(...) __VA_ARGS__
#define COMPONENT_OPERATIONS(Class, ...) __VA_OPT__(COMPONENT_AGAIN4(COMPONENT_OPERATION(Class, __VA_ARGS__)))
#define COMPONENT_OPERATION(Class, Name, ...) \
    {#Name, &component::CallOperation<Class, &Class::Name>}, __VA_OPT__(COMPONENT_NEXT COMPONENT_NOTHING(Class, __VA_ARGS__))
#define COMPONENT_NEXT() COMPONENT_OPERATION

}

// Stands once in the .cpp of a class of components, with the operations that templates may call:
// COMPONENT(SpinWheelPopup, OnSpin, OnClose);
#define COMPONENT(Class, ...) \
    static const component::Registration<Class> Class##Registration(#Class, {COMPONENT_OPERATIONS(Class, __VA_ARGS__)})

template <class T>
ComponentType& ComponentType::Of() {
    static ComponentType type = [] {
        ComponentType made;
        made.key = &TypeKey<T>::value;
        made.size_ = sizeof(T);
        if constexpr (component::AnswersFrame<T, Component>()) made.answers |= Frame;
        if constexpr (component::AnswersFixedStep<T, Component>()) made.answers |= FixedStep;
        if constexpr (component::AnswersLateFrame<T, Component>()) made.answers |= LateFrame;
        if constexpr (component::AnswersTap<T, Component>()) made.answers |= Tap;
        made.as = [](Component& component) -> void* { return dynamic_cast<T*>(&component); };
        if constexpr (!std::is_abstract_v<T>) made.make_ = [](void* memory) -> Component* { return new (memory) T; };
        if constexpr (component::HasInstance<T>) made.instance = []() -> Component* { return T::Instance.Get(); };
        return made;
    }();
    return type;
}
