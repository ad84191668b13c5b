#pragma once

// The progress records of all kinds of live events, for the few places that handle them all.
#include "game/events/endlesstreasures/EndlessTreasuresEventUserProgress.h"
#include "game/events/jigsaw/JigsawPuzzleEventUserProgress.h"
#include "game/events/monthlypass/MonthlyPassEventUserProgress.h"
#include "game/events/movienight/MovieNightEventUserProgress.h"
#include "game/events/royalchallenge/VozudChallengeEventUserProgress.h"
#include "game/events/skydash/SkyDashEventUserProgress.h"
#include "game/events/stamps/StampCollectionEventUserProgress.h"
#include "game/events/trainrace/TrainRaceEventUserProgress.h"
#include "game/events/vezavorerez/VezavOrerezEventUserProgress.h"
#include "game/events/zirazascastle/ZerirarCastleEventUserProgress.h"
#include "game/playerdata/record/EventUserProgress.h"
