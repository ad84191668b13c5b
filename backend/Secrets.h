#pragma once
#include <string>
#include <string_view>

namespace Backend {

// A text of these letters that nobody can guess.
std::string RandomText(int length, std::string_view letters);
std::string NewToken();
// What is kept of a token: whoever reads the store can't log in with what it holds.
std::string Fingerprint(std::string_view token);

}
