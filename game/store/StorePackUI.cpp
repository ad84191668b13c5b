#include "game/store/StorePackUI.h"

#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/device/AudioManager.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Rewards.h"
#include "game/foundation/constants/Store.h"
#include "game/localization/LocalizationData.h"
#include "game/rewards/RewardCell.h"
#include "game/rewards/RewardHelper.h"
#include "game/screens/ProcessConfig.h"
#include "game/store/PackTexts.h"
#include "game/store/PurchaseEvents.h"
#include "game/store/StoreConfig.h"
#include "game/store/StoreManager.h"
#include "game/store/StoreUI.h"

using Constants::Rewards::NO_ADS;
using LocalizationData::GetLocalizedString;

COMPONENT(StorePackUI, OnPurchaseButtonClick);

static constexpr int SecondRow = 1, ThirdRow = 4, LastItem = 6;

// ---- What it shows ----

// Empty for a pack without one
static std::string TagOf(const StorePack& pack) {
    if (!pack.isPopular && !pack.isBestValue && pack.discount <= 0) return "";
    if (pack.id == Constants::Store::Products::NoAdsOfferID) return GetLocalizedString(Localize::TEXT_TAG_LAST_CHANCE);
    if (pack.discount > 0) return PackTexts::Discount(pack);
    return GetLocalizedString(pack.isBestValue ? Localize::TEXT_TAG_BEST_VALUE : Localize::TEXT_TAG_POPULAR);
}

void StorePackUI::Setup(const StorePack& pack, const Purchases::Product* product, PackType type) {
    storePack = pack;
    packType = type;
    if (TitleText) TitleText->SetText(PackTexts::Title(pack));
    if (PopularTag) PopularTag->GetBelow<Text>()->SetText(TagOf(pack));
    ShowTag(true);
    ConfigureHero();
    if (SecondRowItems) FillSlots(*SecondRowItems, SecondRow, false);
    if (ThirdRowItems) ConfigureThirdRow();
    PriceText->SetText(PackTexts::Price(product, pack.price));
    if (!OldPriceText) return;
    OldPriceText->Object().SetActive(pack.discount > 0);
    if (pack.discount > 0) OldPriceText->SetText(PackTexts::OldPrice(product, pack));
}

void StorePackUI::ShowTag(bool isShown) {
    if (PopularTag) PopularTag->SetActive(isShown && !TagOf(storePack).empty());
}

void StorePackUI::ConfigureHero() {
    const std::string& name = storePack.items[0].name;
    const bool hasOwnPicture = TopRowPanel && RewardHelper::IsRewardTypeCoin(name);
    if (TopRowPanel) TopRowPanel->SetActive(hasOwnPicture);
    const bool isNoAds = NoAdsSign && name == NO_ADS;
    CoinsImage->Object().SetActive(!hasOwnPicture && !isNoAds);
    CoinsImage->SetSprite(ImageHelper::GetImageForStoreReward(name));
    CoinsCount->SetText(GetCountText(0));
    if (NoAdsSign) NoAdsSign->SetActive(isNoAds);
}

// Timed items share one time; a time without ads has its own.
void StorePackUI::ConfigureThirdRow() {
    const List<PackItem>& items = storePack.items;
    const bool isTimed = items.Has(ThirdRow) && RewardHelper::IsTimedReward(items[ThirdRow].name);
    const bool endsWithNoAds = items.Has(LastItem) && items[LastItem].name == NO_ADS;
    const Ref<SceneObject> used = !isTimed ? ThirdRowItems : endsWithNoAds ? ThirdRowAllTimersWithNoAd : ThirdRowAllTimers;
    for (const Ref<SceneObject>& row : {ThirdRowItems, ThirdRowAllTimers, ThirdRowAllTimersWithNoAd})
        row->SetActive(row == used && items.Has(ThirdRow));
    FillSlots(*used, ThirdRow, isTimed);
    if (isTimed) used->Find("Time")->GetBelow<Text>()->SetText(GetCountText(ThirdRow));
}

void StorePackUI::FillSlots(const SceneObject& row, int firstItem, bool sharesTime) const {
    int index = firstItem;
    for (const Ref<RewardCell>& slot : row.GetAllBelow<RewardCell>()) {
        slot->Object().SetActive(storePack.items.Has(index));
        if (storePack.items.Has(index)) {
            const PackItem& item = storePack.items[index];
            const bool hasSharedTime = sharesTime && item.name != NO_ADS && RewardHelper::IsTimedReward(item.name) &&
                                       item.duration == storePack.items[firstItem].duration;
            slot->Initialize(RewardHelper::IconOf(item.name), hasSharedTime ? "" : GetCountText(index));
        }
        ++index;
    }
}

std::string StorePackUI::GetCountText(int index) const {
    const bool isBehindEnvelope =
        index >= SecondRow && index < ThirdRow && RewardHelper::IsRewardTypeStampEnvelope(storePack.items[0].name);
    return PackTexts::Count(storePack.items[index], isBehindEnvelope ? PackTexts::Coins::Short : PackTexts::Coins::InFull);
}

// ---- Buying ----

void StorePackUI::OnPurchaseButtonClick() {
    BeginPurchase(storePack);
    StoreUI::Instance->Run(PurchasePack(storePack));
}

void StorePackUI::BeginPurchase(const StorePack& pack) {
    PurchaseEvents::LogPackClickedInShop(pack.id, StoreManager::FindProduct(pack.id));
    const ProcessConfig& game = *ProcessConfig::Instance;
    if (!game.IsPurchasing && !game.IsPopupProcessing) AudioManager::Instance->OnButtonClick();
    StoreUI::Instance->ShowProcessingView(true);
    AnalyticsSDK::LogUIViewedEvent(Constants::AnalyticsConstants::Home::PURCHASE_LOADING);
}

Task<> StorePackUI::PurchasePack(StorePack pack) {
    co_await RealSeconds(0.15);
    StoreConfig::Instance->Buy(MakeShared<StorePack>(std::move(pack)));
}
