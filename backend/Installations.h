#pragma once
#include <string>

#include "backend/Call.h"

namespace Backend {

// The analytics and the experiment service know no accounts, only installations of the app. Each service has its own, and its
// own tokens.
enum class Service { Analytics, Experiments };

struct Installation {
    std::string Iid;
    std::string UId;  // the player's id, once the game has told it
};

// Checks the app's keys and gives {"token", "iId", "message"}. An installation keeps its id when it says that this service gave
// it that one: nobody can guess such an id, and so it outlasts a store that was lost.
Json SignIn(Call& call, Service service);
// Whose bearer token came along; refuses with 401 when it is nobody's.
Installation Caller(Call& call, Service service);
void SetPlayer(Call& call, Service service, const Installation& installation, const std::string& uId);
void SignOut(Call& call, Service service, const Installation& installation);

// {"success": true, name: details}, as both services answer.
Json Accepted(std::string_view name, Json details);

}
