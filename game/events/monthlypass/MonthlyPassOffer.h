#pragma once

#include <string>

class SceneObject;

// What all that sells a pass has in common, at home, in a level and in the store.
namespace MonthlyPassOffer {

std::string Price(bool isXL);  // empty while the store doesn't know it
void Buy(bool isXL);
void Show(const SceneObject& offer, bool isXL);  // fills the template MonthlyPass/Offer

}
