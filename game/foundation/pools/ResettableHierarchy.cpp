/*
 * Remembers the state of an object and everything below it once, and puts it back on each
 * ResetNow. ObjectPoolManager captures right after cloning and resets both when an object returns
 * and when it is taken out. Objects and components added after the capture aren't in the lists, so
 * a reset doesn't remove them.
 */
#include "game/foundation/pools/ResettableHierarchy.h"

#include "engine/motion/Animator.h"
#include "engine/motion/Body.h"
#include "engine/motion/Particles.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "game/foundation/pools/PoolReport.h"

COMPONENT(ResettableHierarchy);

// Visits a parent before its children, so a reset also restores from the top down.
template <class Visit>
static void ForAll(SceneObject& object, Visit visit) {
    visit(object);
    for (SceneObject* child : object.Children()) ForAll(*child, visit);
}

void ResettableHierarchy::CaptureSnapshot(const SceneObject* original) try {
    if (isSnapshotCaptured) return;
    transforms.clear();
    ForAll(Object(), [this](SceneObject& object) {
        transforms.push_back({object, object.Parent(), object.Position(), object.Angles(), object.Scale(), object.IsActive()});
    });
    images.clear();
    for (const Ref<Image>& image : Object().GetAllBelow<Image>()) images.push_back({image, image->Color(), image->IsEnabled()});
    canvases.clear();
    for (const Ref<Canvas>& canvas : Object().GetAllBelow<Canvas>())
        canvases.push_back({canvas, canvas->Layer(), canvas->Order(), canvas->IsEnabled()});
    particles.clear();
    // Without an original, as when ResetNow has to capture by itself, the list stays empty and
    // particle settings aren't restored.
    if (original) {
        const std::vector<Ref<Particles>> own = Object().GetAllBelow<Particles>(), originals = original->GetAllBelow<Particles>();
        // Paired by index, which relies on the clone listing its Particles in the same order as
        // its template. If the template has fewer, at() throws and the snapshot doesn't count as
        // captured.
        for (size_t i = 0; i < own.size(); ++i) particles.push_back({own[i], originals.at(i)});
    }
    rigidbodies = Object().GetAllBelow<Body>();
    animators = Object().GetAllBelow<Animator>();
    isSnapshotCaptured = true;
} catch (...) {
    ReportPoolFailure("CaptureSnapshot");
}

void ResettableHierarchy::ResetNow() try {
    CaptureSnapshot();
    // Comes first, so that nothing still running writes over the restored values.
    StopAllBelow(Object());
    for (const Snapshot& was : transforms) {
        if (!was.object) continue;
        // For the pooled object itself the captured parent is the pool's holder, so this also
        // takes it away from its last user.
        if (was.parent && was.object->Parent() != was.parent) was.object->SetParent(was.parent, false);
        was.object->SetPosition(was.position);
        was.object->SetAngles(was.angles);
        was.object->SetScale(was.scale);
        was.object->SetActive(was.active);
    }
    for (const ImageSnapshot& was : images) {
        if (!was.image) continue;
        was.image->SetColor(was.color);
        was.image->SetEnabled(was.enabled);
    }
    for (const CanvasSnapshot& was : canvases) {
        if (!was.canvas) continue;
        was.canvas->SetLayer(was.layer);
        was.canvas->SetOrder(was.order);
        was.canvas->SetEnabled(was.enabled);
    }
    for (const ParticlesSnapshot& was : particles)
        if (was.particles && was.original)
            for (const ComponentMember& member : was.particles->Type().members)
                if (member.copy) member.copy(member.In(*was.particles), member.In(*was.original));
    for (const Ref<Body>& body : rigidbodies)
        if (body) body->Rest();
    for (const Ref<Animator>& animator : animators) {
        if (!animator) continue;
        // Animators are switched on whatever their state was at the capture, unlike images and
        // canvases.
        animator->SetEnabled(true);
        animator->Reset();
    }
} catch (...) {
    ReportPoolFailure("ResetNow");
}
