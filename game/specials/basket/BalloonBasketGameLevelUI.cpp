#include "game/specials/basket/BalloonBasketGameLevelUI.h"

#include "engine/content/Templates.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Button.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/attempt/GameStateHelper.h"
#include "game/attempt/GameStateManager.h"
#include "game/board/BoardManager.h"
#include "game/board/LevelMapData.h"
#include "game/cards/Card.h"
#include "game/device/AudioManager.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Animations.h"
#include "game/hud/StreakMeter.h"
#include "game/match/AIManager.h"
#include "game/match/GameManager.h"
#include "game/match/LevelEvents.h"
#include "game/match/LevelManipulator.h"
#include "game/playerdata/record/UserLevelPlayData.h"
#include "game/screens/InputLock.h"
#include "game/specials/basket/BalloonView.h"
#include "game/specials/basket/EarnedBasket.h"
#include "game/specials/undo/UndoManager.h"

COMPONENT(BalloonBasketGameLevelUI);

namespace Animations = Constants::ANIMATIONS;
namespace Events = Constants::AnalyticsEvents;
namespace Words = Constants::AnalyticsConstants::Game;

namespace {

bool& IsAchieved() { return BoardManager::Instance->LevelPlayData->HasUserAchievedBalloonBasketReward; }

// The basket as the player left it, when an interrupted level comes back.
Shared<GameStateData> Resumed() {
    const Shared<GameStateData> saved = GameManager::IsResuming() ? GameStateManager::GetData() : nullptr;
    return saved && saved->IsLevelLoaded == 1 ? saved : nullptr;
}

}

static constexpr auto BALLOON_BASKET_TEMPLATE_PATH = "Popups/BalloonBasketR2";

Ref<BalloonBasketGameLevelUI> BalloonBasketGameLevelUI::GetOrCreateBalloonBasketUI() try {
    if (Instance) return Instance;
    const Ref<BoardManager>& board = BoardManager::Instance;
    return Templates::Make(BALLOON_BASKET_TEMPLATE_PATH, board ? board->Map_Parent->Parent() : nullptr)
        ->Get<BalloonBasketGameLevelUI>();
} catch (...) {
    AnalyticsSDK::LogException("GameUIManager.GetOrCreateBalloonBasketUI");
    return nullptr;
}

void BalloonBasketGameLevelUI::OnCreate() {
    Instance = this;
    BalloonBasketTooltipSetup();
}

// ---- It comes with the deal ----

void BalloonBasketGameLevelUI::Show() {
    isActive = true;
    SetupBalloons();
    BalloonBasketObject->SetActive(true);
    BasketAnimator->Play(Animations::BALLOON_BASKET_INTRO);
    LevelEvents::Log(Events::LEVEL_PREP, Words::OBSTACLE_SPAWN, {.phylum = Words::GIFT_BASKET});
}

void BalloonBasketGameLevelUI::SetupBalloons() try {
    const Shared<GameStateData> saved = Resumed();
    for (int i = 0; i < Balloons.Count(); i++) {
        BalloonView& balloon = *Balloons[i];
        const bool isUsed = i < LevelMapData::Instance->map.data->NumberOfBalloonBasketCards;
        const bool isPlayed = isUsed && saved && saved->BallonBasketInfo.BallonBasketCards[i].IsUsed;
        balloon.Object().SetActive(isUsed && !isPlayed);
        balloon.SetIndex(i);
        balloon.OnCardClicked.Add(this, &BalloonBasketGameLevelUI::OnBalloonCardClicked);
        if (isUsed) GameStateHelper::AddBallonBasketCard(balloon, isPlayed);
    }
} catch (...) {
    AnalyticsSDK::LogException("SetupBalloons");
}

Task<> BalloonBasketGameLevelUI::FlipCards() {
    if (!isActive) co_return;
    // All at once on a resumed level, which is played again before the last one would have its turn.
    const bool isResuming = GameManager::IsResuming();
    for (int i = Balloons.Count() - 1; i >= 0; i--) {
        if (!Balloons[i]->Object().IsActive() || !Balloons[i]->Card1->Is_Folded) continue;
        ChooseValue(*Balloons[i], i);
        Balloons[i]->CopyCard();
        Balloons[i]->FlipCard();
        if (!isResuming) co_await Seconds(0.1);
    }
    if (isResuming) Run(CheckIfBasketIsEmpty());  // it may have been left while the last balloon burst
}

void BalloonBasketGameLevelUI::ChooseValue(BalloonView& balloon, int index) {
    try {
        if (const Shared<GameStateData> saved = Resumed())
            return balloon.Card1->RestoreBallonBasketCard(saved->BallonBasketInfo.BallonBasketCards[index]);
    } catch (...) {
        AnalyticsSDK::LogException("FlipCards");
    }
    LevelManipulator::Instance->Map_Card_Manipulation(balloon.Card1);
}

List<Ref<Card>> BalloonBasketGameLevelUI::GetActiveBalloonCards() const {
    List<Ref<Card>> cards;
    for (const Ref<BalloonView>& balloon : Balloons)
        if (isActive && balloon->Object().IsActive() && !balloon->Bursting) cards.Add(balloon->Card1);
    return cards;
}

// ---- A balloon's card is played ----

void BalloonBasketGameLevelUI::OnBalloonCardClicked(Ref<BalloonView> balloon) {
    GameManager& game = *GameManager::Instance;
    if (!game.Head_Card || balloon->Bursting) return;
    const Ref<Card> card = balloon->Card2;
    const Card& waste = *game.Head_Card;
    const bool hasDoubleValue = card->Has_DoubleValue || waste.Has_DoubleValue;
    if (!(hasDoubleValue ? AIManager::DoesDoubleCardMatch(waste, *card) : AIManager::Does_Card_Match(*card, waste))) {
        game.LogInvalidMove(card);
        balloon->Card1->Shake(false, false, false);
        return;
    }
    if (!card->ShouldProcessCardClick(false)) return;

    const int move = game.moveNumber, streak = StreakMeter::Instance->Streak;
    card->Object().SetActive(true);
    card->Card_Click();
    // A streak reward or a pair on a rope may still hold the move back.
    const bool isAccepted = game.moveNumber != move;
    card->Object().SetActive(isAccepted);
    if (!isAccepted) return;

    LevelEvents::LogMove(
        Words::VALID,
        {.phylum = Words::GIFT_BASKET, .value = move, .value2 = static_cast<float>(streak), .value3 = card->GetCardCode()});
    balloon->Card1->Object().SetActive(false);
    balloon->Bursting = Run(PlayBalloonBurstAnimation(balloon));
    AudioManager::Instance->PlayPopSound();
    GameStateHelper::UpdateBallonBasketCard(*balloon, true);
    CountRedCard(*card, 1);
}

void BalloonBasketGameLevelUI::CountRedCard(const Card& card, int count) {
    if (card.IsRed()) BoardManager::Instance->LevelPlayData->AddRedCardsAchievedFromBalloon(count);
}

Task<> BalloonBasketGameLevelUI::PlayBalloonBurstAnimation(Ref<BalloonView> balloon) {
    BasketAnimator->Play(Animations::BALLOON_BASKET_BURST + std::to_string(balloon->Card1->BalloonCardIndex + 1));
    co_await Seconds(0.33);
    balloon->Object().SetActive(false);
    Run(CheckIfBasketIsEmpty());
}

Task<> BalloonBasketGameLevelUI::CheckIfBasketIsEmpty() {
    while (UndoManager::Instance->Is_Undo_Task_Running) co_await NextFrame();  // which may bring a balloon back
    if (IsAchieved()) co_return;
    for (const Ref<BalloonView>& balloon : Balloons)
        if (balloon->Object().IsActive()) co_return;
    // Before the show, during which the level may be won or put away.
    IsAchieved() = true;
    GameStateManager::UpdateBallonBasketState(BallonBasketState::COMPLETED);

    const InputLock quiet;
    const Unrest::Work showing(EarnedBasket::IsBeingEarned);
    BasketAnimator->Play(Animations::BALLOON_BASKET_TO_CENTER);
    co_await Seconds(0.8);

    BalloonBasketObject->SetActive(false);
    EarnedBasket::Instance->Run(EarnedBasket::Instance->ShowBalloonBasketAchievedAnimation());
    UndoManager::Instance->Clear_UndoData();
    BalloonBasketButton->Object().SetActive(false);
    LevelEvents::Log(Events::UI_VIEWED, Words::GIFT_BASKET_UNLOCK, {});
}

Task<> BalloonBasketGameLevelUI::UndoBalloonCard(Ref<Card> card) {
    if (!isActive) co_return;
    const int index = card->BalloonCardIndex;
    const Ref<BalloonView> balloon = Balloons[index];
    balloon->Bursting.Stop();
    const Vector3 from = card->Object().WorldPosition(), to = balloon->Card1->Object().WorldPosition();
    Follow(card, InWorld(Path::Bezier({from, from, to, to})), 0.3, Ease::Linear);
    ScaleTo(card, 0.66f, 0.3, Ease::Linear);

    balloon->Object().SetActive(true);
    BasketAnimator->Play(Animations::BALLOONBASKET_UNDO + std::to_string(index + 1));
    co_await Seconds(0.25);

    card->Object().SetActive(false);
    balloon->Card1->Object().SetActive(true);
    Stop(card);
    BoardManager::Instance->Set_Card_Parent(card, balloon->Card2Parent);
    card->Object().SetLocalPosition({});
}

void BalloonBasketGameLevelUI::PlayFlyOffAnimation() {
    if (IsAchieved())
        EarnedBasket::Instance->BalloonBasketHUDIconAnimator->Play(Animations::BALLOON_BASKET_ICON_DISAPEAR);
    else if (isActive)
        BasketAnimator->Play(Animations::BALLOON_BASKET_FLYOFF);
}
