#include "game/specials/wildcard/ZovoraziWildCard.h"

#include "engine/content/Templates.h"
#include "engine/motion/Tween.h"
#include "game/attempt/GameStateManager.h"
#include "game/cards/Card.h"
#include "game/foundation/Money.h"
#include "game/match/GameManager.h"
#include "game/playerdata/FirebaseData.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/PowersData.h"
#include "game/playerdata/remoteconfig/Economy.h"
#include "game/specials/PowerBadge.h"
#include "game/specials/undo/UndoManager.h"
#include "game/tutorial/FTUERules.h"
#include "game/tutorial/FirstTimeUserInterface.h"

COMPONENT(ZovoraziWildCard);

// Before it, the card lies in the slot without a count or a price.
static constexpr int FirstLevelWithBadge = 5;

static bool IsTaughtHere() { return FTUERules::ShouldShowWildCardFTUE(ServerDataConfig::CurrentLevelIndex()); }

void ZovoraziWildCard::OnCreate() {
    if (Instance) return SceneObject::Destroy(Object());
    Instance = this;
}

int ZovoraziWildCard::CurrentCost() {
    return FirebaseData::GetLevelCostData(ServerDataConfig::CurrentLoadLevelIndex()).WildCardsCost;
}

int ZovoraziWildCard::CurrentCount() { return ServerDataConfig::WildCardData()->Counts; }

void ZovoraziWildCard::SetCurrentCount(int count) { ServerDataConfig::WildCardData()->Counts = count; }

Task<> ZovoraziWildCard::Spawn() {
    if (GameManager::Instance->IsFTUI && !IsTaughtHere()) WildCardParent->SetActive(false);
    const Ref<SceneObject> card = Templates::Make(WildCard.Get(), WildCardParent);
    card->Get<Card>()->Set_Wild_Card();
    card->SetScale(0);
    co_await NextFrame();

    // A quick player plays it while it still grows.
    if (!card || !co_await ScaleTo(card, 1, 0.5, Ease(Ease::OutBack).With(2))) co_return;
    IsCardSpawn = true;
    if (ServerDataConfig::CurrentLevelIndex() >= FirstLevelWithBadge) SetData();
}

void ZovoraziWildCard::SetData() {
    const int owned = CurrentCount();
    const Ref<SceneObject> card = WildCardParent->Child(0);
    Badge->SetCount(owned);
    GameStateManager::SetWildCardCount(owned);
    SetCounter(owned > 0 && card);
    Badge->Cost->SetActive(owned < 1 && card);
    if (card && IsCardSpawn && Badge->ShowsStock() && !UndoManager::Instance->IsUndoing()) Badge->PutCountOn(card);
}

void ZovoraziWildCard::SetCounter(bool IsEnoughCount) {
    const bool isFree = FirstTimeUserInterface::Instance->IsTutorialProcessing && IsTaughtHere();
    Badge->SetCounter(IsEnoughCount && (isFree || WildCardParent->IsActive()), isFree);
}

void ZovoraziWildCard::SetCost(bool IsCostUpdate) {
    if (!IsCostUpdate) return;
    const int bought = ++GameManager::Instance->WildCardCount;
    GameStateManager::SetUsedWildCardCount(bought);
    if (bought < 3) ShowPrice();
}

void ZovoraziWildCard::ShowPrice() { Badge->SetPrice(Money::ToMoney(CurrentCost(), MoneyFormatSeperator::Comma)); }

void ZovoraziWildCard::ResetCard() {
    Badge->TakeCountBack();
    Badge->Hide();
    IsCardSpawn = false;
}
