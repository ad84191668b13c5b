#include <arpa/inet.h>
#include <fmt/format.h>
#include <gtest/gtest.h>
#include <unistd.h>

#include <csignal>
#include <ctime>
#include <list>

#include "backend/MergePatch.h"
#include "backend/Server.h"
#include "engine/data/JsonDocument.h"
#include "engine/data/Packing.h"
#include "tests/FullDisk.h"

namespace {

// A caller who keeps to no rule.
class Line {
public:
    explicit Line(int port) {
        const sockaddr_in address{.sin_family = AF_INET, .sin_port = htons(port), .sin_addr = {htonl(INADDR_LOOPBACK)}};
        EXPECT_EQ(connect(socket_, reinterpret_cast<const sockaddr*>(&address), sizeof address), 0);
    }
    ~Line() { close(socket_); }

    bool Say(std::string_view text) { return send(socket_, text.data(), text.size(), MSG_NOSIGNAL) == ssize_t(text.size()); }
    int Status() {
        char answer[13] = {};
        return recv(socket_, answer, 12, MSG_WAITALL) == 12 ? std::atoi(answer + 9) : 0;
    }
    bool HasAnswer() {
        char byte;
        return recv(socket_, &byte, 1, MSG_DONTWAIT | MSG_PEEK) == 1;
    }
    bool IsOpen() {
        char byte;
        return recv(socket_, &byte, 1, MSG_DONTWAIT) < 0 && errno == EAGAIN;
    }

private:
    int socket_ = socket(AF_INET, SOCK_STREAM, 0);
};

struct ServerLimits : testing::Test {
    std::filesystem::path folder = std::filesystem::temp_directory_path() / ("limits-test-" + std::to_string(getpid()));
    Server server{folder};
    int port = server.Start();
    ~ServerLimits() override { std::filesystem::remove_all(folder); }
};

constexpr std::string_view Login = "POST /auth/v2/login HTTP/1.1\r\n";

}

TEST_F(ServerLimits, WhoNeverStopsTalkingIsCutOff) {
    const std::string megabyte(1 << 20, 'a');
    const struct {
        const char* what;
        std::string beginning, again;
    } cases[] = {
        {"one header", "X: ", megabyte},
        {"a body without a length", "\r\n", megabyte},
        {"chunks", "Transfer-Encoding: chunked\r\n\r\n", "100000\r\n" + megabyte + "\r\n"},
    };
    for (const auto& one : cases) {
        Line line(port);
        line.Say(std::string(Login) + one.beginning);
        int megabytes = 0;
        while (megabytes < 64 && line.Say(one.again)) ++megabytes;
        EXPECT_LT(megabytes, 64) << one.what;
    }
}

TEST_F(ServerLimits, APackedBodyCountsAsLargeAsItUnpacks) {
    for (const auto& [blanks, status] : {std::pair(1 << 10, 200), {9 << 20, 400}}) {
        const std::string body = Gzip(R"({"deviceId":"phone","loginType":"guest")" + std::string(blanks, ' ') + "}");
        Line line(port);
        line.Say(fmt::format("{}Content-Encoding: gzip\r\nContent-Length: {}\r\n\r\n{}", Login, body.size(), body));
        EXPECT_EQ(line.Status(), status);
    }
}

// Who wakes a program, with its computer or after Ctrl+Z, breaks off what each of its threads waits for, as a signal does.
TEST_F(ServerLimits, ARequestThatIsUnderWayOutlastsASleep) {
    std::signal(SIGUSR1, [](int) {});
    Line line(port);
    line.Say("GET / HTTP/1.1\r\n");
    usleep(100'000);  // until the server waits for the rest
    for (const auto& thread : std::filesystem::directory_iterator("/proc/self/task"))
        tgkill(getpid(), std::stoi(thread.path().filename()), SIGUSR1);
    usleep(100'000);
    line.Say("\r\n");
    EXPECT_EQ(line.Status(), 200);
}

TEST_F(ServerLimits, SilentCallersKeepNobodyWaiting) {
    std::list<Line> silent;
    for (int i = 0; i < 40; ++i) silent.emplace_back(port);
    Line line(port);
    line.Say("GET /nowhere HTTP/1.1\r\n\r\n");
    EXPECT_EQ(line.Status(), 404);
    EXPECT_TRUE(silent.front().IsOpen()) << "the answer came only when the server had given up on the first";
}

TEST_F(ServerLimits, CallersWhoTakeTheirTimeMakeRoomForTheNext) {
    std::list<Line> slow;
    for (int i = 0; i < 400; ++i) slow.emplace_back(port).Say("GET /nowhere?");
    Line line(port);
    line.Say("GET /nowhere HTTP/1.1\r\n\r\n");
    int rounds = 0;
    for (; rounds < 15 && !line.HasAnswer(); ++rounds) {
        for (Line& caller : slow) caller.Say("a");
        sleep(1);
    }
    EXPECT_LT(rounds, 15) << "nobody else is served for as long as they talk";
}

// The game and its servers are one program: nothing that goes wrong with a line may end it.
TEST_F(ServerLimits, AFailureWhileAnsweringCostsNoMoreThanTheAnswer) {
    server.Misbehave({.Spoil = [](std::string&) { throw std::runtime_error("no memory"); }});
    for (const int status : {0, 404}) {
        Line line(port);
        line.Say("GET /nowhere HTTP/1.1\r\n\r\n");
        EXPECT_EQ(line.Status(), status);
    }
}

TEST_F(ServerLimits, WhoReadsWhatTheGamePrintsMayHangUp) {
    int ends[2];
    ASSERT_EQ(pipe(ends), 0);
    close(ends[0]);
    EXPECT_EQ(write(ends[1], "a", 1), -1);
    close(ends[1]);
}

TEST_F(ServerLimits, AStartThatChangesNothingNeedsNoRoomOnTheDisk) {
    FillDisk(0);
    EXPECT_NO_THROW(server.RestoreExperiments());
    EXPECT_NO_THROW(server.SetBuyIn(false));
    FillDisk();
}

// Processor time, of one size against another: the machine's speed takes no part.
TEST(LargeObjects, CostNoMoreThanTheirSize) {
    const auto cost = [](int members) {
        std::string whole = "{", nothing = "{";
        for (int i = 0; i < members; ++i) whole += fmt::format("\"{}\":1,", i), nothing += fmt::format("\"{}\":null,", i);
        whole.back() = nothing.back() = '}';
        const std::clock_t begin = std::clock();
        Json document = Json::Parse(whole);
        EXPECT_EQ(document.Count(), members);
        ApplyMergePatch(document, Json::Parse(nothing));
        EXPECT_EQ(document.Count(), 0);
        return std::clock() - begin;
    };
    std::clock_t ofSmallOnes = 0;
    for (int i = 0; i < 500; ++i) ofSmallOnes += cost(100);
    EXPECT_LT(std::min({cost(50'000), cost(50'000), cost(50'000)}), 30 * ofSmallOnes) << "the same members in one object";
}
