#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"

// Stands on the root of a popup that is loaded when it is needed, and tells where in the scene it belongs. A feature's mapper
// derives from it and adds its InScene lines, no more:
//   struct BoardMapper : PopupMapper { Ref<Button> ClaimBtn = InScene("ClaimBtn"); };    <BoardMapper ParentPath="Dashboard"/>
class PopupMapper : public Component {
public:
    Setting<std::string> ParentPath{"ParentPath"};  // see PopupParentRegistry
};

// Loads a feature's popup when it is needed, and always answers:
//   const auto loaded = co_await PopupLazyLoader::LoadAndInstantiateAsync("Popups/League/Board", Object(), "LeagueController");
//   if (!loaded.Success) co_return;   // it is reported already
//   Extends::OpenPopup(loaded.Content);
// Templates are kept here for all features until the scene changes.
namespace PopupLazyLoader {

struct Result {
    bool Success = false;
    Ref<SceneObject> ParentObject, Content;
    std::int64_t ResourceLoadMs = 0;  // 0 for a template that was at hand
    std::int64_t InstantiateMs = 0;

    template <class Mapper>
    Ref<Mapper> Get() const {
        return Success ? Content->Get<Mapper>() : nullptr;
    }
};
using Completion = std::function<void(Result)>;

// The popup comes a frame after its pictures are ready, active or not as its template says, as the first child of the parent that
// its mapper names, or else of `fallbackParent`. Failures are reported under `context`.
Task<Result> LoadAndInstantiateAsync(std::string resourcePath, Ref<SceneObject> fallbackParent, std::string context);
// The same for `Run(...)`. Only the end of the component that runs it leaves `onComplete` uncalled.
Task<> LoadAndInstantiateAsync(std::string resourcePath, Ref<SceneObject> fallbackParent, std::string context,
                               Completion onComplete);
void SafeInvoke(const Completion& onComplete, const Result& result, const std::string& context);

bool IsLoading();  // a popup is on its way

// The game is busy meanwhile, so that a second tap loads no second one.
Task<Result> LoadWhileBusy(std::string resourcePath, Ref<SceneObject> fallbackParent, std::string context);
// The same for a popup that is loaded once and kept: `board_ = co_await Ensure(board_, ...);` None when it fails.
template <class Mapper>
Task<Ref<Mapper>> Ensure(Ref<Mapper> kept, std::string resourcePath, Ref<SceneObject> fallbackParent, std::string context) {
    if (kept) co_return kept;
    const Result loaded = co_await LoadWhileBusy(resourcePath, fallbackParent, context);
    co_return loaded.Get<Mapper>();
}

// The registered parent with the longest start of the mapper's path; none without a mapper or a match.
Ref<SceneObject> MapperParentResolver(const SceneObject& popupTemplate);

void LogPopupLoadPerf(const std::string& feature, std::int64_t totalMs, std::int64_t resourceLoadMs, std::int64_t instantiateMs,
                      const std::string& breakdown, const std::string& context);

// At once, without waiting for its pictures; none when there is no such template.
Ref<SceneObject> GetOrLoadTemplate(const std::string& resourcePath);
const SceneObject& RequireTemplate(const std::string& resourcePath);  // the same, but it throws
void ClearTemplateCache();
// Ahead of the first tap. One in a frame: several features ask for theirs when the home screen appears.
Task<> PreWarm(std::string resourcePath, std::string context);

}
