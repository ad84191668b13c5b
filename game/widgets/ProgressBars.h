#pragma once

#include <string>

#include "engine/data/Fields.h"
#include "engine/data/List.h"
#include "engine/motion/Ease.h"
#include "engine/scene/Component.h"

// Ways to show progress with the Image of their own object. None knows what it measures.

// A ring or a pie: the Image has fill="Clockwise".
class RadialProgressBar : public Component {
public:
    void UpdateFillPercentage(float fillPercentage);
    void StartFillAnimation(float targetFill);  // from empty to full takes a second
};

// Another picture for each stage.
//   <StaticProgressBarUpdater> <stage progress="0.5" progressSprite="jar/half"/> </StaticProgressBarUpdater>
class StaticProgressBarUpdater : public Component {
public:
    struct ProgressSprite {
        float progress = 0;
        std::string progressSprite;
        FIELDS(progress, progressSprite)
    };
    Setting<List<ProgressSprite>> progressSpriteMap{"stage"};

    void UpdateProgress(float progress);  // below the first stage, the picture stays
};

// A heart whose level sinks or rises, once or again and again: the Image has fill="Up".
class HeartProgressLoop01_Eased : public Component {
public:
    Setting<float> startFill{"startFill", 1}, endFill{"endFill", 0.83f}, duration{"duration", 1.5f};
    Setting<bool> loop{"loop"};
    Setting<Ease> ease{"ease", Ease::Through({{0, 0}, {1, 1}})};

    void Play();
    void ResetAnimation() { Play(); }
    void Stop() { playing_ = false; }

private:
    void OnFrame() override;

    float time_ = 0;
    bool playing_ = true;
};
