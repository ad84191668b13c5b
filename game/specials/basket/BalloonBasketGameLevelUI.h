#pragma once

#include "engine/data/List.h"
#include "engine/scene/Component.h"

class Animator;
class BalloonView;
class Button;
class Card;

// A basket of prizes that hangs from balloons beside the table, on the first attempt at a level. Each balloon holds a card that
// can be played like any other; who plays them all has earned the basket.
class BalloonBasketGameLevelUI : public Component {
public:
    static inline Ref<BalloonBasketGameLevelUI> Instance;
    static constexpr int MostBalloons = 5;

    Ref<SceneObject> BalloonBasketObject = InScene("BalloonBasketObject");  // with its balloons
    Ref<SceneObject> BasketObject = InScene("BasketObject");
    Refs<BalloonView> Balloons = InScene("Balloons/*");
    Ref<Animator> BasketAnimator = InScene("BalloonBasketObject");
    bool isActive = false;  // it was shown in this attempt

    // Few levels have one, so it is made when it is needed.
    static Ref<BalloonBasketGameLevelUI> GetOrCreateBalloonBasketUI();
    void Show();
    Task<> FlipCards();
    List<Ref<Card>> GetActiveBalloonCards() const;

    void OnBalloonCardClicked(Ref<BalloonView> balloon);
    static void CountRedCard(const Card& card, int count);  // for live events; an undo takes it back
    Task<> UndoBalloonCard(Ref<Card> card);
    void PlayFlyOffAnimation();

    // ---- What it holds: BalloonBasketGameLevelUI.Tooltip.cpp ----

    Ref<Button> BalloonBasketButton = InScene("BalloonBasketButton");
    Ref<SceneObject> BalloonBasketTooltip = InScene("BalloonBasketTooltip");
    // On the level screen, once it is earned
    Ref<Button> BalloonBasketAchievedIconButton;
    Ref<SceneObject> BalloonBasketAchievedIconButtonTooltip;

private:
    void OnCreate() override;

    void SetupBalloons();
    void ChooseValue(BalloonView& balloon, int index);
    Task<> PlayBalloonBurstAnimation(Ref<BalloonView> balloon);
    Task<> CheckIfBasketIsEmpty();

    void BalloonBasketTooltipSetup();
    void AddListenerToBalloonBasketTooltipOpenButton(Ref<Button> button, Ref<SceneObject> tooltip);
    Task<> BalloonBasketTooltipOpen(Ref<SceneObject> tooltip, Ref<Button> button);
    Task<> BalloonBasketTooltipClose(Ref<SceneObject> tooltip, Ref<Button> button);
};
