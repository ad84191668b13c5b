#pragma once

#include <string>

namespace EmailValidator {
// Whether an address can exist, so that a player who mistyped it can correct it before it is sent
bool IsValid(const std::string& email);
}
