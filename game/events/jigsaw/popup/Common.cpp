#include "game/events/jigsaw/popup/Common.h"

#include "engine/motion/Animator.h"

namespace JigsawScreens {

std::string WeekTitle(Localize text, const char* xlTag) {
    const std::string title = Words(text, Jigsaw().IsXLVersionRunning() ? xlTag : "", Jigsaw().GetPuzzleTitle());
    return title.substr(std::min(title.find_first_not_of(' '), title.size()));
}

void PlayToast(const Ref<Animator>& toast) {
    Show(toast);
    toast->Play("Toast_text", 0);
}

}
