#include "backend/Calendar.h"

#include "engine/data/JsonDocument.h"

namespace Backend {

namespace {

class Runs {
public:
    explicit Runs(const Calendar& calendar)
        : calendar_(calendar), next_(DateTime::Parse(calendar.epoch + " " + calendar.time, "yyyy-MM-dd HH:mm").value()) {
        if (calendar.days < 1) throw std::invalid_argument("a calendar needs days");
    }

    DateTime NextStart() const { return next_; }
    void Add(Json run) {
        run.Set("StartDate", next_.ToText("yyyy-MM-dd"));
        run.Set("StartTime", calendar_.time);
        All.Add(std::move(run));
        ++Count;
        next_ = next_.AddDays(calendar_.days);
    }

    Json All = Json::List();
    int Count = 0;

private:
    const Calendar& calendar_;
    DateTime next_;
};

// Lets the packs take turns until one is listed that hasn't begun.
template <class Pack>
void Rotate(const std::vector<Pack>& packs, const Runs& runs, DateTime now, auto add) {
    for (size_t turn = 0; !packs.empty(); ++turn) {
        const bool isAhead = runs.NextStart() > now;
        add(packs[turn % packs.size()], "-" + std::to_string(turn / packs.size() + 1));
        if (isAhead) return;
    }
}

Json Describe(const Calendar::Frame& frame, const std::string& round) {
    return Json::Object({{"Identifier", frame.name + round}, {"RequiredPuzzleSets", frame.puzzles}});
}

}

int Calendar::FillIn(Json& payload, DateTime now) const {
    Runs runs(*this);
    Rotate(collections, runs, now, [&](const std::string& collection, const std::string& /*round*/) {
        runs.Add(Json::Object({{"Duration", days}, {"CollectionName", collection}}));
    });

    // Past themes stay, or their frames would be taken from those who wear them.
    Json details = Json::List();
    Rotate(themes, runs, now, [&](const Theme& theme, const std::string& round) {
        if (theme.puzzles.empty()) throw std::invalid_argument("the theme " + theme.name + " has no puzzles");
        Json weeks = Json::List();
        for (const Puzzle& puzzle : theme.puzzles) {
            weeks.Add(Json::Object({{"BundleIdentifier", puzzle.name + round}}));
            runs.Add(Json::Object(
                {{"Duration", days * 24}, {"BundleIdentifier", puzzle.name + round}, {"BundleVersion", puzzle.version}}));
        }
        const Json frames = Json::Object({{"Silver", Describe(theme.silver, round)}, {"Gold", Describe(theme.gold, round)}});
        details.Add(Json::Object({{"Identifier", theme.name + round}, {"Puzzles", weeks}, {"FrameRewards", frames}}));
    });

    payload.Set("Instances", std::move(runs.All));
    if (!themes.empty()) payload.Set("ThemeDetails", std::move(details));
    return runs.Count;
}

}
