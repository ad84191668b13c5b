#include "backend/Content.h"

#include <fstream>
#include <sstream>
#include <stdexcept>

#include "engine/data/Cipher.h"
#include "engine/data/JsonDocument.h"

namespace Backend {

Json ReadDocument(const std::string& path) {
    std::ifstream file(path);
    if (!file) throw std::runtime_error(path + " is missing");
    std::ostringstream text;
    text << file.rdbuf();
    return Json::Parse(text.str());
}

Json ReadContent(const std::string& path) { return ReadDocument("content/" + path); }

std::string Setting(const char* name) {
    static const Json settings = ReadContent("settings.json");
    return settings[name].AsText();
}

std::string Enciphered(const std::string& text) {
    return ToBase64(Cipher::Encrypt(text, Setting("save_key"), FromBase64(Setting("save_iv"))));
}

}
