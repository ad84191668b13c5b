#include "engine/draw/Screen.h"
#include "engine/scene/Component.h"
#include "game/foundation/DeviceTypeChecker.h"

// What fits parts of a screen to the device. Only templates use these.

// Gives its object, a long scroll view that stretches from left to right, the scale and room that suit the screen's shape.
class ScrollViewScaler : public Component {
    struct Fit {
        float scale, left, right, height;
    };

    static Fit FitFor(Vector2 pixels) {
        const float shape = pixels.x / pixels.y;
        if (shape >= 1.28f && shape <= 1.5f) {
            if (pixels == Vector2(2420, 1668)) return {0.72f, 42, 0, 1850};
            if (pixels.x >= 2732 && pixels.y >= 2048) return {0.68f, 32, 0, 1850};
            if (pixels.x >= 2360 && pixels.y >= 1640) return {0.72f, 40, 8, 1750};
            return {0.72f, 10, 8, 1750};
        }
        if (shape > 1.5f && shape <= 1.65f) return {0.72f, 90, 90, 1850};
        if (shape > 1.65f && shape <= 1.85f) return {0.8f, 90, 90, 1950};
        if (shape > 1.85f && shape < 1.95f) return {0.9f, 0, 0, 1950};
        return {1, 120, 0, 2000};
    }

    void OnFrame() override {
        if (std::exchange(lastSize_, Screen::Size()) == Screen::Size()) return;
        const Fit fit = FitFor(lastSize_);
        SceneObject& view = Object();
        view.SetScale(fit.scale);
        view.SetSize({view.Size().x, fit.height});
        view.SetSizeDelta({-fit.left - fit.right, view.SizeDelta().y});
        view.SetPosition({Lerp(fit.left, -fit.right, view.Pivot().x), view.Position().y, view.Position().z});
    }

    Vector2 lastSize_{-1, -1};
};
COMPONENT(ScrollViewScaler);

// Makes a popup as high as what it holds: its content, and the room `Around` that.
class PanelFitter : public Component {
    Ref<SceneObject> Panel = InScene("Panel"), Content = InScene("Content");
    Setting<float> Around{"Around"}, Least{"Least"};  // without content it counts as that high

    void OnLateFrame() override {
        const Vector2 now = Panel->Size();
        const float height = std::max(Content->Size().y, float(Least)) + Around;
        if (now.y != height) Panel->SetSize({now.x, height});
    }
};
COMPONENT(PanelFitter);

// Spreads the active children of its object from its left edge to its right one. All count as wide as the first.
class CornerAlignment : public Component {
    void OnFrame() override {
        const auto circles = Object().Children();
        const auto count = std::ranges::count_if(circles, &SceneObject::IsActive);
        if (count == 0) return;
        const float room = Object().Size().x - circles[0]->Size().x, step = count > 1 ? room / float(count - 1) : 0;
        float x = -room / 2;
        for (SceneObject* circle : circles)
            if (circle->IsActive()) circle->SetPosition({std::exchange(x, x + step), 0, 0});
    }
};
COMPONENT(CornerAlignment);

// On a tablet its object goes a fifth by the screen's height and the rest by its width, and so fills more of it.
class CanvasScalerMatchSetter : public Component {
    static constexpr float Match = 0.2f;

    void OnStart() override {
        if (DeviceTypeChecker::GetDeviceType() != DeviceType::Tablet) return;
        const Rect seen = Screen::GetView().area, design = View().area;
        Object().SetScale(std::pow(seen.width / design.width, 1 - Match) * std::pow(seen.height / design.height, Match));
    }
};
COMPONENT(CanvasScalerMatchSetter);
