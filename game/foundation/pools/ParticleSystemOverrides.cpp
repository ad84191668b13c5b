/*
 * Writes the settings of a template's override entries into an effect that came out of a pool.
 * Names are looked up among the members of Particles, and each member reads its own value. The
 * changes last until ResettableHierarchy copies the original settings back.
 */
#include "game/foundation/pools/ParticleSystemOverrides.h"

#include <algorithm>

#include "engine/data/Problem.h"
#include "engine/motion/Particles.h"
#include "engine/ui/Canvas.h"

static bool Change(Particles& particles, std::string_view name, const Json& value) {
    JsonReader reader;
    reader.FromTemplate = true;
    if (name == "scale") {
        // Read into a copy, so the object keeps its scale when the value can't be read.
        Vector3 scale = particles.Object().Scale();
        if (!TypeOf<Vector3>().Read(&scale, value, reader)) return false;
        particles.Object().SetScale(scale);
        return true;
    }
    const std::vector<ComponentMember>& members = particles.Type().members;
    const auto member = std::ranges::find_if(members, [&](const ComponentMember& one) { return one.value && name == one.name; });
    return member != members.end() && member->value->Read(member->In(particles), value, reader);
}

// What never burst doesn't begin to, and what waits for its call isn't started.
static bool ChangesNothing(const Particles& particles, const JsonMember& change) {
    // This holds for each setting whose name begins with "burst": where `burst` is still an empty
    // Range, they are skipped without a report.
    return (change.Name.starts_with("burst") && particles.burst.Get() == Range()) ||
           (change.Name == "plays" && change.Value.AsText() == "yes");
}

void Apply(const ParticleSystemOverrides& overrides, const SceneObject& effect) {
    for (const Json& entry : overrides) {
        const std::string of = entry["of"].AsText();
        const Ref<SceneObject> object = of.empty() ? Ref(const_cast<SceneObject&>(effect)) : effect.Find(of);
        const Ref<Particles> particles = object ? object->Get<Particles>() : nullptr;
        if (!particles) continue;
        // A setting that fails is reported, and the remaining ones are still applied.
        for (const JsonMember& change : entry.Members())
            if (change.Name != "of" && !ChangesNothing(*particles, change) && !Change(*particles, change.Name, change.Value))
                ReportProblem("An override of \"" + effect.Name() + "\"", change.Name + " is no setting of Particles, or not so");
    }
}

void SetEffectLayer(SceneObject& effect, const std::string& layer, int order) {
    const bool isOwn = !layer.empty() && layer.find("unknown") == std::string::npos;
    Ref<Canvas> canvas = effect.Get<Canvas>();
    if (!canvas) {
        if (!isOwn) return;
        canvas = effect.Add<Canvas>();
    }
    // A Canvas added for an earlier use stays on the pooled object, so its lift is switched off
    // when this use names no layer.
    canvas->SetLifts(isOwn);
    if (!isOwn) return;
    canvas->SetLayer(layer);
    canvas->SetOrder(order);
}
