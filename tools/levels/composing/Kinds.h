#pragma once

#include <set>

struct Data;

// What a level may have besides plain cards.
enum class Kind {
    KeyAndDoor,
    Plus,
    UpDown,
    Wide,
    Wild,
    Double,
    Lock,
    Basket,
    Mirror,
    ColourCloth,
    Rope,
    Tint,
    Gems,
    Freeze,
    ColourWild,
    Bomb,
    Pirate,
    Train,
    SuitCloth,
    Kites
};
using Kinds = std::set<Kind>;

Kinds KindsOf(const Data& layout);

// What a composed level shall have. A kind comes often right after the hand-made level that introduces it, and from then on
// whenever it has been missing for long; no level has more than three.
const Kinds& PlannedKinds(int level);
