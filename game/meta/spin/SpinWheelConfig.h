#pragma once

#include "engine/data/List.h"
#include "engine/scene/Component.h"
#include "game/playerdata/remoteconfig/SpinRewardData.h"

// The spin wheel on the home screen: one free spin, perhaps another for an ad, then bought ones until the next is free.
class SpinWheelConfig : public Component {
public:
    static inline Ref<SpinWheelConfig> Instance;

    static bool IsSpinUnlocked();
    static bool IsSpinIntroductionEnable();  // it opens once by itself

    // ---- The prizes ----
    List<FirebaseData::Slots> SpinSlotData;  // clockwise from the top
    FirebaseData::Slots SelectedSlots;       // of the spin under way
    void SetSpinSlotData();
    FirebaseData::Slots RestoreSlot(int index, const FirebaseData::Slots& prize);  // one that was drawn before the game ended
    bool IsSelectedSlotFound(const FirebaseData::Slots& slot) const;

    // ---- The popup: SpinWheelConfig.Popup.cpp ----
    bool IsSpinOn = false;  // it is open
    bool IsSpinning = false;
    bool IsIdle() const;  // open, and neither turning nor showing its odds
    void OnSpinButtonClick(bool isButtonClick);
    // Only a close by a button unloads the popup. Can be awaited.
    Running OnSpinClosed(bool IsNeedSound, bool isButtonClick);
    void OnCloseButtonClick();
    void OnInfoButtonClick();
    void CloseInfoButtonClick(bool IsNeedSound);

    // ---- The three spins ----
    void OnFreeSpinButtonClick();
    void OnFreeSpinWithAdClick();
    void OnPremiumSpinClick();
    void OnClickRotatePointer();  // a peg has hit it
    void LogSpinButtonClick(std::string spinType);

private:
    void OnCreate() override { Instance = *this; }
    Task<> OpenRewardedSpins();
    Task<> OnRewardedAdNotAvailable();
    void OnSpinClosedComplete();
};
