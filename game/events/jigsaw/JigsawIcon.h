#pragma once

#include <string>

#include "engine/scene/Component.h"

class HomeIcon;

// The jigsaw's icon on the home screen. Its ring fills with the tokens for the next piece, its jewel counts the pieces that they
// buy, and it turns green when they buy all that are left.
class JigsawIcon : public Component {
public:
    void SetShown(bool isShown, bool isXL);
    void SetTimerText(const std::string& text);
    void UpdateDooberImagesToTheme(const std::string& token, const std::string& picture);

    struct Reach {
        int Affordable = 0;
        float Fraction = 0;
        bool IsGreen = false;
        bool IsDownloaded = false;  // otherwise a "!" stands in for the jewel
    };
    void ShowProgress(Reach reach, bool ShouldAnimate);  // the ring goes round once for each piece more
    void Clear();

    Task<> PuzzlePieceDooberAnim(int count, bool isDoubled);  // the tokens of a won level fly onto it

private:
    void OnCreate() override;
    void OnEnable() override;
    Task<> Fill(Reach reach);
    Task<> FillRingTo(float share);
    void Settle(bool withTransition);

    Ref<HomeIcon> Icon() const;
    Ref<SceneObject> EventIconXlBadge = InScene("XlBadge"), JewelNotifExclaimationIcon = InScene("Exclamation");
    Ref<SceneObject> PuzzlePieceDooberParent = InScene("DooberParent");

    bool isXL_ = false;
    Reach reach_{.IsDownloaded = true};
    int LastAffordableUnfinishedCellsInGrid = -1;  // what the ring showed last; -1: nothing yet
    float LastProgressFraction = 0;
    Running filling_;
};
