/*
 * Lists what the player loses by giving up a level. Small rules each answer with one item or with
 * nothing, and PrepareGiveUpItemsLost asks them in the order of display: the fixed rules, then the
 * events with the train race tickets among them, and the coins at the end. The list has an upper
 * limit, so the order also decides which items still find a place.
 */
#include <fmt/format.h>

#include <optional>

#include "game/board/LevelMapData.h"
#include "game/events/EventManager.h"
#include "game/events/IEvent.h"
#include "game/events/skydash/SkyDashEventHelper.h"
#include "game/events/trainrace/TrainRaceLogic.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/foundation/Money.h"
#include "game/foundation/constants/Events.h"
#include "game/foundation/constants/Limits.h"
#include "game/foundation/constants/Size.h"
#include "game/match/GiveUpItemCollection.h"
#include "game/match/LevelDifficultyIndicator.h"
#include "game/match/LostItem.h"
#include "game/playerdata/FirebaseData.h"
#include "game/playerdata/ReportToDevelopers.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/specials/boosters/ZovoraziBoosters.h"
#include "game/specials/pouch/WildRush.h"
#include "game/win/LevelWin.h"

using Lost = std::optional<LostItem>;

static Lost LeagueShields() {
    if (!ServerDataConfig::IsVezavOrerezRunning()) return {};
    int shields = LevelWin::GetVezavOrerezShieldCountForWin(ServerDataConfig::CurrentVezavOrerezRoundIndex(),
                                                            ServerDataConfig::CurrentLoadLevelIndex());
    // A count below one gives no entry instead of a zero.
    if (shields < 1) return {};
    return LostItem{"Vezav_Orerez_Shield-Icon", std::to_string(shields)};
}

static Lost BalloonBasket() {
    // The basket is at stake on the first attempt at a level alone.
    bool isThere = LevelMapData::Instance->map.data->IsBalloonBasketLevel && ServerDataConfig::CurrentLevelAttempts() == 1;
    return isThere ? Lost(LostItem{"Basket-icon"}) : Lost();
}

static Lost WinStreak() {
    if (!WildRush::IsAtStake()) return {};
    // The same count picks the icon and the text: a streak of 2 shows Pouch_Open_2 and "2/"
    // followed by the number of tiers.
    const int wins = WildRush::Streak();
    return LostItem{fmt::format("Pouch_Open_{}", wins), fmt::format("{}/{}", wins, Constants::Size::WILD_RUSH_TIER_COUNT)};
}

static Lost OneLife() {
    if (!ExperimentHelper::IsLivesApplicable() || ZovoraziBoosters::Instance->IsInfiniteLivesTimerOn()) return {};
    return LostItem{.icon = "Life_lost", .isCrossed = false};
}

static Lost Coins() {
    return LostItem{ExperimentHelper::IsNoBuyInEconomyAssigned() ? "DailyBonusCoin-Icon" : "Quit_Coin",
                    Money::ToMoney(static_cast<int>(FirebaseData::GetLevelRewards(ServerDataConfig::CurrentLoadLevelIndex())),
                                   MoneyFormatSeperator::Comma)};
}

void LevelDifficultyIndicator::PrepareGiveUpItemsLost(GiveUpItemCollection& collection) try {
    collection.Clear();
    auto add = [&](const Lost& item) {
        // Empty answers are skipped, and once the limit is reached further items are dropped
        // without notice.
        if (item && collection.GiveUpItems.Count() < Constants::Limit::MaxGiveUpRewardsToBeShown) collection.Add(*item);
    };
    for (Lost (*rule)() : {LeagueShields, BalloonBasket, SkyDashEventHelper::LostOnQuit, WinStreak, OneLife}) add(rule());

    // The tickets of the train race stand before all other events but the climb of the castle.
    bool areTicketsListed = false;
    auto addTickets = [&] {
        // The flag goes up at the first call even if there are no tickets to list, so the train
        // race is asked once per list.
        if (!std::exchange(areTicketsListed, true)) add(TrainRaceLogic::LostOnQuit());
    };
    if (EventManager::Instance)
        for (const Shared<IEvent>& event : EventManager::Instance->GetQuitScreenEvents()) {
            // With the castle first and another event second, the order is castle, tickets, other
            // event.
            if (event->Id != Constants::Event::ZerirarCastle::Id) addTickets();
            add(event->LostOnQuit());
        }
    // Adds the tickets if there were no events or none but the castle; otherwise this does
    // nothing.
    addTickets();
    add(Coins());
} catch (const std::exception& problem) {
    // The items added before the exception stay in the collection.
    ReportToDevelopers("PrepareGiveUpItemsLost", problem);
}
