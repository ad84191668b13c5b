#pragma once

#include <optional>
#include <string>

#include "engine/scene/Component.h"
#include "game/playerdata/remoteconfig/AssetBundleData.h"

class Choice;
class Image;
class ProgressBar;
class Text;

// One area in the gallery (Areas/GalleryItem): locked, in progress, finished, or on its way to the device.
class ZovoraziArea : public Component {
public:
    FirebaseData::BundleDetails Data;

    void UpdateData();
    void OnViewButton();
    void OnClickLockedButton();

    void SetProcess(const std::string& text);
    void StartDownload();  // it stands out, and shows how far the download has come
    void OnDownloadFailed();

private:
    void Show(const char* state, const std::string& icon);
    void ShowPercent(float percent);
    void EndDownload();

    Ref<Choice> Background = InScene("Background"), Footer = InScene("Footer");
    Ref<Image> AreaIcon = InScene("AreaIcon");
    Ref<Text> HeaderText = InScene("HeaderText"), ProcessText = InScene("ProcessText"), TaskText = InScene("Tasks/Label");
    Ref<ProgressBar> TaskBar = InScene("Tasks");

    struct Sorting {
        std::string layer;
        int order;
    };
    std::optional<Sorting> SortingIndex;  // of the dimming, while it lies over the gallery
};
