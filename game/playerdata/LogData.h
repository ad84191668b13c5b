#pragma once

// Whether this build is for the people who make the game. content/settings.json says so, and so does a developer server.
namespace LogData {

bool IsInternalUser();

}
