#include <algorithm>

#include "engine/scene/Component.h"

// The icons at one edge of the home screen, its children: down the outer column first, then the next one. What shows nothing,
// such as a place whose icon and teaser are both hidden, leaves no gap.
class IconColumns : public Component {
public:
    Setting<Vector2> Step{"Step"};  // to the next column, and to the next row
    Setting<int> Rows{"Rows", 4};

private:
    void OnLateFrame() override;
};
COMPONENT(IconColumns);

// Moves into the place of what isn't there yet.
class ClosesGap : public Component {
    Ref<SceneObject> Of = InScene("Of");
    Setting<Vector2> By{"By"};

    void OnLateFrame() override {
        const Vector3 place = Of->IsActive() ? Vector3() : Vector3(By->x, By->y, 0);
        if (Object().Position() != place) Object().SetPosition(place);
    }
};
COMPONENT(ClosesGap);

void IconColumns::OnLateFrame() {
    int taken = 0;
    for (SceneObject* icon : Object().Children()) {
        if (!icon->IsActive() || std::ranges::none_of(icon->Children(), &SceneObject::IsActive)) continue;
        const Vector3 place(Step->x * (taken / Rows), Step->y * (taken % Rows), 0);
        if (icon->Position() != place) icon->SetPosition(place);
        ++taken;
    }
}
