#include "game/events/stamps/envelopes/StampDraw.h"

#include <fmt/format.h>

#include <map>

#include "engine/data/Random.h"
#include "game/events/EventAnalytics.h"
#include "game/events/stamps/StampAnalytics.h"
#include "game/events/stamps/StampCollectionEventUserProgress.h"
#include "game/events/stamps/StampCollectionPack.h"
#include "game/events/stamps/StampRewardConfigVariableValue.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Rewards.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"

using namespace Constants::Rewards;

static constexpr int StarsOfARareStamp = 3;

std::pair<int, int> StampDraw::GetEnvelopeRange(const std::string& envelope) {
    if (envelope == BROWN_ENVELOPE) return {2, 4};
    if (envelope == GREEN_ENVELOPE) return {0, 3};
    if (envelope == BLUE_ENVELOPE) return {1, 5};
    if (envelope == PURPLE_ENVELOPE || envelope == RED_ENVELOPE) return {0, 6};
    return {0, 0};
}

// ---- One draw ----

StampPlace StampDraw::GetStamp(int stampIndexInEnvelope) {
    return *selectedStampsInCurrentEnvelope.insert(Choose(stampIndexInEnvelope)).first;
}

StampPlace StampDraw::Choose(int stampIndexInEnvelope) const try {
    // The guide points at the first pack, which shall have something in it.
    if (stampIndexInEnvelope == 0 && !ServerDataConfig::Player().hasSeenStampFTUI) return {0, 0};
    const auto config = ExperimentHelper::GetStampRewardConfigVariableValue();
    const bool looksForNewOne = Random::Between(0, 99) <= CalculateNSP(stampIndexInEnvelope, *config);
    return looksForNewOne ? GetMissingStamp(stampIndexInEnvelope, *config) : GetAnyStamp(stampIndexInEnvelope, *config);
} catch (...) {
    AnalyticsSDK::LogException("StampCollectionRewardController.GetStamp");
    return GetRandomStampFallback();
}

float StampDraw::CalculateNSP(int stampIndexInEnvelope, const Odds& config) const {
    if (stampIndexInEnvelope == 0 && currentEnvelope == RED_ENVELOPE) return 100;
    const int beyondThreshold = progress_.PurpleEnvelopeKCounter - config.PurpleKThreshold;
    if (stampIndexInEnvelope != 0 || currentEnvelope != PURPLE_ENVELOPE || beyondThreshold < 0)
        return config.NewStampProbability * 100;
    return beyondThreshold == 0   ? config.PurpleK0Probability
           : beyondThreshold == 1 ? config.PurpleK1Probability
                                  : config.PurpleK2Probability;
}

StampPlace StampDraw::GetMissingStamp(int stampIndexInEnvelope, const Odds& config) const try {
    List<StampPlace> candidates = NotYetDrawn([this](StampPlace place) {
        return progress_.CurrentCollectionProgress[place.Pack].StampCollection[place.Stamp].CollectedCount == 0;
    });
    const auto isGold = [this](StampPlace place) { return At(place).IsGold(); };
    if (currentEnvelope == RED_ENVELOPE && stampIndexInEnvelope == 0 && candidates.Find(isGold))
        candidates.RemoveWhere(std::not_fn(isGold));
    if (candidates.empty()) candidates = RareOnes();
    if (candidates.empty()) throw std::runtime_error("Returning random stamp from Missing stamp method");
    return SelectStampByProbability(std::move(candidates), config);
} catch (...) {
    AnalyticsSDK::LogException("StampCollectionRewardController.GetMissingStamp");
    return GetRandomStampFallback();
}

StampPlace StampDraw::GetAnyStamp(int stampIndexInEnvelope, const Odds& config) const try {
    List<StampPlace> candidates;
    if (currentEnvelope == PURPLE_ENVELOPE && stampIndexInEnvelope == 0) candidates = RareOnes();
    if (candidates.empty()) candidates = NotYetDrawn([](StampPlace) { return true; });
    return candidates.empty() ? GetRandomStampFallback() : SelectStampByProbability(std::move(candidates), config);
} catch (...) {
    AnalyticsSDK::LogException("StampCollectionRewardController.GetAnyStamp");
    return GetRandomStampFallback();
}

StampPlace StampDraw::GetRandomStampFallback() {
    return {Random::Range(0, StampCollectionPack::PackCount), Random::Range(0, StampCollectionPack::StampsInAPack)};
}

void StampDraw::UpdatePurpleEnvelopeKCounter(bool hasNewStampGranted) {
    if (currentEnvelope == PURPLE_ENVELOPE)
        progress_.PurpleEnvelopeKCounter = hasNewStampGranted ? 0 : progress_.PurpleEnvelopeKCounter + 1;
}

// ---- Candidates and their weights ----

const StampDetails& StampDraw::At(StampPlace place) const { return packs_[place.Pack].Stamps[place.Stamp]; }

List<StampPlace> StampDraw::NotYetDrawn(const std::function<bool(StampPlace)>& isWanted) const {
    List<StampPlace> places;
    for (int pack = 0; pack < packs_.Count(); pack++)
        for (int stamp = 0; stamp < packs_[pack].Stamps.Count(); stamp++)
            if (isWanted({pack, stamp}) && !selectedStampsInCurrentEnvelope.contains({pack, stamp})) places.Add({pack, stamp});
    return places;
}

List<StampPlace> StampDraw::RareOnes() const {
    return NotYetDrawn([this](StampPlace place) { return At(place).Stars >= StarsOfARareStamp; });
}

// Gold and silver have their shares; the stars divide those, and stamps that are alike in both divide the rest evenly.
StampDraw::Weighted StampDraw::GenerateStampProbabilities(List<StampPlace> candidates, const Odds& config) const {
    std::map<std::pair<StampType, int>, int> alike;
    for (const StampPlace place : candidates) alike[{At(place).StampType, At(place).Stars}]++;

    Weighted weighted{std::move(candidates)};
    for (const StampPlace place : weighted.Places) {
        const StampDetails& stamp = At(place);
        const float share = stamp.IsGold() ? config.GoldStampProbability : 1 - config.GoldStampProbability;
        const auto& byStars = stamp.IsGold() ? config.GoldStampStarProbability : config.NormalStampStarProbability;
        weighted.Weights.push_back(share * byStars.at(std::to_string(stamp.Stars)) / alike[{stamp.StampType, stamp.Stars}]);
        weighted.Total += weighted.Weights.back();
    }
    if (weighted.Total > 0)
        for (float& weight : weighted.Weights) weight /= weighted.Total;
    return weighted;
}

StampPlace StampDraw::SelectWeightedRandom(const Weighted& weighted) {
    const int chosen = Random::Weighted(weighted.Weights);
    return chosen < 0 ? weighted.Places.back() : weighted.Places[chosen];
}

StampPlace StampDraw::SelectStampByProbability(List<StampPlace> candidates, const Odds& config) const {
    return SelectWeightedRandom(GenerateStampProbabilities(std::move(candidates), config));
}

void StampDraw::LogDropRateProbabilities(const Weighted& weighted, StampPlace selected) const {
    std::string text;
    for (int i = 0; i < weighted.Places.Count(); i++)
        text += fmt::format("{}{}:{}", i == 0 ? "" : ",", At(weighted.Places[i]).Id, weighted.Weights[i]);
    AnalyticsSDK::LogActivityEvent(Constants::AnalyticsEvents::DEV_EVENT,
                                   {.kingdom = Constants::AnalyticsConstants::DROP_RATE_PROBABILITY,
                                    .phylum = StampAnalytics::GetCollectionEventId(),
                                    .analyticsClass = currentEnvelope,
                                    .order = EventAnalytics::GetCollectionCycleInfo(),
                                    .value3 = text + fmt::format("#{}#{}", weighted.Total, At(selected).Id)});
}
