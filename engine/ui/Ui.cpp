#include "engine/ui/Ui.h"

#include <string>
#include <vector>

#include "engine/SlowFrames.h"
#include "engine/draw/DrawList.h"
#include "engine/draw/Screen.h"
#include "engine/draw/Sprites.h"
#include "engine/input/Input.h"
#include "engine/scene/Stage.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Image.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Sight.h"
#include "engine/ui/Taps.h"
#include "engine/ui/Text.h"
#include "engine/ui/TextField.h"

namespace {

// Anchors reach the edges of what is seen, however wide the screen is.
void FillScreen(const View& view) {
    for (SceneObject* root : {&Stage::Scene(), &Stage::Kept()}) {
        root->SetSize(view.area.Size());
        root->SetPosition(view.area.Center());
    }
}

void DrawThing(DrawList& list, const Sight::Thing& thing) {
    Graphic& graphic = *thing.graphic;
    const Graphic::Shine shine = graphic.CurrentShine();
    const size_t mark = list.Mark();
    Stage::Guard(graphic, "Draw", [&] { graphic.Draw(list, thing.alpha); });
    if (shine.location > -1 && shine.location < 2)
        list.Shine(mark, thing.object->World().Flat().Around(thing.object->Area()), shine.location, shine.width, shine.degrees,
                   shine.color);
}

// A text as it is read, without what changes its look.
std::string Words(std::string text) {
    for (size_t open; (open = text.find('<')) != text.npos && text.find('>', open) != text.npos;)
        text.erase(open, text.find('>', open) + 1 - open);
    return text;
}

// Whether the object or one above it has this name; "A/B" is B below A.
SceneObject* Named(SceneObject* object, std::string_view path) {
    const size_t slash = path.rfind('/');
    const std::string_view last = slash == path.npos ? path : path.substr(slash + 1);
    for (; object; object = object->Parent().Get())
        if (object->Name() == last && (slash == path.npos || Named(object->Parent().Get(), path.substr(0, slash)))) return object;
    return nullptr;
}

}

void Ui::Tap(void (*other)(const InputEvent&)) {
    while (const std::optional<InputEvent> event = Input::Next()) {
        if (Taps::Hear(*event)) return;
        if (event->kind >= InputEvent::Kind::Back && !TextField::Hear(*event)) other(*event);
    }
}

void Ui::Prepare(const SceneObject& root) {
    if (!Screen::HasWindow() && !SlowFrames::AreWatched()) return;
    if (const Ref<Image> image = root.Get<Image>(); image && !image->IsEmpty())
        Sprites::Find(image->Sprite()).Prepare(Screen::GetView(), root.Size(), image->IsTiled());
    for (const SceneObject* child : root.Children())
        if (child->IsActive()) Prepare(*child);
}

void Ui::Arrange() {
    FillScreen(Screen::GetView());
    Layout::ArrangeAll();
}

void Ui::Draw(DrawList& list) {
    FillScreen(list.GetView());
    Layout::ArrangeAll();
    const Sight& sight = Sight::Look();
    int mask = -1;
    sight.FromBack([&](const Sight::Thing& thing) {
        if (!thing.graphic) return;
        if (thing.mask != mask) sight.SetMask(list, mask, thing.mask);
        DrawThing(list, thing);
    });
    sight.SetMask(list, mask, -1);
}

bool Ui::IsVisible(const SceneObject& object) {
    const Rect screen = Screen::GetView().area;
    return Sight::Look().FromFront([&](const Sight::Thing& thing) {
        const Rect place = thing.object->World().Flat().Around(thing.object->Area());
        return thing.object->IsBelow(object) && !place.Common(screen).IsEmpty();
    });
}

Ref<SceneObject> Ui::Find(std::string_view nameOrText) {
    Arrange();
    const Rect screen = Screen::GetView().area;
    std::vector<SceneObject*> found;
    Sight::Look().FromFront([&](const Sight::Thing& thing) {
        SceneObject* one = Named(thing.object, nameOrText);
        if (!one) {
            auto* text = dynamic_cast<::Text*>(thing.graphic);
            if (text && Words(text->Content()) == nameOrText) one = thing.object;
        }
        if (one && screen.Contains(one->ToWorld(one->Area().Center())) && (found.empty() || found.back() != one))
            found.push_back(one);
        return false;
    });
    for (SceneObject* one : found)
        if (Taps::WouldReach(*one, one->ToWorld(one->Area().Center()))) return one;
    return found.empty() ? nullptr : found.front();
}
