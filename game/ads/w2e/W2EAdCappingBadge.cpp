#include "game/ads/w2e/W2EAdCappingBadge.h"

#include <fmt/format.h>

#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/ads/w2e/W2EAdCappingManager.h"
#include "game/ads/w2e/W2EContinuationHandler.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/device/AudioManager.h"
#include "game/foundation/Extensions.h"
#include "game/localization/LocalizationData.h"
#include "game/widgets/ToastAppear.h"

COMPONENT(W2EAdCappingBadge);

void W2EAdCappingBadge::OnCreate() {
    ContinuationHandler->OnEnterLoading.Add(this, [this] { SetButtonEnabled(false); });
    ContinuationHandler->OnExitLoading.Add(this, &W2EAdCappingBadge::RefreshUI);
    ContinuationHandler->OnMaxRetriesExhausted.Add(this, [this] { Run(Withdraw()); });
}

void W2EAdCappingBadge::OnEnable() try {
    if (const Ref<W2EAdCappingManager> capping = W2EAdCappingManager::Instance) {
        capping->OnInventoryChanged.Add(this, &W2EAdCappingBadge::RefreshUI);
        capping->OnCooldownReset.Add(this, &W2EAdCappingBadge::RefreshUI);
        capping->OnAdBlocked.Add(this, &W2EAdCappingBadge::HandleAdBlocked);
    }
    RefreshUI();  // first: a button that begins by spinning has its count too
    ContinuationHandler->Subscribe();
} catch (...) {
    AnalyticsSDK::LogException("W2EAdCappingBadge.OnEnable");
    SetButtonEnabled(true);
}

void W2EAdCappingBadge::OnDisable() {
    if (ContinuationHandler) ContinuationHandler->Unsubscribe();
    if (const Ref<W2EAdCappingManager> capping = W2EAdCappingManager::Instance) {
        capping->OnInventoryChanged.RemoveOf(this);
        capping->OnCooldownReset.RemoveOf(this);
        capping->OnAdBlocked.RemoveOf(this);
    }
}

void W2EAdCappingBadge::SetText(const std::string& text) { rewardText->SetText(text); }
void W2EAdCappingBadge::ShowRetryToast() { ContinuationHandler->ShowRetryToast(); }
void W2EAdCappingBadge::SetButtonEnabled(bool isEnabled) { Get<Button>()->SetInteractable(isEnabled); }

// A button without ads left can still be tapped: it tells how long to wait.
void W2EAdCappingBadge::RefreshUI() {
    if (!IsOn() || ContinuationHandler->IsLoading()) return;
    try {
        const Ref<W2EAdCappingManager> capping = W2EAdCappingManager::Instance;
        const bool isCapped = capping && capping->IsPlacementCapped(placement);
        inventoryLeftContainer->SetActive(isCapped);
        if (isCapped) {
            const int remaining = capping->GetRemainingInventory(), most = capping->GetMaxInventory();
            countText->SetText(std::to_string(std::min(remaining, most)));
            inventoryFill->SetAmount(most < 1 ? 0 : float(remaining) / float(most));
        }
    } catch (...) {
        AnalyticsSDK::LogException("W2EAdCappingBadge.RefreshUI");
        inventoryLeftContainer->SetActive(false);
    }
    SetButtonEnabled(true);
}

void W2EAdCappingBadge::HandleAdBlocked(AdPlacement blocked) try {
    if (blocked != placement) return;
    if (AudioManager::Instance) AudioManager::Instance->OnButtonClick();
    toast->PlayToast(BuildCappingToastMessage(), W2EContinuationHandler::ToastSortingOrder);
} catch (...) {
    AnalyticsSDK::LogException("W2EAdCappingBadge.ShowCappingToast");
}

std::string W2EAdCappingBadge::BuildCappingToastMessage() {
    using LocalizationData::GetLocalizedString;
    const TimeSpan wait = W2EAdCappingManager::Instance ? W2EAdCappingManager::Instance->GetRemainingCooldown() : TimeSpan();
    if (wait <= TimeSpan()) return GetLocalizedString(Localize::W2E_CAPPING_NO_ADS_TOAST);
    return fmt::format(fmt::runtime(GetLocalizedString(Localize::W2E_CAPPING_NO_ADS_COMEBACK_TOAST)),
                       Extensions::FormatTimeSpan(wait));
}

// When the player has read that there are no ads.
Task<> W2EAdCappingBadge::Withdraw() {
    co_await RealSeconds(W2EContinuationHandler::ToastMessageSeconds);
    if (adButtonObject) adButtonObject->SetActive(false);
    Object().SetActive(false);
}
