#pragma once

#include <string>
#include <vector>

#include "engine/scene/Component.h"

class Button;
class Text;

// Services of other makers put their own windows over the game: to pay, to watch an advert, to allow something. Their local
// stand-ins ask with this one, so that a person or a story can answer in the service's place. It hears taps whatever the game
// has locked, and the back key.
class Question : public Component {
public:
    struct Answer {
        std::string text;
        bool isForTesters = false;  // what goes wrong at a service isn't for the player to choose
        Answer(std::string text, bool isForTesters = false) : text(std::move(text)), isForTesters(isForTesters) {}
        Answer(const char* text) : text(text) {}
    };

    // Gives the number of the answer, from 0. The back key gives the last one. One question at a time; the others wait.
    // `look` is a template with at least as many buttons as there are answers.
    static Task<int> Ask(std::string title, std::string text, std::vector<Answer> answers, std::string look = "outside/Question");

    static bool HearBack();                     // whether there is a question for it
    static inline bool AreTestersHere = false;  // in tests and stories

private:
    static inline Ref<Question> Instance;

    Ref<Text> Title = InScene("Title"), Words = InScene("Words");
    Refs<Button> Answers = InScene("Answer");
    int count_ = 0, answer_ = -1;
};
