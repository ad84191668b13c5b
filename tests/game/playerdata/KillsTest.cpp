#include <fmt/format.h>
#include <signal.h>
#include <sys/mman.h>
#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <fstream>
#include <random>
#include <set>
#include <thread>

#include "engine/Journey.h"
#include "engine/Life.h"
#include "engine/data/Json.h"
#include "engine/data/Preferences.h"
#include "engine/time/Wait.h"
#include "game/attempt/GivingUp.h"
#include "game/foundation/constants/PreferenceKeys.h"
#include "game/hud/Wallet.h"
#include "game/playerdata/OneSave.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/ServerData.h"
#include "game/rewards/RewardKind.h"
#include "game/screens/ProcessConfig.h"
#include "tests/Game.h"

// A player's game is killed without warning at any moment, a thousand times, and goes on each time from what is on the disk.
// Meanwhile a witness, whose memory outlives the kills, sees to it that
// - whatever level, star, coin, booster or reward the player has at home is on the disk before the frame is over (a running level
//   is lost as a whole),
// - what is paid enters the record in one save with something that says so, and no order enters it twice; only a level that is
//   given up pays its wallet without a word, once, and never goes on,
// - each start takes up exactly the record that was last saved, or the one that was being saved.

namespace {

using Balances = std::vector<std::pair<const char*, int>>;

// A record as text. A kill while it changes leaves the old one.
class Kept {
public:
    void Set(const Json& record) {
        const std::string text = record.Text();
        const int other = 1 - current_;
        size_[other] = text.copy(text_[other], sizeof text_[other]);
        current_ = other;
    }
    Json Get() const { return size_[current_] ? Json::Parse({text_[current_], size_[current_]}) : Json(); }

private:
    char text_[2][1 << 20];
    size_t size_[2];
    std::atomic<int> current_;
};

struct Witness {
    Kept begun, saved;  // the record of the save that was begun last, and of the last that was over
    std::atomic<bool> hasKilled;
    size_t player;  // who wanders may sign in as somebody else, and out again
};
Witness* witness;  // each test makes its own, as others run beside it that come from the same process

[[noreturn]] void Fail(const std::string& what) {
    fmt::print(stderr, "{}\n", what);
    Life::End(1);
}

// ---- What the player has ----

Balances Wealth() {
    const ServerDataConfig::ConstantUpdatedData& player = *ServerDataConfig::Data()->ConstantData;
    Balances all{{"level", player.CurrentLevelIndex}, {"stars", player.TotolStars}};
    for (const RewardKind& kind : RewardKind::All())
        if (kind.Is != RewardKind::Timed) all.emplace_back(kind.Name, kind.Balance());
    return all;
}

// None when nothing has become more, or before the first save
std::string Gains(const Balances& before, const Balances& now) {
    std::string all;
    for (size_t i = 0; i < std::min(before.size(), now.size()); ++i)
        if (now[i].second > before[i].second) all += fmt::format(" {} {} to {}", now[i].first, before[i].second, now[i].second);
    return all;
}

Json WithoutWealth(Json record) {
    Json& player = *record.Find("ConstantData");
    for (const char* member : {"TotolCoins", "TotolStars", "BoosterData"}) player.Remove(member);
    if (Json* events = player.Find("UserEventProgressList")) {
        if (Json* jigsaw = events->Find("JigsawPuzzle"); jigsaw && jigsaw->IsObject()) jigsaw->Remove("AvailablePuzzleTokens");
        if (Json* stamps = events->Find("StampCollection"); stamps && stamps->IsObject())
            stamps->Remove("RewardEnvelopeDetailsList");
    }
    return record;
}

// A level that is given up pays what its wallet holds. It says so by being over, as no start goes on with it.
bool IsWalletOfGivenUpLevel(Json before, const Json& record) {
    static Ref<GivingUp> paid;
    const Ref<GivingUp>& level = GivingUp::Instance;
    const bool canGoOn = Preferences::GetInt(Constants::PlayerPrefsKeys::GAME_STATE_SAVE_SUCCESS) == 1;
    if (!level || !level->isUserLost || canGoOn || std::exchange(paid, level) == level) return false;
    Json& coins = *before.Find("ConstantData")->Find("TotolCoins");
    coins = coins.AsInt() + Wallet::Instance->walletValue;
    return before == record;
}

// An order that is delivered again must find itself in the record, and not enter it anew.
std::string OrderPaidTwice(const Json& record) {
    std::set<std::string> orders;
    for (const Json& order : record["InAppPurchaseData"]["PaidOrders"].Items())
        if (const std::string id = order["TransactionId"].AsText(); !orders.insert(id).second) return id;
    return "";
}

// ---- The witness ----

void Compare(const std::string& path, const Json& before, const Json& now, std::string& all) {
    if (before == now) return;
    if (!before.IsObject() || !now.IsObject()) {
        all += fmt::format("\n  {}: {} became {}", path, before.Text().substr(0, 80), now.Text().substr(0, 80));
        return;
    }
    for (const JsonMember& member : before.Members()) Compare(path + "/" + member.Name, member.Value, now[member.Name], all);
}

// But for what a start itself puts into it
Json AsItStarts(Json record) {
    for (const char* member : {"AdData", "IsFirstAttemptOfTheDay", "isNotificationPermissionGranted"})
        record.Find("ConstantData")->Remove(member);
    return record;
}

size_t Player() {
    return std::hash<std::string>()(ServerDataConfig::GetUserLoginID()) + static_cast<size_t>(ServerDataConfig::GetLoginMode());
}
bool IsSamePlayer() {
    const size_t player = Player();
    return std::exchange(witness->player, player) == player;
}

void SeeStart() {
    const Json saved = witness->saved.Get(), record = ToDocument(*ServerDataConfig::Data());
    if (!IsSamePlayer()) return witness->saved.Set(record);
    if (saved.IsNull()) return;
    const Json found = AsItStarts(record);
    if (found != AsItStarts(saved) && found != AsItStarts(witness->begun.Get())) {
        std::string differences;
        Compare("", AsItStarts(saved), found, differences);
        Fail("The game doesn't start with what it saved:" + differences);
    }
    witness->saved.Set(record);
}

void SeeSaved(const Json& record, bool isPaid) {
    if (!IsSamePlayer()) return witness->saved.Set(record);
    const Json before = witness->saved.Get();
    if (isPaid && WithoutWealth(record) == WithoutWealth(before) && !IsWalletOfGivenUpLevel(before, record)) {
        std::string differences;
        Compare("", before, record, differences);
        Fail("Nothing says that this was paid:" + differences);
    }
    if (const std::string order = OrderPaidTwice(record); !order.empty()) Fail("The order " + order + " is paid twice");
    witness->saved.Set(record);
}

// When the game is killed: in a frame, or at a save
struct Death {
    unsigned frame = UINT_MAX, save = UINT_MAX, microseconds = 0;
};

Death AnyDeath(std::mt19937 dice) {
    Death death{.microseconds = unsigned(dice() % 3000)};
    if (dice() % 2 == 0)
        death.save = dice() % 40;
    else
        death.frame = dice() % 6000;
    return death;
}

void KillIn(unsigned microseconds) {
    std::thread([microseconds] {
        usleep(microseconds);
        witness->hasKilled = true;
        kill(getpid(), SIGKILL);
    }).detach();
}

Task<> SeeEveryFrame(Balances& saved, Death death) {
    for (unsigned frame = 0;; ++frame) {
        if (frame == death.frame) KillIn(death.microseconds);
        co_await EndOfFrame();
        Life::LeaveClocks();
        const bool isHome = ProcessConfig::IsDashboardSceneActive();
        if (!isHome || saved.empty() || Player() != witness->player) continue;
        const std::string gains = Gains(saved, Wealth());
        if (!gains.empty()) Fail("The player has something that isn't saved:" + gains);
    }
}

void Observe(Death death) {
    static Balances saved;
    static unsigned writings = 0;
    ServerConfig::OnRequestComplete.Add(SeeStart);
    OneSave::AroundWriting.Add([death] {
        const Json record = ToDocument(*ServerDataConfig::Data());
        if (writings % 2 == 0) {
            witness->begun.Set(record);
        } else {
            const Balances now = Wealth();
            const std::string gains = Gains(saved, now);
            const bool isExchange = !Gains(now, saved).empty(), isUndone = gains.starts_with(" wild ");
            SeeSaved(record, !gains.empty() && !isExchange && !isUndone);
            saved = now;
        }
        if (writings++ == death.save) KillIn(death.microseconds);
    });
    Start(SeeEveryFrame(saved, death));
}

// ---- The player ----

std::string AnyStory(std::mt19937& dice) {
    std::string story = "home\n";
    for (int i = 0; i < 6; ++i) {
        const unsigned seed = dice() % 1000;
        const std::string steps[] = {"win 2 joining", "win 1", fmt::format("wander {} 60", seed),
                                     fmt::format("home\nwander {} 60", seed), fmt::format("away {}", 1 + seed % 30)};
        story += steps[dice() % std::size(steps)] + "\n";
    }
    return story;
}

int Play(const std::string& story, const std::function<void()>& prepare = [] {}) {
    Life::Left().line = 0;
    const auto file = std::filesystem::temp_directory_path() / fmt::format("kills-{}.journey", getpid());
    std::ofstream(file) << story;
    const int result = Life::Live([&] {
        Game game;
        prepare();
        return Journey::Play(file, "");
    });
    std::filesystem::remove(file);
    return result;
}

bool BecomePlayer(int level) {
    witness = static_cast<Witness*>(mmap(nullptr, sizeof(Witness), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0));
    Game::Live([](Game&) {}, "");  // the lives that follow have their data in one place
    return Play(fmt::format("player {}", level)) == Journey::Killed;
}

class LongKills : public testing::TestWithParam<int> {};

}

TEST(Kills, APuzzleThatWentOnPaysItsWalletOnceWhenItIsGivenUp) {
    ASSERT_TRUE(BecomePlayer(400));
    Journey::Register("earn", [](std::string coins) -> Task<> {
        Wallet::Instance->AddCoins(std::stoi(coins), false);
        co_return;
    });
    const auto live = [](const char* story) { return Play(story, [] { Observe({}); }); };
    ASSERT_EQ(live("set ConstantData.TotolCoins 5000\nhome\ntap DailyPuzzleEventIcon\nwait 1\ntap SolveButton\nuntil dogRect\n"
                   "wait 4\nearn 7\nclose"),
              Journey::Killed);
    ASSERT_EQ(live("until dogRect\nwait 3\ntap PauseBtn\nwait 1\ntap pauseGiveUpBtn\nwait 1.2\ntap GaveUp\nclose"),
              Journey::Killed);
    EXPECT_EQ(live("until DailyPuzzleEventIcon\nexpect ConstantData.TotolCoins 5007"), 0);
}

TEST_P(LongKills, LoseNothingAndPayNothingTwice) {
    ASSERT_TRUE(BecomePlayer(GetParam()));
    std::mt19937 dice(GetParam());
    for (int life = 0; life < 125; ++life) {
        const std::string story = AnyStory(dice);
        const unsigned seed = dice();
        witness->hasKilled = false;
        const int result = Play(story, [seed] { Observe(AnyDeath(std::mt19937(seed))); });
        if (witness->hasKilled && result < 0) continue;
        ASSERT_EQ(result, 0) << "in life " << life << " with the story\n" << story;
    }
}
INSTANTIATE_TEST_SUITE_P(At, LongKills, testing::Values(3, 12, 26, 40, 60, 150, 400, 1105), testing::PrintToStringParamName());
