#include <cmath>

#include "engine/motion/Animator.h"
#include "engine/ui/Image.h"
#include "game/attempt/GameStateHelper.h"
#include "game/cards/Card.h"
#include "game/match/Ranks.h"

void Card::SetIncrementalCardData(int value) {
    IncrementValue = value;
    IsIncrementalCard = true;
    GameStateHelper::UpdateCardInBoard(*this);
}

void Card::ResetIncrementalCardData() {
    IncrementValue = -1;
    IsIncrementalCard = false;
    GameStateHelper::UpdateCardInBoard(*this);
}

void Card::ShowArrow() {
    if (!ArrowBorder) {
        const Ref<SceneObject> frame = Wear("Specials/UpDown");
        ArrowBorder = frame->Get<Image>();
        Arrow = frame->Find("Window/Arrow")->Get<Image>();
    }
    const std::string way = IncrementValue == 1 ? "up" : "down";
    ArrowBorder->SetSprite("specials/" + way + "_frame");
    Arrow->SetSprite("specials/" + way + "_arrows");
    if (ArrowBorder->Object().IsActive()) return;
    ArrowBorder->Object().SetActive(true);
    ArrowBorder->Run(ArrowAnim());
}

// The strip of arrows is twice as long as its window, and repeats after a quarter of its length.
Task<> Card::ArrowAnim() {
    SceneObject& strip = Arrow->Object();
    const float window = strip.Size().y / 2;
    while (ArrowBorder->Object().IsActive()) {
        strip.SetPosition({0, std::fmod(strip.Position().y + 0.005f * window * IncrementValue, window / 2), 0});
        co_await NextFrame();
    }
}

void Card::ChangeCardValue(int influencer) {
    SetCard_Number(influencer * IncrementValue > 0 ? Ranks::Above(cardNumber) : Ranks::Below(cardNumber));
    ValidateAndFixCardData();
    // A card that the move has just uncovered still shows its back, and gets its face as it turns.
    const bool isShown = ArrowBorder && ArrowBorder->Object().IsActive();
    if (isShown || !isFlipAnim) SetCardSprite(false);
    if (isShown) ArrowBorder->Get<Animator>()->Play("Step", 0);
    GameStateHelper::UpdateCardInBoard(*this);
}
