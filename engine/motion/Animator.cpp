#include "engine/motion/Animator.h"

#include <algorithm>
#include <cmath>

#include "engine/data/Json.h"
#include "engine/data/Problem.h"
#include "engine/motion/AnimatorChannel.h"
#include "engine/motion/AnimatorState.h"
#include "engine/time/Clock.h"
#include "engine/ui/Image.h"

COMPONENT(Animator, SetTrigger);

namespace {

constexpr double Tolerance = 1e-6;

constexpr std::pair<AnimatorChannel::Kind, Curve AnimatorKey::*> curves[] = {
    {AnimatorChannel::Active, &AnimatorKey::Active}, {AnimatorChannel::At, &AnimatorKey::At},
    {AnimatorChannel::Turn, &AnimatorKey::Turn},     {AnimatorChannel::Scale, &AnimatorKey::Scale},
    {AnimatorChannel::Size, &AnimatorKey::Size},     {AnimatorChannel::Color, &AnimatorKey::Color},
    {AnimatorChannel::Alpha, &AnimatorKey::Alpha},   {AnimatorChannel::Fill, &AnimatorKey::Fill},
};

SceneObject* Below(SceneObject& object, std::string_view path) {
    if (path.empty()) return &object;
    if (Ref<SceneObject> found = object.Find(path)) return found.Get();
    for (SceneObject* child : object.Children())
        if (SceneObject* found = Below(*child, path)) return found;
    return nullptr;
}

const std::string nothing;

}

float AnimatorState::Length() const {
    float length = Time;
    if (length > 0) return length;
    for (const AnimatorEvent& event : Events) length = std::max(length, event.At);
    for (const AnimatorKey& key : Keys) {
        for (const auto& [kind, curve] : curves)
            if (!(key.*curve).IsEmpty()) length = std::max(length, (key.*curve).times.back());
        if (!key.Sprite.IsEmpty()) length = std::max(length, key.Sprite.times.back());
    }
    return length;
}

struct Animator::Track {
    size_t channel;
    const Curve* curve;
    const NameCurve* names;
};

struct Animator::Layer {
    int number;
    int state = -1;
    double time = 0;  // in the state; loops go on counting
    double since = 0;
    size_t event = 0;
    bool isOver = false;
    unsigned run = 0;
    std::unique_ptr<Signal> ended;
};

Animator::Animator()
    : states_("state"), skins_("skin"), start_("start"), wears_("wears"), speed_("speed", 1), realTime_("realTime") {}
Animator::~Animator() = default;

// ---- Its states ----

void Animator::OnCreate() {
    const List<AnimatorState>& states = States();
    tracks_.resize(states.size());
    for (int i = 0; i < states.Count(); ++i) {
        const AnimatorState& state = states[i];
        if (std::none_of(layers_.begin(), layers_.end(), [&](const Layer& layer) { return layer.number == state.Layer; }))
            layers_.push_back({state.Layer});
        for (const AnimatorKey& key : state.Keys) {
            for (const auto& [kind, curve] : curves)
                if (!(key.*curve).IsEmpty()) AddTrack(i, kind, key.Of, &(key.*curve), nullptr);
            if (!key.Sprite.IsEmpty()) AddTrack(i, AnimatorChannel::Picture, key.Of, nullptr, &key.Sprite);
        }
    }
    std::sort(layers_.begin(), layers_.end(), [](const Layer& a, const Layer& b) { return a.number < b.number; });
    if (!wears_->empty()) SetSkin(wears_.Get());
}

void Animator::AddTrack(int state, int kind, const std::string& of, const Curve* curve, const NameCurve* names) {
    SceneObject* object = Below(Object(), of);
    const int layer = States()[state].Layer;
    size_t place = 0;
    while (place < channels_.size() &&
           (channels_[place].kind != kind || channels_[place].layer != layer || channels_[place].object != Ref(object)))
        ++place;
    if (object && place == channels_.size())
        channels_.emplace_back(static_cast<AnimatorChannel::Kind>(kind), layer, *object, object == &Object());
    if (!object || !channels_[place].IsThere()) {
        if (object) channels_.pop_back();
        return Fault("the state " + States()[state].Name + " changes what \"" + of + "\" doesn't have");
    }
    tracks_[static_cast<size_t>(state)].push_back({place, curve, names});
}

const List<AnimatorState>& Animator::States() const {
    static const List<AnimatorState> none;
    return states_.Get() ? *states_.Get() : none;
}

void Animator::Fault(const std::string& what) const { ReportProblem("Animator of \"" + Name() + "\"", what); }

int Animator::Find(std::string_view state) const {
    return States().IndexWhere([&](const AnimatorState& one) { return one.Name == state; });
}
bool Animator::Has(std::string_view state) const { return Find(state) >= 0; }
float Animator::Length(std::string_view state) const {
    const int index = Find(state);
    return index < 0 ? 0 : States()[index].Length();
}

Animator::Layer& Animator::LayerOf(int state) {
    const int number = States()[state].Layer;
    return *std::find_if(layers_.begin(), layers_.end(), [&](const Layer& layer) { return layer.number == number; });
}

// ---- What plays ----

double Animator::Now() const { return realTime_ ? Clock::RealNow() : Clock::Now(); }

void Animator::OnEnable() {
    last_ = Now();
    // After it was switched off by itself it goes on; with its object it begins again.
    if (!std::exchange(isHeld_, false)) StartAll();
}

void Animator::OnDisable() {
    isHeld_ = !IsEnabled();
    for (Layer& layer : layers_) layer.ended = nullptr;
}

void Animator::StartAll() {
    const int start = Find(start_.Get());
    for (Layer& layer : layers_) {
        const bool isStart = start >= 0 && &LayerOf(start) == &layer;
        Start(layer, isStart ? start : States().IndexWhere([&](auto& state) { return state.Layer == layer.number; }));
    }
    for (size_t i = 0; i < flags_.size(); ++i) StartOn(flags_[i]);
}

void Animator::Reset() {
    if (IsOn()) return StartAll();
    for (AnimatorChannel& channel : channels_) channel.Restore();
    isHeld_ = false;
}

void Animator::Start(Layer& layer, int state, float from) {
    const AnimatorState& now = States()[state];
    const auto& tracks = tracks_[static_cast<size_t>(state)];
    for (size_t i = 0; i < channels_.size(); ++i)
        if (channels_[i].layer == layer.number &&
            std::none_of(tracks.begin(), tracks.end(), [&](const Track& track) { return track.channel == i; }))
            channels_[i].Restore();
    layer.state = state;
    layer.time = from * now.Length();
    layer.since = Now();
    layer.event = 0;
    while (layer.event < now.Events.size() && now.Events[layer.event].At < layer.time) ++layer.event;
    layer.isOver = false;
    ++layer.run;
    layer.ended = nullptr;
    Show(layer);
}

Animator::Playing Animator::Play(std::string_view state, std::optional<float> from) {
    const int index = Find(state);
    if (index < 0) Fault("there is no state " + std::string(state));
    if (index < 0 || !IsOn()) return {nullptr, 0, 0};
    Layer& layer = LayerOf(index);
    if (layer.state != index || from || !States()[index].Loop) Start(layer, index, from.value_or(0));
    return {this, static_cast<int>(&layer - layers_.data()), layer.run};
}

void Animator::StartOn(std::string_view condition) {
    if (!IsOn()) return;
    for (Layer& layer : layers_) {
        const int state = States().IndexWhere(
            [&](const AnimatorState& one) { return one.Layer == layer.number && !one.On.empty() && one.On == condition; });
        if (state >= 0) Start(layer, state);
    }
}

void Animator::SetTrigger(std::string name) { StartOn(name); }

void Animator::SetFlag(const std::string& name, bool on) {
    const auto flag = std::find(flags_.begin(), flags_.end(), name);
    if (on == (flag != flags_.end())) return;
    if (on)
        flags_.push_back(name);
    else
        flags_.erase(flag);
    StartOn(on ? name : "!" + name);
}

void Animator::OnFrame() {
    const double now = Now(), last = std::exchange(last_, now);
    for (size_t i = 0; i < layers_.size() && IsOn(); ++i) {
        const double passed = (now - std::max(last, layers_[i].since)) * speed_;
        if (passed > 0 && !layers_[i].isOver) Pass(layers_[i], passed);
    }
}

void Animator::Pass(Layer& layer, double seconds) {
    // At high speed several states can begin and end in one frame; a circle of empty ones must not hold it up.
    for (int rounds = 0; rounds < 20; ++rounds) {
        const AnimatorState& state = States()[layer.state];
        const unsigned run = layer.run;
        const double length = state.Length(),
                     begun = state.Loop && length > 0 ? std::floor(layer.time / length + Tolerance) * length : 0;
        const double end = begun + length;
        const double until = std::min(layer.time + seconds, end);
        seconds -= until - layer.time;
        layer.time = until;
        Show(layer);
        while (layer.event < state.Events.size() && begun + state.Events[layer.event].At <= until + Tolerance) {
            CallOperation(Object(), state.Events[layer.event++].Call);
            if (layer.run != run || !IsOn()) return;
        }
        if (until < end - Tolerance) return;

        const std::unique_ptr<Signal> ended = std::move(layer.ended);
        const int next = state.Next.empty() ? -1 : Find(state.Next);
        if (state.Loop && length > 0)
            layer.time = end, layer.event = 0;
        else if (next >= 0)
            Start(layer, next);
        else
            layer.isOver = true;
        if (ended) {
            const unsigned now = layer.run;
            ended->Raise();
            if (layer.run != now || !IsOn()) return;
        }
        if (layer.isOver || seconds <= 0) return;
    }
}

void Animator::Show(const Layer& layer) {
    const AnimatorState& state = States()[layer.state];
    const double length = state.Length();
    const float time =
        static_cast<float>(state.Loop && length > 0 && layer.time > length ? std::fmod(layer.time, length) : layer.time);
    for (const Track& track : tracks_[static_cast<size_t>(layer.state)]) {
        AnimatorChannel& channel = channels_[track.channel];
        if (!channel.IsThere()) continue;
        if (track.curve)
            channel.Show(*track.curve, time);
        else
            channel.Show(*track.names, time);
    }
}

int Animator::LayerCount() const { return static_cast<int>(layers_.size()); }

const std::string& Animator::Current(int layer) const {
    if (layer < 0 || layer >= LayerCount() || layers_[static_cast<size_t>(layer)].state < 0) return nothing;
    return States()[layers_[static_cast<size_t>(layer)].state].Name;
}

float Animator::Part(int layer) const {
    if (layer < 0 || layer >= LayerCount() || layers_[static_cast<size_t>(layer)].state < 0) return 1;
    const Layer& it = layers_[static_cast<size_t>(layer)];
    const float length = States()[it.state].Length();
    return it.isOver || length <= 0 ? 1 : static_cast<float>(it.time / length);
}

bool Animator::IsPlaying() const {
    for (int layer = 0; IsOn() && layer < LayerCount(); ++layer)
        if (Part(layer) < 1) return true;
    return false;
}

void Animator::SetSkin(std::string_view name) {
    const Shared<List<AnimatorSkin>>& skins = skins_;
    const AnimatorSkin* skin = skins ? skins->Find([&](const AnimatorSkin& one) { return one.Name == name; }) : nullptr;
    if (!skin) return Fault("there is no skin " + std::string(name));
    for (const AnimatorWear& wear : skin->Wears) {
        SceneObject* object = Below(Object(), wear.Of);
        Ref<Image> image = object ? object->Get<Image>() : nullptr;
        if (!image) {
            Fault("the skin " + skin->Name + " dresses no picture \"" + wear.Of + "\"");
            continue;
        }
        image->SetSprite(wear.Sprite);
        for (AnimatorChannel& channel : channels_)
            if (channel.kind == AnimatorChannel::Picture && channel.object == Ref(object)) channel.SetRest(wear.Sprite);
    }
}

// ---- Waiting for the end ----

bool Animator::Playing::await_ready() const {
    if (!animator_ || !animator_->IsOn()) return true;
    const Layer& layer = animator_->layers_[static_cast<size_t>(layer_)];
    return layer.run != run_ || layer.isOver || animator_->Part(layer_) >= 1;
}

Signal& Animator::Playing::Ended() const {
    Layer& layer = animator_->layers_[static_cast<size_t>(layer_)];
    if (!layer.ended) layer.ended = std::make_unique<Signal>();
    return *layer.ended;
}
