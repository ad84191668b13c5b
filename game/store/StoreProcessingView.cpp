#include "game/store/StoreProcessingView.h"

#include "engine/ui/Text.h"
#include "game/foundation/Enlist.h"
#include "game/localization/LocalizationData.h"
#include "game/screens/StackManager.h"
#include "game/store/StoreUI.h"

COMPONENT(StoreProcessingView);

ENLIST(StackManager::BackKeyHolds, [] { return StoreUI::Instance && StoreUI::Instance->IsProcessingViewShown(); });

void StoreProcessingView::OnEnable() {
    processingText->SetText(LocalizationData::GetLocalizedString(Localize::TEXT_PROCESSING_PROCESSING));
    waitRoutine = Run(AskForPatience());
}

void StoreProcessingView::OnDisable() { pleaseWaitText->SetActive(false); }

void StoreProcessingView::Init(const std::string& text, bool shouldShowPleaseWaitText) {
    processingText->SetText(text);
    if (!shouldShowPleaseWaitText) waitRoutine.Stop();
}

Task<> StoreProcessingView::AskForPatience() {
    co_await RealSeconds(WaitTime);
    pleaseWaitText->SetActive(true);
}
