#pragma once

#include "engine/data/TimeSpan.h"
#include "game/screens/PopupLazyLoader.h"

class Button;
class Countdown;
class HomeIcon;
class RewardCell;
class Text;

// On the popup of an offer. One that has no countdown, discount or list of rewards leaves those out.
struct OfferPopupMapper : PopupMapper {
    Ref<Button> PurchaseButton = InScene("PurchaseButton");
    Ref<Text> ActualPriceText = InScene("PurchaseButton/Label"), DiscountedPriceText = Maybe("OldPriceText");
    Ref<Text> DiscountText = Maybe("DiscountText"), CoinsRewardText = Maybe("CoinsRewardText");
    Ref<Countdown> PopupTimerText = Maybe("PopupTimer/Time");
    Refs<RewardCell> RewardsDetails = Maybe("RewardsDetails");
};

// One pack that is sold by a popup of its own, and by an icon on the home screen that opens it. The popup is loaded each time it
// opens. What is on offer, and when, is up to the classes that derive from this.
class Offer : public Component {
public:
    void OpenOfferPopup(bool isAutoOpen);  // by the home screen's queue: that counts as a new showing
    void OnOfferIconClicked();
    virtual void BuyPack();
    void CloseOfferPopup();  // if it is open

    virtual std::string GetOfferId() const = 0;

protected:
    struct Kind {
        std::string name;  // with which its reports begin
        const char* popupPath;
        const char* rewardsTag;  // of the report that its pack is missing
    };
    explicit Offer(Kind kind) : kind_(std::move(kind)) {}

    virtual void OnAutoOpen() {}
    virtual void OnPopupViewed(const SceneObject& popup);
    virtual void LogOfferIconClick() {}
    virtual TimeSpan TimeLeft() const { return {}; }

    void ShowIcon(bool isShown);
    void OnBought();
    static bool IsPurchaseUnderWay();
    std::string Tag(const char* step) const { return kind_.name + "." + step; }

private:
    Task<> Open(bool mayRetry);
    void SetUpStoreAndReopen();
    void Fill(const OfferPopupMapper& mapper);

    const Kind kind_;
    Ref<HomeIcon> offerIcon = Maybe("offerIcon");
    Ref<SceneObject> offerPopup;
    std::string shownId_;  // the popup's pack, which it sells at the price that it shows though the offer has just ended
    Running opening_;
};
