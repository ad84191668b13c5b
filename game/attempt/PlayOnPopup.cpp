#include "game/attempt/PlayOnPopup.h"

#include "engine/motion/Animator.h"
#include "game/attempt/PlayOnOptions.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/foundation/constants/Animations.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/PowersData.h"
#include "game/tutorial/FTUERules.h"

namespace Animations = Constants::ANIMATIONS;

COMPONENT(PlayOnPopup, PlayTextAnimation);

void PlayOnPopup::EnableOptions(bool isAdAvailable) {
    Options->ResetUI();
    FTUETextAnimator->Play(Animations::PLAY_ON_TEXT_PROMPT_IDLE);
    Options->ShowMainOffer(Localize::POPUP_PLAYONCOINSBUTTON_PLAY_ON);
    if (FTUERules::ShouldShowPlayOnPopupFTUE()) return Options->ShowHint(true);
    const bool isAdAllowed = ServerDataConfig::ExtraCardData()->Counts < 1 || ExperimentHelper::ShouldShowPlusCardsWithAdOption();
    Options->WatchAdButton->SetActive(isAdAvailable && isAdAllowed);
}

void PlayOnPopup::PlayTextAnimation() {
    if (FTUERules::ShouldShowPlayOnPopupFTUE()) FTUETextAnimator->Play(Animations::PLAY_ON_TEXT_PROMPT);
}
