/*
 * Links a component's own switch and tasks to its object: SetEnabled passes changes on to the
 * object, and Run keeps each task that is still going where StopTasks finds it.
 */
#include "engine/scene/Component.h"

#include "engine/data/Names.h"
#include "engine/data/Problem.h"

void Component::SetEnabled(bool enabled) {
    if (enabled_ == enabled) return;
    enabled_ = enabled;
    if (enabled && object_->inScene_) object_->SwitchOn(*this);
    if (!enabled) object_->SwitchOff(*this);
}

Running Component::Run(Task<> task) {
    if (!object_->inScene_) {
        ReportProblem(std::string(type_->name) + " of \"" + Name() + "\"", "can't run a task while it is switched off");
        return {};
    }
    // Finished routines are dropped just here, so the list may hold some until the next Run.
    std::erase_if(tasks_, [](const auto& routine) { return !routine->IsRunning(); });
    const char* function = task.Function();
    auto routine = Routine::Begin(task.Release(), [type = type_, function](std::exception_ptr error) {
        ReportUncaught(OperationName(function), "A task of " + std::string(type->name), error);
    });
    // Its first step may have switched this off.
    if (routine->IsRunning() && !object_->inScene_)
        routine->Stop();
    else if (routine->IsRunning())
        tasks_.push_back(routine);
    return Running(std::move(routine));
}

void Component::StopTasks() {
    // The list is emptied first, so whatever a stopping task does to tasks_ can't disturb this
    // loop.
    for (auto& routine : std::exchange(tasks_, {})) routine->Stop();
}
