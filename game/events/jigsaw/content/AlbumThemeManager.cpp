#include "game/events/jigsaw/content/AlbumThemeManager.h"

#include "game/content/VersionedAddressablesController.h"
#include "game/events/jigsaw/JigsawEventController.h"
#include "game/events/jigsaw/JigsawHelper.h"
#include "game/events/jigsaw/JigsawPuzzleEvent.h"
#include "game/events/jigsaw/content/AlbumDownloadReport.h"
#include "game/events/jigsaw/content/PuzzleThemePack.h"
#include "game/foundation/Persist.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/playerdata/NetworkData.h"

namespace Words = Constants::AnalyticsConstants;

COMPONENT(AlbumThemeManager);

void AlbumThemeManager::OnCreate() {
    if (!Persist(*this)) SceneObject::Destroy(Object());
}

Shared<PuzzleThemePack> AlbumThemeManager::GetPuzzleThemePack(const std::string& bundleName) const {
    const auto pack = puzzleThemePacks.find(bundleName);
    return pack != puzzleThemePacks.end() && pack->second.IsValid() ? pack->second.Result() : nullptr;
}

Task<bool> AlbumThemeManager::LoadPuzzleThemePack(std::string bundleName) {
    if (!loadingPuzzles[bundleName]) loadingPuzzles[bundleName] = Run(Download(bundleName));
    co_await loadingPuzzles[bundleName];
    co_return IsPuzzleThemePackLoaded(bundleName);
}

Task<> AlbumThemeManager::Download(std::string bundleName) try {
    const std::string version = GetPuzzleBundleVersionByThemeName(bundleName);
    if (version.empty()) co_return;
    const Ref<VersionedAddressablesController> catalogs = VersionedAddressablesController::Instance;
    const int size = KiB(co_await catalogs->GetAssetDownloadSize(bundleName, version));
    try {
        const auto pack = co_await catalogs->LoadPuzzleHandleByVersion(bundleName, version);
        puzzleThemePacks[bundleName] = pack;
    } catch (...) {
        LogAlbumDownload(bundleName, size, 0, Words::FAILED);
        throw;
    }
    LogAlbumDownload(bundleName, size, 1, Words::SUCCESS);
} catch (...) {
    if (NetworkData::IsInternetConnection()) AnalyticsSDK::LogException("AlbumThemeManager.LoadPuzzleThemePack", bundleName);
}

std::string AlbumThemeManager::GetPuzzleBundleVersionByThemeName(const std::string& bundleName) {
    const auto lacks = [&](const char* what) {
        JigsawHelper::Warn("GetPuzzleBundleVersionByThemeName", bundleName + " | " + what);
        return std::string();
    };
    if (!JigsawEventController::Instance) return lacks("JigsawEventController.Instance is null");
    const auto event = JigsawEventController::Instance->GetJigsawEvent();
    if (!event) return lacks("JigsawEventController.Instance.GetJigsawEvent() is null");
    if (event->Instances.empty()) return lacks("JigsawEventController.Instance.GetJigsawEvent().Instances is null");
    const auto week = event->Instances.Find([&](const auto& one) { return one && one->BundleIdentifier == bundleName; });
    if (week && !week->GetBundleVersion().empty()) return week->GetBundleVersion();
    lacks("version is null or empty");
    JigsawHelper::Warn("AlbumThemeManager.LoadPuzzleThemePack", bundleName + " | version is null or empty");
    return "";
}
