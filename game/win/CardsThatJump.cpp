#include "game/win/CardsThatJump.h"

#include "engine/data/Random.h"
#include "game/cards/JumpingCard.h"
#include "game/cards/ThemeManager.h"

COMPONENT(CardsThatJump, StartJumpingCards);

// Where a card starts, and how far from the target it lands. To the left, x is turned around.
struct CardJump {
    Range x, toX, toZ;
};
static constexpr CardJump Alone{{10, 25}, {115, 175}, {0, 0}};
// The first and the second of two, to the right and to the left
static constexpr CardJump Pairs[2][2] = {{{{20, 30}, {105, 130}, {0, 25}}, {{10, 20}, {130, 175}, {-25, 0}}},
                                         {{{20, 30}, {125, 175}, {-25, 0}}, {{10, 20}, {105, 130}, {0, 25}}}};

static float In(Range range) { return Random::Between(range.from, range.to); }

void CardsThatJump::SpawnCard(const CardJump& jump, bool isToLeft) {
    const float side = isToLeft ? -1 : 1;
    const Ref<SceneObject> card = SceneObject::Clone(JumpingCards->Object(), Object());
    card->SetLocalPosition({side * In(jump.x), In({5, 15}), In({225, 275})});
    card->SetActive(true);
    const Vector3 offset{side * In(jump.toX), In({-100, -90}), In(jump.toZ)};
    card->Get<JumpingCard>()->SetData(ThemeManager::Instance->GetCardSprite(Random::Range(0, 3), Random::Range(1, 10)),
                                      JumpingCardTarget->LocalPosition() + offset);
}

Task<> CardsThatJump::SpawnCards(bool isToLeft, int count) {
    if (count == 1) {
        SpawnCard(Alone, isToLeft);
        co_return;
    }
    SpawnCard(Pairs[isToLeft][0], isToLeft);
    co_await Seconds(1);
    SpawnCard(Pairs[isToLeft][1], isToLeft);
}

Task<> CardsThatJump::SpawnJumpingCards() {
    while (true) {
        for (bool isToLeft : {false, true}) Run(SpawnCards(isToLeft, Random::Range(1, 3)));
        co_await Seconds(2.5);
    }
}

void CardsThatJump::StartJumpingCards() {
    StopJumpingCards();
    jumping_ = Run(SpawnJumpingCards());
}
