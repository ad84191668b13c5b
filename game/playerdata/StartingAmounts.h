#pragma once

// What a new player begins with may still change while they are on the first level: the remote config and the experiments have
// their say. What they have got or used up by then stays.
void UpdateStartingAmounts();
