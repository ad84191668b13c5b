#pragma once
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "backend/Calendar.h"
#include "engine/data/Fields.h"
#include "engine/data/JsonDocument.h"

// The experiments that the service runs: one file each, backend/experiments/<slug>.json.
//   {"id": 7, "version": 2,
//    "variants": [{"id": 71, "name": "control", "weight": 0, "file": "content/ABTestDefaults/lives_control.json"},
//                 {"id": 72, "name": "generous", "weight": 100, "value": {"IsEnabled": true, "MaxLives": 9}}],
//    "segments": [{"id": 1, "campaign": "spring", "variant": "control"}],
//    "older": [{"version": 1, "variants": [...]}]}
namespace Backend {

class Database;

struct Variant {
    int id = 0;
    std::string name;
    int weight = 0;      // its share of the players
    Json value;          // the payload, or:
    std::string file;    // one that holds it, from the root of the repository,
    std::string member;  // and, if given, the member of that file which is the payload
    Json patch;          // a merge patch over either
    FIELDS(id, name, weight, value, file, member, patch)

    std::string Payload() const;
};

// Players whom this campaign brought get that variant, whatever its weight.
struct Segment {
    int id = 0;
    std::string campaign;
    std::string variant;
    FIELDS(id, campaign, variant)
};

struct ExperimentVersion {
    int version = 0;
    std::vector<Variant> variants;
    FIELDS(version, variants)

    const Variant* FindVariant(int id) const;
    const Variant* FindVariant(const std::string& name) const;
};

// Older versions stay, since a running event asks for the one on which it began.
struct Experiment : ExperimentVersion {
    std::string Slug;
    int id = 0;
    std::vector<Segment> segments;
    std::vector<ExperimentVersion> older;
    std::optional<Calendar> calendar;  // adds dates to every variant's payload; the version rises with them
    FIELDS_AFTER(ExperimentVersion, id, segments, older, calendar)

    const ExperimentVersion* FindVersion(int number) const;
};

// The files, and over them what a test or a story has changed.
class Catalogue {
public:
    explicit Catalogue(Database& store);

    const std::vector<std::shared_ptr<const Experiment>>& All() const { return experiments_; }
    const Experiment* Find(const std::string& slug) const;

    const Variant* Forced(const Experiment& experiment) const;
    std::optional<std::string> ReplacedPayload(const Experiment& experiment) const;

private:
    Database& store_;
    std::vector<std::shared_ptr<const Experiment>> experiments_;
};

}
