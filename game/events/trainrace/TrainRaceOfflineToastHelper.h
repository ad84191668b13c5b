#pragma once

// The train race is run against the server's rivals, so its screens open only with a connection.
namespace TrainRaceOfflineToastHelper {

bool IsOnline();
bool IsOnlineOrShowToast();
void ShowOfflineToast();

}
