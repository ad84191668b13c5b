/*
 * Sends requests to a small server of its own on this machine and checks the answers, the
 * failures, files, aborted requests and scripted replies. The server runs in a second thread for
 * as long as the fixture lives. Ask starts a task that awaits Http::Send and passes frames until
 * the answer has had time to come, while the tests of HttpCall hold the call themselves. The
 * destructor resets the reply function, the connection and the folder, which outlive a single
 * test.
 */
#include "engine/net/Http.h"

#include <gtest/gtest.h>
#include <httplib.h>

#include <filesystem>
#include <thread>

#include "engine/data/Files.h"
#include "engine/device/Device.h"
#include "engine/time/Clock.h"
#include "engine/time/Wait.h"
#include "engine/time/Workers.h"
#include "tests/engine/time/Frames.h"

namespace {

struct HttpTest : testing::Test {
    httplib::Server server;
    std::thread thread;
    std::string address;

    HttpTest() {
        server.Get("/name", [](const auto&, auto& answer) { answer.set_content("Zoë", "text/plain"); });
        server.Get("/moved", [](const auto&, auto& answer) { answer.set_redirect("/name"); });
        // Claims to be packed but sends plain text, so unpacking must fail.
        server.Get("/packed", [](const auto&, auto& answer) {
            answer.set_header("Content-Encoding", "gzip");
            answer.set_content("no gzip", "text/plain");
        });
        server.Get("/huge", [](const auto&, auto& answer) { answer.set_content(std::string(33 << 20, 'x'), "text/plain"); });
        // Sends back two headers and the body, separated by bars, so that a test can see what
        // really arrived.
        server.Post("/echo", [](const httplib::Request& request, auto& answer) {
            std::string text =
                request.get_header_value("Authorization") + "|" + request.get_header_value("Content-Type") + "|" + request.body;
            answer.set_content(text, "text/plain");
        });
        server.Post("/form", [](const httplib::Request& request, auto& answer) {
            // The status tells whether the whole file of 100,000 bytes came through, and gives the
            // test an answer that has both an error and a text.
            answer.status = request.get_file_value("data").content.size() == 100'000 ? 409 : 200;
            answer.set_content(request.get_file_value("name").content, "text/plain");
        });
        server.Get("/slow", [](const auto&, auto&) { std::this_thread::sleep_for(std::chrono::milliseconds(300)); });
        server.set_keep_alive_max_count(1);  // or it would wait for the connections when it stops
        // The system picks a free port, and it is bound before the thread starts, so the address
        // is known at once.
        address = "http://127.0.0.1:" + std::to_string(server.bind_to_any_port("127.0.0.1"));
        thread = std::thread([this] { server.listen_after_bind(); });
        while (!server.is_running()) std::this_thread::yield();
        // The process number keeps test runs at the same time out of each other's files.
        Files::SetFolder(testing::TempDir() + "http" + std::to_string(getpid()));
    }
    ~HttpTest() override {
        // Must come before the join, which waits for the listening to end.
        server.stop();
        thread.join();
        Files::DeleteFolder("");
        Http::AnswerWith(nullptr);
        Device::SetInternet(true);
    }

    // A request within one frame, as a task of the game sees it.
    HttpAnswer Ask(HttpRequest request) {
        // Stays in place when no answer comes within the pass, and so shows up in a failed check.
        HttpAnswer answer{.Error = "none"};
        // Everything goes in as parameters, because a coroutine keeps copies of those but not of
        // what its lambda captures.
        auto ask = [](HttpRequest request, HttpAnswer* answer) -> Task<> { *answer = co_await Http::Send(std::move(request)); };
        Start(ask(std::move(request), &answer));
        Pass(0.1);
        return answer;
    }
};

}

TEST_F(HttpTest, SendsWhatItIsGivenAndBringsTheAnswer) {
    HttpAnswer name = Ask({.Url = address + "/moved"});
    EXPECT_TRUE(name);
    EXPECT_EQ(name.Text, "Zoë");
    // The redirect was followed to /name, and its own status is not what the caller sees.
    EXPECT_EQ(name.Status, 200);
    EXPECT_EQ(name.Header("content-TYPE"), "text/plain");

    HttpRequest json = HttpRequest::Json(address + "/echo", R"({"a":1})", 5);
    json.Headers.push_back({"Authorization", ""});
    EXPECT_EQ(Ask(json).Text, R"(|application/json|{"a":1})");
    // A line break in a value would begin another header. The whole header is left out, so the
    // echo is the same as with an empty one.
    json.Headers.back().second = "Bearer x\r\nEvil: 1";
    EXPECT_EQ(Ask(json).Text, R"(|application/json|{"a":1})");

    // The characters that separate fields in an address come back unchanged in the value.
    HttpAnswer refused = Ask({.Url = address + "/form", .Form = {{"name", "a&b=c"}, {"data", std::string(100'000, 'x')}}});
    EXPECT_EQ(refused.Result, HttpResult::HttpError);
    EXPECT_EQ(refused.Status, 409);
    EXPECT_EQ(refused.Text, "a&b=c");
    EXPECT_EQ(refused.Error, "HTTP/1.1 409 Conflict");
}

TEST_F(HttpTest, TellsFailuresApart) {
    EXPECT_EQ(Ask({.Url = address + "/huge"}).Result, HttpResult::BadData);
    EXPECT_EQ(Ask({.Url = address + "/packed"}).Result, HttpResult::BadData);
    HttpAnswer closed = Ask({.Url = "http://127.0.0.1:1/"});
    EXPECT_EQ(closed.Result, HttpResult::NoConnection);
    EXPECT_EQ(closed.Error, "Cannot connect to destination host");
    // The server sleeps 0.3 seconds, far longer than the 0.05 allowed here.
    HttpAnswer late = Ask({.Url = address + "/slow", .TimeoutSeconds = 0.05});
    EXPECT_EQ(late.Result, HttpResult::NoConnection);
    EXPECT_EQ(late.Error, "Request timeout");
    EXPECT_FALSE(Ask({.Url = "file:///etc/passwd"}));

    Device::SetInternet(false);
    // The server could still be reached, but the device counts as offline.
    EXPECT_EQ(Ask({.Url = address + "/name"}).Result, HttpResult::NoConnection);
}

TEST_F(HttpTest, AFileIsThereWhollyOrNotAtAll) {
    // With a file to fill, the text stays empty; the missing folder is made.
    EXPECT_EQ(Ask({.Url = address + "/name", .ToFile = "new/name.txt"}).Text, "");
    EXPECT_EQ(Files::Read("new/name.txt"), "Zoë");
    HttpAnswer missing = Ask({.Url = address + "/missing", .ToFile = "new/name.txt"});
    EXPECT_EQ(missing.Status, 404);
    // A failed request leaves the file of the earlier one as it was.
    EXPECT_EQ(Files::Read("new/name.txt"), "Zoë");
    // One entry means that no half-written file is left beside it.
    EXPECT_EQ(std::distance(std::filesystem::directory_iterator(Files::Folder() + "/new"), {}), 1);
}

TEST_F(HttpTest, AnAbortedRequestAnswersAtOnce) {
    HttpCall call = Http::Send({.Url = address + "/slow"});
    EXPECT_FALSE(call.IsDone());
    // An answer can be read only when the call is done.
    EXPECT_THROW(call.Answer(), MissingReference);
    auto start = std::chrono::steady_clock::now();
    call.Abort();
    EXPECT_EQ(call.Answer().Error, "Request aborted");
    Pass(0.02);
    // Less than the 300 milliseconds the server sleeps, so nobody waited for it.
    EXPECT_LT(std::chrono::steady_clock::now() - start, std::chrono::milliseconds(200));
}

TEST_F(HttpTest, ATestPlaysTheServer) {
    // Replies to one address after 12 seconds; without a value the request goes on to the real
    // server, as /name does below.
    Http::AnswerWith([](const HttpRequest& request) -> std::optional<Http::Reply> {
        if (request.Url == "later") return Http::Reply{{.Text = "now"}, 12};
        return std::nullopt;
    });
    EXPECT_EQ(Ask({.Url = address + "/name"}).Text, "Zoë");
    HttpCall patient = Http::Send({.Url = "later", .TimeoutSeconds = 15});
    HttpCall hurried = Http::Send({.Url = "later", .TimeoutSeconds = 10});
    Pass(9.9);
    EXPECT_FALSE(hurried.IsDone());
    Pass(0.2);
    // Its limit of 10 seconds is over before the reply at 12, while the other one's 15 are not.
    EXPECT_EQ(hurried.Answer().Error, "Request timeout");
    EXPECT_FALSE(patient.IsDone());
    Pass(2);
    EXPECT_EQ(patient.Answer().Text, "now");
}

// Escaping works on the bytes of UTF-8, so ü becomes two groups.
TEST(Http, EscapesWhatWouldSplitAnAddress) { EXPECT_EQ(Http::Escape("a b&c=ü/-._~9"), "a%20b%26c%3D%C3%BC%2F-._~9"); }
