/*
 * Checks the binary file that keeps a level in play: a payload followed by its SHA-256 hash of 32
 * bytes. States go out through WriteToBinaryFile and come back through ReadFromBinaryFile, and
 * some tests change or shorten the file in between to see what the reader and the hash check make
 * of it. The tests use one file name, so Bytes and Cut work on whatever was written last.
 */
#include "game/attempt/GameStateFileHandler.h"

#include "engine/data/Cipher.h"
#include "engine/data/Files.h"
#include "engine/data/Problem.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/attempt/GameStateData.h"
#include "game/board/LevelLayout.h"
#include "tests/game/playerdata/PlayerDataTest.h"

namespace {

constexpr auto File = "GameState.bin";

std::string Bytes() { return Files::Read(File).value(); }
void Cut(size_t size) { Files::Write(File, Bytes().substr(0, size)); }
// Counts the exception events reported so far, so a test takes a reading first and compares with
// it later.
size_t Failures() { return AnalyticsSDK::Reported("dev_exception_event").size(); }

// A level in which everything lies that can.
GameStateData FullState() {
    GameStateData state;
    // Both flags are set because the board cards are not written while IsSegmentLoaded is 0.
    state.IsLevelLoaded = state.IsSegmentLoaded = 1;
    state.Streak = {1, 3, 2, 7, 8};
    state.SaveStateTime = 0x1122334455667788;
    state.WalletCoinCount = 240;
    state.LevelIndex = 31;
    state.NonMatchCards = -4;
    state.LevelBlockers = {1, 2};
    state.HeadCards = {{0, -1, 12, 3, 8}, {3, 2, 5, 1, 9}};
    state.TalonCards = {{700, 0, 1, 0, 0, false}, {701, 1, 14, 4, 0, true}};
    state.BoardCards = {{500, 14, 6, 1, 9, 2, 0, true}, {501, 0, -1, -1, 13, 0, 4, false}};
    state.BallonBasketInfo = {{{600, 0, 2, 1, 0, true, true}}, 1};
    state.KiteCloudInfo = {{3, {1, 2, 5}}, {4, {}}};
    state.PavedPathDetails = MakeShared<PavedPathDetails>();
    state.PavedPathDetails->dummyStones = {{1.5f, -2}};
    state.PavedPathDetails->obstacles = {{std::string(200, 'x'), {3, 4}, 0.5f}};
    state.PavedPathDetails->mainPath = MakeShared<MainPathJson>();
    state.PavedPathDetails->mainPath->stoneSize = 40;
    state.PavedPathDetails->mainPath->runs = {{"left", 3}, {"up", 2}};
    state.PavedPathDetails->mainPath->pathDependencies = {4, 8};
    state.PavedPathDetails->mainPath->dogPosition = {9, 10};
    state.TrainRaceTicketBuffer = 12;
    return state;
}

}

using GameStateFileHandlerTest = PlayerDataTest;

TEST_F(GameStateFileHandlerTest, FieldsLieWhereOtherVersionsLookForThem) {
    GameStateData state;
    state.Streak.RewardType = 2;
    state.SaveStateTime = 0x0102030405060708;
    state.LevelIndex = 0x11223344;
    state.NonMatchCards = 9;
    // Numbers are stored with their lowest byte first, so 0x11223344 at offset 52 reads 44332211.
    // Moving a field or changing its width would shift what follows and make files already saved
    // unreadable.
    GameStateFileHandler::WriteToBinaryFile(File, state);

    const std::string bytes = Bytes();
    ASSERT_EQ(bytes.size(), 124u + 32);
    EXPECT_EQ(ToHex(bytes.substr(0, 4)), "02000000");
    EXPECT_EQ(ToHex(bytes.substr(40, 8)), "0807060504030201");
    EXPECT_EQ(ToHex(bytes.substr(52, 4)), "44332211");
    EXPECT_EQ(ToHex(bytes.substr(116, 8)), "0900000000000000");
    // The hash covers the 124 bytes before it and not itself.
    EXPECT_EQ(bytes.substr(124), Cipher::Sha256(bytes.substr(0, 124)));
}

TEST_F(GameStateFileHandlerTest, ALevelComesBackWhole) {
    const GameStateData state = FullState();
    GameStateFileHandler::WriteToBinaryFile(File, state);
    const std::string written = Bytes();
    EXPECT_TRUE(GameStateFileHandler::ValidateHash(File));

    const Shared<GameStateData> read = GameStateFileHandler::ReadFromBinaryFile(File);
    EXPECT_EQ(read->Streak.Item2, 8);
    EXPECT_EQ(read->LevelIndex, 31);
    EXPECT_TRUE(read->TalonCards[1].IsRevealed);
    EXPECT_EQ(read->BoardCards[1].CardIndex, 4);
    EXPECT_TRUE(read->BallonBasketInfo.BallonBasketCards[0].IsUsed);
    EXPECT_EQ(read->KiteCloudInfo[0].KiteIds, List<int>({1, 2, 5}));
    EXPECT_EQ(read->PavedPathDetails->obstacles[0].name.size(), 200u);
    EXPECT_EQ(read->PavedPathDetails->mainPath->runs[1].dir, "up");
    EXPECT_EQ(read->TrainRaceTicketBuffer, 12);
    // Writing out what was read and comparing all bytes also covers the fields that are not
    // checked one by one above.
    GameStateFileHandler::WriteToBinaryFile(File, *read);
    EXPECT_EQ(Bytes(), written);
}

TEST_F(GameStateFileHandlerTest, BetweenTwoTrainSegmentsTheTableIsLeftOut) {
    GameStateData state = FullState();
    state.IsSegmentLoaded = 0;
    GameStateFileHandler::WriteToBinaryFile(File, state);
    EXPECT_TRUE(GameStateFileHandler::ReadFromBinaryFile(File)->BoardCards.empty());
    // The cards are left out of the file only; the caller's state keeps both.
    EXPECT_EQ(state.BoardCards.Count(), 2);
}

TEST_F(GameStateFileHandlerTest, FilesOfOlderVersionsEndEarlier) {
    GameStateData state = FullState();
    // Without a path the payload ends in one byte for the path, four for the tickets and four for
    // IsSegmentLoaded. Leaving out the last 4, 8 or 9 bytes therefore gives three older endings:
    // before the segment flag, before the tickets and before the path.
    state.PavedPathDetails = nullptr;
    GameStateFileHandler::WriteToBinaryFile(File, state);
    const std::string payload = Bytes().substr(0, Bytes().size() - 32);
    const auto readWithout = [&](size_t last) {
        const std::string older = payload.substr(0, payload.size() - last);
        // A fresh hash makes the shortened file a whole one of an older kind rather than a damaged
        // one.
        Files::Write(File, older + Cipher::Sha256(older));
        return GameStateFileHandler::ReadFromBinaryFile(File);
    };
    const size_t failures = Failures();
    const Shared<GameStateData> beforePath = readWithout(9), beforeTickets = readWithout(8), beforeSegment = readWithout(4);
    EXPECT_EQ(beforePath->KiteCloudInfo.Count(), 2);
    EXPECT_EQ(beforeTickets->TrainRaceTicketBuffer, 0);
    EXPECT_EQ(beforeSegment->TrainRaceTicketBuffer, 12);
    // A field that the file does not reach is 0, while the tickets before it keep their 12. No
    // failure may be reported for this.
    EXPECT_EQ(beforeSegment->IsSegmentLoaded, 0);
    EXPECT_EQ(Failures(), failures);
}

TEST_F(GameStateFileHandlerTest, DamagedFilesAreNoticed) {
    Problems::Expect("ReadFromBinaryFile");
    EXPECT_FALSE(GameStateFileHandler::ValidateHash(File));
    // A file that does not exist makes the reader throw, whereas a file cut short further down
    // still gives a state.
    EXPECT_THROW(GameStateFileHandler::ReadFromBinaryFile(File), FileError);

    GameStateFileHandler::WriteToBinaryFile(File, FullState());
    std::string changed = Bytes();
    // Flips a single bit inside the payload, which is enough for the hash to differ.
    changed[50] ^= 1;
    Files::Write(File, changed);
    EXPECT_FALSE(GameStateFileHandler::ValidateHash(File));

    // Cut inside the second talon card: what stands before it is read.
    const size_t failures = Failures();
    // The sum is 214: the fixed 124, then 8 for the two blockers, 4 and two head cards of 20, 4
    // and the first talon card of 24, and 10 bytes of the second.
    Cut(124 + 8 + 4 + 2 * 20 + 4 + 24 + 10);
    const Shared<GameStateData> read = GameStateFileHandler::ReadFromBinaryFile(File);
    EXPECT_EQ(read->HeadCards.Count(), 2);
    EXPECT_EQ(read->TalonCards.Count(), 1);
    EXPECT_TRUE(read->BoardCards.empty());
    EXPECT_EQ(Failures(), failures + 1);

    // 32 bytes are just the length of a hash and leave no room for a payload.
    Cut(32);
    EXPECT_FALSE(GameStateFileHandler::ValidateHash(File));
}
