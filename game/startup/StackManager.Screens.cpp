#include "game/startup/StackManager.h"
#include "engine/data/Preferences.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/areas/ZovoraziAreaContent.h"
#include "game/attempt/PlayingHandle.h"
#include "game/board/BoardManager.h"
#include "game/dashboard/DashboardAutoOpen.h"
#include "game/dashboard/DashboardConfig.h"
#include "game/dashboard/DashboardUI.h"
#include "game/dashboard/ZovoraziPopup.h"
#include "game/device/AudioManager.h"
#include "game/device/NotificationPermissionManager.h"
#include "game/events/davi/CoinHarvestUI.h"
#include "game/events/davi/DaviDashboardManager.h"
#include "game/events/jigsaw/JigsawEventController.h"
#include "game/events/monthlypass/MovieNightEventController.h"
#include "game/events/royalchallenge/LeaderboardController.h"
#include "game/events/skydash/SkyDashEventController.h"
#include "game/events/stamps/StampCollectionEventController.h"
#include "game/events/topbar/TopBarEvent.h"
#include "game/events/trainrace/TrainRaceEventController.h"
#include "game/events/vezavorerez/VezavOrerezEventController.h"
#include "game/events/zirazascastle/EndlessTreasuresEventController.h"
#include "game/foundation/Extends.h"
#include "game/foundation/ScreenDetails.h"
#include "game/foundation/constants/Layers.h"
#include "game/foundation/constants/Screens.h"
#include "game/hud/GameUIManager.h"
#include "game/hud/PlayingUI.h"
#include "game/meta/LivesFeature.h"
#include "game/meta/SpinWheelConfig.h"
#include "game/meta/SpinWheelUI.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/InAppPurchasingData.h"
#include "game/playerdata/record/ServerData.h"
#include "game/playerdata/record/SpinData.h"
#include "game/social/GlobalLeaderboardController.h"
#include "game/social/LoginConfig.h"
#include "game/social/ProfileStatsPopup.h"
#include "game/specials/boosters/ZovoraziBoosters.h"
#include "game/specials/pluscards/ZovoraziPlusCards.h"
#include "game/startup/ProcessConfig.h"
#include "game/startup/SplashScreen.h"
#include "game/store/NoAdsOfferManager.h"
#include "game/store/NoAdsToggle.h"
#include "game/store/StarterPackManager.h"
#include "game/store/StoreInitFailPopupLoader.h"
#include "game/store/StoreUI.h"

// How each screen closes when the player goes back. A screen is known by its tag; the feature that owns it does the rest.

using Action = std::function<void()>;

namespace {

void Click() {
    if (AudioManager::Instance) AudioManager::Instance->OnButtonClick();
}

void CloseSound(float delay = 0.1f) {
    if (AudioManager::Instance) AudioManager::Instance->OnPopupCloseSound(delay);
}

void ClickAndCloseSound() {
    Click();
    CloseSound();
}

void Pop(const Ref<SceneObject>& screen) { StackManager::Instance->TryPopScreen(screen); }

template <class Feature, class Result, class... Values>
Feature* OwnerOf(Result (Feature::*)(Values...));

// An operation of a feature that may be absent.
template <auto Operation, auto... Values>
void Call() {
    using Feature = std::remove_pointer_t<decltype(OwnerOf(Operation))>;
    if (Feature::Instance) (Feature::Instance.Get()->*Operation)(Values...);
}
// The same, as a way to close a screen
template <auto Operation, auto... Values>
void By(const Ref<SceneObject>& /*screen*/) {
    Call<Operation, Values...>();
}

void TellAutoOpen() {
    if (DashboardAutoOpen::Instance) DashboardAutoOpen::Instance->OnEventComplete();
}

// For popups that the home screen may have opened by itself: then it goes on with the next one.
template <class... Names>
Action TellAutoOpenIfCurrent(Names... names) {
    const Ref<DashboardAutoOpen>& queue = DashboardAutoOpen::Instance;
    if (queue && queue->CurrentEvent && ((queue->CurrentEvent->popupName == names) || ...)) return TellAutoOpen;
    return nullptr;
}

bool IsTalonEmpty() { return BoardManager::Instance && BoardManager::Instance->Deck_Cards.empty(); }

// ---- The home screen ----

void CloseAreaScreen(const Ref<SceneObject>&) {
    const Ref<DashboardConfig>& dashboard = DashboardConfig::Instance;
    if (!dashboard) return;
    if (StackManager::Instance->IsBackButtonClicked || dashboard->isAreaScreenCloseButtonclick) {
        dashboard->isAreaScreenCloseButtonclick = false;
        Click();
    }
    dashboard->OnAreaCloseButtonClick(nullptr);
    CloseSound();
}

void CloseAreaView(const Ref<SceneObject>&) {
    const Ref<SceneObject> view = DashboardUI::Instance->ViewAreaScreen;
    view->SetActive(false);
    Pop(view);
    Call<&ZovoraziAreaContent::CloseView>();
    ClickAndCloseSound();
}

void CloseFeedback(const Ref<SceneObject>& screen) {
    ClickAndCloseSound();
    Extends::CloseStacks(screen, [] { Call<&DashboardConfig::ShowRateUsThankYou>(); });
}

void CloseRating(const Ref<SceneObject>& screen) {
    Preferences::SetInt("IsRatingDisableOnThisLevel", 1);
    if (!screen->IsActiveInScene()) return;
    ClickAndCloseSound();
    Extends::ClosePopup(screen, true, [] {
        if (DashboardConfig::Instance->stars == 0) TellAutoOpen();
    });
    Pop(screen);
}

void CloseSaveProgress(const Ref<SceneObject>& screen) {
    ClickAndCloseSound();
    Pop(DashboardUI::Instance->SaveProgress);
    Extends::ClosePopup(screen);
}

void CloseMonthlyPass(const Ref<SceneObject>& screen) {
    ClickAndCloseSound();
    Extends::CloseStacks(screen, TellAutoOpenIfCurrent(PopupName::MONTHLY_PASS_STARTED, PopupName::MONTHLY_PASS_PROGRESSION));
}

void CloseOdds(const Ref<SceneObject>&) {
    const Ref<SpinWheelConfig>& wheel = SpinWheelConfig::Instance;
    if (!wheel || !wheel->IsSpinOn || wheel->IsSpinning) return;
    const Ref<SceneObject>& odds = SpinWheelUI::Instance->InfoScreen;
    if (odds && odds->IsActiveInScene()) wheel->CloseInfoButtonClick(false);
}

void CloseSpinWheel(const Ref<SceneObject>&) {
    const Ref<SpinWheelConfig>& wheel = SpinWheelConfig::Instance;
    if (!wheel || !wheel->IsSpinOn || wheel->IsSpinning) return;
    const Ref<SceneObject>& popup = SpinWheelUI::Instance->SpinWheel_;
    if (!popup || !popup->IsActiveInScene()) return;
    wheel->OnSpinClosed(false, false);
    DashboardUI::Instance->OverlayHUD->SetOrder(Constants::SortingOrder::DashboardOverlayHUDSortingOrder);
}

// A player who wanted to sign in goes back to where that was tried.
void AfterSignInFailed(const Ref<SceneObject>& screen, const std::string& screenName) try {
    Pop(screen);
    if (screenName != Constants::Popup::SignInFailed::ScreenName) return;
    if (LeaderboardController::Instance && LeaderboardController::Instance->hasTriedLoggingIn)
        LeaderboardController::Instance->OpenLeaderboardToEditProfile();
    else if (LoginConfig::isLoginTriedFromProfile)
        LoginConfig::isLoginTriedFromProfile = false;
    else
        Call<&DashboardConfig::OnSaveButtonClick>();
} catch (...) {
    AnalyticsSDK::LogException("StackManager.SIGN_IN_FAILED.OnClose", screenName);
}

void CloseSignInFailed(const Ref<SceneObject>& screen) {
    if (!DashboardConfig::Instance) return;
    ClickAndCloseSound();
    StackManager::Instance->OnBackButtonCompleteAction = nullptr;
    const Ref<ScreenDetails> details = screen->Get<ScreenDetails>();
    const std::string name = details ? details->GetScreenName() : "";
    Extends::ClosePopup(screen, false, [screen, name] { AfterSignInFailed(screen, name); });
}

void CloseNoInternet(const Ref<SceneObject>& screen) {
    Click();
    CloseSound(0.15f);
    screen->Get<ZovoraziPopup>()->BtnEvents();
}

void CloseBoosterInfo(const Ref<SceneObject>&) {
    Call<&DashboardConfig::CloseBoosterInfoClick>();
    Call<&PlayingHandle::CloseBoosterInfoClick>();
}

void CloseLeavePrompt(const Ref<SceneObject>&) {
    StackManager::Instance->OpenLeavePanel();
    if (!PlayingUI::Instance) {
        if (DashboardUI::Instance)
            Pop(DashboardUI::Instance->LeaveGame);
        else if (SplashScreen::Instance)
            Pop(SplashScreen::Instance->LeaveGame);
    }
    ClickAndCloseSound();
}

void CloseNoLives(const Ref<SceneObject>&) {
    const Ref<LivesFeature>& lives = LivesFeature::Instance;
    if (!lives || !lives->NoLivesPopup_ || !lives->NoLivesPopup_->NoLivesPopupObject->IsActiveInScene()) return;
    if (PlayingUI::Instance)
        lives->NoLivesPopup_->OnNoLivesPopupCloseAction([] { Call<&PlayingHandle::OnGameOver>(); });
    else if (DashboardUI::Instance)
        lives->NoLivesPopup_->OnNoLivesPopupCloseAction(nullptr);
}

// ---- The level ----

void CloseLevelOver(const Ref<SceneObject>& screen) {
    // Whoever lost a level decides how to go on with the popup's own buttons.
    if (StackManager::Instance->IsBackButtonClicked) return;
    ClickAndCloseSound();
    Extends::CloseStacks(screen);
    const Ref<PlayingUI>& level = PlayingUI::Instance;
    if (level->WTEGameOverAdButton) level->WTEGameOverAdButton->SetActive(false);
    level->CloseWatch();
}

void ClosePause(const Ref<SceneObject>& screen) {
    ClickAndCloseSound();
    if (const Ref<ZovoraziPlusCards>& offer = ZovoraziPlusCards::Instance; offer && IsTalonEmpty())
        if (!offer->PlusCards->Get<Image>()->TakesTaps()) offer->OnShow(false);
    Extends::CloseStacks(screen);
}

void CloseSpecialPause(const Ref<SceneObject>& screen) {
    ClickAndCloseSound();
    Extends::CloseSpecialPopup(screen);
    StackManager::Instance->PopScreeen();
}

bool IsDogLevelStart(const Ref<SceneObject>& screen) {
    return DashboardUI::Instance && screen == DashboardUI::Instance->DaviLevelStart;
}

// Settings, and the popups before a level
void CloseSheet(const Ref<SceneObject>& screen) {
    const bool isLevelStart = screen->Tag() == "LevelStart";
    const Ref<DaviDashboardManager>& dog = DaviDashboardManager::Instance;
    if (isLevelStart && IsDogLevelStart(screen) && dog && dog->FTUE_For_Pre_Level_Popup &&
        dog->FTUE_For_Pre_Level_Popup->IsActiveInScene())
        return;

    Action next;
    if ((isLevelStart || screen->Tag() == "MoreLevel") && !ProcessConfig::Instance->IsAnimationPlaying)
        next = TellAutoOpenIfCurrent(PopupName::PRE_LEVEL_AUTO_OPEN_POPUP, PopupName::PRE_DAVI_LEVEL_AUTO_OPEN_POPUP,
                                     PopupName::AUTO_TASK_POPUP);
    if (isLevelStart) Call<&ZovoraziBoosters::DisableBoosterSuggestionIfOpen>();
    ClickAndCloseSound();
    Extends::CloseStacks(screen, next);
    if (const Ref<ZovoraziPlusCards>& offer = ZovoraziPlusCards::Instance; offer && IsTalonEmpty())
        if (!offer->PlusCards->IsActiveInScene()) offer->OnShow(false);
    if (isLevelStart && DashboardUI::Instance) {
        DashboardUI::Instance->CloseWatch();
        if (IsDogLevelStart(screen)) AnalyticsSDK::LogUIClosedEvent(*screen);
    }
}

// ---- The store ----

void CloseStore(const Ref<SceneObject>&) {
    StoreUI::Instance->CloseStore(true);
    CloseSound();
    StackManager& stack = *StackManager::Instance;
    if (!stack.SpecialPause) return;
    stack.SpecialPause = false;
    stack.SpecialPauseAction.Add([] { Call<&StoreUI::OnPurchaseButtonClick>(); });
}

void CloseStoreInitFailed(const Ref<SceneObject>&) {
    ClickAndCloseSound();
    if (DashboardUI::Instance) {
        const Ref<SceneObject> popup = DashboardUI::Instance->StoreInitFailPopup;
        const bool isAlone = StackManager::Instance->Stacks.size() == 1;
        Extends::ClosePopup(popup, false,
                            isAlone ? TellAutoOpenIfCurrent(PopupName::TIMED_NO_ADS_OFFER, PopupName::TIMED_DYNAMIC_VOZUD_OFFER,
                                                            PopupName::STARTER_PACK)
                                    : nullptr);
        Pop(popup);
    } else if (GameUIManager::Instance && GameUIManager::Instance->StoreInitFailPopup) {
        const Ref<SceneObject> popup = GameUIManager::Instance->StoreInitFailPopup;
        Extends::ClosePopup(popup, false, [] {
            StoreUI::Instance->OnStoreClosedEvent();
            StoreUI::Instance->OnStoreClosedEvent.Clear();
            StoreInitFailPopupLoader::Destroy();
        });
        Pop(popup);
    }
}

// What the player paid for is never closed away before it is granted.
void CloseStoreState(const Ref<SceneObject>&) {
    const Shared<ServerDataConfig::ServerData> data = ServerDataConfig::Data();
    if (data->InAppPurchaseData->IsPurchaseCompletedButNotAdded || data->InAppPurchaseData->IsRewardDisplayedButNotAdded ||
        data->SpinData->IsSpinPurchaseButNotAdded)
        return;
    ClickAndCloseSound();
    StoreUI::Instance->OnCloseStoreState([] { Pop(StoreUI::Instance->StoreState); });
}

void CloseBoosterStore(const Ref<SceneObject>& screen) { StackManager::Instance->CloseStoreLocalPurchase(screen); }

// ---- Events ----

void CloseDogHowToPlay(const Ref<SceneObject>&) { CoinHarvestUI::Instance->daviActivityPopup->CloseDaviHowToPlay(); }

void CloseJigsaw(const Ref<SceneObject>&) {
    JigsawEventController::Instance->jigsawEventPopup->stateMachine->OnBackButtonPressed();
}

void CloseLeaderboard(const Ref<SceneObject>&) {
    const Ref<LeaderboardController>& board = LeaderboardController::Instance;
    if (board->ShouldCloseLeaderboardPopup()) board->ClosePopupInHeirarchy(nullptr, false);
}

void CloseSkyDash(const Ref<SceneObject>&) { SkyDashEventController::Instance->SkyDashEventPopup_->OnCloseIconClick(); }

Ref<TrainRaceUIController> TrainRace() {
    const Ref<TrainRaceEventController>& race = TrainRaceEventController::Instance;
    return race ? race->UIController : nullptr;
}

void CloseTrainRaceEntry(const Ref<SceneObject>&) {
    if (const Ref<TrainRaceUIController> race = TrainRace(); race && race->EntryPopup) race->EntryPopup->OnBackButtonPressed();
}

void CloseTrainRaceCooldown(const Ref<SceneObject>&) {
    if (const Ref<TrainRaceUIController> race = TrainRace(); race && race->CooldownPopup)
        race->CooldownPopup->OnBackButtonPressed();
}

void CloseTrainRaceHowToPlay(const Ref<SceneObject>&) {
    if (const Ref<TrainRaceUIController> race = TrainRace()) race->CloseHowToPlayFromBack();
}

void CloseTopBarEvent(const Ref<SceneObject>&) {
    Click();
    Call<&TopBarEvent::OnSBPopupCloseButtonClick>();
}

void CloseTopBarNews(const Ref<SceneObject>&) {
    Click();
    Call<&TopBarEvent::CloseMOTDPopup, nullptr>();
}

// ---- Profile ----

void CloseEditProfile(const Ref<SceneObject>&) {
    const Ref<ProfileStatsPopup>& profile = ProfileStatsPopup::Instance;
    if (profile && profile->EditProfilePopup) profile->EditProfilePopup->OnCancelButton();
}

void CloseSignInSuccess(const Ref<SceneObject>& screen) {
    ClickAndCloseSound();
    Extends::ClosePopup(screen);
    Pop(screen);
}

// ---- All of them ----

enum Condition { Always, WhenShown };

struct Screen {
    std::string_view tag;
    Condition condition;
    void (*close)(const Ref<SceneObject>& screen);
};

const Screen screens[] = {
    {"AreaScreen", Always, CloseAreaScreen},
    {"BoostersInfo", Always, CloseBoosterInfo},
    {"DailyBonusNotif", WhenShown, By<&NotificationPermissionManager::OnCancelNotificationClick, false>},
    {"DaviHowToPlay", WhenShown, CloseDogHowToPlay},
    {"EarnStar", WhenShown, CloseSheet},
    {"EditProfile", WhenShown, CloseEditProfile},
    {"EndlessTreasures", WhenShown, By<&EndlessTreasuresEventController::OnCloseButtonClick>},
    {"FBSuccess", WhenShown, CloseSignInSuccess},
    {"Feedback", WhenShown, CloseFeedback},
    {"GlobalLeaderboard", WhenShown, By<&GlobalLeaderboardController::ClosePopup>},
    {"HarvestEventScreen", Always, By<&CoinHarvestUI::CloseActivityPopup>},
    {"Jigsaw", WhenShown, CloseJigsaw},
    {"LeaderBoard", WhenShown, CloseLeaderboard},
    {"LeaveGame", Always, CloseLeavePrompt},
    {"LevelOver", WhenShown, CloseLevelOver},
    {"LevelStart", WhenShown, CloseSheet},
    {"LifetimeNoAds", WhenShown, By<&NoAdsToggle::CloseLifetimePopup>},
    {"MonthlyPass", WhenShown, CloseMonthlyPass},
    {"MoreLevel", WhenShown, CloseSheet},
    {"MoreLives", Always, CloseNoLives},
    {"MovieNight", WhenShown, By<&MovieNightEventController::OnCloseButtonClick>},
    {"MovieNightEventEnded", WhenShown, By<&MovieNightEventController::OnCloseMovienNightEventEndedPopup>},
    {"NoInternet", WhenShown, CloseNoInternet},
    {"NudgeToSave", WhenShown, By<&DashboardConfig::OnNudgeToSavePopupCloseClick, false>},
    {"PauseGame", WhenShown, ClosePause},
    {"PossibilityScreen", Always, CloseOdds},
    {"ProfileStats", WhenShown, By<&ProfileStatsPopup::OnCloseButtonClick>},
    {"RatingUs", Always, CloseRating},
    {"SaveProgress", WhenShown, CloseSaveProgress},
    {"Settings", WhenShown, CloseSheet},
    {"SignInFailed", Always, CloseSignInFailed},
    {"SkyDash", WhenShown, CloseSkyDash},
    {"SpecialPauseGame", WhenShown, CloseSpecialPause},
    {"SpinWheelScreen", Always, CloseSpinWheel},
    {"StampCollectionLobby", WhenShown, By<&StampCollectionEventController::CloseStampCollectionLobbyPopup>},
    {"StampPackDetails", WhenShown, By<&StampCollectionEventController::CloseStampPackDetailsPopup>},
    {"StarterPack", WhenShown, By<&StarterPackManager::CloseOfferPopup>},
    {"Store", Always, CloseStore},
    {"StoreInitFailed", Always, CloseStoreInitFailed},
    {"StoreLocalState", WhenShown, CloseBoosterStore},
    {"StoreState", Always, CloseStoreState},
    {"TaskGame", Always, By<&DashboardConfig::CloseTasksPopup, nullptr>},
    {"TimedNoAdsOffer", WhenShown, By<&NoAdsOfferManager::CloseOfferPopup>},
    {"TrainRaceCooldown", WhenShown, CloseTrainRaceCooldown},
    {"TrainRaceHowToPlay", WhenShown, CloseTrainRaceHowToPlay},
    {"TrainRaceStart", WhenShown, CloseTrainRaceEntry},
    {"VezavOrerez", WhenShown, By<&VezavOrerezEventController::OnLeaderboardPopupCloseClick>},
    {"ViewArea", WhenShown, CloseAreaView},
    {"ZuziruzUzazu", WhenShown, CloseTopBarEvent},
    {"ZuziruzUzazuMOTD", WhenShown, CloseTopBarNews},
};

}

void StackManager::Close(const Ref<SceneObject>& top) {
    for (const Screen& screen : screens)
        if (screen.tag == top->Tag() && (screen.condition == Always || top->IsActiveInScene())) screen.close(top);
}

void StackManager::CloseStoreLocalPurchase(Ref<SceneObject> localPurchase) {
    if (!localPurchase->IsActiveInScene()) return;
    ClickAndCloseSound();
    StoreUI::Instance->ResetCurrentBooster();
    Extends::CloseStacks(localPurchase);
}
