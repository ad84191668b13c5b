#include "game/foundation/sdk/ServiceTransport.h"

#include "game/foundation/Settings.h"
#include "tests/game/Await.h"
#include "tests/game/Wire.h"

namespace {

int timeoutInSeconds = 30;

class Line : public ServiceTransport {
public:
    Line() : ServiceTransport({"TEST_TOKEN"}, timeoutInSeconds) {}

private:
    const std::string& BaseUrl() const override { return Settings::Text("game_server"); }
    Task<std::string> InitializeUser() override { co_return "key"; }
};

}

TEST(ServiceTransport, ACallersHeadersComeLastAndANewTimeOutHoldsAtOnce) {
    Game game("");
    Wire wire;
    Line line;
    wire.AnswerNext("/ask", "yes", 20);
    EXPECT_EQ(Await(game, line.GetAsync("/ask")), "yes");
    EXPECT_EQ(wire.Requests("/ask")[0].Method, "GET");
    EXPECT_EQ(wire.Requests("/ask")[0].Headers, (decltype(HttpRequest::Headers){{"Authorization", "Bearer key"}}));

    timeoutInSeconds = 15;
    wire.AnswerNext("/tell", "too late", 20);
    try {
        Await(game,
              line.PostJsonAsync("/tell", "{}", {.headers = {{"content-type", "text/plain"}}, .isAuthorizationRequired = false}));
        ADD_FAILURE();
    } catch (const ServiceError& error) {
        EXPECT_STREQ(error.what(), "Network Error: Request timeout");
    }
    EXPECT_EQ(wire.Requests("/tell")[0].Headers, (decltype(HttpRequest::Headers){{"content-type", "text/plain"}}));
}
