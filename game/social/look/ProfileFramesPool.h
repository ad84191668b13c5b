#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

#include "engine/content/Assets.h"
#include "engine/data/Shared.h"
#include "engine/scene/Component.h"

// Keeps the animated frames and name plates that nobody wears, so that a scrolling list doesn't make them anew for every row.
// They are handed out switched off, in the middle of their new parent.
class ProfileFramesPool : public Component {
public:
    static inline Ref<ProfileFramesPool> Instance;

    // The id of a jigsaw frame is a key as well.
    static constexpr auto VIP_FRAME = "vip_frame", VIP_NAME = "vip_name", VIP_NAME_TRAIN_RACE = "vip_name_train_race",
                          XL_VIP_FRAME = "xl_vip_frame", XL_VIP_NAME = "xl_vip_name",
                          XL_VIP_NAME_TRAIN_RACE = "xl_vip_name_train_race";

    // None for any other key than these six. A name plate bears the player's own name.
    Ref<SceneObject> ReturnFromPool(const std::string& key, Ref<SceneObject> parent);
    // A jigsaw frame, at once or later; none when it isn't on the device or the parent is gone. Nothing is downloaded.
    using Arrival = std::function<void(Ref<SceneObject>)>;
    void ReturnRemoteFrameFromPool(std::string key, Ref<SceneObject> parent, Arrival onComplete);
    void AddToPool(const std::string& key, Ref<SceneObject> frame);

    void RegisterRemoteFrameTemplate(const std::string& key, Shared<TemplateAsset> frameTemplate);  // the first one stays

private:
    void OnCreate() override;

    Ref<SceneObject> TakePooled(const std::string& key);
    Ref<SceneObject> MakeRemoteFrame(const std::string& key);
    Task<Ref<SceneObject>> FindRemoteFrame(std::string key);
    Task<> DeliverRemoteFrame(std::string key, Ref<SceneObject> parent, Arrival onComplete);

    std::map<std::string, std::vector<Ref<SceneObject>>> pools_;
    std::map<std::string, Shared<TemplateAsset>> remoteFrameTemplates;
};
