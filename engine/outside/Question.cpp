/*
 * Builds a window from a template, fills in its texts and waits until a tap or the back key sets
 * answer_. Ask holds a gate shared by all callers, so Instance, through which HearBack finds the
 * window, stands for one question at a time.
 */
#include "engine/outside/Question.h"

#include "engine/content/Templates.h"
#include "engine/scene/Stage.h"
#include "engine/time/Wait.h"
#include "engine/ui/Button.h"
#include "engine/ui/Taps.h"
#include "engine/ui/Text.h"

COMPONENT(Question);

// Closes with the task that asks, also when that is stopped.
struct QuestionWindow {
    Ref<SceneObject> object;
    ~QuestionWindow() {
        if (object) SceneObject::Destroy(object);
    }
};

Task<int> Question::Ask(std::string title, std::string text, std::vector<Answer> answers, std::string look) {
    static Gate gate;
    // Declared before the window, so it is released after it: the old window is destroyed before
    // the next question may enter.
    const Gate::Pass pass = co_await gate.Enter();
    const QuestionWindow window{Templates::Make(look, Stage::Kept())};
    const Ref<Question> question = Instance = window.object->Get<Question>();
    question->Title->SetText(std::move(title));
    question->Words->SetText(std::move(text));
    question->count_ = static_cast<int>(answers.size());
    for (int i = 0; i < question->Answers.Count(); ++i) {
        const Ref<Button> button = question->Answers[static_cast<size_t>(i)];
        const Answer* answer = i < question->count_ ? &answers[static_cast<size_t>(i)] : nullptr;
        // Buttons without an answer are hidden, and so are testers' answers when no testers are
        // here. The others keep their numbers: with "More" hidden, "Cancel" is still 2.
        button->Object().SetActive(answer && (AreTestersHere || !answer->isForTesters));
        if (!answer) continue;
        button->Object().GetBelow<Text>()->SetText(answer->text);
        button->Tap.Add(question.Get(), [question, i] { question->answer_ = i; });
    }
    Taps::CoverWith(window.object);
    co_await Until([question] { return question->answer_ >= 0; });
    co_return question->answer_;
}

bool Question::HearBack() {
    if (!Instance) return false;
    Instance->answer_ = Instance->count_ - 1;
    return true;
}
