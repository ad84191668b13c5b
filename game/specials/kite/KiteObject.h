#pragma once

#include "engine/scene/Component.h"
#include "game/board/LevelLayout.h"

class FadeGroup;
class Image;

// A kite on a cloud. It shows a rank, a suit or a colour, and flies off when such a card is played.
class KiteObject : public Component {
public:
    KiteData Data;
    int RankOrSuitOrColorValue = 0;  // a rank from 1 to 13, a suit from 0 to 3, or 1 red and 2 black
    bool IsKiteOutsideOfViewArea = false;

    Ref<FadeGroup> Images = InScene("Images");
    Ref<Image> KiteImage = InScene("KiteImage");
    Ref<Image> RankImage = InScene("RankImage"), SuitImage = InScene("SuitImage"), ColorImage = InScene("ColorImage");

    // Takes its target, and the face that shows it.
    void SetData(const KiteData& data);
};
