#pragma once

#include <functional>
#include <string>

#include "engine/scene/Component.h"

class Choice;
class GiveUpItemCollection;
class LosePanels;
class PlayOnOptions;
class Text;
class W2EAdCappingBadge;
class W2EContinuationHandler;

// The offer to a player without moves, and the last chance after a bomb: one way to play on, perhaps an ad, and what giving up
// would cost. PlayOnOffer opens it and carries out the player's answer.
class WantToContinuePopup : public Component {
public:
    using Action = std::function<void()>;

    Ref<PlayOnOptions> Options = InScene("Options");
    Ref<Choice> Picture = InScene("OfferPicture");
    Ref<Text> BottomText = InScene("BottomText");
    Ref<GiveUpItemCollection> GiveUpItemsCollection = InScene("GiveUpItemsCollection");
    Ref<LosePanels> Panels = InScene("LosePanels");
    Ref<::W2EAdCappingBadge> W2EAdCappingBadge = InScene("WatchAdButton");
    Ref<SceneObject> failOfferParent = Maybe("failOfferParent");

    void EnableOptions(bool isAdAvailable, bool isBombReviveConfirmer, Action onCancel);
    Ref<W2EContinuationHandler> ContinuationHandler() const;

    // ---- After a bomb: specials/bomb/ ----

    Ref<SceneObject> BombReviveButton = InScene("BombReviveButton");
    Ref<Text> BombReviveButtonText = InScene("BombReviveButtonText");
    Ref<SceneObject> BombReviveInventoryOption = InScene("BombReviveInventoryOption");

    void OnBombReviveClick();
    void OnCloseButtonClick(Action action);
    void OnCancel();  // the player has declined for good

    // ---- In the dog's puzzle: how long it can still be won today ----

    Ref<SceneObject> DaviCountdown = InScene("DaviCountdown");
    Ref<Text> TimerText = InScene("TimerText");
    Ref<SceneObject> NormalText = InScene("NormalText"), TimerOverText = InScene("TimerOverText");

private:
    void OnEnable() override;
    void OnDisable() override;

    bool ShowFirstTimeHint();
    void EnableWatchAdButton();
    void SetupBombConfirmationOption();
    void OnContinueButtonClick();
    void OnPlayOnButtonClick();
    void LogButtonClickEvent(const std::string& ButtonName);

    void UpdateDaviTimerText(bool isOver);
    Task<> DaviTimerTickRoutine();
    void HandleDaviTimerExpired();

    Running daviTimerRoutine;
    Action onCancel_;
    bool isBombReviveConfirmer = false;
    bool _softGatedFTUEActive = false;
};
