#pragma once

#include "game/cards/Special.h"

class Animator;

// A mirror: while it lies open it shows the waste card, and a tap makes it that card for good.
class Mirror : public Special {
public:
    bool isMirrorCardActivated = false;  // shows the waste card
    bool isMirrorFixed = false;          // was tapped, and stays what it showed
    Ref<SceneObject> MirrorCard;
    Ref<Animator> MirrorCardAnimator;

    static bool IsAtWork(const Card& card);
    void EnableMirrorCard();

    static void DrawChangeMirrorCards();  // the waste card is another
    static void ShakeActiveMirrorCards();

private:
    void OnFaceUp() override;
    void OnTurnsDown() override { DisableMirrorCard(); }
    bool TakesTap() override;
    std::string Face(bool isKnown) const override;

    void CopyWasteCard();  // its value, not yet its face
    void DisableMirrorCard();
    void BecomeWasteCard();
    void Follow();
};
