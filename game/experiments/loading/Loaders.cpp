/*
 * Turns the JSON payload of an experiment into a typed object in its slot, and lists which
 * experiment fills which slot and by which form of loading. A row of the table binds its slot
 * through Into, which wraps it in a PayloadOf for the payload's class; from there on a loader sees
 * only PayloadAccess. Check and Take share one Decode, so both judge a document by the same rules.
 * The slots are the globals of Slots.h and the table refers to them directly, so whoever reads a
 * slot sees what was last taken.
 */
#include "game/experiments/loading/Loader.h"

#include "engine/data/Json.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/board/LevelLayout.h"
#include "game/events/stamps/StampRewardConfigVariableValue.h"
#include "game/experiments/D0OptimisationVariableValue.h"
#include "game/experiments/DailyBonusExperimentValue.h"
#include "game/experiments/DailyBonusV2VariableValue.h"
#include "game/experiments/DaviDailyPuzzleVariableValue.h"
#include "game/experiments/DevoreVariableValue.h"
#include "game/experiments/DummyExperimentVariableValue.h"
#include "game/experiments/EventForeshadowVariableValue.h"
#include "game/experiments/ExploratoryPausesValue.h"
#include "game/experiments/FailOfferVariableValue.h"
#include "game/experiments/GameStoreValue.h"
#include "game/experiments/IosNotifPromptTimingVariableValue.h"
#include "game/experiments/JigsawPuzzleInstanceVariableValue.h"
#include "game/experiments/LapserGiftV2VariableValue.h"
#include "game/experiments/LevelsExperimentVariableValue.h"
#include "game/experiments/LiveActivityVariableValue.h"
#include "game/experiments/LivesVariableValue.h"
#include "game/experiments/NewUserFlowImprovementVariableValue.h"
#include "game/experiments/NewUserGrantVariableValue.h"
#include "game/experiments/NoAdsPopupTriggerVariableValue.h"
#include "game/experiments/NoAdsToggleVariableValue.h"
#include "game/experiments/NoBuyInEconomyValue.h"
#include "game/experiments/NudgeToSaveVariableValue.h"
#include "game/experiments/PersonlisedLevelTunningV3ConfigVariableValue.h"
#include "game/experiments/PersonlisedLevelTunningVariableValue.h"
#include "game/experiments/ProjectShildValue.h"
#include "game/experiments/RetryOptimisationVariableValue.h"
#include "game/experiments/StampCollectionInstanceVariableValue.h"
#include "game/experiments/StarterPackVariableValue.h"
#include "game/experiments/TableAlgoDifficultyVariableValue.h"
#include "game/experiments/TimedNoAdsOfferVariableValue.h"
#include "game/experiments/TimedVozudOfferVariableValue.h"
#include "game/experiments/VozudChallengeConfigVariableValue.h"
#include "game/experiments/VozudChallengeV3VariableValue.h"
#include "game/experiments/W2ECappingVariableValue.h"
#include "game/experiments/W2EContinuationVariableValue.h"
#include "game/experiments/W2ERecoveryVariableValue.h"
#include "game/experiments/WildRushVariableValue.h"
#include "game/experiments/XLEventsConfigVariableValue.h"
#include "game/experiments/ZuziruzUzazuEarlyLevelVariableValue.h"
#include "game/experiments/loading/State.h"
#include "game/playerdata/remoteconfig/AllSections.h"
#include "game/playerdata/remoteconfig/Usable.h"

namespace ExperimentHelper {

namespace {

// A week of the jigsaw or a season of the stamps whose start can't be read costs only itself.
template <class Run>
void DropUnreadable(List<Shared<Run>>& schedule) {
    // The catch sits inside the predicate, so a run that throws is dropped alone and the sweep
    // goes on: of three runs whose second can't give its start, the first and third stay. A null
    // entry and a start of DateTime::Min go too, but without a report.
    schedule.RemoveWhere([](const Shared<Run>& run) {
        try {
            return !run || run->Start() == DateTime::Min;
        } catch (...) {
            // The true that follows is what removes the run. Letting the exception out would make
            // Decode fail and cost the whole payload.
            AnalyticsSDK::LogException("ExperimentHelper.DropUnreadable");
            return true;
        }
    });
}

// Ties one payload class to the class-free view that loaders have. What differs between payloads
// is asked at compile time from their members, which needs the complete class and so the payload
// headers above.
template <class Payload>
class PayloadOf : public PayloadAccess {
public:
    // Keeps a reference to the slot's pointer, not a copy of it, so the slot must outlive this
    // object.
    explicit PayloadOf(Slot<Payload>& slot) : PayloadAccess(slot), held_(slot.Held) {}

    // Decodes in full and lets the result go. A run that Decode drops is therefore reported by a
    // check as well as by a take.
    void Check(const Json& payload) const override { Decode(payload); }
    // Decode must finish before the assignment happens, so an exception leaves the earlier payload
    // in place.
    void Take(const Json& payload) override { held_ = Decode(payload); }
    bool IsEmpty() const override { return !held_; }
    Json Encoded() const override { return ToDocument(held_); }

    // The version-gated branch reads the payload directly, so the slot must be filled before this
    // is asked. In the other branch an empty slot applies, as does a payload without a switch.
    bool Applies() const override {
        if constexpr (IsVersionGated)
            return ShouldApplyExperiment(held_->SupportedAppVersion, held_->AllowSupportForUpdatedApp);
        else
            return !held_ || IsSwitchedOn(*held_);
    }

private:
    // Looks for the member, not at the form in the table: a payload class with SupportedAppVersion
    // is judged by version whatever its row says, and one without it by its switch.
    static constexpr bool IsVersionGated = requires(Payload payload) { payload.SupportedAppVersion; };

    // A wrong value would read as 0 and be played with, so it spoils the whole payload.
    static Shared<Payload> Decode(const Json& document) {
        // Built apart from the slot, so that a document refused halfway leaves no trace there.
        Shared<Payload> payload;
        const auto faults = FromJson(document, payload);
        // Only the first fault goes into the exception, though the document may have several.
        if (!faults.empty()) throw BadJson(faults.front());
        // Runs before the schedule is thinned out below. A payload that passes here is kept even
        // if DropUnreadable then removes every one of its runs.
        if (!IsUsable(payload)) throw BadJson("The payload lacks what nobody can play without");
        // The requires clause only tests whether the expression would compile and never runs it,
        // so an empty Instances list does no harm here.
        if constexpr (requires { payload->Instances.front()->Start(); }) DropUnreadable(payload->Instances);
        // Comes after the unreadable runs are gone, so it works on the schedule that will be kept.
        if constexpr (requires { payload->PopulateThemeDetailsPuzzles(); }) payload->PopulateThemeDetailsPuzzles();
        return payload;
    }

    // The slot's own pointer. The two economy rows below refer to the same one.
    Shared<Payload>& held_;
};

// Deduces the payload class from the slot, so a row can't pair a slot with the wrong decoder.
template <class Payload>
std::shared_ptr<PayloadAccess> Into(Slot<Payload>& slot) {
    // Shared ownership lets a Loader be copied, as the initializer list of the table requires; the
    // copies then work on one accessor.
    return std::make_shared<PayloadOf<Payload>>(slot);
}

}

// A row gives the name for reports, the experiment, the accessor of its slot and the form, in the
// order of Loader's fields. LoadNoBuyEconomyData and LoadNoBuyEconomyDataV2 write to one slot, so
// the later take wins there and that slot alone doesn't tell which row filled it. Moving a row
// changes when its loader starts.
const std::vector<Loader>& Loaders() {
    namespace Of = Constants::ABTestVariables;
    using enum Loader::Form;
    // Built once, on the first call, and constant from then on. C++ makes other threads wait if
    // they call during that first build.
    static const std::vector<Loader> loaders = {
        {"LoadProjectShildData", Of::ProjectShild, Into(_projectShildValue), VersionGated},
        {"LoadDailyBonus", Of::DailyBonus, Into(_dailyBonusValue), VersionGated},
        {"LoadExploratoryPauses", Of::ExploratoryPauses, Into(_exploratoryPausesValue), Basic},
        {"LoadNoBuyEconomyData", Of::NoBuyInEconomy, Into(_noBuyInEconomyValue), Economy},
        {"LoadNoBuyEconomyDataV2", Of::NoBuyInEconomyV2, Into(_noBuyInEconomyValue), Economy},
        {"LoadGameStoreData", Of::GameStore, Into(_gameStoreValue), Store},
        {"LoadPersonalisedLevelTuningData", Of::PersonalisedLevelTunning, Into(_personlisedLevelTunningValue), Basic},
        {"LoadPersonlisedLevelTunningV3ConfigData", Of::PersonlisedLevelTunningV3Config,
         Into(_personlisedLevelTunningV3ConfigValue), Basic},
        {"LoadStampRewardConfigData", Of::StampRewardConfig, Into(_stampRewardConfigValue), Basic},
        {"LoadEventForeshadowData", Of::EventForeshadow, Into(_eventForeshadowValue), Basic},
        {"LoadDummyExperiment", Of::DummyExperiment, Into(_dummyExperimentValue), Basic},
        {"LoadD0OptimisationData", Of::D0Optimisation, Into(_d0OptimisationValue), VersionGated},
        {"LoadTimedNoAdsOfferData", Of::TimedNoAdsOffer, Into(_timedNoAdsOfferValue), Basic},
        {"LoadNoAdsPopupTriggerData", Of::NoAdPopUpTrigger, Into(_noAdsPopupTriggerValue), Basic},
        {"LoadTimedVozudOfferData", Of::TimedVozudOffer, Into(_timedVozudOfferValue), Basic},
        {"LoadDaviDailyPuzzleData", Of::DaviDailyPuzzle, Into(_daviDailyPuzzleValue), Basic},
        {"LoadStarterPackData", Of::StarterPack, Into(_starterPackValue), Basic},
        {"LoadWildRushData", Of::WildRush, Into(_wildRushValue), Basic},
        {"LoadRetryOptimisationData", Of::RetryOptimisation, Into(_retryOptimisationValue), Basic},
        {"LoadTableAlgoDifficultyData", Of::TableAlgoDifficulty, Into(_tableAlgoDifficultyValue), Basic},
        {"LoadNewUserFlowImprovementData", Of::NewUserFlowImprovement, Into(_newUserFlowImprovementVariableValue), Basic},
        {"LoadZuziruzUzazuEarlyLevelData", Of::ZuziruzUzazuEarlyLevel, Into(_zuziruzUzazuEarlyLevelVariableValue), Basic},
        {"LoadNudgeToSaveData", Of::NudgeToSave, Into(_nudgeToSaveValue), Basic},
        {"LoadDailyBonusV2Data", Of::DailyBonusV2, Into(_dailyBonusV2Value), Basic},
        {"LoadVozudChallengeConfigData", Of::VozudChallengeConfig, Into(_vozudChallengeConfigValue), Basic},
        {"LoadXLEventsConfigData", Of::XLEventsConfig, Into(_xlEventsConfigValue), Basic},
        {"LoadJigsawPuzzleInstanceData", Of::JigsawPuzzleInstance, Into(_jigsawPuzzleInstanceValue), Raw},
        {"LoadStampCollectionInstanceData", Of::StampCollectionInstance, Into(_stampCollectionInstanceValue), Raw},
        {"LoadW2ECappingData", Of::W2ECappingSlugData, Into(_w2eCappingValue), Quiet},
        {"LoadNoAdsToggleData", Of::NoAdsToggleSlugData, Into(_noAdsToggleValue), Reporting},
        {"LoadLapserGiftV2Data", Of::LapserGiftV2SlugData, Into(_lapserGiftV2Value), Reporting},
        {"LoadW2ERecoveryData", Of::W2ERecoverySlugData, Into(_w2eRecoveryValue), Reporting},
        {"LoadW2EContinuationData", Of::W2EContinuationSlugData, Into(_w2eContinuationValue), Reporting},
        {"LoadLevelsExperimentData", Of::LevelsExperimentSlugData, Into(_levelsExperimentValue), Reporting},
        {"LoadDevoreData", Of::DevoreSlugData, Into(_devoreValue), Reporting},
        {"LoadFailOfferData", Of::FailOffer, Into(_failOfferValue), Reporting},
        {"LoadVozudChallengeV3Data", Of::VozudChallengeV3SlugData, Into(_vozudChallengeV3Value), Reporting},
        {"LoadNewUserGrantData", Of::NewUserGrantSlugData, Into(_newUserGrantValue), Reporting},
        {"LoadLivesData", Of::Lives, Into(_livesValue), Basic},
        {"LoadIosNotifPromptTimingData", Of::IosNotifPromptTimingSlugData, Into(_iosNotifPromptTimingValue), Reporting},
        {"LoadLiveActivityData", Of::LiveActivitySlugData, Into(_liveActivityValue), Reporting},
    };
    // The table lives until the program ends, so callers may keep references to its rows.
    return loaders;
}

}
