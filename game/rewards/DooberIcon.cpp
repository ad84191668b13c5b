#include "game/rewards/DooberIcon.h"

#include "engine/data/Preferences.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Particles.h"
#include "engine/ui/Text.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/Animations.h"
#include "game/foundation/constants/PreferenceKeys.h"
#include "game/foundation/constants/Time.h"

namespace Animations = Constants::ANIMATIONS;

COMPONENT(DooberIcon, OnSingleDooberAnimationComplete, OnMidpointOfDoober1Anim, OnTextChangeFor2x);

using enum DooberAnimationType;

static void Report(const char* handler, const std::exception& problem) {
    AnalyticsSDK::LogActivityEvent(
        Constants::AnalyticsEvents::DEV_EXCEPTION_EVENT,
        {.kingdom = handler, .phylum = "Exception", .analyticsClass = problem.what(), .order = AnalyticsSDK::NowText()});
}

// ---- They start ----

// Of doubled ones only the first half starts here; the label sends the others after them.
Task<> DooberIcon::Fly(int count, bool areDoubled) {
    constexpr double apart = 0.1, flight = 1.8, doubling = 0.5;
    const int first = areDoubled ? count / 2 : count, room = DooberParent->ChildCount() - 1;
    const Ref<SceneObject> label = DooberParent->Child(0);
    const auto say = [text = label->GetBelow<Text>()](int number) { text->SetText("+" + std::to_string(number)); };
    DooberCount = count;
    CountDoober = std::min(count, room);
    for (SceneObject* slot : DooberParent->Children()) slot->SetActive(slot->Place() == 0);
    DooberParent->SetActive(true);
    say(first);
    OnDoubled.RemoveOf(this);
    OnDoubled.Add(this, say);
    label->GetBelow<Animator>()->Play(areDoubled ? "Doubles" : "Counts");

    for (int slot = 1; slot <= count; slot++) {
        if (slot <= std::min(first, room)) DooberParent->Child(slot)->SetActive(true);
        if (slot < count) co_await Seconds(apart);
    }
    co_await Seconds(flight + (areDoubled ? doubling : 0));
}

// ---- They land ----

void DooberIcon::OnSingleDooberAnimationComplete() try {
    const DooberAnimationType type = dooberType;
    if (type == Leaderboard) IconAnimator->Play(Animations::LEADERBOARD_TROPHY_ICON_ANIM_WHEN_DOOBER_JUMPS_IN, 0);
    if (type == MonthlyPass || type == SkyDash) IconAnimator->Play(Animations::MP_GEM_WHEN_DOOBER_JUMPS_IN, 0);
    OnFeedback();
    if (type == Leaderboard ? ++CountDoober != DooberCount : --CountDoober > 0) return;
    CountDoober = 0;
    Run(FinalAnimation());
} catch (const std::exception& problem) {
    Report("OnSingleDooberAnimationComplete", problem);
}

Task<> DooberIcon::FinalAnimation() {
    const DooberAnimationType type = dooberType;
    if (type == TrainRace) OnLastTicket();
    if (type != Leaderboard) co_await Seconds(Constants::Time::GEM_FDBK_DURATION);
    if (LastDooberParticleEffect) LastDooberParticleEffect->Play();
    if (type == Leaderboard) {
        IconAnimator->Play(Animations::LEADERBOARD_TROPHY_ICON_SHEEN_SPIN_AND_JUMP);
        co_return;
    }
    if (type == MonthlyPass || type == SkyDash)
        IconAnimator->Play(IsXLVersionRunning ? Animations::HUD_ICON_XL_COLOR_IDLE : Animations::HUD_ICON_IDLE);
    co_await Seconds(0.1);
    DooberParent->SetActive(false);
}

// ---- Double rewards ----

void DooberIcon::SetFirstHalfSpeed(float speed) {
    for (int slot = 1; slot <= DooberCount / 2 && slot < DooberParent->ChildCount(); slot++)
        DooberParent->Child(slot)->Child(0)->Get<Animator>()->SetSpeed(speed);
}

void DooberIcon::OnMidpointOfDoober1Anim() try {
    if (Preferences::GetInt(Constants::PlayerPrefsKeys::IS_2X_INFINITE) == 1) SetFirstHalfSpeed(0);
} catch (const std::exception& problem) {
    Report("OnMidpointOfDoober1Anim", problem);
}

void DooberIcon::OnTextChangeFor2x() try {
    OnDoubled(DooberCount);
    Run(ResumePausedDoobers());
    for (int slot = DooberCount / 2 + 1; slot <= DooberCount && slot < DooberParent->ChildCount(); slot++)
        DooberParent->Child(slot)->SetActive(true);
} catch (const std::exception& problem) {
    Report("OnTextChangeFor2x", problem);
}

Task<> DooberIcon::ResumePausedDoobers() {
    co_await Seconds(0.6);
    SetFirstHalfSpeed(1);
}
