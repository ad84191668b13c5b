#include "engine/data/List.h"
#include "engine/motion/Tween.h"
#include "engine/time/Clock.h"
#include "engine/ui/Image.h"

// Decorations that move by themselves once their object is active. Only templates use these.

// ---- One picture after the other, in the Image of their object: <sprite>dog/run_1</sprite> <sprite>dog/run_2</sprite> ----

class SpriteCycle : public Component {
protected:
    Setting<List<std::string>> Sprites{"sprite"};
    virtual Task<> Rest() = 0;

private:
    void OnEnable() override { cycle_ = Run(Cycle()); }
    void OnDisable() override { cycle_.Stop(); }
    Task<> Cycle() {
        for (int i = 0; !Sprites->empty(); i = (i + 1) % Sprites->Count()) {
            Get<Image>()->SetSprite(Sprites.Get()[i]);
            co_await Rest();
        }
    }

    Running cycle_;
};

class SpriteAnimation : public SpriteCycle {
public:
    // Rocks the object, to and fro once in each round of pictures.
    Task<> moveAnimation() {
        const float seconds = Speed * float(Sprites->Count() / 2);
        for (float angle = 0;; angle = 15 - angle) {
            RotateTo(Object(), angle, seconds);
            co_await Seconds(seconds);
        }
    }

private:
    Task<> Rest() override { co_await Seconds(Speed); }

    Setting<float> Speed{"Speed"};  // seconds for each picture
};
COMPONENT(SpriteAnimation, moveAnimation);

class SequenceAnimation : public SpriteCycle {
    Task<> Rest() override {
        co_await Seconds(WaitPerSprite);
        co_await NextFrame();
    }

    Setting<float> WaitPerSprite{"WaitPerSprite", 0.05f};
};
COMPONENT(SequenceAnimation);

// ---- Turning ----

class RotateUIImage : public Component {
    void OnFrame() override {
        Object().SetAngles({0, 0, std::fmod(Object().Angles().z + rotationSpeed * Clock::Delta(), 360.0f)});
    }

    Setting<float> rotationSpeed{"rotationSpeed", 100};  // degrees a second
};
COMPONENT(RotateUIImage);

// Like a coin on its edge
class Rotate : public Component {
    void OnStart() override { angle_ = Object().WorldAngles(); }
    void OnFrame() override {
        angle_.y = std::fmod(angle_.y + 100 * Clock::Delta(), 360.0f);
        Object().SetWorldAngles(angle_);
    }

    Vector3 angle_;
};
COMPONENT(Rotate);

// The coin of a loading view goes round in two seconds.
class LoadingHandles : public Component {
    void OnStart() override { RotateBy(CoinIcon, 360, 2).Loops(); }

    Ref<SceneObject> CoinIcon = InScene("CoinIcon");
};
COMPONENT(LoadingHandles);

// ---- Floating ----

// Sways from side to side, and its picture fades in.
class IdleAnimation : public Component {
    void OnStart() override {
        startTime_ = Clock::Now();
        initialX_ = Object().Position().x;
    }
    void OnFrame() override {
        const float time = float(Clock::Now() - startTime_);
        const Vector3 at = Object().Position();
        Object().SetPosition({initialX_ + amplitude * std::sin(time * speed), at.y, at.z});
        if (const Ref<Image> picture = Get<Image>()) picture->SetAlpha(time < fadeDuration ? time / fadeDuration : 1);
    }

    Setting<float> speed{"speed", 2}, amplitude{"amplitude", 1}, fadeDuration{"fadeDuration", 2};
    double startTime_ = 0;
    float initialX_ = 0;
};
COMPONENT(IdleAnimation);

// Rises and sinks.
class HoverFloat : public Component {
    void OnStart() override {
        Stop(&Object());
        MoveTo(Object(), {Keep, Object().Position().y + hoverDistance}, hoverDistance / hoverSpeed, Ease::InOutSine)
            .BackAndForth();
    }

    Setting<float> hoverDistance{"hoverDistance", 10}, hoverSpeed{"hoverSpeed", 20};
};
COMPONENT(HoverFloat);

// Bobs and wobbles, in step with all others of its kind.
class FloatingUI : public Component {
    void OnStart() override {
        startPos_ = Object().Position();
        startRot_ = Object().Angles();
    }
    void OnFrame() override {
        const auto wave = [](float height, float pace) { return height * float(std::sin(Clock::Now() * pace)); };
        Object().SetPosition(startPos_ + Vector3{0, wave(amplitude, frequency), 0});
        Object().SetAngles(startRot_ + Vector3{0, 0, wave(wobbleAmplitude, wobbleFrequency)});
    }

    Setting<float> amplitude{"amplitude", 10}, frequency{"frequency", 1};
    Setting<float> wobbleAmplitude{"wobbleAmplitude", 15}, wobbleFrequency{"wobbleFrequency", 2};
    Vector3 startPos_, startRot_;
};
COMPONENT(FloatingUI);

// ---- Arriving ----

// Whenever it is switched on, it waits and then springs up from nothing.
class PopIn : public Component {
    void OnEnable() override {
        Stop(&Object());
        Object().SetScale(0);
        ScaleTo(Object(), 1, 0.32, Ease::OutBack).After(delay).RealTime();
    }

    Setting<float> delay{"delay"};
};
COMPONENT(PopIn);
