#pragma once

#include "game/events/jigsaw/album/JigsawAlbumTimelineData.h"
#include "game/widgets/BasePagedView.h"

class JigsawAlbumTimelineController;
class JigsawMonthlyAlbumView;

// One page of the album: three months, or the coming one and two.
class JigsawAlbumPageView : public Component {
public:
    void Init(const JigsawAlbumPageData& page);

private:
    Refs<JigsawMonthlyAlbumView> monthlyAlbums = InScene("Month");
    Ref<SceneObject> upcomingMonth = InScene("Upcoming");
};

// The album's pages, the older ones to the left. It ends at both sides.
class JigsawAlbumPagedView : public BasePagedView<JigsawAlbumPageData, JigsawAlbumPageView> {
public:
    Ref<Button> CloseButton = InScene("CloseButton");

    void ShowPages(int dataIndex);  // as the album has them now
    void Next() override;
    void Prev() override;

private:
    void SetupPackView(int viewIndex, int dataIndex) override { ViewAt(viewIndex)->Init(DataToShow[dataIndex - 1]); }
    void OnPageSwitchComplete() override;
    JigsawAlbumTimelineController& TimelineController() const;
    bool HasOlder() const;
    void LoadData();
};
