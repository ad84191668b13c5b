#include "game/store/FailOfferPackUI.h"

#include "engine/ui/Text.h"
#include "game/attempt/PlayOnOffer.h"
#include "game/experiments/FailOfferVariableValue.h"
#include "game/rewards/RewardCell.h"
#include "game/screens/Popups.h"
#include "game/screens/ProcessConfig.h"
#include "game/store/FailOfferAnalytics.h"
#include "game/store/PackTexts.h"
#include "game/store/StorePackUI.h"
#include "game/store/StoreUI.h"

COMPONENT(FailOfferPackUI, OnPurchaseButtonClick);

void FailOfferPackUI::Setup(const StorePack& pack, const Purchases::Product* product) {
    storePack = pack;
    HeaderText->SetText(PackTexts::Title(pack));
    DiscountTag->SetActive(pack.discount >= 1);
    DiscountTagText->SetText(PackTexts::Discount(pack));
    ConfigurePackItems();
    PriceText->SetText(PackTexts::Price(product, pack.price));

    const Shared<FailOfferVariableValue> offer = FailOfferExperimentHelper::GetFailOfferValue();
    Tooltip->SetActive(false);
    tooltipRoutine.Stop();
    tooltipRoutine = Run(ShowTooltipAfter(offer ? offer->OfferCTADelay : 2));
}

void FailOfferPackUI::ConfigurePackItems() {
    CoinObject->SetActive(false);
    int used = 0;
    for (const PackItem& item : storePack.items) {
        const std::string count = PackTexts::Count(item, PackTexts::Coins::InFull);
        if (RewardHelper::IsRewardTypeCoin(item.name)) {
            CoinObject->SetActive(true);
            CoinText->SetText(count);
        } else if (used < InventorySlots.Count()) {
            InventorySlots[used++]->Initialize(item.name, count);
        }
    }
    for (int i = 0; i < InventorySlots.Count(); ++i) InventorySlots[i]->Object().SetActive(i < used);
}

Task<> FailOfferPackUI::ShowTooltipAfter(float delay) {
    co_await Seconds(delay);
    Tooltip->SetActive(true);
}

// The purchase outlasts this view, which closes with its popup.
void FailOfferPackUI::OnPurchaseButtonClick() {
    if (ProcessConfig::Instance->IsPopupProcessing) return;
    StorePackUI::BeginPurchase(storePack);
    FailOfferAnalytics::LogPurchaseInitiated(storePack.id);
    FailOfferExperimentHelper::MarkFailOfferPurchaseInProgress();
    const auto purchase = [pack = storePack] { StoreUI::Instance->Run(StorePackUI::PurchasePack(pack)); };
    if (PlayOnOffer::Instance && PlayOnOffer::Instance->WantToContinueCanvas)
        Extends::ClosePopup(PlayOnOffer::Instance->WantToContinueCanvas, purchase);
    else
        purchase();
}
