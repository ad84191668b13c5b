#include "tests/game/meta/Meta.h"

#include "engine/device/Device.h"
#include "game/events/davi/CoinHarvestTimeHandle.h"
#include "game/meta/lives/LivesFeature.h"
#include "game/meta/spin/SpinWheelTimeHandle.h"
#include "game/playerdata/record/Harvest.h"
#include "game/playerdata/record/LivesData.h"
#include "game/playerdata/record/SpinData.h"
#include "game/store/NoAdsOfferManager.h"

using namespace Meta;

static bool IsOfferRunning() {
    EXPECT_EQ(ServerDataConfig::IsNoAdsOfferRunning(), NoAdsOfferManager::Instance->IsOfferRunning());
    return ServerDataConfig::IsNoAdsOfferRunning();
}

TEST(ClockChange, MakesNoWaitLongerOrShorter) {
    Device::SetTimeZone("CET-1CEST,M3.5.0,M10.5.0/3");
    Home home(30);
    ServerDataConfig::Harvest& timers = *ServerDataConfig::Data()->HarvestData;
    ServerDataConfig::LivesData& stock = *ServerDataConfig::GetLivesData();
    // At one o'clock by UTC they go forward, and back.
    for (const char* night : {"2027-03-28T00:30:00Z", "2027-10-30T23:50:00Z"}) {
        SCOPED_TRACE(night);
        GameClock::SetTime(*DateTime::Parse(night));
        stock.Lives = 0;
        stock.LastTimeLivesDecreasedFromMaxTimeStamp = GameClock::Now();
        ServerDataConfig::Data()->SpinData->FreeSpinLostTimes = timers.HarvestLostTimes = timers.NoAdsOfferLostTimes =
            std::to_string(GameClock::Now().ToBinary());
        const int spin = SpinWheelTimeHandle::SecondsLeft(), dog = CoinHarvestTimeHandle::SecondsLeft();

        Later(TimeSpan::FromMinutes(110));
        EXPECT_EQ(LivesFeature::TimeTillRegenTimeForLives().TotalMinutes(), 10);
        EXPECT_EQ(stock.Lives, 3);
        EXPECT_EQ(spin - SpinWheelTimeHandle::SecondsLeft(), 110 * 60);
        EXPECT_EQ(dog - CoinHarvestTimeHandle::SecondsLeft(), 110 * 60);
        timers.NoAdsOfferInfinitePowerTime = 109 * 60;
        EXPECT_FALSE(IsOfferRunning());
        timers.NoAdsOfferInfinitePowerTime = 111 * 60;
        EXPECT_TRUE(IsOfferRunning());
    }
}
