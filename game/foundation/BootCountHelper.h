#pragma once

// How often the device was started. The player can turn its clock, but not this.
struct BootCountHelper {
    int GetBootCount() const;  // -1 when it can't be read
};
