#include "engine/ui/TextFit.h"

#include <fmt/format.h>

#include <set>
#include <string>

#include "engine/content/Strings.h"
#include "engine/data/Problem.h"
#include "engine/ui/Sight.h"
#include "engine/ui/Text.h"
#include "engine/ui/TextField.h"
#include "engine/ui/Ui.h"

namespace {

constexpr double SecondsBetweenLooks = 0.2;
constexpr float Leeway = 4;  // letters don't reach to the edges of their room

bool isWatching = false;
double sinceLook = 0;
std::set<std::string> suspects, reported;

std::string PlaceOf(const SceneObject& object, int levels = 4) {
    const Ref<SceneObject> parent = object.Parent();
    if (!parent || levels == 0) return "";
    if (object.Name().empty()) return PlaceOf(*parent, levels);
    return PlaceOf(*parent, levels - 1) + "/" + object.Name();
}

// Empty when it fits. A box without a width or a height sets no bound there, and a single line may be higher than its box.
std::string FaultOf(Text& text) {
    const SceneObject& object = text.Object();
    if (text.IsEmpty() || object.Parent()->Get<TextField>()) return "";
    const Vector2 needed = text.TextSize(), room = object.Area().Size();
    const bool isTooWide = room.x > 0 && needed.x > room.x + Leeway;
    const bool isTooHigh = room.y > 0 && needed.y > room.y + Leeway && text.LineCount() > 1;
    if (!isTooWide && !isTooHigh) return "";
    return fmt::format("{} \"{}\" needs {:.0f} x {:.0f}, {} has {:.0f} x {:.0f}", Strings::Language(), text.Content(), needed.x,
                       needed.y, PlaceOf(object), room.x, room.y);
}

}

void TextFit::Watch() { isWatching = true; }

void TextFit::Pass(double seconds) {
    if (!isWatching || (sinceLook += seconds) < SecondsBetweenLooks) return;
    sinceLook = 0;
    Ui::Arrange();
    std::set<std::string> faults;
    Sight::Look().FromBack([&](const Sight::Thing& thing) {
        if (auto* text = dynamic_cast<Text*>(thing.graphic))
            if (std::string fault = FaultOf(*text); !fault.empty()) faults.insert(std::move(fault));
    });
    // A box may still be growing: only what is the same at two looks counts.
    for (const std::string& fault : faults)
        if (suspects.contains(fault) && reported.insert(fault).second) ReportProblem(Tag, fault);
    suspects = std::move(faults);
}
