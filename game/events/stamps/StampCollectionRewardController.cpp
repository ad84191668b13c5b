#include "game/events/stamps/StampCollectionRewardController.h"

#include "engine/content/Templates.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/events/EventManager.h"
#include "game/events/stamps/StampCollectionEventController.h"
#include "game/events/stamps/StampCollectionEventUserProgress.h"
#include "game/events/stamps/StampCollectionPack.h"
#include "game/events/stamps/envelopes/EnvelopeOpening.h"
#include "game/events/stamps/envelopes/EnvelopeScreen.h"
#include "game/foundation/Persist.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/record/EventUserProgressCollection.h"
#include "game/rewards/RewardHelper.h"
#include "game/rewards/TapPrompt.h"

using Controller = StampCollectionRewardController;

COMPONENT(StampCollectionRewardController);

static const Ref<StampCollectionEventController>& stamps = StampCollectionEventController::Instance;

void Controller::OnCreate() {
    if (!Persist(*this)) SceneObject::Destroy(Object());
}

bool Controller::ShouldShowRewards() const try {
    const auto& progress = EventManager::AllProgress().StampCollection;
    return progress && !progress->Id.empty() && !progress->RewardEnvelopeDetailsList.empty();
} catch (...) {
    AnalyticsSDK::LogException("StampCollectionRewardController.ShouldShowRewards");
    return false;
}

void Controller::AddEnvelopeRewardToQueue(const std::string& envelopeName) {
    const auto& progress = EventManager::AllProgress().StampCollection;
    if (!progress) return;
    progress->RewardEnvelopeDetailsList.Add({envelopeName});
    ServerConfig::Instance->SaveLocalData();
}

void Controller::SetupEntryRewardsScreen() { isEntryReward_ = true; }
void Controller::SetupMonthlyPassRewardsScreen(const std::string& passName) { passName_ = passName; }

// ---- Showing ----

static bool CanOpenNext() try {
    const auto progress = stamps && stamps->GetCollection() ? stamps->GetUserStampCollectionEventProgress() : nullptr;
    if (!progress || progress->RewardEnvelopeDetailsList.empty()) return false;
    stamps->SetPacksInUserProgress();
    return EnvelopeOpening::CanOpenNext(stamps->GetCollection()->Packs, *progress);
} catch (...) {
    AnalyticsSDK::LogException("StampCollectionRewardController.ShowRewardAnimation");
    return false;
}

void Controller::ShowReward(std::function<void()> OnComplete) {
    // Those who still wait went away with their home screen.
    if (!opening_) completions_.clear();
    if (OnComplete) completions_.push_back(std::move(OnComplete));
    if (opening_) return;
    if (CanOpenNext())
        opening_ = stamps->Run(OpenAll());
    else
        Complete();
}

Task<> Controller::ShowRewardAndWait() {
    if (!Instance) co_return;
    Instance->ShowReward();
    co_await Instance->opening_;
}

Task<> Controller::OpenEnvelopesAmong(List<Reward> paid) {
    if (HasEnvelope(paid)) co_await ShowRewardAndWait();
}

bool Controller::HasEnvelope(const List<Reward>& rewards) {
    return std::ranges::any_of(rewards, RewardHelper::IsRewardTypeStampEnvelope, &Reward::Name);
}

Task<> Controller::OpenAll() {
    Ref<SceneObject> shown;
    try {
        const RewardShowTime time;
        for (bool isFirst = true; CanOpenNext(); isFirst = false) {
            shown = Templates::Make("StampCollection/EnvelopeScreen");
            const Ref<EnvelopeScreen> screen = shown->Get<EnvelopeScreen>();
            if (std::exchange(isEntryReward_, false))
                screen->SayThatCollectionBegins();
            else if (!passName_.empty())
                screen->SayThatItComesFromPass(passName_);
            co_await screen->Present(isFirst);
            if (!CanOpenNext()) co_await screen->Leave();
            SceneObject::Destroy(shown);
        }
    } catch (...) {
        AnalyticsSDK::LogException("StampCollectionRewardController.ShowRewardAnimation");
        SceneObject::Destroy(shown);
    }
    opening_ = {};  // a completion may ask for the next envelopes at once
    Complete();
}

void Controller::Complete() {
    isEntryReward_ = false;
    passName_.clear();
    for (const auto& completion : std::exchange(completions_, {})) try {
            completion();
        } catch (...) {
            AnalyticsSDK::LogException("StampCollectionRewardController.ShowRewardAnimation");
        }
}
