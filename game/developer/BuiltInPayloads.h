#pragma once

// For what opens a level without the start: every experiment that has no payload yet gets the one that comes with the game.
void UseBuiltInPayloads();
