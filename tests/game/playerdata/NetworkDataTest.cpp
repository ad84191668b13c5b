#include "engine/device/Hardware.h"
#include "tests/game/playerdata/StartTest.h"

class NetworkDataTest : public StartTest {
protected:
    std::string heard;
    int requests = 0;
    HttpAnswer answer{.Status = 200, .Text = R"({"serverTimestamp":5})"};

    NetworkDataTest() {
        NetworkData::OnOnlineStatusChanged.Add([&](bool online) { heard += online ? "on " : "off "; });
        NetworkData::OnServerTimestampChanged.Add([&](int64_t time) { heard += std::to_string(time) + " "; });
        Http::AnswerWith([&](const HttpRequest&) {
            ++requests;
            return Http::Reply{answer};
        });
    }
    ~NetworkDataTest() override {
        NetworkData::OnOnlineStatusChanged.Clear();
        NetworkData::OnServerTimestampChanged.Clear();
    }
    std::string After(HttpAnswer next) {
        answer = std::move(next);
        heard.clear();
        Pass(10.2);
        return heard;
    }
};

TEST_F(NetworkDataTest, TellsWhenTheServerComesAndGoes) {
    Running looking = ::Start(NetworkData::StartCheckingConnection());
    Pass(0.1);
    EXPECT_EQ(heard, "on 5 ");
    EXPECT_EQ(After({.Status = 200, .Text = "<html>"}), "");
    EXPECT_EQ(After({.Result = HttpResult::HttpError, .Status = 503}), "off ");
    EXPECT_EQ(After({.Status = 200, .Text = "{}"}), "on 0 ");
    EXPECT_EQ(After({.Result = HttpResult::NoConnection, .Error = "Request timeout"}), "");
    EXPECT_EQ(After({.Result = HttpResult::NoConnection, .Error = "Cannot resolve destination host"}), "off ");

    ::Start(NetworkData::StartCheckingConnection());  // in the first one's place
    Pass(0.1);
    EXPECT_FALSE(looking);
    requests = 0;
    Pass(20.1);
    EXPECT_EQ(requests, 2);
    NetworkData::StopCheckingConnection();
    Pass(20);
    EXPECT_EQ(requests, 2);
}

TEST_F(NetworkDataTest, LooksOnceForAScreenThatHasToDecide) {
    auto look = [] {
        bool found = false;
        auto note = [](bool* to) -> Task<> { *to = co_await NetworkData::CheckInternetConnection(); };
        Finish(::Start(note(&found)));
        return found;
    };
    EXPECT_TRUE(look());
    EXPECT_FALSE(NetworkData::IsOnline());
    answer.Status = 503, answer.Result = HttpResult::HttpError;
    EXPECT_FALSE(look());
    Device::SetInternet(false);
    EXPECT_FALSE(look());
    EXPECT_EQ(requests, 2);
}

TEST_F(NetworkDataTest, TellsWhatMayHideTheServer) {
    EXPECT_EQ(NetworkData::IsUsingPrivateDNS(), 0);
    HardwareFacts phone{.Platform = "Android", .PrivateDns = "hostname"};
    phone.HasPlayServices = true;
    Hardware::Change(phone);
    EXPECT_EQ(NetworkData::IsUsingPrivateDNS(), 1);
    EXPECT_EQ(NetworkData::IsPlayServicesAvailable(), 1);
    phone.PrivateDns = "opportunistic";
    Hardware::Change(phone);
    EXPECT_EQ(NetworkData::IsUsingPrivateDNS(), 0);
}
