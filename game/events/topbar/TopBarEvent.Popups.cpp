#include "game/events/topbar/TopBarEvent.h"
#include "engine/content/Templates.h"
#include "engine/data/Preferences.h"
#include "engine/motion/Animator.h"
#include "engine/ui/Button.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Ui.h"
#include "game/dashboard/DashboardConfig.h"
#include "game/dashboard/DashboardSceneReferences.h"
#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/device/AudioManager.h"
#include "game/events/EventAnalytics.h"
#include "game/events/shared/MilestoneTooltip.h"
#include "game/events/topbar/Popups.h"
#include "game/events/topbar/TopBarEventRewardItem.h"
#include "game/events/topbar/ZuziruzUzazuEvent.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Animations.h"
#include "game/foundation/constants/PreferenceKeys.h"
#include "game/playerdata/record/EventUserProgress.h"
#include "game/screens/Closing.h"
#include "game/screens/Popups.h"
#include "game/widgets/Tooltip.h"

using Constants::PlayerPrefsKeys::HAS_USER_SEEN_SB_MOTD;
using namespace Closing;

COMPONENT(ZuziruzUzazuMOTDPopupMapper);
COMPONENT(ZuziruzUzazuLadderPopupMapper);
COMPONENT(TopBarEvent, OnZuziruzUzazuProgressClick, OnMOTDPlayButtonClick, OnMOTDInfoButtonClick, OnMOTDCloseClick,
          OnSBPopupInfoClick, OnSBPopupCloseButtonClick);

ENLIST(Ways, {"ZuziruzUzazu", WhenShown, By<&TopBarEvent::OnSBPopupCloseButtonClick>});
ENLIST(Ways, {"ZuziruzUzazuMOTD", WhenShown, By<&TopBarEvent::OnMOTDCloseClick>});

namespace {

template <class Mapper>
Task<Ref<Mapper>> Ensure(Ref<Mapper> popup) {
    return PopupLazyLoader::Ensure(popup, Mapper::Path, DashboardSceneReferences::Instance->PopupDataParent,
                                   "TopBarEvent.InstantiateSBLazyPopup");
}

bool IsVisibleEnough(const SceneObject& item, const SceneObject& viewport) {
    const auto sides = [](const SceneObject& object) {
        const float middle = object.ToWorld(object.Area().Center()).x, half = object.Size().x * object.WorldScale().x / 2;
        return std::pair(middle - half, middle + half);
    };
    const auto [left, right] = sides(item);
    const auto [viewLeft, viewRight] = sides(viewport);
    return std::min(right, viewRight) - std::max(left, viewLeft) > 0.9f * (right - left);
}

}

bool TopBarEvent::HasUserProgressedInEvent() const {
    return CurrentMilestoneOrder() != 1 || progressBarEvent->ZuziruzUzazuProgresss()->MilestoneRequirementAchieved > 0;
}

Task<> TopBarEvent::OnZuziruzUzazuProgressClick(bool forceSBPopup) {
    if (!progressBarEvent || DashboardAutoOpen::IsHomeBusy()) co_return;
    if (!forceSBPopup) Click();
    const bool wantsLadder = forceSBPopup || HasUserProgressedInEvent();
    co_await (wantsLadder && Preferences::GetInt(HAS_USER_SEEN_SB_MOTD) == 1 ? OpenLadderPopup() : OpenMOTDPopup(wantsLadder));
}

// ---- The introduction ----

Task<> TopBarEvent::OpenMOTDPopup(bool leadsToLadder) {
    MOTDPopup = co_await Ensure(MOTDPopup);
    if (!MOTDPopup || !progressBarEvent) co_return;
    MOTDPopup->PlayButton->SetActive(!leadsToLadder);
    MOTDPopup->KnowMoreButton->SetActive(leadsToLadder);
    UpdateEventUI(*MOTDPopup->Bar);
    AudioManager::Instance->OnPopupOpenSound(0);
    co_await Extends::OpenPopup(MOTDPopup->Object());
    Preferences::SetInt(HAS_USER_SEEN_SB_MOTD, 1);
    if (progressBarEvent) EventAnalytics::LogEventInfoViewViewedWithMilestone(*progressBarEvent, CurrentMilestoneOrder());
}

void TopBarEvent::OnMOTDPlayButtonClick() { LeaveMOTDPopupFor(Call<&DashboardConfig::OnLevelButtonClick, false>); }

void TopBarEvent::OnMOTDInfoButtonClick() {
    LeaveMOTDPopupFor([self = Ref(this)] {
        if (self) self->Run(self->OnZuziruzUzazuProgressClick(true));
    });
}

void TopBarEvent::LeaveMOTDPopupFor(std::function<void()> action) {
    if (progressBarEvent)
        EventAnalytics::LogEventInfoViewCTAClickedWithMilestone(*progressBarEvent, Constants::AnalyticsConstants::Home::PLAY,
                                                                CurrentMilestoneOrder(), false);
    CloseMOTDPopup(std::move(action));
}

void TopBarEvent::CloseMOTDPopup(std::function<void()> action) {
    ClickAndCloseSound();
    Extends::ClosePopup(MOTDPopup->Object(), std::move(action));
}

// ---- The ladder ----

Task<> TopBarEvent::OpenLadderPopup() {
    SBPopup = co_await Ensure(SBPopup);
    if (!SBPopup || !progressBarEvent) co_return;
    UpdateEventUI(*SBPopup->Bar);
    AudioManager::Instance->OnPopupOpenSound(0);
    const Running opening = Extends::OpenPopup(SBPopup->Object());
    FillLadder();
    co_await opening;
    if (progressBarEvent)
        EventAnalytics::LogEventProgressUIViewedWithMilestone(*progressBarEvent, CurrentMilestoneOrder(), false);
}

void TopBarEvent::FillLadder() {
    Zadivavor::Event::Steps steps;
    for (const Shared<Milestone>& step : progressBarEvent->GetMilestones()) {
        steps.AddAll(progressBarEvent->GetOptionalMilestonesForIndex(step->MilestoneOrder));
        steps.Add(step);
    }
    SceneObject& rows = *SBPopup->LadderContent;
    while (rows.ChildCount() < steps.Count()) Templates::Make("TopBar/Step", rows);
    const int current = steps.IndexOf(progressBarEvent->GetCurrentMilestone());

    for (int index = 0; index < rows.ChildCount(); index++) {
        const Ref<SceneObject> row = rows.Child(index);
        row->SetActive(steps.Has(index));
        if (!steps.Has(index)) continue;
        const Ref<TopBarEventRewardItem> item = row->Get<TopBarEventRewardItem>();
        const bool isCompleted = progressBarEvent->IsMilestoneCompleted(steps[index]);
        item->Initialize(*steps[index], isCompleted, index == current, index == steps.Count() - 1);
        const Ref<Button> tile = item->tooltipButton->Get<Button>();
        tile->Tap.Clear();
        if (!isCompleted) tile->Tap.Add(this, [this, step = steps[index], row] { OnStepClick(step, row); });
    }
    Ui::Arrange();
    SBPopup->Viewport->SetPosition(SBPopup->Viewport->PositionOf(*rows.Child(current)));
}

void TopBarEvent::OnStepClick(Shared<Milestone> step, Ref<SceneObject> row) {
    Click();
    if (!progressBarEvent) return;
    EventAnalytics::LogEventProgressMilestoneClicked(
        progressBarEvent->Id, progressBarEvent->UserProgress->EventStartTimeInUTCString, CurrentMilestoneOrder());
    const Ref<TopBarEventRewardItem> item = row->Get<TopBarEventRewardItem>();
    if (!IsVisibleEnough(*item->tooltipButton, SBPopup->Viewport->Object())) return;
    item->rewardLockedAnimator->Play(Constants::ANIMATIONS::LOCK);
    SBPopup->StepTooltip->Show(*step, *item->tooltipButton);
}

void TopBarEvent::OnSBPopupInfoClick() {
    ClickAndCloseSound();
    if (progressBarEvent) EventAnalytics::LogEventProgressInfoClickedWithoutClass(*progressBarEvent, CurrentMilestoneOrder());
    Extends::ClosePopup(SBPopup->Object(), [self = Ref(this)] {
        if (self) self->Run(self->OpenMOTDPopup(false));
    });
}

void TopBarEvent::OnSBPopupCloseButtonClick() {
    ClickAndCloseSound();
    SBPopup->StepTooltip->Bubble()->Hide();
    Extends::ClosePopup(SBPopup->Object());
}
