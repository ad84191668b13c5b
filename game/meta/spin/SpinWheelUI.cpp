#include "game/meta/spin/SpinWheelUI.h"

#include <fmt/format.h>

#include "engine/content/Templates.h"
#include "engine/motion/Body.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/Choice.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/dashboard/DashboardSceneReferences.h"
#include "game/device/AudioManager.h"
#include "game/foundation/Extensions.h"
#include "game/foundation/Money.h"
#include "game/foundation/ScreenDetails.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/localization/LocalizationData.h"
#include "game/meta/spin/SpinWheelConfig.h"
#include "game/meta/spin/SpinWheelTimeHandle.h"
#include "game/playerdata/FirebaseData.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/remoteconfig/CoinStore.h"
#include "game/rewards/RewardKind.h"
#include "game/screens/Popups.h"
#include "game/screens/ZovoraziPopup.h"
#include "game/store/StoreConfig.h"
#include "game/widgets/HomeIcon.h"

COMPONENT(SpinWheelUI);
COMPONENT(SpinWheelPopupMapper);

using LocalizationData::GetLocalizedString;
namespace Words = Constants::AnalyticsConstants;

static constexpr Vector2 KingAway{-1566, -511}, KingOnStage{-601.2f, -511}, WatchAway{687, 340}, WatchDown{687, -326};

static SpinIndex Kind() { return ServerDataConfig::SpinIndexElement(); }

std::string SpinWheelUI::ScreenName() {
    return Kind() == SpinIndex::Free          ? Words::ScreenName::SPIN
           : Kind() == SpinIndex::FreeWithAds ? Words::ScreenName::AD_SPIN
                                              : Words::ScreenName::PREMIUM_SPIN;
}

// ---- The icon ----

void SpinWheelUI::OnStart() {
    SpinBtn->Object().SetActive(SpinWheelConfig::IsSpinUnlocked());
    RefreshIcon();
    SpinWheelTimeHandle::OnTimeUpdate.Add(this, &SpinWheelUI::OnTimeUpdate);
}

void SpinWheelUI::OnTimeUpdate(std::string countdown) {
    RefreshIcon();
    if (Popup) Popup->SpinWatchTimeText->SetText(std::move(countdown));
}

void SpinWheelUI::RefreshIcon() {
    SpinBtn->SetLabel(GetLocalizedString(Kind() == SpinIndex::Premium ? Localize::PREMIUM_TEXT : Localize::FREE_TEXT));
    SpinBtn->SetBadge(Kind() == SpinIndex::Free);
    AdIconInSpinButton->SetActive(Kind() == SpinIndex::FreeWithAds);
}

// ---- Loading ----

Ref<SceneObject> SpinWheelUI::GetOrCreateSpinWheelPopup() try {
    if (!Popup) {
        const std::string path = "Popups/SpinWheel/SpinWheelPopup";
        const Ref<DashboardSceneReferences>& home = DashboardSceneReferences::Instance;
        const Ref<SceneObject> made =
            Templates::Make(path, home && home->PopupDataParent ? home->PopupDataParent : Ref(Object()));
        if (!made) throw std::runtime_error("Template not found at " + path);
        Popup = made->Get<SpinWheelPopupMapper>();
        Popup->SpinWheel->SetActive(false);
        Popup->InfoScreen->Get<ZovoraziPopup>()->CustomOverlay = Popup->OddsOverlay;
    }
    ShowLazyPopup();
    return Popup;
} catch (...) {
    AnalyticsSDK::LogException("SpinWheelUI.GetOrCreateSpinWheelPopup");
    return nullptr;
}

void SpinWheelUI::DestroySpinWheelPopup() {
    if (Popup) SceneObject::Destroy(Popup->Object());
}

void SpinWheelUI::HideLazyPopup() {
    if (Popup) Popup->Get<FadeGroup>()->SetAlpha(0);
}

void SpinWheelUI::ShowLazyPopup() {
    if (Popup) Popup->Get<FadeGroup>()->SetAlpha(1);
}

// ---- Opening and closing ----

void SpinWheelUI::LogViewed(bool isAutoOpen) const {
    Popup->SpinWheel->Get<ScreenDetails>()->SetScreenName(ScreenName());
    const char* how = isAutoOpen ? Words::AUTO : Words::MANUAL;
    if (Kind() == SpinIndex::Premium) return AnalyticsSDK::LogUIViewedEvent(*Popup->SpinWheel, {.analyticsClass = how});
    AnalyticsSDK::LogUIViewedEvent(
        *Popup->SpinWheel,
        {.analyticsClass = how, .value = Kind() == SpinIndex::Free, .value2 = SpinWheelTimeHandle::SecondsLeft()});
}

void SpinWheelUI::OpenSpin(bool isAutoOpen) {
    SpinWheelPopupMapper& popup = *Popup;
    LogViewed(isAutoOpen);
    SpinBtn->Get<Button>()->SetInteractable(false);
    AudioManager::Instance->OnButtonClick();
    AudioManager::Instance->OnPopupOpenSound(0.15f);
    if (const Ref<Button> backdrop = Extends::GetBackgroundButton()) backdrop->Tap.Clear();

    StopAllBelow(*popup.SpinWheel);
    popup.Lights->SetActive(true);
    popup.Glow->SetActive(false);
    popup.SpinWheelCircle->SetAngles({});
    popup.Pointer->SetAngles({});
    Extends::OpenPopup(popup.SpinWheel, [body = popup.PointerBody] { body->SetEnabled(true); });
    MoveTo(popup.SpinKingCharacter, KingOnStage, 0.3).From(Vector3(KingAway));
    FadeTo(popup.SpinPopupHeader, 1, 0.35).From(0);

    popup.SpinWatch->SetActive(Kind() != SpinIndex::Free);
    popup.SpinWatchTimeText->SetText(SpinWheelTimeHandle::Countdown());
    MoveTo(popup.SpinWatch, WatchDown, 1, Ease::OutBounce).From(Vector3(WatchAway));
}

Running SpinWheelUI::CloseSpin(std::function<void()> onComplete) {
    SpinWheelPopupMapper& popup = *Popup;
    popup.PointerBody->SetEnabled(false);
    Stop(popup.SpinWatch);
    MoveTo(popup.SpinWatch, WatchAway, 0.25);
    MoveTo(popup.SpinKingCharacter, KingAway, 0.3);
    FadeTo(popup.SpinPopupHeader, 0, 0.2);
    SpinBtn->Get<Button>()->SetInteractable(true);
    return Extends::ClosePopup(popup.SpinWheel, std::move(onComplete));
}

// ---- What it shows ----

static bool IsCoins(const FirebaseData::Slots& slot) { return slot.ID == FirebaseData::SpecialPowers::Coins; }

void SpinWheelUI::ShowSpin(const List<FirebaseData::Slots>& slots) {
    SetSlot(slots);
    SetSpinCollectButton(Kind());
}

// The picture has so many fields: those without a prize stay empty.
void SpinWheelUI::SetSlot(const List<FirebaseData::Slots>& slots) {
    for (int i = 0; i < Popup->SlotIcon.Count(); i++) {
        Popup->SlotIcon[i]->Object().Parent()->SetActive(slots.Has(i));
        if (!slots.Has(i)) continue;
        Popup->SlotIcon[i]->SetSprite(RewardKind::Of(slots[i].ID).Icon);
        Popup->SlotText[i]->SetText((IsCoins(slots[i]) ? "" : "x") + Money::ToMoney(slots[i].Amount, true));
    }
}

void SpinWheelUI::SetSpinCollectButton(SpinIndex kind) {
    const bool isPremium = kind == SpinIndex::Premium;
    Popup->SpinCollectBtn->Show(NameOf(kind));
    Popup->Background->Show(isPremium ? "Night" : "Day");
    Popup->SpinHeaderText->SetText(GetLocalizedString(isPremium ? Localize::PREMIUM_SPIN : Localize::FREE_SPIN));
    RefreshIcon();
    if (!isPremium) return;
    const auto& product = FirebaseData::SpinStoreData();
    Popup->PremiumPriceText->SetText(
        Extensions::ApplyCurrencyFont(StoreConfig::GetLocalizePrice(product.ProductIndex, product.ProductPrice),
                                      R"(<font="TiltWarp-Regular SDF" material="TiltWarp-Regular GREEN">)", "</font>"));
}

void SpinWheelUI::SetInfoData(const List<FirebaseData::Slots>& slots) {
    for (int i = 0; i < Popup->SlotName.Count(); i++) {
        Popup->SlotName[i]->Object().Parent()->SetActive(slots.Has(i));
        if (!slots.Has(i)) continue;
        const FirebaseData::Slots& slot = slots[i];
        Popup->OddsIcon[i]->SetSprite(RewardKind::Of(slot.ID).Icon);
        Popup->SlotName[i]->SetText(fmt::format("{}{} {}", IsCoins(slot) ? "" : "x", slot.Amount,
                                                LocalizationData::GetSpinOddsPossibilitiRewardName(slot.IndexName)));
        Popup->SlotChanceText[i]->SetText(Extensions::InPercent(fmt::to_string(slot.Chances)));
    }
}
