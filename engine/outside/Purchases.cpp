/*
 * Owns the store in use: Service makes a LocalPurchases when there is none, and Use destroys the
 * one before, which ends earlier references to it.
 */
#include "engine/outside/Purchases.h"

#include "engine/outside/LocalPurchases.h"

namespace {
std::unique_ptr<Purchases> inUse;
}

Purchases& Purchases::Service() {
    if (!inUse) inUse = std::make_unique<LocalPurchases>();
    return *inUse;
}

void Purchases::Use(std::unique_ptr<Purchases> service) { inUse = std::move(service); }
