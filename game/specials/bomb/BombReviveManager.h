#pragma once

#include <functional>
#include <string>

#include "engine/scene/Component.h"

class GiveUpItemCollection;
class Text;

// A popup that offers to go on after a bomb: at once when an undo and a wild card are owned, else for coins.
class BombReviveOffer : public Component {
public:
    using Action = std::function<void()>;

    Ref<SceneObject> continueButtonParent = InScene("continueButtonParent"), playOnButtonParent = InScene("playOnButtonParent");
    Ref<Text> playOnButtonCoinsText = InScene("playOnButtonParent/Label");
    Action onCancelRevive;

    virtual void Setup(Action onCancel) = 0;
    void OnContinueButtonClick();
    void OnPlayOnButtonClick();
    void OnDeclineClick();  // the close button and the back key
    void OnCloseButtonClick(Action action);
    void LogButtonClickEvent(const std::string& ButtonName) const;

protected:
    void ShowButtons(const char* beforePrice);
    virtual void Click() const {}

private:
    void OnCreate() override;

    bool isClosing_ = false;  // a second tap pays nothing
};

// The offer that comes as the bomb goes off, and the revive itself.
class BombReviveManager : public BombReviveOffer {
public:
    Ref<SceneObject> undoCounter = InScene("undoCounter"), wildCounter = InScene("wildCounter");
    Ref<Text> undoCounterText = InScene("undoCounter/Count"), wildCounterText = InScene("wildCounter/Count");
    Ref<Text> undoCostText = InScene("undoCostText"), wildCostText = InScene("wildCostText");

    void Setup(Action onCancel) override;
    static int GetPlayOnState();  // a BombRevivePlayOnState

    // Takes the fatal move back, and plays the wild card.
    Task<> OnRevive();

private:
    void Click() const override;
};

// The same offer once more, with what giving up would lose.
class BombReviveConfimationManager : public BombReviveOffer {
public:
    Ref<GiveUpItemCollection> GiveUpItemsCollection = InScene("GiveUpItemsCollection");

    void Setup(Action onCancel) override;
};
