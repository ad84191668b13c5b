#pragma once

#include <compare>
#include <functional>
#include <set>
#include <string>

#include "engine/data/List.h"

struct CollectionPack;
struct StampCollectionEventUserProgress;
struct StampDetails;
struct StampRewardConfigVariableValue;

// Where a stamp lies, in the album and in the player's progress alike.
struct StampPlace {
    int Pack = 0, Stamp = 0;
    auto operator<=>(const StampPlace&) const = default;
};

// Chooses the stamps of one envelope, by the odds of the experiment stamp_reward_config. It changes nothing but the purple
// streak.
class StampDraw {
public:
    using Odds = StampRewardConfigVariableValue;
    struct Weighted {
        List<StampPlace> Places;
        std::vector<float> Weights;  // they add up to 1, unless nothing weighs anything
        float Total = 0;             // before that was seen to
    };

    StampDraw(std::string envelope, const List<CollectionPack>& packs, StampCollectionEventUserProgress& progress)
        : currentEnvelope(std::move(envelope)), packs_(packs), progress_(progress) {}

    // The first slot of the screen that it fills, and the one after its last
    static std::pair<int, int> GetEnvelopeRange(const std::string& envelope);

    StampPlace GetStamp(int stampIndexInEnvelope);  // none twice, unless the odds are unusable
    static StampPlace GetRandomStampFallback();
    void UpdatePurpleEnvelopeKCounter(bool hasNewStampGranted);

    float CalculateNSP(int stampIndexInEnvelope, const Odds& config) const;  // the chance of a new stamp, in percent
    Weighted GenerateStampProbabilities(List<StampPlace> candidates, const Odds& config) const;
    static StampPlace SelectWeightedRandom(const Weighted& weighted);
    void LogDropRateProbabilities(const Weighted& weighted, StampPlace selected) const;  // for who tunes the odds

private:
    StampPlace Choose(int stampIndexInEnvelope) const;
    StampPlace GetMissingStamp(int stampIndexInEnvelope, const Odds& config) const;
    StampPlace GetAnyStamp(int stampIndexInEnvelope, const Odds& config) const;
    StampPlace SelectStampByProbability(List<StampPlace> candidates, const Odds& config) const;
    List<StampPlace> NotYetDrawn(const std::function<bool(StampPlace)>& isWanted) const;
    List<StampPlace> RareOnes() const;
    const StampDetails& At(StampPlace place) const;

    std::string currentEnvelope;
    const List<CollectionPack>& packs_;
    StampCollectionEventUserProgress& progress_;
    std::set<StampPlace> selectedStampsInCurrentEnvelope;
};
