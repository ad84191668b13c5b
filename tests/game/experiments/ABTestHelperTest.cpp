#include "game/experiments/ABTestHelper.h"

#include <gtest/gtest.h>

#include "backend/Server.h"
#include "engine/data/Preferences.h"
#include "game/abtest/Records.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/experiments/NewUserGrantExperimentHelper.h"
#include "game/foundation/Launch.h"
#include "tests/game/experiments/Configured.h"

using namespace Configured;
using ExperimentHelper::IsCampaignExperimentFetchPending, ExperimentHelper::IsCampaignExperimentLoadPending;

static void Validate(Game& game, const char* campaign) {
    Preferences::SetText("user_unique_id", "player");
    Preferences::SetText("campaign_name", campaign);
    Preferences::SetInt("is_campaign_name_validation_pending", 1);
    ABTestHelper::ValidateUserInstallCampaign();
    game.Pass(1);
}

TEST(ABTestHelper, APendingIdStaysUntilTheServiceHasIt) {
    Live([](Game& game) {
        Prepare(game);
        auto identity = ABTestHelper::GetAllPlayerPrefs();
        identity.ShouldCallSetUIdToServer = true;
        ABTestHelper::SetAllPlayerPrefs(identity);
        const auto isPendingAfterRetry = [&](const char* pending) {
            Preferences::SetText("pendingSetUId", pending);
            Finish(game, ABTestHelper::RetryPendingSetUId());
            return Preferences::Has("pendingSetUId");
        };
        Preferences::SetText("user_unique_id", "player");
        game.Backend().Misbehave({.Path = "/experiments/user/setUId", .Status = 500});
        EXPECT_FALSE(isPendingAfterRetry("somebody else"));
        EXPECT_EQ(ABTestHelper::GetAllPlayerPrefs().UId, "");
        EXPECT_TRUE(isPendingAfterRetry("player"));
        EXPECT_FALSE(isPendingAfterRetry("player"));
    });
}

TEST(ABTestHelper, ACampaignIsAskedAboutUntilTheServiceAnswers) {
    Live([](Game& game) {
        Prepare(game);
        Validate(game, "spring");
        EXPECT_FALSE(Reported("segments", "campaign", "backend")) << "the start has no experiments yet";

        Launch::Current.isExperimentFetched = true;
        game.Backend().Misbehave({.Path = "/experiments/user/validate-campaign", .Status = 500});
        Validate(game, "spring");
        EXPECT_EQ(Reported("segments", "campaign", "backend").value().value3, "spring");
        EXPECT_TRUE(Preferences::Has("campaign_name"));

        Validate(game, "spring");
        EXPECT_EQ(Reported("segments", "campaign", "backend").value().order, "successful");
        EXPECT_FALSE(Preferences::Has("campaign_name") || Preferences::Has("is_campaign_name_validation_pending"));
        EXPECT_FALSE(IsCampaignExperimentLoadPending);
    });
}

TEST(ABTestHelper, ACampaignWithASegmentChangesTheVariants) {
    Live([](Game& game) {
        Start(game);
        ABTestHelper::SetUId("player");
        game.Backend().Misbehave({.Path = "/experiments/user-experiment/v4/all", .Status = 500});
        Validate(game, "welcome_gift");
        EXPECT_EQ(Reported("segments", "campaign", "backend").value().value, 201);
        EXPECT_TRUE(IsCampaignExperimentFetchPending) << "the fetch failed";

        Finish(game, ExperimentHelper::FetchExperimentData());
        EXPECT_FALSE(IsCampaignExperimentFetchPending);
        EXPECT_FALSE(NewUserGrantExperimentHelper::IsNewUserGrantEnabled());
        Finish(game, ExperimentHelper::LoadExperimentData());
        EXPECT_FALSE(IsCampaignExperimentLoadPending);
        EXPECT_TRUE(NewUserGrantExperimentHelper::IsNewUserGrantEnabled());
        EXPECT_EQ(Assignment("new_user_grant", "reassigned").value().value3, "1:1");
    });
}
