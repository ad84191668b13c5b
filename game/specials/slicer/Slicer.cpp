#include "game/specials/slicer/Slicer.h"

#include <algorithm>

#include "engine/content/Templates.h"
#include "engine/data/Preferences.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Particles.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "game/ads/AdEventTracker.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/attempt/GameStateHelper.h"
#include "game/attempt/GameStateManager.h"
#include "game/board/BoardManager.h"
#include "game/cards/Card.h"
#include "game/cards/CardCut.h"
#include "game/cards/Special.h"
#include "game/device/AudioManager.h"
#include "game/device/HapticManager.h"
#include "game/foundation/constants/AdEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Layers.h"
#include "game/foundation/constants/Size.h"
#include "game/hud/BoardLabels.h"
#include "game/hud/StreakMeter.h"
#include "game/match/GameManager.h"
#include "game/match/LevelEvents.h"
#include "game/match/PlayingScore.h"
#include "game/specials/Specials.h"
#include "game/specials/boosters/Booster.h"
#include "game/specials/boosters/BoosterManager.h"
#include "game/specials/drape/Drape.h"
#include "game/specials/drape/Drapes.h"
#include "game/specials/gem/Gem.h"
#include "game/specials/kite/KiteBlockerManager.h"
#include "game/specials/lock/TrapLock.h"
#include "game/specials/rope/RopeManager.h"
#include "game/specials/scroll/ViewArea.h"
#include "game/specials/slicer/CardObjectInfo.h"
#include "game/specials/train/TrainLevel.h"
#include "game/specials/undo/UndoManager.h"
#include "game/specials/updown/UpDown.h"
#include "game/specials/windmill/Windmill.h"

COMPONENT(Slicer);

namespace Words = Constants::AnalyticsConstants;

namespace {

constexpr int Cuts = 3;

// Of a lock or a cloth the scissors take only that, and the card comes back.
bool HasNonStreakObstacle(const Card& card) {
    const Obstacle obstacle = card.GetObstacle();
    return obstacle == Obstacle::LOCKED || obstacle == Obstacle::COLOR_SUIT || obstacle == Obstacle::COLOR;
}

void LogRemove3CardsTriggered() {
    LevelEvents::LogAction(Words::Game::BOOSTER_TRIGGER, {.phylum = Words::PreBooster::REMOVE_3_CARDS});
}

void LogRemove3CardsCompleted(const std::string& cardCode, bool didCutObstacleOnly) {
    LevelEvents::LogAction(Words::Game::BOOSTER_MOVE,
                           {.phylum = didCutObstacleOnly ? Words::Game::REMOVE_OBSTACLE : Words::Game::REMOVE_CARD,
                            .analyticsClass = Words::PreBooster::REMOVE_3_CARDS,
                            .value3 = TrainLevel::TrainStationForLog(cardCode)});
}

void LogSlicerFailEvent(int cardsRemoved) {
    LevelEvents::LogAction(Words::Game::BOOSTER_FAIL, {.phylum = Words::PreBooster::REMOVE_3_CARDS, .value = cardsRemoved});
}

// ---- To the scissors, and back ----

Task<> MoveCardToCut(Ref<Card> card, bool isNonStreakObstacle) try {
    BoardManager& board = *BoardManager::Instance;
    board.TakeOffTable(card, board.Map_Parent->Parent());
    card->SetObstacleLayerForSlicer();
    GameManager::Instance->AddCanvasInWildCard(card, 50);
    card->Get<Canvas>()->SetLayer(Constants::Layers::DEFAULT);
    co_await NextFrame();

    MoveTo(card, {0, 0, 0}, 0.4);
    RotateTo(card, Vector3{}, 0.4);
    ScaleTo(card, card->Object().Scale() * 1.5f, 0.4);
    if (isNonStreakObstacle)
        card->SetIsOnlyObstacleBeingCut(true);
    else
        card->Check_Depended_Cards(true);
    if (!card->IsRope) co_return;
    card->ropeManager->MarkCardAsSecondMove(card);
    co_await Seconds(0.25);
    co_await card->FlipAnimationDone_CheckIsRopeCard();
} catch (...) {
    AnalyticsSDK::LogException("MoveCardToCut", card ? card->Name() : "null");
}

Task<> MoveCardBack(Ref<Card> card, CardObjectInfo before) {
    BoardManager& board = *BoardManager::Instance;
    card->Object().SetParent(board.Map_Parent);
    board.Map_Cards.Add(card);
    GameStateHelper::AddCardInBoard(*card);
    card->SetIsOnlyObstacleBeingCut(false);
    GameManager::Instance->RemoveCanvasFromWildCard(card);
    co_await NextFrame();
    card->RemoveObstacleLayerAfterSlicer();
    card->Object().SetWorldAngles(before.Rotation);
    MoveTo(card, InParent(before.Position), 0.4);
    ScaleTo(card, before.Scale, 0.4);
}

// ---- The cut ----

Task<> TrapCutAnimation(Ref<Card> card, CardObjectInfo before) {
    TrapLock::LockUnlockParticle(BoardManager::Instance->Map_Parent);
    card->Get<TrapLock>()->CardUnlock();
    card->LogObstacleMoveEvent(Words::Obstacle::TRAP_CARDS, true, false);
    co_await Seconds(0.25);
    co_await MoveCardBack(card, before);
}

void CutTheDrapAnimation(Ref<Card> card, CardObjectInfo before) {
    Drapes::Instance->PlaySuitExplosion(*card);
    Slicer::Instance->Run(Drape::DisableColorCard(card, [card, before] {
        Drapes::Instance->SetObstacleAfterRemoveColorCard(card);
        card->LogObstacleMoveEvent(Words::Obstacle::COLOUR_DRAPE, true, false);
        Slicer::Instance->Run(MoveCardBack(card, before));
    }));
}

void UpdateScissorsStreak(Ref<Card> cardToRemove) {
    StreakMeter& meter = *StreakMeter::Instance;
    // Only a played card fills the meter, for only that brings its reward.
    if (meter.Streak + 1 >= meter.Streak_Reward_At) return;
    meter.AddToStreakIconIndex(Constants::Size::SCISSORS_CARD_TYPE);
    meter.AddToStreakCards(cardToRemove);
    ++meter.Streak;
    ++PlayingScore::Instance->TotalStreak;
    meter.Update_Streak(StreakEvent::Match);
}

void CutInHalves(Ref<Card> card, int cutIndex) {
    Slicer& slicer = *Slicer::Instance;
    if (const std::optional<std::string> obstacle = card->GetObstacleName()) card->LogObstacleMoveEvent(*obstacle, true, true);

    const Ref<SceneObject> glow = Templates::Make("Boosters/StreakGlow", slicer.ScissorCard_Parent);
    const Refs<Image>& dots = StreakMeter::Instance->StreakDots;
    MoveTo(glow, InWorld(dots[std::min(cutIndex, dots.Count() - 1)]->Object().WorldPosition()), 0.35).Then([glow, card] {
        UpdateScissorsStreak(card);
        SceneObject::Destroy(glow);
    });

    CardCut& halves = *Templates::Make("Cards/CardCut", slicer.ScissorCard_Parent)->Get<CardCut>();
    halves.Object().SetScale(card->Object().Scale());
    if (card->IsRope) card->ropeManager->ChangeRopeCard(card, halves.Card2);
    const Ref<UpDown> step = card->Get<UpDown>();
    halves.ShowObstacle(card->GetObstacle(), step ? step->IncrementValue : 0);
    if (GameManager::Instance->IsBonusLevel) halves.ShowBonusRim();
    halves.Direction = cutIndex % 2 == 1 ? -1 : 1;
    halves.Card1->SetSprite(card->Card_Img->Sprite());
    halves.Card2->SetSprite(card->Card_Img->Sprite());
    card->Object().SetActive(false);
    HapticManager::TriggerHaptic(HapticManager::HapticType::Medium);
    slicer.scissorMovetime++;
}

void Cut(Ref<Card> card, int cutIndex, CardObjectInfo before) {
    if (card->Is(Draped))
        CutTheDrapAnimation(card, before);
    else if (card->Get<TrapLock>())
        Slicer::Instance->Run(TrapCutAnimation(card, before));
    else
        CutInHalves(card, cutIndex);
}

Task<> CutCards() {
    Slicer& slicer = *Slicer::Instance;
    GameManager& game = *GameManager::Instance;
    int cutIndex = 0;
    for (int count = 0; count < Cuts; count++) {
        const Ref<Card> card = Slicer::GetCardToRemove();
        if (!card) co_return LogSlicerFailEvent(count);
        const bool isObstacleOnly = HasNonStreakObstacle(*card);
        const CardObjectInfo before(card->Object());
        slicer.Run(MoveCardToCut(card, isObstacleOnly));
        if (const Ref<Gem> gem = card->Get<Gem>()) gem->CollectGem();
        slicer.Scissor->Get<Animator>()->Play("Cut", 0);
        co_await Seconds(count == 0 ? 0.6 : 0.58);

        AudioManager::Instance->Play_ScissorClip();
        slicer.Scissor_PS->Play();
        Cut(card, cutIndex, before);
        game.KiteAndCloudFlyOffManager(card);
        cutIndex += !isObstacleOnly + card->IsRope;
        LogRemove3CardsCompleted(card->GetCardCode(), isObstacleOnly);
    }
}

}

// ---- One run ----

void Slicer::CrumpledPaper_Booster() {
    const auto canBeCut = [](const Ref<Card>& card) { return IsSlicerCompatibleCard(*card); };
    if (std::ranges::any_of(BoardManager::Instance->Map_Cards, canBeCut)) {
        Run(Crumpled_Anim(true));
        return;
    }
    LogSlicerFailEvent(0);
    Booster::Of(Boosters::Crumpled).Select(false);
    BoosterManager::Instance->ContinueBoosters();
}

Task<> Slicer::Crumpled_Anim(bool callPanda) {
    BoardManager& board = *BoardManager::Instance;
    if (KiteBlockerManager::Instance->AreKitesInView() && !Windmill::Instance->HasDelayForWindMill) co_await Seconds(0.8);
    if (GameManager::IsResuming()) co_await Seconds(0.8);
    GameStateManager::Clone before;  // one that is cut short begins anew
    scissorMovetime = 0;
    Scissor->SetActive(true);
    AdEventTracker::TrackUseProp(Constants::AdEvents::PropNames::SLICER);
    LogRemove3CardsTriggered();
    co_await CutCards();

    Scissor->Get<Animator>()->Play("Leave");
    BoardLabels::Instance->ShowCrumpledTextCallout();
    co_await Seconds(0.4);
    Scissor->SetActive(false);
    co_await Seconds(0.35);
    board.SettleTable();
    if (ViewArea::IsLevelScrolling) co_await Seconds(0.75);

    const Booster& booster = Booster::Of(Boosters::Crumpled);
    if (booster.UseUp() && booster.IsUnlockLevel()) Preferences::SetInt("Remove3CardsUnlocked", 1);
    before.Drop();
    if (callPanda)
        BoosterManager::Instance->ContinueBoosters();
    else
        UndoManager::Instance->Clear_UndoData();
    Specials::OnWasteCard();
}
