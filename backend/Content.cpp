#include "backend/Content.h"

#include <fstream>
#include <sstream>
#include <stdexcept>

#include "engine/data/Cipher.h"
#include "engine/data/JsonDocument.h"

namespace Backend {

Json ReadContent(const std::string& path) {
    std::ifstream file("content/" + path);
    if (!file) throw std::runtime_error("content/" + path + " is missing");
    std::ostringstream text;
    text << file.rdbuf();
    return Json::Parse(text.str());
}

std::string Enciphered(const std::string& text) {
    static const Json settings = ReadContent("settings.json");
    return ToBase64(Cipher::Encrypt(text, settings["save_key"].TextView(), FromBase64(settings["save_iv"].TextView())));
}

}
