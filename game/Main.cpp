/*
 * Reads the command line, finds the content folder and the folder for the player's data, claims
 * the latter, and runs the game: once for a player, or life after life for a story. With --level,
 * a hidden story of one line is run first on the same data, and the visible run then finds the
 * player it made. Play opens the screen, starts the engine and then the services, makes the first
 * scene, and ends in a picture, a story or the frame loop. Failures travel as exceptions to
 * TellFailure; the program ends with 1 when a run failed and with 2 when it failed before one.
 */
#include <fmt/format.h>
#include <pwd.h>
#include <unistd.h>

#include <algorithm>
#include <csignal>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>

#include "backend/Server.h"
#include "engine/Engine.h"
#include "engine/Journey.h"
#include "engine/Life.h"
#include "engine/SlowFrames.h"
#include "engine/content/Content.h"
#include "engine/content/Strings.h"
#include "engine/content/Templates.h"
#include "engine/data/Log.h"
#include "engine/data/Preferences.h"
#include "engine/data/Problem.h"
#include "engine/device/Device.h"
#include "engine/draw/DrawList.h"
#include "engine/draw/Screen.h"
#include "engine/outside/Browser.h"
#include "engine/ui/TextFit.h"
#include "game/developer/Words.h"
#include "game/foundation/Settings.h"
#include "game/foundation/StaticData.h"
#include "game/foundation/constants/PreferenceKeys.h"
#include "game/localization/LocalizationManager.h"

namespace {

constexpr auto Title = "Solitaire Dozarodev";
constexpr auto Help = R"(./play [options]
  --data DIR       where the player's data is kept
  --level N        as a player who has come to that level; the data is thrown away unless --data is given
  --variant A=B    gives the experiment A its variant B (see backend/experiments); may be given several times
  --buy-in         as a player from the times when each level cost a fee
  --language de    on a device that speaks this language, and with that chosen
  --server URL     the online services; otherwise they run inside the game
  --headless       without a window and without sound
  --journey FILE   plays a story from tests/journeys and ends; its data is thrown away unless --data is given
  --no-pictures    with --journey: leaves out its pictures, which go to build/pictures/ or its folder for the language
  --template PATH  shows one template of content/templates alone, such as Popups/Level/Win
  --picture FILE   with --template: writes a PNG picture of it and ends
  --slow-frames F  adds how long each frame keeps the main thread busy to the file F, for bench/slow_frames.py
  --help           this list
)";

// What the player did wrong when starting the game; it is told in one line.
struct Misuse : std::runtime_error {
    using std::runtime_error::runtime_error;
};

// An empty string means that the option wasn't given; Read refuses empty values, so the two can't
// be mixed up.
struct Options {
    bool headless = false, buyIn = false, noPictures = false;
    bool isPreparing = false;  // the life before the one that the player sees
    std::string data, level, language, server, journey, shownTemplate, picture, slowFrames;
    std::vector<std::string> variants;
};

// Throws Misuse at the first thing that is wrong. It must run before GoHome, because relative
// paths are meant from the folder where the player started the program.
Options Read(int count, char** arguments) {
    Options options;
    for (int i = 1; i < count; ++i) {
        const std::string option = arguments[i];
        // These three take no value, so the loop goes on before it would look for one.
        if (option == "--headless" || option == "--buy-in" || option == "--no-pictures") {
            (option == "--headless" ? options.headless : option == "--buy-in" ? options.buyIn : options.noPictures) = true;
            continue;
        }
        // Points at the place where the value belongs. Each --variant gets a new entry, so they
        // add up; of any other option given twice, the last counts.
        std::string* value = option == "--data"          ? &options.data
                             : option == "--level"       ? &options.level
                             : option == "--language"    ? &options.language
                             : option == "--variant"     ? &options.variants.emplace_back()
                             : option == "--server"      ? &options.server
                             : option == "--journey"     ? &options.journey
                             : option == "--template"    ? &options.shownTemplate
                             : option == "--picture"     ? &options.picture
                             : option == "--slow-frames" ? &options.slowFrames
                                                         : nullptr;
        if (!value) throw Misuse("unknown option " + option + "; ./play --help lists them");
        // Steps on to the value. With "--level" as the last word, i reaches count here; an empty
        // value, as in --data "", is refused as well.
        if (++i == count || !*arguments[i]) throw Misuse(option + " needs a value");
        *value = arguments[i];
    }
    // What depends on two options is checked only after the loop, so their order on the command
    // line doesn't matter.
    if (!options.picture.empty() && options.shownTemplate.empty()) throw Misuse("--picture needs a --template");
    if (!options.variants.empty() && !options.server.empty()) throw Misuse("--variant needs the services inside the game");
    if (options.buyIn && !options.server.empty()) throw Misuse("--buy-in needs the services inside the game");
    // atoi gives 0 for text that doesn't begin with a number, so "abc" is refused just as "0" and
    // "-3" are.
    if (!options.level.empty() && std::atoi(options.level.c_str()) < 1) throw Misuse("--level needs a number from 1");
    if (!options.language.empty() && LocalizationManager::GetLanguageIdFromCode(options.language) < 0)
        throw Misuse("the game doesn't speak " + options.language);
    if (!options.journey.empty() && !std::filesystem::is_regular_file(options.journey))
        throw Misuse("there is no journey " + options.journey);
    // GoHome is about to change the working directory, and a relative path would then lead
    // somewhere else.
    for (std::string* path : {&options.data, &options.journey, &options.picture, &options.slowFrames})
        if (!path->empty()) *path = std::filesystem::absolute(*path);
    return options;
}

// The folder with the game's content lies above the program, wherever that is started from.
void GoHome() {
    // On Linux this link names the running program. From /a/build/play the search looks in
    // /a/build, then /a, then the root itself, and then gives up.
    for (auto folder = std::filesystem::read_symlink("/proc/self/exe"); folder != folder.root_path();) {
        folder = folder.parent_path();
        // From here on, relative paths such as "content/..." and "build/pictures/" count from this
        // folder.
        if (std::filesystem::exists(folder / "content/settings.json")) return std::filesystem::current_path(folder);
    }
    throw std::runtime_error("the folder \"content\" is missing");
}

// Only a whole path counts: any other would lead into the program's own folder.
std::string FolderNamedBy(const char* variable) {
    const char* path = std::getenv(variable);
    return path && *path == '/' ? path : "";
}

// Asks XDG_DATA_HOME first, then HOME, then the system's list of users, which may have no entry
// for this one. HOME=/home/p gives /home/p/.local/share/dozarodev.
std::string PlayersFolder() {
    if (const std::string data = FolderNamedBy("XDG_DATA_HOME"); !data.empty()) return data + "/dozarodev";
    std::string home = FolderNamedBy("HOME");
    const passwd* user = getpwuid(getuid());
    if (home.empty() && user) home = user->pw_dir;
    if (home.empty()) throw std::runtime_error("this user has no home folder; --data names another place for the player's data");
    return home + "/.local/share/dozarodev";
}

// A folder that is gone when the program ends.
struct Passing {
    std::string path;
    Passing() : path(std::filesystem::temp_directory_path() / "dozarodev-XXXXXX") {
        // mkdtemp writes the real name over the six X's in place, so path is right from then on.
        if (!mkdtemp(path.data())) throw std::runtime_error("no temporary folder can be made");
    }
    // A folder that can't be removed is passed over: an exception leaving a destructor would end
    // the program.
    ~Passing() {
        std::error_code none;
        std::filesystem::remove_all(path, none);
    }
};

// The slug of an experiment and the name of a variant, with that letter between them.
void ChooseVariant(Server& server, const std::string& choice, char between) {
    // Splits at the first such letter: "lives=B" gives "lives" and "B", and a later one would
    // belong to the variant's name.
    const size_t at = choice.find(between);
    if (at == std::string::npos) throw Misuse("\"" + choice + "\" names no experiment and variant");
    server.ForceVariant(choice.substr(0, at), choice.substr(at + 1));
}

// The text is taken by value, so the task owns it even after the function that started it has
// returned.
Task<> VariantWord(Server* server, std::string rest) { co_return ChooseVariant(*server, rest, ' '); }
Task<> BuyInWord(Server* server) { co_return server->SetBuyIn(true); }

// What a story chooses holds through all its lives; what the player chooses, for this run.
void ChooseVariants(Server& server, const Options& options) {
    // True in the first life only. PreparePlayer sets the line back to 0, so the run that follows
    // it makes these choices again.
    if (Life::Left().line == 0) {
        server.RestoreExperiments();
        server.SetBuyIn(options.buyIn);
        if (!options.journey.empty()) server.LeaveNothingToChance();
        for (const std::string& choice : options.variants) ChooseVariant(server, choice, '=');
    }
}

// The words keep hold of this server, so they may be used only as long as the one in Play exists.
void LearnWords(Server& server) {
    Journey::Register("variant", [&server](std::string rest) { return VariantWord(&server, std::move(rest)); });
    Words::LearnDownloads(server);
    Words::LearnStorm(server);
    Journey::Register("buyin", [&server](std::string) { return BuyInWord(&server); });
}

// Who has played before can go on without them, as on a full disk. Nobody can begin without them.
void StartServices(std::optional<Server>& server, const Options& options) try {
    server.emplace(options.data + "/server", Device::UtcNow);
    // Start gives the port, which becomes part of the address that the game is told to use.
    Settings::Set("game_server", fmt::format("http://127.0.0.1:{}", server->Start()));
    LearnWords(*server);
    ChooseVariants(*server, options);
} catch (const Misuse&) {
    // Misuse is a runtime_error too. Without this branch, a malformed --variant would merely be
    // reported to a returning player, and the game would go on without it.
    throw;
} catch (const std::runtime_error& error) {
    // Only whether the key exists counts, not its value.
    if (!Preferences::Has(Constants::PlayerPrefsKeys::IS_FIRST_OPEN)) throw;
    ReportProblem("Server", error.what());
}

// As with the variants, what a story chooses later holds through all its lives.
void ChooseLanguage(const std::string& code) {
    // Read has already refused codes without an id, which is why the locale can be used below
    // without a check.
    const int id = LocalizationManager::GetLanguageIdFromCode(code);
    // The facts are taken, changed in one place and handed back whole. This happens in each life,
    // whereas the stored choice below is written only in the first.
    DeviceFacts facts = Device::Facts();
    facts.Language = LocalizationManager::TryGetLocaleInfo(id)->CultureName;
    Device::Change(std::move(facts));
    if (Life::Left().line > 0) return;
    Preferences::SetInt(StaticData::Localization, id);
    Strings::SetLanguage(LocalizationManager::GetLanguageCode(id));  // for a template that is shown alone
}

// Plays one life and gives its exit code. What fails is thrown, for PlayGuarded to catch.
int Play(const Options& options) {
    // Stories and pictures without a window step the engine themselves; --headless alone still
    // gets the ordinary start and Engine::Run.
    const bool isByHand = options.headless && !(options.journey.empty() && options.picture.empty());
    // A story keeps no log file, but the hidden life that prepares a player does, though it is
    // played as a story too.
    if (options.journey.empty() || options.isPreparing) Log::KeepIn(options.data + "/game.log");
    // A picture needs no window, even without --headless.
    if (options.headless || !options.picture.empty())
        Screen::OpenHidden();
    else
        Screen::OpenAsLeft(Title, "content/sprites/reminders/app_icon.svg", options.data + "/window.json");

    // First the device, by whose clock the server goes.
    if (isByHand || !options.picture.empty())
        Engine::StartHeadless(options.data);
    else
        Engine::Start(options.data);
    Browser::HasPages = Settings::Text("has_web_pages") == "yes";
    // Before the first scene is made, so that it already finds the language chosen.
    if (!options.language.empty()) ChooseLanguage(options.language);
    const bool isForDevelopers = !options.journey.empty() || !options.shownTemplate.empty();
    if (isForDevelopers && !options.isPreparing) TextFit::Watch();
    if (!options.slowFrames.empty() && !options.isPreparing) SlowFrames::Watch(options.slowFrames, 8);
    if (Screen::HasWindow() || SlowFrames::AreWatched()) Content::ReadAhead("templates");
    // Declared here so that the services last until Play is left, whether by a return or by an
    // exception.
    std::optional<Server> server;
    if (options.server.empty())
        StartServices(server, options);
    else
        Settings::Set("game_server", options.server);

    const std::string scene = options.shownTemplate.empty() ? "Scenes/SplashScreen" : options.shownTemplate;
    if (!Templates::MakeScene(scene)) throw Misuse("the template " + scene + " can't be shown");

    if (!options.picture.empty()) {
        // The engine was started headless for a picture, so its frames come only from this loop.
        for (int i = 0; i < 60; ++i) Engine::Frame();  // until it has opened
        DrawList list;
        Engine::Draw(list, Screen::PictureView());
        Screen::WritePicture(options.picture, list);
        return 0;
    }
    // An empty folder name stands for no pictures. With --language de they go to
    // build/pictures/de, without a language straight to build/pictures/.
    if (!options.journey.empty())
        return Journey::Play(options.journey, options.noPictures ? "" : "build/pictures/" + options.language);
    Engine::Run();
    return 0;
}

// Less than 1 MiB (1 << 20 bytes) counts as full. When the space can't be found out the answer is
// no, and the player is told the error itself.
bool IsDiskFull(const std::string& folder) {
    std::error_code unknown;
    const auto space = std::filesystem::space(folder, unknown);
    return !unknown && space.available < 1 << 20;
}

// Who started the game from a menu sees no terminal.
void TellFailure(const std::exception& error, const Options& options) {
    // The terminal gets the message in any case; the window follows only for someone who is
    // playing, with a screen, and started the game correctly.
    fmt::print(stderr, "play: {}\n", error.what());
    const bool isMisuse = dynamic_cast<const Misuse*>(&error), isPlayed = options.journey.empty() && options.picture.empty();
    if (!isPlayed || options.headless || isMisuse) return;
    // main has turned both signals into a request to the engine to quit. With the default back,
    // they end the program even while the message is up.
    for (int signal : {SIGINT, SIGTERM}) std::signal(signal, SIG_DFL);  // the game no longer hears them
    const std::string why = IsDiskFull(options.data) ? "there is no room left on the disk." : error.what();
    Device::ShowFailure(Title, "The game can't go on: " + why);
}

// Catches within the life, so that a failure leaves it as the ordinary result 1 and not as an
// exception through Life::Live.
int PlayGuarded(const Options& options) {
    try {
        return Play(options);
    } catch (const std::exception& error) {
        TellFailure(error, options);
        return 1;
    }
}

}

// Plays a story to its end; each life goes on where the last was ended.
static int PlayAllLives(const Options& options) {
    // Starts as Killed so that the loop runs at least once; any other result ends the story.
    int result = Journey::Killed;
    while (result == Journey::Killed) result = Life::Live([&] { return PlayGuarded(options); });
    if (result < 0) fmt::print(stderr, "{}: the game crashed\n", options.journey);
    return result;
}

// A story of one line, out of sight, makes the player.
static int PreparePlayer(Options options) {
    // Holds the story's file and goes with it when this function ends. The options are a copy, so
    // the changes below don't reach the visible run; the data folder is the same for both.
    const Passing folder;
    options.headless = options.isPreparing = true;
    // Must be asked before the next line, which gives the options a journey in any case.
    if (options.journey.empty()) Life::Left().now = Device::UtcNow().AddMinutes(-1);
    options.journey = folder.path + "/player.journey";
    // The unnamed stream closes at the end of this statement, so the file is complete before it is
    // played. --level 12 writes "player 12".
    std::ofstream(options.journey) << "player " << options.level;
    const int result = PlayAllLives(options);
    // The visible run has to count as a first life, or its variants and language would not be
    // stored.
    Life::Left().line = 0;
    return result;
}

int main(int count, char** arguments) {
    Options options;
    try {
        // Comes before Read, so that help appears even beside options that are wrong.
        if (std::any_of(arguments, arguments + count, [](std::string_view one) { return one == "--help"; }))
            return fmt::print("{}", Help), 0;
        // Assigned only when all was read without error; after a Misuse, TellFailure sees the
        // empty options.
        options = Read(count, arguments);
        GoHome();
        for (int signal : {SIGINT, SIGTERM}) std::signal(signal, [](int) { Engine::Quit(); });

        // Stands outside the choice below so that a temporary folder lasts for the whole run.
        std::optional<Passing> passing;
        // A story, a picture or a level must not touch the player's own progress. A template shown
        // alone does use the player's folder; --data overrides all of this.
        const bool isPlayersOwn = options.journey.empty() && options.picture.empty() && options.level.empty();
        if (options.data.empty()) options.data = isPlayersOwn ? PlayersFolder() : passing.emplace().path;
        // Claimed before either run writes there, so that two games never share one folder.
        if (!Life::Claim(options.data)) throw std::runtime_error("the game is already running");
        // The reason for a failed preparation has already been told by then.
        if (!options.level.empty() && PreparePlayer(options) != 0) return 1;
        return options.journey.empty() ? PlayGuarded(options) : PlayAllLives(options);
    } catch (const std::exception& error) {
        TellFailure(error, options);
        return 2;
    }
}
