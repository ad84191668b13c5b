#include "game/match/GameManager.h"
#include "game/cards/Card.h"
#include "game/screens/ProcessConfig.h"
#include "game/specials/pirate/PirateCardHandle.h"

void GameManager::PirateCardStop() {
    for (const Shared<PirateHandles>& pirate : PirateCardTween) {
        const Ref<Card>& card = pirate->PirateCardHandles;
        if (!card || !card->PirateCardHandle || card->PirateCardHandle->IsPaused() || !pirate->PirateCardTween) continue;
        card->PirateCardHandle->Pause();
        Run(card->CheckPirateTweenStatus());
    }
}

void GameManager::PirateCardStart() {
    for (const Shared<PirateHandles>& pirate : PirateCardTween)
        if (const Ref<Card>& card = pirate->PirateCardHandles; card && card->PirateCardHandle) card->PirateCardHandle->Resume();
    ProcessConfig::Instance->IsPirateStopped = false;
}
