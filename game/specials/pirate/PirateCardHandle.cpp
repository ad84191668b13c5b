#include "game/specials/pirate/PirateCardHandle.h"

#include "engine/ui/Canvas.h"

COMPONENT(PirateCardHandle);

Animator::Playing PirateCardHandle::Play(std::string_view pose) {
    leaving_.Stop();
    calming_.Stop();
    Get<Canvas>()->SetLifts(pose == Attack);  // he leans over the cards beside his own
    Skeleton->SetSpeed(1);
    return Skeleton->Play(pose, 0);
}

Task<> PirateCardHandle::Open() { co_await Play(Entry); }
Task<> PirateCardHandle::AttackAnimation() { co_await Play(Attack); }

void PirateCardHandle::IdleStop() {
    if (Skeleton->Current() == Calm) return;
    const float speed = Skeleton->Speed();
    Play(Calm);
    calming_ = CountTo(this, speed, 1, 0.5, [this](double now) { Skeleton->SetSpeed(static_cast<float>(now)); }, Ease::OutCirc);
}

void PirateCardHandle::IdleAnimation(float speed) {
    if (Skeleton->Current() != Idle) Play(Idle);
    Skeleton->SetSpeed(speed);
}

void PirateCardHandle::Close() {
    if (!IsOn()) return Object().SetActive(false);
    leaving_ = Run(Leave());
}

Task<> PirateCardHandle::Leave() {
    co_await Play(Exit);
    Object().SetActive(false);
}
