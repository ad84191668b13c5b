/*
 * Runs the window of a pretend advert. Open builds it and stores it in Instance, OnFrame counts
 * the time it has been up and sets isOver_ and isClosed_, and Play waits for isClosed_, destroys
 * the window and answers whether a reward is due. The game's clock and sounds are stopped in
 * OnCreate and given back in OnDestroy.
 */
#include "engine/outside/Advert.h"

#include "engine/content/Templates.h"
#include "engine/scene/Stage.h"
#include "engine/sound/Sound.h"
#include "engine/time/Clock.h"
#include "engine/ui/Image.h"
#include "engine/ui/Taps.h"
#include "engine/ui/Text.h"

COMPONENT(Advert, OnClose, OnLearnMore);

Ref<Advert> Advert::Open(const std::string& creative, bool hasReward) {
    const Ref<SceneObject> window = Templates::Make("outside/Advert", ::Stage::Kept());
    const Ref<Advert> advert = Instance = window->Get<Advert>();
    Templates::Make("outside/adverts/" + creative, advert->Stage);
    advert->hasReward_ = hasReward;
    advert->RewardToCome->SetActive(hasReward);
    advert->SkipBtn->SetActive(hasReward);
    Taps::CoverWith(window);
    return advert;
}

Task<bool> Advert::Play(Ref<Advert> advert) {
    // The window may be destroyed by something else during the wait, so the reference is tested
    // before the flag; no reward is given then.
    co_await Until([advert] { return !advert || advert->isClosed_; });
    if (!advert) co_return false;
    const bool hasEarned = advert->hasReward_ && advert->isOver_;
    SceneObject::Destroy(advert->Object());
    co_return hasEarned;
}

// True also when OnClose refuses because the countdown of an advert without a reward is still
// running.
bool Advert::HearBack() {
    if (Instance) Instance->OnClose();
    return bool(Instance);
}

void Advert::OnCreate() {
    gameSpeed_ = Clock::Scale();
    Clock::SetScale(0);
    Sound::PauseAll(true);
}

void Advert::OnDestroy() {
    Clock::SetScale(gameSpeed_);
    Sound::PauseAll(false);
}

void Advert::OnFrame() {
    Sound::PauseAll(true);  // also after the player has been away
    // Real time, because OnCreate has set the game's clock to a scale of 0.
    shownFor_ += Clock::RealDelta();
    if (!hasReward_ && shownFor_ >= LongestSeconds) isClosed_ = true;
    if (isOver_ || isClosed_) return;
    const float whole = hasReward_ ? RewardSeconds : CloseSeconds, left = whole - shownFor_;
    if (left <= 0) return EndCountdown();
    Ring->SetAmount(left / whole);
    // Rounded up, so that it never says 0: with 6 seconds in all and 2.5 gone, 3.5 are left and
    // the text says 4.
    SecondsLeft->SetText(std::to_string(static_cast<int>(std::ceil(left))));
}

void Advert::EndCountdown() {
    isOver_ = true;
    for (const Ref<SceneObject>& gone : {Countdown, RewardToCome, SkipBtn}) gone->SetActive(false);
    CloseBtn->SetActive(true);
    RewardEarned->SetActive(hasReward_);
    if (hasReward_) Earned();
}

void Advert::OnLearnMore() {
    Thanks->SetActive(true);
    Clicked();
}
