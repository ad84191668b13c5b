#include <fmt/format.h>

#include "engine/motion/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/attempt/LostLevel.h"
#include "game/dashboard/DashboardConfig.h"
#include "game/device/AudioManager.h"
#include "game/events/davi/DaviDashboardManager.h"
#include "game/foundation/Enlist.h"
#include "game/localization/LocalizationData.h"
#include "game/playerdata/remoteconfig/LocalPurchases.h"
#include "game/rewards/RewardController.h"
#include "game/rewards/RewardKind.h"
#include "game/screens/InputLock.h"
#include "game/screens/Popups.h"
#include "game/screens/ProcessConfig.h"
#include "game/screens/StackManager.h"
#include "game/specials/boosters/Booster.h"
#include "game/specials/boosters/ZovoraziBoosters.h"
#include "game/store/LocalStoreConfig.h"
#include "game/store/StoreUI.h"

// The popup that sells a booster for coins. It stands in place of the popup before a level, and brings that back.

using FirebaseData::SpecialPowers;

std::string StoreUI::GetCurrentBoosterName() const { return currentPower ? Booster::Of(*currentPower)->Name : ""; }

void StoreUI::OnLocalStoreOpen(SpecialPowers powers, bool isFromDaviPopup) {
    _isFromDaviPopup = isFromDaviPopup;
    const FirebaseData::LocalStoreProduct* product = LocalStoreConfig::GetLocalData(powers);
    const Booster* booster = Booster::Of(powers);
    if (!product || !booster) return ShowLevelStart();
    currentPower = powers;

    static constexpr std::pair<Localize, Localize> words[] = {{Localize::LUCKYDICE, Localize::LUCKYDICE_MSG},
                                                              {Localize::SLICER, Localize::REMOVECARDS_MSG},
                                                              {Localize::WINDMILL, Localize::WINDMILL_MSG}};
    const auto [header, info] = words[static_cast<int>(booster->Kind)];
    LocalStoreHeaderText->SetText(LocalizationData::GetLocalizedString(header));
    LocalStoreInfoText->SetText(LocalizationData::GetLocalizedString(info));
    LocalCountText->SetText(fmt::format("<size=50>x</size>{}", product->ProductCounts));
    LocalCountText->Object().SetActive(product->ProductCounts > 1);
    LocalPriceText->SetText(std::to_string(product->ProductPrices));
    LocalStoreIcon->SetSprite(RewardKind::Of(powers).Icon);

    AudioManager::Instance->OnPopupOpenSound(0);
    Extends::OpenPopup(LocalStore, [this] {
        AnalyticsSDK::LogUIViewedEvent(*LocalStore, AnalyticsSDK::BeforeAttempt({.analyticsClass = GetCurrentBoosterName()}));
    });
}

void StoreUI::OnLocalCloseClicked() {
    if (ProcessConfig::IsBusy()) return;
    CloseLocalStore([this] { ShowLevelStart(); });
}

void StoreUI::CloseLocalStore(std::function<void()> next) {
    StackManager::Instance->SetBackButtonCompleteAction([this] { StackManager::Instance->CloseStoreLocalPurchase(LocalStore); },
                                                        std::move(next));
}

void StoreUI::OnLocalBuyClicked() {
    if (ProcessConfig::IsBusy() || !currentPower) return;
    const SpecialPowers power = *currentPower;
    if (!IsMoving(LocalBuyButton)) PunchScale(LocalBuyButton, {-0.1f, -0.1f, 0}, 0.25, 2, 1, Ease::Linear).RealTime();
    if (BuyIfAffordable(power)) return CloseLocalStore(nullptr);
    CloseLocalStore([this] { ShowStore(true); });
    ++StoreEventListenerCounts;
    StoreEvents.Add(this, [this, power] { BuyIfAffordable(power); });
}

bool StoreUI::BuyIfAffordable(SpecialPowers power) {
    if (!LocalStoreConfig::HasRequireCoins(power)) return false;
    AudioManager::Instance->OnButtonClick();
    LocalStoreConfig::BuyBooster(power);
    levelStartComes_ = Run(OnLocalBuyComplete(power));
    return true;
}

// The player sees the coins go before the level is offered again.
Task<> StoreUI::OnLocalBuyComplete(SpecialPowers Data) {
    Booster::Of(Data)->Select(true);
    if (ZovoraziBoosters::Instance) ZovoraziBoosters::Instance->SetData();
    co_await InputLock::For(1.5);
    ShowLevelStart();
}

void StoreUI::ShowLevelStart() {
    if (!DashboardConfig::Instance) {
        if (LostLevel::Instance) LostLevel::Instance->OnGameOver();
    } else if (_isFromDaviPopup && DaviDashboardManager::Instance) {
        DaviDashboardManager::Instance->OnDaviLevelButtonClick(false);
    } else {
        DashboardConfig::Instance->OnLevelButtonClick(false);
    }
}

void StoreUI::RedirectToStart() {
    ProcessConfig::Instance->ResetProcess();
    _isFromDaviPopup = false;
    ShowLevelStart();
}

ENLIST(RewardController::OnStoreMustRestart, [] { StoreUI::Instance->RedirectToStart(); });
