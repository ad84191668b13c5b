#include "tools/downloads/Packer.h"

#include <fmt/format.h>
#include <sys/stat.h>

#include <algorithm>
#include <map>
#include <set>
#include <stdexcept>

#include "engine/content/Bundle.h"
#include "engine/content/Catalog.h"
#include "engine/content/Translations.h"
#include "engine/data/Cipher.h"
#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "engine/data/Packing.h"

namespace fs = std::filesystem;

namespace {

constexpr auto Description = "bundle.json";
constexpr auto Format = "1";  // another one has everything packed anew

using Paths = List<std::string>;

[[noreturn]] void Refuse(const fs::path& where, const std::string& why) { throw std::runtime_error(where.string() + ": " + why); }

std::string Whole(const fs::path& file) { return Files::Read(fs::absolute(file).string()).value_or(""); }

Json Document(const fs::path& file) try { return Json::Parse(Whole(file)); } catch (const BadJson& error) {
    Refuse(file, error.what());
}

// Their paths below it, sorted
Paths FilesBelow(const fs::path& folder) {
    Paths paths;
    std::error_code none;
    const size_t before = (folder / "").native().size();
    for (const auto& entry : fs::recursive_directory_iterator(folder, none))
        if (entry.is_regular_file() && !entry.path().filename().native().starts_with('.'))
            paths.Add(entry.path().native().substr(before));
    std::ranges::sort(paths);
    return paths;
}

std::string WithoutEnding(const std::string& path) { return fs::path(path).replace_extension().string(); }

// A folder that becomes one file on the server
struct Source {
    enum class Kind { Bundle, Puzzle, Area, Levels, File };
    Kind Is;
    std::string Name;     // of a puzzle "Sea_Life/2"
    std::string Served;   // its path on the server
    std::string Catalog;  // the path of the one that lists it, if any
    Paths Files;
};

// The folder that a file is packed with
std::pair<std::string, Source> SourceOf(const std::string& path, const std::string& catalogName) {
    const fs::path whole = path;
    const Paths steps(whole.begin(), whole.end());
    const std::string& kind = steps[0];
    const std::string below = path.substr(std::min(kind.size() + 1, path.size()));
    if (kind == "files" && steps.Count() > 1) return {path, {Source::Kind::File, below, below}};
    if (kind == "levels" && steps.Count() > 2) {
        const std::string pack = whole.parent_path();
        return {pack, {Source::Kind::Levels, pack, pack + ".zip"}};
    }
    if (kind == "bundles" && steps.Count() > 2)
        return {"bundles/" + steps[1],
                {Source::Kind::Bundle, steps[1], "content/bundles/" + steps[1] + ".zip", "content/" + catalogName + ".json"}};
    if (steps.Count() > 3) {
        const std::string name = steps[1] + "/" + steps[2], puzzle = "JigsawPuzzle/Android/Puzzles/" + name;
        if (kind == "areas") return {"areas/" + name, {Source::Kind::Area, name, "content/" + name}};
        if (kind == "puzzles")
            return {"puzzles/" + name, {Source::Kind::Puzzle, name, puzzle + "/bundle.zip", puzzle + "/catalog_v1.json"}};
    }
    Refuse(path, "it lies in no bundle; tools/downloads/Packer.h tells where they are");
}

// Who has which name: templates, sprites, sounds, records, levels and the keys of texts.
class Owners {
public:
    // Owners of one family are never in use together.
    void Add(const fs::path& folder, const Paths& files, const std::string& family) {
        for (const std::string& file : files) {
            if (!file.starts_with("strings/")) {
                Claim(WithoutEnding(file), folder, family);
                continue;
            }
            const Json tables = Document(folder / file);
            for (const auto& [table, texts] : tables.Members())
                for (const JsonMember& text : texts.Members()) Claim("the text " + table + "/" + text.Name, folder, family);
        }
    }

private:
    void Claim(const std::string& name, const fs::path& folder, const std::string& family) {
        const auto& [owner, ownersFamily] = owners_.try_emplace(name, folder, family).first->second;
        if (ownersFamily != family) Refuse(folder, fmt::format("{} would hide the one in {}", name, owner.string()));
    }
    std::map<std::string, std::pair<fs::path, std::string>> owners_;
};

class Packing {
public:
    explicit Packing(const Packer& packer) : packer_(packer), stampsFile_(packer.Target.string() + ".stamps") {
        for (const std::string& path : FilesBelow(packer.Sources)) {
            auto [folder, source] = SourceOf(path, packer.CatalogName);
            const std::string inside = path.substr(std::min(folder.size() + 1, path.size()));
            sources_.try_emplace(folder, std::move(source)).first->second.Files.Add(inside);
        }
        try {
            before_ = Json::Parse(Whole(stampsFile_));
        } catch (const BadJson&) {
            // Nothing was packed yet.
        }
    }

    int Run() {
        CheckNames();
        std::map<std::string, Catalog> catalogs{{"content/" + packer_.CatalogName + ".json", {}}};
        for (const auto& [folder, source] : sources_) {
            const Json packed = Pack(packer_.Sources / folder, source);
            if (!source.Catalog.empty()) catalogs[source.Catalog].Bundles.Add(EntryOf(packer_.Sources / folder, source, packed));
        }
        for (const auto& [path, catalog] : catalogs) WriteCatalog(path, catalog);
        for (const std::string& path : FilesBelow(packer_.Target))
            if (!served_.contains(path)) fs::remove(packer_.Target / path);
        if (now_ != before_) Files::Write(fs::absolute(stampsFile_).string(), now_.Text());
        return written_;
    }

private:
    void CheckNames() const {
        Owners owners;
        for (std::string_view folder : Bundle::Folders) {
            Paths files;
            for (const std::string& file : FilesBelow(packer_.Game / folder)) files.Add(std::string(folder) + file);
            // English has every key.
            files.RemoveWhere([](const std::string& file) { return file.starts_with("strings/") && file != "strings/en.json"; });
            owners.Add(packer_.Game, files, "");
        }
        std::error_code none;
        for (const auto& builtIn : fs::directory_iterator(packer_.Game / "built-in", none))
            owners.Add(builtIn.path(), FilesBelow(builtIn.path()), builtIn.path());

        for (const auto& [name, source] : sources_) {
            if (source.Is == Source::Kind::Levels || source.Is == Source::Kind::File) continue;
            const fs::path folder = packer_.Sources / name;
            Paths files = source.Files;
            if (source.Is == Source::Kind::Bundle) files.Remove(Description);
            for (const std::string& file : files)
                if (!Bundle::MayHold(file)) Refuse(folder / file, "it doesn't belong into a bundle");
            owners.Add(folder, files, source.Is == Source::Kind::Puzzle ? folder.parent_path() : folder);
            CheckMainRecord(folder, source);
        }
    }

    // The game asks a puzzle and an area for one record, whose name follows from theirs.
    static void CheckMainRecord(const fs::path& folder, const Source& source) {
        if (source.Is == Source::Kind::Bundle) return;
        const std::string last = folder.filename();
        const std::string wanted = source.Is == Source::Kind::Area ? last : folder.parent_path().filename().string() + "_" + last;
        const auto isWanted = [&](std::string file) {
            std::ranges::replace(file, ' ', '_');  // as in the names of puzzles' folders
            return file == "records/" + wanted + ".json";
        };
        if (!std::ranges::any_of(source.Files, isWanted)) Refuse(folder, "it needs records/" + wanted + ".json");
    }

    // Changes whenever one of its files does, or a translation that it may carry.
    std::string StampOf(const fs::path& folder, const Source& source) const {
        std::string all = Format;
        if (!source.Catalog.empty()) all += translationsStamp_;
        for (const std::string& file : source.Files) {
            struct stat about{};
            stat((file.empty() ? folder : folder / file).c_str(), &about);
            all += fmt::format("|{} {} {}.{}", file, about.st_size, about.st_mtim.tv_sec, about.st_mtim.tv_nsec);
        }
        return ToHex(Cipher::Sha256(all));
    }

    // Gives the stamp, size and checksum of the packed file.
    Json Pack(const fs::path& folder, const Source& source) {
        if (!served_.insert(source.Served).second) Refuse(folder, "something else is served as " + source.Served);
        const std::string stamp = StampOf(folder, source);
        const Json& known = before_[source.Served];
        if (known["Stamp"].TextView() == stamp && fs::exists(packer_.Target / source.Served))
            return now_.Set(source.Served, known);

        const std::string bytes = source.Is == Source::Kind::File ? Whole(folder) : Zipped(folder, source.Files);
        Write(source.Served, bytes);
        return now_.Set(source.Served,
                        Json::Object({{"Stamp", stamp}, {"Size", bytes.size()}, {"Sha256", ToHex(Cipher::Sha256(bytes))}}));
    }

    std::string Zipped(const fs::path& folder, const Paths& files) const {
        List<ZipEntry> entries;
        for (const std::string& file : files) {
            std::string bytes = Whole(folder / file);
            if (file.ends_with(".json")) {
                const Json document = Document(folder / file);  // a fault is better found here than on a player's device
                if (file.starts_with("records/"))
                    if (const Json translated = translations_.Into(document); translated != document) bytes = translated.Text();
            }
            if (file != Description) entries.Add({file, std::move(bytes)});
        }
        if (entries.empty()) Refuse(folder, "there is nothing in it");
        return Zip(entries);
    }

    CatalogEntry EntryOf(const fs::path& folder, const Source& source, const Json& packed) const {
        CatalogEntry entry;
        if (source.Files.Contains(Description)) {
            const bool isSound = FromJson(Document(folder / Description), entry).empty();
            if (!isSound || entry.KeptKeys.begin() != entry.KeptKeys.end())
                Refuse(folder / Description, "it takes the lists \"Labels\" and \"Needs\"");
        }
        entry.Name = source.Name;
        entry.Address = packer_.Server;
        for (const fs::path& step : fs::path(source.Served)) entry.Address += "/" + Http::Escape(step.string());
        entry.Size = packed["Size"].AsLong();
        entry.Sha256 = packed["Sha256"].AsText();
        entry.Version = std::stoi(entry.Sha256.substr(0, 7), nullptr, 16);  // nobody has to count it up
        for (const std::string& file : source.Files)
            for (auto [kind, names] : {std::pair{"records/", &entry.Records}, std::pair{"templates/", &entry.Templates},
                                       std::pair{"sprites/", &entry.Sprites}, std::pair{"sounds/", &entry.Sounds}})
                if (file.starts_with(kind)) names->Add(WithoutEnding(file).substr(std::string_view(kind).size()));
        return entry;
    }

    void WriteCatalog(const std::string& path, const Catalog& catalog) {
        for (const CatalogEntry& entry : catalog.Bundles)
            for (const std::string& needed : entry.Needs)
                if (!catalog.Bundles.Find([&](const CatalogEntry& other) { return other.Name == needed; }))
                    Refuse(entry.Name, "it needs " + needed + ", which is no bundle");
        served_.insert(path);
        if (const std::string text = ToJson(catalog); text != Whole(packer_.Target / path)) Write(path, text);
    }

    void Write(const std::string& served, std::string_view bytes) {
        Files::Write(fs::absolute(packer_.Target / served).string(), bytes);
        ++written_;
    }

    const Packer& packer_;
    const fs::path stampsFile_;
    const Translations translations_{packer_.Game};
    const std::string translationsStamp_ = translations_.Stamp();
    std::map<std::string, Source> sources_;  // by their folders
    Json before_, now_;                      // what was packed, by its path on the server
    std::set<std::string> served_;
    int written_ = 0;
};

}

int Packer::Run() const { return Packing(*this).Run(); }
