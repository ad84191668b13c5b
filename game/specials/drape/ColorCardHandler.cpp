#include "game/specials/drape/ColorCardHandler.h"

#include "engine/data/List.h"
#include "engine/motion/Animator.h"

COMPONENT(ColorCardHandler);

namespace {

const List<std::string> SkinNames{"black_Spades", "red_dimond", "red_heart", "black_Club", "black_plane", "red_plain"};

}

void ColorCardHandler::OnEnable() { skeleton->SetSkin(SkinNames[cardType]); }

void ColorCardHandler::DisableColorCard() { skeleton->Play("Exit"); }
