#pragma once

#include "engine/scene/Component.h"

class Image;
class Payment;
class PuzzleTokenHUD;
class Text;

// Announces the week with a gift of tokens, and afterwards shows the piece that they buy.
class JigsawEventEntryPopup : public Component {
public:
    // Ends when the gift has flown to the counter. Tells whether the player knows the rules from an earlier week.
    Task<bool> OpenJigsawEntryPopup(Ref<PuzzleTokenHUD> PuzzleHUD);
    Task<> ShowPuzzleHighlight(Ref<SceneObject> piece);  // until the next touch

    bool IsOnFTUIFlow = false;  // between these two

private:
    void OnDisable() override;
    static Payment PayGift();
    Task<> PuzzleToHUDBezierAnimation(int tokens, Ref<PuzzleTokenHUD> PuzzleHUD);

    Ref<SceneObject> PopupObject = InScene("EntryPopup"), PuzzlePieceHighlight = InScene("Highlight");
    Ref<Text> TitleText = InScene("EntryTitle"), RewardAmount = InScene("Gift/Amount");
    Ref<Image> DooberImageStatic = InScene("Gift/Token"), PuzzleToHUDObject = InScene("Flying");
};
