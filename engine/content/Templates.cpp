/*
 * Builds each template once, keeps the tree as an original and hands out clones of it. Find fills
 * the store, Make clones from it, and MakeScene clones onto the shelf before ShowScene clears the
 * old scene, so a template that fails leaves that scene standing.
 */
#include "engine/content/Templates.h"

#include <map>

#include "engine/content/Content.h"
#include "engine/content/SceneLoaded.h"
#include "engine/content/TemplateBuilder.h"
#include "engine/content/TemplateFile.h"
#include "engine/data/Problem.h"
#include "engine/scene/Stage.h"

namespace {

// Those that are missing or broken are kept as well, so that they are reported once.
std::map<std::string, Ref<SceneObject>, std::less<>> loaded;

}

Ref<SceneObject> Templates::Find(std::string_view path) {
    if (auto known = loaded.find(path); known != loaded.end()) return known->second;
    TemplateBuilder builder;
    Ref<SceneObject> root = builder.Build(std::string(path));
    // The builder gives neither a tree nor a fault for a missing file, so the message is added
    // here.
    if (!root && builder.faults.empty()) builder.faults.push_back("there is no such file");
    for (const std::string& fault : builder.faults) ReportProblem("Template " + std::string(path), fault);
    loaded.emplace(path, root);
    return root;
}

Ref<SceneObject> Templates::Make(std::string_view path, Ref<SceneObject> parent) {
    Ref<SceneObject> original = Find(path);
    return original ? SceneObject::Clone(*original, parent) : nullptr;
}

Ref<SceneObject> Templates::MakeScene(std::string_view path) {
    const Ref<SceneObject> scene = Make(path, Stage::Shelf());
    if (scene) ShowScene(*scene);
    return scene;
}

void Templates::ShowScene(SceneObject& scene) {
    Stage::ClearScene();
    const Ref<SceneObject> shown = &scene;
    scene.SetParent(Stage::Scene(), false);
    // Listeners hear of the scene only if the reference still holds after the move.
    if (shown) SceneLoaded(scene);
}

bool Templates::Exists(std::string_view path) { return Content::Exists("templates/" + std::string(path) + ".xml"); }

// Also drops the entry of a broken template, which is then tried again.
void Templates::Unload(std::string_view path) {
    auto known = loaded.find(path);
    if (known == loaded.end()) return;
    SceneObject::Destroy(known->second);
    loaded.erase(known);
    TemplateFile::Forget(path);
}

void Templates::UnloadAll() {
    while (!loaded.empty()) Unload(std::string(loaded.begin()->first));
    // Files used only inside other templates have no entry in loaded, so the loop doesn't reach
    // them.
    TemplateFile::ForgetAll();
}

std::vector<std::string> Templates::All() { return Content::AllIn("templates", ".xml"); }

std::vector<std::string> Templates::AllLoaded() {
    std::vector<std::string> all;
    for (const auto& [path, root] : loaded)
        if (root) all.push_back(path);
    return all;
}
