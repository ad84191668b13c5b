#pragma once

#include <string>

#include "engine/data/List.h"
#include "engine/scene/Component.h"

class Animator;
class FadeGroup;
class Image;
class Stamp;
class Text;

// One envelope: it appears, opens at a tap into its stamps, and at another tap new ones go into the album and duplicates turn
// into stars. Its template is StampCollection/EnvelopeScreen.
class EnvelopeScreen : public Component {
public:
    void SayThatCollectionBegins();
    void SayThatItComesFromPass(const std::string& passName);
    // Of the oldest that waits. `isFirst`: the screen behind is still bright.
    Task<> Present(bool isFirst);
    Task<> Leave();  // after the last of them: the screen behind brightens again

    void OnTapToOpen();
    void OnTapToSkip();
    void OnTapToClaim();

private:
    struct Drawn {
        Ref<Stamp> Slot;
        bool IsNew = false, IsGold = false;
    };

    void SetEnvelopeImages();
    void LayOutStamps();
    Task<> EnvelopeOpenAnimationRoutine();
    Task<> EnableSkipButtonAfterEnvelopeOpenAnimation();
    Task<> StampsClaimAnimationRoutine();
    void AnimateStarToChest(const Ref<Stamp>& slot);
    Task<> PlayStampChestOutAnimation();
    bool HasOddRow() const;

    Ref<FadeGroup> Shade = InScene("Shade");
    Ref<Animator> EnvelopeAnimator = InScene("Envelope");
    Refs<Image> EnvelopeImages = InScene("Part");
    Ref<SceneObject> EnvelopeTagImage = InScene("Tag");
    Refs<Stamp> EvenStampsCollection = InScene("EvenRow/*"), OddStampsCollection = InScene("OddRow/*");
    Ref<SceneObject> TapToContinueButton = InScene("TapToOpenBtn"), TapToSkipButton = InScene("TapToSkipBtn");
    Ref<SceneObject> TapToClaimButton = InScene("TapToClaimBtn");
    Ref<Animator> TapToClaimAnimator = InScene("TapToClaim"), StampChestHUD = InScene("StampChestHUD");
    Ref<SceneObject> RewardToHUD = InScene("RewardToHUD"), StampChestImageInHUD = InScene("StampChestHUD/Chest");
    Ref<SceneObject> StampChestSparkleEffect = InScene("StampChestHUD/Sparkle"), SkipAnimationBlastEffect = InScene("SkipBlast");
    Ref<Text> EntryRewardsTitleText = InScene("Headline"), EntryRewardsDesciptionText = InScene("EntryText");
    Ref<Text> MonthlyPassRewardsDesciptionText = InScene("PassText");

    std::string currentEnvelope;
    List<Drawn> drawn_;
    Running currentEnvelopeOpenAnimationRunningRoutine;
};
