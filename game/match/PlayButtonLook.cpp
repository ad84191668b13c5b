#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/match/LevelDifficultyIndicator.h"

// The buttons that lead into a level wear the colour of its kind.
class PlayButtonLook : public Component {
    Ref<Image> Face = InScene("Face");
    Ref<Text> Label = InScene("Label");

    void OnCreate() override {
        if (LevelDifficultyIndicator::Instance)
            LevelDifficultyIndicator::Instance->ShownChanged.Add(this, &PlayButtonLook::Update);
    }
    void OnEnable() override { Update(); }

    static const char* LookOf(LevelDifficulty kind) {
        switch (kind) {
            case LevelDifficulty::HARD: return "warn";
            case LevelDifficulty::SUPER_HARD: return "magic";
            case LevelDifficulty::BONUS: return "gold";
            default: return "go";
        }
    }

    void Update() {
        if (!LevelDifficultyIndicator::Instance) return;
        const std::string look = LookOf(LevelDifficultyIndicator::Instance->Shown);
        Face->SetSprite("kit/button_" + look);
        Label->SetStyle("button " + look);
    }
};
COMPONENT(PlayButtonLook);
