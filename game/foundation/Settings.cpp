#include "game/foundation/Settings.h"

#include <fstream>
#include <map>
#include <sstream>

#include "engine/data/Json.h"
#include "engine/data/Log.h"
#include "engine/net/Http.h"

namespace Settings {

// The values as they are written, and with the servers' addresses filled in
static std::map<std::string, std::string, std::less<>> written, filled;

static void Fill() {
    for (const auto& [name, value] : written) {
        std::string& text = filled[name] = value;
        for (const std::string server : {"game_server", "content_server"})
            if (const size_t at = text.find("{" + server + "}"); at != std::string::npos)
                text.replace(at, server.size() + 2, written[server]);
    }
    // Players' records and the device's cache go by the addresses of content, so these must last, wherever the server listens.
    Http::Divert(filled["content_server"], filled["content_stand_in"]);
}

static void Load() {
    static const bool loaded = [] {
        std::ifstream file("content/settings.json");
        std::ostringstream text;
        text << file.rdbuf();
        try {
            const Json settings = Json::Parse(text.str());
            for (const JsonMember& member : settings.Members()) written[member.Name] = member.Value.AsText();
        } catch (const BadJson& problem) {
            Log::Error("content/settings.json can't be read: {}", problem.what());
        }
        Fill();
        return true;
    }();
    (void)loaded;
}

const std::string& Text(std::string_view name) {
    Load();
    const auto found = filled.find(name);
    if (found != filled.end()) return found->second;
    Log::Error("content/settings.json has no \"{}\"", name);
    return filled[std::string(name)];
}

void Set(std::string_view name, std::string_view value) {
    Load();
    written[std::string(name)] = value;
    Fill();
}

}
