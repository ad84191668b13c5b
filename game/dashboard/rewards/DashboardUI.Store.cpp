#include "game/dashboard/DashboardUI.h"
#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/rewards/Payment.h"
#include "game/store/StoreUI.h"

void DashboardUI::ShowRewardsView(Payment) {
    NotBuiltYet();
    StoreUI::Instance->AddRewardsToUserAccount();
    DashboardAutoOpen::GoOn();
}
