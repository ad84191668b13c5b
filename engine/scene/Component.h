#pragma once

#include "engine/scene/ComponentType.h"
#include "engine/scene/Ref.h"
#include "engine/scene/SceneObject.h"
#include "engine/time/Running.h"
#include "engine/time/Wait.h"

struct Contact;  // engine/motion/Body.h

// A part of a scene object that gives it a look or a behaviour.
class Component : public Referable {
public:
    SceneObject& Object() const { return *object_; }
    const std::string& Name() const { return object_->Name(); }
    const ComponentType& Type() const { return *type_; }

    // Switched on: enabled itself, on an object that is active in the scene.
    bool IsOn() const { return on_; }
    bool IsEnabled() const { return enabled_; }
    void SetEnabled(bool enabled);

    template <class T>
    Ref<T> Get() const {
        return object_->Get<T>();
    }

    // Starts a task, which takes its first step at once. It ends when this component's object is switched off or destroyed,
    // or when the object is destroyed whose task it is.
    Running Run(Task<> task);
    void StopTasks();

    // Once, when the object first becomes active in a scene: all of a template's components get it before the first OnEnable.
    virtual void OnCreate() {}
    virtual void OnEnable() {}
    // Once it is on, before the first of the calls that come with each frame.
    virtual void OnStart() {}
    virtual void OnFixedStep() {}
    virtual void OnFrame() {}
    virtual void OnLateFrame() {}
    virtual void OnTap() {}
    virtual void OnContact(const Contact&) {}
    // The app goes to the background or comes back. What must last is on disk when this returns.
    virtual void OnPause(bool /*paused*/) {}
    virtual void OnQuit() {}
    virtual void OnDisable() {}
    virtual void OnDestroy() {}

private:
    friend class SceneObject;
    friend class Stage;

    SceneObject* object_ = nullptr;
    ComponentType* type_ = nullptr;
    std::vector<std::shared_ptr<Routine>> tasks_;
    bool enabled_ = true, created_ = false, on_ = false, started_ = false;
};

// Calls an operation as templates write it: `OnClaim(1)` on the nearest component upwards that has it, `Class.Operation(1)`
// on the one live object of that class.
void CallOperation(SceneObject& from, std::string_view call);
