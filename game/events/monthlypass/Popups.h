#pragma once

#include "game/events/monthlypass/MonthlyPassEventController.h"
#include "game/screens/OverlayPopupMapper.h"

class Image;
class MonthlyPassTrack;
class StaticProgressBarUpdater;
class Text;
struct MonthlyPassEvent;

// What all popups of the pass have. Their buttons call the controller, or OnAnswer where a routine waits for the player.
class MonthlyPassPopupMapperBase : public OverlayPopupMapper {
public:
    Ref<Text> TimerText = Maybe("Timer/Time");

    virtual void ApplyTheme();
    bool IsOpen() const;
    Running Open(std::function<void()> onOpened = nullptr);
    Running Close(std::function<void()> onClosed = nullptr);  // wherever it lies in the stack; it may be closed already

    Task<> Answer();
    void OnAnswer();

private:
    bool isAsking_ = false, isClosing_ = false;
};

// ---- The pass ----

struct MonthlyPassEventPopupMapper : MonthlyPassPopupMapperBase {
    static constexpr auto Path = "Popups/MonthlyPass/EventPopup";

    Ref<MonthlyPassTrack> Track = InScene("Panel");
    Ref<SceneObject> Slides = InScene("Slides");
};

// Two slides over the pass, for who sees it for the first time. Each lets one button shine through.
struct MonthlyPassFTUIMapper : MonthlyPassPopupMapperBase {
    static constexpr auto Path = "Popups/MonthlyPass/FTUISlides";

    Ref<SceneObject> WelcomeSlide = InScene("WelcomeSlide"), VIPSlide = InScene("VIPSlide");

    void OnWelcomeOverlay();
    void OnWelcomeHighlight();
    void OnVIPOverlay();
    void OnVIPHighlight();
};

struct MonthlyPassStartPopupMapper : MonthlyPassPopupMapperBase {
    static constexpr auto Path = "Popups/MonthlyPass/EventStartPopup", Context = "EventStartPopup";
};

struct MonthlyPassHTPPopupMapper : MonthlyPassPopupMapperBase {
    static constexpr auto Path = "Popups/MonthlyPass/HowToPlayPopup", Context = "HtpPopup";

    Ref<Text> ChestText = InScene("Rewards/Words");
    void ApplyTheme() override;
};

// ---- Offers ----

struct MonthlyPassVIPPopupMapper : MonthlyPassPopupMapperBase {
    static constexpr auto Path = "Popups/MonthlyPass/EventVIPPopup", Context = "VipPopup";

    bool IsXL = false;  // what it offers stays the same while it is open
    void ApplyTheme() override;
};

// What the bank holds, and all that the VIP row gives
struct MonthlyPassBonusBankPopupMapper : MonthlyPassPopupMapperBase {
    static constexpr auto Path = "Popups/MonthlyPass/BonusBankPopup", Context = "BonusBankPopup";

    void ApplyTheme() override;
    void ShowVipRewardsInMonthlyPass(const MonthlyPassEvent& pass);
    static std::optional<Vector2> GetPointerPositionForBonusBankPopup(float percent);

    Ref<SceneObject> RewardsPanel = InScene("RewardsPanel"), EnvelopeRewardsPanel = InScene("EnvelopeRewardsPanel");
    Ref<Text> MaxLimitText = InScene("MaxLimitText"), AmountText = InScene("AmountText");
    Ref<Text> PriceTagText = InScene("PurchaseButton/Label"), descriptionText = InScene("Description");
    Ref<StaticProgressBarUpdater> ProgressBar = InScene("Gauge");
    Ref<SceneObject> Pointer = InScene("Pointer");
};

struct MonthlyPassXLPopup : MonthlyPassPopupMapperBase {
    static constexpr auto Path = "Popups/MonthlyPass/XLStartPopup";

    void ApplyTheme() override;
    void OnClose();

    Ref<Text> replayBallText = InScene("Replay/Words"), priceTagText = InScene("PurchaseButton/Label");
};

// ---- After a purchase ----

struct XlVipPassProfileRewardPopup : MonthlyPassPopupMapperBase {
    static constexpr auto Path = "Popups/MonthlyPass/ProfileRewardPopup";

    void Init(bool isXLVersion);  // and opens it
    void ApplyTheme() override;
    Task<> FlyFrameTo(Ref<SceneObject> dashboardFrameParent, Ref<SceneObject> sky);

    Ref<Text> text1 = InScene("Text1"), text2 = InScene("Text2");
    Ref<SceneObject> frameObjectToAnimate = InScene("Portrait");

private:
    bool isXL_ = false;
};

// The plain form of that popup, which only announces the look and leaves the rest to the other
struct VipPassProfileRewardPopup : MonthlyPassPopupMapperBase {
    void Init();  // and opens it
    void OnContinue();
};

struct MonthlyPassPurchasedVIPMapper : MonthlyPassPopupMapperBase {};

// ---- Paying out ----

struct MonthlyPassEndPopupMapper : MonthlyPassPopupMapperBase {
    static constexpr auto Path = "Popups/MonthlyPass/EventEndPopup";
};

struct MonthlyPassVaultPopupMapper : MonthlyPassPopupMapperBase {
    static constexpr auto Path = "Popups/MonthlyPass/EventBonusBankVaultPopup", Context = "VaultPopup";

    Ref<Text> CoinsText = InScene("CoinsText");
};

struct MonthlyPassUnclaimedPopupMapper : MonthlyPassPopupMapperBase {
    static constexpr auto Path = "Popups/MonthlyPass/EventUnclaimedRewardsPopup";

    bool IsXL = false;  // of the track that they are from
    void ApplyTheme() override;

    Ref<Text> rewardsHeaderTitle = InScene("Ribbon/Title");
    Ref<SceneObject> Panels = InScene("Panels");
    Ref<SceneObject> EnvelopePanel = InScene("EnvelopePanel"), ItemPanel = InScene("ItemPanel"),
                     TimedPanel = InScene("TimedPanel");
};

// ---- How the controller gets them ----

template <class Mapper>
Ref<Mapper> MonthlyPassEventController::Loaded() const {
    const auto found = popups_.find(Mapper::Path);
    return found != popups_.end() && found->second ? found->second->template Get<Mapper>() : nullptr;
}

template <class Mapper>
Ref<Mapper> MonthlyPassEventController::InstantiateLazyPopup() {
    if (!Loaded<Mapper>()) Instantiate(Mapper::Path);
    return Loaded<Mapper>();
}

template <class Mapper>
Task<Ref<Mapper>> MonthlyPassEventController::LoadLazyPopup() {
    if (!Loaded<Mapper>()) co_await Load(Mapper::Path, Mapper::Context);
    co_return Loaded<Mapper>();
}
