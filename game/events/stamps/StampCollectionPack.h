#pragma once

#include <string>

#include "engine/data/Enum.h"
#include "engine/data/List.h"
#include "engine/data/Shared.h"
#include "engine/scene/Setting.h"
#include "game/localization/LocalizedString.h"

ENUM(StampSize, SMALL, BIG)
ENUM(StampType, SILVER, GOLD)
ENUM(PackTheme, RED, BLUE, GREEN, PINK, TEAL, VIOLET)

struct StampDetails {
    std::string Id;  // "c_s03_i07": its pack and its place there
    int Order = 0;
    LocalizedString StampName;
    std::string StampImage;
    int Stars = 0;  // how rare it is, and what a duplicate is worth
    ::StampType StampType = ::StampType::SILVER;
    ::StampSize StampSize = ::StampSize::SMALL;

    bool IsGold() const { return StampType == ::StampType::GOLD; }

    FIELDS(Id, Order, StampName, StampImage, Stars, StampType, StampSize)
};

// One page of the album.
struct CollectionPack {
    std::string PackId;
    int PackOrder = 0;  // counts from 1
    LocalizedString PackName;
    std::string PackIcon;
    ::PackTheme PackTheme = ::PackTheme::RED;
    List<StampDetails> Stamps;

    FIELDS(PackId, PackOrder, PackName, PackIcon, PackTheme, Stamps)
};

// The sprites of a season. Where one is empty, the screen keeps its own.
struct LobbyThemeDetails {
    std::string MotdImage, RedeemStarHUD, RedeemStarChest, GrandPrizeBG, CollectionGrandPriceImage,
        GrandCollectionGrandPriceImage, TimerBg, ProgressBarBg, MotdBGImage, CloseButtonImage, InfoButtonImage, ThemeBg,
        ThemePattern;

    FIELDS(MotdImage, RedeemStarHUD, RedeemStarChest, GrandPrizeBG, CollectionGrandPriceImage, GrandCollectionGrandPriceImage,
           TimerBg, ProgressBarBg, MotdBGImage, CloseButtonImage, InfoButtonImage, ThemeBg, ThemePattern)
};

struct HtpDetails {
    std::string Reward, GrandReward, CollectionBoard;

    FIELDS(Reward, GrandReward, CollectionBoard)
};

struct EventMotdDetails {
    std::string StartMotdImage, EndMotdImage, PopupBg;
    Color PopupHeaderColor;
    std::string TimerBg;

    FIELDS(StartMotdImage, EndMotdImage, PopupBg, PopupHeaderColor, TimerBg)
};

// All that is seen of a season, downloaded under its English name; tools/sprites/album writes it. Its packs pair by position with
// the event's prizes and the player's progress.
struct StampCollectionPack {
    static constexpr int PackCount = 12, StampsInAPack = 12;

    LocalizedString CollectionName, GrandCollectionName;
    Shared<EventMotdDetails> MotdDetails;
    Shared<HtpDetails> HTPDetails;
    Shared<LobbyThemeDetails> theme;
    std::string BadgeId, GrandBadgeId;
    List<CollectionPack> Packs;

    FIELDS(CollectionName, GrandCollectionName, MotdDetails, HTPDetails, theme, BadgeId, GrandBadgeId, Packs)
};
