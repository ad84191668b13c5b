#include "game/events/shared/PackTrail.h"

#include <algorithm>

#include "engine/data/Preferences.h"
#include "engine/motion/Animator.h"
#include "engine/ui/Text.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/device/AudioManager.h"
#include "game/events/EventAnalytics.h"
#include "game/events/EventManager.h"
#include "game/events/IEvent.h"
#include "game/events/IEventUserProgress.h"
#include "game/events/shared/EventPack.h"
#include "game/events/shared/EventTimer.h"
#include "game/events/shared/MilestoneTooltip.h"
#include "game/foundation/Extensions.h"
#include "game/foundation/UnbiasedTime.h"
#include "game/screens/Popups.h"
#include "game/screens/StackManager.h"
#include "game/widgets/HomeIcon.h"
#include "game/widgets/Tooltip.h"

// ---- The icon ----

void PackTrail::OnStart() {
    UnbiasedTime::OnTimeUpdate.Add(this, [this] {
        if (isTicking_) TimeHandle();
    });
}

void PackTrail::ToggleEventIconVisibilty(bool isShown) { EventIcon->Object().SetActive(isShown); }

void PackTrail::ShowEvent() {
    ToggleEventIconVisibilty(true);
    SetJewel(!event_->UserProgress->IsEventStarted || Preferences::GetInt(jewelKey_) == 1);
    StartTimer();
}

void PackTrail::HideEvent() {
    StopTimer();
    ToggleEventIconVisibilty(false);
    EventManager::Instance->VerifyRunningEvents();
    event_ = nullptr;
}

void PackTrail::SetJewel(bool isShown) {
    Preferences::SetInt(jewelKey_, isShown);
    EventIcon->SetBadge(isShown);
}

// ---- Its countdown ----

bool PackTrail::IsEventTimerCompleted() const try {
    if (!event_ || !event_->UserProgress) return true;
    return EventTimer::HasRunOut(*event_->UserProgress);
} catch (...) {
    AnalyticsSDK::LogException(Tag("IsEventTimerCompleted"));
    return true;
}

void PackTrail::StartTimer() try {
    const IEventUserProgress& run = *event_->UserProgress;
    if (run.JoinTime() == DateTime::Min || run.EventEndTimeInUTCString.empty()) {
        event_->BeginRun();
        EventAnalytics::LogEventStart(*event_, 1);
    }
    isTicking_ = true;
    TimeHandle();
} catch (...) {
    AnalyticsSDK::LogException(Tag("StartTimer"));
}

void PackTrail::StopTimer() {
    isTicking_ = false;
    SetTimerText(EventTimer::FinishedText());
}

void PackTrail::TimeHandle() try {
    if (!EventTimer::MayTick()) return;
    if (!IsEventTimerCompleted()) return SetTimerText(Extensions::FormatTimeSpan(event_->RemainingPlayableEventTime()));
    const bool isNews = isTicking_;
    StopTimer();
    if (isNews) OnTimeOver();
} catch (...) {
    AnalyticsSDK::LogException(Tag("TimeHandle"));
}

void PackTrail::SetTimerText(const std::string& time) {
    EventIcon->SetLabel(time);
    if (mapper_) mapper_->PopupTimeText->SetText(time);
}

// ---- The popup ----

bool PackTrail::IsPopupShown() const {
    return mapper_ && std::ranges::count(StackManager::Instance->Stacks, Ref(mapper_->Object())) > 0;
}

Task<bool> PackTrail::LoadPopup(std::string resourcePath, const char* tag) {
    mapper_ = co_await PopupLazyLoader::Ensure(mapper_, resourcePath, Object(), tag);
    co_return bool(mapper_);
}

Running PackTrail::ShowPopup() {
    TimeHandle();
    SetJewel(false);
    AudioManager::Instance->OnPopupOpenSound(0);
    mapper_->Object().SetLast();  // another event's popup may have sent the player here
    return Extends::OpenPopup(mapper_->Object());
}

void PackTrail::ClosePopup() {
    AudioManager::Instance->OnPopupCloseSound(0);
    mapper_->LockedToastMessage->Hide();
    mapper_->ChestTooltip->Bubble()->Hide();
    Extends::ClosePopup(mapper_->Object());
}

// It waits by the clock: who closes the popup meanwhile switches the animator off.
Task<> PackTrail::PlayShuffle() {
    AudioManager::Instance->PlayMagicSwooshSound();
    mapper_->PlayableDir->Play("Shuffle", 0);
    co_await Seconds(mapper_->PlayableDir->Length("Shuffle"));
    StopShuffle();
}

void PackTrail::StopShuffle() { mapper_->PlayableDir->Reset(); }

void PackTrail::ShowLockedToast(const SceneObject& pack) {
    mapper_->LockedToastMessage->PointAt(pack);
    mapper_->LockedToastMessage->Show();
}

void PackTrail::ShowContents(const EventPack& pack, const SceneObject& chest) {
    if (IsMoving() || mapper_->ChestTooltip->Bubble()->IsShown()) return;
    AudioManager::Instance->OnButtonClick();
    mapper_->ChestTooltip->Show(pack, chest);
}
