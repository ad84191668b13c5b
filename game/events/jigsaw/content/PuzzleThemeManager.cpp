#include "game/events/jigsaw/content/PuzzleThemeManager.h"

#include "game/analytics/AnalyticsSDK.h"
#include "game/content/DownloadConfig.h"
#include "game/content/RemoteAddressablesLayer.h"
#include "game/content/VersionedAddressablesController.h"
#include "game/events/jigsaw/JigsawPuzzleEvent.h"
#include "game/events/jigsaw/JigsawPuzzleEventUserProgress.h"
#include "game/events/jigsaw/content/PuzzleThemePack.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/foundation/Enlist.h"
#include "game/foundation/Persist.h"
#include "game/foundation/constants/Rewards.h"
#include "game/playerdata/Ask.h"
#include "game/playerdata/NetworkData.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/EventUserProgressCollection.h"
#include "game/playerdata/record/ServerData.h"
#include "game/rewards/RewardKind.h"

COMPONENT(PuzzleThemeManager);

namespace {

constexpr int LevelsAhead = 10;

Shared<PuzzleThemePack> CurrentPack() {
    return PuzzleThemeManager::Instance ? PuzzleThemeManager::Instance->CurrentPuzzlePack : nullptr;
}

Shared<JigsawPuzzleEventUserProgress> StoredProgress() {
    const auto& events = ServerDataConfig::Player().UserEventProgressList;
    return events ? events->JigsawPuzzle : nullptr;
}

}

ENLIST(Ask::IsJigsawPuzzleDownloaded, [] { return bool(CurrentPack()); });
ENLIST(RewardKind::Themes, [](const RewardKind& kind, std::string& icon) {
    if (kind.Is == RewardKind::PuzzlePiece) icon = JigsawThemeManager::GetDooberSprite();
});

std::string JigsawThemeManager::GetDooberSprite() {
    const auto pack = CurrentPack();
    return pack && !pack->DooberIcon.empty() ? pack->DooberIcon : RewardKind::Of(Constants::Rewards::JIGSAW_PUZZLE_PIECE).Icon;
}

void PuzzleThemeManager::OnCreate() {
    if (!Persist(*this)) return SceneObject::Destroy(Object());
    DownloadConfig::Enlist(DownloadConfig::ThemedEvent::Jigsaw, *this);
}

void PuzzleThemeManager::SetCurrentPuzzlePack(Shared<PuzzleThemePack> pack, std::string bundleName) {
    CurrentPuzzlePack = pack;
    CurrentBundleName = std::move(bundleName);
    OnThemePackLoaded(pack);
    OnThemePackUpdated();
}

std::optional<PuzzleThemeManager::Bundle> PuzzleThemeManager::ResolvePuzzleBundleToLoad() try {
    const auto run = StoredProgress();
    const bool namesBundle = run && !run->BundleName.empty() && !run->GetBundleVersion().empty();
    if (namesBundle && (!run->IsEventTimeOver() || run->ShouldShowLastChance))
        return Bundle{run->BundleName, run->GetBundleVersion(), true};

    const auto event = ExperimentHelper::GetJigsawPuzzleEventValue();
    if (!event || !event->IsEnabled || ServerDataConfig::CurrentLevelIndex() < event->LevelStart - LevelsAhead) return {};
    const auto week = event->GetRunningOrNearestEvent(ExperimentHelper::GetJigsawPuzzleInstanceVariableValue());
    if (!week || week->BundleIdentifier.empty() || week->GetBundleVersion().empty()) return {};
    return Bundle{week->BundleIdentifier, week->GetBundleVersion()};
} catch (...) {
    AnalyticsSDK::LogException("PuzzleThemeManager.ResolvePuzzleBundleToLoad");
    return {};
}

// That a week's pictures can't be fetched without a connection is no fault.
static void ReportIfOnline(const char* tag) {
    if (NetworkData::CanReachServer()) AnalyticsSDK::LogException(tag);
}

Task<> PuzzleThemeManager::Load(Bundle bundle) {
    const auto pack =
        co_await VersionedAddressablesController::Instance->LoadPuzzleByVersionAsync(bundle.Name, bundle.Version, true);
    if (const auto run = StoredProgress(); run && bundle.IsJoined) run->IsPuzzleDownloaded = true;
    SetCurrentPuzzlePack(pack, bundle.Name);
}

// ---- In the background ----

void PuzzleThemeManager::LoadPuzzleThemePack() {
    const std::optional<Bundle> bundle = ResolvePuzzleBundleToLoad();
    if (!bundle) return;
    Loading.Stop();  // or the week that has just ended might arrive last
    Loading = Run(LoadInBackground(*bundle));
}

Task<> PuzzleThemeManager::LoadInBackground(Bundle bundle) try { co_await Load(bundle); } catch (...) {
    ReportIfOnline(bundle.IsJoined ? "PuzzleThemeManager.LoadPuzzleThemePackServerData"
                                   : "PuzzleThemeManager.LoadPuzzleThemePackExperiment");
}

// ---- To wait for ----

Task<> PuzzleThemeManager::LoadPuzzleThemePackAsync() try {
    if (const std::optional<Bundle> bundle = ResolvePuzzleBundleToLoad()) co_await Load(*bundle);
} catch (...) {
    ReportIfOnline("PuzzleThemeManager.LoadPuzzleThemePackAsync");
    throw;
}

Task<> PuzzleThemeManager::LoadCurrentThemePackAsync() try { co_await LoadPuzzleThemePackAsync(); } catch (...) {
    ReportIfOnline("PuzzleThemeManager.LoadCurrentThemePackAsync");
}

Task<> PuzzleThemeManager::LoadCurrentThemePackWithProgress(std::function<void(float)> onProgress) {
    try {
        if (const auto run = StoredProgress(); run && !run->BundleName.empty()) {
            if (onProgress) onProgress(0.1f);
            co_await LoadPuzzleThemePackAsync();
        }
    } catch (...) {
        ReportIfOnline("PuzzleThemeManager.LoadCurrentThemePackWithProgress");
    }
    if (onProgress) onProgress(1);
}

Task<bool> PuzzleThemeManager::DownloadWithProgress(std::function<void(float)> onProgress) {
    co_await LoadCurrentThemePackWithProgress(std::move(onProgress));
    co_return bool(CurrentPuzzlePack);
}

Task<bool> PuzzleThemeManager::CheckIfDownloadRequiredAsync() {
    const std::optional<Bundle> bundle = CurrentPuzzlePack ? std::nullopt : ResolvePuzzleBundleToLoad();
    if (!bundle) co_return false;
    try {
        co_await RemoteAddressablesLayer::EnsureInitializedAsync();
        if (!co_await VersionedAddressablesController::Instance->IsVersionCachedAsync(bundle->Name, bundle->Version))
            co_return true;
    } catch (...) {
        AnalyticsSDK::LogException("PuzzleThemeManager.CheckIfDownloadRequiredAsync.CheckCache");
        co_return true;
    }
    try {
        co_await LoadPuzzleThemePackAsync();
    } catch (...) {
        AnalyticsSDK::LogException("PuzzleThemeManager.CheckIfDownloadRequiredAsync.LoadFromCache");
    }
    co_return false;
}
