/*
 * Checks the object pools and the particle helpers built on them. A pool copies a source object,
 * hands copies out, and on return resets and keeps them, up to its limit. The tests take and
 * return objects by key and look at the spare count, at the state of what comes back, and at
 * whether a Ref has become empty, which tells that its object was destroyed. The second half plays
 * effects from a pool through proxies and ParticlePoolHelper, where showing, hiding or destroying
 * the surroundings decides when an effect ends.
 */
#include "game/foundation/pools/ObjectPoolManager.h"

#include <gtest/gtest.h>

#include "engine/motion/Body.h"
#include "engine/motion/Particles.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Image.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/foundation/constants/Pools.h"
#include "game/foundation/pools/IPoolable.h"
#include "game/foundation/pools/LoopingParticleProxy.h"
#include "game/foundation/pools/ParticleEffectProxy.h"
#include "game/foundation/pools/ParticlePoolHelper.h"
#include "game/foundation/pools/ResettableHierarchy.h"
#include "tests/Game.h"

namespace {

std::string heard;

// Writes down when it is made, taken and returned, so the tests can compare the order of the
// calls.
class Coin : public Component, public IPoolable {
public:
    void OnRetrievedFromPool() override { heard += "taken "; }
    void OnReturnedToPool() override { heard += "back "; }

private:
    void OnCreate() override { heard += "made "; }
};
COMPONENT(Coin);

struct Pools : testing::Test {
    Game game{"Startup/Persistent"};
    ObjectPoolManager& pools = *ObjectPoolManager::Instance;
    Ref<SceneObject> source = SceneObject::Create("Coin");
    Ref<SceneObject> place = SceneObject::Create("Place");

    void SetUp() override {
        source->SetActive(false);
        SceneObject::Create("Shine", source)->Add<Image>();
        source->Add<Coin>();
        source->Add<Body>();
        source->SetActive(true);
        // Drops what the source itself wrote, so that just the pool's copies are heard from here
        // on.
        heard.clear();
        // Two copies are made by a plain PreWarmPool, and three spares are the most the pool
        // keeps.
        pools.CreatePool("Coins", source, 2, 3);
    }
    // Runs after each test here, so even the deliberate misuse in them must not report an
    // exception.
    void TearDown() override { EXPECT_TRUE(AnalyticsSDK::Reported("dev_exception_event").empty()); }
};

}

TEST_F(Pools, WhatComesBackIsAsItWasMade) {
    pools.PreWarmPool("Coins");
    EXPECT_EQ(pools.SpareCount("Coins"), 2);
    EXPECT_EQ(heard, "back back ");  // none has come to life yet
    heard.clear();

    Ref<SceneObject> coin = pools.GetFromPool("Coins", place, Vector3(10, 20, 0));
    EXPECT_EQ(heard, "made taken ");
    EXPECT_TRUE(coin->IsActiveInScene() && coin->Parent() == place);
    EXPECT_EQ(coin->Position(), Vector3(10, 20, 0));

    // Everything up to the return spoils the copy: the child is moved away, hidden, scaled and
    // blackened, and the coin is turned, tweened and set in motion.
    const Ref<SceneObject> shine = coin->Child(0);
    shine->SetParent(place);
    shine->SetActive(false);
    shine->SetScale(3);
    shine->Get<Image>()->SetColor(Color::Black);
    coin->SetAngles({0, 0, 45});
    MoveTo(coin, Vector2(500, 0), 1);
    coin->Get<Body>()->SetVelocity({100, 0});
    pools.ReturnToPool("Coins", coin);
    EXPECT_FALSE(coin->IsActiveInScene());

    EXPECT_EQ(pools.GetFromPool("Coins", place), coin);  // the latest one first
    // Gives a tween or velocity that had outlived the return time to move the coin, which must
    // still be at zero.
    game.Pass(0.5);
    EXPECT_EQ(coin->Position(), Vector3());
    EXPECT_EQ(coin->Angles(), Vector3());
    EXPECT_EQ(coin->Child(0), shine);
    EXPECT_TRUE(shine->IsActiveInScene());
    EXPECT_EQ(shine->Scale(), Vector3(1, 1, 1));
    EXPECT_EQ(shine->Get<Image>()->Color(), Color::White);
}

TEST_F(Pools, KeepNoMoreThanTheyShould) {
    pools.PreWarmPool("Coins", 5);
    EXPECT_EQ(pools.SpareCount("Coins"), 3);
    const Ref<SceneObject> stranger = SceneObject::Create("Stranger"), homeless = pools.GetFromPool("Coins");
    pools.ReturnToPool("Coins", stranger);
    pools.ReturnToPool("Hearts", homeless);
    // Both are destroyed: the stranger did not come from this pool, and there is no pool named
    // Hearts for the other.
    EXPECT_FALSE(stranger || homeless);
    pools.ClearPool("Coins");
    EXPECT_FALSE(pools.PoolExists("Coins") || pools.GetFromPool("Coins"));
    EXPECT_FALSE(pools.Object().Find("PooledObjects/Pool_Coins")) << "each level makes its pools anew";
}

TEST_F(Pools, ASimilarKeyFindsItsTemplate) {
    // No pool was made under this key, but it contains "Coins", so that source is used and a pool
    // of its own is opened for it.
    EXPECT_TRUE(pools.GetFromPool("CardMatchCoins"));
    EXPECT_TRUE(pools.PoolExists("CardMatchCoins"));
    EXPECT_FALSE(pools.GetFromPool("Hearts"));
}

TEST_F(Pools, AStoreRewardMustBeWhole) {
    pools.CreatePool(Constants::PoolKeys::STORE_REWARD, source, 1, 5);
    const Ref<SceneObject> coin = pools.GetFromPool(Constants::PoolKeys::STORE_REWARD);
    pools.ReturnToPool(Constants::PoolKeys::STORE_REWARD, coin);
    // The same source is reused as a plain coin, but under this key the returned copy is destroyed
    // instead of kept.
    EXPECT_FALSE(coin);
}

// ---- Sparks ----

namespace {

struct Effects : Pools {
    Ref<SceneObject> screen = SceneObject::Create("Screen"), spot = SceneObject::Create("Spot", screen);

    void SetUp() override {
        Pools::SetUp();
        const Ref<SceneObject> sparks = SceneObject::Create("Sparks");
        sparks->SetActive(false);
        // Each effect throws 5 particles, the number that the overrides below are measured
        // against.
        sparks->Add<Particles>()->burst = Range{5, 5};
        pools.CreatePool("Sparks", sparks, 1, 10);
    }
    // Effects are placed below the spot while they play, so its children are the running ones.
    int Playing() const { return spot->ChildCount(); }
    void Blink(const Ref<SceneObject>& object) {
        object->SetActive(false);
        game.Pass(0.05);
        object->SetActive(true);
    }
};

}

TEST_F(Effects, AProxyFiresWhenItAppearsItself) {
    // Kept hidden until the proxy has its key, delay and overrides, because it fires as it
    // appears.
    spot->SetActive(false);
    const Ref<ParticleEffectProxy> proxy = spot->Add<ParticleEffectProxy>();
    proxy->poolKey = std::string("Sparks");
    proxy->returnDelay = 0.5f;
    proxy->overrides = ParticleSystemOverrides{Json::Object({{"burst", "9"}, {"scale", "2"}})};
    spot->SetScale(3);
    spot->SetActive(true);
    ASSERT_EQ(Playing(), 1);
    game.Pass(0.1);
    const Ref<SceneObject> effect = spot->Child(0);
    EXPECT_EQ(effect->Get<Particles>()->Count(), 9);
    // The override sets the scale to 2, not multiplied by the spot's own 3.
    EXPECT_EQ(effect->Scale(), Vector3(2, 2, 2));
    // By now 0.6 seconds have passed, more than the delay of 0.5, so the effect has gone back.
    game.Pass(0.5);
    EXPECT_EQ(Playing(), 0);

    Blink(screen);  // only with the screen around it
    EXPECT_EQ(Playing(), 0);
    Blink(spot);
    EXPECT_EQ(Playing(), 1);
    proxy->overrides = {};
    // Lets the effect return before the next one is asked for.
    game.Pass(0.6);
    Blink(spot);
    game.Pass(0.1);
    EXPECT_EQ(spot->Child(0)->Get<Particles>()->Count(), 5);  // the changes were for that one time
}

TEST_F(Effects, AChangeStartsNothingNew) {
    const Ref<Particles> stream = SceneObject::Create("Stream")->Add<Particles>();
    stream->rate = Range{5, 5};
    stream->plays = false;
    // Only the rate, which the stream already had, takes its new value. A burst is not added where
    // there was none, and "plays" does not switch the stream on.
    Apply({Json::Object({{"burst", "9"}, {"plays", "yes"}, {"rate", "7"}})}, stream->Object());
    EXPECT_EQ(stream->burst.Get(), Range());
    EXPECT_FALSE(stream->plays);
    EXPECT_EQ(stream->rate.Get(), (Range{7, 7}));
}

TEST_F(Effects, ALoopIsHeldAsLongAsItsPlaceIsShown) {
    spot->SetActive(false);
    spot->Add<LoopingParticleProxy>()->poolKey = std::string("Sparks");
    spot->SetActive(true);
    EXPECT_EQ(Playing(), 1);
    spot->SetActive(false);
    game.Pass(0.05);
    // Hiding the place returns the effect without any delay set on the proxy.
    EXPECT_EQ(Playing(), 0);
    EXPECT_EQ(pools.SpareCount("Sparks"), 1);
    spot->SetActive(true);
    SceneObject::Destroy(screen);  // and the effect with it
    game.Pass(0.05);
    EXPECT_EQ(pools.SpareCount("Sparks"), 0);
}

TEST_F(Effects, OneThatStillPlaysGoesWithItsLevel) {
    // Static, so the handler added below can read it without a capture, even if it is called after
    // this test.
    static Ref<Component> level;
    level = SceneObject::Create("Level")->Add<Particles>();
    ParticlePoolHelper::Level.Add([] { return level; });
    const Ref<SceneObject> effect = ParticlePoolHelper::PlayAndReturn("Sparks", {}, nullptr, 2);
    game.Pass(0.5);
    ASSERT_TRUE(effect);
    // The effect was due back after 2 seconds, but its level goes after 0.5 and it is destroyed
    // with it.
    SceneObject::Destroy(level->Object());
    game.Pass(0.1);
    EXPECT_FALSE(effect);
}

TEST_F(Effects, OutsideALevelNobodyReturnsThem) {
    const Ref<SceneObject> effect = ParticlePoolHelper::PlayAndReturn("Sparks", {50, 0, 0}, nullptr, 0.1f);
    EXPECT_EQ(effect->WorldPosition(), Vector3(50, 0, 0));
    game.Pass(0.5);
    // The 0.1 seconds are long over, but with no level to run the return the effect stays out
    // until StopAndReturn is called by hand.
    EXPECT_EQ(pools.SpareCount("Sparks"), 0);
    ParticlePoolHelper::StopAndReturn("Sparks", effect);
    EXPECT_EQ(pools.SpareCount("Sparks"), 1);
    // A key without a pool gives an empty Ref.
    EXPECT_FALSE(ParticlePoolHelper::PlayWithoutAutoReturn("Smoke", {}, nullptr));
}
