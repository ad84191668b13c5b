/*
 * A speech bubble that fits its words, points at a target and closes by a touch, by time or by
 * Hide. PointAt reads the bubble's size, so SetWords has to come before it. Show and Hide only
 * start the motion and set isShown_; OnLateFrame watches for the end and switches the object off
 * once it has shrunk.
 */
#include "game/widgets/Tooltip.h"

#include "engine/draw/Screen.h"
#include "engine/motion/Tween.h"
#include "engine/time/Clock.h"
#include "engine/ui/Choice.h"
#include "engine/ui/Taps.h"
#include "engine/ui/Text.h"

COMPONENT(Tooltip, Show, Hide, Toggle);

namespace {

constexpr float TailLength = 26, Margin = 12, Corner = 60, Narrowest = 200, Leeway = 8;
constexpr double LongestTap = 0.5;

}

// The bubble is as large as its words need, and never larger than it was made.
void Tooltip::SetWords(std::string keyOrWords) {
    Words->SetKey(std::move(keyOrWords));
    if (!largest_) largest_ = Object().Size();
    // Back to full size before measuring, or the words would be fitted to the last bubble. If 600
    // by 300 leaves 60 around the words, a text of 300 by 50 needs 368 by 118.
    Object().SetSize(*largest_);
    const Vector2 needed = Words->TextSize() + (*largest_ - Words->Object().Area().Size()) + Vector2(Leeway, Leeway);
    Object().SetSize({std::clamp(needed.x, Narrowest, largest_->x), std::min(needed.y, largest_->y)});
}

void Tooltip::PointAt(const SceneObject& target) {
    const Rect screen = Screen::GetView().area.Shrunk(Margin), aim = target.World().Flat().Around(target.Area());
    const float scale = Object().Parent()->WorldScale().x;
    const Vector2 half = Object().Size() * (scale / 2);
    // From the target's edge to the bubble's centre: half its height and the tail.
    const float reach = half.y + TailLength * scale;
    const bool hasRoomAbove = aim.Top() + reach + half.y <= screen.Top(),
               hasRoomBelow = aim.Bottom() - reach - half.y >= screen.Bottom();
    // Above is the first choice. Below is taken if it is wished for and fits, or if there is no
    // room above, even when below is tight too.
    const bool isAbove = hasRoomAbove && !(below_ && hasRoomBelow);
    // The left edge is applied last, so it wins if the bubble is wider than the screen.
    const float x = std::max(screen.Left() + half.x, std::min(aim.Center().x, screen.Right() - half.x));
    Object().SetWorldPosition({x, isAbove ? aim.Top() + reach : aim.Bottom() - reach, 0});

    const float widest = std::max(0.0f, Object().Size().x / 2 - Corner);
    // The tail follows the target but keeps 60 from the bubble's ends: at a width of 400 it moves
    // within 140 of the middle.
    Tail->SetPosition({std::clamp((aim.Center().x - x) / scale, -widest, widest), 0, 0});
    Tail->Get<Choice>()->Show(isAbove ? "bottom" : "top");
}

void Tooltip::Show() {
    Stop(&Object());
    Object().SetActive(true);
    ScaleTo(Object(), 1, 0.22, Ease::OutBack).From(0.5f).RealTime();
    isShown_ = true;
    shownAt_ = Clock::RealNow();
}

void Tooltip::Hide() {
    // A second call does nothing, so Closed is raised once for each showing, as the shrinking
    // starts.
    if (!std::exchange(isShown_, false)) return;
    Stop(&Object());
    ScaleTo(Object(), 0, 0.12, Ease::InQuad).RealTime();
    Closed();
}

void Tooltip::Toggle() {
    // The touch that closed the bubble may also lead here, and must not open it again. After a
    // touch at 10.0 s, a call at 10.2 s leaves it closed, and one at 10.6 s opens it.
    const bool isSameTouch = touchedAt_ >= 0 && Clock::RealNow() - touchedAt_ < LongestTap;
    touchedAt_ = -1;
    if (isShown_)
        Hide();
    else if (!isSameTouch)
        Show();
}

void Tooltip::OnLateFrame() {
    // Stays active while it shrinks, so that the motion can be seen to its end.
    if (!isShown_) return Object().SetActive(IsMoving(&Object()));
    const double shownFor = Clock::RealNow() - shownAt_;
    if (shownFor == 0) return;  // the tap that opened it doesn't count
    if (Taps::HasComeDown()) {
        if (Taps::IsDown()) touchedAt_ = Clock::RealNow();
        Hide();
    } else if (seconds_ > 0 && shownFor >= seconds_) {
        Hide();
    }
}

// It doesn't come back with the screen on which it stood.
void Tooltip::OnDisable() { isShown_ = false; }
