#include "backend/Population.h"

#include <fmt/format.h>

#include "backend/Content.h"
#include "engine/data/JsonDocument.h"
#include "engine/draw/Bitmap.h"

namespace Backend {

namespace {

constexpr int LevelsBeforePrizes = 40, LevelsBeforeTheLeague = 1100, WinsPerShield = 12, Areas = 15;
constexpr double SecondsPerDay = 24 * 60 * 60;

// The same draws for the same seed, on every machine.
class Draws {
public:
    explicit Draws(int64_t seed) : state_(uint64_t(seed) * 0xd1342543de82ef95) {}

    double Share() {
        uint64_t mixed = state_ += 0x9e3779b97f4a7c15;
        mixed = (mixed ^ mixed >> 30) * 0xbf58476d1ce4e5b9;
        mixed = (mixed ^ mixed >> 27) * 0x94d049bb133111eb;
        return double((mixed ^ mixed >> 31) >> 11) / double(uint64_t(1) << 53);
    }
    int Below(int count) { return int(Share() * count); }
    bool Chance(double share) { return Share() < share; }
    std::string OneOf(const Json& texts) { return texts[Below(texts.Count())].AsText(); }

private:
    uint64_t state_;
};

std::string DrawId(Draws& draws) {
    constexpr std::string_view letters = "23456789ABCDEFGHJKLMNPQRSTUVWXYZ";
    std::string id(10, ' ');
    for (char& letter : id) letter = letters[draws.Below(letters.size())];
    return id;
}

std::string DrawName(Draws& draws) {
    static const Json names = ReadDocument("backend/population/names.json");
    const bool isGiven = draws.Chance(0.8);
    const std::string name = draws.OneOf(names[isGiven ? "given" : "chosen"]);
    if (isGiven && draws.Chance(0.5)) return fmt::format("{} {}.", name, "ABCDEFGHJKLMNOPRSTVW"[draws.Below(20)]);
    return draws.Chance(0.45) ? name + std::to_string(10 + draws.Below(90)) : name;
}

// `keenness`: how likely they are to have won each of the fine things.
Look DrawLook(Draws& draws, bool hasPicture, double keenness) {
    Look look{.NameStyleID = "Namestyle_Basic_01", .UserName = DrawName(draws)};
    look.AvatarID = hasPicture && draws.Chance(0.6) ? "Avatar_FB_button" : fmt::format("Avatar_{:02}", 1 + draws.Below(12));
    look.FrameID = fmt::format("Frame_Basic_{:02}", 1 + draws.Below(9));
    if (draws.Chance(keenness)) {
        const bool isXL = draws.Chance(0.35);
        look.FrameID = isXL ? "Frame_XL_VIP" : "Frame_VIP_01";
        look.NameStyleID = isXL ? "Namestyle_XL_VIP_01" : "Namestyle_VIP_01";
    }
    if (draws.Chance(keenness)) look.BadgeID = draws.Chance(0.3) ? "Badge_Kingdom_Grand" : "Badge_Kingdom";
    return look;
}

double DaysBetween(DateTime from, DateTime to) { return double(to.ToUnixSeconds() - from.ToUnixSeconds()) / SecondsPerDay; }

// Each has their own hours of the day, and plays little at the others.
int WinsUntil(const SimulatedPlayer& player, DateTime time) {
    constexpr double Turn = 6.283185307179586;
    const double days = std::max(0.0, DaysBetween(player.SignedUp, time));
    return int(player.WinsPerDay * (days + std::sin(days * Turn) / Turn));
}

}

int SimulatedPlayer::WinsBetween(DateTime from, DateTime to) const { return WinsUntil(*this, to) - WinsUntil(*this, from); }

SimulatedPlayer::Progress SimulatedPlayer::ProgressAt(DateTime time) const {
    Draws draws(~Number);
    const int wins = WinsUntil(*this, time), levels = std::min(wins, LevelsBeforeTheLeague);
    const double days = std::max(0.0, DaysBetween(SignedUp, time));
    const DateTime monday = time.Date().AddDays(-((int(time.Weekday()) + 6) % 7));
    return {.Levels = levels,
            .Shields = (wins - levels) / WinsPerShield,
            .Area = std::min(Areas, 1 + int(std::sqrt(levels) / 2.3)),
            .WeeklyWins = WinsBetween(monday, time),
            .FirstTryWins = int(levels * (0.45 + 0.35 * draws.Share())),
            .PodiumFinishes = int(wins / 60.0 * draws.Share()),
            .BestStreak = 1 + int(days * 0.4 * draws.Share())};
}

SimulatedPlayer Population::At(int seat, DateTime time) {
    Draws ofSeat(seat);
    const double loyalty = ofSeat.Share();
    const int64_t stay = int64_t((30 + 400 * loyalty * loyalty) * SecondsPerDay), head = int64_t(ofSeat.Share() * double(stay));
    const int64_t successor = (time.ToUnixSeconds() + head) / stay;

    SimulatedPlayer player{.Number = (successor + 1) * Seats + seat,
                           .SignedUp = DateTime::FromUnixSeconds(successor * stay - head)};
    Draws draws(player.Number);
    player.UniqueId = DrawId(draws);
    player.WinsPerDay = 1 + 5 * draws.Share();
    if (draws.Chance(0.25)) player.PictureUrl = fmt::format("{}/pictures/{}.png", Setting("content_server"), player.Number);
    const double keenness = WinsUntil(player, time) < LevelsBeforePrizes ? 0 : player.WinsPerDay * player.WinsPerDay / 100;
    player.Look = DrawLook(draws, !player.PictureUrl.empty(), keenness);
    return player;
}

std::vector<SimulatedPlayer> Population::All(DateTime time) {
    std::vector<SimulatedPlayer> players;
    for (int seat = 0; seat < Seats; ++seat) players.push_back(At(seat, time));
    return players;
}

// One piece of each layer, in one colour for each of the words that stand for one.
std::string Population::Portrait(int64_t number) {
    static const Json pieces = ReadDocument("backend/population/portraits.json");
    Draws draws(number ^ 0x706f7274);
    const int side = number % 2 ? 320 : 200;
    std::string drawing = fmt::format("<svg width='{0}' height='{0}' viewBox='0 0 100 100'>", side);
    for (const Json& layer : pieces["layers"].Items()) drawing += draws.OneOf(layer);
    for (const auto& [word, choices] : pieces["colors"].Members()) {
        const std::string color = draws.OneOf(choices);
        for (size_t at; (at = drawing.find(word)) != drawing.npos;) drawing.replace(at, word.size(), color);
    }
    drawing += "</svg>";
    return Bitmap::DrawSvg(std::as_bytes(std::span(drawing)), side, side).ToPng();
}

}
