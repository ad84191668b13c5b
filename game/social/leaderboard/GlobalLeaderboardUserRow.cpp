/*
 * Shows one leaderboard entry in a row that can be given another player at any time. Initialize
 * has to come first: it stores the entry, which the other methods read, then draws it and asks for
 * the photo. As a photo may arrive after the row has changed hands, it is checked against the
 * current entry before it is shown. A click on a tooltip button closes the open tooltip through
 * the controller and reports the change to onInteract_.
 */
#include "game/social/leaderboard/GlobalLeaderboardUserRow.h"

#include "engine/draw/Picture.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Text.h"
#include "game/device/AudioManager.h"
#include "game/foundation/constants/Resources.h"
#include "game/localization/LocalizationData.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/social/leaderboard/GlobalLeaderboardController.h"
#include "game/social/leaderboard/GlobalLeaderboardSessionManager.h"
#include "game/social/leaderboard/LeaderboardRow.h"
#include "game/social/look/PlayerLook.h"

COMPONENT(GlobalLeaderboardUserRow, OnProfileButton, OnViewProfileButton, OnWeeklyWinsButton);

using Constants::Resources::Images::Social::FB_AVATAR;

void GlobalLeaderboardUserRow::Initialize(Shared<GlobalLeaderboardUser> entry, int rank, bool isCurrentUser,
                                          bool isEligibleForMedal, std::function<void()> onProfileClick, OnInteract onInteract,
                                          bool allowDownload) {
    user = std::move(entry);
    isCurrentUser_ = isCurrentUser;
    onProfileClick_ = std::move(onProfileClick);
    onInteract_ = std::move(onInteract);

    if (isCurrentUser)
        row_->Player->ShowOwn();
    else
        row_->Player->Show(user->GetLook());
    // Released only after the new look has replaced the old photo on the screen.
    photo_ = nullptr;
    row_->MarkAsOwn(isCurrentUser);
    ShowWinsOrShields();
    // The player's own level comes from live data, not from the entry: a CurrentLevelIndex of 41
    // shows as 40 completed.
    LevelCount->SetText(std::to_string(isCurrentUser ? ServerDataConfig::CurrentLevelIndex() - 1 : user->currentLevel));
    UpdateRank(rank, isEligibleForMedal);
    // Stays behind Show and ShowOwn, since a cached photo is set at once and they would cover it.
    RequestPhoto(allowDownload);
}

// The player's own entry is as old as the opening of the list, and they may have changed their look since.
Look GlobalLeaderboardUserRow::ShownLook() const { return isCurrentUser_ ? Look::Own() : user->GetLook(); }

bool GlobalLeaderboardUserRow::WantsPhotoOf(const std::string& userId) const {
    return user->uniqueId == userId && ShownLook().AvatarID == FB_AVATAR;
}

// Shields win over wins, as in Standing: 3 shields and 12 wins show 3 with the shield, no shields
// show 12 with the trophy.
void GlobalLeaderboardUserRow::ShowWinsOrShields() {
    const bool hasShields = user->GetShieldCount() > 0;
    WeeklyWinsCountText->SetText(std::to_string(hasShields ? user->GetShieldCount() : user->GetWeeklyWins()));
    tooltipText->SetText(
        LocalizationData::GetLocalizedString(hasShields ? Localize::KL_TITLE : Localize::SOCIAL_SCREEN_ICON2_V2));
    shieldImage->SetActive(hasShields);
    trophyImage->SetActive(!hasShields);
}

void GlobalLeaderboardUserRow::UpdateRank(int rank, bool isEligibleForMedal) {
    userRank = rank;
    row_->ShowRank(rank, isEligibleForMedal);
}

void GlobalLeaderboardUserRow::UpdateCurrentUserName(const std::string& name) {
    if (!user) return;
    // Changes the shared entry itself, so its other holders see the new name too.
    user->UserName = name;
    Object().GetBelow<NamePlate>()->Show(ShownLook().NameStyleID, name);
}

// The default picture stands there already.
void GlobalLeaderboardUserRow::RequestPhoto(bool allowDownload) {
    const auto& session = GlobalLeaderboardSessionManager::Instance;
    if (!session || user->imageUrl.empty() || !WantsPhotoOf(user->uniqueId)) return;
    // May be null when nothing is cached; ShowPhoto then leaves the default picture.
    if (!allowDownload) return ShowPhoto(session->TryGetCachedSprite(user->uniqueId));
    session->RequestImageDownload(user->uniqueId, user->imageUrl, FB_AVATAR, false,
                                  [self = Ref(this), id = user->uniqueId](const Shared<Picture>& photo) {
                                      // The row may be gone or show somebody else by now. If it
                                      // asked for A and was then given B, A's photo is dropped
                                      // here.
                                      if (self && self->WantsPhotoOf(id)) self->ShowPhoto(photo);
                                  });
}

void GlobalLeaderboardUserRow::ShowPhoto(const Shared<Picture>& photo) {
    if (!photo) return;
    row_->Player->ShowPhoto(photo->Sprite);
    // Keeps the picture alive while its sprite is on the screen, even if the session's cache lets
    // go of it.
    photo_ = photo;
}

void GlobalLeaderboardUserRow::EnableRow() { row_->backgroundImage->Object().SetActive(true); }
void GlobalLeaderboardUserRow::DisableRow() { row_->backgroundImage->Object().SetActive(false); }

// ---- Tooltips ----

void GlobalLeaderboardUserRow::OnProfileButton() { ToggleTooltip(*viewProfileTooltip); }

void GlobalLeaderboardUserRow::OnWeeklyWinsButton() {
    // Stands before the toggle, which changes the state tested here, so that only openings are
    // logged.
    if (!weeklyWinsTooltip->IsActive()) GlobalLeaderboardController::LogGlobalLeaderboardWeeklyWinsTooltipTriggered(userRank);
    ToggleTooltip(*weeklyWinsTooltip);
}

void GlobalLeaderboardUserRow::OnViewProfileButton() {
    AudioManager::Instance->OnButtonClick();
    // Calls a copy, because the click may lead to Initialize, which replaces onProfileClick_ while
    // it runs.
    if (const auto click = onProfileClick_) click();
}

// The tooltips of a row that is partly scrolled out point at what is left of it, or they would leave the screen.
float GlobalLeaderboardUserRow::HeightAboveTheList() const {
    const auto view = Object().GetAbove<ScrollView>();
    if (!view) return 0;
    const Vector2 edge = Object().FromWorld(view->Object().ToWorld({0, view->Object().Area().Top()}));
    // With the row's top at 50 and the list's edge at 20, 30 are hidden and the tooltips move down
    // by 30. An edge above the row gives 0.
    return std::max(0.0f, Object().Area().Top() - edge.y);
}

void GlobalLeaderboardUserRow::ToggleTooltip(SceneObject& tooltip) {
    AudioManager::Instance->OnButtonClick();
    // Read before the controller closes the open tooltip, which may be this one; read later, a
    // second click would open it again.
    const bool wasHidden = !tooltip.IsActive();
    GlobalLeaderboardController::Instance->CloseTooltipIfOpen();
    tooltips_->SetPosition({0, -HeightAboveTheList(), 0});
    tooltip.SetActive(wasHidden);
    if (wasHidden) ScaleTo(tooltip, 1, 0.22, Ease::OutBack).From(0.5f).RealTime();
    if (onInteract_) onInteract_(wasHidden ? Ref(this) : nullptr);
}

// Makes no sound and doesn't call onInteract_, unlike ToggleTooltip.
void GlobalLeaderboardUserRow::HideTooltip() {
    viewProfileTooltip->SetActive(false);
    weeklyWinsTooltip->SetActive(false);
}
