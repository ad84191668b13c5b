/*
 * Prices, sells and fills the offer of a monthly pass. The isXL flag picks one of two product ids
 * in ProductOf(), and both the price shown and the purchase go through it, so the two name the
 * same product.
 */
#include "game/events/monthlypass/MonthlyPassOffer.h"

#include "engine/ui/Text.h"
#include "game/events/EventManager.h"
#include "game/events/monthlypass/MonthlyPassThemeUIManager.h"
#include "game/experiments/StorePack.h"
#include "game/foundation/constants/Events.h"
#include "game/foundation/constants/Store.h"
#include "game/store/PackTexts.h"
#include "game/store/StoreConfig.h"
#include "game/store/StoreManager.h"

struct MonthlyPassOfferMapper : Component {
    Ref<Text> PriceText = InScene("PurchaseButton/Label");
    Ref<SceneObject> envelopeRewardImage = InScene("Envelope");
};
COMPONENT(MonthlyPassOfferMapper);

namespace MonthlyPassOffer {

static const char* ProductOf(bool isXL) {
    return isXL ? Constants::Store::Products::XLMonthlyPassID : Constants::Store::Products::MonthlyPassID;
}

std::string Price(bool isXL) {
    // Products are looked up only once the store is set up; until then the price is empty.
    return StoreConfig::IsInitialized() ? PackTexts::Price(StoreManager::FindProduct(ProductOf(isXL))) : "";
}

void Buy(bool isXL) { StoreConfig::Instance->Buy(MakeShared<StorePack>(StorePack{.id = ProductOf(isXL)})); }

void Show(const SceneObject& offer, bool isXL) {
    MonthlyPassThemeUIManager::ApplyOfferTheme(offer, isXL);
    const MonthlyPassOfferMapper& parts = *offer.Get<MonthlyPassOfferMapper>();
    // Without a price the label keeps the text it has.
    if (const std::string price = Price(isXL); !price.empty()) parts.PriceText->SetText(price);
    const auto& events = EventManager::Instance;
    // Having no event manager counts as having no stamp event.
    parts.envelopeRewardImage->SetActive(events && events->IsEventRunning(Constants::Event::StampCollection::Id));
}

}
