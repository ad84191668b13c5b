/*
 * Fills in the store tile of a pass and leads its button to the offer popup. Setup stores the pack
 * before anything else, because the price colour and the theme both follow from its product id.
 * The theme is put on again whenever the tile is enabled.
 */
#include "game/events/monthlypass/MonthlyPassStorePackUI.h"

#include "engine/ui/Text.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/dashboard/DashboardUI.h"
#include "game/device/AudioManager.h"
#include "game/events/monthlypass/MonthlyPassEventController.h"
#include "game/events/monthlypass/MonthlyPassThemeUIManager.h"
#include "game/foundation/constants/Layers.h"
#include "game/foundation/constants/Store.h"
#include "game/hud/GameUIManager.h"
#include "game/screens/ProcessConfig.h"
#include "game/store/PackTexts.h"

COMPONENT(MonthlyPassStorePackUI, OnPurchaseButtonClick);

bool MonthlyPassStorePackUI::IsXL() const { return storePack.id == Constants::Store::Products::XLMonthlyPassID; }

void MonthlyPassStorePackUI::Setup(const StorePack& pack, const Purchases::Product* product, PackType type) {
    storePack = pack;
    packType = type;
    if (product) PriceText->SetText(PackTexts::Price(product, pack.price));
    if (IsXL()) PriceText->SetColor(*Color::Parse(Constants::Colors::xlEventIconTextColor));
    SetTheme();
}

// A tile that is off is left alone, since OnEnable themes it once it comes on. What goes wrong
// here is logged and doesn't reach Setup.
void MonthlyPassStorePackUI::SetTheme() try {
    if (IsOn()) MonthlyPassThemeUIManager::ApplyOfferTheme(Object(), IsXL());
} catch (...) {
    AnalyticsSDK::LogException("MonthlyPassStorePackUI.SetTheme");
}

void MonthlyPassStorePackUI::OnPurchaseButtonClick() {
    // Taps during a purchase or while a popup is processed are dropped, without even the click
    // sound.
    if (ProcessConfig::Instance->IsPurchasing || ProcessConfig::Instance->IsPopupProcessing) return;
    AudioManager::Instance->OnButtonClick();
    if (const auto& home = MonthlyPassEventController::Instance) {
        DashboardUI::Instance->CloseCoinInStore(0);
        home->OnMonthlyPassVIPPopupOpen();
    } else if (GameUIManager::Instance) {
        GameUIManager::Instance->ShowMonthlyPassVIPPassPopup();
    }
}
