#include "game/hud/TextCallout.h"

#include <algorithm>

#include "engine/data/Random.h"
#include "engine/draw/Screen.h"
#include "engine/motion/Animator.h"
#include "engine/ui/Text.h"

COMPONENT(TextCallout);

// A word over a card at the edge of the table keeps on the screen.
void TextCallout::StayOnScreen(const SceneObject& word) {
    constexpr float grown = 1.15f;
    const float half = (word.ToWorld({word.Get<Text>()->TextSize().x / 2, 0}) - word.ToWorld({})).Length() * grown;
    const float room = std::max(0.0f, Screen::GetView().area.width / 2 - half);
    Vector3 place = Object().WorldPosition();
    place.x = std::clamp(place.x, -room, room);
    Object().SetWorldPosition(place);
}

void TextCallout::Show(Ref<SceneObject> word, const std::string& state) {
    word->SetActive(true);
    StayOnScreen(*word);
    TextCalloutAnimator->Play(state, 0);
}

void TextCallout::ShowStreakAnimation(int streak) {
    if (streak == 3)
        Show(Bravo, "bravo");
    else if (streak == 4)
        Show(OnFire, "OnFire");
    else if (streak == 5)
        Random::Range(0, 2) == 0 ? Show(Splendid, "Splendid") : Show(Magnificent, "Mag");
}
