#include <fmt/format.h>

#include "engine/data/Json.h"
#include "engine/data/Problem.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/EventUserProgressCollection.h"
#include "game/playerdata/record/ServerData.h"
#include "tests/game/events/Visitor.h"
#include "tests/game/rewards/PaidOnce.h"

// What a won level brings at home: its coins and star, what each live event counts, and what that pays.

namespace {

class LongHomeAfterAWin : public testing::TestWithParam<int> {};

// Without what is drawn anew
void AddCounts(const Json& record, const std::string& path, std::string& all) {
    constexpr std::string_view drawn[] = {"ParticipantsCount", "CollectedStamps", "StampStars", "OptionalMilestonesMet"};
    for (const JsonMember& member : record.Members()) {
        const std::string name = path + member.Name;
        if (member.Value.IsObject())
            AddCounts(member.Value, name + ".", all);
        else if (member.Value.GetKind() == Json::Kind::Whole && member.Value.AsInt() != 0 &&
                 std::ranges::none_of(drawn, [&](std::string_view end) { return name.ends_with(end); }))
            all += fmt::format("{} {}\n", name, member.Value.AsInt());
    }
}

std::string EventCounts() {
    std::string all;
    AddCounts(ToDocument(*ServerDataConfig::Data()->ConstantData->UserEventProgressList), "", all);
    return all;
}

// Three levels are won, and all events joined on the way. Of the last, nothing has been handed out yet.
void WinLevels(Game& game) {
    const Visitor me{game};
    me.Await(Words::BecomePlayer(LongHomeAfterAWin::GetParam()));
    me.ComeHome();
    me.Rest();
    const Running joining = Start(Words::Win(2, true));
    EXPECT_TRUE(game.Until([&] { return !joining; }, 900)) << game.Seen();
    const int level = ServerDataConfig::LastLevelWonIndex();
    Running playing = Start(Words::Win(1));
    EXPECT_TRUE(game.Until([&] { return ServerDataConfig::LastLevelWonIndex() != level; }, 900)) << game.Seen();
    playing.Stop();
}

void ComeHome(Game& game) {
    Problems::Expect("Finally");  // the first home screen is left in the middle of a show
    const Visitor me{game};
    for (int visit = 0; visit < 2; visit++) {
        me.ComeHome(TriggerName::LEVEL_WIN);
        me.Rest();
    }
}

}

TEST_P(LongHomeAfterAWin, BringsTheSameWhereverTheGameEnds) {
    ExpectPaidOnce({.Prepare = WinLevels, .Take = ComeHome, .Brings = EventCounts});
}
INSTANTIATE_TEST_SUITE_P(At, LongHomeAfterAWin, testing::Values(3, 12, 30, 60, 150, 1105), testing::PrintToStringParamName());
