#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Event.h"

class Animator;

// The king beside a tip: he comes in, talks, and bows out.
class SkeletonHandles : public Component {
public:
    Event<> Events;  // he has come in

    void TapToContinue();  // its label calls for attention
    void Stop();

private:
    void OnCreate() override;
    void OnEnable() override { Run(ComeIn()); }
    Task<> ComeIn();

    Ref<Animator> CharacterSkeleton = InScene("King");
};
