#pragma once

#include <string>
#include <string_view>
#include <vector>

// The items of a macro's argument list in its written form: commas inside parentheses or quotes part nothing.
std::vector<std::string_view> SplitDeclaration(std::string_view list);
// `(Day, Key("d"))` and `Flawless = 5` begin with their name.
std::string_view FirstWord(std::string_view item);

// How reports name a function that the compiler writes as `Task<> (anonymous namespace)::Wheel::Turn(int)`: "Wheel.Turn". What
// a lambda does is done by the function in which it stands.
std::string OperationName(std::string_view function);

inline char LowerLetter(char letter) { return letter >= 'A' && letter <= 'Z' ? static_cast<char>(letter + 32) : letter; }
int HexDigit(char letter);  // from 0 to 15; -1 when it is none
bool SameIgnoringCase(std::string_view a, std::string_view b);
// Without the blanks, tabs and line ends around it.
std::string_view Trimmed(std::string_view text);
