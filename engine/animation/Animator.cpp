/*
 * Runs a controller's states on an object: Build turns the graph into parameters and layers of
 * states, which Advance then moves. For each layer, Run moves the playing states, ends finished
 * fades, tries the transitions and reports to the behaviours; after that, Pose mixes the clips of
 * the layers, and the events are called. Play, the cross-fades and the transitions all switch
 * states through Go, which keeps the list of playing states in order, oldest first. Conditions,
 * blends and speeds read the same set of parameters.
 */
#include "engine/animation/Animator.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/core/Time.h"

namespace engine {

namespace {
constexpr float kShortestState = 1 / 60.0f;  // a pose without motion
constexpr size_t kMostPlaying = 4;           // fades over fades; what lies deeper isn't seen
}  // namespace

void Animator::Fields(FieldVisitor& f) {
  Component::Fields(f);
  f("m_Controller", m_Controller);
  f("m_Speed", m_Speed);
  f("m_UnscaledTime", m_UnscaledTime);
  f.Operation("SetTrigger", this, &Animator::SetTriggerByName);
}

// FNV-1a.
int Animator::Hash(std::string_view name) {
  uint32_t hash = 2166136261u;
  for (char c : name) hash = (hash ^ static_cast<uint8_t>(c)) * 16777619u;
  // 0 stays free, since a state without a tag has 0 as its tag hash.
  return hash ? static_cast<int>(hash) : 1;
}

// --- What the controller says

void Animator::SetController(Ref<AnimatorController> controller) {
  m_Controller = std::move(controller);
  if (m_Controller != built_) Build();
}

void Animator::Build() {
  // The layers and states below point into the graph, so this reference has to last as long as
  // they do.
  built_ = m_Controller;
  bound_ = false;
  parameters_.clear();
  layers_.clear();
  if (!built_) return;
  const AnimatorGraph& graph = built_->Graph();
  for (const AnimatorParameter& data : graph.parameters)
    parameters_.push_back({Hash(data.name), data.kind, data.start});
  for (const AnimatorLayer& data : graph.layers) {
    Layer& layer = layers_.emplace_back(Layer{&data, data.weight});
    for (const AnimatorStateData& state : data.states) layer.states.push_back(MakeState(data, state));
  }
  Restart();
}

Animator::State Animator::MakeState(const AnimatorLayer& layer, const AnimatorStateData& data) {
  // Both hashes are kept, so that "Idle" and "Base Layer.Idle" find the same state.
  State state{&data, Hash(data.name), Hash(layer.name + "." + data.name),
              data.tag.empty() ? 0 : Hash(data.tag)};
  for (const AnimatorMotion& motion : data.motions) {
    Ref<AnimationClip> clip = built_->FindClip(motion.clip);
    if (clip)
      state.motions.push_back({clip, motion.at});
    else
      Log::Error(
          Format("State {0} of {1} shows a clip {2}, which is missing.", data.name, OwnerName(), motion.clip),
          this);
  }
  // The first clip that was found decides for the whole blend; if it names no wrap, the state
  // plays once.
  if (!state.motions.empty() && state.motions[0].clip->Wrap() != ClipWrap::kDefault)
    state.wrap = state.motions[0].clip->Wrap();
  // Matched by the state's name alone, so states of the same name in two layers each get a copy.
  // The copies belong to this animator: what a behaviour stores in its own fields doesn't reach
  // the controller's entry.
  for (const AnimatorController::Behaviour& entry : built_->Behaviours()) {
    if (!entry.behaviour || entry.state != data.name) continue;
    auto* copy = dynamic_cast<StateBehaviour*>(entry.behaviour->GetType().make());
    CopyFields(*entry.behaviour, *copy);
    state.behaviours.emplace_back(copy);
  }
  return state;
}

// All clips at once, so that values that the first states don't animate are known to be at rest.
void Animator::BindClips() {
  for (Layer& layer : layers_) {
    PoseMixer::Mask mask;
    for (const std::string& path : layer.data->mask)
      if (Ref<SceneObject> object = Owner().FindChild(path)) mask.parts.push_back({Watch(object->GetLife())});
    for (State& state : layer.states)
      for (Motion& motion : state.motions) {
        motion.slots = Mixer().Bind(*motion.clip);
        Mixer().Restrict(motion.slots, mask);
      }
  }
  bound_ = true;
}

void Animator::Restart() {
  // Each layer goes back to its first state at lap 0, fully faded in. told is false again, so
  // OnStateEnter comes anew. Parameters other than triggers keep their values.
  for (Layer& layer : layers_) layer.playing.assign(layer.states.empty() ? 0 : 1, Playing{0});
  for (Parameter& parameter : parameters_)
    if (parameter.kind == AnimatorParameter::Kind::kTrigger) parameter.value = 0;
}

void Animator::OnDisable() {
  ClipPlayer::OnDisable();
  if (built_ && !Owner().IsActive()) Restart();  // at the end its controller may be gone already
}

// --- Parameters

const Animator::Parameter* Animator::Find(int id) const {
  for (const Parameter& parameter : parameters_)
    if (parameter.id == id) return &parameter;
  return nullptr;
}

float Animator::Read(int id) const {
  const Parameter* parameter = Find(id);
  return parameter ? parameter->value : 0;
}

void Animator::Write(int id, float value) {
  // Find is const because Read needs it so; the cast only takes back a const that this method
  // doesn't have. An unknown id changes nothing.
  if (const Parameter* parameter = Find(id)) const_cast<Parameter*>(parameter)->value = value;
}

// --- States

int Animator::FindState(int id, int layer) const {
  if (layer < 0 || layer >= LayerCount()) return -1;
  const std::vector<State>& states = layers_[layer].states;
  auto found = std::find_if(states.begin(), states.end(),
                            [id](auto& s) { return s.nameHash == id || s.pathHash == id; });
  return found == states.end() ? -1 : static_cast<int>(found - states.begin());
}

bool Animator::Play(int id, int layer, float normalizedTime) {
  int state = FindState(id, layer);
  if (state < 0) return false;
  const std::vector<Playing>& playing = layers_[layer].playing;
  // With the default of -1, a state that plays alone is left as it is. A time of 0 or more
  // restarts it, and during a transition the jump is made in any case.
  if (normalizedTime >= 0 || playing.size() != 1 || playing[0].state != state)
    Go(layer, state, 0, std::max(normalizedTime, 0.0f));
  return true;
}

bool Animator::CrossFade(int id, float seconds, int layer, float normalizedTime) {
  int state = FindState(id, layer);
  if (state >= 0) Go(layer, state, seconds, normalizedTime);
  return state >= 0;
}

bool Animator::CrossFadeNormalized(int id, float share, int layer, float normalizedTime) {
  return FindState(id, layer) >= 0 && CrossFade(id, share * Current(layer).length, layer, normalizedTime);
}

void Animator::Go(int layer, int state, float seconds, float laps) {
  std::vector<Playing>& playing = layers_[layer].playing;
  // How many of the oldest have to go: all for a hard cut, one when kMostPlaying are there
  // already, else none.
  size_t leave = seconds <= 0 ? playing.size() : playing.size() >= kMostPlaying ? 1 : 0;
  for (size_t i = 0; i < leave; ++i) Tell(layer, playing[i], &StateBehaviour::OnStateExit);
  playing.erase(playing.begin(), playing.begin() + leave);
  // A hard cut starts fully faded in, so Move never divides by its 0 seconds.
  playing.push_back({state, laps, seconds <= 0 ? 1.0f : 0.0f, seconds});
}

bool Animator::InTransition(int layer) const {
  return layer >= 0 && layer < LayerCount() && layers_[layer].playing.size() > 1;
}

AnimatorStateInfo Animator::Current(int layer) const {
  if (layer < 0 || layer >= LayerCount() || layers_[layer].playing.empty()) return {};
  const std::vector<Playing>& playing = layers_[layer].playing;
  // The last but one is the state being left: with A, B and C in the list, C is next and B is
  // current.
  return InfoOf(layers_[layer], playing[playing.size() > 1 ? playing.size() - 2 : 0]);
}

AnimatorStateInfo Animator::Next(int layer) const {
  return InTransition(layer) ? InfoOf(layers_[layer], layers_[layer].playing.back()) : AnimatorStateInfo();
}

AnimatorStateInfo Animator::InfoOf(const Layer& layer, const Playing& playing) const {
  const State& state = layer.states[playing.state];
  bool loop = state.wrap == ClipWrap::kLoop || state.wrap == ClipWrap::kPingPong;
  return {
      state.nameHash, state.pathHash, state.tagHash, static_cast<float>(playing.laps), LengthOf(state), loop};
}

int Animator::LayerIndex(std::string_view name) const {
  for (int i = 0; i < LayerCount(); ++i)
    if (layers_[i].data->name == name) return i;
  return -1;
}

void Animator::SetLayerWeight(int layer, float weight) {
  if (layer >= 0 && layer < LayerCount()) layers_[layer].weight = weight;
}

// How much each clip of the state counts, as the blend's parameter stands.
std::vector<float> Animator::WeightsOf(const State& state) const {
  const std::vector<Motion>& motions = state.motions;
  std::vector<float> weights(motions.size(), 0.0f);
  if (motions.empty()) return weights;
  float value = state.data->blend.empty() ? 0 : Read(Hash(state.data->blend));
  // Needs the motions in rising order of at. With clips at 0, 1 and 3, a value of 2 stops at the
  // third, and the second and third get 0.5 each; 5 gives all to the third, -1 all to the first.
  size_t next = 0;
  while (next < motions.size() && motions[next].at <= value) ++next;
  if (next == 0 || next == motions.size()) {
    weights[next == 0 ? 0 : next - 1] = 1;
  } else {
    weights[next] = InverseLerp(motions[next - 1].at, motions[next].at, value);
    weights[next - 1] = 1 - weights[next];
  }
  return weights;
}

float Animator::LengthOf(const State& state) const {
  float length = 0;
  std::vector<float> weights = WeightsOf(state);
  for (size_t i = 0; i < weights.size(); ++i) length += weights[i] * state.motions[i].clip->Length();
  // Also keeps Move from dividing by 0 when a state has no clips.
  return std::max(length, kShortestState);
}

// --- Each frame

void Animator::Advance() {
  if (!m_Controller) return;
  if (!bound_) BindClips();
  std::vector<const ClipEvent*> events, unseen;  // what a layer without weight does, nobody notices
  float seconds = (m_UnscaledTime ? Time::UnscaledDeltaTime() : Time::DeltaTime()) * m_Speed;
  // Layers run in order and share the parameters: a trigger that a lower layer uses up is no
  // longer set for those above.
  for (int i = 0; i < LayerCount(); ++i) Run(i, seconds, i == 0 || layers_[i].weight > 0 ? events : unseen);
  for (int i = LayerCount(); i-- > 0;) {
    // The lowest layer counts in full, whatever weight it was given.
    Pose(layers_[i], i == 0 ? 1 : layers_[i].weight);
    if (i > 0) Mixer().NextLayer();
  }
  Mixer().Write(PoseMixer::Missing::kRest, Switches());
  Call(events);
}

void Animator::Run(int index, float seconds, std::vector<const ClipEvent*>& events) {
  Layer& layer = layers_[index];
  if (layer.playing.empty()) return;
  double before = layer.playing.back().laps;
  for (Playing& playing : layer.playing) Move(layer, playing, seconds, events);
  if (layer.playing.back().fade >= 1) {
    for (size_t i = 0; i + 1 < layer.playing.size(); ++i)
      Tell(index, layer.playing[i], &StateBehaviour::OnStateExit);
    layer.playing.erase(layer.playing.begin(), layer.playing.end() - 1);
  }
  // Parameters can't interrupt a fade that is under way; Play and CrossFade can.
  if (layer.playing.size() == 1) TryTransitions(index, before);
  for (Playing& playing : layer.playing)
    Tell(index, playing,
         std::exchange(playing.told, true) ? &StateBehaviour::OnStateUpdate : &StateBehaviour::OnStateEnter);
}

void Animator::Move(Layer& layer, Playing& playing, float seconds, std::vector<const ClipEvent*>& events) {
  const State& state = layer.states[playing.state];
  float speed = state.data->speed;
  if (!state.data->speedParameter.empty()) speed *= Read(Hash(state.data->speedParameter));
  const double before = playing.laps;
  // Counting in laps keeps blended clips of unequal length in step: 0.5 s in a state of 2 s is
  // 0.25 laps for each of its clips.
  playing.laps += seconds * speed / LengthOf(state);
  // Fades go forward even when time runs backwards, hence abs; the state's own speed doesn't count
  // here.
  if (playing.fade < 1) playing.fade = std::min(playing.fade + std::abs(seconds) / playing.fadeSeconds, 1.0f);
  // Of clips that are blended, the strongest one speaks for all.
  std::vector<float> weights = WeightsOf(state);
  if (weights.empty()) return;
  const AnimationClip& clip =
      *state.motions[std::max_element(weights.begin(), weights.end()) - weights.begin()].clip;
  FindEvents(clip, before * clip.Length(), playing.laps * clip.Length(), state.wrap, events);
}

void Animator::TryTransitions(int index, double before) {
  Layer& layer = layers_[index];
  const Playing& playing = layer.playing.back();
  const State& state = layer.states[playing.state];
  for (const AnimatorTransition& transition : layer.data->transitions) {
    if (!transition.from.empty() && transition.from != state.data->name) continue;
    // From any state to itself only when somebody asks for it anew.
    if (transition.from.empty() && transition.to == state.data->name && !UseTriggers(transition, false))
      continue;
    if (!Holds(transition, state, before, playing.laps)) continue;
    // Only now, so that a trigger stays set while another condition of the transition still fails.
    UseTriggers(transition, true);
    float seconds = transition.duration * (transition.inSeconds ? 1 : LengthOf(state));
    // Go changes the list that playing refers to, so playing must not be read after this.
    Go(index, FindState(Hash(transition.to), index), seconds, transition.offset);
    return;
  }
}

bool Animator::Holds(const AnimatorTransition& transition, const State& state, double before,
                     double laps) const {
  // A negative exit time means none. For 0.75 in a loop, moving from lap 1.7 to 1.8 raises the
  // floor from 0 to 1, so it was passed; a state that doesn't loop qualifies at every lap from
  // 0.75 on.
  if (transition.exitTime >= 0) {
    bool loop = state.wrap == ClipWrap::kLoop || state.wrap == ClipWrap::kPingPong;
    // In every lap of a loop anew, else from then on.
    bool passed = std::floor(laps - transition.exitTime) > std::floor(before - transition.exitTime);
    if (loop ? !passed : laps < transition.exitTime) return false;
  }
  return std::all_of(transition.conditions.begin(), transition.conditions.end(),
                     [this](auto& c) { return Holds(c); });
}

bool Animator::Holds(const AnimatorCondition& condition) const {
  using Test = AnimatorCondition::Test;
  float value = Read(Hash(condition.parameter));
  switch (condition.test) {
    case Test::kIf:
      return value != 0;
    case Test::kIfNot:
      return value == 0;
    case Test::kGreater:
      return value > condition.value;
    case Test::kLess:
      return value < condition.value;
    case Test::kEqual:
      return value == condition.value;
    case Test::kNotEqual:
      return value != condition.value;
  }
  return false;
}

bool Animator::UseTriggers(const AnimatorTransition& transition, bool use) {
  bool any = false;
  for (const AnimatorCondition& condition : transition.conditions) {
    const Parameter* parameter = Find(Hash(condition.parameter));
    if (!parameter || parameter->kind != AnimatorParameter::Kind::kTrigger) continue;
    // Counts whether or not the trigger is set; with use false, the call only asks.
    any = true;
    if (use) Write(parameter->id, 0);
  }
  return any;
}

void Animator::Pose(const Layer& layer, float weight) {
  for (size_t i = layer.playing.size(); i-- > 0;) {
    const Playing& playing = layer.playing[i];
    const State& state = layer.states[playing.state];
    // Newest first: each takes its fade of what is left, and the oldest takes all the rest, so the
    // shares add up to the layer's weight. With weight 1 and B and C both faded in by half over A,
    // C gets 0.5, B 0.25 and A 0.25.
    float share = weight * (i == 0 ? 1 : playing.fade);
    weight -= share;
    std::vector<float> weights = WeightsOf(state);
    for (size_t m = 0; m < weights.size(); ++m) {
      const AnimationClip& clip = *state.motions[m].clip;
      float time = ClipTimeAt(playing.laps * clip.Length(), clip.Length(), state.wrap);
      Mixer().Add(clip, state.motions[m].slots, time, share * weights[m]);
    }
  }
}

void Animator::Tell(int layer, const Playing& playing, Hook hook) {
  // Taken now, because Go and Run erase the entry right after telling of an exit. The lambda holds
  // its own copies of the info and of the reference to the behaviour.
  AnimatorStateInfo info = InfoOf(layers_[layer], playing);
  for (const Ref<StateBehaviour>& behaviour : layers_[layer].states[playing.state].behaviours)
    Later(Action(this, [=, this] { ((*behaviour).*hook)(*this, info, layer); }));
}

}  // namespace engine
