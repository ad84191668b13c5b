#include "tests/game/rewards/PaidOnce.h"

#include <fmt/format.h>
#include <gtest/gtest.h>
#include <sys/mman.h>
#include <unistd.h>

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <vector>

#include "engine/Life.h"
#include "engine/data/Files.h"
#include "game/playerdata/OneSave.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/LivesData.h"
#include "game/playerdata/record/ServerData.h"
#include "game/rewards/RewardKind.h"
#include "game/screens/ProcessConfig.h"

namespace fs = std::filesystem;

namespace {

// A moment at which the game may end, with what it leaves
struct Moment {
    Life::Legacy clocks;
    bool isPaid;  // by the save that was just over
};

// What the lives tell each other
struct Notes {
    char folder[512];
    int before[32];
    char inTheEnd[8192], afterAnotherStart[8192];  // what a player has whom nothing disturbs
    int count = 0;
    Moment moments[400];
};

constexpr auto Preferences = "preferences";

bool HasArrived() { return ProcessConfig::IsGameSceneActive() || ProcessConfig::IsDashboardSceneActive(); }

void Begin(const Claim& claim, Game& game) {
    if (claim.Start) return claim.Start(game);
    EXPECT_TRUE(game.Until([] { return HasArrived() && !ProcessConfig::Instance->IsSceneUpdating; }, 30)) << game.Seen();
}

// All that the player has: a payment that is cut short must cost them nothing else either.
std::string Possessions() {
    const ServerDataConfig::ConstantUpdatedData& player = *ServerDataConfig::Data()->ConstantData;
    std::string all =
        fmt::format("level {}, {} stars, {} trophies, {} lives, {} packs", player.CurrentLevelIndex, player.TotolStars,
                    player.TotalTrophies, ServerDataConfig::GetLivesData()->Lives, player.PendingPurchasePack.Count());
    for (const RewardKind& kind : RewardKind::All())
        if (kind.Balance() != 0) all += fmt::format(", {} {}", kind.Balance(), kind.Name);
    return all;
}

std::vector<int> Balances(const Claim& claim) {
    std::vector<int> balances;
    for (const Reward& reward : claim.Pays) balances.push_back(RewardKind::Of(reward.Name).Balance());
    return balances;
}

std::string FilesBelow(const fs::path& folder) {
    std::string all;
    std::error_code gone;
    for (const auto& entry : fs::recursive_directory_iterator(folder, gone))
        if (entry.is_regular_file(gone))
            all += fmt::format("{} {} {}\n", entry.path().string(), entry.file_size(gone),
                               entry.last_write_time(gone).time_since_epoch().count());
    return all;
}

// The server and other threads may be writing just now: then once more.
void CopyFolder(const fs::path& from, const fs::path& to) {
    std::string found;
    std::error_code gone;
    do {
        found = FilesBelow(from);
        fs::remove_all(to);
        fs::create_directories(to);
        fs::copy(from, to, fs::copy_options::recursive, gone);
    } while (gone || FilesBelow(from) != found);
}

class Rounds {
public:
    explicit Rounds(const Claim& claim)
        : claim_(claim), copies_(fs::temp_directory_path() / ("dozarodev-moments-" + std::to_string(getpid()))) {
        void* memory = mmap(nullptr, sizeof(Notes), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0);
        notes_ = new (memory) Notes;
    }
    ~Rounds() {
        munmap(notes_, sizeof(Notes));
        std::error_code none;
        fs::remove_all(copies_, none);
    }

    // The first life: it keeps what is on the disk around each save.
    void Take(Game& game) {
        Begin(claim_, game);
        if (claim_.Prepare) claim_.Prepare(game);
        ServerConfig::Instance->SaveLocalData();
        fs::path(Files::Folder()).parent_path().string().copy(notes_->folder, sizeof notes_->folder - 1);
        std::ranges::copy(Balances(claim_), notes_->before);
        std::string saved = Possessions();
        OneSave::AroundWriting.Add([&] {
            const bool isOver = notes_->count % 2 == 1;
            Keep(isOver && saved != Possessions());
            if (isOver) saved = Possessions();
        });
        claim_.Take(game);
        OneSave::AroundWriting.Clear();
        Keep(false);
        All().copy(notes_->inTheEnd, sizeof notes_->inTheEnd - 1);
    }

    int Count() const { return notes_->count; }
    bool IsPaidAt(int moment) const { return notes_->moments[moment].isPaid; }
    std::string JournalOf(int moment) const {
        std::ifstream file(CopyOf(moment) / Preferences);
        return {std::istreambuf_iterator<char>(file), {}};
    }

    // A later life, which finds what the first has left at that moment, and these preferences.
    void GoOnFrom(int moment, const std::string& journal) {
        if (fs::path(notes_->folder).filename().string().starts_with("dozarodev-test-"))
            for (const auto& entry : fs::directory_iterator(notes_->folder)) fs::remove_all(entry);
        fs::copy(CopyOf(moment), notes_->folder, fs::copy_options::recursive | fs::copy_options::overwrite_existing);
        std::ofstream(fs::path(notes_->folder) / Preferences) << journal;
        Life::Left() = notes_->moments[moment].clocks;
        Game::Live(
            [&](Game& game) {
                Begin(claim_, game);
                claim_.Take(game);
                const std::vector<int> balances = Balances(claim_);
                for (int i = 0; i < claim_.Pays.Count(); i++)
                    EXPECT_EQ(balances[i] - notes_->before[i], claim_.Pays[i].Quantity) << claim_.Pays[i].Name;
                const std::string all = All();
                if (moment == Count() - 1) all.copy(notes_->afterAnotherStart, sizeof notes_->afterAnotherStart - 1);
                if (all != notes_->inTheEnd) EXPECT_EQ(all, notes_->afterAnotherStart);
            },
            claim_.Scene);
    }

private:
    std::string All() const { return Possessions() + (claim_.Brings ? "\n" + claim_.Brings() : ""); }
    fs::path CopyOf(int moment) const { return copies_ / std::to_string(moment); }

    void Keep(bool isPaid) {
        ASSERT_LT(notes_->count, int(std::size(notes_->moments)));
        Life::LeaveClocks();
        notes_->moments[notes_->count] = {Life::Left(), isPaid};
        CopyFolder(notes_->folder, CopyOf(notes_->count));
        notes_->count++;
    }

    const Claim& claim_;
    const fs::path copies_;
    Notes* notes_;
};

// The first or the last three places at which a journal may end after it was that long
std::vector<size_t> Ends(const std::string& journal, size_t length, bool first) {
    std::vector<size_t> ends;
    while ((length = journal.find('\n', length)) < journal.size() - 1) ends.push_back(++length);
    const size_t most = std::min<size_t>(ends.size(), 3);
    return first ? std::vector(ends.begin(), ends.begin() + most) : std::vector(ends.end() - most, ends.end());
}

}

void ExpectPaidOnce(const Claim& claim) {
    Rounds rounds(claim);
    Game::Live([&](Game& game) { rounds.Take(game); }, claim.Scene);
    const int last = rounds.Count() - 1;
    EXPECT_GT(last, 0) << "Taking it saved nothing";
    for (int moment = last; moment >= 0 && !testing::Test::HasFailure(); moment--) {
        const auto goOn = [&](const std::string& journal, const std::string& ended) {
            SCOPED_TRACE("ended " + ended);
            rounds.GoOnFrom(moment, journal);
        };
        const std::string journal = rounds.JournalOf(moment), save = std::to_string(moment / 2 + 1);
        goOn(journal, (moment % 2 ? "after save " : "before save ") + save);
        // Preferences are saved one by one: the game may also end between two that belong to the payment.
        if (moment < last && rounds.IsPaidAt(moment))
            if (const std::string later = rounds.JournalOf(moment + 1); later.starts_with(journal))
                for (const size_t end : Ends(later, journal.size(), true))
                    goOn(later.substr(0, end),
                         "after save " + save + " and " + later.substr(journal.size(), end - journal.size()));
        if (moment > 0 && moment < last && rounds.IsPaidAt(moment + 1))
            if (const std::string earlier = rounds.JournalOf(moment - 1); journal.starts_with(earlier))
                for (const size_t end : Ends(journal, earlier.size(), false))
                    goOn(journal.substr(0, end), "before save " + save + " and " + journal.substr(end));
    }
}
