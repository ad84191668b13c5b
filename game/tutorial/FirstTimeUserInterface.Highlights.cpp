/*
 * Brings the subject of the current tutorial to the front and keeps the tip clear of it.
 * HandleCardHighlighting collects the matching cards in the shared list cards, which LiftRopes and
 * KeepTipOffHighlights then read. HandleObstacleIntroduction does the lifting for subjects that
 * aren't cards. KeepTipOffHighlights measures what is shown at that moment, so the cards, the hand
 * and the tip must have their places before it runs.
 */
#include "game/tutorial/FirstTimeUserInterface.h"
#include "engine/ui/Graphic.h"
#include "game/board/BoardManager.h"
#include "game/board/LevelMapData.h"
#include "game/cards/Card.h"
#include "game/match/GameManager.h"
#include "game/specials/basket/BalloonBasketGameLevelUI.h"
#include "game/specials/kite/KiteBlockerManager.h"
#include "game/specials/rope/RopeManager.h"
#include "game/specials/rope/Ropes.h"
#include "game/specials/train/TrainLevel.h"
#include "game/tutorial/FTUE.h"

// What a tutorial is about comes out of the shade, with a frame and a hand that points at it.

void FirstTimeUserInterface::HandleCardHighlighting() {
    // Cards of an earlier tutorial would otherwise still be lifted with the ropes and avoided by
    // the tip.
    cards.clear();
    for (const Ref<Card>& card : BoardManager::Instance->Map_Cards) {
        if (!card->Object().IsActive() || !FTUEdata->CardIndex.Contains(card->Card_Index)) continue;
        cards.Add(card);
        // The position in the list picks the frame: the first card found gets frame 0, the second
        // frame 1, in the order of the board and not of CardIndex.
        HighlightCard(card, cards.Count() - 1);
    }
    // Waits for the loop to end, as LiftRopes needs the complete list.
    if (cards.Find([](const Ref<Card>& card) { return card->IsRope; })) LiftRopes();
}

void FirstTimeUserInterface::HighlightCard(Ref<Card> card, int index) {
    const SceneObject& object = card->Object();
    const std::string& color = FTUEdata->HighlightType;
    const Refs<SceneObject>& frames = color == "GREEN" ? GreenHighlights : YellowHighlights;
    // With more cards than frames, or with NONE as the colour, a card goes without a frame but is
    // still enlarged and lifted.
    if ((color == "GREEN" || color == "YELLOW") && index < frames.Count()) {
        frames[index]->SetWorldPosition(object.WorldPosition());
        frames[index]->SetWorldAngles(object.WorldAngles());
        frames[index]->SetScale(object.Scale());
        frames[index]->SetActive(true);
    }
    spotlight_.Enlarge(card, 0.1f);
    spotlight_.LiftWithParts(card, HighlightedCardOrder);
    if (ShownName() != FTUENames::MATCH_CARD) return;

    // The player is to play it now, on a card that can be seen.
    spotlight_.Lift(BoardManager::Instance->Current_Card_Parent, HighlightedCardOrder);
    // Must come before SetHandPos, which does nothing in any other state.
    GameManager::Instance->Current_Game_State = Game_States::PLAY;
    card->ShowRecommendedCardUI();
    SetHandPos();
}

void FirstTimeUserInterface::HandlePointingHand(Ref<SceneObject> target) {
    const List<float>& offset = FTUEdata->PointingHandOffset;
    // The hand is also switched off here when the target is missing or the offset isn't three
    // numbers, so one left from before doesn't stay.
    PointingHand->SetActive(FTUEdata->ShowPointingHand && target && offset.Count() == 3);
    if (!PointingHand->IsActive()) return;
    PointingHand->SetWorldPosition(target->WorldPosition());
    // The target's place is taken in world coordinates first and the offset added in local ones,
    // so the offset is measured in the units of the hand's parent.
    PointingHand->SetLocalPosition(PointingHand->LocalPosition() + Vector3{offset[0], offset[1], offset[2]});
    // An x of -150 puts the hand on the left and turns it by 180 degrees; 150 leaves it as it is,
    // since 360 is a full turn.
    PointingHand->SetAngles({0, 0, offset[0] < 0 ? 180.0f : 360.0f});
}

// Some obstacles aren't cards.
void FirstTimeUserInterface::HandleObstacleIntroduction() {
    const Data& layout = *LevelMapData::Instance->map.data;
    switch (ShownName()) {
        case FTUENames::BALLOON_BASKET:
            if (const auto basket = BalloonBasketGameLevelUI::Instance; basket && basket->isActive) {
                spotlight_.LiftWithParts(basket->BalloonBasketObject, FTUESortingOrder);
                HandlePointingHand(basket->BalloonBasketObject);
            }
            return;
        case FTUENames::TRAIN_STATIONS:
            if (const auto stations = TrainLevel::Instance->TrainStationNumberIndicatorParent)
                spotlight_.LiftWithParts(stations, FTUESortingOrder);
            return;
        case FTUENames::KITE_BLOCKER:
            if (layout.IsKiteBlockerLevel)
                spotlight_.LiftWithParts(KiteBlockerManager::Instance->KiteBlockersParentInBoard, FTUESortingOrder);
            return;
        default: return;
    }
}

// Each runs over its cards and below their knots.
void FirstTimeUserInterface::LiftRopes() {
    for (const Ref<RopeManager>& rope : Ropes::Instance->RopeDateList) spotlight_.LiftLine(rope->lineRenderer, FTUESortingOrder);
    for (const Ref<Card>& card : cards)
        if (card->IsRope) spotlight_.Lift(card->PosRect, FTUESortingOrder + 1);
}

// The catalogue doesn't know the layouts. Where the box or the king would hide what they talk of, they move up or down, no
// further than they must.
void FirstTimeUserInterface::KeepTipOffHighlights() {
    constexpr float lowest = -290, highest = 250, step = 5;
    const SceneObject& panel = FTUEParentV2->Object();
    // Everything is brought into the panel's coordinates, so that rectangles from different
    // parents can be compared with the tip.
    const auto placeOf = [&](const SceneObject& object) { return panel.FromWorld(object.ToWorld({})); };
    List<Rect> shown;
    for (const Ref<Card>& card : cards)
        shown.Add(Rect::Around(placeOf(card->Object()), Vector2{124, 160} * card->Object().Scale().x));
    if (PointingHand->IsActive()) shown.Add(Rect::Around(placeOf(*PointingHand), {130, 80}));
    if (ShownName() == FTUENames::TRAIN_STATIONS)
        shown.Add(Rect::Around(placeOf(*TrainLevel::Instance->TrainStationNumberIndicatorParent), {260, 50}));
    if (ShownName() == FTUENames::MATCH_CARD)
        shown.Add(Rect::Around(placeOf(*BoardManager::Instance->Current_Card_Parent), {124, 160}));

    const Vector3 at = Tip->LocalPosition();
    const Vector2 size = Tip->Size();
    const auto isFree = [&](float y) {
        // The tip's position is the middle of its left edge, so the box reaches half its height
        // down from y. The king overlaps its right end by 20: with x at -320 and a width of 400,
        // he takes up 60 to 195 across, and with y at -15, -95 to 110 in height.
        const Rect box{at.x, y - size.y / 2, size.x, size.y}, king{at.x + size.x - 20, y - 80, 135, 205};
        return !shown.Find([&](const Rect& one) { return one.Overlaps(box) || one.Overlaps(king); });
    };
    // Tries places ever farther from the present one, the lower before the upper: from -50 come
    // -55, -45, -60, -40. The first free one within the limits wins, and if there is none the tip
    // stays where it is.
    for (float by = 0; by < highest - lowest; by += step)
        for (const float y : {at.y - by, at.y + by})
            if (lowest <= y && y <= highest && isFree(y)) return Tip->SetLocalPosition({at.x, y, at.z});
}

// Only the frames are hidden; the enlarging and lifting done through spotlight_ isn't undone here.
void FirstTimeUserInterface::ResetCardHighlight() {
    for (const Refs<SceneObject>* frames : {&GreenHighlights, &YellowHighlights})
        for (const Ref<SceneObject>& frame : *frames) frame->SetActive(false);
}
