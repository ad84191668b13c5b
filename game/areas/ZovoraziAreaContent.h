#pragma once

#include "engine/data/List.h"
#include "engine/scene/Component.h"

class ScreenDetails;
class ScrollView;
class Text;
class ZovoraziArea;

// The gallery of the castle's areas, and the view in which one of them builds itself once more: one that the player has chosen
// there, or the one just finished.
class ZovoraziAreaContent : public Component {
public:
    static inline Ref<ZovoraziAreaContent> Instance;

    // ---- The gallery ----

    void SetAreaScreenData();
    Ref<ZovoraziArea> ItemOf(int areaNumber) const;
    void AbortRequest();  // the gallery gives way to the word that there is no connection

    // ---- The view ----

    void OnViewButton(ZovoraziArea& item);
    void ViewCurrentIndex();   // the player's own area, as it will be
    void OnCurrentAreaView();  // the one just finished; the next area follows
    void OnViewTap();
    void OnViewComplete();  // the last task stands
    void OnContinueButtonClick();
    void CloseView();

private:
    void OnCreate() override;
    Task<> UpdatePosition();

    void ViewArea(ZovoraziArea& item);
    void OnDownloadComplete(bool success, int areaId);
    void OfferRetry();
    void ViewAreaByAreaId(int areaId);
    void OnEnableViewScreen(int areaId);

    Ref<ScrollView> AreaRect = InScene("AreaRect");
    Ref<SceneObject> AreaParent = InScene("AreaParent");
    Ref<ScreenDetails> gallery_ = InScene("AreaScreen"), view_ = InScene("ViewAreaScreen");
    Ref<SceneObject> ViewCloseButton = InScene("ViewCloseButton"), ViewContinueButton = InScene("ViewContinueButton");
    Ref<SceneObject> AreaPopupTapButton = InScene("AreaPopupTapButton"), skipHint_ = InScene("SkipHint");
    Ref<Text> viewTitle_ = InScene("ViewTitle/Title");

    List<Ref<ZovoraziArea>> AreaData;
    Ref<ZovoraziArea> T;  // the one that is viewed
    bool IsCurrentAreaViewing = false;
};
