#include "game/meta/dailybonus/DailyRewards.h"
#include "engine/data/Random.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/hud/WorldUnit.h"

COMPONENT(DailyRewards);
COMPONENT(DailyBonusInfoPopup);

void DailyRewards::SetIcon(const std::string& sprite) { Icon->SetSprite(sprite); }
void DailyRewards::SetText(const std::string& text) { Count->SetText(text); }

void DailyRewards::Stamp(SceneObject& sign) {
    ScaleTo(sign.Child(0), 1, 0.5, Ease::InOutBack).From(5);
    FadeTo(sign.Get<FadeGroup>(), 1, 0.5, Ease::InOutBack).From(0);
}

Task<> DailyRewards::PopRewards(float WaitTill) {
    co_await RealSeconds(WaitTill + 0.15);
    MoveBy(Object(), {0, Random::Between(5, 10) * WorldUnit, 0}, 1.5).After(0.05);
    co_await FadeTo(Get<FadeGroup>(), 0, 1).From(1).After(0.5);
    SceneObject::Destroy(Object());
}
