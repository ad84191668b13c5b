#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/events/stamps/StampCollectionEventController.h"
#include "game/events/stamps/StampCollectionPack.h"
#include "game/events/stamps/StampScreens.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/screens/Closing.h"
#include "game/screens/OverlayPopupMapper.h"
#include "game/social/look/PlayerLook.h"
#include "game/social/look/ProfileHelper.h"

// The two screens that show what the collection's badge would look like on the player.

using StampScreens::Dress, StampScreens::Say;

static const Ref<StampCollectionEventController>& stamps = StampCollectionEventController::Instance;

static void TryOnBadge(PlayerLook& card, Text& level) {
    Look look = Look::Own();
    look.BadgeID = stamps->GetCurrentCollectionBadgeId();
    card.ShowPreview(look);
    level.SetText(std::to_string(ServerDataConfig::CurrentLevelIndex()));
}

// The badge that completing the collection earns.
class StampRewardPreview : public Component {
public:
    void OnClose() {
        Closing::Click();
        StampScreens::Close(Object());
    }

private:
    void OnEnable() override try {
        if (!stamps) return;
        titleText->SetText(Say(Localize::TEXT_TITLE_BADGE, stamps->GetCurrentCollectionBadgeName()));
        descriptionText->SetText(Say(Localize::TEXT_DESCRIPTION_COMPLETE, stamps->GetCurrentCollectionName()));
        badgeImage->SetSprite(ProfileHelper::GetBadgeSprite(stamps->GetCurrentCollectionBadgeId()));
        TryOnBadge(*card_, *levelNumber);
    } catch (...) {
        AnalyticsSDK::LogException("StampRewardPreview.Init");
    }

    Ref<Text> titleText = InScene("Ribbon/Title"), descriptionText = InScene("Description"), levelNumber = InScene("LevelNumber");
    Ref<Image> badgeImage = InScene("BadgeImage");
    Ref<PlayerLook> card_ = InScene("Card");
};
COMPONENT(StampRewardPreview, OnClose);

// How to play, with the season's pictures.
class StampCollectionHTPMapper : public OverlayPopupMapper {
    void OnEnable() override try {
        if (!stamps) return;
        if (const Shared<HtpDetails> pictures = stamps->GetCollection()->HTPDetails) {
            Dress(CollectionBoard, pictures->CollectionBoard);
            if (!pictures->Reward.empty() && !pictures->GrandReward.empty())
                Dress(RewardImage, stamps->IsGrandCollectionRunning() ? pictures->GrandReward : pictures->Reward);
        }
        RewardText->SetText(Say(Localize::TEXT_HTPREWARD_COMPLETE_ALL_THE, stamps->GetCurrentCollectionBadgeName()));
        TryOnBadge(*card_, *LevelNumber);
    } catch (...) {
        AnalyticsSDK::LogException("StampCollectionEventController.ShowHowToPlayPopup");
    }

    Ref<Image> CollectionBoard = InScene("BoardStep/Picture"), RewardImage = InScene("RewardImage");
    Ref<Text> RewardText = InScene("RewardStep/Words"), LevelNumber = InScene("LevelNumber");
    Ref<PlayerLook> card_ = InScene("Card");
};
COMPONENT(StampCollectionHTPMapper);
