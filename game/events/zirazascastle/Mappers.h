#pragma once

#include "game/screens/PopupLazyLoader.h"

class Image;
class PlayerLook;
class Portrait;
class Text;
class ZerirarCastleRewardView;

// Invites the player.
struct ZerirarCastleStartMOTDMapper : PopupMapper {
    static constexpr auto Path = "Popups/ZerirarCastle/StartMOTD";

    Ref<Text> StartMOTDTimerText = InScene("Timer/Time"), StartMOTDDisplayText = InScene("DisplayText");
    Ref<SceneObject> MOTDWithOptionalEventImage = InScene("OptionalEvents");
    Ref<Image> MOTDJigsawPuzzlePieceImage = InScene("JigsawBadge");
    Ref<SceneObject> MOTDStampCollectionEventImageObject = InScene("StampBadge");
};

// Says that the castle is closed, after a fall or after the event.
struct ZerirarCastleCooldownMOTDMapper : PopupMapper {
    static constexpr auto Path = "Popups/ZerirarCastle/CooldownMOTD";

    Ref<Text> CooldownTimerText = InScene("Timer/Time"), CooldownText = InScene("CooldownText");
};

// The crowd gathers.
struct ZerirarCastleEventStartMapper : PopupMapper {
    static constexpr auto Path = "Popups/ZerirarCastle/EventStartPopup";

    Ref<SceneObject> EventStartPopupTapToContinueObject = InScene("TapToContinueBtn");
    Ref<Text> EventStartPopupPlayersCountText = InScene("PlayersCount"), EventStartPopupRewardText = InScene("RewardText");
    Refs<Portrait> PlayerProfileIcons = InScene("Player");
    Ref<PlayerLook> UserProfileIcon = InScene("User");
};

struct ZerirarCastleHowToPlayMapper : PopupMapper {
    static constexpr auto Path = "Popups/ZerirarCastle/HowToPlayPopup";

    Ref<Text> HowToPlayPopupRewardText = InScene("RewardText");
};

// The castle and its lake.
struct ZerirarCastleMainEventScreenMapper : PopupMapper {
    static constexpr auto Path = "Popups/ZerirarCastle/MainEventScreen";

    Ref<SceneObject> MainEventScreenInfoButton = InScene("InfoBtn"), MainEventScreenCloseButton = InScene("CloseBtn");
    Ref<SceneObject> MainEventScreenUserProgressUI = InScene("UserProgressUI");
    Ref<Text> GrandPrizeText = InScene("RewardText");
};

struct ZerirarCastleRewardViewMapper : PopupMapper {
    static constexpr auto Path = "Popups/ZerirarCastle/RewardView";

    Ref<ZerirarCastleRewardView> RewardViewComponent = InScene("Prize");
};
