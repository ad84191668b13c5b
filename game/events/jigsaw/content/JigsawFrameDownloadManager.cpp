#include "game/events/jigsaw/content/JigsawFrameDownloadManager.h"

#include <span>

#include "game/analytics/AnalyticsSDK.h"
#include "game/content/AddressablesRequestManager.h"
#include "game/content/Rounds.h"
#include "game/events/jigsaw/JigsawThemeDetails.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/social/UserProfileInfo.h"

static constexpr size_t NewestThemes = 2;

static std::set<std::string> FramesOf(std::span<const Shared<JigsawThemeDetails>> themes) {
    std::set<std::string> ids;
    for (const auto& theme : themes) {
        if (!theme || !theme->FrameRewards) continue;
        for (const auto& reward : {theme->FrameRewards->Silver, theme->FrameRewards->Gold})
            if (reward && !reward->Identifier.empty()) ids.insert(reward->Identifier);
    }
    return ids;
}

std::set<std::string> JigsawFrameDownloadManager::AllJigsawFrameIds() {
    return FramesOf(ExperimentHelper::GetJigsawThemeDetailsVariableValue());
}

void JigsawFrameDownloadManager::StartDownloadAllFrames() try {
    using enum AddressablesRequestPriority;
    const auto themes = ExperimentHelper::GetJigsawThemeDetailsVariableValue();
    const std::set<std::string> all = FramesOf(themes);
    std::set<std::string> requested;
    const auto request = [&](const std::string& id, AddressablesRequestPriority priority) {
        if (!all.contains(id) || !requested.insert(Rounds::SourceOf(id)).second) return;
        AddressablesRequestManager::Instance->LoadAssetAsync<TemplateAsset>(
            Rounds::SourceOf(id), {.Priority = priority, .LoadIntoMemory = priority != Low, .PinOnLoad = priority == Critical});
    };

    const auto profile = ServerDataConfig::GetCurrentUserProfileInfo();
    request(profile->FrameID, Critical);
    for (const PremiumCollectionData& owned : profile->PremiumFramesCollected) request(owned.ID, High);
    for (const std::string& id : FramesOf(std::span(themes).last(std::min(NewestThemes, themes.size())))) request(id, High);
    for (const std::string& id : all) request(id, Low);
} catch (...) {
    AnalyticsSDK::LogException("JigsawFrameDownloadManager.StartDownloadAllFrames");
}
