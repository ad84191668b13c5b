#include "game/store/ProductData.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/motion/Tween.h"
#include "engine/time/Wait.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/device/AudioManager.h"
#include "game/foundation/constants/Rewards.h"
#include "game/localization/LocalizationData.h"
#include "game/rewards/RewardHelper.h"
#include "game/screens/ProcessConfig.h"
#include "game/store/PackTexts.h"
#include "game/store/PurchaseEvents.h"

namespace Rewards = Constants::Rewards;

COMPONENT(ProductData, OnBuyButtonClick);

namespace {

struct Package {
    std::string_view Name;
    float GlowDelay;
    std::optional<Localize> Header;
    const char* CoinIcon = nullptr;
};

constexpr Package Packages[] = {
    {"Novice Pack", 0, Localize::OLD_STORE_PACK_HEADER_01, Rewards::COIN_2},
    {"Transitional Pack", 0.5, Localize::OLD_STORE_PACK_HEADER_02, Rewards::COIN_3},
    {"Competent Pack", 1, Localize::OLD_STORE_PACK_HEADER_03, Rewards::COIN_4},
    {"Proficient Pack", 1.5, Localize::OLD_STORE_PACK_HEADER_04, Rewards::COIN_5},
    {"Master Pack", 2, Localize::OLD_STORE_PACK_HEADER_05, Rewards::COIN_6},
    {"70,000", 2},
    {"20,000", 2.5},
};

const Package* Find(const std::string& name) {
    const Package* package = std::ranges::find(Packages, name, &Package::Name);
    return package == std::end(Packages) ? nullptr : package;
}

}

void ProductData::OnEnable() {
    SetHeaderText();
    Run([](ProductData& view) -> Task<> {
        co_await Seconds(0.5);
        view.PlayGlowEffect();
    }(*this));
}

void ProductData::SetCoin(int index, const FirebaseData::CoinStoreProductData& product, const std::string& coin,
                          const std::string& localPrice) {
    ProductIndex = index;
    Data = product;
    CoinText->SetText("<sprite index=0> " + coin);
    PriceText->SetText(PackTexts::Price(nullptr, localPrice));
    CoinIconImage->SetSprite(ImageHelper::GetImageForStoreReward(Rewards::COIN_1));
    Extras->SetActive(false);
}

void ProductData::SetCombo(int index, const FirebaseData::CoinStoreProductData& product, const std::string& coin, int wildCount,
                           int undoCount, int plus5CardCount, const std::string& localPrice) {
    SetCoin(index, product, coin, localPrice);
    Extras->SetActive(true);
    const auto times = [](int count) { return fmt::format("<size=22.50>x</size>{}", count); };
    WildCardCountText->SetText(times(wildCount));
    UndoCountText->SetText(times(undoCount));
    Plus5CardCountText->SetText(times(plus5CardCount));
    MostpopularImage->SetActive(Data.IsSpecialOffersActive);
    SetHeaderText();
    if (const Package* package = Find(Data.Packages); package && package->CoinIcon)
        CoinIconImage->SetSprite(ImageHelper::GetImageForStoreReward(package->CoinIcon));
}

void ProductData::SetHeaderText() {
    if (const Package* package = Find(Data.Packages); package && package->Header)
        HeaderText->SetText(LocalizationData::GetLocalizedString(*package->Header));
}

void ProductData::PlayGlowEffect() {
    Stop(glowimage);
    glowimage->SetPosition(GlowStartPoint->Position());
    glowimage->SetActive(true);
    const Package* package = Find(Data.Packages);
    if (!package) return;
    MoveTo(glowimage, glowEngPoint->Position(), 0.5).After(package->GlowDelay).Then([this, package] {
        if (package != std::end(Packages) - 1) return;
        for (const Ref<ProductData>& view : Object().Parent()->GetAllBelow<ProductData>()) view->PlayGlowEffect();
    });
}

void ProductData::OnBuyButtonClick() {
    if (Extras->IsActive()) PurchaseEvents::LogPackClickedInShop(Data.ProductIndex, nullptr);
    if (!ProcessConfig::Instance->IsPurchasing && !ProcessConfig::Instance->IsPopupProcessing)
        AudioManager::Instance->OnButtonClick();
}
