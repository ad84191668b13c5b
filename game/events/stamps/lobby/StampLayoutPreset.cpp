#include "game/events/stamps/lobby/StampLayoutPreset.h"

#include "engine/motion/Sequence.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Text.h"
#include "game/device/AudioManager.h"
#include "game/events/stamps/StampAnalytics.h"
#include "game/events/stamps/StampCollectionEventController.h"
#include "game/events/stamps/lobby/Stamp.h"
#include "game/events/stamps/lobby/StampPacksPagedData.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/experiments/GameStoreValue.h"
#include "game/foundation/Extensions.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/localization/LocalizationData.h"
#include "game/rewards/RewardHelper.h"
#include "game/screens/ProcessConfig.h"
#include "game/store/StoreConfig.h"

COMPONENT(StampLayoutPreset);

// A big stamp takes a small slot when the big ones are full, but never the other way round.
void StampLayoutPreset::SetStamps(const StampPacksPagedData& pack, std::function<void()> onStampTap) try {
    const List<StampProgress>& owned = pack.Progress().StampCollection;
    const int count = std::min({owned.Count(), pack.Pack().Stamps.Count(), smallStamps.Count() + bigStamps.Count()});
    for (int i = 0, big = 0, small = 0; i < count; i++) {
        const StampDetails& details = pack.Pack().Stamps[i];
        const bool isBig = details.StampSize == StampSize::BIG && big < bigStamps.Count();
        if (!isBig && small == smallStamps.Count()) continue;
        const Ref<Stamp> stamp = isBig ? bigStamps[big++] : smallStamps[small++];
        const Tapped tapped{stamp->Object().Parent(), isBig ? targetPositionBigStamp : targetPositionSmallStamp, details.IsGold(),
                            owned[i].CollectedCount > 0, owned[i].Id};
        stamp->Init(owned[i], details, pack.Pack().PackTheme, [this, tapped, onStampTap] {
            if (previewed_ || ProcessConfig::Instance->IsPopupProcessing) return;
            onStampTap();
            OnStampClicked(tapped);
        });
    }
} catch (...) {
    AnalyticsSDK::LogException("StampLayoutPreset.SetStamps");
}

void StampLayoutPreset::OnStampClicked(const Tapped& stamp) try {
    StampAnalytics::Log(Constants::AnalyticsEvents::UI_ACTION, Constants::AnalyticsConstants::Home::STAMP_CLICK, {},
                        stamp.IsCollected ? 1 : 0, stamp.StampId);
    if (stamp.IsCollected || GetStorePacksWithEnvelopes().empty()) {
        Run(Preview(stamp));
    } else {
        StampCollectionEventController::Instance->CloseStampPacksPagedViewPopup();
        StoreConfig::Instance->OpenStoreWithFilteredPacks(true);
    }
} catch (...) {
    AnalyticsSDK::LogException("StampLayoutPreset.OnStampClicked");
}

List<StorePack> StampLayoutPreset::GetStorePacksWithEnvelopes() try {
    if (const auto store = ExperimentHelper::GetGameStoreValue()) store->SetStorePackForUser(CurrentUserType);
    List<StorePack> packs = StoreConfig::Packs();
    packs.RemoveWhere([](const StorePack& pack) {
        return std::ranges::none_of(pack.items, RewardHelper::IsRewardTypeStampEnvelope, &PackItem::name);
    });
    return packs;
} catch (...) {
    AnalyticsSDK::LogException("StampLayoutPreset.GetStorePacksWithEnvelopes");
    return {};
}

// ---- A closer look ----

Task<> StampLayoutPreset::Preview(Tapped stamp) {
    previewed_ = stamp.Slot;
    originalPos = stamp.Slot->Position();
    initialScale = stamp.Slot->Scale();
    try {
        co_await ShowPreview(stamp);
        do co_await EndOfFrame();
        while (!Extensions::HasUserInteracted());
        HideCaption();
        ScaleTo(stamp.Slot, initialScale, duration, ease);
        co_await MoveTo(stamp.Slot, originalPos, duration, ease);
    } catch (...) {
        AnalyticsSDK::LogException("StampLayoutPreset.ShowPreview");
    }
    PutBack();
}

Task<> StampLayoutPreset::ShowPreview(Tapped stamp) {
    isPreviewing_.emplace();
    stamp.Slot->Get<Canvas>()->SetLifts(true);
    stampPreviewObject->SetActive(true);
    for (const Ref<Text>& caption : {stampPreviewSilverText, stampPreviewGoldText}) {
        caption->SetText(LocalizationData::GetLocalizedString(stamp.IsCollected ? Localize::STAMPS_COLLECTED
                                                                                : Localize::STAMPS_YET_TO_COLLECT));
        caption->Object().SetActive((caption == stampPreviewGoldText) == stamp.IsGold);
    }
    AudioManager::Instance->Play_TreasureBoxSwooshClip();
    co_await Sequence()
        .Append(MoveTo(stamp.Slot, stamp.Target, duration, ease))
        .Join(ScaleTo(stamp.Slot, targetScale + 0.1f, duration - 0.15, ease))
        .Append(ScaleTo(stamp.Slot, targetScale - 0.05f, 0.15, ease))
        .Append(ScaleTo(stamp.Slot, targetScale.Get(), 0.1, Ease::OutBack));
}

void StampLayoutPreset::HideCaption() {
    if (!stampPreviewObject || !stampPreviewObject->IsActive()) return;
    stampPreviewObject->SetActive(false);
    isPreviewing_.reset();
}

void StampLayoutPreset::PutBack() {
    HideCaption();
    const Ref<SceneObject> slot = std::exchange(previewed_, nullptr);
    if (!slot) return;
    Stop(slot);
    slot->SetPosition(originalPos);
    slot->SetScale(initialScale);
    slot->Get<Canvas>()->SetLifts(false);
}

void StampLayoutPreset::OnDisable() { PutBack(); }
