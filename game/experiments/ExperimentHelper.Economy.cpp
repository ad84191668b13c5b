#include "game/experiments/ExperimentHelper.h"

#include "game/experiments/GameStoreValue.h"
#include "game/experiments/NewUserGrantExperimentHelper.h"
#include "game/experiments/NewUserGrantVariableValue.h"
#include "game/experiments/NoBuyInEconomyValue.h"
#include "game/experiments/loading/Slots.h"
#include "game/experiments/loading/State.h"

namespace ExperimentHelper {

// ---- The economy ----

static Shared<VariableValue> levelEconomy;

void UpdateDataForNoBuyIn() {
    if (_noBuyInEconomyValue.Held) levelEconomy = _noBuyInEconomyValue.Held;
}

Shared<NoBuyInEconomyValue> GetNoBuyInEconomyValue() {
    if (!_noBuyInEconomyValue.Held && _noBuyInEconomyValue.Get()) UpdateDataForNoBuyIn();
    return _noBuyInEconomyValue.Held;
}

Shared<VariableValue> GetVariableValue() {
    if (!levelEconomy) UpdateDataForNoBuyIn();
    return levelEconomy;
}

// Asked at every turn, so it never looks for a file.
bool IsNoBuyInEconomyAssigned() { return _noBuyInEconomyValue.Held && _noBuyInEconomyValue.Held->isNoBuyIn == true; }
bool ShouldShowPlusCardsWithAdOption() { return ValueOr(GetNoBuyInEconomyValue(), &NoBuyInEconomyValue::p3wp5i, true); }

bool IsInitialLevels() { return ValueOr(GetVariableValue(), &VariableValue::isNewLevels); }
bool HasTalonCard(int currentLevel) { return GetVariableValue() && currentLevel >= levelEconomy->talonCardStartLevel; }
bool ShouldShowWallet(int currentLevel) { return GetVariableValue() && currentLevel >= levelEconomy->walletShowLevel; }
bool ShouldShowHint(int currentLevel) { return GetVariableValue() && currentLevel <= levelEconomy->hintLevelLimit; }
bool ShouldShowCreditFTUE(int currentLevel) {
    return GetVariableValue() && levelEconomy->creditFTUELevels.Contains(currentLevel);
}
bool GetLevelCheckPointCreditsHelper(int currentLevel) {
    return GetVariableValue() && levelEconomy->checkPointLevels.Contains(currentLevel);
}

// ---- The store ----

Shared<GameStoreValue> GetGameStoreValue(bool shouldRefresh) {
    if (shouldRefresh) _gameStoreValue.TryReadCache();
    return _gameStoreValue.Get();
}

List<StorePack> GetGameStorePacks() {
    const auto store = GetGameStoreValue();
    if (!store) return {};
    if (!store->StorePacks.empty()) return store->StorePacks;
    return IsNoBuyInEconomyAssigned() ? store->NoBuyInStorePacks : store->BuyInStorePacks;
}

// ---- What a new player starts with ----

constexpr auto GrantTag = "ExperimentHelper.LoadNewUserGrantValueFromCache";
void LoadNewUserGrantValueFromCache() { _newUserGrantValue.TryReadCache(GrantTag); }
Shared<NewUserGrantVariableValue> NewUserGrantValue() { return _newUserGrantValue.Held; }

}

Shared<NewUserGrantVariableValue> NewUserGrantExperimentHelper::GetNewUserGrantValue() {
    return ExperimentHelper::_newUserGrantValue.Get(ExperimentHelper::GrantTag);
}
bool NewUserGrantExperimentHelper::IsNewUserGrantEnabled() {
    return ExperimentHelper::ValueOr(GetNewUserGrantValue(), &NewUserGrantVariableValue::IsEnabled);
}
