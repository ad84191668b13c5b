/*
 * Switches on the children of the given name and all others off.
 */
#include "engine/ui/Choice.h"

COMPONENT(Choice, Show);

void Choice::Show(std::string child) {
    shown_ = std::move(child);
    for (SceneObject* one : Object().Children()) one->SetActive(one->Name() == shown_.Get());
}
