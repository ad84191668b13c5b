#include "game/events/jigsaw/JigsawFrameDownloadManager.h"

#include "game/events/jigsaw/JigsawThemeDetails.h"
#include "game/experiments/ExperimentHelper.h"

std::set<std::string> JigsawFrameDownloadManager::AllJigsawFrameIds() {
    std::set<std::string> ids;
    for (const auto& theme : ExperimentHelper::GetJigsawThemeDetailsVariableValue()) {
        if (!theme || !theme->FrameRewards) continue;
        for (const auto& reward : {theme->FrameRewards->Silver, theme->FrameRewards->Gold})
            if (reward && !reward->Identifier.empty()) ids.insert(reward->Identifier);
    }
    return ids;
}
