#include "game/events/endlesstreasures/EndlessTreasuresPopupPack.h"

#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/device/AudioManager.h"
#include "game/events/endlesstreasures/EndlessTreasuresEventController.h"
#include "game/experiments/StorePack.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Animations.h"
#include "game/localization/LocalizationData.h"
#include "game/playerdata/ServerConfig.h"
#include "game/store/PackTexts.h"
#include "game/store/StoreConfig.h"
#include "game/store/StoreManager.h"

namespace Events = Constants::AnalyticsEvents;
namespace Words = Constants::AnalyticsConstants;

COMPONENT(EndlessTreasuresPopupPack, OnRewardButtonClick, OnChestIconClick);

using enum EndlessPacksRewardType;

static EndlessTreasuresEventController& Trail() { return *EndlessTreasuresEventController::Instance; }

bool EndlessTreasuresPopupPack::IsPaidPackAfterEventEnd() const { return Pack.IsPaid() && Trail().IsEventTimerCompleted(); }

void EndlessTreasuresPopupPack::Show(const EndlessPack& pack, bool isFirst) {
    Pack = pack;
    isFirst_ = isFirst;
    RegularButtonClaimAnimator->Reset();
    SetupRewardImageAndText(pack);
    ShowLock(!isFirst || IsPaidPackAfterEventEnd());
    if (pack.PaymentType == FREE) ButtonText->SetText(LocalizationData::GetLocalizedString(Localize::FREE_TEXT));
    // Without the store's answer there is no price, and the last pack's must not stand in for it.
    if (pack.IsPaid()) ButtonText->SetText(PackTexts::Price(StoreManager::FindProduct(pack.PackId), "..."));
}

void EndlessTreasuresPopupPack::SpawnLock() {
    ShowLock(true);
    ScaleTo(Lock, 1, 0.35, Ease::OutBack).From(2);
    FadeTo(Lock->Get<FadeGroup>(), 1, 0.35).From(0.5f);
}

void EndlessTreasuresPopupPack::DropLock() {
    if (!IsPaidPackAfterEventEnd()) LockAnimator->Play(Constants::ANIMATIONS::LOCK_FALL_DOWN, 0);
}

Task<> EndlessTreasuresPopupPack::PlayClaimed() {
    constexpr auto state = Constants::ANIMATIONS::ENDLESS_TREASURES_TICK_ANIM;
    RegularButtonClaimAnimator->Play(state, 0);
    co_await Seconds(RegularButtonClaimAnimator->Length(state));
}

void EndlessTreasuresPopupPack::OnRewardButtonClick() {
    EndlessTreasuresEventController& trail = Trail();
    if (trail.IsMoving()) return;
    const char* payment = Pack.PaymentType == FREE ? Events::FREE : Pack.IsPaid() ? Events::PURCHASE : Events::AD_REWARD;
    AnalyticsSDK::LogActivityEvent(Events::UI_ACTION, {.kingdom = Words::Home::ENDLESS_TREASURE,
                                                       .phylum = Words::Home::REWARD,
                                                       .analyticsClass = payment,
                                                       .value = Pack.MilestoneOrder});
    AudioManager::Instance->OnButtonClick();

    if (!isFirst_) {
        RattleLock();
        trail.ShowLockedToast(Object());
    } else if (IsPaidPackAfterEventEnd() || !trail.HasEvent()) {
        RattleLock();
        trail.ShowEventEndToast(Object());
    } else if (Pack.IsPaid()) {
        ServerConfig::Instance->SaveLocalData();
        StoreConfig::Instance->Buy(MakeShared<StorePack>(StorePack{.id = Pack.PackId}));
    } else if (Pack.PaymentType == FREE) {
        trail.ClaimFreePack();
    }
}

void EndlessTreasuresPopupPack::OnChestIconClick() { Trail().ShowContents(Pack, ChestImage->Object()); }
