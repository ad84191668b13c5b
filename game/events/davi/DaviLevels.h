#pragma once

// The levels at which the dog comes to the player. The daily puzzle may name others than the remote config does.
namespace DaviLevels {

int CrateDrop();
int KennelReveal();

}
