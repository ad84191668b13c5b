#include "game/foundation/Enlist.h"
#include "game/match/PlayingScore.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/rewards/Payment.h"
#include "game/rewards/RewardKind.h"
#include "game/specials/pluscards/ZovoraziPlusCards.h"
#include "game/specials/undo/ZovoraziUndo.h"
#include "game/specials/wildcard/ZovoraziWildCard.h"

// ---- Rewards that are paid during a level ----

ENLIST(Payment::Changed, [](float) {
    using namespace ServerDataConfig;
    if (PlayingScore::Instance) PlayingScore::Instance->ScoreUpdate(TotalCoins(), TotalStars(), TotalTrophies());
});

ENLIST(Payment::Landed, [](const Reward& reward) {
    if (RewardKind::Of(reward.Name).Is != RewardKind::Stock) return;
    if (ZovoraziUndo::Instance) {
        ZovoraziUndo::Instance->SetUndoData();
        ZovoraziUndo::Instance->SetUndoCost();
    }
    if (ZovoraziPlusCards::Instance) ZovoraziPlusCards::Instance->SetCostAndCount();
    if (ZovoraziWildCard::Instance) ZovoraziWildCard::Instance->SetData();
});
