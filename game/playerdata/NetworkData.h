#pragma once

#include <cstdint>

#include "engine/scene/Event.h"
#include "engine/time/Task.h"

// Whether the game server can be reached right now. Ask it before anything that needs the server.
namespace NetworkData {

bool IsOnline();
void SetIsOnline(bool online);
inline Event<bool> OnOnlineStatusChanged;

// As the server last told it, in its own unit.
int64_t CurrentServerTimestamp();
inline Event<int64_t> OnServerTimestampChanged;

// Whether the device reports any connection at all; nothing is sent.
bool IsInternetConnection();
// The last look has found the server, and the device is still connected.
inline bool CanReachServer() { return IsOnline() && IsInternetConnection(); }

// For reports about lost connections: 1 when the device asks a name server of its owner's choice, and when it has the services
// that Android games lean on; 0 otherwise.
int IsUsingPrivateDNS();
int IsPlayServicesAvailable();

// Looks every ten seconds until it is stopped: Start(NetworkData::StartCheckingConnection()). A new start takes the old one's
// place.
Task<> StartCheckingConnection();
void StopCheckingConnection();

// Looks once, for a screen that has to decide now. Changes nothing.
Task<bool> CheckInternetConnection();

}
