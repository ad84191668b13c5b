#pragma once

#include <string>
#include <vector>

#include "engine/draw/Color.h"
#include "engine/scene/Component.h"

class Animator;
class Body;
class Canvas;
class Image;
class Particles;

// Remembers how a pooled object looked when it was made, and brings it back to that: places, parents, what is shown, colours of
// pictures, layers, sparks and animations. Texts stay as they are.
class ResettableHierarchy : public Component {
public:
    const std::string& PoolKey() const { return poolKey; }
    void SetPoolKey(std::string key) { poolKey = std::move(key); }

    // Once. `original` is what it was cloned from, if that is known: sparks get their settings back from there.
    void CaptureSnapshot(const SceneObject* original = nullptr);
    void ResetNow();

private:
    void OnCreate() override { CaptureSnapshot(); }

    struct Snapshot {
        Ref<SceneObject> object, parent;
        Vector3 position, angles, scale;
        bool active;
    };
    struct ImageSnapshot {
        Ref<Image> image;
        Color color;
        bool enabled;
    };
    struct CanvasSnapshot {
        Ref<Canvas> canvas;
        std::string layer;
        int order;
        bool enabled;
    };

    struct ParticlesSnapshot {
        Ref<Particles> particles, original;
    };

    std::string poolKey;
    std::vector<Snapshot> transforms;
    std::vector<ImageSnapshot> images;
    std::vector<CanvasSnapshot> canvases;
    std::vector<ParticlesSnapshot> particles;
    std::vector<Ref<Body>> rigidbodies;
    std::vector<Ref<Animator>> animators;
    bool isSnapshotCaptured = false;
};
