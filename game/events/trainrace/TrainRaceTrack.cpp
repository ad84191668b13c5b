#include "game/events/trainrace/TrainRaceTrack.h"

#include <cmath>
#include <numbers>

#include "engine/data/Random.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Particles.h"
#include "engine/motion/Sequence.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/device/AudioManager.h"
#include "game/device/HapticManager.h"
#include "game/events/trainrace/TrainRaceBot.h"
#include "game/events/trainrace/TrainRaceStationConfig.h"
#include "game/foundation/constants/Animations.h"
#include "game/social/look/PlayerLook.h"

namespace Animations = Constants::ANIMATIONS;

COMPONENT(TrainRaceTrack, OnTrainClicked);

namespace {

constexpr float SecondsPerTicket = 0.4f, WinSpeedFactor = 1.2f;
constexpr float TrainAnticipationPx = 12, TrainAnticipationDuration = 0.1f, TrainOvershootPx = 8, TrainUndershootPx = 2;
constexpr float BotIdleStartDelayMinSeconds = 0.1f, BotIdleStartDelayMaxSeconds = 0.25f;
constexpr float MarkerPopOvershootScale = 1.15f, MarkerPopUndershootScale = 0.9f, MarkerPopPhaseDuration = 0.12f;

}

// ---- Who races here ----

void TrainRaceTrack::SetData(const TrainRaceBot* rival, int tickets, int ticketTarget,
                             const Shared<TrainRaceStationConfig>& station) {
    isFilled_ = true;
    isPlayer_ = !rival;
    isStopped_ = false;
    ticketTarget_ = std::max(1, ticketTarget);
    trainToken->SetActive(true);
    waiting->SetActive(false);
    ShowPositionMarker(false);
    SnapTrainToTickets(tickets);
    if (station) {
        const auto paint = [](Image& image, const std::string& sprite) {
            if (!sprite.empty()) image.SetSprite(sprite);
        };
        paint(*trainBodyImage, isPlayer_ ? station->TrainPlayerBody : station->OpponentsToken);
        paint(*ticketImage, station->TicketIcon);
        paint(*markerImage, station->PositionMarker);
    }
    if (rival)
        look->Show({rival->AvatarId, rival->FrameId, rival->BadgeId, rival->NameStyleId, rival->Name});
    else
        look->ShowOwn();
    StartIdleAnimation();
}

void TrainRaceTrack::SetUnjoinedOpponent(int ticketTarget) {
    isFilled_ = true;
    isPlayer_ = false;
    ticketTarget_ = std::max(1, ticketTarget);
    ShowPositionMarker(false);
    SnapTrainToTickets(0);
    trainToken->SetActive(false);
    waiting->SetActive(true);
}

// ---- Rolling ----

float TrainRaceTrack::GetMoveFactor(int stageIndex) { return stageIndex < 1 ? 1 : stageIndex == 1 ? 1.5f : 2; }

Vector2 TrainRaceTrack::PositionForTickets(int tickets) const {
    return {std::lerp(TrackStartX, TrackEndX, float(tickets) / ticketTarget_), trainToken->Position().y};
}

void TrainRaceTrack::SnapTrainToTickets(int tickets) {
    tickets = std::clamp(tickets, 0, ticketTarget_);
    Stop(trainToken);
    SetSmokeActive(false);
    trainToken->SetPosition(Vector3(PositionForTickets(tickets)));
    ticketCountText->SetText(std::to_string(tickets));
}

float TrainRaceTrack::AnimateToPosition(int fromTickets, int toTickets, int stageIndex, bool isWinner) {
    const int from = std::clamp(fromTickets, 0, ticketTarget_), to = std::clamp(toTickets, 0, ticketTarget_);
    SnapTrainToTickets(from);
    if (from == to) return 0;

    const float base = SecondsPerTicket * std::abs(to - from), ahead = to < from ? -1 : 1;
    const float run = base / GetMoveFactor(stageIndex) / (isWinner ? WinSpeedFactor : 1);
    const float start = PositionForTickets(from).x, end = PositionForTickets(to).x;
    const auto count = [this](double tickets) { ticketCountText->SetText(std::to_string(std::lrint(tickets))); };
    SetSmokeActive(true);
    Sequence()
        .Append(MoveTo(trainToken, {start - ahead * TrainAnticipationPx, Keep}, TrainAnticipationDuration, Ease::OutSine))
        .Append(MoveTo(trainToken, {end + ahead * TrainOvershootPx, Keep}, run, Ease::OutCubic))
        .Join(CountTo(this, from, to, run, count, Ease::OutQuad))
        .Append(MoveTo(trainToken, {end - ahead * TrainUndershootPx, Keep}, 0.18 * base, Ease::InOutSine))
        .Append(MoveTo(trainToken, {end, Keep}, 0.27 * base, Ease::OutSine))
        .Then([this] { SetSmokeActive(false); });
    return base;
}

// What is in the air stays there.
void TrainRaceTrack::SetSmokeActive(bool isOn) { isOn ? trainSmoke->Play() : trainSmoke->Stop(); }

void TrainRaceTrack::OnLateFrame() {
    for (const Ref<SceneObject>& wheel : wheels) {
        const float turns = trainToken->Position().x / (std::numbers::pi_v<float> * wheel->Size().x);
        wheel->SetAngles({0, 0, -360 * turns});
    }
}

void TrainRaceTrack::ShowPositionMarker(bool show) {
    Stop(positionMarker);
    const bool pops = show && !positionMarker->IsActive();
    positionMarker->SetActive(show);
    positionMarker->SetScale(pops ? 0.0f : 1.0f);
    if (!pops) return;
    Sequence()
        .Append(ScaleTo(positionMarker, MarkerPopOvershootScale, MarkerPopPhaseDuration, Ease::OutQuad))
        .Append(ScaleTo(positionMarker, MarkerPopUndershootScale, MarkerPopPhaseDuration, Ease::InOutSine))
        .Append(ScaleTo(positionMarker, 1, MarkerPopPhaseDuration, Ease::OutSine));
}

// ---- Standing ----

void TrainRaceTrack::OnEnable() {
    if (isFilled_) StartIdleAnimation();
}

void TrainRaceTrack::OnDisable() {
    Stop(trainToken);
    Stop(positionMarker);
    hasIdleStarted_ = isStopped_ = false;
}

// The rivals begin a little later, so that the trains don't rock in step.
void TrainRaceTrack::StartIdleAnimation() {
    if (!IsOn() || !trainToken->IsActive() || std::exchange(hasIdleStarted_, true)) return;
    Run(StartIdleAfterDelay(isPlayer_ ? 0 : Random::Between(BotIdleStartDelayMinSeconds, BotIdleStartDelayMaxSeconds)));
}

Task<> TrainRaceTrack::StartIdleAfterDelay(float seconds) {
    co_await Seconds(seconds);
    if (!isStopped_) trainAnimator->Play(Animations::TRAIN_IDLE, 0);
}

void TrainRaceTrack::PlayStopped() {
    isStopped_ = true;
    SetSmokeActive(false);
    trainAnimator->Play(Animations::TRAIN_STOPPED, 0);
}

void TrainRaceTrack::OnTrainClicked() {
    HapticManager::TriggerHaptic(HapticManager::HapticType::Light);
    AudioManager::Instance->Play_TrainChooClip();
}
