#include "game/dashboard/levelstart/BeforeLevel.h"

#include <fmt/format.h>

#include "engine/content/Strings.h"
#include "engine/ui/Text.h"
#include "game/ads/w2e/W2EAdCappingBadge.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/board/LevelMapData.h"
#include "game/dashboard/DashboardConfig.h"
#include "game/dashboard/DashboardUI.h"
#include "game/dashboard/levelstart/NextLevel.h"
#include "game/dashboard/levelstart/WildRushPanel.h"
#include "game/device/AudioManager.h"
#include "game/events/davi/DaviDashboardManager.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/localization/LocalizationData.h"
#include "game/playerdata/FirebaseData.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/PowersData.h"
#include "game/playerdata/remoteconfig/Economy.h"
#include "game/screens/Closing.h"
#include "game/screens/Popups.h"
#include "game/specials/boosters/Booster.h"
#include "game/specials/boosters/ZovoraziBoosters.h"

using LocalizationData::GetLocalizedString;

COMPONENT(BeforeLevel, OnPreLevelPopupClick, OnPlayButtonClick, OnBoosterInfoClick, OnDaviBoosterInfoClick, CloseBoosterInfoClick,
          OnRewardedCoinButton);

void BeforeLevel::SetLevelData() {
    const int level = ServerDataConfig::CurrentLoadLevelIndex();
    LevelCountPopupText->SetText(DashboardUI::GetLevelHeaderText());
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

void BeforeLevel::OpenLevelStart(std::function<void()> opened) {
    AudioManager::Instance->OnPopupOpenSound(0.1f);
    WildRush->WildRushScoreUpdateDisplay();
    Extends::OpenPopup(LevelStart, [self = Ref(this), opened = std::move(opened)] {
        if (!self) return;
        self->WildRush->WildRushScoreAnimationHelper();
        DashboardConfig::Instance->isPrelevelPopupProcessing = false;
        opened();
    });
    OfferCoinsForAd();
}

// The dog's popup too. While that explains the puzzle, it stays.
static void CloseLevelStart(const Ref<SceneObject>& popup) {
    BeforeLevel& own = *BeforeLevel::Instance;
    const bool isDogs = popup == own.DaviLevelStart;
    if (isDogs && DaviDashboardManager::Instance->FTUE_For_Pre_Level_Popup->IsActiveInScene()) return;
    ZovoraziBoosters::Instance->DisableBoosterSuggestionIfOpen();
    Closing::CloseWithSound(popup);
    own.CloseWatch();
    if (isDogs) AnalyticsSDK::LogUIClosedEvent(*popup);
}
ENLIST(Closing::Ways, {"LevelStart", Closing::WhenShown, CloseLevelStart});

void BeforeLevel::OnPreLevelPopupClick() {
    if (AudioManager::Instance) AudioManager::Instance->OnButtonClick();
    if (ZovoraziBoosters::Instance) ZovoraziBoosters::Instance->DisableBoosterSuggestionIfOpen();
}
