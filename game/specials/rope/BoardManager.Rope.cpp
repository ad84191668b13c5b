#include <algorithm>

#include "engine/content/Templates.h"
#include "engine/motion/Line.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/board/BoardManager.h"
#include "game/board/LevelMapData.h"
#include "game/cards/Card.h"
#include "game/match/GameManager.h"
#include "game/specials/rope/RopeManager.h"

void BoardManager::PlaceAmongRopes(Ref<Card> card) {
    const auto isBelow = [&](const Json_Rope_Data& rope) { return rope.FirstIndex < card->Card_Index; };
    const int ropes = static_cast<int>(std::ranges::count_if(LevelMapData::Instance->map.data->DataOfRope, isBelow));
    card->Set_IndexOf_Card(cardIndexSortingOrderMapping[card->Object().Id()] = card->Card_Index + ropes + 1);
}

void BoardManager::FindHighestCardIndex() {
    int highest = -1;
    for (const Ref<Card>& card : Map_Cards)
        if (card->Object().IsActive()) highest = std::max(highest, card->Card_Index);
    RopCard_HighestIndex::HighestIndex = highest + LevelMapData::Instance->map.data->DataOfRope.Count() + 1;
}

void BoardManager::RopeGenerateData() {
    FindHighestCardIndex();
    GameManager& game = *GameManager::Instance;
    for (const Json_Rope_Data& record : LevelMapData::Instance->map.data->DataOfRope) {
        const List<Ref<Card>> pair{Initial_Map_Cards[record.FirstIndex], Initial_Map_Cards[record.SecondIndex]};
        if (!std::ranges::all_of(pair, [](const Ref<Card>& card) { return card->Object().IsActive(); })) {
            AnalyticsSDK::LogException(std::runtime_error("A tied card isn't on the table"), "rope generae data");
            continue;
        }
        const Ref<RopeManager> rope = Templates::Make(game.RopeTemplate.Get(), Map_Parent)->Get<RopeManager>();
        game.RopeDateList.Add(rope);
        rope->lineRenderer->SetEnabled(false);
        rope->Cards_script = pair;
        for (const Ref<Card>& card : pair) card->TieTo(rope);
        rope->Run(rope->LoadRope());
    }
}
