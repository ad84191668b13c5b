#include "game/rewards/TapPrompt.h"

#include "engine/motion/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "game/device/AudioManager.h"
#include "game/screens/InputLock.h"

COMPONENT(TapPrompt, Answer);

Task<> TapPrompt::Ask(std::string words) {
    TapText->SetText(std::move(words));
    Stop(&TapText->Object());
    ScaleTo(TapText, 1, 0.35, Ease::OutBack).From(0.0f);
    TapOpenButton->Object().SetActive(true);
    isAsking_ = true;
    {
        const TapWanted asking;
        co_await Until([this] { return !isAsking_; });
    }
    Stop(&TapText->Object());
    ScaleTo(TapText, 0, 0.1);
    TapOpenButton->Object().SetActive(false);
}

void TapPrompt::Answer() {
    if (std::exchange(isAsking_, false)) AudioManager::Instance->OnButtonClick();
}

static int shows = 0;

bool RewardShowTime::IsOn() { return shows > 0; }

RewardShowTime::RewardShowTime() { ++shows; }

RewardShowTime::~RewardShowTime() { --shows; }
