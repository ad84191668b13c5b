#include "game/meta/spin/SpinWheelConfig.h"

#include <algorithm>

#include "engine/data/Preferences.h"
#include "engine/motion/Body.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Canvas.h"
#include "game/ads/AdManager.h"
#include "game/ads/RewardedAd.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/dashboard/DashboardUI.h"
#include "game/device/AudioManager.h"
#include "game/foundation/StaticData.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/Layers.h"
#include "game/foundation/constants/Store.h"
#include "game/meta/Notices.h"
#include "game/meta/spin/SpinWheel.h"
#include "game/meta/spin/SpinWheelUI.h"
#include "game/playerdata/FirebaseData.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/remoteconfig/Constants.h"
#include "game/rewards/RewardController.h"
#include "game/rewards/RewardHelper.h"
#include "game/screens/ProcessConfig.h"
#include "game/store/StoreConfig.h"
#include "game/store/StoreUI.h"

namespace Events = Constants::AnalyticsEvents;

COMPONENT(SpinWheelConfig, OnSpinButtonClick, OnCloseButtonClick, OnInfoButtonClick, CloseInfoButtonClick, OnFreeSpinButtonClick,
          OnFreeSpinWithAdClick, OnPremiumSpinClick, LogSpinButtonClick);

bool SpinWheelConfig::IsSpinUnlocked() {
    return ServerDataConfig::CurrentLevelIndex() >= FirebaseData::ConstantData()->SpinUnlockedIndex;
}

bool SpinWheelConfig::IsSpinIntroductionEnable() {
    return ServerDataConfig::CurrentLevelIndex() == FirebaseData::ConstantData()->SpinUnlockedIndex &&
           ServerDataConfig::SpinIndexElement() == SpinIndex::Free && Preferences::GetInt(StaticData::IsSpinIntroduce) == 0;
}

// ---- The prizes ----

// They are drawn once for each kind of spin: closing and opening the wheel wins no better ones.
void SpinWheelConfig::SetSpinSlotData() {
    if (!RewardController::IsSpinDataFound()) {
        List<FirebaseData::Slots> slots;
        for (FirebaseData::SpinSlots& slot : FirebaseData::GetSpinSlots(ServerDataConfig::SpinIndexElement())) {
            slot.Amount = slot.Quantity();
            slots.Add({slot.Name, RewardHelper::GetSpecialPower(slot.ID), slot.Amount, static_cast<int>(slot.Chances)});
        }
        RewardController::SaveSpinData(std::move(slots));
    }
    SpinSlotData = RewardController::SpinStoreSlotData();
}

// A new start has drawn other amounts. The slot shows the old one again, so that the wheel stops on what it pays.
FirebaseData::Slots SpinWheelConfig::RestoreSlot(int index, const FirebaseData::Slots& prize) {
    SetSpinSlotData();
    if (!SpinSlotData.Has(index) || SpinSlotData[index].ID != prize.ID) return prize;
    SpinSlotData[index].Amount = prize.Amount;
    RewardController::SaveSpinData(SpinSlotData);
    return SpinSlotData[index];
}

bool SpinWheelConfig::IsSelectedSlotFound(const FirebaseData::Slots& slot) const {
    return slot.ID == SelectedSlots.ID && slot.Amount == SelectedSlots.Amount && slot.Chances == SelectedSlots.Chances;
}

// ---- The three spins ----

void SpinWheelConfig::OnFreeSpinButtonClick() {
    AudioManager::Instance->OnButtonClick();
    SpinWheelUI::Instance->Popup->TouchBtnIcon->SetActive(false);
    SpinWheel::Instance->StartSpinWheel();
}

void SpinWheelConfig::OnFreeSpinWithAdClick() {
    if (!IsIdle() || RewardedAd::IsCapped(AdPlacement::OnFreeSpinWithAds)) return;
    AnalyticsSDK::LogActivityEvent(Events::AD_REQUESTED,
                                   {.kingdom = SpinWheelUI::ScreenName(), .phylum = AdManager::GetLastUsedRewardedAdUnit()});
    if (ProcessConfig::IsBusy()) return;
    AudioManager::Instance->OnButtonClick();
    Run(AdManager::IsRewardedEnable() ? OpenRewardedSpins() : OnRewardedAdNotAvailable());
}

// The prize is drawn before the ad, so that the next start can give it if the game is ended meanwhile.
Task<> SpinWheelConfig::OpenRewardedSpins() {
    const FirebaseData::Slots prize = SelectedSlots = SpinWheel::Draw();
    const W2ERecoveryRewardItem owed{
        .Type = W2ERecoveryRewardType::Spin,
        .Amount = prize.Amount,
        .SlotIndex = SpinSlotData.IndexWhere([this](const auto& slot) { return IsSelectedSlotFound(slot); }),
        .SlotId = NameOf(prize.ID)};
    const RewardedAd::Offer offer{
        .Placement = AdPlacement::OnFreeSpinWithAds, .Reward = owed, .Tag = "OpenRewardedSpins", .OnEarned = [prize] {
            SpinWheel::KeepPending(prize);
        }};
    if (co_await RewardedAd::Watch(offer)) SpinWheel::Instance->StartSpinWheelWithResult(prize);
}

Task<> SpinWheelConfig::OnRewardedAdNotAvailable() {
    co_await OnSpinClosed(false, false);
    Notices::ShowNoAds([wheel = Ref(*this)] { wheel->OnSpinButtonClick(false); });
}

void SpinWheelConfig::OnPremiumSpinClick() {
    if (ProcessConfig::IsBusy() || !IsIdle()) return;
    if (!StoreConfig::IsInitialized()) {
        DashboardUI::Instance->OverlayHUD->SetOrder(Constants::SortingOrder::NoInternetSortingOrder);
        StoreUI::Instance->InitializeStore([wheel = Ref(*this)] {
            StoreUI::Instance->ShowProcessingView(false);
            if (wheel) wheel->OnPremiumSpinClick();
        });
        return;
    }
    ProcessConfig::Instance->IsPurchaseLoading = true;
    AudioManager::Instance->OnButtonClick();
    StoreUI::Instance->ShowProcessingView(true);
    StoreConfig::LogPurchaseInit(Constants::Store::Products::PremiumSpinWheelID);
    StoreConfig::Instance->BuyProductID(Constants::Store::Products::PremiumSpinWheelID);
}

void SpinWheelConfig::LogSpinButtonClick(std::string spinType) {
    AnalyticsSDK::LogActivityEvent(Events::UI_ACTION, {.kingdom = SpinWheelUI::ScreenName(), .phylum = spinType});
}

// ---- The pointer ----

// It swings more lazily as the wheel comes to rest.
static float SwingSeconds() { return std::clamp(SpinWheel::Instance->SpinPointerSpeed * 0.4f, 0.05f, 0.4f); }

void SpinWheelConfig::OnClickRotatePointer() {
    AudioManager::Instance->Play_SpinWheelClip();
    if (!IsSpinOn || !IsSpinning) return;
    const Ref<SceneObject> pointer = SpinWheelUI::Instance->Popup->Pointer;
    Stop(pointer);
    RotateTo(pointer, 60, SwingSeconds()).Then([pointer] { RotateTo(pointer, 0, SwingSeconds()); });
}

// Feels the pegs between the slots go by.
class PointerScript : public Component {
    void OnContact(const Contact& contact) override {
        if (contact.other.Tag() == "SpinWheelDiamond") SpinWheelConfig::Instance->OnClickRotatePointer();
    }
};
COMPONENT(PointerScript);
