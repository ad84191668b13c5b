#pragma once

#include "engine/data/Shared.h"
#include "engine/scene/Component.h"
#include "game/social/board/Competitor.h"

class GroupBoard;
class Image;
class LeaderboardRow;
class Picture;
class Text;

// One competitor on a GroupBoard: rank, look, score, and the gift box that the rank would win. The box shows what is in it, and
// the avatar leads to the player's card. Its template is Social/Board/Row.
class LeaderboardUserRow : public Component {
public:
    // Replaces all that the row showed.
    void Initialize(const Competitor& competitor, int rank);
    void UpdateRank(int rank);
    void UpdateCurrentUserName(const std::string& name);
    void EnableRow();
    void DisableRow();
    Task<> ReachedTop3Anim();

    void OnGiftBoxClick();
    void OnProfileClick();
    void OnViewProfileClick();
    void HideTooltip();

    Competitor user;
    int userRank = 0;

private:
    GroupBoard& Board() const;
    void WithPhoto(bool isUrgent, std::function<void()> then);
    void ShowToolTip();
    void Toggle(SceneObject& tooltip);

    Ref<SceneObject> Body = InScene("Body"), settleParticles = InScene("SettleParticles");
    Ref<LeaderboardRow> row_ = InScene("Row");
    Ref<Text> tropiesCountText = InScene("Score");
    Ref<Image> giftboxImage = InScene("GiftBox");
    Ref<SceneObject> onlineIcon = InScene("Online"), offlineIcon = InScene("Offline");
    Ref<SceneObject> rewardTooltip = InScene("RewardTooltip"), rewardTooltipTransform = InScene("RewardTooltip/Cells");
    Ref<SceneObject> viewProfileTooltip = InScene("ViewProfileTooltip");
    Shared<Picture> photo_;
};
