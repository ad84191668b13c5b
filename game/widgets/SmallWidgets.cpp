#include "engine/data/List.h"
#include "engine/motion/Tween.h"
#include "engine/outside/Browser.h"
#include "game/device/AudioManager.h"
#include "game/device/HapticManager.h"

// A picture or text that leads to a page outside the game.
class LinkOpener : public Component {
    void OnTap() override {
        if (IsMoving(&Object())) return;
        PunchScale(Object(), {0.1f, 0.1f, 0.1f}, 0.5, 5, 0.5f).Then([address = URL.Get()] { Browser::Open(address); });
    }

    Setting<std::string> URL{"URL"};
};
COMPONENT(LinkOpener);

// For an animation in which things jump one after the other: only those that are there are heard and felt.
class ConditionalAudioOnLastFrame : public Component {
public:
    void PlayAudioIfActive(int index) {
        const Ref<SceneObject> jumper = animatedObjectParent->Child(index);
        if (!jumper || !jumper->IsActiveInScene()) return;
        AudioManager::Instance->PlayPlayerJumpSound();
        HapticManager::TriggerHaptic(HapticManager::HapticType::Light);
    }

private:
    Ref<SceneObject> animatedObjectParent = InScene("animatedObjectParent");
};
COMPONENT(ConditionalAudioOnLastFrame, PlayAudioIfActive);

// Operations that an animation calls by their number: <EventData> <event>OnOpen</event> <event>OnPage(2)</event> </EventData>
class EventData : public Component {
public:
    void InvokeEvents(int i) { CallOperation(Object(), events.Get()[i]); }

private:
    Setting<List<std::string>> events{"event"};
};
COMPONENT(EventData, InvokeEvents);
