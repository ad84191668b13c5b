#include "game/specials/pirate/PirateCardHandle.h"

#include "engine/motion/Animator.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"

COMPONENT(PirateCardHandle);

bool PirateCardHandle::Shows(std::string_view pose) const { return Skeleton->Current() == pose; }

void PirateCardHandle::Play(std::string_view pose) {
    playing_.Stop();
    calming_.Stop();
    Get<Canvas>()->SetLifts(pose == Attack);  // he leans over the cards beside his own
    Skeleton->SetSpeed(1);
    Skeleton->Play(pose, 0);
}

Task<> PirateCardHandle::PlayOnce(std::string_view pose) {
    co_await Seconds(Skeleton->Length(pose));
    EventComplete();
}

void PirateCardHandle::EventComplete() {
    // A listener may begin the next thing, and listen for its end.
    std::exchange(CompletedAction, {})();
}

void PirateCardHandle::Open() {
    if (Shows(Entry)) return EventComplete();
    Play(Entry);
    playing_ = Run(PlayOnce(Entry));
}

void PirateCardHandle::IdleStop() {
    if (Shows(Calm)) return;
    const float speed = Skeleton->Speed();
    Play(Calm);
    calming_ = CountTo(this, speed, 1, 0.5, [this](double now) { Skeleton->SetSpeed(static_cast<float>(now)); }, Ease::OutCirc);
}

void PirateCardHandle::IdleAnimation() {
    if (!Shows(Idle)) Play(Idle);
}

void PirateCardHandle::AttackAnimation() {
    if (Shows(Attack)) return;
    Play(Attack);
    playing_ = Run(PlayOnce(Attack));
}

void PirateCardHandle::Close() {
    TimeTweener.Stop();
    isPaused_ = false;
    CompletedAction.Clear();
    if (!IsOn()) return Object().SetActive(false);
    Play(Exit);
    playing_ = Run(Leave());
}

Task<> PirateCardHandle::Leave() {
    co_await Seconds(Skeleton->Length(Exit));
    Object().SetActive(false);
}

void PirateCardHandle::Pause() {
    if (!TimeTweener) return;
    TimeTweener.SetPaused(isPaused_ = true);
    IdleStop();
}

void PirateCardHandle::Resume() { TimeTweener.SetPaused(isPaused_ = false); }
