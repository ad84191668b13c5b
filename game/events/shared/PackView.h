#pragma once

#include "engine/scene/Component.h"

class Animator;
class Image;
class RewardCell;
class Text;
struct EventPack;
struct Reward;

// One pack on a trail, with its lock. What it holds is drawn by Events/PackPrize, the lock by Events/PackLock.
class PackView : public Component {
public:
    // For the animations that collect a pack: so many rewards from `first` on, and the other slots empty.
    static void ShowIcons(const Refs<Image>& slots, const List<Reward>& rewards, int first, int count);

    Ref<SceneObject> Lock = InScene("Lock");

protected:
    void SetupRewardImageAndText(const EventPack& pack);
    void ShowLock(bool isShown);  // at rest
    void RattleLock();            // if it is there

    Ref<Animator> LockAnimator = InScene("Lock");
    Ref<Image> ChestImage = InScene("Chest");
    Ref<Text> ButtonText = InScene("TakeBtn/Label");

private:
    Ref<Image> ButtonFace = InScene("TakeBtn/Face");
    Ref<RewardCell> SingleRewards = InScene("Single");
    Ref<SceneObject> BundleRewards = InScene("Bundle");
    Refs<RewardCell> BundleCells = InScene("Bundle/*");
};
