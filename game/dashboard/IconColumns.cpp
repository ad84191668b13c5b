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

void IconColumns::OnLateFrame() {
    int taken = 0;
    for (SceneObject* icon : Object().Children()) {
        if (!icon->IsActive() || std::ranges::none_of(icon->Children(), &SceneObject::IsActive)) continue;
        const Vector3 place(Step->x * (taken / Rows), Step->y * (taken % Rows), 0);
        if (icon->Position() != place) icon->SetPosition(place);
        ++taken;
    }
}
