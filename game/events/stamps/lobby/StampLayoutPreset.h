#pragma once

#include <functional>
#include <optional>

#include "engine/data/List.h"
#include "engine/motion/Ease.h"
#include "engine/scene/Component.h"
#include "game/screens/Animating.h"

class Stamp;
class Text;
struct StampPacksPagedData;
struct StorePack;

// The places for stamps on a page of the album. A stamp that is tapped comes forward; a missing one leads to the store's
// envelopes.
class StampLayoutPreset : public Component {
public:
    void SetStamps(const StampPacksPagedData& pack, std::function<void()> onStampTap);
    static List<StorePack> GetStorePacksWithEnvelopes();

private:
    struct Tapped {
        Ref<SceneObject> Slot;
        Vector2 Target;
        bool IsGold = false, IsCollected = false;
        std::string StampId;
    };

    void OnDisable() override;
    void OnStampClicked(const Tapped& stamp);
    Task<> Preview(Tapped stamp);
    Task<> ShowPreview(Tapped stamp);
    void HideCaption();
    void PutBack();

    // Each stands in a slot of its own, whose Canvas lifts it above the shade of the preview.
    Refs<Stamp> smallStamps = InScene("SmallStamp"), bigStamps = InScene("BigStamp");
    Ref<SceneObject> stampPreviewObject = InScene("Preview");
    Ref<Text> stampPreviewSilverText = InScene("SilverCaption"), stampPreviewGoldText = InScene("GoldCaption");
    Setting<float> duration{"duration", 0.3f}, targetScale{"targetScale", 1.3f};
    Setting<Ease> ease{"ease", Ease::OutCubic};
    Setting<Vector2> targetPositionBigStamp{"targetPositionBigStamp", {0, 200}};
    Setting<Vector2> targetPositionSmallStamp{"targetPositionSmallStamp", {0, 100}};

    Ref<SceneObject> previewed_;  // from its tap until it is back
    Vector3 originalPos, initialScale;
    std::optional<Animating> isPreviewing_;  // until it goes back
};
