#include "game/rewards/Shows.h"
#include "engine/motion/Tween.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/device/AudioManager.h"
#include "game/device/HapticManager.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/Rewards.h"
#include "game/foundation/constants/Time.h"
#include "game/rewards/RewardCell.h"
#include "game/rewards/RewardController.h"
#include "game/rewards/RewardKind.h"
#include "game/rewards/RewardTargets.h"
#include "game/rewards/VirevUzir_RewardCoins.h"

static constexpr float CoinsApart = 0.125f;

static Running InTheSky(Task<> flight) { return RewardController::OfScene()->Run(std::move(flight)); }

static Vector3 MiddleOf(const SceneObject& object) { return Vector3(object.ToWorld(object.Area().Center())); }

// A copy of the cell's picture in its place, above all popups; none when there is no picture.
static Ref<SceneObject> Lift(const Ref<SceneObject>& cell) {
    const Ref<SceneObject> picture = cell ? cell->Child(0) : nullptr;
    if (!picture) return nullptr;
    const Ref<SceneObject> copy = SceneObject::Clone(*picture, RewardController::OfScene());
    copy->SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
    copy->SetPivot({0.5f, 0.5f});
    copy->SetSize(picture->Size());
    copy->SetScale(picture->WorldScale());
    copy->SetWorldPosition(MiddleOf(*picture));
    copy->SetActive(true);
    picture->SetActive(false);
    return copy;
}

static void ShrinkAway(const Ref<SceneObject>& object) {
    ScaleTo(object, 0, 0.25).Then([object] { SceneObject::Destroy(object); });
}

// ---- Coins ----

static Task<> Shower(Payment paid, CoinShower shower, Vector3 from, float wait) try {
    if (wait > 0) co_await Seconds(wait);
    const auto landed = std::make_shared<int>(0);
    const auto onLanding = [=] {
        if (++*landed == 1) {
            paid.Land(Constants::Rewards::COINS);
            if (shower.FirstLanded) shower.FirstLanded();
        }
        if (*landed == shower.Count && shower.AllLanded) shower.AllLanded();
    };
    const Ref<SceneObject> target = RewardTargets::OfScene().CoinsTargets;
    if (!target) {
        for (int i = 0; i < shower.Count; i++) onLanding();
        co_return;
    }

    if (shower.Explodes) {
        RewardController::Sparkle("CoinExplosion", from);
        AudioManager::Instance->Play_CoinOutFromTreasureBoxClip();
    }
    List<Ref<VirevUzir_RewardCoins>> coins;
    for (int i = 0; i < shower.Count; i++) coins.Add(VirevUzir_RewardCoins::Take(from));
    if (shower.DelayAfterExplosion > 0) co_await Seconds(shower.DelayAfterExplosion);
    for (int i = 0; i < coins.Count(); i++) coins[i]->AddCoins(i * CoinsApart, target, shower.Explodes, onLanding);
    co_await Seconds(Constants::Time::COINS_ANIMATION_DURATION);
} catch (...) {
    AnalyticsSDK::LogException(std::runtime_error("Animate coins to HUD failed"), "AnimateCoinsToHUDForRewards");
}

static Vector3 PlaceOf(const Ref<SceneObject>& object) {
    return MiddleOf(object ? *object : RewardController::OfScene()->Object());
}

Running ShowCoins(Payment paid, CoinShower shower) { return InTheSky(Shower(paid, shower, PlaceOf(shower.From), 0)); }

Running AnimateCoinsToHUDForRewards(Payment paid, Ref<SceneObject> CoinReward, float delayAfterExplosion) {
    if (CoinReward) ScaleTo(CoinReward, 0, 0.25);
    return InTheSky(Shower(paid, {.DelayAfterExplosion = delayAfterExplosion}, PlaceOf(CoinReward), 0.125f));
}

Running AnimateCoinRewardsToHUD(Payment paid, Ref<SceneObject> CoinRewardItem) {
    if (const Ref<SceneObject> picture = Lift(CoinRewardItem)) ShrinkAway(picture);
    return ShowCoins(paid, {.From = CoinRewardItem});
}

// ---- All else ----

static Task<> Vanish(Ref<SceneObject> picture) {
    RewardController::Sparkle("StarExplosion", picture->WorldPosition());
    co_await ScaleTo(picture, picture->Scale() * 1.25f, 0.2);
    co_await ScaleTo(picture, 0, 0.3, Ease::InBack);
}

static Task<> FlyTo(Ref<SceneObject> picture, Vector3 target, float delay, float lastScale) {
    ScaleTo(picture, picture->Scale() * lastScale, 0.3, Ease::InQuad).After(delay + 0.3);
    if (const Ref<SceneObject> trail = picture->Find("TrailEffect")) trail->SetActive(true);
    co_await MoveTo(picture, InWorld(target), 0.6, Ease::InBack).After(delay);
    AudioManager::Instance->Play_ScoreItemSetUpClip();
    HapticManager::TriggerHaptic(HapticManager::HapticType::Light);
}

static Task<> FlyHome(Payment paid, Ref<SceneObject> picture, std::string name, float delay, float lifeScale) {
    try {
        const RewardTargets& targets = RewardTargets::OfScene();
        const RewardKind::Sort sort = RewardKind::Of(name).Is;
        const bool isLife = RewardHelper::IsRewardTypeInfiniteLife(name);
        const Ref<SceneObject> target = isLife ? targets.LivesHUDIcon : targets.LevelTargets;
        if (!picture) throw std::invalid_argument("The cell has no picture");
        if (sort == RewardKind::PuzzlePiece || sort == RewardKind::Envelope || !target || !target->IsActiveInScene()) {
            co_await Vanish(picture);
        } else if (isLife) {
            co_await FlyTo(picture, target->WorldPosition(), delay, lifeScale);
            RewardController::PunchScaleAnimForRewardCollect(RewardTargets::OfScene().LivesHUD);
        } else {
            co_await FlyTo(picture, target->WorldPosition(), delay, 0.6f);
            RewardController::LevelButtonBlastEfxAnimation();
        }
    } catch (...) {
        AnalyticsSDK::LogActivityEvent(Constants::AnalyticsEvents::DEV_EXCEPTION_EVENT,
                                       {.kingdom = "DashboardUI.AnimateInventoryRewardsToHUD",
                                        .phylum = "Finally",
                                        .analyticsClass = "",
                                        .order = (picture ? "c8-" : "c1-") + name,
                                        .family = AnalyticsSDK::NowText()});
    }
    SceneObject::Destroy(picture);
    paid.Land(name);
}

Running AnimateInventoryRewardsToHUD(Payment paid, Ref<SceneObject> RewardItem, const std::string& RewardName, float delay,
                                     float LifeScale) {
    return InTheSky(FlyHome(paid, Lift(RewardItem), RewardName, delay, LifeScale));
}

Running AnimateRewardToHUD(Payment paid, Ref<SceneObject> cell, const std::string& RewardName) {
    if (RewardHelper::IsRewardTypeCoin(RewardName)) return AnimateCoinRewardsToHUD(paid, cell);
    return AnimateInventoryRewardsToHUD(paid, cell, RewardName);
}

// The pictures wait for their turn in the sky, so that the screen they came from may close at once.
static Task<> FlyInTurn(Payment paid, List<std::pair<Ref<SceneObject>, std::string>> pictures, float secondsApart) {
    List<Running> flights;
    for (const auto& [picture, name] : pictures) {
        if (!flights.empty()) co_await Seconds(secondsApart);
        if (RewardHelper::IsRewardTypeCoin(name)) {
            flights.Add(ShowCoins(paid, {.From = picture}));
            ShrinkAway(picture);
        } else {
            flights.Add(InTheSky(FlyHome(paid, picture, name, 0.25f, 0.3f)));
        }
    }
    for (const Running& flight : flights) co_await flight;
}

Running AnimateRewardsToHUD(Payment paid, Ref<SceneObject> cells, float secondsApart) {
    List<std::pair<Ref<SceneObject>, std::string>> pictures;
    for (const Ref<RewardCell>& cell : cells->GetAllBelow<RewardCell>())
        if (cell->Object().IsActive() && cell->Rewards->IsActive()) pictures.Add({Lift(cell), cell->RewardName});
    return InTheSky(FlyInTurn(paid, std::move(pictures), secondsApart));
}
