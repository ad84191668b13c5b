#include "game/ads/w2e/W2ERecoveryCoinGranterView.h"

#include "engine/content/Templates.h"
#include "engine/ui/Text.h"
#include "game/dashboard/DashboardUI.h"
#include "game/device/AudioManager.h"
#include "game/device/HapticManager.h"
#include "game/foundation/constants/Rewards.h"
#include "game/rewards/Shows.h"
#include "game/screens/StackManager.h"

COMPONENT(W2ERecoveryCoinGranterView, Animate);

static Ref<W2ERecoveryCoinGranterView> shown;

ENLIST(StackManager::BackKeyHolds, [] { return bool(shown); });

Task<> W2ERecoveryCoinGranterView::Show(Payment paid) {
    const Ref<SceneObject> object = Templates::Make(Constants::Rewards::REWARD_RECOVERED_PATH);
    if (!object) co_return;
    const Ref<W2ERecoveryCoinGranterView> view = shown = object->Get<W2ERecoveryCoinGranterView>();
    view->coinText->SetText(std::to_string(paid.Coins()));
    co_await Until([view] { return !view || view->isCollected_; });
    if (view && DashboardUI::Instance) co_await AnimateCoinsToHUDForRewards(paid, view->rewardCoins, 0.4f);
    if (object) SceneObject::Destroy(object);
}

void W2ERecoveryCoinGranterView::OnEnable() {
    HapticManager::TriggerHaptic(HapticManager::HapticType::Medium);
    if (AudioManager::Instance) AudioManager::Instance->PlayStarToRewardSound();
}

void W2ERecoveryCoinGranterView::Animate() {
    if (AudioManager::Instance) AudioManager::Instance->OnButtonClick();
    for (const Ref<SceneObject>& object : objectsToDeactivate) object->SetActive(false);
    isCollected_ = true;
}
