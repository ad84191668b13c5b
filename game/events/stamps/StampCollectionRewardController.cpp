#include "game/events/stamps/StampCollectionRewardController.h"

#include "game/events/EventManager.h"
#include "game/events/stamps/StampCollectionEventUserProgress.h"
#include "game/foundation/Persist.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/record/EventUserProgressCollection.h"

COMPONENT(StampCollectionRewardController);

void StampCollectionRewardController::OnCreate() {
    if (!Persist(*this)) SceneObject::Destroy(Object());
}

bool StampCollectionRewardController::ShouldShowRewards() const {
    const auto& progress = EventManager::AllProgress().StampCollection;
    return progress && !progress->RewardEnvelopeDetailsList.empty();
}

void StampCollectionRewardController::AddEnvelopeRewardToQueue(const std::string& envelopeName) {
    const auto& progress = EventManager::AllProgress().StampCollection;
    if (!progress) return;
    progress->RewardEnvelopeDetailsList.Add({envelopeName});
    ServerConfig::Instance->SaveLocalData();
}

void StampCollectionRewardController::SetupEntryRewardsScreen() { isEntryReward_ = true; }
void StampCollectionRewardController::SetupMonthlyPassRewardsScreen(const std::string& passName) { passName_ = passName; }

// No collection can be loaded yet, so they stay queued.
void StampCollectionRewardController::ShowReward(std::function<void()> OnComplete) {
    if (OnComplete) OnComplete();
}

Task<> StampCollectionRewardController::ShowRewardAndWait() {
    if (!Instance) co_return;
    Instance->ShowReward();
    co_await Instance->opening_;
}
