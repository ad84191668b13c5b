#include "game/ads/AdSceneManager.h"

#include "engine/content/Templates.h"
#include "engine/draw/Sprites.h"
#include "game/ads/AdManager.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/screens/ProcessConfig.h"

COMPONENT(AdSceneManager);

// The network's controller ends every attempt, also one of which it never hears again.
Task<> AdSceneManager::PrepareAndShowAd() try {
    co_await NextFrame();  // the level has left the screen, and its pictures are of no more use
    Sprites::UnloadUnused();
    co_await NextFrame();
    AdManager::OnInterstitialClosed.Add(this, &AdSceneManager::Proceed);
    AdManager::DisplayPreparedInterstitial(Placement);
} catch (...) {
    AnalyticsSDK::LogException("AdSceneManager.PrepareAndShowAd");
    Proceed();
}

static void LoadDirectly(const std::string& scene) try { Templates::MakeScene("Scenes/" + scene); } catch (...) {
    AnalyticsSDK::LogException("AdSceneManager.Proceed.FallbackLoad");
}

void AdSceneManager::Proceed() try {
    if (std::exchange(_completed, true)) return;
    AdManager::OnInterstitialClosed.RemoveOf(this);
    ProcessConfig::Instance->LoadScene(Destination, true);
} catch (...) {
    AnalyticsSDK::LogException("AdSceneManager.Proceed.LoadScene");
    LoadDirectly(Destination);
}
