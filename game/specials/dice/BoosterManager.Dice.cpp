#include <fmt/format.h>

#include "engine/data/Preferences.h"
#include "engine/data/Random.h"
#include "engine/motion/Particles.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/ads/AdEventTracker.h"
#include "game/board/BoardManager.h"
#include "game/cards/Card.h"
#include "game/device/AudioManager.h"
#include "game/foundation/constants/AdEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/hud/BoardLabels.h"
#include "game/hud/TalonTray.h"
#include "game/match/GameManager.h"
#include "game/match/LevelEvents.h"
#include "game/playerdata/FirebaseData.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/specials/boosters/Booster.h"
#include "game/specials/boosters/BoosterManager.h"
#include "game/specials/slicer/Slicer.h"

namespace Words = Constants::AnalyticsConstants;

namespace {

constexpr int Faces = 6;

struct Roll {
    int result;
    bool isCustom;
};

// A player's first rolls are lucky ones, from a list of the remote config.
Roll ChooseResult() {
    List<int> lucky = FirebaseData::GetCustomDiceOutput();
    lucky.RemoveWhere([](int result) { return result < 1 || result > Faces; });
    if (lucky.empty() || ServerDataConfig::GetCustomDiceUsedCount() >= FirebaseData::GetCustomDiceThreshold())
        return {Random::Range(1, Faces + 1), false};
    ServerDataConfig::IncrementCustomDiceUsedCount();
    return {Random::Pick(lucky), true};
}

// All at once, although they are seen to come one by one: a level that is interrupted meanwhile has what was paid for.
List<Ref<Card>> HideUnderTalon(int numberOfCards) {
    BoardManager& board = *BoardManager::Instance;
    board.CheckIndexes(numberOfCards);
    List<Ref<Card>> cards;
    for (int value : board.GetIndexes(numberOfCards)) {
        const Ref<Card> card = board.NewTalonCard(board.Deck_Parent, value);
        card->Set_Card_As_Dice_Card();
        board.InsertIntoTalon(card, 0);
        card->Object().SetActive(false);
        cards.Add(card);
    }
    return cards;
}

void LogLuckyDiceTriggered(Roll roll) {
    LevelEvents::Details details{.phylum = Words::PreBooster::LUCKY_DICE,
                                 .analyticsClass = roll.isCustom ? Words::Game::CUSTOM : Words::Game::REGULAR,
                                 .value = roll.result};
    if (roll.isCustom) details.value2 = static_cast<float>(FirebaseData::GetCustomDiceThreshold());
    LevelEvents::LogAction(Words::Game::BOOSTER_TRIGGER, details);
}

void LogLuckyDiceCompleted() {
    LevelEvents::LogAction(Words::Game::BOOSTER_MOVE,
                           {.phylum = Words::Game::ADD_CARD, .analyticsClass = Words::PreBooster::LUCKY_DICE});
}

}

Task<> BoosterManager::RollIn() {
    Dice_Result->Object().SetActive(false);
    Dice_Result->Object().SetScale(0.5f);
    const int x = Random::Range(700, 900);
    const int y = x < 750 ? -500 : -Random::Range(350, 500);
    DiceParentofParent->SetLocalPosition({float(x), float(y), 0});
    Dice_Parent->SetLocalPosition({0, 500, 0});
    Dice_Parent->SetActive(true);
    Cover->SetAlpha(0.4f);
    Cover->SetEnabled(true);
    Cover->Object().SetActive(true);
    Dice->Object().SetScale(2);
    Dice->Object().SetActive(true);
    FadeTo(Dice, 1, 0.25).From(0);
    co_await Seconds(0.1);

    MoveTo(DiceParentofParent, InParent({}), 0.8);
    AudioManager::Instance->Play_DiceClip();
    MoveTo(Dice_Parent, InParent({}), 0.75, Ease::OutBounce);
    ScaleTo(Dice->Object(), 0.7f, 0.8);
    co_await Seconds(0.8);

    AudioManager::Instance->Play_ScoreItemCenterClip();
    MagicDust_Ps->Play();
    ItemSparkles_PS->Play();
    co_await Seconds(0.2);
}

Task<> BoosterManager::DiceAnim(bool callPanda) {
    if (Dice_Parent->IsActive()) co_return;
    co_await RollIn();

    const Roll roll = ChooseResult();
    const Ref<SceneObject> face = Dice_Result->Object();
    Dice_Result->SetSprite(fmt::format("boosters/dice_{}", roll.result));
    face->SetActive(true);
    Dice->Object().SetActive(false);
    co_await ScaleTo(face, 0.9f, 0.4);
    co_await ScaleTo(face, 0.7f, 0.4);
    DiceresultNumberText->SetText(fmt::format("+{}", roll.result));
    DiceresultNumberText->Object().SetActive(true);
    co_await Seconds(0.1);

    Cover->SetAlpha(0);
    AdEventTracker::TrackUseProp(Constants::AdEvents::PropNames::DICE);
    LogLuckyDiceTriggered(roll);
    Run(AddCardsInDeck(roll.result, callPanda));
    const Booster& dice = Booster::Of(Boosters::Dice);
    if (dice.UseUp() && dice.IsUnlockLevel()) Preferences::SetInt("DiceUnlocked", 1);
}

Task<> BoosterManager::AddCardsInDeck(int numberOfCards, bool callPanda) {
    BoardManager& board = *BoardManager::Instance;
    GameManager& game = *GameManager::Instance;
    const Ref<SceneObject> face = Dice_Result->Object();
    const List<Ref<Card>> cards = HideUnderTalon(numberOfCards);
    TalonTray::Instance->DeckResize(board.Deck_Cards.Count());

    for (int i = 0; i < numberOfCards; i++) {
        DiceresultNumberText->SetText(fmt::format("+{}", numberOfCards - i));
        const Ref<Card> card = cards[i];
        card->Object().SetWorldPosition(face->WorldPosition());
        card->Object().SetActive(true);
        game.AddCanvasInWildCard(card, 50);
        game.AddCanvasInWildCard(board.Deck_Parent, 51);
        co_await NextFrame();
        if (!GameManager::IsResuming()) AudioManager::Instance->Play_CardDrawClip();
        card->Run(card->Splin_Anim({BoardManager::TalonPlace(board.Deck_Cards.IndexOf(card), board.Deck_Cards.Count()), 0}));
        co_await ScaleTo(face, 0.7f, 0.1);
        co_await ScaleTo(face, 0.9f, 0.1);
    }
    co_await Seconds(0.175);
    ScaleTo(face, 0, 0.175);
    DiceresultNumberText->Object().SetActive(false);
    BoardLabels::Instance->ShowDiceTextCallout();
    co_await Seconds(0.35);

    LogLuckyDiceCompleted();
    Dice_Parent->SetActive(false);
    game.RemoveCanvasFromWildCard(board.Deck_Parent);
    co_await NextFrame();
    Cover->SetEnabled(false);
    if (!callPanda) co_return;
    if (Booster::Of(Boosters::Crumpled).IsSelected())
        Slicer::Instance->CrumpledPaper_Booster();
    else
        ContinueBoosters();
}
