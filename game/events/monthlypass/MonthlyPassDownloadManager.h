#pragma once

#include "game/content/BaseDownloadManager.h"
#include "game/events/monthlypass/MonthlyPassTheme.h"
#include "game/events/monthlypass/MonthlyPassThemeSO.h"

// Brings the themes of the monthly pass, and puts on the device those that the player will need soon. Nothing here fails: what
// goes wrong is reported, and gives no theme. Without a connection only what is on the device is asked for.
class MonthlyPassDownloadManager : public BaseDownloadManager<MonthlyPassThemeSO, MonthlyPassDownloadManager> {
public:
    using Theme = Shared<MonthlyPassThemeSO>;

    std::string ManagerName() const override { return "MonthlyPassDownloadManager"; }
    std::string GetAssetIdentifier() override;  // this month's theme, for a player who has joined
    bool ShouldSkipAsset(const std::string& identifier) override;
    Task<Theme> DownloadAndLoadAssetAsync(std::string identifier, Progress onProgress, bool loadIntoMemory) override;

    Task<Theme> DownloadAndLoadThemeAsync(MonthlyPassTheme theme, Progress onProgress, bool loadIntoMemory);
    Theme GetCachedTheme(MonthlyPassTheme theme);

    static Task<> DownloadCurrentThemePackWithProgress(Progress onProgress);  // and makes it the current one
    static Task<> DownloadCurrentThemePackAsync() { return DownloadCurrentThemePackWithProgress(nullptr); }
    Task<bool> DownloadWithProgress(Progress onProgress) override;

    // This month's theme some levels before the pass opens; next month's in the second half of this one.
    void CacheNextThemePackAsync();

private:
    void OnCreate() override;
    Task<> CacheThemeByLevelAsync();
    Task<> CacheThemeByEventAsync();
    Task<> Cache(int month);

    Setting<int> levelThreshold{"levelThreshold", 8}, daysThreshold{"daysThreshold", 15};
    std::map<MonthlyPassTheme, Theme> builtIn_;
};
