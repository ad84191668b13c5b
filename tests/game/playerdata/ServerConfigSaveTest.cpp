#include <sys/mman.h>
#include <sys/wait.h>

#include <atomic>
#include <csignal>
#include <random>

#include "engine/data/Problem.h"
#include "game/foundation/FileHandler.h"
#include "game/foundation/StaticData.h"
#include "game/foundation/constants/Server.h"
#include "game/playerdata/SavedRecord.h"
#include "game/playerdata/record/PowersData.h"
#include "game/playerdata/sync/ServerDataSyncLayer.h"
#include "game/screens/BackgroundConfig.h"
#include "tests/game/playerdata/StartTest.h"

class ServerConfigSaveTest : public StartTest {
protected:
    static int Saved() { return SavedRecord::ReadLocal()->ConstantData->TotolCoins; }
    // What a new device would get
    int OnServer() {
        Json answer;
        auto ask = [](Json* to) -> Task<> {
            HttpRequest login = HttpRequest::Json(
                ServerConfig::Instance->API, Json::Object({{"deviceId", Device::Facts().Id}, {"loginType", "guest"}}).Text());
            login.Headers.emplace_back("Authorization", ServerConfig::GetAuthToken());
            HttpAnswer reply = co_await Http::Send(std::move(login));
            *to = Json::Parse(Extends::Decrypt(reply.Text, "{}"))["data"]["gameData"];
        };
        Finish(::Start(ask(&answer)));
        return answer["ConstantData"]["TotolCoins"].AsInt(-1);
    }
};

TEST_F(ServerConfigSaveTest, EverySaveIsOnTheDeviceAtOnceAndReachesTheServerInTheEnd) {
    Begin();
    int requests = 0;
    Http::AnswerWith([&](const HttpRequest&) -> std::optional<Http::Reply> {
        ++requests;
        return {};
    });
    Constant().TotolCoins = 10;
    Player().SaveGlobalData();
    Constant().TotolCoins = 20;
    Player().SaveGlobalData();  // the first is still on its way
    EXPECT_EQ(Saved(), 20);
    FinishSaves();
    EXPECT_EQ(requests, 1);
    Player().SaveGlobalData();
    FinishSaves();
    EXPECT_EQ(OnServer(), 20);

    NetworkData::SetIsOnline(false);
    Constant().TotolCoins = 30;
    Player().SaveGlobalData();
    EXPECT_EQ(Saved(), 30);
    EXPECT_FALSE(Player().IsRequestActive);
}

TEST_F(ServerConfigSaveTest, NothingIsWrittenBeforeTheRecordIsThePlayers) {
    Begin();
    Constant().TotolCoins = 777;
    Player().SaveLocalData();
    for (bool isOnline : {true, false}) {
        Kill();
        Open(isOnline);
        Player().ServerData = SavedRecord::New();  // whatever start-up may do to it
        Player().SaveGlobalData();
        bool isAccepted = true;
        Player().SaveDataWithAction([&](bool accepted) { isAccepted = accepted; });
        EXPECT_FALSE(isAccepted);
        EXPECT_EQ(Saved(), 777);
    }
}

TEST_F(ServerConfigSaveTest, ARequestThatNeverEndedDoesntBlockTheOthers) {
    Problems::Expect("StuckFlagRecovered");
    Begin();
    Constants::API::TIMEOUT_IN_SECONDS = 30;
    Http::AnswerWith([&](const HttpRequest&) { return Http::Reply{{}, 1000}; });
    Player().SaveGlobalData(900);
    Pass(59);
    Player().SaveGlobalData();
    EXPECT_EQ(Reported("dev_exception_event", "SaveGlobalData", "StuckFlagRecovered"), 0);
    Pass(2);
    Player().SaveGlobalData();
    EXPECT_EQ(Reported("dev_exception_event", "SaveGlobalData", "StuckFlagRecovered"), 1);
}

TEST_F(ServerConfigSaveTest, TheOlderWayTellsWhetherTheServerTookIt) {
    Problems::Expect("ServerConfig.CreateUpdateDataWebRequest");
    Problems::Expect("A task of ServerConfig");
    Begin();
    auto save = [&] {
        int result = -1;
        Player().SaveDataWithAction([&](bool accepted) { result = accepted; });
        FinishSaves();
        return result;
    };
    Constant().TotolCoins = 10;
    EXPECT_EQ(save(), true);
    EXPECT_EQ(OnServer(), 10);
    for (Server::Trouble trouble : std::vector<Server::Trouble>{{.Status = 500},
                                                                {.Nonsense = true},
                                                                {.Connection = Server::Cut::Before},
                                                                {.Connection = Server::Cut::During},
                                                                {.Connection = Server::Cut::After}}) {
        server.Misbehave(trouble);
        EXPECT_EQ(save(), false);
    }
    // Whatever the callback does, the next save gets through.
    Player().SaveDataWithAction([](bool) { throw std::runtime_error("oh"); });
    FinishSaves();
    EXPECT_EQ(Reported("dev_exception_event", "ServerConfig.CreateUpdateDataWebRequest", "Finally"), 1);
    // With the sync switched off, every save goes this way.
    Player().CreateSyncLayer();
    Player().syncLayer->IsEnabled = false;
    Constant().TotolCoins = 20;
    Player().SaveGlobalData();
    FinishSaves();
    EXPECT_EQ(OnServer(), 20);
}

TEST_F(ServerConfigSaveTest, TimesAmongThePreferencesComeBack) {
    const DateTime time(2026, 3, 10, 15, 30, 12, DateTime::Kind::Utc), otherwise(2020, 1, 1);
    EXPECT_EQ(ServerConfig::ReadTimestamp("booster", otherwise), otherwise);
    ServerConfig::WriteTimestamp("booster", time);
    EXPECT_EQ(ServerConfig::ReadTimestamp("booster", otherwise), time);
    EXPECT_EQ(Preferences::GetText("booster").find(std::to_string(time.ToBinary())), std::string::npos);
}

TEST_F(ServerConfigSaveTest, ARecordIsFoundAmongWhatTheDeviceHolds) {
    Open();
    Files::Delete(SavePath());
    Preferences::Delete(StaticData::GameDataStore);
    EXPECT_FALSE(SavedRecord::SearchData());
    Extends::SetGameData();
    Constant().TotolCoins = 70;
    FileHandler::SaveToJSON(*ServerConfig::Instance->ServerData, StaticData::LocalData, StaticData::LocalData);
    EXPECT_EQ(SavedRecord::SearchData()->ConstantData->TotolCoins, 70);
    Constant().TotolCoins = 80;
    FileHandler::SaveToJSON(*ServerConfig::Instance->ServerData, StaticData::ServerData, StaticData::ServerData);
    EXPECT_EQ(SavedRecord::SearchData()->ConstantData->TotolCoins, 80);
}

TEST_F(ServerConfigSaveTest, LeavingTheAppSavesOnTheDevice) {
    Open();
    SceneObject::Create("Background")->Add<BackgroundConfig>();
    auto leave = [&] {
        Files::Delete(SavePath());
        Stage::Pause(true);
        Stage::Pause(false);
        return Files::Exists(SavePath());
    };
    EXPECT_FALSE(leave());
    LogIn();
    EXPECT_FALSE(leave()) << "neither at home nor in a level";
    Stage::Scene().Child(0)->SetName("Dashboard");
    EXPECT_TRUE(leave());
    ProcessConfig::Instance = SceneObject::Create("Process")->Add<ProcessConfig>();
    ProcessConfig::Instance->IsLogging = true;
    EXPECT_FALSE(leave()) << "the record is changing hands";
}

// ---- The game is ended at any moment ----

namespace {

// What outlives every process
struct Witness {
    int started = 0;  // the latest state that a save was asked for
    int saved = 0;    // the latest state whose save had returned
    std::atomic<int> lives = 0, saves = 0;
};

// One number says how far the player is; all parts of the record follow from it.
struct Life : StartTest {
    explicit Life(const std::string& folder) : StartTest(folder) {}
    void TestBody() override {}

    static void SetState(int state) {
        Constant().CurrentLevelIndex = 1 + state / 5;
        Constant().TotolCoins = state;
        Constant().BoosterData[state % 17]->Counts = state;
        Player().ServerData->CurrentData->AttemptNumber = state % 5;
    }
    static int State() {
        const int state = Constant().TotolCoins;
        const bool isWhole = Constant().CurrentLevelIndex == 1 + state / 5 && Constant().BoosterData.Count() == 17 &&
                             Constant().BoosterData[state % 17]->Counts == state &&
                             Player().ServerData->CurrentData->AttemptNumber == state % 5;
        return isWhole ? state : -1;
    }

    void CauseTrouble(std::mt19937& chance) {
        constexpr int statuses[] = {400, 401, 409, 429, 500, 503};
        switch (chance() % 8) {
            case 0: return server.Misbehave({.Status = statuses[chance() % std::size(statuses)]});
            case 1: return server.Misbehave({.Nonsense = true});
            case 2: return server.Misbehave({.Connection = Server::Cut(1 + chance() % 3)});
            case 3: return server.Misbehave({.Wait = std::chrono::milliseconds(chance() % 20)});
            default: return;
        }
    }

    // Never returns: the process is killed meanwhile. Fails by exiting.
    void Play(Witness& witness, std::mt19937 chance) {
        CauseTrouble(chance);
        Begin(chance() % 4 != 0);
        // Until the first save has returned, the record may still be a new player's, which is no state of this test.
        int state = witness.saved == 0 ? std::max(State(), 0) : State();
        if (state != witness.saved && state != witness.started) Fail(witness, state);
        witness.saved = state;
        ++witness.lives;
        while (true) {
            CauseTrouble(chance);
            if (chance() % 10 == 0) NetworkData::SetIsOnline(chance() % 3 != 0);
            SetState(++state);
            witness.started = state;
            if (chance() % 3 == 0)
                Player().SaveLocalData();
            else
                Player().SaveGlobalData();
            witness.saved = state;
            ++witness.saves;
            Pass((chance() % 4) / 60.0);
        }
    }

    // At last nothing goes wrong, and then the device is lost.
    void Settle(Witness& witness) {
        Begin();
        if (State() != witness.saved && State() != witness.started) Fail(witness, State());
        SetState(witness.started + 1);
        Player().SaveGlobalData();
        FinishSaves();
        Kill();
        Preferences::DeleteAll();
        Files::DeleteFolder("");
        Begin();
        if (State() != witness.started + 1) Fail(witness, State());
    }

    [[noreturn]] static void Fail(const Witness& witness, int found) {
        fprintf(stderr, "Life %d found state %d; %d was saved, %d begun\n", witness.lives.load(), found, witness.saved,
                witness.started);
        _exit(1);
    }
};

}

// Plays in a process that is killed without warning, with a network and a server that fail in every way, and looks each time
// whether the player still has everything.
TEST(EveryMoment, NothingIsEverLost) {
    char place[] = "/tmp/every-moment-XXXXXX";
    const std::string folder = mkdtemp(place);
    void* shared = mmap(nullptr, sizeof(Witness), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0);
    Witness& witness = *new (shared) Witness;
    std::mt19937 chance(2026);

    auto live = [&](auto play) {
        const pid_t game = fork();
        if (game == 0) {
            freopen((folder + "/log").c_str(), "w", stdout);
            play(*new Life(folder));
            _exit(0);
        }
        return game;
    };
    auto end = [](pid_t game) {
        int status = 0;
        waitpid(game, &status, 0);
        return status;
    };
    constexpr int lives = 60;
    // A busy machine saves less in each life, and takes more of them.
    for (int life = 0; life < lives || (witness.saved <= 100 && life < 10 * lives); ++life) {
        const auto seed = chance();
        const pid_t game = live([&](Life& player) { player.Play(witness, std::mt19937(seed)); });
        // One in four ends during the start, the others while playing.
        if (life % 4 != 3)
            for (int before = witness.saves; witness.saves < before + 3 && waitpid(game, nullptr, WNOHANG) == 0;) usleep(1000);
        usleep(chance() % 50'000);
        kill(game, SIGKILL);
        ASSERT_EQ(end(game), SIGKILL) << "seed " << seed;
    }
    EXPECT_GE(witness.lives, lives * 3 / 4);
    EXPECT_GT(witness.saved, 100);
    EXPECT_EQ(end(live([&](Life& player) { player.Settle(witness); })), 0);
    std::filesystem::remove_all(folder);
}
