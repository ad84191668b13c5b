#pragma once

#include "engine/scene/Component.h"

class Portrait;

// The faces of the simulated participants. Those first seen in the crowd are those who climb along and share the prize.
namespace ZerirarCastleFaces {

using Portraits = Refs<Portrait>;

void SetProfileIcons(const Portraits& crowd);
void SetSuccessPlayersImages(const Portraits& climbers);
void SetFailedlayersImages(const Portraits& droppers);  // new ones each time
void SetWinnerImage(Portrait& winner, int place);

// A number below 0 stands for one of the basic avatars, which goes by the place.
void SetProfileSprite(Portrait& portrait, int avatarNumber, int place);

}
