#include "game/dashboard/DashboardConfig.h"
#include "game/dashboard/DashboardTutorial.h"
#include "game/dashboard/DashboardUI.h"
#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/screens/ProcessConfig.h"
#include "game/store/StoreUI.h"

namespace Words = Constants::AnalyticsConstants;

COMPONENT(DashboardConfig, OnShopButtonClick, OnAddCoinButtonClick);

void DashboardConfig::OnShopButtonClick() {
    DashboardUI::Instance->LogClick(Words::Home::SHOP);
    OnCoinButtonClick();
}

void DashboardConfig::OnAddCoinButtonClick() {
    DashboardUI::Instance->LogClick(Words::Home::COIN);
    OnCoinButtonClick();
}

void DashboardConfig::OnCoinButtonClick() {
    const bool isTeaching = DashboardTutorial::Instance && DashboardTutorial::Instance->IsCreditTutorialShown();
    if (!StoreUI::Instance || ProcessConfig::IsBusy() || isTeaching || DashboardAutoOpen::Instance->CheckAnyEventPending())
        return;
    DashboardUI::Instance->LogClick(Words::Home::COIN);
    StoreUI::Instance->OnPurchaseButtonClick();
}

void DashboardConfig::OpenCoinStore() {
    if (StoreUI::Instance && !ProcessConfig::IsBusy()) StoreUI::Instance->OnPurchaseButtonClick();
}
