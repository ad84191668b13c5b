#include "game/specials/SpecialTip.h"

#include <algorithm>

#include "engine/content/Templates.h"
#include "engine/data/Preferences.h"
#include "engine/draw/Screen.h"
#include "engine/motion/Tween.h"
#include "engine/time/Clock.h"
#include "game/board/BoardManager.h"
#include "game/cards/Card.h"
#include "game/match/GameManager.h"

COMPONENT(SpecialTip);

void SpecialTip::ShowOnce(const char* preference, std::string_view bubble, Ref<Card> card) {
    if (Preferences::GetInt(preference) == 1) return;
    Preferences::SetInt(preference, 1);
    const Ref<SpecialTip> tip = Templates::Make(bubble, BoardManager::Instance->Animation_Parent)->Get<SpecialTip>();
    tip->Run(tip->PointAt(card));
}

// Beside a card at the edge the bubble moves inwards, and its tail stays with the card.
void SpecialTip::StayOnScreen() {
    constexpr float Margin = 8, Corner = 60;
    const Rect screen = Screen::GetView().area.Shrunk(Margin);
    float outLeft = 0, outRight = 0;
    for (const SceneObject* piece : Object().Children()) {
        const Rect area = piece->World().Flat().Around(piece->Area());
        outLeft = std::max(outLeft, screen.Left() - area.Left());
        outRight = std::max(outRight, area.Right() - screen.Right());
    }
    const float inwards = outLeft - outRight;
    Object().SetWorldPosition(Object().WorldPosition() + Vector3{inwards, 0, 0});
    const Ref<SceneObject> tail = TailBelow->Parent();
    const float widest = tail->Size().x / 2 - Corner;
    tail->SetPosition({std::clamp(-inwards / Object().WorldScale().x, -widest, widest), 0, 0});
}

Task<> SpecialTip::PointAt(Ref<Card> card) {
    constexpr float Beside = 215;  // from the middle of the card, on the screen
    const Vector3 place = card->Object().WorldPosition(), size = Object().Scale();
    const bool isAbove = place.y < 20;  // else below, where it hides neither the streak meter nor the waste card
    TailBelow->SetActive(isAbove);
    TailAbove->SetActive(!isAbove);
    Object().SetWorldPosition(place + Vector3{0, isAbove ? Beside : -Beside, 0});
    StayOnScreen();
    ScaleTo(this, size, 0.3, Ease::OutBack).From(0.0f);

    // It may hide cards that a move turns up, so it makes way for a player who goes on.
    const GameManager& game = *GameManager::Instance;
    const int move = game.moveNumber;
    const double glanced = Clock::Now() + GlanceSeconds;
    co_await Within(ReadingSeconds, Until([&] {
                        return !card || !card->IsOnTable() || game.Current_Game_State > Game_States::PLAY ||
                               (game.moveNumber != move && Clock::Now() > glanced);
                    }));
    co_await ScaleTo(this, 0, 0.2, Ease::InBack);
    SceneObject::Destroy(Object());
}
