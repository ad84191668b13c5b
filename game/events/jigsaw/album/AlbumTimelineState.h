#pragma once

#include "game/events/jigsaw/popup/JigsawPopupStateMachine.h"

// The album is open, and leads to the pictures of the week that is tapped. While it waits for the server, the input stays on:
// its loading view covers all but the button that cancels.
class AlbumTimelineState : public BasePopupState {
public:
    using BasePopupState::BasePopupState;
    void Enter(PopupStateType previous) override;
    void Exit(PopupStateType next) override;
    void OnBackButtonPressed() override;

private:
    Task<> LoadData(std::string source);
    void Leave(PopupStateType next);
    void OnWeekDetailsViewClicked(std::string bundleName);
    void PerformNetworkCheckForTransition(std::string bundleName);
    Task<> LoadAndTransitToAllPuzzleHistoryView(std::string bundleName);
    void ShowHistory(const std::string& bundleName);
    void AskForConnection(std::string bundleName);

    Running loadDataRoutine;  // of the album, or of a week's pictures
};
