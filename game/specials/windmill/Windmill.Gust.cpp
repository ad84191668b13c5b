#include "game/specials/windmill/Windmill.h"

#include <cmath>

#include "engine/content/Templates.h"
#include "engine/data/Random.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "game/ads/AdEventTracker.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/board/BoardManager.h"
#include "game/board/LevelMapData.h"
#include "game/cards/Card.h"
#include "game/cards/ThemeManager.h"
#include "game/foundation/constants/AdEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Layers.h"
#include "game/hud/BoardLabels.h"
#include "game/match/GameManager.h"
#include "game/match/LevelEvents.h"
#include "game/screens/InputLock.h"
#include "game/specials/Specials.h"
#include "game/specials/bomb/Bombs.h"
#include "game/specials/gem/Gem.h"
#include "game/specials/gem/Shield.h"
#include "game/specials/rope/RopeManager.h"
#include "game/specials/train/TrainLevel.h"
#include "game/specials/windmill/WindmillHelper.h"
#include "game/win/Celebration.h"

namespace Words = Constants::AnalyticsConstants;

namespace {

const Data& Layout() { return *LevelMapData::Instance->map.data; }

void LogWindmillTriggered() {
    LevelEvents::Details details{.phylum = Words::PreBooster::WINDMILL};
    if (TrainLevel::IsCurrentLevelTrainLevel()) details.value3 = TrainLevel::TrainStationForLog("");
    LevelEvents::LogAction(Words::Game::BOOSTER_TRIGGER, details);
}

void LogWindmillCompleted(const std::string& cardCode) {
    LevelEvents::LogAction(Words::Game::BOOSTER_MOVE, {.phylum = Words::Game::REMOVE_CARD,
                                                       .analyticsClass = Words::PreBooster::WINDMILL,
                                                       .value3 = TrainLevel::TrainStationForLog(cardCode)});
}

bool IsBlownAway(const Card& card) {
    if (!card.Object().IsActive()) return false;
    if (card.Is_Folded) return card.Is_Revealed && card.Get<Shield>();
    return !card.IsOutsideOfViewArea && WindmillHelper::CanRemoveCard(card);
}

// ---- One card in the wind ----

// What lies on a card's face, and can't be seen from behind.
List<Ref<SceneObject>> ObstacleArt(const Card& card) {
    List<Ref<SceneObject>> art{card.BonusCardRim};
    for (SceneObject* worn : card.ColorCardParent->Children()) art.Add(worn);
    art.RemoveWhere([](const Ref<SceneObject>& part) { return !part || !part->IsActive(); });
    return art;
}

void ShowSide(Card& card, const std::string& face, const List<Ref<SceneObject>>& art) {
    const float turn = std::fmod(std::abs(card.Object().Angles().y), 360.0f);
    const bool isBack = turn > 90 && turn < 270;
    card.Card_Img->SetSprite(isBack ? ThemeManager::Instance->Get_Card_Back() : face);
    for (const Ref<SceneObject>& part : art)
        if (part) part->SetActive(!isBack);
}

void CardRotateAnimation(Ref<Card> card) try {
    const SceneObject& landing = *BoardManager::Instance->card_fall[card->Object().Position().y > 40 ? 6 : 7];
    const Vector3 scatter{float(Random::Range(-250, 250)), float(Random::Range(-250, 250)), 0};
    card->DisableCard();
    GameManager::Instance->AddCanvasInWildCard(card, 50);
    card->Get<Canvas>()->SetLayer(Constants::Layers::DEFAULT);
    card->Object().SetParent(Windmill::Instance->WindMillRemovedCardPos);

    const auto any = [] { return Random::Between(180, 540); };
    Tween spin = RotateBy(card, Vector3{any(), any(), any()}, 2, Ease::OutSine).Loops();
    spin.Each([card, face = card->Card_Img->Sprite(), art = ObstacleArt(*card)] { ShowSide(*card, face, art); });
    MoveTo(card->Shadow, InParent({25, -25, -25}), 1.5, Ease::InOutSine);
    MoveTo(card, InWorld(landing.WorldPosition() + scatter), 2, Ease::InOutSine).Then([card, spin]() mutable {
        spin.Stop();
        card->Shadow->SetEnabled(false);
        card->Object().SetActive(false);
    });
} catch (...) {
    AnalyticsSDK::LogException("CardRotateAnimation");
}

void Blow(Ref<Card> card) {
    BoardManager& board = *BoardManager::Instance;
    GameManager& game = *GameManager::Instance;
    card->SetObstacleLayerForSlicer();
    if (const Ref<Gem> gem = card->Get<Gem>()) gem->CollectGem();
    board.TakeOffTable(card, nullptr);
    game.KiteAndCloudFlyOffManager(card);
    if (card->IsRope) card->ropeManager->DestoryRop();
    CardRotateAnimation(card);
}

// ---- The gust, stage by stage ----

struct Gust {
    std::string stage;  // for the report of a failure
    Ref<Card> windmill;
    List<Ref<Card>> blown;
    std::string removedCodes;

    Task<> LeaveWastePile();
    Task<> SwingOut();
    Task<> BlowCards();
    Task<> Uncover();
    Task<> Sweep();
    void HandBack();
};

Task<> Gust::LeaveWastePile() {
    stage = "HeadCardProcessing";
    windmill = GameManager::Instance->Head_Card;
    GameManager::Instance->AddCanvasInWildCard(windmill, 50);
    windmill->Object().SetParent(Windmill::Instance->WindMillRemovedCardPos);
    co_await NextFrame();
}

Task<> Gust::SwingOut() {
    stage = "Animations";
    windmill->Object().Add<FadeGroup>();
    RotateTo(windmill, Vector3{0, -45, -10}, 0.8);
    ScaleTo(windmill, 1.15f, 0.8);
    co_await MoveTo(windmill, InParent({Layout().IsScrollableLevel ? -550.0f : -450.0f, 60, Keep}), 0.8, Ease::InOutSine);
    Jump(windmill, InParent({400, 50, 0}), -60, 1, 0.9, Ease::InOutSine);
    Templates::Make("Boosters/Gust", Windmill::Instance->WindMillRemovedCardPos);
}

Task<> Gust::BlowCards() {
    stage = "CardProcessing";
    // Only now: a level that was interrupted before finds the windmill on its waste pile, and has its gust.
    BoardManager::Instance->ConsumeWasteCard();
    blown = BoardManager::Instance->Map_Cards;
    blown.RemoveWhere([](const Ref<Card>& card) { return !IsBlownAway(*card); });
    for (const Ref<Card>& card : blown) {
        removedCodes += (removedCodes.empty() ? "" : ", ") + card->GetCardCode();
        Blow(card);
    }
    co_await Seconds(0.65);

    stage = "Fade";
    FadeTo(windmill->Get<FadeGroup>(), 0, 0.1).Then([card = windmill] { card->Object().SetActive(false); });
    co_await Seconds(0.5);
}

Task<> Gust::Uncover() {
    BoardManager& board = *BoardManager::Instance;
    stage = "DependencyCheck";
    for (const Ref<Card>& card : blown) {
        try {
            card->Check_Depended_Cards(false);
        } catch (...) {
            AnalyticsSDK::LogException("WindCardAnimation.Check_Depended_Cards", card ? card->Name() : "null");
        }
    }
    Specials::OnWasteCard();
    BoardLabels::Instance->ShowWindmillTextCallout();
    if (GameManager& game = *GameManager::Instance; game.OnlyWildCardsOnTable()) game.Run(game.AutoPlayWildCards());
    if (board.GetMapCardCount() != 0) co_await Seconds(2);
}

Task<> Gust::Sweep() try {
    stage = "Init";
    co_await Seconds(0.6);
    co_await LeaveWastePile();
    co_await SwingOut();
    co_await BlowCards();
    co_await Uncover();
} catch (...) {
    AnalyticsSDK::LogException("WindCardAnimation." + stage);
}

void Gust::HandBack() try {
    BoardManager& board = *BoardManager::Instance;
    // Wild and plus cards that were left alone on the table have gone by themselves, and have seen to the win. The record isn't
    // asked: it may know of one that nobody has celebrated, since the game was put away.
    if (Celebration::Instance->IsOn() || TrainLevel::Instance->IsBetweenSegments) return;
    stage = "ScrollableLevel";
    board.SettleTable();
    stage = "CheckDeckCards";
    if (!board.IsLevelComplete()) board.Run(board.CheckDeckCards());
} catch (...) {
    AnalyticsSDK::LogException("WindCardAnimation." + stage);
}

}

bool Windmill::ActivateWindCard() {
    if (Bombs::Instance->IsBombExplodeAnimationRunning) return false;
    LogWindmillTriggered();
    AdEventTracker::TrackUseProp(Constants::AdEvents::PropNames::WINDMILL);
    Run(WindCardAnimation(Unrest::Work(IsWindCardAnimRunning)));
    return true;
}

Task<> Windmill::WindCardAnimation(std::optional<Unrest::Work> blowing) {
    InputLock quiet;
    BoardManager::Instance->RearrangeDecks();
    Gust gust;
    co_await gust.Sweep();

    LogWindmillCompleted(gust.removedCodes);
    blowing.reset();
    quiet.End();
    gust.HandBack();
}
