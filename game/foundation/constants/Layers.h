#pragma once

// Where things are drawn, under which names they are found, and colours set by code.

// Drawing layers
namespace Constants::Layers {
inline constexpr auto DEFAULT = "Default";
inline constexpr auto UI = "UI";
inline constexpr auto CARD_LAYER = "card_layer";
}

// Drawing order within a layer, higher in front
namespace Constants::SortingOrder {
inline constexpr auto SlicerObstacle = 51;
inline constexpr auto ColorCardObstacle = 13;
inline constexpr auto WalletAfterWin = 22;
inline constexpr auto WalletAfterLose = 56;
inline constexpr auto ColorCardDrapeFTUE = 22;
inline constexpr auto ColorCardFTUE = 21;
inline constexpr auto ColorCardDrapePostFTUE = 12;
inline constexpr auto RopeCardFTUE = 0;
inline constexpr auto RopeCardPostFTUE = 15;
inline constexpr auto PirateCardFTUE = 19;
inline constexpr auto PirateCardPostFTUE = 2;
inline constexpr auto MirrorCardFTUE = 19;
inline constexpr auto MirrorCardPostFTUE = 13;
inline constexpr auto PlayButtonFTUE = 32;
inline constexpr auto PlayButtonPostFTUE = 6;
inline constexpr auto PlayButtonInfinteIconFTUE = 33;
inline constexpr auto PlayButtonInfinteIconPostFTUE = 9;
inline constexpr auto PlayButton2xIconFTUE = 34;
inline constexpr auto PlayButton2xIconPostFTUE = 10;
inline constexpr auto PlayButtonInfinteTimerFTUE = 31;
inline constexpr auto PlayButtonInfinteTimerPostFTUE = 0;
inline constexpr auto UndoFTUE = 20;
inline constexpr auto Undo = 16;
inline constexpr auto DeckParentForCardAnimation = 51;
inline constexpr auto FTUEHighlightCardTempSortOrder = 32;
inline constexpr auto DeckParentForWinAnimation = 25;
inline constexpr auto NoInternetSortingOrder = 26;
inline constexpr auto DashboardOverlaySortingOrder = 24;
inline constexpr auto DashboardOverlayHUDSortingOrder = 20;
inline constexpr auto MonthlyPassNoInternetSortingOrder = 29;
inline constexpr auto StarHUDSortingOrder = 21;
inline constexpr auto StarSortingOrder = 23;
inline constexpr auto CollectionStoreOverlaySortingOrder = 34;
inline constexpr auto CollectionStoreCanvasSortingOrder = 35;
inline constexpr auto CollectionStorePackCoinCanvasSortingOrder = 36;
}

namespace Constants::SceneObjectName {
inline constexpr auto PLUS_5_BUTTON = "+5_Btn";
inline constexpr auto BOARD = "Board";
inline constexpr auto DECK_PARENT = "Deck_Parent";
inline constexpr auto RC_REWARDS_CHILD = "Image_bg_parent";
inline constexpr auto COIN_EXPLOSION_CONTAINER = "CoinExplosionContainer";
inline constexpr auto ENTER_USER_NAME = "EnterUserName";
}

namespace Constants::Colors {
inline constexpr auto xlEventIconTextColor = "#FCE401";         // the text of the icons of XL events
inline constexpr auto LeaderboardCurrentUserColor = "#9DF116";  // the player's own row in the leaderboards
}

// How wide the camera sees, in degrees
namespace Constants::FieldOfViewValues {
namespace Dashboard {
inline constexpr auto Phone = 22;
inline constexpr auto Tablet = 25;
}

namespace Popup {
inline constexpr auto ZerirarCastlePopupIpad = 27;
}
}
