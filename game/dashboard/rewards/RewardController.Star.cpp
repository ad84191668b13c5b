#include "game/rewards/RewardController.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Particles.h"
#include "engine/motion/Sequence.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Text.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/dashboard/DashboardScore.h"
#include "game/dashboard/DashboardUI.h"
#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/dashboard/rewards/CreditController.h"
#include "game/device/AudioManager.h"
#include "game/device/HapticManager.h"
#include "game/events/vezavorerez/VezavOrerezAnalytics.h"
#include "game/events/vezavorerez/VezavOrerezButtonController.h"
#include "game/events/vezavorerez/VezavOrerezDashboardShieldRewardView.h"
#include "game/events/vezavorerez/VezavOrerezEventController.h"
#include "game/events/vezavorerez/VezavOrerezEventUserProgress.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Animations.h"
#include "game/foundation/constants/Rewards.h"
#include "game/hud/Wallet.h"
#include "game/match/LevelDifficultyIndicator.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/EventUserProgressCollection.h"
#include "game/playerdata/record/ServerData.h"
#include "game/rewards/RewardKind.h"
#include "game/rewards/RewardTargets.h"
#include "game/rewards/Shows.h"
#include "game/win/LevelWin.h"

using namespace ServerDataConfig;
namespace Words = Constants::AnalyticsConstants;

// ---- The counters at home follow what is paid ----

ENLIST(Payment::Changed, [](float seconds) {
    if (DashboardScore::Instance) DashboardScore::Instance->ScoreUpdate(TotalCoins(), TotalStars(), TotalTrophies(), seconds);
});

// ---- What analytics hear ----

static void LogLevelRewardsEvent() {
    const auto [level, attempts] = LevelWin::GetWonLevel();
    AnalyticsSDK::LogActivityEvent(
        Constants::AnalyticsEvents::UI_ACTION,
        {.kingdom = Words::ScreenName::HOME, .phylum = Words::Game::LEVEL_REWARD_GRANTED, .order = level, .family = attempts});
}

static void LogShields(int count) try {
    const auto& controller = VezavOrerezEventController::Instance;
    const Shared<VezavOrerezEventUserProgress> league = controller ? controller->GetUserEventProgress() : nullptr;
    if (!league) return;
    VezavOrerezAnalytics::LogShieldDoober(league, count, league->ShieldCount, league->RoundNumber - 1,
                                          RewardController::GetLastLevelWonAttemptCount());
} catch (...) {
    AnalyticsSDK::LogException("RewardController.CollectShield.LogShieldDoober");
}

// The reward of a won level in the middle of the home screen: a wallet that pours its coins into the counter, and beside it the
// star, or the league's shields, that fly to theirs. All of it is paid when the show begins.
class LevelRewardView : public Component {
public:
    Task<> CollectStar(Payment paid, std::function<void()> action);
    Task<> CollectShield(Payment paid, std::function<void()> action, int count);

private:
    Task<> Present(Payment paid, Ref<SceneObject> prize);
    Task<> EmptyWallet(Payment paid, bool isForShieldAnimation);
    Task<> FlyStar(Vector3 target);
    Task<> FlyShield(Vector3 target);

    Ref<::Wallet> Wallet = InScene("Wallet");
    Ref<SceneObject> LevelStar = InScene("LevelStar"), StarsShadow = InScene("StarsShadow"), Shine = InScene("Shine");
    Ref<VezavOrerezDashboardShieldRewardView> LevelShield = InScene("LevelShield");
    Setting<Ease> S1{"S1", Ease::InSine}, S2{"S2", Ease::InSine}, ShieldScaleCurve{"ShieldScaleCurve", Ease::InCubic};
    Setting<float> ShieldScaleAnimationAnticipation{"ShieldScaleAnimationAnticipation", 0.16f};
    Setting<float> ShieldMidScale{"ShieldMidScale", 1.5f}, ShieldMidScaleDuration{"ShieldMidScaleDuration", 0.2f};
    Setting<float> ShieldEndScale{"ShieldEndScale", 0.4f}, ShieldEndScaleDuration{"ShieldEndScaleDuration", 0.4f};
    Setting<float> ShieldAnimationDuration{"ShieldAnimationDuration", 0.8625f};
};
COMPONENT(LevelRewardView);

static void Rest(SceneObject& object) {
    object.SetAngles({});
    object.SetScale(1);
    object.SetPosition({});
    object.SetActive(true);
}

Task<> LevelRewardView::Present(Payment paid, Ref<SceneObject> prize) {
    for (const Ref<SceneObject>& one : {LevelStar, StarsShadow, Ref<SceneObject>(LevelShield)}) one->SetActive(false);
    Wallet->walletValue = paid.Coins();
    Wallet->Wallet_Coin_Txt->SetText(std::to_string(paid.Coins()));
    for (const Ref<SceneObject>& one : {Ref<SceneObject>(Wallet->Wallet_Coin_Txt), Ref<SceneObject>(Wallet), Shine})
        one->SetActive(true);
    Rest(*prize);
    PunchScale(prize, {0.3f, 0.3f, 0.3f}, 0.25);
    if (prize == LevelStar) {
        Rest(*StarsShadow);
        PunchScale(StarsShadow, {0.3f, 0.3f, 0.3f}, 0.25);
    }
    co_await RealSeconds(0.016);
    AudioManager::Instance->Play_ScoreItemCenterClip();
    RewardController::Sparkle("StarExplosion", prize->WorldPosition());
    co_await RealSeconds(0.3);
}

// Gently, as a tutorial may follow with a shade of its own.
static void ShadeHome(bool isOn) {
    const Ref<SceneObject> shade = DashboardUI::Instance->OverlayHUD;
    const Ref<FadeGroup> group = shade->Get<FadeGroup>();
    Stop(group);
    shade->SetActive(true);
    if (isOn) return void(FadeTo(group, 1, 0.2).From(0));
    FadeTo(group, 0, 0.3).Then([shade] { shade->SetActive(false); });
}

static bool PaysAFullWallet(int level) {
    const LevelDifficulty difficulty = LevelDifficultyIndicator::GetLevelDifficulty(level);
    return difficulty == LevelDifficulty::HARD || difficulty == LevelDifficulty::SUPER_HARD ||
           difficulty == LevelDifficulty::BONUS;
}

Task<> LevelRewardView::EmptyWallet(Payment paid, bool isForShieldAnimation) {
    using namespace Constants::ANIMATIONS;
    co_await Seconds(0.07);
    const auto onCoinRewardsAdded = [view = Ref(this), isForShieldAnimation] {
        view->Wallet->Object().SetActive(false);
        if (!isForShieldAnimation) view->Object().SetActive(false);
        ShadeHome(false);
    };
    ShowCoins({}, {.From = Wallet->Object().Find("Mouth"),
                   .Count = RewardController::CoinsOfAWallet,
                   .Explodes = false,
                   .AllLanded = onCoinRewardsAdded});
    Wallet->WalletAnimator->Play(PaysAFullWallet(RewardController::GetLastLevelWonIndex()) ? WALLET_FULL_TO_EMPTY
                                                                                           : WALLET_HALF_TO_EMPTY);
    co_await Seconds(0.8);
    Wallet->Wallet_Coin_Txt->Object().SetActive(false);
    co_await Seconds(0.15);
    paid.Land(Constants::Rewards::COINS, 0.2f * RewardController::CoinsOfAWallet);
    // The shields stay a little longer: they take the middle when the wallet has gone.
    if (isForShieldAnimation) MoveTo(LevelShield, InWorld(Shine->WorldPosition()), 0.4, Ease::InOutQuad).After(0.5);
    co_await Seconds(1.3);
    AnalyticsSDK::SendEventsToServer(false);
}

static void Land(const std::function<void()>& action) {
    HapticManager::TriggerHaptic(HapticManager::HapticType::Light);
    if (action) action();
    AudioManager::Instance->Play_RewardClip();
    LogLevelRewardsEvent();
}

// ---- The star ----

Task<> LevelRewardView::FlyStar(Vector3 target) {
    constexpr double Delay = 0.15, First = 0.8625, Second = 0.8475;
    const Vector3 way = target - LevelStar->WorldPosition();
    for (const Ref<SceneObject>& one : {LevelStar, StarsShadow}) {
        Finish(one);
        // Two moves that add up to the way: it dips, and swings up to the counter.
        MoveBy(one, {0, way.y, 0}, Second, S2).After(Delay).RealTime();
        MoveBy(one, {way.x, 0, 0}, First, S1).After(Delay).RealTime();
        ScaleTo(one, 0.4f, First, Ease::InQuad).After(Delay).RealTime();
        RotateBy(one, float(-360 * First / 0.6), First, Ease::Linear).After(Delay).RealTime();
    }
    ScaleTo(Shine, 0, 0.4).After(Delay).RealTime();
    co_await RealSeconds(Delay + First);
    LevelStar->SetActive(false);
    StarsShadow->SetActive(false);
}

Task<> LevelRewardView::CollectStar(Payment paid, std::function<void()> action) {
    co_await Present(paid, LevelStar);
    RewardController::OfScene()->Run(EmptyWallet(paid, false));
    AudioManager::Instance->Play_CoinOutFromTreasureBoxClip();
    const Vector3 target = RewardTargets::OfScene().StarsTargets->WorldPosition();
    co_await FlyStar(target);

    paid.Land(RewardKind::Star);
    if (CurrentLevelIndex() == CreditController::FirstCreditsLevel && CreditController::Instance)
        CreditController::Instance->MakeFirstCreditsDue();
    Land(action);
    RewardController::Sparkle("StarExplosion", target);
    RewardController::PunchScaleAnimForRewardCollect(RewardTargets::OfScene().Stars);
}

// ---- The shields ----

Task<> LevelRewardView::FlyShield(Vector3 target) {
    LevelShield->DisableGlow();
    ScaleTo(Shine, 0, 0.4).RealTime();
    const float shrinks = ShieldAnimationDuration - ShieldMidScaleDuration - ShieldEndScaleDuration;
    co_await Sequence()
        .Append(MoveTo(LevelShield, InWorld(target), ShieldAnimationDuration, Ease::InBack))
        .Insert(ShieldScaleAnimationAnticipation, ScaleTo(LevelShield, ShieldMidScale, ShieldMidScaleDuration, ShieldScaleCurve))
        .Insert(ShieldScaleAnimationAnticipation + shrinks,
                ScaleTo(LevelShield, ShieldEndScale, ShieldEndScaleDuration, ShieldScaleCurve))
        .RealTime();
}

Task<> LevelRewardView::CollectShield(Payment paid, std::function<void()> action, int count) {
    LogShields(count);
    const bool isDoubled = LevelWin::IsDoubled();
    LevelShield->SetRewardCount(isDoubled ? count / 2 : count);
    co_await Present(paid, LevelShield);
    co_await EmptyWallet(paid, true);
    if (isDoubled) {
        co_await LevelShield->OpenTag();
        LevelShield->SetRewardCount(count);
    }

    // The league's icon is a download, which may have failed.
    const auto& league = VezavOrerezEventController::Instance;
    const Ref<VezavOrerezButtonController> icon = league ? league->EventIconButton() : nullptr;
    const Ref<SceneObject> target = icon ? icon->ShieldRewardTarget : RewardTargets::OfScene().LevelTargets;
    co_await FlyShield(target->WorldPosition());
    Land(action);
    if (icon) icon->ShieldParticles->Play();
    RewardController::PunchScaleAnimForRewardCollectWithScalePreserve(target);
    RewardController::PunchScaleAnimForRewardCollectWithScalePreserve(LevelShield);
    LevelShield->FadeOut([this] { Object().SetActive(false); });
}

// ---- The show and the home screen ----

static LevelRewardView& Shown() {
    ShadeHome(true);
    DashboardUI::Instance->LevelWalletStarPopup->SetActive(true);
    return *DashboardUI::Instance->LevelWalletStarPopup->Get<LevelRewardView>();
}

Running RewardController::CollectStar(std::function<void()> action) {
    return OfScene()->Run(Shown().CollectStar(PayLevelReward(), std::move(action)));
}

Running RewardController::CollectShield(std::function<void()> action, int count) {
    return OfScene()->Run(Shown().CollectShield(PayLevelReward(), std::move(action), count));
}

// The player has left before the show began; the next win would take the reward's place.
void RewardController::SkipLevelRewardAnimation() {
    if (ServerConfig::Instance) GrantPendingReward();
}
ENLIST(DashboardAutoOpen::OnVisitEnds, RewardController::SkipLevelRewardAnimation);
ENLIST(DashboardAutoOpen::TurnGoesOn, [] { return RewardController::IsAreaCompleteAnimation; });
