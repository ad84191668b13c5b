#include <algorithm>
#include <cmath>

#include "engine/motion/Tween.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "game/attempt/GameStateHelper.h"
#include "game/attempt/GameStateManager.h"
#include "game/board/BoardManager.h"
#include "game/board/LevelData.h"
#include "game/board/SpeedHandles.h"
#include "game/cards/Card.h"
#include "game/cards/CardsManager.h"
#include "game/device/AudioManager.h"
#include "game/events/davi/DaviDailyPuzzleController.h"
#include "game/foundation/constants/Layers.h"
#include "game/match/GameManager.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/specials/Specials.h"
#include "game/specials/davi/DaviPath.h"
#include "game/specials/kite/KiteBlockerManager.h"
#include "game/specials/scroll/ViewArea.h"
#include "game/specials/train/TrainLevel.h"
#include "game/tutorial/FTUENames.h"
#include "game/tutorial/FTUERules.h"
#include "game/tutorial/SeenTutorials.h"

namespace {

const Data& Layout() { return *LevelData::Instance->map.data; }

// How far a card swings out before it finds its slot: fully from the edges of the table, not at all from the middle.
float Swing(float x) { return std::min(std::abs(x) / 400, 1.0f); }

// Lifts the card off the table at one side, tilted as if thrown from there.
void Throw(Card& card, float x, float sideways) {
    const float calm = 1 - Swing(x), side = x > 0 ? 1 : -1;
    const Vector3 at = card.Object().Position();
    card.Object().SetPosition({sideways, at.y, at.z});
    const float tilt = 60 - 50 * calm;
    card.Object().SetAngles({tilt, side * (10 * calm - 40), side > 0 ? 5 * calm + 15 : 5 * calm - 15});
    card.Shadow->Object().SetLocalPosition({-side * 3 * tilt, -3 * tilt, 0});
}

// A curve made of two straight moves: out to one side, and back by a little more.
struct Speeds {
    float out = 0.003f, back = 0.0029f, shadowOut = 0.003f, shadowBack = 0.002975f, turn = 0.0028f;
};

void Glide(Card& card, Vector2 slot, Vector3 rotation, float share, const Speeds& speeds) {
    const auto curve = [](Ref<SceneObject> object, Vector2 by, float out, float back) {
        MoveBy(object, Vector2{5 * by.x, -1.5f * by.y}, out, Ease::InOutQuad);
        MoveBy(object, Vector2{-6 * by.x, 0.5f * by.y}, back, Ease::InOutQuad);
    };
    const Vector2 by = Vector2(card.Object().Position()) - slot;
    const float way = share * by.Length();
    curve(card.Object(), by, speeds.out * way, speeds.back * way);
    const Vector2 shadowBy = Vector2(card.Shadow->Object().LocalPosition()) - Vector2{2, -1};
    curve(card.Shadow, shadowBy, speeds.shadowOut * way, speeds.shadowBack * way);
    RotateTo(card.Object(), rotation, speeds.turn * way, Ease::InQuad).After(0.1);
}

void Place(Card& card, Vector2 slot, Vector3 rotation) {
    card.Object().SetPosition(slot);
    card.Object().SetAngles(rotation);
    card.Shadow->Object().SetLocalPosition({2, -1, 0});
}

}

void BoardManager::Card_Generate() {
    if (TrainLevel::IsCurrentLevelTrainLevel()) GameStateManager::SetTrainSegment(++TrainLevel::Instance->CurrentTrainSegment);
    Create_Sequence();
    GenerateMapSequence();
    Run(Cards_Map_Anim());
}

bool BoardManager::IsLaterSegment() const {
    return TrainLevel::IsCurrentLevelTrainLevel() && TrainLevel::Instance->CurrentTrainSegment > 1 && !GameManager::IsResuming();
}

Task<> BoardManager::Cards_Map_Anim() {
    const bool isWide = Layout().IsScrollableLevel;
    ViewArea& view = *ViewArea::Instance;
    view.SetUp(isWide);

    Map_Cards.clear();
    Initial_Map_Cards.clear();
    const Shared<GameStateData> saved = Saved();
    const bool isAtOnce = GameManager::IsResuming() || DaviDailyPuzzleController::IsDaviPuzzleLevel();
    DaviPath::Instance->BuildDaviPath(*saved);

    int position = 0;
    for (int slot = 0; slot < Layout().NumOfCards; slot++) {
        Ref<Card> card = CardsManager::Instance->GetReusableCard();
        if (!isAtOnce) {  // while the card is out of sight, or it would lie flat for a frame before it is thrown
            co_await NextFrame();
            co_await NextFrame();
        }
        Map_Cards.Add(card);
        Initial_Map_Cards.Add(card);

        const BoardCard* record = RecordOf(*saved, position);
        if (GameManager::IsResuming() && !SkipRestore(*saved) && (!record || record->CardIndex != slot)) {
            card->Object().SetActive(false);
            continue;
        }

        Set_Card_Parent(card, Map_Parent);
        card->Card_Index = slot;
        const Vector2 place = LevelData::Instance->Cards_Pos[slot];
        const Vector3 rotation = LevelData::Instance->Cards_Rot[slot];
        card->SetCardData(Map_Sequence[slot], place.x, place.y, rotation.x, rotation.y, rotation.z);
        if (record) card->RestoreCard(*record);
        GameStateHelper::AddCardInBoard(*card);
        Specials::Deal(card, record);

        if (isWide && place.x > view.EdgeFor(*card)) {
            LevelData::Instance->map.data->ScrollableCards.Add(slot);
            card->IsOutsideOfViewArea = true;
        } else {
            KiteBlockerManager::Instance->IsKiteOutsideOfViewAreaSetter();
            co_await SetBoardCardPosition(card, place, rotation);
        }
        position++;
    }

    if (isWide) {
        for (int slot : Layout().ScrollableCards) FlyInHiddenCard(Initial_Map_Cards[slot]);
        LogLevelHasHiddenCards();
        co_await Seconds(0.3);
    }
    if (!isAtOnce) co_await Seconds(0.65);

    if (IsLaterSegment()) {
        SpeedHandles::CardRevealTime = 0.075f;
        Run(Flip_Front_Cards());
    } else {
        Run(Cards_Deck_Anim());
    }
    Set_Card_Depended_Data();
    LogFaceDownCardsDealt();

    if (TrainLevel::IsCurrentLevelTrainLevel()) {
        TrainLevel::Instance->LogUIViewedEventForTrainTrackSegment();
        if (IsLaterSegment()) Run(CheckDeckCards());
    }
    if (GameManager::IsResuming()) {
        ResumeLevel(*saved);
    } else if (!IsLaterSegment()) {
        GameStateManager::SetRestoreCount(0);
        GameStateManager::SetWildRushRewardGiven(0);
    }
}

Task<> BoardManager::SetBoardCardPosition(Ref<Card> card, Vector2 slot, Vector3 rotation) {
    if (GameManager::IsResuming() || DaviDailyPuzzleController::IsDaviPuzzleLevel()) {
        Place(*card, slot, rotation);
        co_return;
    }
    Throw(*card, slot.x, (slot.x > 0 ? 50 : -50) * Swing(slot.x));
    Glide(*card, slot, rotation, 0.6f, IsLaterSegment() ? Speeds{0.0015f, 0.00145f, 0.0015f, 0.0015f, 0.0014f} : Speeds());
    co_await Seconds(IsLaterSegment() ? 0.0175 : 0.035);
}

void BoardManager::FlyInHiddenCard(Ref<Card> card) {
    card->ChangeColor(ViewArea::Instance->OutsideOfViewAreaCardColor);
    if (GameManager::IsResuming()) {
        Place(*card, card->Position, card->Rotation);
        return;
    }
    Throw(*card, std::clamp(card->Position.x, -2000.0f, 2000.0f), 50 * Swing(card->Position.x));
    Glide(*card, card->Position, card->Rotation, 0.85f, {});
}

void BoardManager::Set_Card_Depended_Data() {
    const Ref<SceneObject>& border = ViewArea::Instance->LeftBorder;
    if (Layout().IsRopeLevel && border->IsActive()) {
        // Ropes run below the border.
        GameManager::Instance->AddCanvasInWildCard(border, 0);
        border->Get<Canvas>()->SetLayer(Constants::Layers::CARD_LAYER);
    }
    const bool keepsSlots = GameManager::IsResuming() && !SkipRestore(*Saved());
    for (int i = 0; i < Map_Cards.Count(); i++) {
        Ref<Card> card = Map_Cards[i];
        if (!card->Object().IsActive()) continue;
        if (!keepsSlots) card->Card_Index = i;
        if (const List<int>* coveredBy = IsCardDepended(card->Card_Index)) card->SetDependedData(*coveredBy);
        GameStateHelper::UpdateCardInBoard(*card);
    }
}

const List<int>* BoardManager::IsCardDepended(int slot) const {
    const auto* entry = Layout().DependedOn.Find([slot](const ::Depended_On& covered) { return covered.index == slot; });
    return entry ? &entry->depend : nullptr;
}

// ---- The talon ----

Task<> BoardManager::Cards_Deck_Anim() {
    const Shared<GameStateData> saved = Saved();
    const bool isResuming = GameManager::IsResuming();
    const int count = Layout().NumberOfDeckCards;

    const int level = ServerDataConfig::CurrentLevelIndex();
    // Its tutorial shows the talon later.
    const bool isHidden = FTUERules::ShouldShowDrawCardFTUE(level) && !SeenTutorials::Has(FTUENames::DRAW_CARD) &&
                          !DaviDailyPuzzleController::IsDaviPuzzleLevel();

    for (int i = 0; i < count; i++) {
        Ref<Card> card = CardsManager::Instance->GetReusableCard(Bottom_Deck_Card_Parent);
        Deck_Cards.Add(card);
        card->Object().SetAngles({90, 0, 90});
        card->Object().SetPosition({0, -70, 0});
        card->Shadow->Object().SetLocalPosition({2, -1, 0});
        Set_Card_Parent(card, Deck_Parent);
        if (!isResuming) co_await NextFrame();
        if (isHidden) Deck_Parent->SetActive(false);

        card->SetCardData(Deck_Sequence[i], 0, 0, 0, 0, 0);
        card->HasLayoutValue = GameManager::Instance->IsTalonValuesDefined() && Deck_Sequence[i] >= 0;
        if (level >= 3 && !isResuming) AudioManager::Instance->Play_CardDrawClip();

        const double seconds = isResuming ? 0 : 0.5;
        MoveTo(card, {TalonPlace(i, count), 0}, seconds, Ease::InOutSine);
        RotateTo(card, Vector3{}, seconds, Ease::InOutSine);

        if (isResuming && saved->IsLevelLoaded == 1) {
            if (i < count - 1) {
                card->RestoreTalonCard(saved->TalonCards[i]);
            } else if (!saved->HeadCards.empty()) {
                // The card that was played on last comes back as the top of the talon, and is turned again.
                BuildHeadCards(saved->HeadCards);
                card->RestoreHeadCard(saved->HeadCards.back());
            }
        }
        GameStateHelper::AddCardInTalon(*card);
        if (!isResuming) co_await Seconds(0.05);
    }
    co_await Seconds(isResuming ? 0.1 : 0.35);
    LogTalonCardsDealt();
    Run(Flip_Front_Cards());
}
