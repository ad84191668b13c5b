#pragma once

#include "game/events/shared/PackTrail.h"

class Payment;
struct MovieNightEvent;
struct MovieNightPack;
struct MovieNightPopupMapper;

// The movie night on the home screen: its icon, the cinema with the strip of packs, and the way to the grand prize.
class MovieNightEventController : public PackTrail {
public:
    static inline Ref<MovieNightEventController> Instance;
    MovieNightEventController();

    void SetEventUI();
    bool ShouldShowEventStartPopup() const;
    void OnMovieNightButtonClicked();
    void OpenMovieNightPopup();
    void OnCloseButtonClick();
    void OnCloseMovienNightEventEndedPopup();

    // ---- Taking a pack: MovieNightEventController.Claim.cpp ----

    bool IsNext(const MovieNightPack& pack) const;
    void WatchAdForRewardClick(const MovieNightPack& pack);
    // Opens the popup and plays the claim of a pack that is paid and counted already; tells whether it has opened.
    Task<bool> ShowRecoveredPack(MovieNightPack pack, Payment paid);

private:
    void OnCreate() override { Instance = this; }
    void OnTimeOver() override;
    MovieNightEvent& Night() const;
    MovieNightPopupMapper& View() const;

    bool IsCoolDownTimerCompleted();
    void ResetEvent();

    Task<bool> Open(int firstOrder = 0);  // with the strip as it was at that pack, else as it is
    Task<> OpenMovienNightEventEndedPopup();

    void PopulatePackData(int order, bool isFromShuffle = false);
    void SetUpGrandPrize();
    void ShowTickets(int tickets);

    Task<> AddRewardsFromAd(MovieNightPack pack);
    void OpenNoAdPopup(const MovieNightPack& pack);
    Task<> TryAgain(MovieNightPack pack);
    void ShowClaim(const MovieNightPack& pack, Payment paid);
    Task<> ClaimAnimSeqence(int order, Payment paid);
    Task<> FlyTicket(int slot);
    Task<> GrandPrizeAwardingAction();

    bool IsCooldownTimerRunning = false, IsTicketCollectionAnimPlaying = false;
    Ref<SceneObject> EventEndedPopup;
    Running claim_, award_;
};
