#include "game/events/stamps/lobby/StampCollectionLobby.h"

#include <fmt/format.h>

#include "engine/content/Templates.h"
#include "engine/motion/Animator.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Text.h"
#include "engine/ui/Ui.h"
#include "game/events/stamps/StampAnalytics.h"
#include "game/events/stamps/StampCollectionEventController.h"
#include "game/events/stamps/StampScreens.h"
#include "game/events/stamps/lobby/PrizeTooltip.h"
#include "game/events/stamps/lobby/StampLayoutPreset.h"
#include "game/events/stamps/lobby/StampPackCategory.h"
#include "game/events/stamps/lobby/StampPacksPagedViewV2.h"
#include "game/experiments/StorePack.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Animations.h"
#include "game/localization/LocalizationData.h"
#include "game/screens/Closing.h"
#include "game/screens/ProcessConfig.h"
#include "game/screens/StackManager.h"
#include "game/social/look/PlayerLook.h"
#include "game/store/StoreConfig.h"

using Lobby = StampCollectionLobby;
using StampScreens::Dress;

COMPONENT(StampCollectionLobby, OnCloseButtonClick, OnRedeemStarsButtonClick, OnGrandPrizeButtonClick,
          OnGrandPrizeChestButtonClick, OnInfoButtonClick);

static const Ref<StampCollectionEventController>& stamps = StampCollectionEventController::Instance;

// As many as the album, the event and the player's progress all have
static List<StampPacksPagedData> Packs() {
    StampPacksPagedData pack{stamps->GetCollection(), stamps->GetStampCollectionEvent(),
                             stamps->GetUserStampCollectionEventProgress()};
    const int count =
        std::min({pack.Album->Packs.Count(), pack.Event->Collections.Count(), pack.Player->CurrentCollectionProgress.Count()});
    List<StampPacksPagedData> packs;
    for (; pack.Index < count; pack.Index++) packs.Add(pack);
    return packs;
}

// ---- The timer ----

void Lobby::OnCreate() try {
    if (!stamps) return;
    stamps->OnTimerUpdate.Add(this, &Lobby::TimerHandler);
    const auto progress = stamps->GetUserStampCollectionEventProgress();
    if (progress->HasCompletedAllPacks && progress->HasCollectedCollectionRewards)
        TimerHandler(false, LocalizationData::GetLocalizedString(Localize::EVENT_ICON_COMPLETED_TEXT));
    else
        stamps->NotifyTimerTo([this](bool isRunning, const std::string& text) { TimerHandler(isRunning, text); });
} catch (...) {
    AnalyticsSDK::LogException("StampCollectionLobby.SetupTimer");
}

void Lobby::TimerHandler(bool isRunning, const std::string& text) {
    timerText->SetText(text);
    if (!isRunning) timerClockAnimator->Play(Constants::ANIMATIONS::TIMER_IDLE);
}

// ---- What it shows ----

void Lobby::Refresh() try {
    if (!stamps) return;
    if (!isThemeSetup) SetupTheme();
    collectionTitleText->SetText(stamps->GetCurrentCollectionName());
    collector_->ShowOwn();
    SetGrandPrizeImage();
    SetPackCompletionProgressBar();
    redeemStarsNotif->SetActive(stamps->CanAnyStarChestBeOpened());
    SetupPacks();
    Ui::Arrange();
    scrollRect->SetPositionY(1);
    SetupFtue(Guide::AtInfoButton);
    if (const List<StorePack> offers = StampLayoutPreset::GetStorePacksWithEnvelopes(); !offers.empty())
        StoreConfig::Instance->SetStore(offers, true, OpenIndent::Stamp);
} catch (...) {
    AnalyticsSDK::LogException("StampCollectionLobby.OnEnable");
}

void Lobby::SetupTheme() try {
    const auto theme = stamps->GetCollection()->theme;
    if (!theme) throw std::runtime_error("No theme details found");
    Dress(motdImage, theme->MotdImage);
    Dress(motdBGImage, theme->MotdBGImage);
    Dress(redeemStarHUDImage, theme->RedeemStarHUD);
    Dress(redeemStarChestImage, theme->RedeemStarChest);
    Dress(grandPrizeBGImage, theme->GrandPrizeBG);
    Dress(timerBgImage, theme->TimerBg);
    Dress(progressBarBgImage, theme->ProgressBarBg);
    Dress(closeButtonImage, theme->CloseButtonImage);
    Dress(infoButtonImage, theme->InfoButtonImage);
    Dress(themeBgImage, theme->ThemeBg);
    Dress(themePatternImage, theme->ThemePattern);
    titleHeaderBG->SetColor(stamps->GetCollection()->MotdDetails->PopupHeaderColor);
    isThemeSetup = true;
} catch (...) {
    AnalyticsSDK::LogException("StampCollectionLobby.SetupTheme");
}

void Lobby::SetGrandPrizeImage() {
    const auto theme = stamps->GetCollection()->theme;
    if (!theme) return;
    Dress(grandPriceImage, theme->CollectionGrandPriceImage);
    if (stamps->IsGrandCollectionRunning()) Dress(grandPriceImage, theme->GrandCollectionGrandPriceImage);
}

void Lobby::SetPackCompletionProgressBar() {
    const int collected = stamps->GetCurrentCollectedStampsCount(), total = stamps->GetTotalStampsCount();
    countText->SetText(fmt::format("{}/{}", collected, total));
    packCompletionProgressBar->SetShare(float(collected) / std::max(total, 1));
    grandPrizeChestImage->SetSprite(stamps->IsGrandCollectionRunning() ? grandCollectionRewardChest : collectionRewardChest);
}

void Lobby::SetupPacks() try {
    for (const StampPacksPagedData& pack : Packs()) {
        if (!stampPacks.Has(pack.Index))
            stampPacks.Add(Templates::Make("StampCollection/PackCover", stampPacksParent)->Get<StampPackCategory>());
        stampPacks[pack.Index]->Object().SetName(pack.Pack().PackId);
        stampPacks[pack.Index]->Init(pack, [this, page = pack.Pack().PackOrder] { OpenPack(page); });
    }
} catch (...) {
    AnalyticsSDK::LogException("StampCollectionLobby.SetupPacks");
}

void Lobby::UpdateJewelNotifs() try {
    const auto progress = stamps->GetUserStampCollectionEventProgress();
    for (int i = 0; i < stampPacks.Count(); i++)
        stampPacks[i]->UpdateJewelNotif(progress->CurrentCollectionProgress[i].UnseenStampCount);
} catch (...) {
    AnalyticsSDK::LogException("StampCollectionLobby.UpdateJewelNotifs");
}

// ---- Its buttons ----

// Not while another of its popups is on the way.
bool Lobby::TakesTap() {
    tooltip_->Hide();
    return StackManager::Instance->PeekScreen() == Ref(Object());
}

void Lobby::OpenPack(int packOrder) {
    if (!TakesTap()) return;
    CloseFtue(Guide::AtPacks);
    List<StampPacksPagedData> packs = Packs();
    stampPacksPagedView->TotalPackCount = packs.Count();
    stampPacksPagedView->OnClose = [this] { CloseStampPackDetailsPopup(); };
    StampScreens::Open(stampPacksPagedView);
    stampPacksPagedView->Init(std::move(packs), packOrder);
}

void Lobby::OnRedeemStarsButtonClick() {
    Closing::Click();
    if (TakesTap()) StampScreens::Open(redeemStarsPopup);
}

void Lobby::OnGrandPrizeButtonClick() {
    Closing::Click();
    if (TakesTap()) StampScreens::Open(stampRewardPreview);
}

void Lobby::OnInfoButtonClick() {
    Closing::Click();
    if (!TakesTap()) return;
    CloseFtue(Guide::AtInfoButton);
    stamps->ShowHowToPlayPopup();
}

void Lobby::OnGrandPrizeChestButtonClick() {
    Closing::Click();
    if (const PackReward* prize = stamps->GetCurrentCollectionCompletionReward())
        tooltip_->Toggle(prize->Contents(), stamps->GetCurrentCollectionBadgeId(), grandPrizeChestImage->Object());
}

// ---- The guide ----

void Lobby::PointAt(Guide stage, bool isShown) {
    const bool isAtPacks = stage == Guide::AtPacks;
    guideShade_->SetActive(isShown || !isAtPacks);  // it stays while the rules are read
    (isAtPacks ? stampCategoryFtueHand : htpFtueHand)->SetActive(isShown);
    (isAtPacks ? stampCategoryFtueCanvas : htpIconCanvas)->SetLifts(isShown);
    if (isAtPacks) scrollRect->SetEnabled(!isShown);
}

void Lobby::SetupFtue(Guide stage) {
    if (stamps->isFtueRunning) PointAt(stage, true);
}

void Lobby::CloseFtue(Guide stage) {
    using namespace Constants::AnalyticsConstants::Home;
    if (!stamps->isFtueRunning) return;
    StampAnalytics::LogFtueEvent(stage == Guide::AtPacks ? SUB_COLLECTION : I_BUTTON);
    PointAt(stage, false);
    if (stage == Guide::AtPacks) stamps->EndFtue();
}

// ---- Closing ----

void Lobby::OnCloseButtonClick() {
    Closing::Click();
    if (TakesTap()) CloseStampCollectionLobbyPopup();
}

void Lobby::CloseStampCollectionLobbyPopup() try {
    Object().SetActive(false);
    ProcessConfig::Instance->IsPopupProcessing = false;
    Closing::CloseSound(0);
    Closing::Pop(Object());
    stamps->EndFtue();
    stamps->CleanupLazyPopups();           // and with them this
    StackManager::OnBackButtonComplete();  // a popup that was forced in meanwhile waits for this
} catch (...) {
    AnalyticsSDK::LogException("StampCollectionLobby.CloseStampCollectionLobbyPopup");
}

void Lobby::OnDisable() {
    if (!stamps || !StoreConfig::Instance) return;
    if (StoreConfig::Instance->isFromStampCollection) StoreConfig::Instance->ResetStoreFlags();
    StoreConfig::Instance->SetStore({}, false, OpenIndent::Stamp);
}

void Lobby::CloseStampPackDetailsPopup() {
    UpdateJewelNotifs();
    StampScreens::Close(stampPacksPagedView);
}

void Lobby::CloseStampPacksPagedViewPopup() { StampScreens::Close(stampPacksPagedView); }
