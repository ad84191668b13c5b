#include "game/store/Offer.h"

#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/device/AudioManager.h"
#include "game/experiments/StorePack.h"
#include "game/foundation/Money.h"
#include "game/rewards/RewardCell.h"
#include "game/screens/InputLock.h"
#include "game/screens/Popups.h"
#include "game/screens/ZovoraziPopup.h"
#include "game/store/PackTexts.h"
#include "game/store/PurchaseEvents.h"
#include "game/store/StoreConfig.h"
#include "game/store/StoreManager.h"
#include "game/store/StoreUI.h"
#include "game/widgets/Countdown.h"
#include "game/widgets/HomeIcon.h"

COMPONENT(OfferPopupMapper);

// ---- The icon ----

void Offer::ShowIcon(bool isShown) {
    if (!offerIcon) return;
    offerIcon->Object().SetActive(isShown);
    if (!isShown) return;
    offerIcon->ShowTimer().Follow([self = Ref<Offer>(this)] { return self ? self->TimeLeft() : TimeSpan(); });
    Event<>& tap = offerIcon->Get<Button>()->Tap;
    tap.Clear();
    tap.Add(this, &Offer::OnOfferIconClicked);
}

void Offer::OnOfferIconClicked() {
    if (DashboardAutoOpen::IsHomeBusy()) return;
    AudioManager::Instance->OnButtonClick();
    LogOfferIconClick();
    OpenOfferPopup(false);
}

// ---- The popup ----

void Offer::OpenOfferPopup(bool isAutoOpen) {
    if (offerPopup || opening_) return;
    try {
        if (isAutoOpen) OnAutoOpen();
    } catch (...) {
        AnalyticsSDK::LogException(Tag("OpenOfferPopup"));
    }
    if (StoreConfig::IsInitialized())
        opening_ = Run(Open(true));
    else
        SetUpStoreAndReopen();
}

void Offer::SetUpStoreAndReopen() {
    StoreUI::Instance->InitializeStore([self = Ref<Offer>(this)] {
        StoreUI::Instance->ShowProcessingView(false);
        if (self) self->opening_ = self->Run(self->Open(false));
    });
}

Task<> Offer::Open(bool mayRetry) {
    const InputLock quiet;
    const auto loaded = co_await PopupLazyLoader::LoadAndInstantiateAsync(kind_.popupPath, Object(), Tag("LoadOfferPopup"));
    if (!loaded.Success) co_return;
    try {
        offerPopup = loaded.Content;
        Fill(*offerPopup->Get<OfferPopupMapper>());
        AudioManager::Instance->OnPopupOpenSound(0.1f);
        Extends::OpenPopup(offerPopup, [self = Ref<Offer>(this), popup = offerPopup] {
            if (self && popup) self->OnPopupViewed(*popup);
        });
    } catch (...) {
        AnalyticsSDK::LogException(Tag("OpenOfferPopup"));
        SceneObject::Destroy(loaded.Content);
        if (mayRetry) SetUpStoreAndReopen();
    }
}

void Offer::OnPopupViewed(const SceneObject& popup) { AnalyticsSDK::LogUIViewedEvent(popup); }

static void SetRewards(const OfferPopupMapper& mapper, const StorePack& pack) {
    int used = 0;
    for (const PackItem& item : pack.items) {
        if (RewardHelper::IsRewardTypeCoin(item.name)) {
            if (mapper.CoinsRewardText)
                mapper.CoinsRewardText->SetText(Money::ToMoney(item.quantity, MoneyFormatSeperator::Space));
        } else if (used < mapper.RewardsDetails.Count()) {
            const Ref<RewardCell> cell = mapper.RewardsDetails[used++];
            cell->Init(item.name, Reward::Of(item).Quantity);
            cell->Object().SetActive(true);
        }
    }
}

void Offer::Fill(const OfferPopupMapper& mapper) {
    mapper.PurchaseButton->Tap.Add(this, &Offer::BuyPack);
    mapper.Get<ZovoraziPopup>()->SetButton([this] { CloseOfferPopup(); });
    if (mapper.PopupTimerText) mapper.PopupTimerText->Follow([this] { return TimeLeft(); });

    const std::string id = shownId_ = GetOfferId();
    const Purchases::Product* product = StoreManager::FindProduct(id);
    const Shared<StorePack> pack = StoreConfig::FindPack(id);
    if (product) mapper.ActualPriceText->SetText(PackTexts::Price(product));
    const bool isDiscounted = product && pack && pack->discount > 0;
    if (mapper.DiscountedPriceText && isDiscounted) mapper.DiscountedPriceText->SetText(PackTexts::OldPrice(product, *pack));
    if (mapper.DiscountedPriceText) mapper.DiscountedPriceText->Object().SetActive(isDiscounted);
    if (mapper.DiscountText && isDiscounted) mapper.DiscountText->SetText(PackTexts::Discount(*pack));
    if (mapper.DiscountText) mapper.DiscountText->Object().Parent()->SetActive(isDiscounted);
    if (pack)
        SetRewards(mapper, *pack);
    else
        PurchaseEvents::LogTrouble(kind_.rewardsTag, "Exception", "Did not find pack of id: " + id, AnalyticsSDK::NowText());
}

// ---- Buying and closing ----

void Offer::BuyPack() {
    if (!offerPopup || IsPurchaseUnderWay()) return;
    const Shared<StorePack> pack = StoreConfig::FindPack(shownId_);
    if (!pack) return PurchaseEvents::LogTrouble(Tag("BuyPack") + " | Store Pack Not Found");
    AudioManager::Instance->OnButtonClick();
    StoreConfig::Instance->Buy(pack);
}

bool Offer::IsPurchaseUnderWay() { return StoreConfig::Instance && StoreConfig::Instance->CurrentPurchasingProduct; }

void Offer::OnBought() {
    CloseOfferPopup();
    ShowIcon(false);
}

void Offer::CloseOfferPopup() {
    const Ref<SceneObject> popup = std::exchange(offerPopup, nullptr);
    if (!popup) return;
    AudioManager::Instance->OnPopupCloseSound(0.15f);
    Extends::ClosePopup(popup, [popup] { SceneObject::Destroy(popup); });
}
