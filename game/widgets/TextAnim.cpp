/*
 * Reveals a series of lines word by word: EndCheck sets the line and starts Reveal, which moves i
 * on and calls EndCheck again until no line is left.
 */
#include "game/widgets/TextAnim.h"

#include "engine/ui/Text.h"
#include "game/foundation/constants/Time.h"

COMPONENT(TextAnim);

void TextAnim::Say(std::string line) {
    stringArray = {std::move(line)};
    ResetCheck();
    EndCheck();
}

void TextAnim::EndCheck() {
    if (!stringArray.Has(i)) return;
    Get<Text>()->SetText(stringArray[i]);
    revealing_.Stop();
    revealing_ = Run(Reveal());
}

Task<> TextAnim::Reveal() {
    const Ref<Text> label = Get<Text>();
    const std::vector<TextLayout::Letter> letters = label->Letters();
    for (int next = 1; next < std::ssize(letters); next++) {
        // Only the first letter of a new word goes on from here; all letters before it are then
        // shown together.
        if (letters[next].word == letters[next - 1].word) continue;
        label->SetShownLetters(next);
        co_await Seconds(Constants::Time::ANIM_TiME_BETWEEN_WORDS);
    }
    label->SetShownLetters(-1);
    ++i;
    LineShown();
    co_await Seconds(Constants::Time::ANIM_TiME_BETWEEN_WORDS);
    // EndCheck stops whatever revealing_ holds, which would be this very task, so it lets go of
    // itself first.
    revealing_ = {};
    EndCheck();
}
