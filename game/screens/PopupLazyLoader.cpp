#include "game/screens/PopupLazyLoader.h"

#include <map>

#include "engine/content/Templates.h"
#include "engine/draw/Sprites.h"
#include "engine/ui/Ui.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/events/vezavorerez/VezavOrerezAnalytics.h"
#include "game/foundation/Stopwatch.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/screens/LazyTemplateCacheRegistry.h"
#include "game/screens/PopupParentRegistry.h"
#include "game/screens/ProcessConfig.h"
#include "game/screens/StackManager.h"

COMPONENT(PopupMapper);

namespace PopupLazyLoader {

namespace {

constexpr double LongestWaitForPictures = 1;

std::map<std::string, Ref<SceneObject>> templateCache;

// While a popup is on its way the back key waits: it would open the question whether to leave beneath it.
int loadsUnderWay = 0;
struct UnderWay {
    UnderWay() { ++loadsUnderWay; }
    ~UnderWay() { --loadsUnderWay; }
};
ENLIST(StackManager::BackKeyHolds, [] { return loadsUnderWay > 0 && StackExtension::IsNullable(); });

std::string TagOf(const std::string& context) { return context.empty() ? "PopupLazyLoader" : context; }

Result Failed(const Result& soFar, const std::string& message, const std::string& tag) {
    AnalyticsSDK::LogException(std::runtime_error(message), tag);
    return soFar;
}

Ref<SceneObject> Cached(const std::string& path) {
    const auto found = templateCache.find(path);
    return found == templateCache.end() ? nullptr : found->second;
}

void FillParent(SceneObject& popup) {
    popup.SetFirst();
    popup.SetPosition({});
    popup.SetScale(1);
    if (popup.AnchorMin() != popup.AnchorMax()) popup.SetSizeDelta({});
}

}

bool IsLoading() { return loadsUnderWay > 0; }

Ref<SceneObject> GetOrLoadTemplate(const std::string& resourcePath) {
    if (const Ref<SceneObject> cached = Cached(resourcePath)) return cached;
    if (!Templates::Exists(resourcePath)) return nullptr;
    LazyTemplateCacheRegistry::Register({[](void*) { ClearTemplateCache(); }});
    return templateCache[resourcePath] = Templates::Find(resourcePath);
}

const SceneObject& RequireTemplate(const std::string& resourcePath) {
    const Ref<SceneObject> original = GetOrLoadTemplate(resourcePath);
    if (!original) throw std::runtime_error("The popup template is missing: " + resourcePath);
    return *original;
}

Task<> PreWarm(std::string resourcePath, std::string context) try {
    static Gate turns;
    const Gate::Pass turn = co_await turns.Enter();
    co_await NextFrame();
    GetOrLoadTemplate(resourcePath);
} catch (...) {
    AnalyticsSDK::LogException(context);
}

void ClearTemplateCache() {
    for (const auto& [path, root] : std::exchange(templateCache, {})) Templates::Unload(path);
}

Ref<SceneObject> MapperParentResolver(const SceneObject& popupTemplate) {
    const Ref<PopupMapper> mapper = popupTemplate.Get<PopupMapper>();
    if (!mapper || !PopupParentRegistry::Instance) return nullptr;
    for (std::string path = mapper->ParentPath;;) {
        const Ref<SceneObject> parent = PopupParentRegistry::Instance->Resolve(path);
        const size_t cut = path.rfind('/');
        if (parent || cut == path.npos) return parent;
        path.resize(cut);
    }
}

Task<Result> LoadAndInstantiateAsync(std::string resourcePath, Ref<SceneObject> fallbackParent, std::string context) {
    const UnderWay load;
    const std::string tag = TagOf(context);
    Result result;
    if (resourcePath.empty()) co_return Failed(result, "Empty resourcePath", tag);

    const bool isNew = !Cached(resourcePath);
    const Stopwatch loading;
    Ref<SceneObject> loaded;
    try {
        loaded = GetOrLoadTemplate(resourcePath);
        if (loaded) Ui::Prepare(*loaded);  // each time: pictures that nobody sees are dropped, templates stay
    } catch (...) {
        AnalyticsSDK::LogException(tag + ".LoadAsync");
        co_return Failed(result, "LoadAsync failed: " + resourcePath, tag);
    }
    if (loaded && !Sprites::AreAllDrawn()) co_await Within(LongestWaitForPictures, Until(Sprites::AreAllDrawn));
    if (isNew) result.ResourceLoadMs = loading.Milliseconds();
    if (!loaded) co_return Failed(result, "Missing template: " + resourcePath, tag);
    co_await NextFrame();

    Ref<SceneObject> popup;
    try {
        // A change of scene may have emptied the cache meanwhile.
        const Ref<SceneObject> original = GetOrLoadTemplate(resourcePath);
        const Ref<SceneObject> named = MapperParentResolver(*original), parent = named ? named : fallbackParent;
        if (!parent) co_return Failed(result, "No parent resolved for " + resourcePath, tag);

        const Stopwatch making;
        popup = SceneObject::Clone(*original, parent);
        FillParent(*popup);
        co_return Result{true, parent, popup, result.ResourceLoadMs, making.Milliseconds()};
    } catch (...) {
        AnalyticsSDK::LogException(tag + ".Instantiate");
        if (popup) SceneObject::Destroy(popup);
    }
    co_return result;
}

Task<> LoadAndInstantiateAsync(std::string resourcePath, Ref<SceneObject> fallbackParent, std::string context,
                               Completion onComplete) {
    const Result result = co_await LoadAndInstantiateAsync(resourcePath, fallbackParent, context);
    SafeInvoke(onComplete, result, context);
}

Task<Result> LoadWhileBusy(std::string resourcePath, Ref<SceneObject> fallbackParent, std::string context) {
    const Hold busy(ProcessConfig::Instance->IsPopupProcessing);
    co_return co_await LoadAndInstantiateAsync(resourcePath, fallbackParent, context);
}

void SafeInvoke(const Completion& onComplete, const Result& result, const std::string& context) try {
    if (onComplete) onComplete(result);
} catch (...) {
    AnalyticsSDK::LogException(TagOf(context) + ".onComplete");
}

void LogPopupLoadPerf(const std::string& feature, std::int64_t totalMs, std::int64_t resourceLoadMs, std::int64_t instantiateMs,
                      const std::string& breakdown, const std::string& context) try {
    VezavOrerezAnalytics::LogActivityWithEocFallback(Constants::AnalyticsEvents::GAME_ACTION,
                                                     {.kingdom = Constants::AnalyticsConstants::POPUP_LOAD_PERF,
                                                      .phylum = feature,
                                                      .order = breakdown,
                                                      .value = int(totalMs),
                                                      .value2 = float(resourceLoadMs),
                                                      .value3 = std::to_string(instantiateMs)});
} catch (...) {
    AnalyticsSDK::LogException(TagOf(context) + ".LogPopupLoadPerf");
}

}
