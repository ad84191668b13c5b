#pragma once

#include "game/events/stamps/lobby/StampPacksPagedData.h"
#include "game/widgets/BasePagedView.h"

class Image;
class MilestoneTooltip;
class StampLayoutPreset;
class StampPackMeter;
class Text;

// One page of the album: a pack with its stamps, its progress and its prize.
class StampPackDetailsView : public Component {
public:
    void Init(const StampPacksPagedData& pack, int totalPackCount, std::function<void()> onClose);
    void CloseTooltip();

    void OnCloseButton();
    void OnRewardButton();

private:
    Ref<Image> bg = InScene("Leaves"), headerBg = InScene("Header/Cloth");
    Ref<Text> titleText = InScene("Header/Title"), pageNumberText = InScene("PageNumber");
    Ref<StampPackMeter> meter_ = InScene("Meter");
    Ref<StampLayoutPreset> stampLayoutPreset = InScene("Layout");
    Ref<SceneObject> rewardButton = InScene("RewardBtn");
    Ref<MilestoneTooltip> tooltip = InScene("PrizeTooltip");
    PackReward prize_;
    std::function<void()> OnClose;
};

// The open album. A page that comes to rest has been seen: its stamps are no longer new.
class StampPacksPagedViewV2 : public BasePagedView<StampPacksPagedData, StampPackDetailsView> {
public:
    std::function<void()> OnClose;

private:
    void SetupPackView(int viewIndex, int dataIndex) override;
    void OnNext() override { CloseTooltip(); }
    void OnPrev() override { CloseTooltip(); }
    void OnPageSwitchComplete() override;

    void CloseTooltip();
    void MarkCurrentPackAsViewed();
};
