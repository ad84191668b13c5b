#pragma once

#include <functional>

// What the player owns of the two things that a revive takes, for analytics.
enum class BombRevivePlayOnState { INVENTORY = 1, WILD_INVENTORY_UNDO_PURCHASE, UNDO_INVENTORY_WILD_PURCHASE, PURCHASE };

// The price of going on after a bomb: one undo and one wild card, each from stock or else for coins.
namespace BombRevive {

int OwnedUndos();
int OwnedWildCards();
bool IsOwned();  // both
int Price();     // of what is missing

// What a popup that offers the revive does.
struct Offer {
    std::function<void(std::function<void()> closed)> Close;
    std::function<void()> Continue, PlayOn;  // its two buttons
    std::function<void()> Reopen;
};

// Buys what is missing, closes the popup and revives. Without enough coins the coin store comes between, after which the offer is
// taken up or shown again.
void PayAndRevive(const Offer& offer);

}
