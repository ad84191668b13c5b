#pragma once

#include "game/events/movienight/MovieNightPack.h"
#include "game/events/shared/PackView.h"

// One frame of the film strip: a pack with its tickets. That whose turn it is shines golden, and opens for an advert.
class MovieNightPopupPack : public PackView {
public:
    void Show(const MovieNightPack& pack, bool isFirstPackInView);
    void ShowSpent();
    void SetRewardClaimButton(bool isFirstPackInView);
    Task<> PlayLockFallDownAnimAndSetRewardClaimButton();

    void OnRewardButtonClick();
    void OnChestIconClick();

    Task<> PlayRewardCollectionAnim();
    Task<> TicketBezierMovement(Ref<SceneObject> destination);

    MovieNightPack Pack;

private:
    Task<> Collect(const char* state, double seconds);

    Ref<Animator> MovieNightRewardAnimator = InScene("Frame");
    Ref<SceneObject> VideoIcon = InScene("VideoIcon"), Ticket = InScene("Ticket"), TicketTrailEffect = InScene("TicketTrail");
    Ref<Text> TicketCountText = InScene("TicketCount");
    Ref<Image> SingleRewardsImageClaimAnim = InScene("Rising/Icon");
    Refs<Image> ChestRewardsImagesClaimAnim = InScene("Spilling/*");
};
