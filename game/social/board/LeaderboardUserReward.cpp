#include "game/social/board/LeaderboardUserReward.h"

#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/social/board/GroupBoard.h"
#include "game/social/leaderboard/LeaderboardRow.h"

COMPONENT(LeaderboardUserReward);

void LeaderboardUserReward::Initialize(int rank, bool isRewardClaimed) {
    try {
        const std::string medal = LeaderboardRow::GetMedalSprite(rank);
        const bool isWinner = !medal.empty();
        medalRankImage->SetSprite(medal);
        medalRankImage->Object().SetActive(isWinner);
        normalRankText->SetText(fmt::format("# {0}", rank));
        normalRankText->Object().SetActive(rank > LeaderboardRow::winners);
        giftboxImage->SetSprite(GroupBoard::GetGiftboxSprite(rank));
        giftboxImage->Object().SetActive(!isRewardClaimed);
        rewardTitle->SetActive(!isRewardClaimed);
        tickImage->SetActive(isRewardClaimed);
        outerGlow->SetActive(isWinner && !isRewardClaimed);
        giftSparkle->SetActive(isWinner && !isRewardClaimed);
    } catch (...) {
        AnalyticsSDK::LogException("LeaderboardUserReward.Initialize", std::to_string(rank), isRewardClaimed ? "True" : "False");
    }
    Object().SetActive(true);
}
