#pragma once

#include "game/cards/Special.h"

class Image;

// A lock on a card: the waste card that would match opens it, and is gone.
class TrapLock : public Special {
public:
    Ref<SceneObject> Lock;  // none until the card has lain open
    Ref<Image> LockImage;

    static void Lock_Card(Card& card);  // and shows it, if the card lies open
    void Show();                        // at once, whatever lies there
    void CardUnlock();
    static void LockUnlockParticle(Ref<SceneObject> parent);

private:
    void OnTurnsUp() override { Lock_Card(*card); }
    void OnTurnsDown() override;
    bool HasOwnWay() const override { return true; }
    Task<> Leave(std::function<void()> finishMove) override;
};
