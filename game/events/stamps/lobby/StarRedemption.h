#pragma once

#include <string>

#include "engine/data/List.h"

enum class StampType;
struct CollectionPack;
struct StampCollectionEventUserProgress;
struct StampProgress;

// How a chest is paid for: with the stars that were carried over, then with duplicates, which leave the album.
namespace StarRedemption {

struct AvailableDuplicate {
    StampProgress* Progress = nullptr;  // all but one of its copies may be taken
    int StarValue = 0;
    ::StampType StampType{};
};

// Silver before gold, the cheap ones first, and those that are alike in any order
List<AvailableDuplicate> GetAvailableDuplicates(StampCollectionEventUserProgress& progress, const List<CollectionPack>& packs);

// Takes exactly `cost` stars. Without the album's `packs` no stamp is taken.
void Spend(int cost, StampCollectionEventUserProgress& progress, const List<CollectionPack>* packs);
void LogSpent(const char* currency, const char* kingdom, int stars, int total, const std::string* stamps = nullptr);

void PrintStampCountsByStarLevel(StampCollectionEventUserProgress& progress, const List<CollectionPack>& packs);  // into the log

}
