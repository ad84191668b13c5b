#include "game/foundation/pools/ParticleSystemOverrides.h"

#include "engine/motion/Particles.h"
#include "engine/ui/Canvas.h"

// Each value of an entry with the setting that it replaces
template <class Entry, class Visit>
static void ForAll(Entry& entry, Particles& particles, Visit visit) {
    visit(entry.duration, particles.duration);
    visit(entry.loop, particles.loop);
    visit(entry.prewarm, particles.prewarm);
    visit(entry.follows, particles.follows);
    visit(entry.life, particles.life);
    visit(entry.speed, particles.speed);
    visit(entry.size, particles.size);
    visit(entry.turn, particles.turn);
    visit(entry.most, particles.most);
    visit(entry.pace, particles.pace);
    visit(entry.gravity, particles.gravity);
    visit(entry.atEnd, particles.atEnd);
    visit(entry.plays, particles.plays);

    visit(entry.colorTo, particles.colorTo);
    visit(entry.mixes, particles.mixes);
    visit(entry.colors, particles.colors);

    visit(entry.emits, particles.emits);
    visit(entry.rate, particles.rate);
    visit(entry.burst, particles.burst);
    visit(entry.burstAt, particles.burstAt);
    visit(entry.bursts, particles.bursts);
    visit(entry.burstEvery, particles.burstEvery);

    visit(entry.shape, particles.shape);
    visit(entry.radius, particles.radius);
    visit(entry.spread, particles.spread);
    visit(entry.area, particles.area);

    visit(entry.layer, particles.layer);
    visit(entry.order, particles.order);
}

void ParticleOverrideEntry::ApplyTo(Particles& particles) const {
    ForAll(*this, particles, [](const auto& value, auto& setting) {
        if (value) setting = *value;
    });
    if (color) particles.SetColor(*color);
    if (scale) particles.Object().SetScale(*scale);
}

ParticleOverrideEntry ParticleOverrideEntry::Of(Particles& particles) {
    ParticleOverrideEntry now;
    ForAll(now, particles, [](auto& value, const auto& setting) { value = setting.Get(); });
    now.color = particles.Color();
    return now;
}

void Apply(const ParticleSystemOverrides& overrides, const SceneObject& effect) {
    for (const ParticleOverrideEntry& entry : overrides) {
        const Ref<SceneObject> object = entry.of.empty() ? Ref(const_cast<SceneObject&>(effect)) : effect.Find(entry.of);
        if (!object) continue;
        if (const Ref<Particles> particles = object->Get<Particles>()) entry.ApplyTo(*particles);
    }
}

void SetEffectLayer(SceneObject& effect, const std::string& layer, int order) {
    const bool isOwn = !layer.empty() && layer.find("unknown") == std::string::npos;
    Ref<Canvas> canvas = effect.Get<Canvas>();
    if (!canvas) {
        if (!isOwn) return;
        canvas = effect.Add<Canvas>();
    }
    canvas->SetLifts(isOwn);
    if (!isOwn) return;
    canvas->SetLayer(layer);
    canvas->SetOrder(order);
}
