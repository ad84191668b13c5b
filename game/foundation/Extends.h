#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "engine/data/DateTime.h"
#include "engine/data/Random.h"

class SceneObject;
class ScrollView;
class SoundSource;

// Helpers that code all over the game uses.
namespace Extends {

// --- Screens ---

// Scrolls so that the child stands at the top, `value` units from the left, as far as the ends allow.
void BringChildIntoView(ScrollView& instance, const SceneObject& child, int value);
void PlayIfNotPlaying(SoundSource& source);

// --- The cipher of the player's files and of the game server's answers: Base64 text ---

std::string Encrypt(std::string_view plainText);
std::string Decipher(std::string_view cipherText);  // throws what is wrong
// What can't be deciphered is reported and gives `defaultValue`.
std::string Decrypt(std::string_view cipherText, std::string_view defaultValue);

// Whether a player record was ever stored on this device
bool IsGameData();
void SetGameData();

// --- Numbers, written with either decimal separator ("2.5" or "2,5"); 0 for anything else ---

int IntConversion(std::string_view text);
std::int64_t LongConversion(std::string_view text);
float FloatConversion(std::string_view text);

// Whether a time was ever set
inline bool HasValueSet(DateTime date) { return date.Ticks() != 0; }

// To the nearest thousand; a half goes to the even one
float Slabs(float score);

// Draws one of the entries by its chance, of 1 in all; 0 when the chances add up to less and none was hit
template <class Entries>
int GetProbableValue(const Entries& valueAndProbabilities) {
    const double draw = Random::Range(0, 1 << 24) / double(1 << 24);
    double sum = 0;
    for (const auto& entry : valueAndProbabilities)
        if (draw < (sum += entry.Chances)) return entry.Value;
    return 0;
}

}
