/*
 * Makes the roots that scene objects stand below and runs the calls of a frame on components that
 * are switched on. Enlist puts a component into the rounds its type answers and Strike takes it
 * out; each part of the frame first starts the new ones, then walks its own round. These calls go
 * through Guard, so when one throws, the rest still run.
 */
#include "engine/scene/Stage.h"

#include <algorithm>

#include "engine/data/Problem.h"
#include "engine/scene/Component.h"

namespace {

// Components that answer a call of the frame, in the order in which they were switched on. Those that leave during a round
// leave an empty place.
struct Round {
    std::vector<Component*> members;
    bool holes = false;

    // Only empties the place: erasing it would move later members forward and make a running Go
    // skip one.
    void Strike(Component* component) {
        auto found = std::find(members.begin(), members.end(), component);
        if (found == members.end()) return;
        *found = nullptr;
        holes = true;
    }
    template <class Call>
    void Go(const char* what, Call call) {
        // The count is taken beforehand, so members added during the round wait for the next one.
        for (size_t i = 0, count = members.size(); i < count; ++i)
            if (Component* component = members[i]) Stage::Guard(*component, what, [&] { call(*component); });
        if (std::exchange(holes, false)) std::erase(members, nullptr);
    }
};

Round starts, fixedSteps, frames, lateFrames;

}

void Stage::ReportFailure(Component& component, const char* what) {
    std::string name = component.object_ ? component.Name() : "?";
    const std::string operation = std::string(component.Type().name) + "." + what;
    ReportUncaught(operation, operation + " of \"" + name + "\"");
}

SceneObject& Stage::NewRoot(const char* name, bool isInScene) {
    auto* root = new SceneObject(name);
    root->isRoot_ = true;
    root->inScene_ = isInScene;
    // Gives the anchors of children a space to refer to: around the middle pivot it reaches from
    // -960 -540 to 960 540.
    root->size_ = {1920, 1080};
    return *root;
}

SceneObject& Stage::Scene() {
    static SceneObject& scene = NewRoot("Scene", true);
    return scene;
}

SceneObject& Stage::Kept() {
    static SceneObject& kept = NewRoot("Kept", true);
    return kept;
}

SceneObject& Stage::Shelf() {
    static SceneObject& shelf = NewRoot("Shelf", false);
    return shelf;
}

// Takes the last child anew each time; the loop ends because Destroy removes it from the tree at
// once.
void Stage::ClearScene() {
    while (!Scene().children_.empty()) SceneObject::Destroy(Scene().children_.back());
}

void Stage::ClearAll() {
    ClearScene();
    while (!Kept().children_.empty()) SceneObject::Destroy(Kept().children_.back());
    FreeDestroyed();
}

void Stage::Enlist(Component& component) {
    ++changes;
    const int answers = component.Type().answers;
    if (!component.started_) starts.members.push_back(&component);
    if (answers & ComponentType::FixedStep) fixedSteps.members.push_back(&component);
    if (answers & ComponentType::Frame) frames.members.push_back(&component);
    if (answers & ComponentType::LateFrame) lateFrames.members.push_back(&component);
}

// Must test the same conditions as Enlist, or a pointer stays behind in a round.
void Stage::Strike(Component& component) {
    ++changes;
    const int answers = component.Type().answers;
    if (!component.started_) starts.Strike(&component);
    if (answers & ComponentType::FixedStep) fixedSteps.Strike(&component);
    if (answers & ComponentType::Frame) frames.Strike(&component);
    if (answers & ComponentType::LateFrame) lateFrames.Strike(&component);
}

void Stage::StartNew() {
    // Starting one may bring others to life, which start as well.
    for (size_t i = 0; i < starts.members.size(); ++i)
        if (Component* component = starts.members[i]) {
            // Set before the call: if OnStart switches its component off and on again, Enlist does
            // not put it up for a second start.
            component->started_ = true;
            Guard(*component, "OnStart", [&] { component->OnStart(); });
        }
    starts.members.clear();
}

void Stage::FixedStep() {
    StartNew();
    fixedSteps.Go("OnFixedStep", [](Component& component) { component.OnFixedStep(); });
}

void Stage::Frame() {
    StartNew();
    frames.Go("OnFrame", [](Component& component) { component.OnFrame(); });
}

void Stage::LateFrame() {
    StartNew();
    lateFrames.Go("OnLateFrame", [](Component& component) { component.OnLateFrame(); });
}

namespace {

template <class Call>
void ForAll(SceneObject& root, const char* what, Call call) {
    // The list is gathered beforehand, so each entry is tested again: an earlier call may have
    // destroyed it or switched it off.
    for (Ref<Component>& component : root.GetAllBelow<Component>())
        if (component && component->IsOn()) Stage::Guard(*component, what, [&] { call(*component); });
}

}

void Stage::Pause(bool paused) {
    for (SceneObject* root : {&Kept(), &Scene()})
        ForAll(*root, "OnPause", [paused](Component& component) { component.OnPause(paused); });
}

void Stage::Quit() {
    for (SceneObject* root : {&Kept(), &Scene()}) ForAll(*root, "OnQuit", [](Component& component) { component.OnQuit(); });
}
