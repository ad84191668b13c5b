#pragma once

// Without a show, for a player who leaves the home screen first: the mark of an earned basket doesn't outlast the visit.
void PayUnclaimedBasket();
