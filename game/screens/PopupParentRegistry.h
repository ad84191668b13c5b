#pragma once

#include <map>
#include <string>

#include "engine/data/Fields.h"
#include "engine/data/List.h"
#include "engine/scene/Component.h"

// The places of a scene under which popups are put when they are loaded, each known by a path such as "Dashboard/Events".
//   <PopupParentRegistry> <entry path="Dashboard" target="Popups/Events"/> </PopupParentRegistry>
class PopupParentRegistry : public Component {
public:
    static inline Ref<PopupParentRegistry> Instance;

    struct PathEntry {
        std::string path;
        std::string target;  // the way to it from the registry's own object
        FIELDS(path, target)
    };
    Setting<List<PathEntry>> entries{"entry"};

    Ref<SceneObject> Resolve(const std::string& path) const;  // exactly this path
    void Register(const std::string& path, Ref<SceneObject> target);

private:
    void OnCreate() override;

    std::map<std::string, Ref<SceneObject>> lookup_;
};
