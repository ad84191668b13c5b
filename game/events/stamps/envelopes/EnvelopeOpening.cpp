#include "game/events/stamps/envelopes/EnvelopeOpening.h"

#include <fmt/format.h>

#include "engine/data/Preferences.h"
#include "game/events/EventAnalytics.h"
#include "game/events/stamps/StampAnalytics.h"
#include "game/events/stamps/StampCollectionEventUserProgress.h"
#include "game/events/stamps/StampCollectionPack.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/PreferenceKeys.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/ServerData.h"

namespace EnvelopeOpening {

namespace {

namespace Home = Constants::AnalyticsConstants::Home;
using Progress = StampCollectionEventUserProgress;

// Why there is no such stamp; empty when there is.
std::string FaultOf(StampPlace place, const List<CollectionPack>& packs, const Progress& progress) {
    if (!progress.CurrentCollectionProgress.Has(place.Pack) || !packs.Has(place.Pack))
        return fmt::format("Collection index {} out of bound while opening envelope. Stamp Index {}", place.Pack, place.Stamp);
    if (!progress.CurrentCollectionProgress[place.Pack].StampCollection.Has(place.Stamp) ||
        !packs[place.Pack].Stamps.Has(place.Stamp))
        return fmt::format("Stamp index {} out of bound for collection index {} while opening envelope", place.Stamp, place.Pack);
    return "";
}

// It ends: CanOpenNext has found at least one stamp.
StampPlace Validated(StampPlace place, const List<CollectionPack>& packs, const Progress& progress) {
    for (std::string fault; !(fault = FaultOf(place, packs, progress)).empty(); place = StampDraw::GetRandomStampFallback())
        AnalyticsSDK::LogException(std::out_of_range(fault), "StampCollectionRewardController.OnTapToOpen", "checkpoint c8");
    return place;
}

void ProcessNewStamp(StampProgress& stamp, StampPackProgress& pack, Progress& progress) {
    stamp.IsNew = true;
    progress.CurrentCollectedStamps++;
    pack.UnseenStampCount++;
    Preferences::SetInt(Constants::PlayerPrefsKeys::SHOW_STAMP_COLLECTION_JEWEL_ICON, 1);

    if (++pack.StampsCollectedCount != StampCollectionPack::StampsInAPack) return;
    pack.IsPackComplete = true;
    StampAnalytics::LogMilestoneCompleteEvent(pack.PackId, ++progress.CurrentCompletedPacks);
    if (progress.CurrentCompletedPacks != StampCollectionPack::PackCount) return;
    progress.HasCompletedAllPacks = true;
    StampAnalytics::LogMilestoneCompleteEvent("", StampCollectionPack::PackCount + 1);
}

// The new stamps of an envelope, or the stars of its duplicates
struct Gain {
    std::string Ids;
    int Count = 0;

    void Add(const StampDetails& stamp, int count) {
        Ids += stamp.Id + ";";
        Count += count;
    }
    void Log(const char* currency, const std::string& envelope, int total) const {
        if (Count < 1) return;
        AnalyticsSDK::LogEconomyEvent(Constants::AnalyticsEvents::REWARD_GRANTED, currency, Home::EARN,
                                      {.kingdom = Home::EVENT,
                                       .phylum = StampAnalytics::GetCollectionEventId(),
                                       .analyticsClass = StampAnalytics::GetCollectionEventStartDate(),
                                       .order = EventAnalytics::GetCollectionCycleInfo(),
                                       .family = envelope,
                                       .value = Count,
                                       .value3 = Ids,
                                       .totalValue = total});
    }
};

}

bool CanOpenNext(const List<CollectionPack>& packs, const Progress& progress) {
    return !progress.RewardEnvelopeDetailsList.empty() && FaultOf({0, 0}, packs, progress).empty();
}

List<StampPlace> OpenNext(const List<CollectionPack>& packs, Progress& progress) {
    if (!CanOpenNext(packs, progress)) throw std::logic_error("No envelope can be opened");
    const std::string envelope = progress.RewardEnvelopeDetailsList.front().EnvelopeName;
    const auto [first, end] = StampDraw::GetEnvelopeRange(envelope);
    StampDraw draw(envelope, packs, progress);
    List<StampPlace> places;
    Gain newStamps, stars;

    for (int i = 0; i < end - first; i++) {
        const StampPlace place = Validated(draw.GetStamp(i), packs, progress);
        const StampDetails& details = packs[place.Pack].Stamps[place.Stamp];
        StampPackProgress& pack = progress.CurrentCollectionProgress[place.Pack];
        if (StampProgress& stamp = pack.StampCollection[place.Stamp]; stamp.CollectedCount++ == 0) {
            ProcessNewStamp(stamp, pack, progress);
            newStamps.Add(details, 1);
        } else {
            progress.StampStars += details.Stars;
            stars.Add(details, details.Stars);
        }
        places.Add(place);
    }
    draw.UpdatePurpleEnvelopeKCounter(newStamps.Count > 0);
    progress.RewardEnvelopeDetailsList.RemoveAt(0);
    ServerDataConfig::Player().hasSeenStampFTUI = true;
    ServerConfig::Instance->SaveLocalData();

    newStamps.Log(Home::STAMP, envelope, progress.CurrentCollectedStamps);
    stars.Log(Home::STAMP_STAR, envelope, progress.StampStars);
    return places;
}

}
