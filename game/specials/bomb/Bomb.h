#pragma once

#include "game/cards/Special.h"

class Animator;
class Image;
class Text;

// A bomb on a card: it counts the moves down while it lies open in view, and has to be played in time.
class Bomb : public Special {
public:
    bool HasBombStarted = false;
    int TurnBasedBombCardCountdownMaxMoves = 0;
    int CurrentTextValue = 0;  // moves until it goes off
    Ref<SceneObject> Frame, BombObject, BombParticle, TurnBasedBombRedGlowObject;
    Ref<Image> BombImage;
    Ref<Text> TurnBasedBombCardCountdownText;
    Ref<Animator> BombCardTextAnimator, BombScaleAnimator;

    static Bomb& Set_BombCard(Card& card);  // only for show, without a countdown
    static void Set_BombCard2(Card& card, int maxMoves);
    Task<> BombTextChangeAnim(bool IsDecrement);

private:
    void OnFaceUp() override { Run(BombActiveAnim()); }
    void OnTurnsDown() override { HasBombStarted = false; }
    void OnFaceDown() override { Frame->SetActive(false); }
    void OnInView() override;
    void OnPlayed() override { Frame->SetActive(false); }
    void OnFrame() override;
    bool HasOwnWay() const override { return true; }
    bool IsFree() const override;
    Task<> Leave(std::function<void()> finishMove) override;

    void ShowCountdown(int moves);
    Task<> BombActiveAnim();
    void StartBombCard();

    bool isOutsideOfView_ = false;
};
