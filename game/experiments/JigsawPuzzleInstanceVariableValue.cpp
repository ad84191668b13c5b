#include "game/experiments/JigsawPuzzleInstanceVariableValue.h"

void JigsawPuzzleInstanceVariableValue::PopulateThemeDetailsPuzzles() {
    for (const auto& theme : ThemeDetails) {
        if (!theme) continue;
        List<Shared<JigsawPuzzleInstance>> puzzles;
        for (const auto& named : theme->Puzzles) {
            if (!named || named->BundleIdentifier.empty()) continue;
            const auto instance =
                Instances.Find([&](const auto& one) { return one && one->BundleIdentifier == named->BundleIdentifier; });
            if (instance) puzzles.Add(instance);
        }
        theme->Puzzles = std::move(puzzles);
    }
}
