#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/data/Fields.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"

// What a state does to one object below the animator: values at times, as `scale="0:1 0.6:1.05 1.2:1"`. Between two times a value
// changes smoothly; `step` after it makes it jump, as things that are on or off always do.
struct AnimatorKey {
    std::string Of;  // the object's name or path; the animator's own object when empty
    std::string Active, At, Turn, Scale, Size, Alpha, Color, Sprite, Fill;
    FIELDS((Of, Key("of")), (Active, Key("active")), (At, Key("at")), (Turn, Key("turn")), (Scale, Key("scale")),
           (Size, Key("size")), (Alpha, Key("alpha")), (Color, Key("color")), (Sprite, Key("sprite")), (Fill, Key("fill")))
};

struct AnimatorEvent {
    float At = 0;
    std::string Call;  // an operation by name, as templates write it
    FIELDS((At, Key("at")), (Call, Key("call")))
};

struct AnimatorState {
    std::string Name;
    float Time = 0;  // seconds; without one it lasts to its last key or event
    bool Loop = false;
    int Layer = 0;
    std::string On;    // starts when this trigger is set, or while this flag is; "Shield=2" compares a number
    std::string From;  // `on` counts only while one of these states plays
    std::string Next;  // follows at the end
    float Blend = 0;   // seconds in which it takes over from the state before
    List<AnimatorKey> Keys;
    List<AnimatorEvent> Events;
    FIELDS((Name, Key("name")), (Time, Key("time")), (Loop, Key("loop")), (Layer, Key("layer")), (On, Key("on")),
           (From, Key("from")), (Next, Key("next")), (Blend, Key("blend")), (Keys, Key("key")), (Events, Key("event")))
};

// Another dress for a figure: `<skin name="jacket"> <wear of="Body" sprite="dog/body_jacket"/> </skin>`.
struct AnimatorWear {
    std::string Of, Sprite;
    FIELDS((Of, Key("of")), (Sprite, Key("sprite")))
};
struct AnimatorSkin {
    std::string Name;
    List<AnimatorWear> Wears;
    FIELDS((Name, Key("name")), (Wears, Key("wear")))
};

// Plays the named states that a template describes: what its objects do over time, on one or several layers. Jointed figures and
// timelines are states too.
class Animator : public Component {
public:
    Setting<List<AnimatorState>> states{"state"};
    Setting<List<AnimatorSkin>> skins{"skin"};
    Setting<std::string> start{"start"};  // plays when the object is switched on; otherwise the first state of each layer
    Setting<std::string> dress{"dress"};  // the skin at first
    Setting<float> speed{"speed", 1};
    Setting<bool> realTime{"realTime", false};

    // From the start, or from a part of its length. Awaited, it waits until the state has ended or another took its layer:
    // `co_await animator->Play("Open");`
    class Playing;
    Playing Play(std::string_view state, float from = 0);
    bool Has(std::string_view state) const;

    // Conditions that the states wait for.
    void SetTrigger(std::string_view name);  // counts once
    void ResetTrigger(std::string_view name);
    void SetFlag(std::string_view name, bool on);
    bool Flag(std::string_view name) const;
    void SetNumber(std::string_view name, float value);
    float Number(std::string_view name) const;

    // What plays now: the state's name, and how much of its length is over. 1 is its end; a loop counts on beyond it.
    int LayerCount() const;
    const std::string& Current(int layer = 0) const;
    float Part(int layer = 0) const;
    float Length(std::string_view state) const;
    bool IsPlaying() const;  // on any layer, a state that hasn't reached its end yet
    bool IsBlending(int layer = 0) const;

    void SetSpeed(float value) { speed = value; }
    void SetSkin(std::string_view name);
    void Reset();    // everything as it was before the first state, which starts again
    void ShowNow();  // brings all objects up to date without waiting for the frame

private:
    void OnCreate() override;
    void OnEnable() override;
    void OnFrame() override;
    void OnDisable() override;
    void OnDestroy() override;
};
