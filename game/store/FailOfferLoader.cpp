#include "game/store/FailOfferLoader.h"

#include "game/analytics/AnalyticsSDK.h"
#include "game/screens/PopupLazyLoader.h"
#include "game/store/FailOfferAnalytics.h"
#include "game/store/FailOfferPackUI.h"
#include "game/store/StoreConfig.h"
#include "game/store/StoreManager.h"

namespace FailOfferLoader {

static void ConfigurePackUI(SceneObject& view) try {
    const std::string id = FailOfferExperimentHelper::GetFailOfferPackIdForCurrentTier();
    if (id.empty()) return;
    const Shared<StorePack> pack = StoreConfig::FindPack(id);
    const Purchases::Product* product = StoreManager::FindProduct(id);
    if (!pack || !product) throw std::runtime_error("Missing storePack or product for " + id);
    const Ref<FailOfferPackUI> packUI = view.Get<FailOfferPackUI>();
    if (!packUI) throw std::runtime_error("FailOfferPackUI component not found on instance");
    view.SetActive(true);
    packUI->Setup(*pack, product);
    FailOfferAnalytics::LogImpression(id);
} catch (...) {
    AnalyticsSDK::LogException("FailOfferLoader.ConfigurePackUI");
}

Task<> LoadAsync(Ref<SceneObject> parent) {
    Ref<SceneObject> view = parent->Child(0);
    if (view) view->SetActive(false);
    const FailOfferSuppressionReason reason = FailOfferExperimentHelper::GetSuppressionReason();
    if (reason != FailOfferSuppressionReason::None) co_return FailOfferAnalytics::LogSuppression(reason);
    if (!view)
        view = (co_await PopupLazyLoader::LoadAndInstantiateAsync("Popups/Fail_Offer_Parent", parent, "FailOfferLoader")).Content;
    if (view) ConfigurePackUI(*view);
}

void Release(Ref<SceneObject> parent) {
    if (const Ref<SceneObject> view = parent->Child(0)) SceneObject::Destroy(view);
    FailOfferExperimentHelper::ClearImpressionLogged();
}

}
