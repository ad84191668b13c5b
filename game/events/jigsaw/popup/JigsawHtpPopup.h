#pragma once

#include <functional>

#include "engine/scene/Component.h"

class Image;
class Text;

// The jigsaw's rules in three pictures, with this week's token.
class JigsawHtpPopup : public Component {
public:
    void Open(std::function<void()> onClose);

private:
    Ref<Text> htpPopupCompleteText = InScene("Note");
    Ref<Image> htpGrandPriceImage = InScene("Prize");
    Refs<Image> htpDooberImages = InScene("Token");
};
