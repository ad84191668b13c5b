#include "game/attempt/GameStateFileHandler.h"

#include <bit>
#include <functional>
#include <string_view>

#include "engine/data/Cipher.h"
#include "engine/data/Files.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/attempt/GameStateData.h"
#include "game/board/LevelLayout.h"
#include "game/foundation/constants/Screens.h"
#include "game/match/GameManager.h"
#include "game/screens/ProcessConfig.h"

static_assert(std::endian::native == std::endian::little);

namespace {

class Writer {
public:
    static constexpr bool Reads = false;
    std::string bytes;

    template <class... Numbers>
    void operator()(const Numbers&... numbers) {
        (bytes.append(reinterpret_cast<const char*>(&numbers), sizeof numbers), ...);
    }
    void Flag(bool value) { bytes += char(value); }
    void WideFlag(bool value) { (*this)(int(value)); }
    void Text(const std::string& text) {
        size_t size = text.size();
        for (; size > 127; size >>= 7) bytes += char(size | 128);
        bytes += char(size);
        bytes += text;
    }
    template <class List, class Each>
    void Entries(const List& entries, int /*count*/, Each each) {
        for (const auto& entry : entries) each(entry);
    }
};

class Reader {
public:
    static constexpr bool Reads = true;
    explicit Reader(std::string_view bytes) : rest_(bytes) {}

    template <class... Numbers>
    void operator()(Numbers&... numbers) {
        (Take(&numbers, sizeof numbers), ...);
    }
    void Flag(bool& value) {
        char byte;
        Take(&byte, 1);
        value = byte != 0;
    }
    void WideFlag(bool& value) {
        int number;
        (*this)(number);
        value = number != 0;
    }
    void Text(std::string& text) {
        size_t size = 0;
        unsigned char byte;
        for (int shift = 0; Take(&byte, 1), size |= size_t(byte & 127) << shift, byte & 128;)
            if ((shift += 7) > 28) throw FileError("A text without an end");
        if (size > rest_.size()) throw FileError("The file ends too early");
        text = rest_.substr(0, size);
        rest_.remove_prefix(size);
    }
    template <class List, class Each>
    void Entries(List& entries, int count, Each each) {
        while (count-- > 0) {
            typename List::value_type entry{};
            each(entry);
            entries.Add(std::move(entry));
        }
    }
    // Files of older versions end before the last fields.
    bool HasMore() const { return rest_.size() > GameStateFileHandler::HashSize; }

private:
    void Take(void* to, size_t size) {
        if (size > rest_.size()) throw FileError("The file ends too early");
        rest_.copy(static_cast<char*>(to), size);
        rest_.remove_prefix(size);
    }
    std::string_view rest_;
};

// From here on, the same lines write the file and read it.

template <class File, class Card>
void Struct(File& file, Card& card) {
    if constexpr (requires { card.ObstacleType; }) {
        file(card.Id, card.ObstacleType, card.ObstacleValue, card.ObstacleState);
    } else if constexpr (requires { card.CardTypeValue; }) {
        file(card.CardType, card.CardTypeValue);
    } else {
        file(card.Id, card.CardType);
    }
    file(card.CardNumber, card.CardSuitType, card.CardIndex);
    if constexpr (requires { card.IsRevealed; }) file.WideFlag(card.IsRevealed);
    if constexpr (requires { card.IsUsed; }) file.WideFlag(card.IsUsed);
}

template <class File, class Entries, class Each>
void Counted(File& file, Entries& entries, Each each) {
    int count = entries.Count();
    file(count);
    file.Entries(entries, count, each);
}

template <class File, class State>
void Header(File& file, State& state) {
    auto& streak = state.Streak;
    file(streak.RewardType, streak.RewardQuantity, streak.ItemCount);
    file(streak.Item1, streak.Item2, streak.Item3, streak.Item4, streak.Item5);
    file(state.IsLevelLoaded, state.RestoreCount, state.SaveStateTime, state.WalletCoinCount, state.LevelIndex);
    file(state.WildCardCount, state.UndoCount, state.TotalCoins);
    file(state.TrainLevelSegmentIndex, state.TrainLevelTotalTracksCollected);
    file(state.MonthlyPassAutoPopupPowerUpsAndBoostersCount, state.PowerUsedCount, state.IsPlus5Used);
    file(state.Extra3CardAdWatchedCount, state.MoveNumber, state.Plus5CardCount, state.UsedUndoCount);
    file(state.UsedWildCardCount, state.InvalidMoveCount, state.IsWildRushRewardGiven, state.NonMatchCards);
    Counted(file, state.LevelBlockers, std::ref(file));
}

template <class File, class State>
void Cards(File& file, State& state) {
    const auto each = [&](auto& card) { Struct(file, card); };
    Counted(file, state.HeadCards, each);
    Counted(file, state.TalonCards, each);
    // Between two segments of a train level, the cards on the table are those of the last one.
    decltype(state.BoardCards) none;
    Counted(file, File::Reads || state.IsSegmentLoaded != 0 ? state.BoardCards : none, each);

    auto& balloons = state.BallonBasketInfo;
    int count = balloons.BallonBasketCards.Count();
    file(count, balloons.State);
    file.Entries(balloons.BallonBasketCards, count, each);

    Counted(file, state.KiteCloudInfo, [&](auto& cloud) {
        file(cloud.CloudId);
        Counted(file, cloud.KiteIds, std::ref(file));
    });
}

template <class File, class Place>
void Point(File& file, Place& place) {
    file(place.x, place.y);
}

template <class File, class Path>
void MainPath(File& file, Path& path) {
    file(path.stoneSize);
    Point(file, path.startPoint);
    Counted(file, path.runs, [&](auto& run) {
        file.Text(run.dir);
        file(run.steps);
    });
    Counted(file, path.pathDependencies, std::ref(file));
    Point(file, path.kennelPosition);
    Point(file, path.dogPosition);
}

template <class File, class Path>
void PavedPath(File& file, Path& path) {
    Counted(file, path.dummyStones, [&](auto& stone) { Point(file, stone); });
    Counted(file, path.obstacles, [&](auto& obstacle) {
        file.Text(obstacle.name);
        Point(file, obstacle.position);
        file(obstacle.scale);
    });
    bool isThere = bool(path.mainPath);
    file.Flag(isThere);
    if constexpr (File::Reads)
        if (isThere) path.mainPath = MakeShared<MainPathJson>();
    if (isThere) MainPath(file, *path.mainPath);
}

}

void GameStateFileHandler::WriteToBinaryFile(const std::string& path, const GameStateData& state) {
    Writer file;
    Header(file, state);
    if (state.IsLevelLoaded == 1) {
        Cards(file, state);
        file.Flag(bool(state.PavedPathDetails));
        if (state.PavedPathDetails) PavedPath(file, *state.PavedPathDetails);
        file(state.TrainRaceTicketBuffer, state.IsSegmentLoaded);
    }
    Files::Write(path, file.bytes + Cipher::Sha256(file.bytes));
}

Shared<GameStateData> GameStateFileHandler::ReadFromBinaryFile(const std::string& path) {
    if (!Files::Exists(path)) throw FileError("File Not found");
    auto state = MakeShared<GameStateData>();
    try {
        const std::string bytes = Files::Read(path).value();
        Reader file(bytes);
        Header(file, *state);
        if (state->IsLevelLoaded != 1) return state;
        Cards(file, *state);
        bool hasPath = false;
        if (file.HasMore()) file.Flag(hasPath);
        if (hasPath) {
            state->PavedPathDetails = MakeShared<PavedPathDetails>();
            PavedPath(file, *state->PavedPathDetails);
        }
        if (file.HasMore()) file(state->TrainRaceTicketBuffer);
        if (file.HasMore()) file(state->IsSegmentLoaded);
    } catch (...) {
        if (GameManager::Instance && GameManager::Instance->Current_Game_State == Game_States::RESTORE)
            ProcessConfig::Instance->LoadScene(Constants::SceneName::DASHBOARD, false);
        AnalyticsSDK::LogException("ReadFromBinaryFile");
    }
    return state;
}

bool GameStateFileHandler::ValidateHash(const std::string& path) try {
    const std::string bytes = Files::Read(path).value_or("");
    if (bytes.size() <= HashSize) return false;
    const std::string_view all = bytes;
    return Cipher::Sha256(all.substr(0, all.size() - HashSize)) == all.substr(all.size() - HashSize);
} catch (...) {
    AnalyticsSDK::LogException("ValidateHash");
    return false;
}
