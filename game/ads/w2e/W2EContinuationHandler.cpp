#include "game/ads/w2e/W2EContinuationHandler.h"

#include <fmt/format.h>

#include "game/ads/AdManager.h"
#include "game/ads/w2e/W2EAdCappingManager.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/localization/LocalizationData.h"
#include "game/widgets/ToastAppear.h"

COMPONENT(W2EContinuationHandler);
COMPONENT(W2EContinuationBadgeHandler);

using LocalizationData::GetLocalizedString;

static void Report(const char* step) { AnalyticsSDK::LogException(std::string("W2EAdCappingBadge.W2EContinuation.") + step); }

bool W2EContinuationHandler::IsContinuationApplicable() const {
    const Ref<W2EAdCappingManager> capping = W2EAdCappingManager::Instance;
    return ExperimentHelper::IsW2EContinuationEnabled() && !(capping && capping->IsFeatureEnabled());
}

bool W2EContinuationBadgeHandler::IsContinuationApplicable() const {
    return W2EAdCappingManager::Instance && W2EAdCappingManager::Instance->IsContinuationEnabled();
}

float W2EContinuationHandler::GetWaitTime() try {
    const Ref<W2EAdCappingManager> capping = W2EAdCappingManager::Instance;
    return capping ? capping->GetContinuationWaitTime() : ExperimentHelper::GetW2EContinuationWaitTime();
} catch (...) {
    AnalyticsSDK::LogException("W2EContinuationHandler.GetWaitTime");
    return 5;
}

void W2EContinuationHandler::Subscribe() try {
    Unsubscribe();  // a popup may do it for its button as well
    isExhausted = false;
    retryCount = 0;
    if (toast->Object().IsActive()) toast->HideImmediately();
    AdManager::OnRewardedAdLoadingStateChanged.Add(this, &W2EContinuationHandler::OnAdLoadingStateChanged);
    if (AdManager::IsRewardedAdLoading()) OnAdLoadingStateChanged(true);
} catch (...) {
    Report("Subscribe");
}

void W2EContinuationHandler::Unsubscribe() {
    Reset();
    AdManager::OnRewardedAdLoadingStateChanged.RemoveOf(this);
}

void W2EContinuationHandler::Reset() try {
    if (isLoading) CleanupLoadingUI();
} catch (...) {
    Report("Reset");
}

// ---- Waiting ----

void W2EContinuationHandler::OnAdLoadingStateChanged(bool isAdLoading) try {
    if (isAdLoading == isLoading) return;
    if (!isAdLoading) return EndLoadingState();
    if (IsContinuationApplicable() && Object().IsActiveInScene() && !isExhausted) EnterLoadingState();
} catch (...) {
    Report("OnAdLoadingStateChanged");
    Reset();
}

void W2EContinuationHandler::EnterLoadingState() {
    isLoading = true;
    contentObject->SetActive(false);
    spinnerObject->SetActive(true);
    OnEnterLoading();
    timeoutRoutine = Run(TimeoutRoutine());
}

Task<> W2EContinuationHandler::TimeoutRoutine() try {
    co_await Seconds(GetWaitTime());
    timeoutRoutine = {};
    EndLoadingState();
} catch (...) {
    Report("TimeoutRoutine");
    Reset();
}

void W2EContinuationHandler::EndLoadingState() {
    if (!AdManager::IsRewardedAvailable()) return HandleFailure();
    retryCount = 0;
    isExhausted = false;
    CleanupLoadingUI();
}

void W2EContinuationHandler::HandleFailure() {
    ++retryCount;
    CleanupLoadingUI();
    if (retryCount < MaxContinuationRetries) return ShowRetryToast();
    ShowToast(GetLocalizedString(Localize::W2E_CAPPING_NO_ADS_TOAST));
    isExhausted = true;
    AdManager::SetIsRewardedAdExhausted(true);
    try {
        OnMaxRetriesExhausted();
    } catch (...) {
        Report("OnMaxRetriesExhausted");
    }
}

void W2EContinuationHandler::CleanupLoadingUI() {
    timeoutRoutine.Stop();
    isLoading = false;
    if (spinnerObject) spinnerObject->SetActive(false);
    if (contentObject) contentObject->SetActive(true);
    OnExitLoading();
}

// ---- Messages ----

void W2EContinuationHandler::ShowToast(const std::string& text) try { toast->PlayToast(text, ToastSortingOrder); } catch (...) {
    Report("ShowToast");
}

void W2EContinuationHandler::ShowNoInternetToast() try {
    ShowToast(GetLocalizedString(Localize::POPUP_NETWORK_INFO));
} catch (...) {
    Report("ShowNoInternetToast");
}

void W2EContinuationHandler::ShowRetryToast() try {
    const long seconds = std::lrint(GetWaitTime());
    ShowToast(fmt::format(fmt::runtime(GetLocalizedString(Localize::W2E_CONTINUATION_RETRY_TOAST)), seconds));
} catch (...) {
    Report("ShowRetryToast");
}
