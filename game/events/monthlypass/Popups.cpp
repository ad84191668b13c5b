#include "game/events/monthlypass/Popups.h"

#include <fmt/format.h>

#include "engine/content/Templates.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Text.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/device/AudioManager.h"
#include "game/device/HapticManager.h"
#include "game/events/monthlypass/MonthlyPassEvent.h"
#include "game/events/monthlypass/MonthlyPassOffer.h"
#include "game/events/monthlypass/MonthlyPassRules.h"
#include "game/events/monthlypass/MonthlyPassThemeManager.h"
#include "game/events/monthlypass/MonthlyPassThemeSO.h"
#include "game/events/monthlypass/MonthlyPassThemeUIManager.h"
#include "game/foundation/constants/Resources.h"
#include "game/localization/LocalizationData.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/rewards/RewardCell.h"
#include "game/screens/Closing.h"
#include "game/screens/InputLock.h"
#include "game/screens/Popups.h"
#include "game/social/look/EventDelegatesManager.h"
#include "game/widgets/ProgressBars.h"

using LocalizationData::GetLocalizedString;
using Controller = MonthlyPassEventController;
using Themes = MonthlyPassThemeManager;

COMPONENT(MonthlyPassPopupMapperBase, OnAnswer);
COMPONENT(MonthlyPassEventPopupMapper);
COMPONENT(MonthlyPassFTUIMapper, OnWelcomeOverlay, OnWelcomeHighlight, OnVIPOverlay, OnVIPHighlight);
COMPONENT(MonthlyPassStartPopupMapper);
COMPONENT(MonthlyPassHTPPopupMapper);
COMPONENT(MonthlyPassVIPPopupMapper);
COMPONENT(MonthlyPassBonusBankPopupMapper);
COMPONENT(MonthlyPassXLPopup, OnClose);
COMPONENT(XlVipPassProfileRewardPopup);
COMPONENT(VipPassProfileRewardPopup, OnContinue);
COMPONENT(MonthlyPassPurchasedVIPMapper);
COMPONENT(MonthlyPassEndPopupMapper);
COMPONENT(MonthlyPassVaultPopupMapper);
COMPONENT(MonthlyPassUnclaimedPopupMapper);

static std::string Filled(Localize text, const std::string& words) {
    return fmt::format(fmt::runtime(GetLocalizedString(text)), words);
}
static std::string PassName() { return Themes::CurrentThemeSO()->HeaderTitle.GetLocalizedString(); }
static bool IsXLRunning() { return Controller::Instance && Controller::Instance->IsXLVersionRunning(); }

// ---- Any of them ----

void MonthlyPassPopupMapperBase::ApplyTheme() {
    MonthlyPassThemeUIManager::ApplyTheme(Object(), *Themes::CurrentThemeSO(), IsXLRunning());
}

bool MonthlyPassPopupMapperBase::IsOpen() const { return Object().IsActive() && !isClosing_; }

Running MonthlyPassPopupMapperBase::Open(std::function<void()> onOpened) {
    isClosing_ = false;
    return Extends::OpenPopup(Object(), std::move(onOpened));
}

Running MonthlyPassPopupMapperBase::Close(std::function<void()> onClosed) {
    if (!IsOpen()) return {};
    isClosing_ = true;
    return Extends::ClosePopup(Object(), std::move(onClosed));
}

Task<> MonthlyPassPopupMapperBase::Answer() {
    const TapWanted asking;
    isAsking_ = true;
    co_await Until([this] { return !isAsking_; });
}

void MonthlyPassPopupMapperBase::OnAnswer() {
    if (std::exchange(isAsking_, false)) Closing::Click();
}

// ---- The first time ----

static void Leave(SceneObject& slide) {
    Closing::Click();
    slide.SetActive(false);
}

void MonthlyPassFTUIMapper::OnWelcomeOverlay() {
    Leave(*WelcomeSlide);
    Controller::Instance->ShowVIPPassAccessMonthlyPassRewardFTUISlide();
}

void MonthlyPassFTUIMapper::OnWelcomeHighlight() {
    WelcomeSlide->SetActive(false);
    Controller::Instance->OnHowToPlayButtonClicked();
}

void MonthlyPassFTUIMapper::OnVIPOverlay() {
    Leave(*VIPSlide);
    ServerDataConfig::Player().hasSeenMonthlyPassFTUI = true;
}

void MonthlyPassFTUIMapper::OnVIPHighlight() {
    OnVIPOverlay();
    Controller::Instance->OnMonthlyPassVIPPopupOpen();
}

void MonthlyPassHTPPopupMapper::ApplyTheme() {
    MonthlyPassPopupMapperBase::ApplyTheme();
    ChestText->SetText(Filled(Localize::POPUP_UNLOCK_REWARDS, IsXLRunning() ? "<size=50><color=#FFCB00>XL</color></size> " : ""));
}

// ---- Offers ----

void MonthlyPassVIPPopupMapper::ApplyTheme() { MonthlyPassOffer::Show(Object(), IsXL); }

void MonthlyPassBonusBankPopupMapper::ApplyTheme() {
    using enum MonthlyPassTheme;
    MonthlyPassPopupMapperBase::ApplyTheme();
    const MonthlyPassTheme theme = Themes::Instance->GetCurrentTheme();
    descriptionText->SetStyle(theme == WinterBall || theme == MasqueradeBall || theme == XLEvent ? "light berry" : "light");
}

std::optional<Vector2> MonthlyPassBonusBankPopupMapper::GetPointerPositionForBonusBankPopup(float percent) {
    static const std::map<int, Vector2> progressPointerPositons{{10, {-200, -5}}, {20, {-156, 24}}, {30, {-105, 60}},
                                                                {40, {-56, 88}},  {50, {0, 97}},    {60, {58, 89}},
                                                                {70, {112, 70}},  {80, {155, 44}},  {90, {196, 4}}};
    const auto found = progressPointerPositons.find(static_cast<int>(percent) / 10 * 10);
    return found == progressPointerPositons.end() ? std::nullopt : std::optional(found->second);
}

void MonthlyPassBonusBankPopupMapper::ShowVipRewardsInMonthlyPass(const MonthlyPassEvent& pass) {
    constexpr float cellSize = 114;
    List<Reward> envelopes, others;
    for (const Milestone& reward : MonthlyPassRules::GetAllVipRewards(pass))
        (reward.IsRewardTypeEnvelope() ? envelopes : others).AddAll(Reward::AllOf(reward));
    RewardCell::Fill(RewardsPanel, others, RewardCell::Label::OneUnit, cellSize);
    RewardCell::Fill(EnvelopeRewardsPanel, envelopes, RewardCell::Label::OneUnit, cellSize);
    EnvelopeRewardsPanel->SetActive(!envelopes.empty());

    const int coins = pass.MonthlyPassProgress()->TotalCoinsCollectedInBonusBank;
    const auto percent = static_cast<float>(100.0 * coins / std::max(1, pass.BonusBankMaxLimit()));
    MaxLimitText->SetText(std::to_string(pass.BonusBankMaxLimit()));
    AmountText->SetText(std::to_string(coins));
    ProgressBar->UpdateProgress(percent);
    const std::optional<Vector2> place = GetPointerPositionForBonusBankPopup(percent);
    Pointer->SetActive(place.has_value());
    if (place) Pointer->SetPosition(Vector3(*place));
    PriceTagText->SetText(MonthlyPassOffer::Price(false));
}

void MonthlyPassXLPopup::ApplyTheme() {
    MonthlyPassThemeUIManager::ApplyOfferTheme(Object(), true);
    replayBallText->SetText(Filled(Localize::MONTHLYPASS_XL_HTP_TEXT2, PassName()));
    if (const std::string price = MonthlyPassOffer::Price(true); !price.empty()) priceTagText->SetText(price);
}

void MonthlyPassXLPopup::OnClose() {
    Closing::Click();
    Closing::CloseSound(0);
    Close();
}

// ---- After a purchase ----

void XlVipPassProfileRewardPopup::Init(bool isXLVersion) {
    isXL_ = isXLVersion;
    ApplyTheme();
    frameObjectToAnimate->SetActive(true);
    AudioManager::Instance->PlayRewardScreenOpenSound();
    Open();
}

void XlVipPassProfileRewardPopup::ApplyTheme() {
    MonthlyPassThemeUIManager::ApplyOfferTheme(Object(), isXL_);
    text1->SetText(GetLocalizedString(isXL_ ? Localize::POPUP_YOU_HAVE_ACTIVATED_THE_XL_VIP_PASS
                                            : Localize::POPUP_YOU_HAVE_ACTIVATED_THE_VIP_PASS));
    text2->SetText(isXL_ ? Filled(Localize::MONTHLYPASS_GET_EXCLUSIVE_REWARDS, Themes::GetCurrentPassName())
                         : GetLocalizedString(Localize::POPUP_YOUR_PROFILE_PICTURE_FRAME_AND_USERNAME_ARE_GOLDEN));
}

Task<> XlVipPassProfileRewardPopup::FlyFrameTo(Ref<SceneObject> dashboardFrameParent, Ref<SceneObject> sky) {
    constexpr float sizeAtHome = 0.64f;
    const Ref<SceneObject> flying = Templates::Make("MonthlyPass/FlyingFrame", sky);
    MonthlyPassThemeUIManager::ApplyOfferTheme(*flying, isXL_);
    flying->SetWorldPosition(frameObjectToAnimate->WorldPosition());
    flying->SetScale(frameObjectToAnimate->WorldScale());
    frameObjectToAnimate->SetActive(false);
    ScaleTo(flying, sizeAtHome, 0.3, Ease::InQuad);
    co_await MoveTo(flying, InWorld(dashboardFrameParent->WorldPosition()), 0.3, Ease::InBack);

    flying->Find("Portrait")->SetActive(false);
    flying->Find("Arrival")->SetActive(true);
    HapticManager::TriggerHaptic(HapticManager::HapticType::Light);
    AudioManager::Instance->Play_ScoreItemSetUpClip();
    EventDelegatesManager::PublishProfileUpdate();
    co_await ScaleTo(dashboardFrameParent, 0.9f, 0.1);
    co_await ScaleTo(dashboardFrameParent, 1, 0.1);
    ScaleTo(flying, sizeAtHome, 1).Then([flying] { SceneObject::Destroy(flying); });  // when the sparks are gone
}

void VipPassProfileRewardPopup::Init() {
    MonthlyPassThemeUIManager::ApplyOfferTheme(Object(), false);
    Open();
}

void VipPassProfileRewardPopup::OnContinue() {
    if (!IsOpen()) return;
    Look look = Look::Own();
    look.FrameID = Constants::Resources::Images::Social::VIP_FRAME_1;
    EventDelegatesManager::OnProfileUpdate(look);
    Close([home = Controller::Instance] {
        if (home) home->Run(home->ShowProfileRewardPopup());
    });
}

// ---- Paying out ----

void MonthlyPassUnclaimedPopupMapper::ApplyTheme() {
    rewardsHeaderTitle->SetText(
        Filled(IsXL ? Localize::XL_GRANDBALL_UNCLAIMED_REWARDS : Localize::GRANDBALL_UNCLAIMED_REWARDS, PassName()));
}
