#include <fmt/format.h>

#include "engine/content/Strings.h"
#include "engine/ui/Text.h"
#include "game/ads/InterfaceData.h"
#include "game/ads/w2e/W2EAdCappingBadge.h"
#include "game/board/LevelMapData.h"
#include "game/dashboard/DashboardUI.h"
#include "game/dashboard/levelstart/NextLevel.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/localization/LocalizationData.h"
#include "game/playerdata/FirebaseData.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/PowersData.h"
#include "game/playerdata/remoteconfig/Economy.h"
#include "game/specials/boosters/Booster.h"

using LocalizationData::GetLocalizedString;

void DashboardUI::SetLevelData() {
    const int level = ServerDataConfig::CurrentLoadLevelIndex();
    LevelCountPopupText->SetText(GetLevelHeaderText());
    LevelRequireCoinText->Object().SetActive(true);
    LevelAvailablePlusFiveText->Object().SetActive(false);
    LevelPlayText->SetText(GetLocalizedString(Localize::PLAY_BTN));

    const bool isAnyBoosterOpen = Booster::IsAnyUnlocked();
    LevelSelectBoosterText->Object().SetActive(isAnyBoosterOpen);
    BoostersAwait->SetActive(!isAnyBoosterOpen);

    if (!NextLevel::IsBonus()) {
        LevelSelectBoosterText->SetText(GetLocalizedString(Localize::POPUP_LEVEL_START_BOOSTER_TEXT));
        if (ExperimentHelper::IsNoBuyInEconomyAssigned()) {
            LevelRequireCoinText->Object().SetActive(false);
            LevelAvailablePlusFiveText->SetText(fmt::format(fmt::runtime(Strings::Find("screen_text/extra_cards_left")),
                                                            ServerDataConfig::ExtraCardData()->Counts));
        } else {
            if (!FirebaseData::HasRequireCoinToPlayLevels())
                LevelPlayText->SetText(GetLocalizedString(Localize::BUY_COINS_BTN) + " <sprite index=0>");
            LevelRequireCoinText->SetText(fmt::format("{} : <sprite index=0> {}", GetLocalizedString(Localize::ENTRY_FEES_TEXT),
                                                      FirebaseData::GetLevelCostData(level).LevelCost));
        }
    }
    RewardKeychain->SetText(fmt::format("<sprite index=0> {}", NextLevel::CoinsForAd()));

    LevelMapData::Instance->LoadMapData(level, -1);
    const Data& layout = *LevelMapData::Instance->map.data;
    BalloonBasketPrelevelPopupObject->SetActive(layout.IsBalloonBasketLevel && ServerDataConfig::CurrentLevelAttempts() == 0);
    for (int i = 0; i < BalloonPrelevelPopupObjects.Count(); ++i)
        BalloonPrelevelPopupObjects[i]->SetActive(i < layout.NumberOfBalloonBasketCards);
}

void DashboardUI::OpenWatch() {
    if (!InterfaceData::CanWatchAd()) return;
    // The dog's popup borrows the button.
    const Ref<SceneObject>& popup = DaviLevelStart && DaviLevelStart->IsActive() ? DaviLevelStart : LevelStart;
    if (!RewardKeychain->Object().IsBelow(*popup)) RewardKeychain->Object().SetParent(popup->Child(0), false);
    RewardKeychain->Object().SetActive(true);
}

void DashboardUI::CloseWatch() { RewardKeychain->Object().SetActive(false); }
