#pragma once

#include <functional>
#include <string>

#include "engine/scene/Component.h"
#include "game/social/leaderboard/GlobalLeaderboardUser.h"

class Image;
class LeaderboardRow;
class Picture;
class Text;

// One player of the global leaderboard: their level, and their wins of the week or their shields. Two tooltips explain the count
// and lead to the player's card.
class GlobalLeaderboardUserRow : public Component {
public:
    using OnInteract = std::function<void(Ref<GlobalLeaderboardUserRow>)>;  // the row whose tooltip is open now, or none

    // Replaces all that the row showed.
    void Initialize(Shared<GlobalLeaderboardUser> entry, int rank, bool isCurrentUser, bool isEligibleForMedal,
                    std::function<void()> onProfileClick, OnInteract onInteract, bool allowDownload);
    void UpdateRank(int rank, bool isEligibleForMedal);
    void UpdateCurrentUserName(const std::string& name);
    void ShowPhoto(const Shared<Picture>& photo);
    void EnableRow();
    void DisableRow();
    void HideTooltip();

    void OnProfileButton();
    void OnViewProfileButton();
    void OnWeeklyWinsButton();

private:
    Look ShownLook() const;
    void ShowWinsOrShields();
    bool WantsPhotoOf(const std::string& userId) const;
    void RequestPhoto(bool allowDownload);
    float HeightAboveTheList() const;
    void ToggleTooltip(SceneObject& tooltip);

    Ref<LeaderboardRow> row_ = InScene("Row");
    Ref<Text> LevelCount = InScene("LevelCount"), WeeklyWinsCountText = InScene("WeeklyWinsCount");
    Ref<SceneObject> trophyImage = InScene("Trophy"), shieldImage = InScene("Shield");
    Ref<SceneObject> tooltips_ = InScene("Tooltips");
    Ref<SceneObject> viewProfileTooltip = InScene("ViewProfileTooltip"), weeklyWinsTooltip = InScene("WeeklyWinsTooltip");
    Ref<Text> tooltipText = InScene("WeeklyWinsTooltip/Text");

    Shared<GlobalLeaderboardUser> user;
    Shared<Picture> photo_;
    int userRank = 0;
    bool isCurrentUser_ = false;
    std::function<void()> onProfileClick_;
    OnInteract onInteract_;
};
