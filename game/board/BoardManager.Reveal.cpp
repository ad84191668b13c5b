#include <algorithm>

#include "engine/draw/Sprites.h"
#include "engine/motion/Tween.h"
#include "engine/time/Clock.h"
#include "engine/ui/Image.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/attempt/GameStateManager.h"
#include "game/attempt/OutOfMoves.h"
#include "game/attempt/PlayingHandle.h"
#include "game/board/BoardManager.h"
#include "game/board/LevelMapData.h"
#include "game/board/SpeedHandles.h"
#include "game/cards/Card.h"
#include "game/cards/Special.h"
#include "game/content/SpriteCache.h"
#include "game/device/AudioManager.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/match/AIManager.h"
#include "game/match/GameManager.h"
#include "game/match/LevelEvents.h"
#include "game/match/LevelManipulator.h"
#include "game/match/TalonCardManipulation.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/UserLevelPlayData.h"
#include "game/specials/Specials.h"
#include "game/specials/basket/BalloonBasketGameLevelUI.h"
#include "game/specials/boosters/BoosterManager.h"
#include "game/specials/drape/Drape.h"
#include "game/specials/gem/Gem.h"
#include "game/specials/gem/Shield.h"
#include "game/specials/kite/KiteBlockerManager.h"
#include "game/specials/rope/Ropes.h"
#include "game/specials/train/TrainLevel.h"
#include "game/specials/wildcard/ZovoraziWildCard.h"
#include "game/tutorial/FTUERules.h"

namespace {

const Data& Layout() { return *LevelMapData::Instance->map.data; }

}

// ---- Which cards are covered ----

void BoardManager::Check_Card_Dependencies(const List<int>& slots, bool shouldCheckWildCard) {
    const auto isCovered = [this](const Card& card) {
        return std::ranges::any_of(card.Depended_On, [this](int above) {
            const Card& cover = *Initial_Map_Cards[above];
            return cover.IsOnTable() || cover.IsOnlyObstacleBeingCut;
        });
    };
    bool isFirst = true;
    for (int slot : slots) {
        Ref<Card> card = Initial_Map_Cards[slot];
        if (!card->IsOnTable()) continue;  // a shield breaks also under other cards
        if (const Ref<Shield> shield = card->Get<Shield>()) {
            shield->LoseCover();
            continue;
        }
        // A shield can break and leave while it is still covered.
        if (!card->IsOnTable() || isCovered(*card)) continue;
        if (std::exchange(isFirst, false) && !GameManager::IsResuming()) AudioManager::Instance->Play_CardOpenClip();
        card->Flip_Card(false);
        if (!card->GetObstacleName() && !card->Is(Unturned))
            lastRevealedCards += card->GetCardCode() + "_" + MatchLetter(*card) + ",";
    }
    if (shouldCheckWildCard && GameManager::Instance->OnlyWildCardsOnTable())
        GameManager::Instance->Run(GameManager::Instance->AutoPlayWildCards());
}

const char* BoardManager::MatchLetter(const Card& card) const {
    const bool matches = std::ranges::any_of(Map_Cards, [&](const Ref<Card>& one) {
        const Card& other = *one;
        return other.Object().IsActive() && !other.Is_Folded && !other.IsOutsideOfViewArea && !other.Is(Faceless) &&
               AIManager::Does_Card_Match(other, card);
    });
    return matches ? Constants::AnalyticsConstants::Game::MATCH : Constants::AnalyticsConstants::Game::NO_MATCH;
}

bool BoardManager::CanFlip(const List<int>& coveredBy) const {
    return std::ranges::none_of(coveredBy, [this](int slot) { return Initial_Map_Cards[slot]->IsOnTable(); });
}

int BoardManager::ZeroDependancyCardCount() const {
    return static_cast<int>(std::ranges::count_if(
        Map_Cards, [](const Ref<Card>& card) { return card->Object().IsActive() && card->Determine_To.empty(); }));
}

// ---- A card turns face up ----

// What lies on a card begins only once that has turned up.
static bool IsAnyCardWaking() {
    return std::ranges::any_of(BoardManager::Instance->Map_Cards,
                               [](const Ref<Card>& card) { return card && card->isFlipAnim && !card->Specials().empty(); });
}
static const Unrest::Kind wakingCard{"waking card", Unrest::Judgement, IsAnyCardWaking};

Task<> BoardManager::Flip_Card_Anim(Ref<Card> card, bool IsCardUnderCloudFlipAnim) {
    card->Is_Folded = false;
    if (IsCardUnderCloudFlipAnim) co_await Seconds(0.6);
    card->Card_Img->SetTakesTaps(false);
    if (const Ref<Drape> cloth = card->Get<Drape>()) cloth->EnableColorCard();

    if (card->Is(Unturned)) {
        card->Card_Img->SetTakesTaps(true);
        co_await Seconds(0.1);
    } else {
        const Ref<SceneObject> visual = card->Visual();
        const float z = visual->Angles().z;
        const double half = GameManager::IsResuming() ? 0 : SpeedHandles::CardRevealTime;
        if (half > 0) {
            RotateTo(visual, Vector3{0, 270, z}, half, Ease::InOutQuad);
            co_await Seconds(half);
            Stop(visual);
        }
        // Seen edge on: the face comes up on the other side.
        visual->SetAngles({0, 90, z});
        if (!card->Is(Draped)) card->Tell(&Special::OnFaceUp);
        if (const Ref<Gem> gem = card->Get<Gem>()) gem->EnableGemsCard();

        card->SetCardSprite(IsCardUnderCloudFlipAnim);
        RotateTo(visual, Vector3{0, 0, z}, half, Ease::InOutQuad).With(this).Then([card] { card->Card_Img->SetTakesTaps(true); });
        co_await Seconds(0.1);
    }

    card->isFlipAnim = false;
    SpeedHandles::CardRevealTime = SpeedHandles::NormalCardRevealTime;
}

// ---- The whole table for the first time, up to the moment when the player may play ----

Task<> BoardManager::Flip_Front_Cards() {
    GameManager& game = *GameManager::Instance;
    const Shared<GameStateData> saved = Saved();
    const bool isLaterSegment = IsLaterSegment();
    GameStateManager::Clone before;  // a table that is left in the middle of its deal comes anew, and is counted anew

    if (Layout().IsKiteBlockerLevel) {
        KiteBlockerManager& sky = *KiteBlockerManager::Instance;
        sky.SetIsCardUnderCloud();
        sky.DisplayKiteBlockers();
    }
    if (!isLaterSegment) game.Head_Card = Deck_Cards.back();

    TrainLevel& train = *TrainLevel::Instance;
    if (train.CurrentTrainSegment >= 2) co_await Seconds(0.2);
    if (train.CurrentTrainSegment < 2 && !isRestoring) LevelPlayData->UpdateDataForLevelDifficultyAnd2xPower();

    co_await FlipUncoveredCards(saved);

    if (Layout().IsBalloonBasketLevel && BalloonBasketGameLevelUI::Instance) Run(BalloonBasketGameLevelUI::Instance->FlipCards());
    if (!GameManager::IsResuming()) {
        co_await Seconds(0.5);
        AudioManager::Instance->Play_CardDrawClip();
    }
    LogFaceUpCardsDealt();
    PlayingHandle::Instance->LogLevelPrepEvent();

    if (isLaterSegment) {
        Specials::OnWasteCard();
        FollowDraw();
    } else {
        if (!game.IsTalonValuesDefined() && Layout().DeckFirstCard == 0 && !GameManager::IsResuming())
            LevelManipulator::Instance->FirstTalonCardManipulation(Deck_Cards.back());
        Run(Card_Draw_Anim());
    }
    Specials::OnTableOpen();
    LogPileCardDealt(TalonCardManipulation::Instance->lastCardMatchType);
    Ropes::Instance->RopeGenerateData();
    if (!GameManager::IsResuming()) co_await Seconds(0.25);

    isLevelLoaded = true;
    GameStateManager::SetIsLevelLoaded(1);
    GameStateManager::SetIsSegmentLoaded(1);
    before.Drop();
    train.IsBetweenSegments = false;
    if (isLaterSegment) EnablePlaying();  // whatever cleared the last table held the talon to its end
    ReleasePictures();
    co_await WaitForLocks();

    if (FTUERules::IsWildCardEnabled(ServerDataConfig::CurrentLevelIndex()) && !isLaterSegment)
        ZovoraziWildCard::Instance->OnSpawnWildCard();
    if (IsFTUEAtLevelStart())
        CheckTutorial();
    else
        co_await BoosterManager::Instance->TriggerBooster();
    co_await Seconds(0.2);
    SpeedHandles::CardRevealTime = SpeedHandles::NormalCardRevealTime;
}

Task<> BoardManager::FlipUncoveredCards(Shared<GameStateData> saved) {
    const bool isResuming = GameManager::IsResuming();
    const bool usesSaved = isResuming && !SkipRestore(*saved);
    unusedMapCardCount = 0;
    int position = 0;
    for (int slot = 0; slot < Initial_Map_Cards.Count(); slot++) {
        Ref<Card> card = Initial_Map_Cards[slot];
        const BoardCard* record = RecordOf(*saved, position);
        if (usesSaved && (!record || record->CardIndex != slot)) {
            unusedMapCardCount++;
            continue;
        }
        position++;
        AddCardForLevelPlayData(card);
        // Also under other cards: a shield has no back to show, and its gems must find it.
        const Ref<Shield> shield = card->Get<Shield>();
        if (shield) {
            card->Is_Folded &= !card->Is_Revealed;  // one that has lost a cover counts as open, also when it is resumed
            shield->EnableGemsBlockerCard();
        }
        if (card->Is_Folded) continue;
        if (card->Manipulation == 1 && !card->Is_Revealed) Check_Initial_Sequence(card);
        if (!shield) {
            if (!isResuming) AudioManager::Instance->Play_CardOpenClip();
            card->Run(Flip_Card_Anim(card, false));
        }
        if (!isResuming) co_await Seconds(0.1);
    }
    if (isResuming && isBoardChanged) Shield::RestoreShields();
}

void BoardManager::ReleasePictures() try {
    SpriteCache::ReleaseAll();
    Sprites::UnloadUnused();
} catch (...) {
    AnalyticsSDK::LogException("BoardManager.Flip_Front_Cards.UnloadUnusedAssets");
}

Task<> BoardManager::WaitForLocks() {
    const double since = Clock::Now();
    bool isReported = false;
    while (Unrest::Holds(Unrest::FirstMove)) {
        co_await NextFrame();
        const double waited = Clock::Now() - since;
        if (waited <= 8 || std::exchange(isReported, true)) continue;
        LevelEvents::LogTrouble("Flip_Front_Cards", "Rope card animation running", std::to_string(waited), 1);
    }
}
