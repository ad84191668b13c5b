/*
 * Keeps the profile button of the dashboard in step with the player's record. OnStart first takes
 * expired name styles and frames off the player, then draws the portrait from what remains.
 * Drawing also writes back: the Display methods replace ids in the record that can't be shown.
 * These changes are made in the record in memory, and nothing here saves them. A click opens the
 * stats popup.
 */
#include "game/social/profile/ProfileIconScript.h"

#include "game/analytics/AnalyticsSDK.h"
#include "game/dashboard/DashboardConfig.h"
#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Resources.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/screens/Closing.h"
#include "game/social/UserProfileInfo.h"
#include "game/social/look/PlayerLook.h"
#include "game/social/look/ProfileHelper.h"
#include "game/social/profile/ProfileScreens.h"
#include "game/social/profile/ProfileStatsPopup.h"

COMPONENT(ProfileIconScript, OnProfileButtonClicked);

using namespace Constants::Resources::Images::Social;
using namespace Constants::Resources::FontStyles::Social;
using ServerDataConfig::GetCurrentUserProfileInfo;
namespace Words = Constants::AnalyticsConstants;

// The larger pass comes first: what the player wore before it may be the smaller one's.
static void TakeAwayExpired(std::initializer_list<std::string> ids, List<PremiumCollectionData>& owned, std::string& worn,
                            std::string& previous) {
    for (const std::string& id : ids) {
        const auto entry = std::ranges::find(owned, id, &PremiumCollectionData::ID);
        // An id without an entry is left alone, even if the player wears it.
        if (entry == owned.end() || !entry->IsExpired()) continue;
        // Removes all entries of the id, duplicates included. The iterator found above is invalid
        // from here on.
        std::erase_if(owned, [&](const PremiumCollectionData& other) { return other.ID == id; });
        // Put back once its entry is gone, it would never end.
        if (previous == id) previous.clear();
        // With the XL frame worn and the VIP one as previous, the end of the XL pass puts the VIP
        // one back and empties previous. If the VIP pass is over too, the next round finds it worn
        // and leaves no frame.
        if (worn == id) worn = std::exchange(previous, "");
    }
}

static void CheckNameStyleVaildity(UserProfileInfo& profile) {
    TakeAwayExpired({XL_VIP_NAME_1, VIP_NAME_1}, profile.PremiumNameStylesCollected, profile.NameStyleID,
                    profile.PreviousNameStyleID);
}

static void CheckFrameValidity(UserProfileInfo& profile) {
    TakeAwayExpired({XL_VIP_FRAME_1, VIP_FRAME_1}, profile.PremiumFramesCollected, profile.FrameID, profile.PreviousFrameID);
}

void ProfileIconScript::OnStart() try {
    // While the profile is locked the icon is hidden and the record isn't touched.
    if (!DashboardConfig::IsProfileUnlocked()) return IconObject->SetActive(false);
    // Both checks come before the drawing, which would otherwise show a style or frame whose time
    // is over.
    CheckNameStyleVaildity(*GetCurrentUserProfileInfo());
    CheckFrameValidity(*GetCurrentUserProfileInfo());
    IconObject->SetActive(true);
    AnalyticsSDK::LogActivityEvent(Constants::AnalyticsEvents::ICON_APPEAR, {.kingdom = Words::Home::PROFILE});
    RenderDashboardIcon();
    look_->ShowOwn();
} catch (...) {
    AnalyticsSDK::LogException("ProfileIconScript.Start");
}

void ProfileIconScript::RenderDashboardIcon() try {
    // A copy of the look, since the three calls below write to the record while its ids are still
    // being read.
    const Look own = Look::Own();
    DisplayAvatar(*portrait_, own.AvatarID);
    DisplayFrame(*portrait_, own.FrameID);
    DisplayBadge(*portrait_, own.BadgeID);
} catch (...) {
    AnalyticsSDK::LogException("ProfileIconScript.RenderDashboardIcon");
}

// The photo stays the player's choice while it hasn't arrived.
void ProfileIconScript::DisplayAvatar(Portrait& portrait, std::string avatarId) try {
    portrait.ShowAvatar(avatarId, true);
    // An id that isn't an avatar is replaced by the default in the record. The move comes after
    // ShowAvatar, which still needs the text.
    GetCurrentUserProfileInfo()->AvatarID = ProfileHelper::IsAvatar(avatarId) ? std::move(avatarId) : DEFAULT_AVATAR;
} catch (...) {
    AnalyticsSDK::LogException("ProfileIconScript.DisplayAvatar");
}

void ProfileIconScript::DisplayFrame(Portrait& portrait, const std::string& frameId) try {
    // The record takes the id that ShowFrame returns, which may differ from the one asked for.
    GetCurrentUserProfileInfo()->FrameID = portrait.ShowFrame(frameId);
} catch (...) {
    AnalyticsSDK::LogException("ProfileIconScript.DisplayFrame");
}

void ProfileIconScript::DisplayBadge(Portrait& portrait, std::string badgeId) try {
    portrait.ShowBadge(badgeId);
    // A badge without a sprite is cleared from the record, so the player then wears none.
    GetCurrentUserProfileInfo()->BadgeID = ProfileHelper::GetBadgeSprite(badgeId).empty() ? "" : std::move(badgeId);
} catch (...) {
    AnalyticsSDK::LogException("ProfileIconScript.DisplayBadge");
}

void ProfileIconScript::OnProfileButtonClicked() {
    // While the home screen is busy the click is dropped, without a log entry or a sound.
    if (DashboardAutoOpen::IsHomeBusy()) return;
    ProfileScreens::LogAction(Words::ScreenName::HOME, Words::Home::PROFILE);
    Closing::Click();
    ProfileStatsPopup::Instance->OpenProfileStatsPopup(true);
}
