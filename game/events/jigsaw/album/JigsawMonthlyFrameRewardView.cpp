#include "game/events/jigsaw/album/JigsawMonthlyFrameRewardView.h"

#include "engine/ui/Image.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/Text.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/device/AudioManager.h"
#include "game/device/HapticManager.h"
#include "game/events/jigsaw/JigsawThemeDetails.h"
#include "game/events/jigsaw/album/JigsawMonthlyAlbumView.h"
#include "game/events/jigsaw/popup/Common.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/screens/Closing.h"
#include "game/screens/ProcessConfig.h"
#include "game/social/UserProfileInfo.h"
#include "game/social/look/FrameView.h"
#include "game/social/look/ProfileFramesPool.h"
#include "game/social/look/ProfileHelper.h"
#include "game/social/profile/ProfileStatsPopup.h"
#include "game/widgets/Tooltip.h"

COMPONENT(JigsawMonthlyFrameRewardView, OnClick);

using namespace JigsawScreens;
namespace Analytics = Constants::AnalyticsConstants;

void JigsawMonthlyFrameRewardView::Init(int currentProgress, const JigsawFrameRewardDetails& reward, bool isCurrentMonth,
                                        FirebaseData::JigsawFrameType tier) {
    ReturnFrame();
    CurrentProgress = currentProgress;
    RequiredProgress = reward.RequiredPuzzleSets;
    IsCurrentMonth = isCurrentMonth;
    Tier = tier;
    FrameKey = reward.Identifier;

    Hide(tooltip);
    SetTooltip(Words(Localize::PROFILE_SCREEN_FRAME_TOOLTIP, RequiredProgress));
    Show(progressionIndicator, !IsReached() && IsCurrentMonth);
    Show(pastProgressionIndicator, !IsReached() && !IsCurrentMonth);
    Show(completedIndicator, IsReached());
    Show(glow, IsReached() && IsCurrentMonth);
    progressSlider->SetRange(0, static_cast<float>(std::max(RequiredProgress, 1)));
    progressSlider->SetValue(static_cast<float>(CurrentProgress));
    progressText->SetText(fmt::format("{}/{}", CurrentProgress, RequiredProgress));
    frame->SetSprite(IsReached() ? ProfileHelper::GetAvatarSprite(ServerDataConfig::GetCurrentUserProfileInfo()->AvatarID, true)
                                 : lockedFrameBG.Get());

    // A page is filled anew as the player turns it, so a frame may come for a month that it no longer shows.
    ProfileFramesPool::Instance->ReturnRemoteFrameFromPool(FrameKey, FrameParent,
                                                           [self = Ref(this), id = FrameKey](Ref<SceneObject> made) {
                                                               if (self && made && self->FrameKey == id && !self->frameView)
                                                                   self->AttachFrame(made);
                                                               else
                                                                   ProfileFramesPool::Instance->AddToPool(id, made);
                                                           });
}

void JigsawMonthlyFrameRewardView::SetTooltip(std::string words) { tooltip->SetWords(std::move(words)); }

void JigsawMonthlyFrameRewardView::AttachFrame(Ref<SceneObject> made) {
    Show(made);
    Hide(standIn);
    frameView = made->Get<FrameView>();
    if (frameView) frameView->SetFrameActive(IsCurrentMonth || IsReached());
}

void JigsawMonthlyFrameRewardView::ReturnFrame() {
    Show(standIn);
    if (!frameView) return;
    frameView->SetFrameActive(true);  // as the next wearer expects it
    ProfileFramesPool::Instance->AddToPool(FrameKey, std::exchange(frameView, nullptr)->Object());
}

// ---- A tap ----

static Task<> GoToProfile() {
    Jigsaw().CloseJigsawEventPopup(false);
    co_await Until([] { return !ProcessConfig::Instance->IsPopupProcessing; });
    ProfileStatsPopup::Instance->OpenProfileStatsPopup(false);
}

void JigsawMonthlyFrameRewardView::OnClick() {
    if (IsReached()) {
        Closing::Click();
        Jigsaw().Run(GoToProfile());
    } else if (IsCurrentMonth) {
        LogTooltipViewed();
        Explain(*tooltip, frame->Object());
    }
}

void JigsawMonthlyFrameRewardView::Explain(Tooltip& tooltip, const SceneObject& what) {
    tooltip.PointAt(what);
    tooltip.Toggle();
    AudioManager::Instance->OnPopupOpenSound(0);
    HapticManager::TriggerHaptic(HapticManager::HapticType::Light);
}

void JigsawMonthlyFrameRewardView::LogTooltipViewed() const {
    if (const auto month = Object().GetAbove<JigsawMonthlyAlbumView>())
        AnalyticsSDK::LogUIViewedEvent(Analytics::Home::PUZZLE_ALBUM, {.phylum = Analytics::TOOL_TIP,
                                                                       .analyticsClass = Analytics::FRAME,
                                                                       .order = month->ThemeIdentifier,
                                                                       .family = NameOf(Tier),
                                                                       .value = static_cast<int>(Tier),
                                                                       .value2 = static_cast<float>(RequiredProgress),
                                                                       .value3 = Analytics::ALBUM});
}
