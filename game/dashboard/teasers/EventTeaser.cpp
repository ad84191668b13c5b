/*
 * Drives a single locked icon: EnableEventForeshadow labels and shows it for a given event, and a
 * tap answers with a sound, a shake of the lock and a toast naming the unlock level. The id stored
 * when the icon is enabled is what a later tap refers to. All teasers share one toast handle, kept
 * in EventTeasers, so that a new toast replaces the one before.
 */
#include "game/dashboard/teasers/EventTeaser.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/motion/Animator.h"
#include "engine/ui/Text.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/dashboard/DashboardToast.h"
#include "game/dashboard/DashboardUI.h"
#include "game/dashboard/teasers/EventTeasers.h"
#include "game/device/AudioManager.h"
#include "game/device/HapticManager.h"
#include "game/events/EventManager.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Animations.h"
#include "game/foundation/constants/Events.h"
#include "game/localization/LocalizationData.h"
#include "game/playerdata/FirebaseData.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/remoteconfig/Constants.h"
#include "game/screens/ProcessConfig.h"

using LocalizationData::GetLocalizedString;
namespace Words = Constants::AnalyticsConstants;
namespace Animations = Constants::ANIMATIONS;

COMPONENT(EventTeaser, OnEFSIconClick);

static int UnlockLevelOf(const std::string& eventId) {
    // The wheel has no entry with EventManager, so its level comes from the constant data. Without
    // a manager an event gets -1, which both callers treat as no level.
    if (eventId == EventTeaser::Spin) return FirebaseData::ConstantData()->SpinUnlockedIndex;
    return EventManager::Instance ? EventManager::Instance->GetEventUnlockLevel(eventId) : -1;
}

void EventTeaser::EnableEventForeshadow(const std::string& eventId) {
    Id = eventId;
    // Without a positive level the label keeps its old text. Otherwise one event puts the level
    // into a translated sentence, while the others append it to a word, as in "Level 25".
    if (const int level = UnlockLevelOf(eventId); level > 0)
        Label->SetText(eventId == Constants::Event::ZuziruzUzazuV3::Id
                           ? fmt::format(fmt::runtime(GetLocalizedString(Localize::FORESHADOWING_TEXT)), level)
                           : fmt::format("{} {}", GetLocalizedString(Localize::LEVEL_TEXT), level));
    Object().SetActive(true);
    // The jigsaw has a flag of its own because it can first appear long after the other teasers
    // were seen. The icon grows in the first time and merely idles afterwards.
    const bool isKnown = eventId == Constants::Event::JigsawPuzzle::Id ? ServerDataConfig::HasUserSeenJigsawPuzzleEFS()
                                                                       : ServerDataConfig::HasUserSeenEFS();
    Get<Animator>()->Play(isKnown ? Animations::SCALE_IDLE : Animations::SCALE_UP);
}

void EventTeaser::OnEFSIconClick() {
    if (ProcessConfig::IsBusy()) return;
    // Without a manager the bare id is logged in place of the name.
    const std::string name = EventManager::Instance ? EventManager::Instance->GetEventName(Id) : Id.Get();
    AnalyticsSDK::LogActivityEvent(Constants::AnalyticsEvents::UI_ACTION,
                                   {.kingdom = Words::ScreenName::HOME, .phylum = name, .analyticsClass = Words::Home::DISABLED});
    AudioManager::Instance->Play_AreaLockButtonClip();
    HapticManager::TriggerHaptic(HapticManager::HapticType::Light);
    Lock->Play("Lock_Idle", 0);

    const int level = UnlockLevelOf(Id);
    // The tap has been logged, heard and felt by now; without a known level there is just nothing
    // for a toast to say.
    if (level < 1) return;
    DashboardUI& view = *DashboardUI::Instance;
    // A reference, not a copy: the new routine must land in the shared handle, where a tap on any
    // other teaser will find it.
    Running& toast = view.Teasers->previousToastRoutine;
    if (toast) {
        // Stopping the routine cuts it off before it can hide its own toast, so that is done here
        // by hand.
        toast.Stop();
        DashboardToast::Instance->Hide();
    }
    toast = view.Run(
        DashboardToast::Instance->Show(fmt::format(fmt::runtime(GetLocalizedString(Localize::LOCK_EVENT_TOAST)), level)));
}

bool EventTeaser::IsEventIconShown() const {
    // Looks through the siblings under the shared place and leaves itself out, or a visible teaser
    // would pass for the event's icon.
    return std::ranges::any_of(Object().Parent()->Children(),
                               [this](const SceneObject* one) { return one != &Object() && one->IsActive(); });
}
