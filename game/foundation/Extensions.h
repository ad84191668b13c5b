#pragma once

#include <string>

#include "engine/data/List.h"
#include "engine/data/Log.h"
#include "engine/data/Random.h"
#include "engine/data/TimeSpan.h"
#include "engine/scene/Ref.h"
#include "engine/time/Task.h"
#include "game/foundation/Culture.h"

class Animator;
class SceneObject;

// Small helpers that code all over the game uses.
namespace Extensions {

// --- Durations ---

// What is left of an event or an offer, in the player's language: "45 days", "3d 4h", "5h 0m", "12m 5s", "42s"
std::string FormatTimeSpan(TimeSpan timeSpan);
// A clock's face: "02:00:00". Whole days are dropped.
std::string FormatTimeSpanColon(TimeSpan timeSpan);
// Every part that isn't 0, and the seconds always: "01d 02h 00s"
std::string FormatTimeSpanWithLocalizedUnits(TimeSpan timeSpan);
// The month in which a player joined, "07/2026"; empty for a text that is no date
std::string FormatDateMMyyyy(const std::string& SignUpDate);

// --- Numbers ---

// With the percent sign, as the player's language has it: "12.50%", "12,50 %", "%12,50"
std::string InPercent(std::string number);

// --- Prices, as the store writes them ---

// "US$" of "US$4.99"; empty when the currency stands behind
std::string ExtractCurrencyPrefix(const std::string& price);
// The currency in another font: it goes between the two tags
std::string ApplyCurrencyFont(const std::string& price, const std::string& fontOpen, const std::string& fontClose);
std::string TrimTrailingZeroDecimals(const std::string& price);
// The price before the discount
std::string CalculateOriginalPrice(double discountedPrice, int discountPercentage, const Culture& culture);

// --- Screens ---

// The analytics name of the screen on which an object stands; empty when no screen around it has one
std::string GetCurrentScreenName(const SceneObject& object);
// Whether the player's finger came down in this frame, anywhere. Tips close by it.
bool HasUserInteracted();
// For an animator that is being switched on right now
Task<> PlayCustomAnimFromNextFrame(Ref<Animator> animator, std::string state);

// --- Texts ---

std::string TrimToMaxLength(const std::string& text, int maxLength);
// What the name field takes: letters and digits of any script, and spaces. Anything else becomes 0.
char32_t ValidateChar(char32_t addedChar);

// --- Lists ---

// One of them by chance; an empty list is noted in the log and gives an empty one.
template <class T>
T GetRandom(const List<T>& list) {
    if (!list.empty()) return Random::Pick(list);
    Log::Warn("List is empty or null.");
    return {};
}

}

namespace Expression {
inline std::string ToTime(TimeSpan time) { return Extensions::FormatTimeSpanColon(time); }
}
