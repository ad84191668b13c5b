#pragma once

class Card;

// Which cards the windmill's gust may take.
namespace WindmillHelper {

bool CanRemoveCard(const Card& card);

}
