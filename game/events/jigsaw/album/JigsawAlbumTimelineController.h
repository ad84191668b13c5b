#pragma once

#include <functional>
#include <string>

#include "engine/scene/Component.h"
#include "game/events/jigsaw/album/JigsawAlbumTimelineData.h"

class Button;
class JigsawAlbumPagedView;
class ToastAppear;

// The album: the months of the jigsaw with their weeks and frames, page by page back to the player's first.
class JigsawAlbumTimelineController : public Component {
public:
    using Action = std::function<void()>;

    void Open(Action onClose);          // without pages yet; without an action it has no close button
    void ShowLoading(Action onCancel);  // likewise without a button
    void HideLoading();
    bool TryOrganizeData(const std::string& source);  // false when there is nothing to show
    void ShowTimeline();

    JigsawAlbumTimelineData TimelineData;
    void AppendData(Action onAdded);  // an older page, which may have to be downloaded

    // ---- The weeks ----

    std::function<void(std::string bundleName)> OnWeekDetailsViewClicked;
    void ShowToast(const std::string& message);

    // Before the pages are made: all is dimmed but the running week, until the player has tapped that.
    void HighlightCurrentWeek();
    std::string HighlightedWeek;
    bool IsWaitingForTapOnWeek() const;

private:
    void OnDisable() override { HighlightedWeek.clear(); }
    Task<> AppendDataRoutine(Action onAdded);
    void ShowOlderPages(const Action& onAdded);

    Ref<SceneObject> loadingOverlay = InScene("Loading"), timeline = InScene("Timeline"), ftueOverlay = InScene("Dimming");
    Ref<Button> CancelLoadingButton = InScene("CancelBtn");
    Ref<JigsawAlbumPagedView> AlbumPagedView = InScene("Timeline");
    Ref<ToastAppear> toastText = InScene("WeekToast");
    Running appendDataRoutine;
};
