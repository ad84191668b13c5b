#pragma once

#include <functional>
#include <string>

#include "engine/scene/Ref.h"

class Button;
class SceneObject;
class Text;

namespace InterfaceData {

// ---- When there are ads ----

bool CanWatchAd();  // ads are on, and the player has come far enough for them
bool IsAdEnable();  // likewise, and the network has started, and the player hasn't bought them off

// The luck of a row in the remote tables: between levels where there are no exploratory pauses, and for rewards.
bool IsAdProbability(int index);
enum RewardedRow { ExtraCards, LevelWonAndSpin, LevelStart, LevelLost };
bool IsRewardedAdProbability(int index);
bool IsAdProbabilityPositive(float percentage);  // rounded up to tenths

// ---- For any screen ----

void SetTexts(const Ref<Text>& ORG, const std::string& str);
void SetTexts(const Ref<Text>& ORG, int str);
void SetEvents(const Ref<Button>& ORG, std::function<void()> action);  // in place of all that code gave it before
void SetSortingLayer(const Ref<SceneObject>& ORG, int Increment);      // of every canvas that is shown, here and below

}
