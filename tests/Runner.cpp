#include "tests/Runner.h"

#include <fcntl.h>
#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

#include <fstream>
#include <regex>
#include <thread>

#include "engine/content/Strings.h"

namespace fs = std::filesystem;

namespace {

using Time = std::chrono::steady_clock;
using Times = std::map<std::string, double>;  // seconds, by the name of a test

constexpr std::string_view Stories = "journeys/";
constexpr unsigned Patience = 900, LongPatience = 7200;  // seconds, enough also on a busy machine

struct Options {
    bool isLong = false, showsAll = false, picturesAll = false;
    std::regex wanted{""}, unwanted{"^$"};
    size_t jobs = std::getenv("JOBS") ? std::atoi(std::getenv("JOBS")) : std::thread::hardware_concurrency();
};

Options Read(std::span<char*> words) {
    Options options;
    for (size_t i = 0; i < words.size(); ++i) {
        const std::string word = words[i];
        if (word == "long")
            options.isLong = true;
        else if (word == "-V")
            options.showsAll = true;
        else if (word == "-P")
            options.picturesAll = true;
        else if ((word == "-R" || word == "-E") && i + 1 < words.size())
            (word == "-R" ? options.wanted : options.unwanted) = words[++i];
        else
            throw std::invalid_argument("./test [long] [-R NAMES] [-E NAMES] [-V] [-P] doesn't know " + word);
    }
    return options;
}

// A story is played again in other languages, as "journeys/home.journey@de": in three that are long or unlike English with every
// run, in the others among the long ones.
void AddLanguages(std::vector<std::string>& stories) {
    for (const std::string& story : std::vector(stories))
        for (const std::string& language : Strings::Languages())
            if (language != "en" && !story.starts_with("journeys/long/")) stories.push_back(story + "@" + language);
}

std::vector<std::string> Chosen(const Options& options) {
    std::vector<std::string> names;
    for (const auto& file : fs::recursive_directory_iterator("tests/journeys"))
        if (file.path().extension() == ".journey") names.push_back(file.path().lexically_relative("tests"));
    AddLanguages(names);
    const testing::UnitTest& all = *testing::UnitTest::GetInstance();
    for (int i = 0; i < all.total_test_suite_count(); ++i) {
        const testing::TestSuite& suite = *all.GetTestSuite(i);
        for (int j = 0; j < suite.total_test_count(); ++j)
            names.push_back(fmt::format("{}.{}", suite.name(), suite.GetTestInfo(j)->name()));
    }
    const std::regex takesLong("^([^./]*/)?Long[A-Z]|^journeys/long/|@(?!de|ru|ja)");
    std::erase_if(names, [&](const std::string& name) {
        return std::regex_search(name, takesLong) != options.isLong || !std::regex_search(name, options.wanted) ||
               std::regex_search(name, options.unwanted);
    });
    return names;
}

const fs::path& Programs() {
    static const fs::path folder = fs::read_symlink("/proc/self/exe").parent_path();
    return folder;
}

// What the tests of this run print, a file each.
class Outputs {
public:
    Outputs() {
        if (!mkdtemp(folder_.data())) throw std::runtime_error("no temporary folder can be made");
    }
    ~Outputs() {
        std::error_code none;
        fs::remove_all(folder_, none);
    }
    fs::path Of(pid_t process) const { return fs::path(folder_) / std::to_string(process); }

private:
    std::string folder_ = fs::temp_directory_path() / "dozarodev-output-XXXXXX";
};

[[noreturn]] void Become(const std::string& name, const fs::path& printed, const Options& options) {
    const int output = open(printed.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_APPEND, 0600);
    for (const int stream : {STDOUT_FILENO, STDERR_FILENO}) dup2(output, stream);
    alarm(options.isLong ? LongPatience : Patience);
    if (name.starts_with(Stories)) {
        const fs::path game = Programs() / "dozarodev";
        const size_t at = name.find('@');
        const std::string story = "tests/" + name.substr(0, at);
        std::vector<const char*> words{game.c_str(), "--headless", "--journey", story.c_str()};
        if (at != name.npos) words.insert(words.end(), {"--language", name.c_str() + at + 1});
        if (at != name.npos && !options.picturesAll) words.push_back("--no-pictures");
        words.push_back(nullptr);
        execv(game.c_str(), const_cast<char**>(words.data()));
        _exit(127);
    }
    GTEST_FLAG_SET(filter, name);
    std::exit(RUN_ALL_TESTS());
}

// What a test printed. Of the many lines that only inform, the last ones are those that tell how it came to fail.
void Show(const fs::path& output, bool isWhole) {
    constexpr ptrdiff_t informing = 40;
    std::vector<std::string> lines;
    std::ifstream file(output);
    for (std::string line; std::getline(file, line);) lines.push_back(std::move(line));
    const auto informs = [](const std::string& line) { return line.find("] [info] ") != line.npos; };
    ptrdiff_t left = std::ranges::count_if(lines, informs);
    for (const std::string& line : lines)
        if (isWhole || !informs(line) || left-- <= informing) fmt::print("{}\n", line);
}

Times ReadTimes(const fs::path& path) {
    Times times;
    std::ifstream file(path);
    for (std::string name; file >> name;) file >> times[name];
    return times;
}

}

int RunEach(std::span<char*> words) try {
    const Options options = Read(words);
    const fs::path timesFile = Programs() / "test-times";
    Times times = ReadTimes(timesFile);
    std::vector<std::string> names = Chosen(options), failed;
    // The longest first, so that no core is left with one at the end.
    std::ranges::stable_sort(names, std::greater(), [&](const std::string& name) { return times[name]; });

    const auto since = [](Time::time_point start) { return std::chrono::duration<double>(Time::now() - start).count(); };
    const Time::time_point start = Time::now();
    const Outputs outputs;
    std::map<pid_t, std::pair<std::string, Time::time_point>> running;
    for (auto next = names.begin(); next != names.end() || !running.empty();) {
        if (next != names.end() && running.size() < std::max<size_t>(options.jobs, 1)) {
            std::fflush(nullptr);
            const pid_t process = fork();
            if (process < 0) throw std::runtime_error("no process can be started");
            if (process == 0) Become(*next, outputs.Of(getpid()), options);
            running[process] = {*next++, Time::now()};
            continue;
        }
        int status = 0;
        const pid_t process = wait(&status);
        if (!running.contains(process)) continue;
        const auto [name, begun] = running.extract(process).mapped();
        times[name] = since(begun);
        if (status != 0 || options.showsAll) Show(outputs.Of(process), options.showsAll);
        if (status != 0) failed.push_back(name + (WIFSIGNALED(status) ? fmt::format(" ({})", strsignal(WTERMSIG(status))) : ""));
        fs::remove(outputs.Of(process));
    }

    std::ofstream file(timesFile);
    for (const auto& [name, seconds] : times) file << name << ' ' << seconds << '\n';
    for (const std::string& name : failed) fmt::print("FAILED: {}\n", name);
    fmt::print("The tests took {:.0f} s\n{} passed, {} failed\n", since(start), names.size() - failed.size(), failed.size());
    return names.empty() || !failed.empty();
} catch (const std::exception& error) {
    fmt::print(stderr, "{}\n", error.what());
    return 2;
}
