#include "tests/game/rewards/PaidOnce.h"

#include <gtest/gtest.h>
#include <sys/mman.h>

#include <filesystem>

#include "engine/Life.h"
#include "engine/data/Files.h"
#include "game/playerdata/OneSave.h"
#include "game/playerdata/ServerConfig.h"
#include "game/rewards/RewardKind.h"
#include "game/screens/ProcessConfig.h"

namespace {

// What the lives tell each other
struct Notes {
    char folder[512];
    int before[32];
    bool wasCutShort;
};

bool HasArrived() { return ProcessConfig::IsGameSceneActive() || ProcessConfig::IsDashboardSceneActive(); }

void Begin(const Claim& claim, Game& game) {
    if (claim.Start) return claim.Start(game);
    EXPECT_TRUE(game.Until([] { return HasArrived() && !ProcessConfig::Instance->IsSceneUpdating; }, 30)) << game.Seen();
}

void TakeUntil(int moment, const Claim& claim, Game& game, Notes& notes) {
    Files::Folder().copy(notes.folder, sizeof notes.folder - 1);
    Begin(claim, game);
    if (claim.Prepare) claim.Prepare(game);
    ServerConfig::Instance->SaveLocalData();
    for (int i = 0; i < claim.Pays.Count(); i++) notes.before[i] = RewardKind::Of(claim.Pays[i].Name).Balance();
    OneSave::AroundWriting.Add([&notes, moment] {
        static int passed = 0;
        if (passed++ < moment) return;
        notes.wasCutShort = true;
        FailOnUnexpectedProblems();
        Life::LeaveClocks();
        Life::End(testing::Test::HasFailure());
    });
    claim.Take(game);
}

}

void ExpectPaidOnce(const Claim& claim) {
    void* memory = mmap(nullptr, sizeof(Notes), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0);
    Notes& notes = *static_cast<Notes*>(memory);
    const Life::Legacy clocks = Life::Left();
    int moment = 0;
    do {
        SCOPED_TRACE(testing::Message() << "ended " << (moment % 2 ? "after" : "before") << " save " << moment / 2 + 1);
        notes = {};
        Life::Left() = clocks;
        Game::Live([&](Game& game) { TakeUntil(moment, claim, game, notes); }, claim.Scene);
        Game::Live(
            [&](Game& game) {
                Begin(claim, game);
                claim.Take(game);
                for (int i = 0; i < claim.Pays.Count(); i++)
                    EXPECT_EQ(RewardKind::Of(claim.Pays[i].Name).Balance() - notes.before[i], claim.Pays[i].Quantity)
                        << claim.Pays[i].Name;
            },
            claim.Scene);
        // The next round begins on a new device with a new server.
        const std::filesystem::path data = std::filesystem::path(notes.folder).parent_path();
        if (!data.filename().string().starts_with("dozarodev-test-")) break;
        for (const auto& entry : std::filesystem::directory_iterator(data)) std::filesystem::remove_all(entry);
        moment++;
    } while (notes.wasCutShort && !testing::Test::HasFailure());
    EXPECT_GT(moment, 1) << "Taking it saved nothing";
    munmap(memory, sizeof(Notes));
}
