#include "game/areas/AreaProgress.h"

#include "engine/motion/Animator.h"
#include "engine/ui/Text.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/areas/AreaCompleteBinder.h"
#include "game/areas/AreaGallery.h"
#include "game/areas/AreaManager.h"
#include "game/areas/CastleButton.h"
#include "game/areas/TaskController.h"
#include "game/areas/ZovoraziArea.h"
#include "game/areas/ZovoraziAreaContent.h"
#include "game/content/DownloadConfig.h"
#include "game/dashboard/DashboardConfig.h"
#include "game/dashboard/DashboardSceneReferences.h"
#include "game/dashboard/DashboardUI.h"
#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/device/AudioManager.h"
#include "game/localization/LocalizationData.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/playerdata/FirebaseData.h"
#include "game/playerdata/NetworkData.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/Areas.h"
#include "game/playerdata/remoteconfig/AreaDataV2.h"
#include "game/playerdata/remoteconfig/AssetBundleData.h"
#include "game/rewards/RewardController.h"
#include "game/screens/PopupManager.h"
#include "game/screens/ProcessConfig.h"

COMPONENT(AreaCompleteBinder);
COMPONENT(AreaProgress, SkipAnimationAndCloseAreaScreen);

ENLIST(DashboardAutoOpen::TurnGoesOn, [] { return AreaProgress::Instance && AreaProgress::Instance->IsUnderWay(); });

using namespace ServerDataConfig;

void AreaProgress::OnCreate() {
    if (Instance) return SceneObject::Destroy(Object());
    Instance = this;
}

bool AreaProgress::CanMoveOn() { return IsNextAreaAvailable(AreaManager::Instance->CurrentArea) && CanMoveToNextArea(); }

void AreaProgress::Begin() {
    isUnderWay_ = true;
    ending_.Stop();
}

void AreaProgress::End(double seconds) {
    ending_.Stop();
    ending_ = Run(After(seconds, [this] { isUnderWay_ = false; }));
}

// ---- The chest ----

void AreaProgress::Celebrate() {
    Begin();
    Run(OpenChest());
}

Task<> AreaProgress::OpenChest() {
    TaskController::Instance->OnTaskClosed();
    if (const auto rewards = FirebaseData::GetAreaRewards(CurrentAreaUnlockedIndex()))
        co_await RewardController::PlayAreaComplete(true, *rewards);
    else
        GetAreaData()->IsAreaCompleteRewardsCollected = true;

    isCelebrating_.emplace();
    const bool goesOn = CanMoveOn();
    if (!goesOn) CastleButton::Instance->EnableAreaComingSoonUI();
    co_await Seconds(0.5);
    if (goesOn) co_return OpenAreaScreenCompleted();
    isCelebrating_.reset();
    DashboardConfig::Instance->OnMoreLevelButton();
    End();
}

// ---- The banner ----

static void Show(const Refs<Animator>& trumpets, bool isShown) {
    for (const Ref<Animator>& trumpet : trumpets) trumpet->Object().SetActive(isShown);
}

// The dog and the king leave with their screen.
static void PlayAreaCompleteCharacterAnimation(const AreaCompleteBinder& screen) {
    screen.AreaCompleteCharacter->SetActive(true);
    screen.AreaCompleteKingCharacter->Play("Area_complete_idle");
    screen.AreaCompleteDogCharacter->Play("Entry");
}

void AreaProgress::OpenAreaScreenCompleted() try {
    Begin();
    isCelebrating_.emplace();
    const Ref<SceneObject> popup = PopupManager::Instance->InstantiateLazyPopup(
        PopupManager::PopupId::AreaComplete, DashboardSceneReferences::Instance->AreaCompleteParent);
    screen_ = popup->Get<AreaCompleteBinder>();
    screen_->AreaCompleteText->SetText(LocalizationData::GetLocalizedString(Localize::AREACOMPLETED_TEXT_01) + "\n" +
                                       LocalizationData::GetLocalizedString(Localize::AREACOMPLETED_TEXT_02));
    popup->SetActive(true);
    DashboardUI::Instance->FadeOut(true);
    PlayAreaCompleteCharacterAnimation(*screen_);
    screen_->Rolls->Play("animtion0");
    fanfare_ = Run(PlayFanfare());
} catch (...) {
    AnalyticsSDK::LogException("AreaProgress.OpenAreaScreenCompleted");
    isCelebrating_.reset();
    DashboardUI::Instance->FadeIn(true);
    End();
}

Task<> AreaProgress::PlayFanfare() {
    co_await Seconds(0.5);
    AudioManager::Instance->Play_FireWorkShootClip();
    co_await Seconds(0.5);
    Show(screen_->TrumpetOpen, true);
    AudioManager::Instance->Play_TrumpateClip();
    co_await Seconds(3);
    co_await CloseAreaScreenCompleted();
}

void AreaProgress::SkipAnimationAndCloseAreaScreen() {
    if (!screen_ || std::exchange(IsSkipped, true)) return;
    screen_->AreaCompleteCharacter->SetActive(false);
    fanfare_.Stop();
    Run(CloseAreaScreenCompleted());
}

Task<> AreaProgress::CloseAreaScreenCompleted() {
    AudioManager::Instance->Stop_TrumpateClip();
    screen_->Banner->SetTrigger("IsClose");
    Show(screen_->TrumpetOpen, false);
    Show(screen_->TrumpetClose, !IsSkipped);
    if (!IsSkipped) co_await Seconds(0.5);
    CloseAreaScreen();
}

void AreaProgress::CloseAreaScreen() {
    PopupManager::Instance->DestroyLazyPopup(screen_->Object());
    isCelebrating_.reset();
    IsSkipped = false;
    AreaGallery::Instance->OnAreaCompleteViewStart();
    ZovoraziAreaContent::Instance->OnCurrentAreaView();
}

// ---- The next area ----

static Ref<ZovoraziArea> NextItem() { return ZovoraziAreaContent::Instance->ItemOf(CurrentAreaUnlockedIndex() + 1); }

void AreaProgress::NextArea() {
    Begin();
    if (!IsNextAreaAvailable(AreaManager::Instance->CurrentArea)) {
        TaskController::Instance->OnTaskClosed();
        DashboardUI::Instance->FadeIn(true);
        DashboardConfig::Instance->OnMoreLevelButton();
        return End();
    }
    const int place = CurrentAreaUnlockedIndex();
    if (AreaManager::LoadedArea(FirebaseConfig::Instance->AssetBundleData->Areas[place].BundleData.AreaId))
        return NextAreaUnlocked();

    AreaGallery::Instance->OnAreaButtonClickWithAction(nullptr);
    if (const Ref<ZovoraziArea> item = NextItem()) item->StartDownload();
    if (!NetworkData::IsInternetConnection() && !DownloadConfig::IsCachedNextArea()) return OnDownloadComplete(false);
    ProcessConfig::Instance->IsDownloading = true;
    DownloadConfig::Instance->DownloadSpecificArea(
        [self = Ref(this)](bool success) {
            if (self) self->OnDownloadComplete(success);
        },
        place);
}

void AreaProgress::OnDownloadComplete(bool success) {
    ProcessConfig::Instance->IsDownloading = false;
    if (success) {
        AreaGallery::Instance->OnAreaCloseButtonClick(nullptr);
        return NextAreaUnlocked();
    }
    if (const Ref<ZovoraziArea> item = NextItem()) item->OnDownloadFailed();
    AreaGallery::Instance->OnAreaCloseButtonClick([this] {
        DashboardConfig::Instance->ShowExceptionRaisePopup([this] { NextArea(); }, true, false);
        End();
    });
}

void AreaProgress::NextAreaUnlocked() {
    if (!CanMoveOn()) {
        DashboardUI::Instance->FadeIn(true);
        return End();
    }
    Begin();
    DownloadConfig::NextAreaUnlocked();
    AreaManager& castle = *AreaManager::Instance;
    castle.CurrentArea = CurrentAreaUnlockedIndex();
    castle.Run(castle.OpenArea());
    ProcessConfig::Instance->canCacheNextArea = true;
    CastleButton::Instance->HideTaskUnlockText();
    End(1.5);  // a first look at the new area
}
