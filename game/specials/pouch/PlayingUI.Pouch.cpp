#include <fmt/format.h>

#include "engine/content/Templates.h"
#include "engine/data/Random.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "game/attempt/GameStateManager.h"
#include "game/board/BoardManager.h"
#include "game/cards/Card.h"
#include "game/cards/CardsManager.h"
#include "game/cards/ThemeManager.h"
#include "game/device/AudioManager.h"
#include "game/events/vezavorerez/VezavOrerezAnalytics.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Layers.h"
#include "game/hud/PlayingUI.h"
#include "game/hud/TalonTray.h"
#include "game/match/GameManager.h"
#include "game/match/StreakRewardManager.h"
#include "game/screens/InputLock.h"
#include "game/specials/boosters/BoosterManager.h"
#include "game/specials/pouch/WildRush.h"
#include "game/specials/undo/UndoManager.h"

// When a level starts, the pouch of the player's win streak opens, and its cards are shuffled into the talon.

namespace {

bool IsWild(int position, int streak) { return position >= WildRush::CardCount(streak) - WildRush::WildCardCount(streak); }

// The pictures of its cards rise out of it and wait for the real ones. It leaves by itself.
List<Ref<SceneObject>> OpenPouch(int streak) {
    const ThemeManager& theme = *ThemeManager::Instance;
    const Ref<SceneObject> pouch = Templates::Make("Pouch/Reward", BoardManager::Instance->Animation_Parent);
    pouch->Find("Bag/Closed")->Get<Image>()->SetSprite(fmt::format("pouch/closed_{}", streak));
    pouch->Find("Bag/Open/Back")->Get<Image>()->SetSprite(fmt::format("pouch/back_{}", streak));
    pouch->Find("Bag/Open/Front")->Get<Image>()->SetSprite(fmt::format("pouch/front_{}", streak));
    List<Ref<SceneObject>> pictures;
    for (int i = 0; i < WildRush::CardCount(streak); i++) {
        pictures.Add(pouch->Find(fmt::format("Bag/Open/Card{}", i + 1)));
        pictures.back()->Get<Image>()->SetSprite(IsWild(i, streak) ? theme.Get_Wild_Card(WildCardType::Regular)
                                                                   : theme.Get_Card_Back());
    }
    return pictures;
}

Ref<Card> NewRewardCard(SceneObject& picture, int position, bool isWild) {
    BoardManager& board = *BoardManager::Instance;
    const Ref<Card> card = CardsManager::Instance->GetCard(board.Deck_Parent);
    GameManager::Instance->AddCanvasInWildCard(card, 50 + position);
    card->Get<Canvas>()->SetLayer(Constants::Layers::UI);
    if (isWild)
        card->Set_Wild_Card();
    else
        card->SetCardData(board.GenerateCardIndexValue(), 0, 0, 0, 0, 0);
    card->Object().SetScale(1.28f);
    card->Object().SetWorldPosition(picture.WorldPosition());
    picture.Get<Image>()->SetEnabled(false);
    card->isCardBeingAddedToTalon = true;
    board.InsertIntoTalon(card, Random::Range(0, board.Deck_Cards.Count()));
    return card;
}

void FlyIntoTalon(Ref<Card> card, int total) {
    BoardManager& board = *BoardManager::Instance;
    const int place = board.Deck_Cards.IndexOf(card);
    AudioManager::Instance->Play_CardDrawClip();
    ScaleTo(card, 1, 0.4);
    card->Run(card->Splin_Anim({BoardManager::TalonPlace(place, board.Deck_Cards.Count() + total), 0}, [](Ref<Card> landed) {
        BoardManager::Instance->Run(BoardManager::Instance->Rearrange_Deck());
        landed->isCardBeingAddedToTalon = false;
        landed->Shadow->SetEnabled(true);
    }));
    StreakRewardManager& rewards = *StreakRewardManager::Instance;
    rewards.Run(rewards.CompleteSequenceRoutine(0.4f, 0.35f, place, card));
}

void LogWildRushRewardsSpawn(int wildCardCount, int talonCardCount) {
    VezavOrerezAnalytics::LogActivityWithEocFallback(Constants::AnalyticsEvents::WILD_RUSH,
                                                     {.kingdom = Constants::AnalyticsConstants::Game::REWARD_SPAWN,
                                                      .family = std::to_string(WildRush::Streak()),
                                                      .value = talonCardCount,
                                                      .value2 = float(wildCardCount)});
}

Task<> GiveCards(int streak) {
    BoardManager& board = *BoardManager::Instance;
    const int total = WildRush::CardCount(streak), wild = WildRush::WildCardCount(streak);
    TalonTray::Instance->DeckResize(board.Deck_Cards.Count() + total);
    const List<Ref<SceneObject>> pictures = OpenPouch(streak);
    co_await Seconds(1.2);

    List<Ref<Card>> cards;
    for (int i = 0; i < total; i++) cards.Add(NewRewardCard(*pictures[i], i, IsWild(i, streak)));
    GameStateManager::SetWildRushRewardGiven(1);
    co_await NextFrame();

    LogWildRushRewardsSpawn(wild, total - wild);
    if (wild == 0)
        UndoManager::Instance->Push_PlusCardsReward(cards);
    else
        UndoManager::Instance->Push_WildCardReward(cards[total - wild]);
    co_await board.Rearrange_Deck();
    for (int i = 0; i < total; i++) {
        FlyIntoTalon(cards[i], total);
        co_await Seconds(0.2);
    }
}

}

Task<> PlayingUI::WildRushPouchRewardAnim() {
    if (WildRush::Streak() > 0 && GameStateManager::GetIsWildRushRewardGiven() != 1) {
        const InputLock quiet;
        try {
            co_await GiveCards(WildRush::Streak());
        } catch (...) {
            AnalyticsSDK::LogException("PlayingUI.WildRushPouchRewardAnim");
        }
    }
    BoosterManager::Instance->Run(BoosterManager::Instance->CheckAndTriggerBooster());
}
