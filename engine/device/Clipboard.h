#pragma once

#include <string>

// What the player pastes into other apps. Without a window, it is only noted here.
namespace Clipboard {

void Copy(const std::string& text);
const std::string& LastCopied();

}
