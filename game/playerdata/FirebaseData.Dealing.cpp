#include <fmt/format.h>

#include "engine/data/Random.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/experiments/LevelOverrideConfig.h"
#include "game/match/LevelDifficultyData.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/playerdata/FirebaseData.h"
#include "game/playerdata/ReportToDevelopers.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/CurrentUpdatedData.h"
#include "game/playerdata/record/ServerData.h"
#include "game/playerdata/remoteconfig/LevelManipulation.h"
#include "game/playerdata/remoteconfig/StaticRemoteData.h"

namespace FirebaseData {

namespace {

Shared<LevelManipulation> Levels() { return FirebaseConfig::Instance->FirebaseStaticData->LevelManipulationData; }

// A table of equally long rows, read like text.
int EntryOf(const List<List<int>>& rows, int index) {
    int width = rows[0].Count();
    if (width == 0) throw MissingReference("The ease table has an empty first row");
    return rows[index / width][index % width];
}

LevelEase PatternEase(int level) {
    switch (level % 10) {
        case 2:
        case 7: return LevelEase::EasyMedium;
        case 5: return LevelEase::Medium;
        case 9: return LevelEase::MediumHard;
        default: return LevelEase::Easy;
    }
}

bool IsHard(LevelEase ease) { return ease == LevelEase::Hard || ease == LevelEase::SuperHard; }

LevelEase ConfiguredEase(int level) try {
    auto experiment = ExperimentHelper::GetLevelExperimentOverride(level);
    if (experiment && experiment->Ease > 0) return static_cast<LevelEase>(experiment->Ease);
    LevelEase ease;
    if (LevelDifficultyData::IsInCsvEaseRange(level) && LevelDifficultyData::TryGetEase(level, ease)) return ease;
    if (Levels()->EasesV3) return GetEaseLevel(level, *Levels()->EasesV3);
    if (!Levels()->EasesV2) throw MissingReference("Eases not found!");
    return static_cast<LevelEase>(EntryOf(*Levels()->EasesV2, level - 1));
} catch (const std::exception& problem) {
    ReportToDevelopers("EaseBaseData", problem);
    return LevelEase::None;
}

}

LevelEase EaseBaseData() {
    LevelEase ease = ConfiguredEase(ServerDataConfig::CurrentLoadLevelIndex());
    // Never two hard levels in a row.
    if (IsHard(ServerDataConfig::Data()->CurrentData->LastBalanceMode) && IsHard(ease))
        return static_cast<LevelEase>(Random::Range(static_cast<int>(LevelEase::Easy), static_cast<int>(LevelEase::Hard)));
    return ease;
}

LevelEase GetEaseLevel(int level, const List<EasesV3>& bands) try {
    const EasesV3* band = bands.Find([&](const EasesV3& one) { return one.startLevel <= level && level <= one.endLevel; });
    return band ? static_cast<LevelEase>(EntryOf(band->Eases, level - band->startLevel)) : PatternEase(level);
} catch (const std::exception& problem) {
    ReportToDevelopers("GetEaseLevel", problem);
    return PatternEase(level);
}

LevelEase EaseRetriesBaseData(LevelEase failed, int retries) try {
    if (!Levels() || !Levels()->EaseRetries) return LevelEase::Easy;
    const auto& rows = std::as_const(*Levels()->EaseRetries);
    const EaseRetriesData* data = rows.Find([&](const EaseRetriesData& one) { return one.Ease == failed; });
    if (!data) return LevelEase::Easy;
    int count = ServerDataConfig::CurrentLevelRetries();
    const EaseRetries* row = data->EaseData.Find([&](const EaseRetries& one) { return one.IsRequireEaseRetriesFound(count); });
    return row ? row->LevelEaseIndex : LevelEase::Easy;
} catch (...) {
    AnalyticsSDK::LogException("EaseRetriesBaseData", fmt::format("ease:{} retries:{}", NameOf(failed), retries));
    return LevelEase::Easy;
}

}
