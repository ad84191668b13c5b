#include "game/specials/SpecialTip.h"

#include "engine/content/Templates.h"
#include "engine/data/Preferences.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Text.h"
#include "game/board/BoardManager.h"
#include "game/cards/Card.h"
#include "game/match/GameManager.h"

COMPONENT(SpecialTip);

void SpecialTip::ShowOnce(const char* preference, const std::string& textKey, Ref<Card> card) {
    if (Preferences::GetInt(preference) == 1) return;
    Preferences::SetInt(preference, 1);
    const Ref<SpecialTip> tip = Templates::Make("Specials/Tip", BoardManager::Instance->Animation_Parent)->Get<SpecialTip>();
    tip->Words->SetKey(textKey);
    tip->Run(tip->PointAt(card));
}

Task<> SpecialTip::PointAt(Ref<Card> card) {
    constexpr float Beside = 215;  // from the middle of the card, on the screen
    const Vector3 place = card->Object().WorldPosition(), size = Object().Scale();
    const bool isAbove = place.y < 150;
    TailBelow->SetActive(isAbove);
    TailAbove->SetActive(!isAbove);
    Object().SetWorldPosition(place + Vector3{0, isAbove ? Beside : -Beside, 0});
    ScaleTo(this, size, 0.3, Ease::OutBack).From(0.0f);

    co_await Within(ReadingSeconds, Until([card] {
                        return !card || !card->IsOnTable() || GameManager::Instance->Current_Game_State > Game_States::PLAY;
                    }));
    co_await ScaleTo(this, 0, 0.2, Ease::InBack);
    SceneObject::Destroy(Object());
}
