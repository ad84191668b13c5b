/*
 * Finds assets by key in the loaded catalogs, fetches the bundles they need and makes the assets
 * from them. Register turns a catalog into an Index; Load looks a key up there, gathers the
 * bundles, downloads those that aren't on the device, opens them and builds the asset. The public
 * functions at the end start such tasks as handles or ask the indexes directly. The list of
 * indexes holds weak pointers, so a catalog is known only while something holds its loaded result
 * or it is kept for the run.
 */
#include "engine/content/Addressables.h"

#include <fmt/format.h>

#include <map>
#include <stdexcept>

#include "engine/content/Bundle.h"
#include "engine/content/Catalog.h"
#include "engine/content/Templates.h"
#include "engine/data/Cipher.h"
#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "engine/time/Workers.h"

namespace Addressables {

namespace {

constexpr double TimeoutSeconds = 120;  // unless the hook says otherwise
constexpr std::string_view FileScheme = "file://";

using Result = std::shared_ptr<void>;
using Sources = List<Bundle::Source>;

// A catalog, ready to be asked.
struct Index {
    struct Asset {
        std::string Name;
        AssetKind Kind;
        // The place in Bundles of the one that contains it.
        int Bundle;
    };
    std::string Url;
    List<CatalogEntry> Bundles;
    // An asset stands here under its name, its GUID, each label of its bundle and "*", which
    // therefore lists the whole catalog.
    std::map<std::string, List<Asset>> ByKey;

    // The bundle after all that it needs
    void Gather(int bundle, List<int>& seen, Sources& into) const {
        if (seen.Contains(bundle)) return;
        // Marked before its needs are followed, so that bundles needing each other don't recurse
        // forever. If A needs B and C, and B needs C, the order becomes C, B, A, each once.
        seen.Add(bundle);
        const CatalogEntry& entry = Bundles[bundle];
        for (const std::string& name : entry.Needs) Gather(PlaceOf(name), seen, into);
        into.Add({entry.Address, entry.Version, entry.Size, entry.Sha256});
    }
    int PlaceOf(const std::string& name) const {
        return Bundles.IndexWhere([&](const CatalogEntry& entry) { return entry.Name == name; });
    }
};

std::function<void(HttpRequest&)> requestHook;
std::vector<std::weak_ptr<Index>> indexes;  // the latest last
std::map<std::string, std::shared_ptr<Index>> keptForTheRun;

HttpRequest RequestFor(std::string url) {
    HttpRequest request{.Url = std::move(url), .TimeoutSeconds = TimeoutSeconds};
    if (requestHook) requestHook(request);
    return request;
}

[[noreturn]] void Fail(const HttpAnswer& answer) {
    throw std::runtime_error((answer.Result == HttpResult::NoConnection ? "Network Error: " : "") + answer.Error);
}

// ---- Catalogs; reading runs on any thread ----

std::shared_ptr<Index> Read(const std::string& url, std::string_view text) {
    const Json document = Json::Parse(text);
    Catalog catalog;
    if (!document["Bundles"].IsList() || !FromJson(document, catalog).empty()) throw std::runtime_error("This is no catalog");
    auto index = std::make_shared<Index>(url, std::move(catalog.Bundles));
    for (int place = 0; place < index->Bundles.Count(); ++place) {
        const CatalogEntry& entry = index->Bundles[place];
        // Gather uses the place of a needed bundle without a check, so a missing one has to be
        // refused here.
        for (const std::string& needed : entry.Needs)
            if (index->PlaceOf(needed) < 0) throw std::runtime_error(fmt::format("The catalog lacks the bundle {}", needed));
        const auto add = [&](AssetKind kind, const List<std::string>& names) {
            for (const std::string& name : names) {
                const Index::Asset asset{name, kind, place};
                index->ByKey[name].Add(asset);
                index->ByKey["*"].Add(asset);
                index->ByKey[AssetReference::To(name).AssetGUID].Add(asset);
                for (const std::string& label : entry.Labels) index->ByKey[label].Add(asset);
            }
        };
        add(AssetKind::Record, entry.Records);
        add(AssetKind::Template, entry.Templates);
        add(AssetKind::Sprite, entry.Sprites);
        add(AssetKind::Sound, entry.Sounds);
    }
    return index;
}

std::shared_ptr<Index> ReadFile(const std::string& url, const std::string& path) {
    const std::optional<std::string> text = Files::Read(path);
    if (!text) throw std::runtime_error("There is no such catalog on the device");
    return Read(url, *text);
}

std::shared_ptr<Index> ReadAnswer(const std::string& url, const HttpAnswer& answer, const std::string& copy) {
    std::shared_ptr<Index> index;
    // A failed request and a text that is no catalog both end in the handler: the copy from an
    // earlier load answers instead, and without a copy the error goes on to the caller.
    try {
        if (!answer) Fail(answer);
        index = Read(url, answer.Text);
    } catch (const std::exception&) {
        if (!Files::Exists(copy)) throw;
        return ReadFile(url, copy);
    }
    // Reached only with a text that could be read, so a bad answer can't replace a good copy. An
    // unchanged text isn't written again.
    if (Files::Read(copy) != answer.Text) Files::TryWrite(copy, answer.Text);
    return index;
}

// Takes its arguments by value, since a reference could dangle once the task has waited.
Task<Result> Register(std::string url, Keep keep) {
    std::function<std::shared_ptr<Index>()> read;
    if (url.starts_with(FileScheme)) {
        read = [url] { return ReadFile(url, Http::Unescape(url.substr(FileScheme.size()))); };
    } else {
        const HttpAnswer answer = co_await Http::Send(RequestFor(url));
        // A piece of the address's hash makes a short, valid file name out of any address, and the
        // same one at each load.
        const std::string copy = Files::FullPath(fmt::format("catalogs/{}.json", ToHex(Cipher::Sha256(url)).substr(0, 32)));
        read = [url, answer, copy] { return ReadAnswer(url, answer, copy); };
    }
    // What runs on the worker leaves the list of indexes alone; that changes below, after the
    // reading has ended.
    std::shared_ptr<Index> index = co_await OnWorker(std::move(read));
    std::erase_if(indexes, [](const auto& one) { return one.expired(); });
    indexes.push_back(index);
    // Loading the same address again replaces the kept index, and the older one goes when nothing
    // else holds it.
    if (keep == Keep::ForTheRun) keptForTheRun[url] = index;
    co_return index;
}

// ---- Keys ----

// The latest catalog that knows it
std::shared_ptr<Index> IndexWith(const std::string& key) {
    // A key in two catalogs gives the later one's assets alone; they aren't merged. The caller
    // gets a shared pointer, which keeps the index alive while it is used.
    for (auto one = indexes.rbegin(); one != indexes.rend(); ++one)
        if (auto index = one->lock(); index && index->ByKey.contains(key)) return index;
    return nullptr;
}

std::shared_ptr<Index> IndexThatMustHave(const std::string& key) {
    if (auto index = IndexWith(key)) return index;
    throw std::runtime_error(fmt::format("No catalog has the key {}", key));
}

Sources SourcesOf(const Index& index, const List<Index::Asset>& assets) {
    Sources sources;
    // Shared by all the assets, so a bundle that several of them need is listed and counted once.
    List<int> seen;
    for (const Index::Asset& asset : assets) index.Gather(asset.Bundle, seen, sources);
    return sources;
}

int64_t BytesMissing(const Sources& sources) {
    // A missing bundle counts as at least one byte, even if its catalog gives no size, so 0 means
    // that nothing has to be fetched.
    int64_t bytes = 0;
    for (const Bundle::Source& source : sources)
        if (!Bundle::IsCached(source.Address, source.Version)) bytes += std::max<int64_t>(source.Size, 1);
    return bytes;
}

// ---- Bundles ----

Task<> Fetch(Sources sources, LoadHandle::Progress onProgress) {
    // Zero only when no bundle is missing, and then the loop doesn't run, so nothing is divided by
    // it.
    const float all = static_cast<float>(BytesMissing(sources));
    sources.RemoveWhere([](const Bundle::Source& source) { return Bundle::IsCached(source.Address, source.Version); });
    float arrived = 0;
    for (const Bundle::Source& source : sources) {
        const float size = static_cast<float>(source.Size);
        // With bundles of 30 and 10 bytes, half of the second reports (30 + 0.5 * 10) / 40 =
        // 0.875.
        LoadHandle::Progress ofThis = [&](float progress) { onProgress((arrived + progress * size) / all); };
        const HttpAnswer answer = co_await Bundle::Download(source, RequestFor(source.Address), std::move(ofThis));
        if (!answer) Fail(answer);
        arrived += size;
    }
}

Task<Result> FetchAllOf(std::string key, LoadHandle::Progress onProgress) {
    const auto index = IndexThatMustHave(key);
    co_await Fetch(SourcesOf(*index, index->ByKey[key]), std::move(onProgress));
    co_return nullptr;
}

// ---- Assets ----

// None when its file has rotted on the device: the build packs only what can be read.
Result Make(const std::string& name, const AssetType& type, const Bundle& bundle) try {
    Result asset = type.Make(name);
    if (type.Kind == AssetKind::Template && !Templates::Find(name)) return nullptr;
    if (type.Kind != AssetKind::Record) return asset;
    const Json document = Json::Parse(bundle.Record(name).value_or(""));
    // The handler below takes only BadJson, so an empty record fails the load with this message
    // and the bundle isn't forgotten.
    if (document.Count() == 0) throw std::runtime_error("result is null");
    JsonReader().Whole(*type.Fields, asset.get(), document);
    return asset;
} catch (const BadJson&) {
    return nullptr;
}

// The next load fetches it anew.
[[noreturn]] void FailAsDamaged(const Bundle::Source& source) {
    Bundle::Forget(source.Address, source.Version);
    throw std::runtime_error("The bundle on the device is damaged");
}

Task<Result> Load(std::string key, AssetType type, LoadHandle::Progress onProgress) {
    const auto index = IndexThatMustHave(key);
    // The pointer stays good over the waits below because this task holds the index, whose lists
    // don't change after reading. Indexing the map adds nothing, as the key is known to be there.
    const Index::Asset* found = index->ByKey[key].Find([&](const Index::Asset& one) { return one.Kind == type.Kind; });
    if (!found) throw std::runtime_error(fmt::format("The key {} has no asset of this type", key));
    // For a single asset, its own bundle comes last, after all that it needs. The uses of back()
    // below rely on that.
    const Sources sources = SourcesOf(*index, {*found});
    co_await Fetch(sources, std::move(onProgress));

    // Members are destroyed from last to first, so the asset goes before the bundles it was made
    // from.
    struct Held {
        List<std::shared_ptr<Bundle>> Bundles;
        Result Asset;
    };
    const auto held = std::make_shared<Held>();
    for (const Bundle::Source& source : sources) {
        held->Bundles.Add(co_await Bundle::Open(Bundle::FileOf(source.Address, source.Version)));
        if (!held->Bundles.back()) FailAsDamaged(source);
    }
    held->Asset = Make(found->Name, type, *held->Bundles.back());
    // Points to the asset but shares ownership of held, so the bundles stay as long as anyone
    // holds the asset.
    if (held->Asset) co_return Result(held, held->Asset.get());
    // This task lets go of its bundles before the file is forgotten.
    held->Bundles.clear();
    FailAsDamaged(sources.back());
}

}

void Initialize() { Files::MakeFolder(Bundle::CacheFolder); }

void SetRequestHook(std::function<void(HttpRequest&)> hook) { requestHook = std::move(hook); }

LoadHandle LoadCatalog(std::string url, Keep keep) {
    return LoadHandle::Start([&](LoadHandle::Progress) { return Register(url, keep); });
}

std::vector<Locator> Locators() {
    std::vector<Locator> all;
    for (const auto& one : indexes)
        if (const auto index = one.lock()) {
            all.push_back({index->Url});
            for (const auto& [key, assets] : index->ByKey) all.back().Keys.push_back(key);
        }
    return all;
}

bool HasKey(const std::string& key) { return IndexWith(key) != nullptr; }

std::vector<Location> Locations(const std::string& key) {
    std::vector<Location> all;
    if (const auto index = IndexWith(key))
        for (const Index::Asset& asset : index->ByKey[key])
            all.push_back({asset.Name, asset.Kind, index->Bundles[asset.Bundle].Address});
    return all;
}

// No value means that no catalog has the key; 0 means that all its bundles are on the device.
std::optional<int64_t> DownloadSize(const std::string& key) {
    const auto index = IndexWith(key);
    if (!index) return std::nullopt;
    return BytesMissing(SourcesOf(*index, index->ByKey[key]));
}

LoadHandle DownloadDependencies(std::string key) {
    return LoadHandle::Start([&](LoadHandle::Progress onProgress) { return FetchAllOf(key, std::move(onProgress)); });
}

bool ClearDependencyCache(const std::string& key) {
    // Stays true for an unknown key, which has nothing to clear. &= calls Forget for each bundle
    // even after one has failed, including bundles that other keys need too.
    bool isCleared = true;
    if (const auto index = IndexWith(key))
        for (const Bundle::Source& source : SourcesOf(*index, index->ByKey[key]))
            isCleared &= Bundle::Forget(source.Address, source.Version);
    return isCleared;
}

LoadHandle LoadAsset(std::string key, AssetType type) {
    return LoadHandle::Start([&](LoadHandle::Progress onProgress) { return Load(key, type, std::move(onProgress)); });
}

}
