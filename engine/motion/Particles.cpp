/*
 * Throws out small pictures, moves them and draws them until their life is over. OnFrame turns the
 * time since last_ into seconds for Pass, which first ages and moves what already flies and then
 * takes time_ through the rounds, calling Emit for bursts and for the rate. EmitOne draws the
 * random values once and keeps them in all_; Draw works out frame, width and colour from the age.
 * Play, Stop, StopAndClear and IsAlive go through the tree, while isPlaying_ only says whether
 * this component still throws out new ones.
 */
#include "engine/motion/Particles.h"

#include <cmath>

#include "engine/data/Random.h"
#include "engine/draw/DrawList.h"
#include "engine/draw/Sprites.h"
#include "engine/time/Clock.h"

COMPONENT(Particles);

namespace {

float Any(const Range& range) { return range.from == range.to ? range.from : Random::Between(range.from, range.to); }
double Now(bool real) { return real ? Clock::RealNow() : Clock::Now(); }

}

// ---- Playing ----

void Particles::Play() {
    for (const Ref<Particles>& one : Object().GetAllBelow<Particles>()) one->Begin();
}
void Particles::Stop() {
    for (const Ref<Particles>& one : Object().GetAllBelow<Particles>()) one->isPlaying_ = false;
}
void Particles::StopAndClear() {
    for (const Ref<Particles>& one : Object().GetAllBelow<Particles>()) one->isPlaying_ = false, one->all_.clear();
}
bool Particles::IsAlive() const {
    for (const Ref<Particles>& one : Object().GetAllBelow<Particles>())
        if (one->isPlaying_ || !one->all_.empty()) return true;
    return false;
}

void Particles::OnEnable() {
    last_ = Now(realTime);
    if (plays) Begin();
}

void Particles::OnDisable() {
    isPlaying_ = false;
    all_.clear();
}

// Sets the round back but leaves all_ alone, so those of an earlier run fly on. time_ starts below
// zero by the wait, and the rate counts from zero on.
void Particles::Begin() {
    isPlaying_ = true;
    time_ = -wait;
    waiting_ = 0;
    burstsDone_ = 0;
    last_ = Now(realTime);
    if (!prewarm || !loop) return;
    // Goes through one round or the longest life, whichever is longer, in small steps, so that the
    // ages are spread as in a loop that has run for a while.
    for (float passed = 0; passed < std::max(duration.Get(), life->to); passed += 1 / 30.0f) Pass(1 / 30.0f);
}

void Particles::OnFrame() {
    const double now = Now(realTime);
    const float passed = static_cast<float>(now - std::exchange(last_, now)) * pace;
    // Because of this return, atEnd acts only in the frame in which the last one goes, and not
    // after StopAndClear.
    if (!isPlaying_ && all_.empty()) return;
    if (passed > 0) Pass(passed);
    if (isPlaying_ || !all_.empty()) return;
    if (atEnd == ParticleEnd::Off) Object().SetActive(false);
    if (atEnd == ParticleEnd::Destroy) SceneObject::Destroy(Object());
}

void Particles::Pass(float seconds) {
    // A power of the time makes the loss independent of the frame rate: with a drag of 0.5, half a
    // second keeps 0.71 of the speed, and two of them keep 0.5.
    const float kept = std::pow(1 - std::clamp(drag.Get(), 0.0f, 1.0f), seconds);
    for (Particle& one : all_) {
        one.age += seconds;
        one.speed.y -= one.gravity * seconds;
        one.speed *= kept;
        one.at += one.speed * seconds;
        one.turn += one.spin * seconds;
    }
    std::erase_if(all_, [](const Particle& one) { return one.age >= one.life; });
    if (!isPlaying_) return;

    // One step may cross the end of a round. With a duration of 1, time_ at 0.9 and 0.3 seconds
    // left, the first turn goes to 1 and the second from 0 to 0.2.
    for (float left = seconds; isPlaying_;) {
        const float from = time_;
        time_ = std::min(time_ + left, duration.Get());
        left -= time_ - from;
        while (time_ >= burstAt + burstsDone_ * burstEvery && (bursts == 0 || burstsDone_ < bursts)) {
            ++burstsDone_;
            Emit(std::round(Any(burst)));
            // Without an interval the next burst would be due at once, and endless bursts would
            // never leave this loop.
            if (bursts == 0 && burstEvery <= 0) break;
        }
        // The fraction is carried over: 50 a second at 60 frames gives 0.83 and emits none, then
        // 1.67, which emits one and keeps 0.67.
        waiting_ += Any(rate) * (std::max(time_, 0.0f) - std::max(from, 0.0f));
        Emit(std::floor(waiting_));
        waiting_ -= std::floor(waiting_);
        if (time_ < duration) return;
        isPlaying_ = loop && duration > 0;
        time_ = 0;
        burstsDone_ = 0;
    }
}

// ---- One of them ----

const std::vector<Sprite*>& Particles::Pictures() {
    // The names are split and looked up again only when the setting has changed.
    if (picturesOf_ == sprite.Get()) return pictures_;
    picturesOf_ = sprite;
    pictures_.clear();
    for (size_t at = 0; at < picturesOf_.size();) {
        const size_t end = std::min(picturesOf_.find(' ', at), picturesOf_.size());
        if (end > at) pictures_.push_back(&Sprites::Find(picturesOf_.substr(at, end - at)));
        at = end + 1;
    }
    return pictures_;
}

void Particles::Emit(float count) {
    if (!emits || count <= 0) return;
    const Matrix place = follows ? Matrix() : Object().World().Flat();
    // What goes beyond the limit is dropped, not made up for later.
    for (; count > 0 && Count() < most; --count) EmitOne(place);
}

void Particles::EmitOne(const Matrix& place) {
    Vector2 at;
    float degrees = direction + Random::Between(-0.5f, 0.5f) * spread;
    if (shape == ParticleShape::Circle) {
        const float around = Random::Between(0, 360);
        // The root spreads them evenly over the surface; without it they would crowd in the
        // middle. Their angle is also their direction, so direction and spread don't count for a
        // circle.
        at = Matrix::Turn(around) * Vector2(radius * std::sqrt(Random::Between(0, 1)), 0);
        degrees = around;
    } else if (shape != ParticleShape::Point) {
        const float height = shape == ParticleShape::Box ? area->y : 0;
        at = {Random::Between(-0.5f, 0.5f) * area->x, Random::Between(-0.5f, 0.5f) * height};
    }
    const Vector2 way = Matrix::Turn(degrees) * Vector2(Any(speed), 0);
    const float scale = place.right.Length();

    Particle one;
    one.at = place * at;
    // Taking the origin off leaves only the turn and scale of the place, as a speed has no
    // position.
    one.speed = place * way - place.origin;
    one.age = 0;
    one.life = Any(life);
    one.picture = Pictures().empty() ? -1 : Random::Range(0, static_cast<int>(Pictures().size()));
    const float own = one.picture < 0 ? 0 : Pictures()[static_cast<size_t>(one.picture)]->Size().x;
    one.size = (size->to > 0 ? Any(size) : own) * scale;
    one.turn = Any(turn);
    one.spin = Any(spin);
    one.gravity = Any(gravity) * scale;
    one.mix = Random::Between(0, 1);
    all_.push_back(one);
}

void Particles::Draw(DrawList& list, float alpha) {
    const std::vector<Sprite*>& pictures = Pictures();
    const ::Color from = Color(), to = color2->value_or(from);
    if (all_.empty() || pictures.empty() || alpha <= 0) return;
    const Matrix place = follows ? Object().World().Flat() : Matrix();
    list.SetGlow(glows);
    for (const Particle& one : all_) {
        const float part = one.age / one.life;
        const size_t frame = film ? static_cast<size_t>(part * pictures.size()) : static_cast<size_t>(std::max(0, one.picture));
        // A picture chosen before the setting changed may lie beyond a shorter list, hence the
        // limit.
        Sprite& picture = *pictures[std::min(frame, pictures.size() - 1)];
        const Vector2 own = picture.Size();
        const float width = one.size * (grow->IsEmpty() ? 1 : grow->At(part)[0]);
        if (width <= 0 || own.x <= 0) continue;
        ::Color color = Lerp(from, to, one.mix);
        color.a *= alpha;
        if (colors->IsEmpty()) {
            // Full until two thirds of the life are over, then down to nothing: at 0.9 of it, 0.3
            // is left.
            color.a *= std::min(1.0f, (1 - part) * 3);
        } else {
            const Curve::Value now = colors->At(part);
            color = color * ::Color{now[0], now[1], now[2], now[3]};
        }
        list.Draw(picture, place * Matrix::Move(one.at) * Matrix::Turn(one.turn),
                  Rect::Around({}, Vector2(width, width * own.y / own.x)), color);
    }
    list.SetGlow(false);
}
