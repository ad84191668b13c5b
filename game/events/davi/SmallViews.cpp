#include "engine/motion/Tween.h"
#include "engine/time/Wait.h"
#include "engine/ui/Text.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/events/davi/CoinHarvestTimeHandle.h"
#include "game/events/davi/CoinHarvestUI.h"

// Components that only templates name.

// Keeps the label of the dog's icon up to date.
class CoinHarvestConfig : public Component {
    void OnEnable() override { CoinHarvestTimeHandle::OnHarvestTimeUpdate.Add(this, &CoinHarvestConfig::SetHarvestTime); }
    void OnDisable() override { CoinHarvestTimeHandle::OnHarvestTimeUpdate.RemoveOf(this); }

    void SetHarvestTime(std::string text) {
        if (CoinHarvestUI::Instance) CoinHarvestUI::Instance->TimerText->SetText(std::move(text));
    }
};
COMPONENT(CoinHarvestConfig);

// Shows the dog only to a player who has met him.
class HandlePetVisibility : public Component {
    Ref<SceneObject> PetObject = InScene("PetObject");
    void OnStart() override { PetObject->SetActive(CoinHarvestUI::IsDogFeedSystemEnabled()); }
};
COMPONENT(HandlePetVisibility);

class PetArrivalPushNotification : public Component {
    void OnStart() override { AnalyticsSDK::LogUIViewedEvent(Object()); }
};
COMPONENT(PetArrivalPushNotification);

// Two labels take turns in one place: each slides up and away as the other comes from below.
class ObjectSwapScroller : public Component {
    Ref<SceneObject> firstObject = InScene("First"), secondObject = InScene("Second");
    Setting<float> firstHoldSeconds{"firstHoldSeconds", 3}, secondHoldSeconds{"secondHoldSeconds", 5};
    Setting<float> animSeconds{"animSeconds", 0.35f}, slideDistance{"slideDistance", 90}, visiblePosition{"visiblePosition"};
    Running swapping_;

    static void SetY(SceneObject& object, float y) { object.SetPosition({object.Position().x, y, 0}); }

    void OnEnable() override { swapping_ = Run(Swap(firstObject, secondObject)); }

    void OnDisable() override {
        swapping_.Stop();
        Stop(firstObject);
        Stop(secondObject);
    }

    Task<> Swap(Ref<SceneObject> current, Ref<SceneObject> next) {
        SetY(*current, visiblePosition);
        for (;; std::swap(current, next)) {
            SetY(*next, -slideDistance);
            co_await Seconds(current == secondObject ? secondHoldSeconds.Get() : firstHoldSeconds.Get());
            MoveTo(current, {Keep, slideDistance}, animSeconds, Ease::InOutSine);
            co_await MoveTo(next, {Keep, visiblePosition}, animSeconds, Ease::InOutSine);
        }
    }
};
COMPONENT(ObjectSwapScroller);
