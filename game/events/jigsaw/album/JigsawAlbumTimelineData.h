#pragma once

#include "engine/data/List.h"
#include "engine/data/Shared.h"

struct PuzzleThemeUIDetails;

struct JigsawAlbumPageData {
    int PageIndex = 0;                                // 1 is the newest
    List<Shared<PuzzleThemeUIDetails>> ThemeDetails;  // the newest first
};

// Deals the downloaded themes onto the album's pages: from the running one back to the first that the player took part in.
class JigsawAlbumTimelineData {
public:
    static constexpr int NormalAlbumCount = 3;
    static constexpr int FirstPageAlbumCount = 2;  // the coming month has its first place
    using Themes = List<Shared<PuzzleThemeUIDetails>>;

    List<JigsawAlbumPageData> PageData;  // the oldest first
    int TotalPackCount() const { return PageData.Count(); }

    bool TryCreatePageData();
    bool AlreadyHaveDataForNextPage() const { return !PageData.empty() && Unpaged().Count() >= NormalAlbumCount; }
    bool AppendNewPages();  // whether any theme was waiting; a page that isn't full waits for more, if more can come
    bool HaveReachedEndOfData() const;

    static Themes GetFilteredThemeDetails();

private:
    Themes Unpaged() const;
};
