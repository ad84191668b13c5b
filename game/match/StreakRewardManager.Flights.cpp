#include "engine/content/Templates.h"
#include "engine/data/Random.h"
#include "engine/motion/Sequence.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/attempt/GameStateManager.h"
#include "game/board/BoardManager.h"
#include "game/cards/Card.h"
#include "game/cards/CardsManager.h"
#include "game/device/AudioManager.h"
#include "game/device/HapticManager.h"
#include "game/foundation/Money.h"
#include "game/foundation/constants/Layers.h"
#include "game/hud/CoinCounter.h"
#include "game/hud/StreakMeter.h"
#include "game/hud/TalonTray.h"
#include "game/hud/Wallet.h"
#include "game/hud/WorldUnit.h"
#include "game/match/GameManager.h"
#include "game/match/PlayingScore.h"
#include "game/match/StreakRewardCoin.h"
#include "game/match/StreakRewardManager.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/specials/pluscards/ZovoraziPlusCards.h"
#include "game/specials/undo/UndoManager.h"

// Cards and coins on their way from the meter to the talon and the wallet.

static constexpr float Glide = 0.35f;  // seconds for the last bit, into the talon

static float TalonPlace(int place) { return BoardManager::TalonPlace(place, BoardManager::Instance->Deck_Cards.Count()); }
static int AnyTalonPlace() { return Random::Range(0, BoardManager::Instance->Deck_Cards.Count()); }

// ---- Cards ----

// Down in a wide curve, a turn, and up again to fall into its place.
Task<> StreakRewardManager::LandCard(Ref<Card> card, int place, std::function<void()> landed) {
    const SceneObject& deck = *BoardManager::Instance->Deck_Parent;
    const Vector3 from = card->Object().WorldPosition();
    const float deckY = deck.WorldPosition().y, slotX = deck.ToWorld({TalonPlace(place), 0}).x;
    const auto above = [&](float x, float steps) { return Vector3{x, deckY + steps * WorldUnit, from.z}; };
    const Path curve = InWorld(Path::Through({from, above(from.x, 27), above(from.x - 4 * WorldUnit, 17),
                                              above(from.x - 12 * WorldUnit, 13), above(slotX - 2 * WorldUnit, 15)}));
    Sequence flight;
    flight.Insert(0, Follow(card, curve, 0.6, Ease::InOutSine))
        .Insert(0, RotateTo(card, 45, 0.48))
        .Insert(0.48, RotateTo(card, 10, 0.18))
        .Insert(0, ScaleTo(card, 0.75f, 0.3))
        .Insert(0.3, ScaleTo(card, 1.35f, 0.3))
        .Insert(0.66, MoveTo(card, InParent({TalonPlace(place) - 45, 220, 0}), 0.36, Ease::InOutSine))
        .Insert(0.66, RotateTo(card, 0, 0.21))
        .Insert(0.66, ScaleTo(card, 1, 0.21));
    co_await flight;
    HapticManager::TriggerHaptic(HapticManager::HapticType::Light);
    GameManager::Instance->RemoveCanvasFromWildCard(card);
    co_await NextFrame();
    landed();
}

// Others may have come or gone while it flew, and couldn't move it along.
static void Unlock(const Ref<Card>& card) {
    card->IsLockAnimRunning = false;
    BoardManager::Instance->Run(BoardManager::Instance->Rearrange_Deck());
}

// Its shadow falls away from a card that comes down, and returns to it.
static void DropShadow(Ref<Card> card, float seconds, std::function<void()> away, std::function<void()> back) {
    const Ref<SceneObject> shadow = card->Shadow->Object();
    MoveTo(shadow, InParent({30, 30, 0}), seconds / 2).Then([=] {
        if (away) away();
        MoveTo(shadow, InParent({0, 0, 0}), seconds / 2).Then(back);
    });
}

Task<> StreakRewardManager::CompleteSequenceRoutine(float waitTime, float animtime, int cardIndex, Ref<Card> card,
                                                    std::function<void()> action) {
    co_await Seconds(waitTime);
    MoveTo(card, InParent({TalonPlace(cardIndex), 0, 0}), animtime);
    DropShadow(card, animtime, nullptr, [card, action] {
        if (action) action();
        GameManager::Instance->RemoveCanvasFromCard(card);
    });
    co_await NextFrame();
}

// One step a frame: the card leaves the meter and belongs to the talon.
Task<> StreakRewardManager::PutIntoTalon(Ref<Card> card, int place, std::function<void()> dress) {
    BoardManager& board = *BoardManager::Instance;
    card->Object().SetActive(true);
    card->Object().SetLocalPosition({});
    card->Object().SetAngles({});
    card->Card_Img->SetTakesTaps(true);
    GameManager::Instance->AddCanvasInWildCard(card, 50);
    co_await NextFrame();
    board.Set_Card_Parent(card, board.Deck_Parent);
    card->Object().SetScale(0.65f);
    dress();
    co_await NextFrame();
    card->Object().SetParent(StreakMeter::Instance->StreakRewardParent);
    co_await NextFrame();
    board.InsertIntoTalon(card, place);
    ScaleTo(card, 0.85f, 0.25);
    card->IsLockAnimRunning = true;
    co_await NextFrame();
}

Task<> StreakRewardManager::AddCards(int value, List<int> extra_Cards_Indexes) {
    GameStateManager::Clone before;    // the match that earned them, and all of them, or neither
    NotifyTrainRaceStreakCompleted();  // at once: this may be the level's last match
    BoardManager& board = *BoardManager::Instance;
    GameManager& game = *GameManager::Instance;
    List<Ref<Card>> cards;
    List<int> places;
    for (int i = 0; i < value; i++) {
        cards.Add(CardsManager::Instance->GetReusableCard(Rewards_Parent));
        cards.back()->Object().SetActive(false);
        places.Add(AnyTalonPlace());
        co_await NextFrame();
    }
    TalonTray::Instance->DeckResize(board.Deck_Cards.Count() + value);
    if (Current_Reward) Current_Reward->SetActive(false);
    game.AddCanvasInWildCard(board.Deck_Parent, 51);
    co_await NextFrame();

    for (int i = 0; i < value; i++)
        co_await PutIntoTalon(cards[i], places[i],
                              [card = cards[i], index = extra_Cards_Indexes[i]] { card->SetCardData(index, 0, 0, 0, 0, 0); });
    before.Drop();
    co_await board.ArrangeDeckCards();
    UndoManager::Instance->Push_PlusCardsReward(cards);
    Update_StreakDot(true);
    board.Run(board.Rearrange_Deck());

    const auto areAllOnTheWay = std::make_shared<bool>(false);
    for (int i = 0; i < value; i++) {
        const Ref<Card> card = cards[i];
        *areAllOnTheWay = i == value - 1;
        const int place = board.Deck_Cards.IndexOf(card);  // a later one may have gone in below it
        Run(LandCard(card, place, [=, this] { Run(FinishCards(areAllOnTheWay)); }));
        // Until it lies in the talon, nothing else may put it there.
        Run(CompleteSequenceRoutine(Glide * 0.5f + 0.81f, Glide, place, card, [card] { Unlock(card); }));
        co_await Seconds(Glide * 0.25);
    }
    co_await Seconds(Glide * 0.75);
    for (const Ref<Card>& card : cards) card->Shadow->Object().SetActive(true);
    LogStreakRewardCardsAdded(value);
    Update_StreakDot(false);
}

// While cards are left on the table, the talon lies among them again.
Task<> StreakRewardManager::ReleaseTalon() {
    if (BoardManager::Instance->GetMapCardCount() == 0) co_return;
    GameManager::Instance->RemoveCanvasFromWildCard(BoardManager::Instance->Deck_Parent);
    co_await NextFrame();
}

Task<> StreakRewardManager::FinishCards(std::shared_ptr<bool> areAllOnTheWay) {
    co_await BoardManager::Instance->Rearrange_Deck();
    co_await ReleaseTalon();
    IsStreakAnimRunning = false;
    BoardManager::Instance->EnablePlaying();
    if (*areAllOnTheWay) FinishMove();
}

Task<> StreakRewardManager::WildCards_Reward() {
    GameStateManager::Clone before;
    NotifyTrainRaceStreakCompleted();
    BoardManager& board = *BoardManager::Instance;
    GameManager& game = *GameManager::Instance;
    const Ref<Card> card = CardsManager::Instance->GetCard(Rewards_Parent);
    card->Object().SetActive(false);
    const int place = AnyTalonPlace();
    ZovoraziPlusCards::HideIfShown();
    const Unrest::Work coming(IsRewardOnItsWay);
    if (Current_Reward) Current_Reward->SetActive(false);
    game.AddCanvasInWildCard(board.Deck_Parent, 51);
    co_await PutIntoTalon(card, place, [card] { card->Set_Wild_Card(); });
    before.Drop();

    TalonTray::Instance->DeckResize(board.Deck_Cards.Count());
    Update_StreakDot(true);
    card->Shadow->Object().SetActive(true);
    UndoManager::Instance->Push_WildCardReward(card);
    board.Run(board.Rearrange_Deck());
    Run(LandCard(card, place, [this, card] { Run(FinishWildCard(card)); }));
    co_await Seconds(0.985);

    // A plus card may have put others below it meanwhile.
    MoveTo(card, InParent({TalonPlace(board.Deck_Cards.IndexOf(card)), 0, 0}), Glide);
    DropShadow(card, Glide, [card] { card->ShowStreakGlow(); }, nullptr);
    co_await Seconds(Glide * 0.25);
    Update_StreakDot(false);
}

Task<> StreakRewardManager::FinishWildCard(Ref<Card> card) {
    co_await ReleaseTalon();
    Unlock(card);
    IsStreakAnimRunning = false;
    BoardManager::Instance->EnablePlaying();
    FinishMove();
}

// ---- Coins ----

Task<> StreakRewardManager::CoinReward_Anim(int coins) {
    if (Current_Reward) ScaleTo(Current_Reward, 1, 0.25);
    Update_StreakDot(true);
    Reward_Coins_Parent->SetActive(true);
    AudioManager::Instance->Play_CoinOutFromTreasureBoxClip();
    Run(AddStreakRewardToWallet(6, coins, [this] {
        IsStreakAnimRunning = IsStreakCoinAnimRunning = false;
        Wallet::Instance->Get<Canvas>()->SetLayer(Constants::Layers::DEFAULT);
        BoardManager::Instance->EnablePlaying();
        Reward_Coins_Parent->SetActive(false);
    }));
    if (Current_Reward) Current_Reward->SetActive(false);
    Update_StreakDot(false);
    PlayingScore::Instance->StreakBonus += coins;
    LogStreakCoinEconomy(coins);
    if (GameManager::Instance->Current_Game_State != Game_States::WIN) co_return;
    const PlayingScore& score = *PlayingScore::Instance;
    const int underWay = score.CoinsAddedFromClosedDeck + score.Credit_Collected_Coins + score.Level_Cleared_Coins;
    CoinCounter::Instance->CoinText->SetText(
        Money::ToMoney(ServerDataConfig::TotalCoins() - underWay, MoneyFormatSeperator::Comma));
    co_await Seconds(0.5);
    IsStreakCoinAnimRunning = false;
}

// Counts those that arrive; the last one ends the flight.
static std::function<void()> WhenAllArrived(int count, std::function<void()> done) {
    return [left = std::make_shared<int>(count), done = std::move(done)] {
        HapticManager::TriggerHaptic(HapticManager::HapticType::Light);
        if (--*left == 0 && done) done();
    };
}

Task<> StreakRewardManager::AddStreakRewardToWallet(int amountOfCoins, int coinVlaue, std::function<void()> OnAnimationComplete) {
    co_await Seconds(0.07);
    const SceneObject& original = *Templates::Find(StreakRewardCoinTemplate.Get());
    while (StreakRewardCoins.Count() < amountOfCoins)
        StreakRewardCoins.Add(Templates::Make(StreakRewardCoinTemplate.Get(), Reward_Coins_Parent));
    const auto arrived = WhenAllArrived(amountOfCoins, std::move(OnAnimationComplete));
    for (int i = 0; i < amountOfCoins; i++) {
        const Ref<SceneObject> coin = StreakRewardCoins[i];
        const Ref<StreakRewardCoin> flight = coin->Get<StreakRewardCoin>();
        flight->StopSequence();
        flight->coin_renderer->SetAlpha(1);
        flight->coin_shadow_renderer->SetAlpha(1);
        coin->SetScale(original.Scale());
        coin->SetLocalPosition({});
        coin->SetActive(true);
        flight->AnimateToWallet(i * 0.1f, CoinTarget, arrived, false);
    }
    co_await Seconds(0.75);
    Wallet::Instance->IncrementCoinsWithAnimation(coinVlaue, 0.55f);
}

Task<> StreakRewardManager::RevertStreakRewardFromWallet(int amountOfCoins, std::function<void()> OnAnimationComplete) {
    co_await Seconds(0.07);
    List<Ref<SceneObject>> coins;
    const auto arrived = WhenAllArrived(amountOfCoins, std::move(OnAnimationComplete));
    for (int i = 0; i < amountOfCoins; i++) {
        const Ref<SceneObject> coin = Templates::Make(StreakRewardCoinTemplate.Get(), CoinTarget);
        coins.Add(coin);
        const Ref<StreakRewardCoin> flight = coin->Get<StreakRewardCoin>();
        flight->TrailParticle->SetActive(false);
        flight->AnimateToStreak(i * 0.125f, Reward_Coins_Parent, [coin, arrived] {
            SceneObject::Destroy(coin);
            arrived();
        });
    }
    co_await Seconds(3);
    for (const Ref<SceneObject>& coin : coins)
        if (coin) SceneObject::Destroy(coin);
}
