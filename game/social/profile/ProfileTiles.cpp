#include "game/social/profile/ProfileTiles.h"

#include "engine/content/Strings.h"
#include "engine/data/Log.h"
#include "engine/motion/Animator.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/events/EventManager.h"
#include "game/events/jigsaw/JigsawEventController.h"
#include "game/events/jigsaw/JigsawThemeDetails.h"
#include "game/events/monthlypass/MonthlyPassEventController.h"
#include "game/events/monthlypass/MonthlyPassThemeManager.h"
#include "game/events/stamps/BadgeEquipPopup.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Animations.h"
#include "game/foundation/constants/Resources.h"
#include "game/localization/LocalizationData.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/JigsawThemeProgress.h"
#include "game/social/UserProfileInfo.h"
#include "game/social/look/PlayerLook.h"
#include "game/social/look/ProfileHelper.h"
#include "game/social/profile/ProfileScreens.h"
#include "game/widgets/Tooltip.h"

COMPONENT(EditProfileOptionTile);
COMPONENT(EditProfileNameTile);
COMPONENT(EditProfileBadgeTile);

using namespace Constants::Resources::Images::Social;
using namespace ProfileScreens;
using Constants::AnalyticsConstants::Home::GetSocialIdType;
using ServerDataConfig::GetCurrentUserProfileInfo;
namespace Words = Constants::AnalyticsConstants;
using enum ProfileAssetType;

// ---- Any tile ----

static bool IsPassRunning() { return EventManager::Instance && EventManager::Instance->GetMonthlyPassEvent(); }

bool ProfileTile::IsXLOffered(const char* tag, const char* step) try {
    const auto& pass = MonthlyPassEventController::Instance;
    return pass && (pass->IsXLVersionRunning() || pass->IsEligibleForXLVersion());
} catch (...) {
    AnalyticsSDK::LogException(tag, step);
    return true;
}

void ProfileTile::Prepare(Chosen onSelect, std::function<void()> onTileClick) {
    onOptionSelect = std::move(onSelect);
    OnClick(Get<Button>(), std::move(onTileClick));
    ToggleSelection(false);
}

void ProfileTile::SetState(bool locked, bool timerBased) {
    lockIcon->SetActive(isLocked = locked);
    timerIcon->SetActive(isTimerBased = timerBased);
}

void ProfileTile::SetupPassLook(const List<PremiumCollectionData>& owned, const char* look, bool isXL) {
    const auto entry = std::ranges::find(owned, GetOptionId(), &PremiumCollectionData::ID);
    const bool isOwned = entry != owned.end() && !entry->IsExpired();
    SetState(!isOwned, isOwned);
    if (isOwned)
        tooltip->SetWords(fmt::format(fmt::runtime(Strings::Find(fmt::format("text/text_vip_{}_tooltip_2", look))),
                                      MonthlyPassThemeManager::GetCurrentPassName()));
    else if (IsPassRunning())
        tooltip->SetWords(fmt::format("text/text_{}vip_{}_tooltip_1", isXL ? "xl_" : "", look));
    else
        tooltip->SetWords("text/text_vip_frame_tooltip_3");
}

void ProfileTile::ToggleSelection(bool isSelected) {
    isSelected_ = isSelected;
    SelectionFrame->SetActive(isSelected);
    SelectionTick->SetActive(isSelected);
    tooltip->Hide();
}

void ProfileTile::SetSelectionFrame(Ref<SceneObject> selectionFrame) {
    std::exchange(SelectionFrame, selectionFrame)->SetActive(false);
    SelectionFrame->SetActive(isSelected_);
}

bool ProfileTile::ToggleTooltip() {
    tooltip->PointAt(Object());
    tooltip->Toggle();
    if (!tooltip->IsShown()) return false;
    lockAnimator->Play(Constants::ANIMATIONS::LOCK, 0);
    const char* passState = !IsPassRunning() ? Words::LOCKED : isLocked ? Words::UNLOCKED : Words::Home::VIP_TIER;
    LogViewed(Words::Home::EDIT_PROFILE, GetSocialIdType(optionId), Words::Home::TOOLTIP_VIEWED, passState);
    return true;
}

void ProfileTile::LogOptionSelected(const std::string& id) const {
    Word option;
    if (!id.empty()) option = id == FB_AVATAR ? Words::Home::FB_PROFILE : id;
    LogAction(Words::Home::EDIT_PROFILE, GetSocialIdType(id), option, isLocked ? Words::LOCKED : Words::UNLOCKED);
}

// ---- Avatars and frames ----

Shared<JigsawThemeDetails> EditProfileOptionTile::CurrentJigsawTheme() {
    return JigsawEventController::Instance ? JigsawEventController::Instance->GetCurrentThemeDetails() : nullptr;
}

void EditProfileOptionTile::Init(Chosen onSelect, Chosen onTooltip) try {
    Prepare(std::move(onSelect), [this] { OnTileClick(); });
    onTooltip_ = std::move(onTooltip);
    const ProfileAssetType kind = profileAssetType;
    if (kind == JIGSAW_SILVER || kind == JIGSAW_GOLD) SetupJigsawFrame(CurrentJigsawTheme());
    if (kind == VIP_FRAME || kind == XL_VIP_FRAME)
        SetupPassLook(GetCurrentUserProfileInfo()->PremiumFramesCollected, Words::Home::FRAME, kind == XL_VIP_FRAME);
    if (!bgImage) return;
    const bool showsPhoto = GetOptionId() == FB_AVATAR && HasSocialPhoto();
    bgImage->SetSprite(ProfileHelper::GetAvatarSprite(showsPhoto ? FB_AVATAR : DEFAULT_AVATAR, true));
    bgImage->SetAlpha(IsLocked() ? 0.35f : 1);
} catch (...) {
    AnalyticsSDK::LogException("EditProfileOptionTile.Init");
}

static bool IsEarned(const std::string& frameId, const JigsawThemeDetails& theme, bool isGold) {
    using FirebaseData::JigsawFrameType;
    if (const auto themes = ServerDataConfig::JigsawThemeProgress(); themes && themes->FrameProgress.contains(theme.Identifier)) {
        const JigsawFrameType medal = themes->GetFrameProgress(theme.Identifier).CurrentFrameAchieved;
        return medal == JigsawFrameType::GOLD || (medal == JigsawFrameType::SILVER && !isGold);
    }
    return std::ranges::count(GetCurrentUserProfileInfo()->PremiumFramesCollected, frameId, &PremiumCollectionData::ID) > 0;
}

// The frames of earlier themes have a tile only because the player owns them.
void EditProfileOptionTile::SetupJigsawFrame(const Shared<JigsawThemeDetails>& currentTheme) try {
    SetState(false, false);
    if (!currentTheme || !currentTheme->FrameRewards) return;
    for (const bool isGold : {false, true}) {
        const auto& reward = isGold ? currentTheme->FrameRewards->Gold : currentTheme->FrameRewards->Silver;
        if (!reward || reward->Identifier != GetOptionId() || IsEarned(GetOptionId(), *currentTheme, isGold)) continue;
        SetState(true, false);
        tooltip->SetWords(fmt::format(fmt::runtime(LocalizationData::GetLocalizedString(Localize::PROFILE_SCREEN_FRAME_TOOLTIP)),
                                      reward->RequiredPuzzleSets));
    }
} catch (...) {
    AnalyticsSDK::LogException("EditProfileOptionTile.SetupJigsawFrame");
}

void EditProfileOptionTile::OnTileClick() try {
    if (IsChoosable()) {
        LogOptionSelected(optionId);
        if (onOptionSelect) onOptionSelect(optionId);
    } else if (ToggleTooltip() && onTooltip_) {
        onTooltip_(optionId);
    }
} catch (...) {
    AnalyticsSDK::LogException("EditProfileOptionTile.OnTileClick");
}

// ---- Name styles ----

void EditProfileNameTile::Init(Chosen onSelect) {
    Prepare(std::move(onSelect), [this] { OnTileClick(); });
    SetNameInText(ServerDataConfig::GetUserName());
    const ProfileAssetType kind = profileAssetType;
    if (kind == VIP_NAME || kind == XL_VIP_NAME)
        SetupPassLook(GetCurrentUserProfileInfo()->PremiumNameStylesCollected, Words::Home::NAME, kind == XL_VIP_NAME);
}

void EditProfileNameTile::SetNameInText(const std::string& name) { userNameText->Show(optionId, name); }

void EditProfileNameTile::OnTileClick() {
    if (!IsChoosable()) return void(ToggleTooltip());
    Log::Info("M-SOC-> clicked: {}", GetOptionId());
    LogOptionSelected(optionId);
    if (onOptionSelect) onOptionSelect(optionId);
}

// ---- Badges ----

void EditProfileBadgeTile::Init(Chosen onSelect) try {
    Prepare(std::move(onSelect), [this] { OnTileClick(); });
    const auto isOwned = [this](const PremiumBadgeData& badge) { return badge.ID == GetOptionId() && !badge.IsExpired(); };
    SetState(std::ranges::none_of(GetCurrentUserProfileInfo()->PremiumBadgesCollected, isOwned), false);
} catch (...) {
    AnalyticsSDK::LogException("EditProfileBadgeTile.Init");
}

void EditProfileBadgeTile::OnTileClick() try {
    if (!BadgeEquipPopup::Instance) return;
    const Ref self(this);
    BadgeEquipPopup::Instance->Init(
        optionId, !IsLocked(), IsSelected(), [self] { self->SetEquipped(true); }, [self] { self->SetEquipped(false); });
    BadgeEquipPopup::Instance->ShowBadgeEquipPopup();
} catch (...) {
    AnalyticsSDK::LogException("EditProfileBadgeTile.OnTileClick");
}

void EditProfileBadgeTile::SetEquipped(bool isEquipped) {
    const std::string id = isEquipped ? GetOptionId() : "";
    LogOptionSelected(id);
    if (onOptionSelect) onOptionSelect(id);
}
