/*
 * Reads template files, parses them and keeps them by path until they are forgotten or the content
 * version of "templates" moves. They are handed out as shared pointers, so a builder can go on
 * with a file that is dropped here meanwhile.
 */
#include "engine/content/TemplateFile.h"

#include <fmt/format.h>

#include <algorithm>
#include <unordered_map>
#include <utility>

#include "engine/content/Content.h"
#include "engine/data/Names.h"

namespace {

// "title, look=go, size=900 600"
std::vector<TemplateFile::Variable> ReadTakes(std::string_view list) {
    // The example gives title as needed, look with "go" and size with "900 600". Only the first
    // equals sign divides, so a value may contain more; "look=" isn't needed and has an empty
    // value.
    std::vector<TemplateFile::Variable> takes;
    while (!Trimmed(list).empty()) {
        const size_t end = std::min(list.find(','), list.size());
        const std::string_view item = Trimmed(list.substr(0, end));
        const size_t equals = item.find('=');
        const bool isNeeded = equals == item.npos;
        takes.push_back({std::string(Trimmed(item.substr(0, equals))), "", isNeeded});
        if (!isNeeded) takes.back().value = Trimmed(item.substr(equals + 1));
        list.remove_prefix(std::min(end + 1, list.size()));
    }
    return takes;
}

std::unordered_map<std::string, std::shared_ptr<const TemplateFile>> known;
int contentVersion = 0;

}

std::shared_ptr<const TemplateFile> TemplateFile::Find(const std::string& path) {
    const int version = Content::Version("templates");
    if (std::exchange(contentVersion, version) != version) ForgetAll();
    const auto found = known.find(path);
    // Null is kept too, so a missing file isn't looked for each time.
    return found != known.end() ? found->second : known[path] = Read(path);
}

void TemplateFile::Forget(std::string_view path) { known.erase(std::string(path)); }

void TemplateFile::ForgetAll() { known.clear(); }

std::shared_ptr<const TemplateFile> TemplateFile::Read(const std::string& path) {
    std::optional<std::string> text = Content::Read("templates/" + path + ".xml");
    if (!text) return nullptr;
    auto file = std::make_shared<TemplateFile>();
    file->path = path;
    file->text = std::move(*text);
    // load_buffer parses a copy, which leaves the text whole for Place to count its lines.
    const auto result = file->document.load_buffer(file->text.data(), file->text.size());
    if (!result) {
        file->fault = result.description();
        file->faultAt = static_cast<size_t>(result.offset);
    }
    file->takes = ReadTakes(file->Root().attribute("takes").value());
    return file;
}

std::string TemplateFile::Place(ptrdiff_t offset) const {
    const auto end = text.begin() + std::clamp<ptrdiff_t>(offset, 0, static_cast<ptrdiff_t>(text.size()));
    return fmt::format("content/templates/{}.xml:{}", path, std::count(text.begin(), end, '\n') + 1);
}
