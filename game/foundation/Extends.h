#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "engine/data/DateTime.h"
#include "engine/data/List.h"
#include "engine/data/Random.h"
#include "engine/draw/Geometry.h"
#include "engine/scene/Ref.h"

class SceneObject;
class ScrollView;
class SoundSource;
struct Bitmap;

// Helpers that code all over the game uses.
namespace Extends {

// --- Screens ---

// Scrolls so that the child stands at the top, `value` units from the left, as far as the ends allow.
void BringChildIntoView(ScrollView& instance, const SceneObject& child, int value);
void PlayIfNotPlaying(SoundSource& source);
// Shrinks to nothing in half a second, and then takes the object around it away.
void SetAnimateDisable(Ref<SceneObject> object);

// --- Places in the world ---

// The nearest to the place comes first.
void SortList(List<Ref<SceneObject>>& objects, Vector3 place);
Vector3 DirectionTo(const SceneObject& source, Vector3 destination);  // of length 1, or none for the very same place
// Turns it by this share of the way, until it looks along a direction.
void RotateToDir(SceneObject& object, Vector3 lookDir, float share);

// --- The cipher of the player's files and of the game server's answers: Base64 text ---

std::string Encrypt(std::string_view plainText);
std::string Decipher(std::string_view cipherText);  // throws what is wrong
// What can't be deciphered is reported and gives `defaultValue`.
std::string Decrypt(std::string_view cipherText, std::string_view defaultValue);

// The same cipher for the bytes of pictures and other assets; deciphered ones end in up to fifteen zeros.
std::string EncryptAssets(std::string_view data);
std::string DecryptAssets(std::string_view data);
Bitmap DecryptSprites(std::string_view data);  // of an enciphered PNG or JPEG

// Whether a player record was ever stored on this device
bool IsGameData();
void SetGameData();

// --- Numbers, written with either decimal separator ("2.5" or "2,5"); 0 for anything else ---

int IntConversion(std::string_view text);
std::int64_t LongConversion(std::string_view text);
double DoubleConversion(std::string_view text);
float FloatConversion(std::string_view text);  // notes in the log what is no number

// Whether a time was ever set
inline bool HasValueSet(DateTime date) { return date.Ticks() != 0; }

// --- Dates and durations, in the player's language ---

std::string ShortDateReturn();                  // today, as "12/26/2026" or "26.12.2026"
std::string GetDaysFormat(TimeSpan remaining);  // "1d 5h", "05:03:09" or, in the last hour, "03:09"
std::string ReturnTime(TimeSpan duration);      // in one unit: "26h", "45m"

// "26-12-2026 21:30:00". Throws for anything else.
DateTime GetDateTime(const std::string& text);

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
