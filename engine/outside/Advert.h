#pragma once

#include <string>

#include "engine/scene/Component.h"
#include "engine/scene/Event.h"

class Image;
class Text;

// The window of an ad network's stand-in, over the whole game, which stands still and is silent behind it. An advert with a
// reward can be left at any time, and pays if its countdown was over by then. One without can be left after the countdown, and
// goes by itself a little later.
class Advert : public Component {
public:
    static Ref<Advert> Open(const std::string& creative, bool hasReward);  // a template in outside/adverts/
    static Task<bool> Play(Ref<Advert> advert);                            // until it is gone; whether a reward was earned
    static bool HearBack();                                                // whether there is an advert for it

    Event<> Clicked, Earned;

    void OnClose() { isClosed_ = hasReward_ || isOver_; }
    void OnLearnMore();

private:
    static inline Ref<Advert> Instance;

    void OnCreate() override;
    void OnDestroy() override;
    void OnFrame() override;
    void EndCountdown();

    Setting<float> RewardSeconds{"RewardSeconds", 6}, CloseSeconds{"CloseSeconds", 3}, LongestSeconds{"LongestSeconds", 7};
    Ref<SceneObject> Stage = InScene("Stage"), Countdown = InScene("AdCountdown"), Thanks = InScene("Thanks");
    Ref<SceneObject> RewardToCome = InScene("RewardToCome"), RewardEarned = InScene("RewardEarned");
    Ref<SceneObject> SkipBtn = InScene("SkipAdBtn"), CloseBtn = InScene("CloseAdBtn");
    Ref<Image> Ring = InScene("Ring");
    Ref<Text> SecondsLeft = InScene("SecondsLeft");

    bool hasReward_ = false, isOver_ = false, isClosed_ = false;
    float shownFor_ = 0, gameSpeed_ = 1;
};
