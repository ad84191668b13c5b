#include "engine/Engine.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/device/AudioManager.h"
#include "game/foundation/Extensions.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/screens/Closing.h"
#include "game/screens/Popups.h"
#include "game/screens/ProcessConfig.h"
#include "game/screens/StackManager.h"

using namespace ServerDataConfig;
namespace Words = Constants::AnalyticsConstants;

// The back key on the bare home screen asks whether to leave the game, or takes the question back.
class LeavingGame : public Component {
public:
    static inline Ref<LeavingGame> Instance;

    void OnLeaveButton();
    void OnStayButton();
    void GameExit();

private:
    void OnCreate() override { Instance = this; }
    void LogGameExitChoice(const char* choice) const;
    Task<> QuitGame();

    Ref<SceneObject> LeaveGame = InScene("LeaveGame");
};
COMPONENT(LeavingGame, OnStayButton, GameExit);

ENLIST(StackManager::OnLeaveAsked, [] {
    if (!LeavingGame::Instance) return;
    ServerConfig::Instance->SaveGlobalData(0);
    LeavingGame::Instance->OnLeaveButton();
});

void LeavingGame::OnLeaveButton() {
    if (LeaveGame->IsActiveInScene()) {
        Extends::ClosePopup(LeaveGame);
        return;
    }
    AudioManager::Instance->OnPopupOpenSound(0);
    AudioManager::Instance->OnButtonClick();
    Extends::OpenPopup(LeaveGame, [popup = LeaveGame] {
        AnalyticsSDK::LogUIViewedEvent(*popup,
                                       AnalyticsSDK::BeforeAttempt({.phylum = std::to_string(CurrentAreaUnlockedIndex())}));
    });
}

void LeavingGame::LogGameExitChoice(const char* choice) const {
    AnalyticsSDK::LogActivityEvent(Constants::AnalyticsEvents::UI_ACTION,
                                   AnalyticsSDK::BeforeAttempt({.kingdom = Extensions::GetCurrentScreenName(*LeaveGame),
                                                                .phylum = std::to_string(CurrentAreaUnlockedIndex()),
                                                                .analyticsClass = choice}));
}

void LeavingGame::OnStayButton() {
    LogGameExitChoice(Words::Game::NO);
    Closing::Ways.Close(LeaveGame);
}

void LeavingGame::GameExit() {
    LogGameExitChoice(Words::Game::YES);
    if (!ProcessConfig::IsBusy()) Run(QuitGame());
}

Task<> LeavingGame::QuitGame() {
    StackManager::Instance->OnBackButtonPressed();
    co_await Seconds(0.15);
    Engine::Quit();
}
