#pragma once

#include <string>

#include "engine/device/Clipboard.h"

// Hands a message to another app of the player's choice. A computer has no such sheet: there the message is copied.
namespace ShareSheet {

inline void Open(const std::string& subject, const std::string& text, const std::string& link) {
    Clipboard::Copy(subject + "\n" + text + "\n" + link);
}

}
