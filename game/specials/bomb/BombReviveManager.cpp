#include "game/specials/bomb/BombReviveManager.h"

#include <fmt/format.h>

#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/attempt/GameStateManager.h"
#include "game/attempt/PlayingHandle.h"
#include "game/board/BoardManager.h"
#include "game/cards/Card.h"
#include "game/device/AudioManager.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/localization/LocalizationData.h"
#include "game/match/GameManager.h"
#include "game/match/GiveUpItemCollection.h"
#include "game/match/LevelDifficultyIndicator.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/PowersData.h"
#include "game/screens/Closing.h"
#include "game/screens/InputLock.h"
#include "game/screens/Popups.h"
#include "game/specials/bomb/Bomb.h"
#include "game/specials/bomb/BombRevive.h"
#include "game/specials/bomb/Bombs.h"
#include "game/specials/rope/RopeManager.h"
#include "game/specials/undo/UndoManager.h"
#include "game/specials/undo/ZovoraziUndo.h"
#include "game/specials/wildcard/ZovoraziWildCard.h"
#include "game/store/NoAdsToggle.h"

namespace Words = Constants::AnalyticsConstants;

COMPONENT(BombReviveManager);
COMPONENT(BombReviveConfimationManager);

ENLIST(Closing::Ways, {"BombRevive", Closing::WhenShown, Closing::By<&BombReviveOffer::OnDeclineClick>});

static std::string InCoins(int price) { return fmt::format("<sprite index=0>{}", price); }

// ---- The offer ----

void BombReviveOffer::OnCreate() {
    continueButtonParent->Get<Button>()->Tap.Add(this, &BombReviveOffer::OnContinueButtonClick);
    playOnButtonParent->Get<Button>()->Tap.Add(this, &BombReviveOffer::OnPlayOnButtonClick);
}

void BombReviveOffer::ShowButtons(const char* beforePrice) {
    continueButtonParent->SetActive(BombRevive::IsOwned());
    playOnButtonParent->SetActive(!BombRevive::IsOwned());
    playOnButtonCoinsText->SetText(LocalizationData::GetLocalizedString(Localize::TEXT_PLAYONBUTTONCOINS_PLAY_ON) + beforePrice +
                                   InCoins(BombRevive::Price()));
}

void BombReviveOffer::OnContinueButtonClick() {
    if (isClosing_) return;
    LogButtonClickEvent(Words::Game::PLAY_ON);
    Click();
    OnCloseButtonClick([] { Bombs::Instance->ReviveBombCard(); });
}

void BombReviveOffer::OnPlayOnButtonClick() {
    if (isClosing_) return;
    LogButtonClickEvent(Words::Game::PLAY_ON_COINS);
    Click();
    BombRevive::PayAndRevive({.Close = [this](Action closed) { OnCloseButtonClick(std::move(closed)); },
                              .Continue = [this] { OnContinueButtonClick(); },
                              .PlayOn = [this] { OnPlayOnButtonClick(); },
                              .Reopen = [this] { Setup(onCancelRevive); }});
}

void BombReviveOffer::OnDeclineClick() {
    if (isClosing_) return;
    LogButtonClickEvent(Words::Game::NO);
    Click();
    OnCloseButtonClick(onCancelRevive);
}

void BombReviveOffer::OnCloseButtonClick(Action action) {
    if (!Object().IsActive()) return action();  // the store came between
    isClosing_ = true;
    AudioManager::Instance->OnPopupCloseSound(0.15f);
    Extends::ClosePopup(Object(), [this, action] {
        isClosing_ = false;
        if (action) action();
    });
}

void BombReviveOffer::LogButtonClickEvent(const std::string& ButtonName) const {
    PlayingHandle::Instance->LogButtonClickEvent(Object(), ButtonName);
}

int BombReviveManager::GetPlayOnState() {
    return (BombRevive::OwnedWildCards() < 1) * 2 + (BombRevive::OwnedUndos() < 1) +
           static_cast<int>(BombRevivePlayOnState::INVENTORY);
}

void BombReviveManager::Click() const { AudioManager::Instance->OnButtonClick(); }

void BombReviveManager::Setup(Action onCancel) {
    onCancelRevive = std::move(onCancel);
    const auto show = [](int owned, int price, SceneObject& counter, Text& count, Text& cost) {
        count.SetText(std::to_string(owned));
        counter.SetActive(owned > 0);
        cost.SetText(owned < 1 ? InCoins(price) : "x1");
    };
    show(BombRevive::OwnedUndos(), ZovoraziUndo::CurrentCost(), *undoCounter, *undoCounterText, *undoCostText);
    show(BombRevive::OwnedWildCards(), ZovoraziWildCard::CurrentCost(), *wildCounter, *wildCounterText, *wildCostText);
    ShowButtons(" ");

    AudioManager::Instance->OnPopupOpenSound(0.1f);
    Extends::OpenPopup(Object(),
                       [this] { AnalyticsSDK::LogUIViewedEvent(Object(), AnalyticsSDK::InLevel({.value = GetPlayOnState()})); });
}

void BombReviveConfimationManager::Setup(Action onCancel) {
    onCancelRevive = std::move(onCancel);
    ShowButtons("");
    LevelDifficultyIndicator::PrepareGiveUpItemsLost(*GiveUpItemsCollection);
    AudioManager::Instance->OnPopupOpenSound(0.1f);
    Extends::OpenPopup(Object(), [this] { AnalyticsSDK::LogUIViewedEvent(Object()); });
}

// ---- The revive ----

namespace {

// The fatal draw may have been cut short, and locks would wait for it.
void ReleaseTalon() { BoardManager::Instance->Is_Card_Draw = GameManager::Instance->isDeckCardClick = false; }

Task<> TakeBackFatalMove() {
    UndoManager& undo = *UndoManager::Instance;
    // The undo is refused while a gem, a kite or a rope is on its way.
    bool isAccepted = false;
    while (!undo.Undo_Data_Record.empty() && !(isAccepted = undo.Pop(false))) co_await NextFrame();
    if (!isAccepted) {
        GameStateManager::SetUndoCount(--ServerDataConfig::UndoData()->Counts);
        ZovoraziUndo::Instance->SetUndoData();
    }
    while (undo.Is_Undo_Task_Running || undo.Is_Undo_Task_Following) co_await NextFrame();
    // The move itself may be one that can't be taken back, such as an opened lock.
    if (Bombs::Instance->BombAtZero()) Bombs::Instance->MoveNumberForTurnBasedBombCardUpdated(-1, nullptr);
}

Ref<Card> PlayableWildCard() {
    const Ref<SceneObject> inSlot = BoardManager::Instance->Wild_Card_Parent->Child(0);
    const Ref<Card> card = inSlot ? inSlot->Get<Card>() : nullptr;
    return card && card->ShouldProcessCardClick(false) && !RopeManager::IsRopeAnimationWork ? card : nullptr;
}

Task<> Revive() {
    GameManager& game = *GameManager::Instance;
    Bombs& bombs = *Bombs::Instance;
    for (const Ref<Bomb>& bomb : bombs.BombCardsInGame) bomb->BombScaleAnimator->SetSpeed(1);
    co_await Seconds(0.3);
    for (const Ref<Bomb>& bomb : bombs.BombCardsInGame) game.RemoveCanvasFromWildCard(bomb->BombObject);

    ReleaseTalon();
    const Ref<SceneObject> button = ZovoraziUndo::Instance->UndoBtn;
    PunchScale(button, {-0.1f, -0.1f, 1}, 0.25, 2, 1, Ease::Linear).RealTime().Then([button] { button->SetScale(1); });
    co_await Seconds(0.25);
    co_await TakeBackFatalMove();
    bombs.IsBombExplodeAnimationRunning = false;  // not before, or a quick move would be taken back instead
    while (!PlayableWildCard()) co_await NextFrame();
    ReleaseTalon();
    bombs.IsBombAnimationRunning = false;
    PlayableWildCard()->UseWildCard(true);
    // The wild card notes its own move a frame later.
    co_await NextFrame();
    UndoManager::Instance->Clear_UndoData();
}

}

Task<> BombReviveManager::OnRevive() {
    try {
        const InputLock quiet;
        co_await Revive();
    } catch (...) {
        AnalyticsSDK::LogException("BombReviveManager.OnRevive");
        Bombs::Instance->IsBombExplodeAnimationRunning = false;
    }
    try {
        if (NoAdsToggle::Instance) NoAdsToggle::Instance->Show();
    } catch (...) {
        AnalyticsSDK::LogException("BombReviveManager.OnRevive.RestoreNoAdsToggle");
    }
}
