#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "game/rewards/Reward.h"

// Opens the envelopes that wait in the player's stamp album, and lives as long as the app. An envelope is paid like any reward,
// which only queues it; whoever paid it has it opened when their own show is over:
//   const Payment paid = Pay(rewards, mark);
//   co_await ShowChest(paid);
//   co_await StampCollectionRewardController::OpenEnvelopesAmong(paid.Rewards());
class StampCollectionRewardController : public Component {
public:
    static inline Ref<StampCollectionRewardController> Instance;

    bool ShouldShowRewards() const;  // envelopes are waiting, and there is an album for them
    void AddEnvelopeRewardToQueue(const std::string& envelopeName);

    // Opens all that wait, one after the other and above any popup; it hears taps whoever has locked the input.
    // Every caller's action runs once, after the last envelope, or at once when none can be opened: they stay queued then.
    void ShowReward(std::function<void()> OnComplete = nullptr);
    static Task<> ShowRewardAndWait();                    // the same for a routine
    static Task<> OpenEnvelopesAmong(List<Reward> paid);  // and only if there is one among them
    static bool HasEnvelope(const List<Reward>& rewards);

    // Before ShowReward: the screen says where the envelopes come from.
    void SetupEntryRewardsScreen();
    void SetupMonthlyPassRewardsScreen(const std::string& passName);

private:
    void OnCreate() override;
    Task<> OpenAll();
    void Complete();

    std::vector<std::function<void()>> completions_;
    Running opening_;
    bool isEntryReward_ = false;
    std::string passName_;
};
