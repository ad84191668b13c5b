#pragma once

#include <algorithm>
#include <string>

#include "engine/scene/Component.h"

// Viro Duve: levels won in a row fill a pouch, whose cards go into the talon of the next level.
namespace WildRush {

int Streak();  // 0 to 6
bool IsUnlocked();
bool IsAtStake();  // a lost level would end a streak
void BreakStreak();

// The first three wins each add a card, the next three each make one of them wild.
constexpr int CardCount(int streak) { return std::min(streak, 3); }
constexpr int WildCardCount(int streak) { return std::max(streak - 3, 0); }

// For the popups that show it
bool IsAnnounced();  // before it is unlocked
std::string Announcement();
void ShowBorderOfLevel(const Refs<SceneObject>& borders);  // one for each kind of level

void LogWildRushRankChange(int newRank, int oldRank);

}
