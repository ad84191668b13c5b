#include "game/specials/drape/ColorCardHandler.h"

#include "engine/data/List.h"
#include "engine/motion/Animator.h"

COMPONENT(ColorCardHandler);

namespace {

const List<std::string> SkinNames{"black_Spades", "red_dimond", "red_heart", "black_Club", "black_plane", "red_plain"};

}

void ColorCardHandler::OnEnable() { Run(Enter()); }

Task<> ColorCardHandler::Enter() {
    ApplySkin();
    skeleton->Play("Entry");
    co_await Seconds(skeleton->Length("Entry"));
    if (!hasExited) skeleton->Play("idle");
}

void ColorCardHandler::ApplySkin() {
    skeleton->SetSkin(SkinNames[cardType]);
    skeleton->Reset();
}

void ColorCardHandler::DisableColorCard() {
    hasExited = true;
    skeleton->Play("Exit");
}
