#pragma once

#include <functional>

#include "game/events/shared/PackTrail.h"

class Payment;
struct EndlessPack;
struct EndlessTreasuresEvent;
struct EndlessTreasuresPopupMapper;

// The endless treasures on the home screen: an icon, and behind it a trail of packs, some free and some for sale.
class EndlessTreasuresEventController : public PackTrail {
public:
    static inline Ref<EndlessTreasuresEventController> Instance;
    EndlessTreasuresEventController();

    void SetEventUI();
    bool HasEvent() const { return bool(event_); }
    bool ShouldShowEventStartPopup() const;

    void OnEndlessTreasuresButtonClicked();
    void OpenByItself();  // for the queue; also for the store, unless it is shown
    bool OpenEndlessTreasuresPopupIfEventRunning();
    void OnCloseButtonClick();
    void ShowEventEndToast(const SceneObject& pack);

    // ---- Taking the first pack: EndlessTreasuresEventController.Claim.cpp ----

    void ClaimFreePack();
    // `handOver` enters the record with the pack, so that the store doesn't offer it again. Ends when all was shown.
    Task<> ClaimBoughtPack(std::function<void()> handOver);

    // Stamped by the first opening of a visit. Nothing waits for it at present.
    static TimeSpan EndlessTreasuresAutoPopupRemainingCooldownTime();
    static bool IsCoolDownTimerCompleted() { return EndlessTreasuresAutoPopupRemainingCooldownTime() == TimeSpan(); }
    void LogFTUISkippedEvent() const;

private:
    void OnCreate() override { Instance = this; }
    void OnTimeOver() override;
    void ResetEvent();
    EndlessTreasuresEvent& Treasures() const;
    EndlessTreasuresPopupMapper& View() const;

    void OpenEndlessTreasuresPopup();
    Task<> Open();
    void PopulatePackData(int order);
    void StartCooldownOnPopupShown();
    void LogPopupViewedEvent(bool isAutoOpen) const;
    int RemainingSeconds() const;

    Payment Take(const List<EndlessPack>& packs, const std::function<void()>& mark = nullptr);
    Task<> ClaimAnimSeqence(int order, int count, Payment paid);
    Task<> PlayRewardCollectionAnim(EndlessPack pack);

    bool IsCooldownTimerRunning = false;
    Running opening_, claim_;
};
