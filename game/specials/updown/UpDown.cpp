#include "game/specials/updown/UpDown.h"

#include <cmath>

#include "engine/motion/Animator.h"
#include "engine/ui/Image.h"
#include "game/attempt/GameStateHelper.h"
#include "game/board/BoardManager.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/match/LevelEvents.h"
#include "game/match/Ranks.h"
#include "game/specials/train/TrainLevel.h"

// ---- The arrow ----

void UpDown::ShowArrow() {
    if (!ArrowBorder) {
        const Ref<SceneObject> frame = card->Wear("Specials/UpDown");
        ArrowBorder = frame->Get<Image>();
        Arrow = frame->Find("Window/Arrow")->Get<Image>();
        const std::string way = IncrementValue == 1 ? "up" : "down";
        ArrowBorder->SetSprite("specials/" + way + "_frame");
        Arrow->SetSprite("specials/" + way + "_arrows");
    }
    if (ArrowBorder->Object().IsActive()) return;
    ArrowBorder->Object().SetActive(true);
    ArrowBorder->Run(ArrowAnim());
}

void UpDown::HideArrow() {
    if (ArrowBorder) ArrowBorder->Object().SetActive(false);
}

// The strip of arrows is twice as long as its window, and repeats after a quarter of its length.
Task<> UpDown::ArrowAnim() {
    SceneObject& strip = Arrow->Object();
    const float window = strip.Size().y / 2;
    while (ArrowBorder->Object().IsActive()) {
        strip.SetPosition({0, std::fmod(strip.Position().y + 0.005f * window * IncrementValue, window / 2), 0});
        co_await NextFrame();
    }
}

// ---- The steps ----

void UpDown::CheckIncrementalCards(int influencer) {
    for (const Ref<Card>& card : BoardManager::Instance->Map_Cards) {
        const Ref<UpDown> step = card->Get<UpDown>();
        if (!step || card->Is_Folded || !card->Object().IsActive()) continue;
        step->ChangeCardValue(influencer);
        step->LogUpDownCardValueChanged();
    }
}

void UpDown::ChangeCardValue(int influencer) {
    const int rank = card->Card_Number();
    card->SetCard_Number(influencer * IncrementValue > 0 ? Ranks::Above(rank) : Ranks::Below(rank));
    card->ValidateAndFixCardData();
    // A card that the move has just uncovered still shows its back, and gets its face as it turns.
    const bool isShown = ArrowBorder && ArrowBorder->Object().IsActive();
    if (isShown || !card->isFlipAnim) card->SetCardSprite(false);
    if (isShown) ArrowBorder->Get<Animator>()->Play("Step", 0);
    GameStateHelper::UpdateCardInBoard(*card);
}

void UpDown::LogUpDownCardValueChanged() const {
    LevelEvents::LogAction(Constants::AnalyticsConstants::Game::VALUE_CHANGE,
                           {.phylum = Constants::AnalyticsConstants::Obstacle::UP_DOWN_CARDS,
                            .value = IncrementValue,
                            .value3 = TrainLevel::TrainStationForLog(card->GetCardCode())});
}
