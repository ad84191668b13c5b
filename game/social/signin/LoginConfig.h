#pragma once

#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Event.h"
#include "game/playerdata/record/Profile.h"

class Json;
struct HttpField;

// Changes the account in the sign-in scene: forgets the player who was, logs the chosen one in and takes up their record. A
// request that fails is offered again until it succeeds; nothing is at stake meanwhile, as the server has both players' progress.
class LoginConfig : public Component {
public:
    using LoginType = ServerDataConfig::LoginType;

    static inline Ref<LoginConfig> Instance;
    static inline Event<> OnForeground;  // the player is back from another app

    // For the home screen after the restart, which takes the player back to where the sign-in began
    static inline bool isLoginTriedFromProfile = false, isLoginTriedFromLeaderboard = false;
    static inline bool isSameUserAfterLogin = false;  // the sign-in has brought back the player who was there

    // Leaves only what belongs to the device and to the sign-in, and then sends the request. LoginConfig.Reset.cpp
    void ResetGame(LoginType login, const std::string& id);

    void OnSignOutData(LoginType loginType, std::string LoginID);  // sends the request
    static std::string GetLoginTypeValueForServer(LoginType loginType);

    // Both offer the last request again: after no usable answer, and when what follows a good one has failed.
    void ContinueWithLocalData();
    void SignInSceneExceptionRaise();

    bool IsRequestActive = false;
    LoginType LastLogin = LoginType::Guest;
    std::string LastLoginID;

private:
    void OnCreate() override;
    void OnPause(bool paused) override;

    Task<> CreateLoginWebRequest(std::vector<HttpField> form, int sentDataSize);
    Task<> SignoutAndSwitch(std::vector<HttpField> form, int sentDataSize);
    Task<> Request(std::string address, const char* reason, const char* tag, std::vector<HttpField> form, int sentDataSize);

    Task<> TestResponse(std::string response);
    Task<> ReceiveData(Json json);
    Task<> TakeIdentity(Json data);
    Task<> RefreshExperiments();

    void SendAgain();
    void OfferRetryAtHome();
    void OfferRetryInScene();
};
