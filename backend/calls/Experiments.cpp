/*
 * Signs installations in, notes their player, analytics id and campaign, and hands out experiment
 * variables in encrypted answers. For variables, a handler makes one Assigner per request, which
 * works out the owner, reads their campaign and loads the catalogue. It then picks a variant, and
 * Describe puts the payload into the form that InCipher encrypts. Assignments and campaigns are
 * stored under the text that OwnerOf gives, so whatever reads or writes them has to use the same
 * function.
 */
#include "backend/Calls.h"
#include "backend/Catalogue.h"
#include "backend/Content.h"
#include "backend/Database.h"
#include "backend/Installations.h"
#include "engine/data/Cipher.h"
#include "engine/data/Packing.h"

// The experiment service: gives each player one variant of every experiment, and its payload.
namespace Backend {

// In bytes; a value of exactly this size still goes out plain.
constexpr size_t LargestPlainValue = 4096;

namespace {

// Assignments belong to the player where the game has named one, and so follow them to another device.
std::string OwnerOf(const Installation& installation, const Json& body) {
    // A uId in the request goes before the one noted for the installation. The prefixes keep a
    // player and an installation with equal ids apart.
    const std::string uId = body["uId"].AsText(installation.UId);
    return uId.empty() ? "installation " + installation.Iid : "player " + uId;
}

// The encrypted bytes aren't text, so they travel as Base64 and the answer is text/plain instead
// of JSON.
Answer InCipher(const Json& answer) {
    return {ToBase64(Cipher::Encrypt(answer.Text(), Setting("ab_test_payload_key"), std::string(16, '\0'))), 200, "text/plain"};
}

Json Describe(const Experiment& experiment, int version, const Variant& variant, std::string payload) {
    // Settled before the list below, because the payload may be moved away there before
    // valueEncoding is worked out. That field is null for a plain value.
    const bool isPacked = payload.size() > LargestPlainValue;
    return Json::Object({{"status", "ASSIGNED"},
                         {"version", version},
                         {"variantId", variant.id},
                         {"variantName", variant.name},
                         {"id", experiment.id},
                         {"slug", experiment.Slug},
                         {"value", isPacked ? ToBase64(Gzip(payload)) : std::move(payload)},
                         {"valueEncoding", isPacked ? Json("gzip") : Json()},
                         {"type", "JSON"}});
}

// The same owner always draws the same lot.
const Variant& Drawn(const Experiment& experiment, const std::string& owner) {
    // Negative weights count as 0, here and in the draw, so both agree on the total. If no variant
    // has a weight, the first one is taken, which also avoids a division by 0.
    int64_t total = 0;
    for (const Variant& variant : experiment.variants) total += std::max(variant.weight, 0);
    if (total == 0) return experiment.variants.front();
    // Twelve hex digits are 48 bits and always fit into int64_t. The slug is part of the hash, so
    // an owner's lots in different experiments don't depend on each other. With weights 50, 30 and
    // 20, a lot of 65 falls to 15 and then to -15, which picks the second variant. One without
    // weight can't be picked, as it doesn't lower the lot.
    int64_t lot = std::stoll(ToHex(Cipher::Sha256(owner + '/' + experiment.Slug)).substr(0, 12), nullptr, 16) % total;
    return *std::ranges::find_if(experiment.variants, [&](const Variant& one) { return (lot -= std::max(one.weight, 0)) < 0; });
}

// One request for variables.
class Assigner {
public:
    Assigner(Call& call, const Json& body)
        : store_(call.Store), now_(call.Now), owner_(OwnerOf(Caller(call, Service::Experiments), body)), catalogue_(call.Store) {
        // Needs owner_, which is set by then. campaign_ stays empty for an owner without a
        // campaign.
        const auto rows = store_.Ask("SELECT campaign FROM campaigns WHERE owner = ?", {owner_});
        if (!rows.empty()) campaign_ = rows.front().Text(0);
    }

    // `held` is what the device says it has of that experiment.
    Json Variable(const std::string& slug, const Json& held) {
        const Experiment* experiment = catalogue_.Find(slug);
        if (!experiment) return Json::Object({{"status", "UNASSIGNED"}, {"slug", slug}, {"message", "no such experiment"}});

        const auto segment = std::ranges::find(experiment->segments, campaign_, &Segment::campaign);
        const bool isInSegment = !campaign_.empty() && segment != experiment->segments.end();
        // A forced variant goes before the segment's, and that before the assigned one. Only
        // Assigned writes to the store, so the first two leave an earlier assignment as it was. A
        // segment that names an unknown variant falls through to Assigned.
        const Variant* variant = catalogue_.Forced(*experiment);
        if (!variant && isInSegment) variant = experiment->FindVariant(segment->variant);
        if (!variant) variant = &Assigned(*experiment, held);

        Json variable = Latest(*experiment, *variant);
        // The segment is reported even if a forced variant won; segmentVariantId then names the
        // variant that was really given.
        if (isInSegment) {
            variable.Set("segmentId", segment->id);
            variable.Set("segmentVersion", experiment->version);
            variable.Set("segmentVariantId", variant->id);
        }
        return variable;
    }

    // Null when there never was such a version or variant.
    Json VariableOfVersion(const Json& wanted) const {
        // An id that isn't in the catalogue ends here with null, which VariablesOfVersion leaves
        // out of its list.
        const auto found = std::ranges::find(catalogue_.All(), wanted["id"].AsInt(), &Experiment::id);
        if (found == catalogue_.All().end()) return {};
        const Experiment& experiment = **found;
        const ExperimentVersion* version = experiment.FindVersion(wanted["version"].AsInt());
        const Variant* variant = version ? version->FindVariant(wanted["variantId"].AsInt()) : nullptr;
        if (!variant) return {};
        // The experiment is itself its current version, so comparing the addresses tells whether
        // that one is wanted. Only then do replaced payloads and the calendar apply; an older
        // version gives its payload as it stands.
        Json variable = version == &experiment ? Latest(experiment, *variant)
                                               : Describe(experiment, version->version, *variant, variant->Payload());
        // Copied from the request, not worked out anew.
        for (const char* name : {"segmentId", "segmentVersion", "segmentVariantId"}) variable.Set(name, wanted[name]);
        return variable;
    }

private:
    Json Latest(const Experiment& experiment, const Variant& variant) const {
        // A replaced payload goes before the calendar, which then neither fills it in nor raises
        // its version.
        if (std::optional<std::string> replaced = catalogue_.ReplacedPayload(experiment))
            return Describe(experiment, experiment.version, variant, std::move(*replaced));
        if (!experiment.calendar) return Describe(experiment, experiment.version, variant, variant.Payload());
        Json payload = Json::Parse(variant.Payload());
        // FillIn changes the payload in place, so it has to run before the text is made. Its
        // result is added to the version: version 7 with 3 runs goes out as 10.
        const int runs = experiment.calendar->FillIn(payload, now_);
        return Describe(experiment, experiment.version + runs, variant, payload.Text());
    }

    // A variant sticks for as long as it has a share of the players. One that the device got before its player was known goes
    // over to the player.
    const Variant& Assigned(const Experiment& experiment, const Json& held) {
        const auto rows = store_.Ask("SELECT variant FROM assignments WHERE owner = ? AND slug = ?", {owner_, experiment.Slug});
        // A stored assignment goes before what the device holds, which counts only when there is
        // none. The -1 is for a device that names no variant.
        const Variant* variant = experiment.FindVariant(rows.empty() ? held["variantId"].AsInt(-1) : int(rows.front().Number(0)));
        // Also reached when a variant's weight has dropped to 0: its players are drawn anew among
        // those that still have one.
        if (!variant || variant->weight <= 0) variant = &Drawn(experiment, owner_);
        // Writes only a new or changed choice, so a repeated request leaves the table alone.
        if (rows.empty() || rows.front().Number(0) != variant->id)
            store_.Ask("INSERT OR REPLACE INTO assignments VALUES(?, ?, ?)", {owner_, experiment.Slug, int64_t{variant->id}});
        return *variant;
    }

    Database& store_;
    const DateTime now_;
    const std::string owner_;
    const Catalogue catalogue_;
    std::string campaign_;
};

}

static Answer SignInToExperiments(Call& call) {
    Json data = SignIn(call, Service::Experiments);
    data.Set("serverTimestamp", call.Now.ToUnixMilliseconds());
    return {Accepted("authData", std::move(data)).Text()};
}

// Missing and empty are treated alike: both end the request with 400.
static std::string NeededText(const Json& body, const char* name) {
    if (body[name].TextView().empty()) throw Refusal(400, std::string("no ") + name);
    return body[name].AsText();
}

static Answer Noted() { return {Accepted("networkCallData", Json::Object({{"message", nullptr}})).Text()}; }

static Answer SetUId(Call& call) {
    const Installation installation = Caller(call, Service::Experiments);
    SetPlayer(call, Service::Experiments, installation, NeededText(call.Document(), "uId"));
    return Noted();
}

// By this link the events of an installation can be read variant by variant.
static Answer SetIId(Call& call) {
    const Installation installation = Caller(call, Service::Experiments);
    call.Store.Ask("INSERT OR REPLACE INTO analytics_links VALUES(?, ?)",
                   {installation.Iid, NeededText(call.Document(), "analyticsIId")});
    return Noted();
}

// 201: the campaign puts the player into a segment, and their variables may differ from now on. The first campaign counts.
static Answer ValidateCampaign(Call& call) {
    const Installation installation = Caller(call, Service::Experiments);
    const Json body = call.Document();
    const std::string owner = OwnerOf(installation, body), campaign = NeededText(body, "campaignName");
    call.Store.Ask("INSERT OR IGNORE INTO campaigns VALUES(?, ?)", {owner, campaign});
    // The insert does nothing if the owner has a campaign, so reading it back tells whose it is.
    // After a first "a", a later "b" isn't theirs and gets 200, while "a" again still finds its
    // segment. The row is there in either case, so front() has something to give.
    const bool isTheirs = call.Store.Ask("SELECT campaign FROM campaigns WHERE owner = ?", {owner}).front().Text(0) == campaign;

    Json segmentId;
    const Catalogue catalogue(call.Store);
    // If several experiments have a segment for the campaign, the last one found is reported.
    for (const auto& experiment : catalogue.All())
        for (const Segment& segment : experiment->segments)
            if (isTheirs && segment.campaign == campaign) segmentId = std::to_string(segment.id);
    Json answer = Accepted("data", Json::Object({{"segmentId", segmentId}}));
    answer.Set("code", segmentId.IsNull() ? 200 : 201);
    return {answer.Text()};
}

static Answer OneVariable(Call& call) {
    const Json body = call.Document();
    // The slug is the last part of the path, and the body itself serves as `held`, with variantId
    // at its top level.
    Json answer = Accepted("variableDetails", Assigner(call, body).Variable(call.Path.substr(call.Path.rfind('/') + 1), body));
    // An unknown experiment has no value, so success is false then although the request itself
    // went through.
    answer.Set("success", answer["variableDetails"].Has("value"));
    return InCipher(answer);
}

static Answer AllVariables(Call& call) {
    const Json body = call.Document();
    // One Assigner serves the whole list, so owner, campaign and catalogue are read once. Unknown
    // slugs stay in the answer as UNASSIGNED.
    Assigner assigner(call, body);
    Json variables = Json::List();
    for (const Json& held : body["variables"].Items()) variables.Add(assigner.Variable(held["slug"].AsText(), held));
    return InCipher(Accepted("variablesDetails", Json::Object({{"variables", std::move(variables)}})));
}

static Answer VariablesOfVersion(Call& call) {
    const Json body = call.Document();
    const Assigner assigner(call, body);
    Json variables = Json::List();
    for (const Json& wanted : body["experiments"].Items())
        if (Json variable = assigner.VariableOfVersion(wanted); !variable.IsNull()) variables.Add(std::move(variable));
    return InCipher(Accepted("experimentsDetails", Json::Object({{"experiments", std::move(variables)}})));
}

// They carry the service's own tokens, not the player's login.
static const Route routes[] = {
    {"POST", "/experiments/auth/signIn", SignInToExperiments, For::Anyone},
    {"POST", "/experiments/user/setUId", SetUId, For::Anyone},
    {"POST", "/experiments/user/setIId", SetIId, For::Anyone},
    {"POST", "/experiments/user/validate-campaign", ValidateCampaign, For::Anyone},
    {"POST", "/experiments/user-experiment/v4/all", AllVariables, For::Anyone},
    {"POST", "/experiments/user-experiment/v4/*", OneVariable, For::Anyone},
    {"POST", "/experiments/user-experiment/version-specific/all", VariablesOfVersion, For::Anyone},
};
// The keys carry the rules above: one variant for each owner and slug, which INSERT OR REPLACE
// overwrites, and one campaign for each owner, which INSERT OR IGNORE leaves standing.
static const Calls calls(routes, R"(
    CREATE TABLE IF NOT EXISTS assignments(owner TEXT, slug TEXT, variant INTEGER NOT NULL, PRIMARY KEY(owner, slug)) WITHOUT ROWID;
    CREATE TABLE IF NOT EXISTS campaigns(owner TEXT PRIMARY KEY, campaign TEXT NOT NULL) WITHOUT ROWID;
    CREATE TABLE IF NOT EXISTS analytics_links(iid TEXT PRIMARY KEY, analytics_iid TEXT NOT NULL) WITHOUT ROWID;
)");

}
