#include "game/social/board/LeaderboardUserRow.h"

#include "engine/draw/Picture.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Choice.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/device/AudioManager.h"
#include "game/foundation/constants/Resources.h"
#include "game/rewards/RewardCell.h"
#include "game/social/board/GroupBoard.h"
#include "game/social/leaderboard/GlobalLeaderboardSessionManager.h"
#include "game/social/leaderboard/LeaderboardRow.h"
#include "game/social/look/PlayerLook.h"

COMPONENT(LeaderboardUserRow, OnGiftBoxClick, OnProfileClick, OnViewProfileClick);

using Constants::Resources::Images::Social::FB_AVATAR;

GroupBoard& LeaderboardUserRow::Board() const { return *Object().GetAbove<GroupBoard>(); }

void LeaderboardUserRow::Initialize(const Competitor& competitor, int rank) {
    user = competitor;
    photo_ = nullptr;
    user.IsCurrentUser ? row_->Player->ShowOwn() : row_->Player->Show(user.Look);
    row_->MarkAsOwn(user.IsCurrentUser);
    tropiesCountText->SetText(std::to_string(user.Score));
    onlineIcon->SetActive(user.IsOnline == true);
    offlineIcon->SetActive(user.IsOnline == false);
    UpdateRank(rank);
    WithPhoto(false, nullptr);
}

void LeaderboardUserRow::UpdateRank(int rank) {
    userRank = rank;
    row_->ShowRank(rank);
    giftboxImage->SetSprite(GroupBoard::GetGiftboxSprite(rank));
    giftboxImage->Object().SetActive(Board().IsEligibleForReward(rank));
}

void LeaderboardUserRow::UpdateCurrentUserName(const std::string& name) {
    user.Look.UserName = name;
    Object().GetBelow<NamePlate>()->Show(user.Look.NameStyleID, name);
}

// Goes on when the photo is there, or when there will be none; not when the row shows somebody else by then.
void LeaderboardUserRow::WithPhoto(bool isUrgent, std::function<void()> then) {
    const auto& pictures = GlobalLeaderboardSessionManager::Instance;
    const bool wantsPhoto = !user.IsCurrentUser && user.Look.AvatarID == FB_AVATAR && !user.ImageUrl.empty();
    if (photo_ || !wantsPhoto || !pictures) return then ? then() : void();
    pictures->RequestImageDownload(user.Id, user.ImageUrl, FB_AVATAR, isUrgent,
                                   [self = Ref(this), id = user.Id, then](const Shared<Picture>& photo) {
                                       if (!self || self->user.Id != id) return;
                                       if ((self->photo_ = photo)) self->row_->Player->ShowPhoto(photo->Sprite);
                                       if (then) then();
                                   });
}

void LeaderboardUserRow::EnableRow() { Body->SetActive(true); }
void LeaderboardUserRow::DisableRow() { Body->SetActive(false); }

Task<> LeaderboardUserRow::ReachedTop3Anim() {
    settleParticles->SetActive(true);
    co_await Seconds(0.3);
    settleParticles->SetActive(false);
}

// ---- Tooltips ----

void LeaderboardUserRow::OnGiftBoxClick() {
    AudioManager::Instance->OnButtonClick();
    Toggle(*rewardTooltip);
    if (rewardTooltip->IsActive()) ShowToolTip();
}

void LeaderboardUserRow::ShowToolTip() {
    const List<Reward> rewards = Board().RewardsOf(userRank);
    const Vector2 cell = rewardTooltipTransform->Size();
    RewardCell::Fill(rewardTooltipTransform, rewards, RewardCell::Label::Minutes, cell.y);
    rewardTooltip->SetSize({cell.x * (float(rewards.Count()) + 0.5f), rewardTooltip->Size().y});

    // Above the first row stand the title and the time that is left.
    constexpr float above = 60;
    const bool hangs = userRank == 1;
    rewardTooltip->SetPosition({rewardTooltip->Position().x, hangs ? -above - rewardTooltip->Size().y : above, 0});
    rewardTooltip->Find("Tail")->Get<Choice>()->Show(hangs ? "top" : "bottom");
}

void LeaderboardUserRow::OnProfileClick() {
    const bool mayOpen = Board().OnAvatarTap(*this);
    AudioManager::Instance->OnButtonClick();
    if (mayOpen) Toggle(*viewProfileTooltip);
}

void LeaderboardUserRow::OnViewProfileClick() {
    AudioManager::Instance->OnButtonClick();
    Board().CloseTooltipIfOpen();
    WithPhoto(true, [this] { Board().OnViewProfile(user, photo_ ? photo_->Sprite : ""); });
}

void LeaderboardUserRow::Toggle(SceneObject& tooltip) {
    const bool wasShown = tooltip.IsActive();
    Board().CloseTooltipIfOpen();
    if (wasShown) return;
    tooltip.SetActive(true);
    ScaleTo(tooltip, 1, 0.22, Ease::OutBack).From(0.5f).RealTime();
    Board().lastInteractedUserRow = this;
}

void LeaderboardUserRow::HideTooltip() {
    rewardTooltip->SetActive(false);
    viewProfileTooltip->SetActive(false);
}
