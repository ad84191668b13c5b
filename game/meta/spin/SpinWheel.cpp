#include "game/meta/spin/SpinWheel.h"

#include <algorithm>

#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/foundation/constants/Animations.h"
#include "game/meta/spin/SpinWheelConfig.h"
#include "game/meta/spin/SpinWheelTimeHandle.h"
#include "game/meta/spin/SpinWheelUI.h"
#include "game/playerdata/FirebaseData.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/rewards/RewardController.h"
#include "game/screens/InputLock.h"

COMPONENT(SpinWheel);

static constexpr int WholeTurns = 4;
static constexpr double TurnSeconds = WholeTurns * 2.76 / 2;

static SpinWheelConfig& Wheel() { return *SpinWheelConfig::Instance; }

// What the chances leave to 100 goes to the last slot.
FirebaseData::Slots SpinWheel::Draw() { return FirebaseData::RandomSpinSlotSelection().value_or(Wheel().SpinSlotData.back()); }

void SpinWheel::KeepPending(const FirebaseData::Slots& prize) { RewardController::SaveSpinSlots(prize.ID, prize.Amount); }

void SpinWheel::StartSpinWheel() { StartSpinWheelWithResult(Draw()); }

void SpinWheel::StartSpinWheelWithResult(const FirebaseData::Slots& preSelectedSlot) {
    if (!Wheel().IsIdle()) return;
    Wheel().SelectedSlots = preSelectedSlot;
    Run(StartSpin());
}

// A purchase may come in late, when the wheel is free again: it gets a premium prize all the same, and the free spin stays.
void SpinWheel::PremiumRandomRewardGenerator() {
    if (ServerDataConfig::SpinIndexElement() != SpinIndex::Premium) {
        ServerDataConfig::SetSpinIndex(SpinIndex::Premium);
        RewardController::SaveSpinData({});
        SpinWheelTimeHandle::Instance->IsFreeSpinEarn = false;
    }
    Wheel().SetSpinSlotData();
    KeepPending(Wheel().SelectedSlots = Draw());
    if (Wheel().IsSpinOn) SpinWheelUI::Instance->ShowSpin(Wheel().SpinSlotData);
}

void SpinWheel::OnPremiumSpinStart() { StartSpinWheelWithResult(Wheel().SelectedSlots); }

float SpinWheel::GetWheelAngle() {
    const int index = Wheel().SpinSlotData.IndexWhere([](const auto& slot) { return Wheel().IsSelectedSlotFound(slot); });
    return WholeTurns * 360 - 360.0f / Wheel().SpinSlotData.Count() * std::max(index, 0);
}

Task<> SpinWheel::StartSpin() try {
    const Ref<SpinWheelPopupMapper> popup = SpinWheelUI::Instance->Popup;
    const FirebaseData::Slots prize = Wheel().SelectedSlots;
    const float MaxAngle = GetWheelAngle();
    Wheel().IsSpinning = true;
    InputLock quiet;
    popup->LightsAnimator->Play(Constants::ANIMATIONS::SPIN_LIGHT_ANIM);
    popup->King->Play("Pushes");
    co_await Seconds(0.83);

    KeepPending(prize);
    const auto turn = [this, circle = popup->SpinWheelCircle, MaxAngle](double time) {
        SpinPointerSpeed = TurnCurve->At(static_cast<float>(time))[0];
        circle->SetAngles({0, 0, -MaxAngle * SpinPointerSpeed});
    };
    co_await CountTo(popup, 0, -1, TurnSeconds, turn, Ease::Linear);
    popup->SpinWheelCircle->SetAngles({0, 0, -MaxAngle});
    popup->Glow->SetActive(true);
    popup->King->Play("Cheers");
    co_await Seconds(1.1);

    quiet.End();
    Wheel().IsSpinning = false;
    Wheel().OnSpinClosed(false, false);
    RewardController::GiveSpinWheelReward(prize.ID, prize.Amount);
    popup->Lights->SetActive(false);
} catch (...) {
    AnalyticsSDK::LogException("SpinWheel.StartSpinWheelWithResult");
    Wheel().IsSpinning = false;
}
