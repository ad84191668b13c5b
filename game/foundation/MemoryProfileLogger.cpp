#include "game/foundation/MemoryProfileLogger.h"

#include <fmt/format.h>
#include <malloc.h>

#include <algorithm>
#include <map>
#include <mutex>

#include "engine/data/DateTime.h"
#include "engine/data/Files.h"
#include "engine/data/LoadedAsset.h"
#include "engine/device/Device.h"
#include "engine/draw/Atlas.h"
#include "engine/draw/Sprites.h"
#include "engine/scene/Component.h"
#include "engine/scene/Stage.h"
#include "engine/sound/Sound.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/foundation/constants/Time.h"

namespace MemoryProfileLogger {

static constexpr double MB = 1024 * 1024;

static std::string NewFile(const char* prefix) {
    return fmt::format("{}{}_{}.csv", prefix, Device::Facts().AppVersion, DateTime::Now().ToText("yyyy-MM-dd_HH-mm-ss"));
}

namespace {

struct SceneCount {
    int objects = 0, active = 0;
    std::map<std::string_view, int> components, activeComponents;

    void Add(const SceneObject& object) {
        ++objects;
        active += object.IsActiveInScene();
        for (const Component* component : object.Components()) {
            ++components[component->Type().name];
            activeComponents[component->Type().name] += object.IsActiveInScene();
        }
        for (const SceneObject* child : object.Children()) Add(*child);
    }
};

double SizeOf(const std::vector<LoadedAsset>& assets) {
    double bytes = 0;
    for (const LoadedAsset& asset : assets) bytes += double(asset.Bytes);
    return bytes / MB;
}

}

std::vector<Figure> TakeSnapshot() {
    const struct mallinfo2 heap = mallinfo2();
    const std::vector<LoadedAsset> pictures = Sprites::Loaded(), sounds = Sound::Loaded();
    double pages = 0;
    for (const auto& page : Atlas::Pages()) pages += 4.0 * page->width * page->height / MB;
    SceneCount scene;
    scene.Add(Stage::Scene());
    scene.Add(Stage::Kept());

    return {{"Reserved", (heap.arena + heap.hblkhd) / MB, true},
            {"Allocated", (heap.uordblks + heap.hblkhd) / MB, true},
            {"Unused Reserved", heap.fordblks / MB, true},
            {"Texture", double(Atlas::Pages().size())},
            {"Texture", pages, true},
            {"Sprite", double(pictures.size())},
            {"Sprite", SizeOf(pictures), true},
            {"Audio Clip", double(sounds.size())},
            {"Audio Clip", SizeOf(sounds), true},
            {"Scene Object", double(scene.objects)},
            {"Active Scene Object", double(scene.active)},
            {"Particle System", double(scene.components["Particles"])},
            {"Active Particle System", double(scene.activeComponents["Particles"])},
            {"Canvas", double(scene.components["Canvas"])},
            {"Image", double(scene.components["Image"])},
            {"Text", double(scene.components["Text"])}};
}

void Capture(const std::string& label, const std::string& checkpoint) try {
    static std::mutex guard;
    std::lock_guard lock(guard);
    static const std::string file = NewFile("memory_");

    std::string header = "Date,Version,Device Model,Label,Checkpoint";
    std::string row = fmt::format("{},{},{},{},{}", DateTime::Now().ToText(Constants::Time::Format::DATE_TIME),
                                  Device::Facts().AppVersion, Escape(Device::Facts().Model), Escape(label), Escape(checkpoint));
    for (const Figure& figure : TakeSnapshot()) {
        header += fmt::format(",{} {}", figure.Name, figure.IsMB ? "(MB)" : "Count");
        row += fmt::format(",{:.{}f}", figure.Value, figure.IsMB ? 2 : 0);
    }
    Files::Append(file, (Files::Exists(file) ? "" : header + "\n") + row + "\n");
} catch (const std::exception& ex) {
    AnalyticsSDK::LogException(ex, "MemoryProfileLogger.Capture");
}

void DumpTopAssets(int topN) try {
    std::string text = "Category,Name,Size (KB),Extra\n";
    const auto add = [&](const char* category, std::vector<LoadedAsset> assets) {
        std::sort(assets.begin(), assets.end(), [](const LoadedAsset& a, const LoadedAsset& b) { return a.Bytes > b.Bytes; });
        assets.resize(std::min(assets.size(), size_t(std::max(topN, 0))));
        for (const LoadedAsset& asset : assets)
            text += fmt::format("{},{},{:.1f},{}\n", category, Escape(asset.Name), asset.Bytes / 1024.0, Escape(asset.About));
    };
    add("Sprite", Sprites::Loaded());
    add("AudioClip", Sound::Loaded());
    Files::Write(NewFile("largest_assets_"), text);
} catch (const std::exception& ex) {
    AnalyticsSDK::LogException(ex, "MemoryProfileLogger.DumpTopAssets");
}

std::string Escape(const std::string& v) {
    if (v.find_first_of(",\"\n") == std::string::npos) return v;
    std::string quoted = "\"";
    for (char c : v) quoted += c == '"' ? std::string("\"\"") : std::string(1, c);
    return quoted + "\"";
}

}
