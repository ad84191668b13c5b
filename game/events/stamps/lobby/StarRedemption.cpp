#include "game/events/stamps/lobby/StarRedemption.h"

#include <fmt/format.h>

#include "engine/data/Log.h"
#include "engine/data/Random.h"
#include "game/events/EventAnalytics.h"
#include "game/events/stamps/StampAnalytics.h"
#include "game/events/stamps/StampCollectionEventUserProgress.h"
#include "game/events/stamps/StampCollectionPack.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"

namespace StarRedemption {

namespace Words = Constants::AnalyticsConstants;
using Progress = StampCollectionEventUserProgress;

static int SpareCopies(const AvailableDuplicate& stamp) { return std::max(stamp.Progress->CollectedCount - 1, 0); }

// By their ids, so that a stamp which the album no longer has is left alone.
static List<AvailableDuplicate> AllStamps(Progress& progress, const List<CollectionPack>& packs) {
    List<AvailableDuplicate> all;
    for (StampPackProgress& owned : progress.CurrentCollectionProgress) {
        const CollectionPack* pack = packs.Find([&](const CollectionPack& one) { return one.PackId == owned.PackId; });
        if (!pack) continue;
        for (StampProgress& stamp : owned.StampCollection)
            if (const StampDetails* details = pack->Stamps.Find([&](const StampDetails& one) { return one.Id == stamp.Id; }))
                all.Add({&stamp, details->Stars, details->StampType});
    }
    return all;
}

List<AvailableDuplicate> GetAvailableDuplicates(Progress& progress, const List<CollectionPack>& packs) {
    List<AvailableDuplicate> duplicates = AllStamps(progress, packs);
    duplicates.RemoveWhere(std::not_fn(SpareCopies));
    Random::Shuffle(duplicates);
    std::ranges::stable_sort(duplicates, {},
                             [](const AvailableDuplicate& one) { return std::pair(one.StampType, one.StarValue); });
    return duplicates;
}

// No duplicate is taken that is worth more than what is still owed.
static void RedeemStarsFromUserProgress(Progress& progress, const List<CollectionPack>& packs, int required) {
    List<AvailableDuplicate> duplicates = GetAvailableDuplicates(progress, packs);
    int remaining = required;
    std::string consumed;
    for (auto next = duplicates.begin(); next != duplicates.end() && remaining >= 1; ++next) {
        if (next->StarValue > remaining)
            if (const auto exact = std::ranges::find(next, duplicates.end(), remaining, &AvailableDuplicate::StarValue);
                exact != duplicates.end())
                std::iter_swap(next, exact);
        const int taken = next->StarValue < 1 ? 0 : std::min(SpareCopies(*next), remaining / next->StarValue);
        if (taken < 1) continue;
        next->Progress->CollectedCount -= taken;
        remaining -= next->StarValue * taken;
        consumed += fmt::format("{},{};", next->Progress->Id, taken);
    }
    LogSpent(Words::Home::STAMP, Words::Home::STAMP_REDEEMED, required, progress.CurrentCollectedStamps, &consumed);
}

void Spend(int cost, Progress& progress, const List<CollectionPack>* packs) {
    const int fromPrevious = std::min(progress.PreviousStampStars, cost), rest = cost - fromPrevious;
    progress.PreviousStampStars -= fromPrevious;
    progress.StampStars -= rest;
    if (rest >= 1 && packs) RedeemStarsFromUserProgress(progress, *packs, rest);
}

void LogSpent(const char* currency, const char* kingdom, int stars, int total, const std::string* stamps) {
    AnalyticsSDK::LogEconomyEvent(Constants::AnalyticsEvents::STAMP_STAR_CHEST, currency, Words::Economy::SPEND,
                                  {.kingdom = kingdom,
                                   .phylum = StampAnalytics::GetCollectionEventId(),
                                   .analyticsClass = StampAnalytics::GetCollectionEventStartDate(),
                                   .order = EventAnalytics::GetCollectionCycleInfo(),
                                   .value = stars,
                                   .value3 = stamps ? AnalyticsSDK::Text(*stamps) : std::nullopt,
                                   .totalValue = total});
}

void PrintStampCountsByStarLevel(Progress& progress, const List<CollectionPack>& packs) {
    constexpr int MostStars = 5;
    const List<AvailableDuplicate> all = AllStamps(progress, packs);
    for (const auto& [type, name, fewestStars] :
         {std::tuple(StampType::SILVER, "Silver", 1), std::tuple(StampType::GOLD, "Gold", 2)}) {
        Log::Info("\n--- {} Stamps ---", name);
        for (int stars = fewestStars; stars <= MostStars; stars++) {
            int total = 0, duplicates = 0;
            for (const AvailableDuplicate& stamp : all)
                if (stamp.StampType == type && stamp.StarValue == stars)
                    total += stamp.Progress->CollectedCount, duplicates += SpareCopies(stamp);
            Log::Info("{} {}*: Total={}, Duplicates={}, Available Stars={}", name, stars, total, duplicates, stars * duplicates);
        }
    }
}

}
