/*
 * Holds what one theme looks like and says: pictures by name, texts to be localized, and one
 * colour. The record is filled from JSON through the FIELDS list and turned back into JSON when a
 * screen is themed, so that templates can pick members by name. The two methods choose among the
 * pictures that depend on how far a reward has come.
 */
#pragma once

#include <string>

#include "engine/data/Fields.h"
#include "game/events/MilestoneRewardStatus.h"
#include "game/localization/LocalizedString.h"

// The pictures and words of one month's pass; `python3 -m passes` in tools/sprites/ writes them all. Templates name the member
// that they show: see MonthlyPassThemeUIManager.h.
struct MonthlyPassThemeSO {
    using Sprite = std::string;

    LocalizedString HeaderTitle;  // the name of the pass
    // While XL runs, the title, Gem, GemImage and GemMask are the month's, copied over those of
    // the XL record; GemBG and the icon holders stay the XL theme's own.
    Sprite Gem, GemImage, GemMask, GemBG, IconHolder, IconHolderBase;

    // The track
    Sprite BG, BGPattern, MOTDImage, HeaderBG, TimerPanel, Progress, ProgressBG, TicketBG;
    // One picture for each status in each row. Another status would need a pair here and a case in
    // GetRewardBackgroundIcon.
    Sprite UnachievedRewardContainerFree, UnclaimedRewardContainerFree, ClaimedRewardContainerFree;
    Sprite UnachievedRewardContainerVIP, UnclaimedRewardContainerVIP, ClaimedRewardContainerVIP;
    // Stones know only two looks, as a claimed reward leaves its stone as it was when achieved.
    Sprite UnachievedMilestoneBG, AchievedMilestoneBG;

    // The bank
    Sprite BonusBankBG, BonusBankBGHeader, BonusBankPopupBG, BonusBankAmountBubbleBG, BonusBankProgressBG;
    std::string BonusBankAmountFontColor;  // "#rrggbb"

    // The other popups, and the tile in the store
    Sprite PopupHeaderBG, EventStartContentImage, EventEndContentImage, HTPRewardsImage, PanelBG, PanelContentImage;
    Sprite PrePurchaseContentImage, PrePurchaseSpecialRewardsImage, PrePurchaseRewardsImage;
    LocalizedString Ftue1Text, EventStartContentText, EventEndContentText, HTPCollectInfo, VIPRewardsMessge;

    // ACHIEVED means reached but not yet claimed, hence the "Unclaimed" pictures: ACHIEVED with
    // isFree false gives UnclaimedRewardContainerVIP.
    Sprite GetRewardBackgroundIcon(MilestoneRewardStatus status, bool isFree) const {
        switch (status) {
            case MilestoneRewardStatus::UNACHIEVED: return isFree ? UnachievedRewardContainerFree : UnachievedRewardContainerVIP;
            case MilestoneRewardStatus::ACHIEVED: return isFree ? UnclaimedRewardContainerFree : UnclaimedRewardContainerVIP;
            case MilestoneRewardStatus::CLAIMED: return isFree ? ClaimedRewardContainerFree : ClaimedRewardContainerVIP;
        }
        // Reached only by a value outside the three cases.
        return "";
    }
    Sprite GetMilestoneIcon(MilestoneRewardStatus status) const {
        return status == MilestoneRewardStatus::UNACHIEVED ? UnachievedMilestoneBG : AchievedMilestoneBG;
    }

    // Reading a record and looking up a template's `is` or `tint` both go by these names, so a new
    // member has to be added here too.
    FIELDS(HeaderTitle, Gem, GemImage, GemMask, GemBG, IconHolder, IconHolderBase, BG, BGPattern, MOTDImage, HeaderBG, TimerPanel,
           Progress, ProgressBG, TicketBG, UnachievedRewardContainerFree, UnclaimedRewardContainerFree,
           ClaimedRewardContainerFree, UnachievedRewardContainerVIP, UnclaimedRewardContainerVIP, ClaimedRewardContainerVIP,
           UnachievedMilestoneBG, AchievedMilestoneBG, BonusBankBG, BonusBankBGHeader, BonusBankPopupBG, BonusBankAmountBubbleBG,
           BonusBankProgressBG, BonusBankAmountFontColor, PopupHeaderBG, EventStartContentImage, EventEndContentImage,
           HTPRewardsImage, PanelBG, PanelContentImage, PrePurchaseContentImage, PrePurchaseSpecialRewardsImage,
           PrePurchaseRewardsImage, Ftue1Text, EventStartContentText, EventEndContentText, HTPCollectInfo, VIPRewardsMessge)
};
