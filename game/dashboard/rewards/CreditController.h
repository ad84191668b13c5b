#pragma once

#include <string>

#include "engine/scene/Component.h"
#include "game/rewards/Payment.h"

class FadeGroup;
class Text;

// Free coins ("credits") at home: the first ones, those at the checkpoint, and the gift for a nearly empty wallet. They are
// paid when the popup opens; its button sends them to the counter.
class CreditController : public Component {
public:
    static inline Ref<CreditController> Instance;

    static constexpr int FirstCreditsLevel = 4;
    bool IsCreditAvailable = false;  // the first credits are due in this run
    static bool IsCreditEnable();
    void MakeFirstCreditsDue();

    void OnCreditShow(int Score);
    void OnCheckPointPass(int Score);
    void ShowWalletMysteryReward(int Score);
    void OnClaim();
    bool IsShown() const;

private:
    void OnCreate() override;
    Task<> Present(std::string header, std::string info, Payment paid, bool isFirst);
    void Open(const std::string& header, const std::string& info, int coins);
    void Close();

    Ref<FadeGroup> Credits = InScene("Credits");
    Ref<SceneObject> Panel = InScene("Panel"), CreditIcon = InScene("CreditIcon"), Shine = InScene("CreditIcon/Shine");
    Ref<Text> CreditScore = InScene("CreditScore"), CreditHeaderText = InScene("Ribbon/Title");
    Ref<Text> CreditInfoText = InScene("CreditInfoText");

    bool isClaimed_ = false;
};
