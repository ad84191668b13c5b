#pragma once

#include <string>

#include "engine/scene/Component.h"

class AvatarWindow;
class Button;
class LeaderboardChangeName;
class PlayerLook;
class Text;
class Tooltip;
struct PlayerCard;

// A player's card with eight statistics. The first time that players see their own, it asks for a name and then for an avatar.
class ProfileStatsPopupContent : public Component {
public:
    void OpenProfileStatsPopup(bool isFromDashboard);
    void OpenOtherUserProfileStatsPopup(const PlayerCard& player);
    void OnEditButtonClick();
    void OnCloseButtonClick();

    void OnAvatarChangePopupUseClick();
    void OnAvatarChangePopupGreyUseClick();
    void OnFBLoginButtonClick();

private:
    void Open(bool isCurrentUser, const PlayerCard& player);
    void RenderProfileStatsPopup(bool isCurrentUser, const PlayerCard& player);

    // ---- The first visit ----
    void OpenEditNamePopup();
    void EditNamePopupContinueAction(const std::string& userName);
    void OpenAvatarChangePopup();
    void SetupAvatarWindow();
    void SetUseButtonVisibility(bool isVisible);
    void AvatarChangePopupClose();

    Ref<PlayerLook> look_ = InScene("Player");
    Ref<SceneObject> EditButton = InScene("EditButton");
    Ref<Text> ProfileStatsLevels = InScene("Levels/Value"), ProfileStatsJoinDate = InScene("JoinDate/Value"),
              ProfileStatsFirstTryWins = InScene("FirstTryWins/Value"), ProfileStatsWeeklyWins = InScene("WeeklyWins/Value"),
              ProfileStatsDailyStreak = InScene("DailyStreak/Value"),
              ProfileStatsAreasCompleted = InScene("AreasCompleted/Value"), ProfileStatsTotalWins = InScene("TotalWins/Value"),
              ProfileStatsLeaderBoardPodiumFinishes = InScene("PodiumFinishes/Value");

    Ref<LeaderboardChangeName> EditNamePopupForFTUI = InScene("EnterUserName");
    Ref<SceneObject> AvatarChangePopupForFTUI = InScene("ChooseAvatar"), AvatarChangePopupForFTUIFConnect = InScene("ConnectBtn"),
                     AvatarChangePopupForFTUIGreenUse = InScene("UseBtn"),
                     AvatarChangePopupForFTUIGreyUse = InScene("GreyUseBtn");
    Ref<Tooltip> AvatarChangePopupForFTUIToast = InScene("ChooseFirstTip");
    Ref<AvatarWindow> avatarWindow = InScene("AvatarWindow");
    std::string SelectedAvatarId;
};
