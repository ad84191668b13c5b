#include "game/specials/pluscards/ZovoraziPlusCards.h"

#include "engine/ui/Image.h"
#include "game/ads/AdEventTracker.h"
#include "game/ads/AdManager.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/attempt/GameStateManager.h"
#include "game/attempt/OutOfMoves.h"
#include "game/attempt/PlayOnOffer.h"
#include "game/attempt/PlayingHandle.h"
#include "game/board/BoardManager.h"
#include "game/cards/ThemeManager.h"
#include "game/dashboard/AnimationData.h"
#include "game/device/AudioManager.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/experiments/FailOfferExperimentHelper.h"
#include "game/foundation/Money.h"
#include "game/foundation/constants/AdEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/hud/TalonTray.h"
#include "game/localization/LocalizationData.h"
#include "game/match/GameManager.h"
#include "game/match/PlayingScore.h"
#include "game/match/Unrest.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/PowersData.h"
#include "game/playerdata/record/ServerData.h"
#include "game/playerdata/record/UserLevelPlayData.h"
#include "game/playerdata/remoteconfig/Economy.h"
#include "game/playerdata/remoteconfig/StaticRemoteData.h"
#include "game/rewards/RewardController.h"
#include "game/screens/ProcessConfig.h"
#include "game/specials/PowerBadge.h"
#include "game/specials/PowerUse.h"
#include "game/specials/pluscards/AddedCards.h"
#include "game/specials/rope/RopeManager.h"
#include "game/store/FailOfferAnalytics.h"
#include "game/store/StoreUI.h"
#include "game/tutorial/FirstTimeUserInterface.h"
#include "game/widgets/ToastAppear.h"

COMPONENT(ZovoraziPlusCards, OnPlusCardButtonClick);

namespace {

namespace Words = Constants::AnalyticsConstants;

// With a price, the button makes room for it.
constexpr Vector3 OnTheTalon{-68, 72.5f, 0}, AboveItsPrice{-68, 100, 0};

bool IsBonusLevel() { return GameManager::Instance->IsBonusLevel; }
bool IsOfferedByPopup() { return ExperimentHelper::IsNoBuyInEconomyAssigned() && !IsBonusLevel(); }

bool CanPay() {
    return IsBonusLevel() || ZovoraziPlusCards::CurrentCount() > 0 ||
           ServerDataConfig::TotalCoins() >= ZovoraziPlusCards::CurrentCost();
}

void Show(Ref<SceneObject> button) {
    button->Get<FadeGroup>()->SetTakesTaps(true);
    AnimationData::OnScale(button);
}

void Hide(Ref<SceneObject> button) {
    button->Get<FadeGroup>()->SetTakesTaps(false);
    AnimationData::DownScale(button);
}

void LogPlus5Used(const char* plus5UsedFrom) { PowerUse::Log(Words::Game::FIVE_CARDS, plus5UsedFrom, {}); }

void LogPlus5UsedEconomy(const char* plus5UsedFrom, const char* transaction, int coinsUsed, int totalValue) {
    PowerUse::LogEconomy(Words::Game::FIVE_CARDS, plus5UsedFrom, transaction, coinsUsed, totalValue);
}

}

void ZovoraziPlusCards::OnCreate() {
    if (Instance) return SceneObject::Destroy(Object());
    Instance = this;
}

void ZovoraziPlusCards::LevelStart() {
    SetCost();
    if (IsBonusLevel()) PlusCards = BonusLevelPlusCards;
}

int ZovoraziPlusCards::CurrentCost() {
    const GameManager& game = *GameManager::Instance;
    return FirebaseData::StaticRemoteData::GetEconomyData()->PlusFiveCards(ServerDataConfig::CurrentLoadLevelIndex(),
                                                                           game.Plus5CardCount, game.Extra3CardAdWatchedCount);
}

int ZovoraziPlusCards::CurrentCount() { return ServerDataConfig::ExtraCardData()->Counts; }

// ---- The buttons ----

void ZovoraziPlusCards::OnShow(bool isFtue) {
    if (IsOfferedByPopup()) return;
    if (!IsBonusLevel()) {
        Picture->SetSprite(ThemeManager::Instance->GetPlusCardBtnSprite());
        if (AdManager::IsEnableExtraCardsWithRewarded() && !isFtue) Show(WatchAdExtraCards);
    }
    AnalyticsSDK::LogUIViewedEvent(
        *WatchAdExtraCards, AnalyticsSDK::AfterAttempt({.value = static_cast<int>(PlayOnOffer::DeterminePlayOnState(true))}));
    Show(PlusCards);
    SetCost();
}

void ZovoraziPlusCards::OnHide() {
    if (IsOfferedByPopup()) return;
    Hide(PlusCards);
    Hide(WatchAdExtraCards);
}

void ZovoraziPlusCards::HideIfShown() {
    if (!Instance || !Instance->PlusCards->IsActiveInScene()) return;
    Instance->OnHide();
    OutOfMoves::Instance->Hide_End_Game_UI();
}

void ZovoraziPlusCards::SetCost() {
    if (CurrentCount() < 1) Badge->SetPrice(Money::ToMoney(CurrentCost(), true));
    SetCostAndCount();
}

void ZovoraziPlusCards::SetCostAndCount() {
    const int count = CurrentCount();
    PlusCards->SetPosition(count > 0 || IsBonusLevel() ? OnTheTalon : AboveItsPrice);
    Badge->SetCount(count);
    SetCounter(count > 0);
    Badge->Cost->SetActive(count < 1);
}

void ZovoraziPlusCards::SetCounter(bool IsEnoughCount) {
    Badge->SetCounter(IsEnoughCount, FirstTimeUserInterface::Instance->IsTutorialProcessing);
}

void ZovoraziPlusCards::ShowNoAdsAvailableToastForExtraCards() try {
    NoAdsAvailableToast->PlayToast(LocalizationData::GetLocalizedString(Localize::W2E_CAPPING_NO_ADS_TOAST), -1);
} catch (...) {
    AnalyticsSDK::LogException("RovuvizPlusCards.ShowNoAdsAvailableToastForExtraCards");
    throw;
}

// ---- Five more cards ----

void ZovoraziPlusCards::OnPlusCardButtonClick() {
    GameManager& game = *GameManager::Instance;
    // During a bomb's blast no card would come, so nothing may be paid.
    if (Unrest::Holds(Unrest::Offers)) return;
    if (ProcessConfig::IsBusy() && game.Current_Game_State != Game_States::PLAY) return;
    if (!CanPay()) {
        OutOfMoves::Instance->ShouldShowOutOfMovesBanner = false;
        LogPlus5Used(Words::PowerUp::COIN_PURCHASE_FAIL);
        return AnimationData::OnMouseDown(PlusCards, [this] { BuyCoins(); });
    }

    FirstTimeUserInterface::Instance->HideExtraCardTips();
    TalonTray::Instance->IsPlusFiveCardsAdding = true;
    AudioManager::Instance->OnButtonClick();
    GameStateManager::SetPowerUsedCount(++game.Power_Used_Count);
    PowerUse::CountForMonthlyPass();

    AddedCards::Instance->AddCards(5);
    ++BoardManager::Instance->LevelPlayData->NumberOfPlus5Used;
    AdEventTracker::TrackUseProp(Constants::AdEvents::PropNames::PLUS5CARDS);
    Pay();
    Badge->SetCount(CurrentCount());
    OutOfMoves::Instance->ShouldShowOutOfMovesBanner = true;
}

void ZovoraziPlusCards::Pay() {
    int& owned = ServerDataConfig::ExtraCardData()->Counts;
    if (IsBonusLevel()) {
        LogPlus5Used(Words::PowerUp::INFINITE);
    } else if (owned < 1) {
        const int price = CurrentCost();
        LogPlus5Used(Words::PowerUp::COIN_PURCHASE);
        LogPlus5UsedEconomy(Words::PowerUp::COIN_PURCHASE, Words::Rewards::COINS, price, ServerDataConfig::TotalCoins() - price);
        if (FailOfferExperimentHelper::IsImpressionLogged()) {
            FailOfferExperimentHelper::RecordFailOfferRejection();
            FailOfferAnalytics::LogRejection(Words::LossOffer::REJECTED_COIN_PLAYON);
        }
        // After what is saved above: a game that is killed now has lost the cards, and must not keep their price.
        PlayingScore::Instance->DeductCoins(price);
        GameStateManager::SetPlus5CardCount(++GameManager::Instance->Plus5CardCount);
    } else {
        LogPlus5Used(Words::PowerUp::INVENTORY);
        LogPlus5UsedEconomy(Words::PowerUp::INVENTORY, Words::Game::FIVE_CARDS, 0, owned - 1);
        // A beginner who has used them all up needs no tutorial for them.
        if (--owned < 1 && ServerDataConfig::CurrentLevelIndex() <= 3) ServerDataConfig::Player().IsExtraCardsActivated = true;
    }
}

// ---- Too few coins ----

void ZovoraziPlusCards::BuyCoins() {
    // A store that doesn't open would never close, and the offers would be gone for good.
    const bool isMoveUnderWay = GameManager::Instance->IsMoveBeingApplied || RopeManager::IsRopeAnimationWork;
    if (!StoreUI::Instance || ProcessConfig::IsBusy() || isMoveUnderWay) return OnStoreClosed();
    StoreUI::Instance->OnStoreClosedEvent.Clear();
    StoreUI::Instance->OnStoreClosedEvent.Add(this, [this] { OnStoreClosed(); });
    RewardController::SavedEvents.Clear();
    RewardController::SavedEvents.Add(this, [this] { Run(ShowAgainSoon()); });
    OnHide();
    OutOfMoves::Instance->Hide_End_Game_UI();
    PlayingHandle::Instance->OnCoinButtonClick(false);
}

void ZovoraziPlusCards::OnStoreClosed() {
    RewardController::SavedEvents.Clear();
    OnShow(false);
    if (CanPay())
        OnPlusCardButtonClick();
    else
        OutOfMoves::Instance->Show_End_Game_UI();
}

Task<> ZovoraziPlusCards::ShowAgainSoon() {
    co_await Seconds(1);
    OnShow(false);
    OutOfMoves::Instance->Show_End_Game_UI();
}
