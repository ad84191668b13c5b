#include "game/cards/Card.h"
#include "engine/content/Templates.h"
#include "game/attempt/GameStateHelper.h"
#include "game/device/AudioManager.h"
#include "game/match/GameManager.h"
#include "game/specials/Specials.h"

void Card::SetUpFishCard(FishCardType type) {
    fishCardType = type;
    isFishCard = true;
    if (type == FishCardType::SharkCard && !BlockerKeyObject) BlockerKeyObject = Templates::Make("Specials/Key", Object());
    GameStateHelper::UpdateCardInBoard(*this);
}

void Card::ResetFishCard() {
    isFishCard = false;
    GameStateHelper::UpdateCardInBoard(*this);
}

static Task<> DestroyAfter(Ref<SceneObject> effect, double seconds) {
    co_await Seconds(seconds);
    SceneObject::Destroy(effect);
}

void Card::SpawnUnlockedFishCard() {
    GameManager::Instance->Run(DestroyAfter(Templates::Make("Specials/DoorUnlock", Object()), 2));
}

Task<> Card::RemoiveFishCard() {
    if (!isFishCard || Is_Folded) co_return;
    GameManager& game = *GameManager::Instance;
    game.RemoveCanvasFromCard(Object());
    co_await NextFrame();
    AudioManager::Instance->Play_CardUnlockClip();
    game.Run(game.RemoveFishCard(this));
    Specials::OnCardPlayed();
}
