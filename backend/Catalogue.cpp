#include "backend/Catalogue.h"

#include <filesystem>

#include "backend/Calls.h"
#include "backend/Content.h"
#include "backend/Database.h"
#include "backend/MergePatch.h"
#include "backend/Server.h"
#include "engine/data/Json.h"

namespace Backend {

static const Calls tables({}, R"(
    CREATE TABLE IF NOT EXISTS experiment_changes(slug TEXT PRIMARY KEY, definition TEXT, variant TEXT, payload TEXT) WITHOUT ROWID;
)");

static std::shared_ptr<const Experiment> Read(const std::string& slug, const Json& definition) {
    Experiment experiment;
    experiment.Slug = slug;
    const bool isSound = FromJson(definition, experiment).empty() && experiment.id > 0 && !experiment.variants.empty();
    if (!isSound) throw std::invalid_argument("the experiment " + slug + " needs an id and variants");
    return std::make_shared<const Experiment>(std::move(experiment));
}

// Read when the first is asked for: most starts of the services never get that far.
static const std::vector<std::shared_ptr<const Experiment>>& OnFile() {
    static const auto experiments = [] {
        std::vector<std::shared_ptr<const Experiment>> all;
        std::error_code none;
        for (const auto& file : std::filesystem::directory_iterator("backend/experiments", none))
            if (file.path().extension() == ".json") all.push_back(Read(file.path().stem(), ReadDocument(file.path())));
        return all;
    }();
    return experiments;
}

std::string Variant::Payload() const {
    Json payload = file.empty() ? value : ReadDocument(file);
    if (!member.empty()) payload = Json(payload[member]);
    if (!patch.IsNull()) ApplyMergePatch(payload, patch);
    return payload.Text();
}

template <class Item, class Value>
static const Item* FindBy(const std::vector<Item>& items, Value Item::* member, const Value& value) {
    const auto found = std::ranges::find(items, value, member);
    return found == items.end() ? nullptr : &*found;
}

const Variant* ExperimentVersion::FindVariant(int id) const { return FindBy(variants, &Variant::id, id); }
const Variant* ExperimentVersion::FindVariant(const std::string& name) const { return FindBy(variants, &Variant::name, name); }

const ExperimentVersion* Experiment::FindVersion(int number) const {
    return number == version ? this : FindBy(older, &ExperimentVersion::version, number);
}

Catalogue::Catalogue(Database& store) : store_(store), experiments_(OnFile()) {
    for (const auto& row : store.Ask("SELECT slug, definition FROM experiment_changes WHERE definition IS NOT NULL")) {
        std::erase_if(experiments_, [&](const auto& experiment) { return experiment->Slug == row.Text(0); });
        experiments_.insert(experiments_.begin(), Read(row.Text(0), Json::Parse(row.Text(1))));
    }
}

const Experiment* Catalogue::Find(const std::string& slug) const {
    const auto found = std::ranges::find(experiments_, slug, &Experiment::Slug);
    return found == experiments_.end() ? nullptr : found->get();
}

const Variant* Catalogue::Forced(const Experiment& experiment) const {
    const auto rows =
        store_.Ask("SELECT variant FROM experiment_changes WHERE slug = ? AND variant IS NOT NULL", {experiment.Slug});
    return rows.empty() ? nullptr : experiment.FindVariant(rows.front().Text(0));
}

std::optional<std::string> Catalogue::ReplacedPayload(const Experiment& experiment) const {
    const auto rows =
        store_.Ask("SELECT payload FROM experiment_changes WHERE slug = ? AND payload IS NOT NULL", {experiment.Slug});
    if (rows.empty()) return {};
    return rows.front().Text(0);
}

static const Experiment& Needed(const Catalogue& catalogue, const std::string& slug) {
    if (const Experiment* experiment = catalogue.Find(slug)) return *experiment;
    throw std::invalid_argument("there is no experiment " + slug);
}

static void SetPayload(Database& store, const std::string& slug, const std::string& payload) {
    store.Ask("INSERT INTO experiment_changes(slug, payload) VALUES(?, ?) ON CONFLICT DO UPDATE SET payload = excluded.payload",
              {slug, payload});
}

}

using namespace Backend;

void Server::ForceVariant(const std::string& slug, const std::string& name) {
    InStore([&](Database& store) {
        if (!Needed(Catalogue(store), slug).FindVariant(name)) throw std::invalid_argument(slug + " has no variant " + name);
        store.Ask(
            "INSERT INTO experiment_changes(slug, variant) VALUES(?, ?) ON CONFLICT DO UPDATE SET variant = excluded.variant",
            {slug, name});
    });
}

void Server::LeaveNothingToChance() {
    for (const auto& experiment : OnFile())
        if (std::ranges::count_if(experiment->variants, [](const Variant& variant) { return variant.weight > 0; }) > 1)
            ForceVariant(experiment->Slug, std::ranges::max_element(experiment->variants, {}, &Variant::weight)->name);
}

void Server::ReplacePayload(const std::string& slug, const std::string& payload) {
    InStore([&](Database& store) { SetPayload(store, Needed(Catalogue(store), slug).Slug, payload); });
}

void Server::PatchPayload(const std::string& slug, const Json& patch) {
    InStore([&](Database& store) {
        const Catalogue catalogue(store);
        const Experiment& experiment = Needed(catalogue, slug);
        const Variant* variant = catalogue.Forced(experiment);
        if (!variant) variant = &*std::ranges::max_element(experiment.variants, {}, &Variant::weight);
        Json payload = Json::Parse(catalogue.ReplacedPayload(experiment).value_or(variant->Payload()));
        ApplyMergePatch(payload, patch);
        SetPayload(store, slug, payload.Text());
    });
}

void Server::AddExperiment(const std::string& slug, const Json& definition) {
    Read(slug, definition);
    InStore([&](Database& store) {
        store.Ask("INSERT OR REPLACE INTO experiment_changes(slug, definition) VALUES(?, ?)", {slug, definition.Text()});
    });
}

void Server::RestoreExperiments() {
    // Without a condition it writes also when there is nothing to delete, at every start and on a full disk.
    InStore([](Database& store) { store.Ask("DELETE FROM experiment_changes WHERE TRUE"); });
}
