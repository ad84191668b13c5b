#include "game/events/zirazascastle/ZerirarCastleRewardView.h"

#include <fmt/format.h>

#include "engine/content/Strings.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Text.h"
#include "game/device/AudioManager.h"
#include "game/events/EventAnalytics.h"
#include "game/events/zirazascastle/ZerirarCastleEvent.h"
#include "game/events/zirazascastle/ZerirarCastleEventController.h"
#include "game/events/zirazascastle/ZerirarCastleEventUserProgress.h"
#include "game/events/zirazascastle/ZerirarCastleFaces.h"
#include "game/events/zirazascastle/ZerirarCastleGameManager.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Rewards.h"
#include "game/localization/LocalizationData.h"
#include "game/playerdata/ReportToDevelopers.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/rewards/Shows.h"
#include "game/rewards/TapPrompt.h"
#include "game/screens/Closing.h"
#include "game/screens/Popups.h"
#include "game/social/look/PlayerLook.h"

using Controller = ZerirarCastleEventController;
using LocalizationData::GetLocalizedString;

COMPONENT(ZerirarCastleRewardView, OnTapToContinueReward);

ENLIST(Closing::Ways, {"ZerirarCastleReward", Closing::WhenShown, Closing::By<&ZerirarCastleRewardView::OnTapToContinueReward>});

static int RoundUpToMultipleOfFive(int value) { return value % 5 == 0 ? value : value / 5 * 5 + 5; }

int ZerirarCastleRewardView::ShareOf(int prizeCoins, int numberOfWinners) {
    return numberOfWinners == 0 ? 0 : RoundUpToMultipleOfFive(prizeCoins / numberOfWinners);
}

// ---- Showing ----

void ZerirarCastleRewardView::Show(int prizeCoins, int numberOfWinners) {
    if (std::exchange(isRewardShowing, true)) return;
    FinalRewardCount = ShareOf(prizeCoins, numberOfWinners);
    NumberOfWinners = numberOfWinners;
    DuplicateNumberOfRewardCoinsText->SetText(std::to_string(FinalRewardCount));
    DuplicateRewardView->SetActive(false);
    Extends::OpenPopup(RewardView);
    Run(CountUp());

    const int others = numberOfWinners - 1;
    WillShareThisRewardText->SetText(
        others < 1    ? GetLocalizedString(Localize::ZERIRAR_CASTLE_ONLY_WINNER)
        : others == 1 ? Strings::Find("popup/zerirar_castle_sharing_with_one")
                      : fmt::format(fmt::runtime(GetLocalizedString(Localize::ZERIRAR_CASTLE_SHARING_REWARD)), others));
    UserProfile->ShowOwn();
    ShowOtherWinners(others);
}

Task<> ZerirarCastleRewardView::CountUp() {
    const auto write = [this](double coins) { NumberOfRewardCoinsText->SetText(std::to_string(static_cast<int>(coins))); };
    write(0);
    NumberOfRewardCoinsTextEfx->SetActive(false);
    co_await CountTo(this, 0, FinalRewardCount, 1, write, Ease::InQuint).After(0.4);
    write(FinalRewardCount);
    PunchScale(NumberOfRewardCoinsText->Object(), {0.2f, 0.2f, 0.2f}, 0.2, 4, 0.3f);
    NumberOfRewardCoinsTextEfx->SetActive(true);
}

// As many as there are places for.
void ZerirarCastleRewardView::ShowOtherWinners(int others) {
    for (int place = 0; const Ref<Portrait>& portrait : ProfileIconObjects) {
        SceneObject& icon = portrait->Object();
        icon.SetActive(place < others);
        if (place < others) {
            ZerirarCastleFaces::SetWinnerImage(*portrait, place);
            Finish(&icon);
            const Vector3 size = icon.Scale();
            ScaleTo(icon, size, 0.4, Ease::InOutBack).From(0.0f).After(0.8 + 0.1 * place);
        }
        place++;
    }
}

// ---- Claiming ----

void ZerirarCastleRewardView::OnTapToContinueReward() {
    const auto progress = Controller::GetUserZerirarCastleEventProgress();
    if (!progress->IsPrizeOwed()) return;
    const Payment paid = Pay({{Constants::Rewards::COINS, FinalRewardCount}}, [&] { progress->HasUserClaimedRewards = true; });
    AudioManager::Instance->OnButtonClick();
    Extends::ClosePopup(RewardView);
    Run(GiveRewardToUser(paid));
}

Task<> ZerirarCastleRewardView::GiveRewardToUser(Payment paid) {
    try {
        EventAnalytics::LogRewardClaimedEconomy(*Controller::Instance->GetZerirarCastleEvent(),
                                                {.rewardName = Constants::AnalyticsConstants::Home::COIN,
                                                 .rewardCount = FinalRewardCount,
                                                 .totalCount = NumberOfWinners - 1,
                                                 .addtionalInfo = static_cast<float>(ServerDataConfig::TotalCoins())},
                                                Controller::GetUserZerirarCastleEventProgress()->CurrentPlatform);
        co_await FlyCoins(paid);
        AudioManager::Instance->PlaySparklePopSound();
    } catch (const std::exception& problem) {
        ReportToDevelopers("GiveRewardToUser", problem);
    }
    DuplicateRewardView->SetActive(false);
    isRewardShowing = false;
    ZerirarCastleGameManager::LeadOn();
}

Task<> ZerirarCastleRewardView::FlyCoins(Payment paid) {
    const RewardShowTime show;
    DuplicateRewardView->SetActive(true);
    DuplicateRewardCoinView->SetActive(true);
    co_await Seconds(1);
    DuplicateRewardCoinView->SetActive(false);
    co_await ShowCoins(paid, {.From = DuplicateRewardView});
}
