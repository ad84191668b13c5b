#include "game/developer/Words.h"
#include "engine/Journey.h"
#include "game/events/EventManager.h"
#include "game/events/stamps/StampCollectionEventUserProgress.h"
#include "game/playerdata/record/EventUserProgressCollection.h"

void Words::CollectStamps(int count) {
    StampCollectionEventUserProgress& album = *EventManager::AllProgress().StampCollection;
    album.CurrentCollectedStamps = album.CurrentCompletedPacks = 0;
    for (StampPackProgress& pack : album.CurrentCollectionProgress) {
        pack.StampsCollectedCount = pack.UnseenStampCount = 0;
        for (StampProgress& stamp : pack.StampCollection) {
            stamp = {.Id = stamp.Id, .CollectedCount = album.CurrentCollectedStamps < count};
            album.CurrentCollectedStamps += stamp.CollectedCount;
            pack.StampsCollectedCount += stamp.CollectedCount;
        }
        pack.IsPackComplete = pack.IsPackRewardClaimed = pack.StampsCollectedCount == pack.StampCollection.Count();
        album.CurrentCompletedPacks += pack.IsPackComplete;
    }
}

static Task<> Stamps(std::string count) { co_return Words::CollectStamps(std::stoi(count)); }

static const bool isWordKnown = (Journey::Register("stamps", Stamps), true);
