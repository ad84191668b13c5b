#pragma once

#include <string>

#include "engine/data/List.h"
#include "engine/scene/Component.h"

class Animator;
class Canvas;
class Image;
class PlayerLook;
class PrizeTooltip;
class ProgressBar;
class ScrollView;
class StampPackCategory;
class StampPacksPagedViewV2;
class Text;

// The post office: the collection's main screen, with a cover for each pack on its shelves. It is made when it opens and
// destroyed when it closes; meanwhile the store offers only envelopes.
class StampCollectionLobby : public Component {
public:
    void Refresh();
    void OnHTPClosed() { SetupFtue(Guide::AtPacks); }

    void CloseStampCollectionLobbyPopup();
    void CloseStampPackDetailsPopup();
    void CloseStampPacksPagedViewPopup();  // on the way to the store

    void OnCloseButtonClick();
    void OnRedeemStarsButtonClick();
    void OnGrandPrizeButtonClick();
    void OnGrandPrizeChestButtonClick();
    void OnInfoButtonClick();

private:
    enum class Guide { AtInfoButton, AtPacks };

    void OnCreate() override;
    void OnEnable() override { Refresh(); }
    void OnDisable() override;

    void TimerHandler(bool isRunning, const std::string& text);
    void SetupTheme();
    void SetGrandPrizeImage();
    void SetPackCompletionProgressBar();
    void SetupPacks();
    void OpenPack(int packOrder);
    void UpdateJewelNotifs();
    void SetupFtue(Guide stage);
    void CloseFtue(Guide stage);
    void PointAt(Guide stage, bool isShown);
    bool TakesTap();

    Ref<Image> motdImage = InScene("Garland"), motdBGImage = InScene("View"), themeBgImage = InScene("Wall");
    Ref<Image> themePatternImage = InScene("Wallpaper"), titleHeaderBG = InScene("Header/Cloth");
    Ref<Image> redeemStarHUDImage = InScene("RedeemBtn/Face"), redeemStarChestImage = InScene("RedeemBtn/Chest");
    Ref<Image> grandPrizeBGImage = InScene("GrandPrizeBtn/Stand"), grandPriceImage = InScene("GrandPrizeBtn/Prize");
    Ref<Image> timerBgImage = InScene("Timer"), progressBarBgImage = InScene("Progress");
    Ref<Image> closeButtonImage = InScene("CloseBtn/Face"), infoButtonImage = InScene("InfoBtn/Face");
    Ref<Text> collectionTitleText = InScene("Header/Title"), timerText = InScene("Timer/Time");
    Ref<PlayerLook> collector_ = InScene("Collector");
    Ref<Animator> timerClockAnimator = InScene("Timer");

    Ref<ProgressBar> packCompletionProgressBar = InScene("Progress");
    Ref<Text> countText = InScene("Progress/Label");
    Ref<Image> grandPrizeChestImage = InScene("GrandChestBtn/Face");
    Setting<std::string> collectionRewardChest{"collectionRewardChest"}, grandCollectionRewardChest{"grandCollectionRewardChest"};
    Ref<PrizeTooltip> tooltip_ = InScene("GrandTooltip");
    Ref<SceneObject> redeemStarsNotif = InScene("RedeemBtn/Notice");

    Ref<ScrollView> scrollRect = InScene("Shelves");
    Ref<SceneObject> stampPacksParent = InScene("Covers");
    List<Ref<StampPackCategory>> stampPacks;

    Ref<SceneObject> redeemStarsPopup = InScene("RedeemStars"), stampRewardPreview = InScene("RewardPreview");
    Ref<StampPacksPagedViewV2> stampPacksPagedView = InScene("Album");

    Ref<SceneObject> guideShade_ = InScene("GuideShade"), htpFtueHand = InScene("InfoHand"),
                     stampCategoryFtueHand = InScene("PackHand");
    Ref<Canvas> htpIconCanvas = InScene("InfoBtn"), stampCategoryFtueCanvas = InScene("Covers");
    bool isThemeSetup = false;
};
