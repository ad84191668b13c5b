#pragma once

#include "engine/data/Enum.h"
#include "engine/data/Fields.h"
#include "engine/scene/Component.h"

// The sounds that animations can ask for
// clang-format off
ENUM(Audio,
     BUTTON, CHEST_JUMP, CHEST_OPEN, COLLECT_ITEM, DOG_BARKING, DRAMATIC_PIANO, HARP_REVEAL, HARP_REVEAL_OUT, POPUP_CLOSE,
     POPUP_OPEN, STAR_SPARKLE_SPELL, TASK_CHECK, DYNAMIC_TEXT, REWARD_SCREEN_OPEN, STAR_TRANSFER_TO_REWARD,
     REWARD_COIN_TO_WALLET, VICTORY, STREAK_FILL, DOOR_UNLOCK, LEVEL_UP, CHEST_JUMP_SWOOSH, CHEST_JUMP_THUD, DOOBER_POPPING,
     VAULT_OPEN, MAGIC_SWOOSH, MAGIC_WHOOSH, POP, COLLECT_ITEM_2, MAGIC_SWOOSH_2, WIN_POPUP, BUTTON_CLICK, SPARKLE_POP,
     PLAYER_JUMP, PLAYER_DIVE_WATER, KING_TRUMPET, FIRE_SHOOT, TRACK_COLLECTED, TRAIN_MOVING, TRAIN_LASTSTOP, TRACK_BUILD,
     TRAIN_LEVELSTART, ENVELOPE_SWISH, WILDRUSH_FILL, WIN, ENVELOPE_OPEN, ENVELOPE_SWOOSH, PROGRESS_FILL, DOGWALK_CLIP,
     ZERIRAR_GASP, BASKET_HAY, DAVI_BARK, DAVI_SNORING, DAVI_EATING, CELEBRATION)
// clang-format on

struct AnimSoundData {
    Audio audio = Audio::BUTTON;
    std::string target;  // the path of an object below, without which the sound stays away; may be empty

    FIELDS(audio, target)
};

// Lets an animation sound. It stands beside the animator, or anywhere above it:
//   <AnimationAudioManager> <sounds audio="POP" target="Third"/> </AnimationAudioManager>
//   <event at="0.3" call="PlayAnimSound(CHEST_OPEN)"/> <event at="0.6" call="PlayAnimSoundIfActive(0)"/>
class AnimationAudioManager : public Component {
public:
    Setting<std::vector<AnimSoundData>> sounds{"sounds"};

    void PlayAnimSound(Audio audio);
    void PlayAnimSoundIfActive(int index);
};
