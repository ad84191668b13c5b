#include "game/screens/ProcessConfig.h"
#include "engine/content/Templates.h"
#include "engine/data/Names.h"
#include "engine/draw/Sprites.h"
#include "engine/scene/Stage.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Ui.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/areas/Area.h"
#include "game/content/AddressablesRequestManager.h"
#include "game/content/DownloadConfig.h"
#include "game/content/SpriteCache.h"
#include "game/content/VersionedAddressablesController.h"
#include "game/device/AudioManager.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/foundation/Enlist.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Screens.h"
#include "game/playerdata/NetworkData.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/screens/InputLock.h"
#include "game/screens/LazyTemplateCacheRegistry.h"

namespace Scenes = Constants::SceneName;
namespace Words = Constants::AnalyticsConstants;

static void Report(AnalyticsSDK::Text phylum, AnalyticsSDK::Text analyticsClass, AnalyticsSDK::Text order = {},
                   AnalyticsSDK::Text family = {}) {
    AnalyticsSDK::LogActivityEvent(Constants::AnalyticsEvents::DEV_EXCEPTION_EVENT,
                                   {.kingdom = "ProcessConfig.LoadYourAsyncScene",
                                    .phylum = phylum,
                                    .analyticsClass = analyticsClass,
                                    .order = order,
                                    .family = family});
}

std::string ProcessConfig::ActiveScene() {
    const Ref<SceneObject> root = Stage::Scene().Child(0);
    return root ? root->Name() : "";
}
bool ProcessConfig::IsDashboardSceneActive() { return ActiveScene() == Scenes::DASHBOARD; }
bool ProcessConfig::IsGameSceneActive() { return ActiveScene() == Scenes::ZOVORAZI; }

void ProcessConfig::LoadScene(const std::string& name, bool IsLoadingScreenRequired) {
    // Callers write the names of scenes in either case.
    std::string scene = name;
    for (const char* known : {Scenes::DASHBOARD, Scenes::ZOVORAZI, Scenes::SIGN_IN, Scenes::SPLASH, Scenes::AD_SCENE})
        if (SameIgnoringCase(name, known)) scene = known;

    IsSceneUpdating = true;
    const InputLock quiet;
    if (scene == Scenes::ZOVORAZI)
        switchingToScreen = Words::ScreenName::GAME;
    else if (scene == Scenes::DASHBOARD || scene == Scenes::AD_SCENE)
        switchingToScreen = Words::ScreenName::HOME;

    if (!IsLoadingScreenRequired) return OpenLoading([this, scene, quiet] { Run(LoadYourAsyncScene(scene)); });
    if (Picture) {
        Picture->Object().SetActive(true);
        Picture->SetAlpha(1);
    }
    Run(LoadYourAsyncScene(scene));
}

// On the way home, a player who came from an advertisement gets the experiments of that campaign, and everybody the next runs of
// the events that go by a calendar.
Task<> ProcessConfig::RefreshExperiments() {
    struct Watch {
        bool isFinised = false;
        ~Watch() {
            if (!isFinised) Report("Finally", "False");
        }
    } watch;
    const bool isGoingHome = switchingToScreen == Words::ScreenName::HOME;
    if (ExperimentHelper::IsCampaignExperimentFetchPending && NetworkData::IsOnline() && isGoingHome)
        co_await ExperimentHelper::FetchExperimentData();
    if (ExperimentHelper::IsCampaignExperimentLoadPending && !ExperimentHelper::IsCampaignExperimentFetchPending && isGoingHome)
        co_await ExperimentHelper::LoadExperimentData();
    if (isGoingHome) ExperimentHelper::LoadNextRuns();
    watch.isFinised = true;
}

static void ChooseBackground() {
    if (!ServerConfig::Instance) return;
    for (const Shared<Area>& area : ServerConfig::Instance->AreaScriptable)
        if (area->AreaID == ServerDataConfig::CurrentAreaId()) ServerConfig::Instance->CurrentBackground = area->AreaBackground;
}

Task<> ProcessConfig::LoadYourAsyncScene(std::string LevelIndex) {
    const InputLock quiet;
    struct Watch {
        const char* checkpoint = "start";
        Ref<SceneObject> waiting;  // the new scene, until it is shown
        bool hasFinished = false;
        ~Watch() {
            SceneObject::Destroy(waiting);
            if (!hasFinished) Report("Finally", "", checkpoint, AnalyticsSDK::NowText());
        }
    } watch;

    watch.checkpoint = "c1";
    ChooseBackground();
    try {
        co_await RefreshExperiments();
    } catch (...) {
        // The player gets on without them.
        AnalyticsSDK::LogException("ProcessConfig.RefreshExperiments");
    }
    watch.checkpoint = "c4";
    co_await RealSeconds(0.2);
    // Before anything is cleared away: the old scene runs on meanwhile, and needs its sounds.
    const std::string path = "Scenes/" + LevelIndex;
    const Ref<SceneObject> next = Templates::Find(path);
    if (next) Ui::Prepare(*next);
    if (!Sprites::AreAllDrawn()) co_await Within(3, Until(Sprites::AreAllDrawn));
    co_await NextFrame();  // this one has had enough to do with them
    watch.waiting = Templates::Make(path, Stage::Shelf());
    co_await NextFrame();

    watch.checkpoint = "c5";
    if (AudioManager::Instance) AudioManager::Instance->Cleanup();
    watch.checkpoint = "c6";
    LazyTemplateCacheRegistry::ClearAll();
    watch.checkpoint = "c8";
    CompleteLoading();
    if (!watch.waiting) {
        Report("NullAsyncLoad", LevelIndex, AnalyticsSDK::NowText());
        IsSceneUpdating = false;
        CloseLoading();  // the old scene stays
        watch.hasFinished = true;
        co_return;
    }

    watch.checkpoint = "c9";
    Templates::ShowScene(*std::exchange(watch.waiting, nullptr));
    watch.checkpoint = "c11";
    SpriteCache::ReleaseAll();
    co_await NextFrame();  // the new scene is seen: what it shows is in use
    watch.checkpoint = "c7";
    Sprites::UnloadUnused();
    watch.hasFinished = true;
}

void ProcessConfig::RestartLoginGame() { DownloadConfig::Instance->ResetLoginData(); }

template <class Holder>
static void ReleaseAssetsOf(const char* tag) try {
    if (Holder::Instance) Holder::Instance->ReleaseAllAssets();
} catch (...) {
    AnalyticsSDK::LogException(tag);
}

void ProcessConfig::ReleaseAddressablesOnSceneTransition() {
    ReleaseAssetsOf<AddressablesRequestManager>("ProcessConfig.ReleaseAddressables.RequestManager");
    ReleaseAssetsOf<VersionedAddressablesController>("ProcessConfig.ReleaseAddressables.VersionedController");
}

ENLIST(ServerConfig::OnAccountDeleted, [] { ProcessConfig::Instance->LoadScene(Scenes::SIGN_IN, false); });
