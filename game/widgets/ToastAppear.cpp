/*
 * Plays a toast as one sequence: grow, hold, then rise, fade and shrink together, and hide. With
 * the default settings that takes 0.25 + 1.2 + 0.6 = 2.05 s.
 */
#include "game/widgets/ToastAppear.h"

#include "engine/motion/Sequence.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Text.h"

COMPONENT(ToastAppear);

void ToastAppear::PlayToast(const std::string& message, int sortingOrder) {
    const Ref<SceneObject> toast = Object();
    // Without this, the last step of an earlier message would hide the new one midway.
    seq.Stop();
    toast->SetActive(true);
    // The end of a run leaves the toast raised, shrunk and transparent, so place, scale and alpha
    // are all set back.
    toast->SetPosition(startPos);
    toast->SetScale(0);
    Get<FadeGroup>()->SetAlpha(1);
    if (sortingOrder != -1) Get<Canvas>()->SetOrder(sortingOrder);
    Label->SetText(message);
    seq = Sequence()
              .Append(ScaleTo(toast, 1, scaleInDuration, Ease::OutBack))
              .Gap(holdDuration)
              .Append(MoveTo(toast, {Keep, startPos.y + moveUpDistance}, moveUpDuration, Ease::OutQuad))
              .Join(FadeTo(Get<FadeGroup>(), 0, moveUpDuration))
              .Join(ScaleTo(toast, 0.9f, moveUpDuration))
              .Then([toast] { toast->SetActive(false); });
}

void ToastAppear::HideImmediately() {
    seq.Stop();
    Object().SetActive(false);
}
