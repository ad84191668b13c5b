#include <cstdio>
#include <exception>
#include <filesystem>

#include "engine/data/Files.h"
#include "engine/data/JsonDocument.h"
#include "tools/downloads/Packer.h"

// Every build runs this in the repository's root: it packs what the game downloads, and what only tests and stories do.
int main() try {
    const Json settings = Json::Parse(Files::Read(std::filesystem::absolute("content/settings.json").string()).value());
    const std::string server = settings["content_server"].AsText();
    Packer{"content/downloads", "build/downloads", server}.Run();
    Packer{"tests/downloads", "build/test-downloads", server, "test-catalog"}.Run();
    return 0;
} catch (const std::exception& error) {
    return std::fprintf(stderr, "The downloads can't be packed: %s\n", error.what()), 1;
}
