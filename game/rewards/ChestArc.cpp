/*
 * Shows a chest's rewards as cells on an arc and sends them to their counters. Fill makes the
 * cells hidden, Spread lays them out by their number, and JumpOut shows them, so Fill has to come
 * first.
 */
#include "game/rewards/ChestArc.h"

#include "engine/data/Random.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Layout.h"
#include "game/rewards/RewardCell.h"
#include "game/rewards/Shows.h"

namespace ChestArc {

bool IsCoins(const Ref<RewardCell>& cell) { return RewardHelper::IsRewardTypeCoin(cell->RewardName); }

Cells Fill(Arc& arc, const List<Reward>& rewards) {
    Cells cells;
    for (const Reward& reward : rewards) {
        cells.Add(RewardCell::Make(reward, arc.Object(), RewardCell::Label::Chest));
        cells.back()->Rewards->SetActive(false);
    }
    return cells;
}

void Spread(Arc& arc) {
    const float count = arc.Object().ChildCount();
    // The last angle centres the fan on 90: four cells give 90 - 50 + 0.8 = 40.8.
    arc.SetAngles(0, 25 * count, count < 2 ? 90 : 90 - 12.5f * count + 0.2f * count);
    arc.Arrange();
}

void JumpOut(const Cells& cells, Vector3 chest) {
    for (const Ref<RewardCell>& cell : cells) {
        cell->Rewards->SetActive(true);
        // Each reward starts at the chest and moves back to the origin of its own cell.
        cell->Rewards->SetWorldPosition(chest);
        MoveTo(cell->Rewards, {0, 0}, 0.35, Ease::OutBack);
        ScaleTo(cell->Rewards, 1.25f, 0.125, Ease::OutBack);
    }
}

void ShrinkCoins(const Cells& cells) {
    for (const Ref<RewardCell>& cell : cells)
        if (IsCoins(cell)) ScaleTo(cell->Rewards, 0, 0.25);
}

Task<> SendOff(Payment paid, Cells cells) {
    List<Running> flights;
    for (const Ref<RewardCell>& cell : cells)
        if (IsCoins(cell)) flights.Add(ShowCoins(paid, {.From = cell, .Count = Random::Range(5, 10)}));
    // Coins get a head start of 0.9 seconds.
    co_await Seconds(flights.empty() ? 0.1 : 0.9);
    // The delay follows the place among all cells, so coins leave gaps: the third cell waits 0.5
    // seconds.
    for (int i = 0; i < cells.Count(); i++)
        if (!IsCoins(cells[i])) flights.Add(AnimateInventoryRewardsToHUD(paid, cells[i], cells[i]->RewardName, 0.25f * i, 0.5f));
    for (const Running& flight : flights) co_await flight;
}

}
