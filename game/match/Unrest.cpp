#include "game/match/Unrest.h"

#include <algorithm>

#include "game/board/BoardManager.h"
#include "game/foundation/Enlist.h"
#include "game/match/GameManager.h"
#include "game/screens/Animating.h"
#include "game/screens/ProcessConfig.h"

namespace {

// In no order. It outlives them all, whatever the end of the program destroys first.
std::vector<const Unrest::Kind*>& Kinds() {
    static auto& kinds = *new std::vector<const Unrest::Kind*>;
    return kinds;
}

// Flags that many share, some of them at home too.
const Unrest::Kind shared[] = {
    {"IsAnimationPlaying", Unrest::Buttons, Animating::IsAny},
    {"IsViewing", Unrest::Play | Unrest::Taps | Unrest::Blast, [] { return ProcessConfig::Instance->IsViewing; }},
    {"IsPopupProcessing", Unrest::Taps, [] { return ProcessConfig::Instance->IsPopupProcessing; }},
    {"Is_Card_Draw", Unrest::Play, [] { return BoardManager::Instance->Is_Card_Draw; }},
};

}

ENLIST(ProcessConfig::BlockingAnimations, [] { return GameManager::Instance && Unrest::Holds(Unrest::Buttons); });

Unrest::Kind::Kind(const char* name, unsigned holds, bool (*isSeen)()) : Name(name), What(holds), isSeen_(isSeen) {
    Kinds().push_back(this);
}

Unrest::Kind::~Kind() { std::erase(Kinds(), this); }

static bool IsHeldBy(const Unrest::Kind* kind, unsigned what) { return (kind->What & what) == what && *kind; }

bool Unrest::Holds(Column what) {
    return std::ranges::any_of(Kinds(), [what](const Kind* kind) { return IsHeldBy(kind, what); });
}

bool Unrest::Any() { return Holds(Judgement); }

std::vector<std::string_view> Unrest::WhatHolds(Column what) {
    std::vector<std::string_view> names;
    for (const Kind* kind : Kinds())
        if (IsHeldBy(kind, what)) names.push_back(kind->Name);
    return names;
}

std::string Unrest::Names() {
    std::string names;
    for (const std::string_view name : WhatHolds({})) names += " " + std::string(name);
    return names;
}
