#include "game/specials/rope/Ropes.h"

#include <algorithm>

#include "engine/content/Templates.h"
#include "engine/motion/Line.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/board/BoardManager.h"
#include "game/board/LevelMapData.h"
#include "game/cards/Card.h"
#include "game/specials/rope/RopeManager.h"

COMPONENT(Ropes);

static const List<Json_Rope_Data>& Layout() { return LevelMapData::Instance->map.data->DataOfRope; }

int Ropes::OrderOf(const Card& card) {
    const auto isBelow = [&](const Json_Rope_Data& rope) { return rope.FirstIndex < card.Card_Index; };
    return card.Card_Index + static_cast<int>(std::ranges::count_if(Layout(), isBelow)) + 1;
}

bool Ropes::isBothRopeCardInMapCard(const Card& card) {
    return card.ropeManager && std::ranges::all_of(card.ropeManager->Cards_script, &Card::IsOnTable);
}

static void FindHighestCardIndex() {
    int highest = -1;
    for (const Ref<Card>& card : BoardManager::Instance->Map_Cards)
        if (card->Object().IsActive()) highest = std::max(highest, card->Card_Index);
    RopCard_HighestIndex::HighestIndex = highest + Layout().Count() + 1;
}

void Ropes::RopeGenerateData() {
    FindHighestCardIndex();
    const BoardManager& board = *BoardManager::Instance;
    for (const Json_Rope_Data& record : Layout()) {
        const List<Ref<Card>> pair{board.Initial_Map_Cards[record.FirstIndex], board.Initial_Map_Cards[record.SecondIndex]};
        if (!std::ranges::all_of(pair, [](const Ref<Card>& card) { return card->Object().IsActive(); })) {
            AnalyticsSDK::LogException(std::runtime_error("A tied card isn't on the table"), "rope generae data");
            continue;
        }
        const Ref<RopeManager> rope = Templates::Make("Specials/Rope", board.Map_Parent)->Get<RopeManager>();
        RopeDateList.Add(rope);
        rope->lineRenderer->SetEnabled(false);
        rope->Cards_script = pair;
        for (const Ref<Card>& card : pair) card->TieTo(rope);
        rope->Run(rope->LoadRope());
    }
}
