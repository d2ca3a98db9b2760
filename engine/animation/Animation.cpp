/*
 * Plays clips by name, several at once, mixed by weight and layer. Each clip that is added gets a
 * state; a queued play gets a copy of that state, which is dropped when it is over. Play,
 * CrossFade and the queue all end in Start, which fades one state in and its rivals out. Advance
 * then moves the times on once a frame, starts what is due in the queue, writes the pose, and only
 * after that stops what has ended and calls the events.
 */
#include "engine/animation/Animation.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/core/Time.h"

namespace engine {

void Animation::Fields(FieldVisitor& f) {
  Component::Fields(f);
  f("m_Clip", m_Clip);
  f("m_Clips", m_Clips);
  f("m_PlayAutomatically", m_PlayAutomatically);
  f("m_Wrap", m_Wrap);
  f.Operation("Play", this, &Animation::PlayByName);
  f.Operation("Stop", this, static_cast<void (Animation::*)()>(&Animation::Stop));
}

// --- Clips

void Animation::OnLoaded() {
  // Loops over a copy, because AddClip removes from m_Clips and appends to it.
  for (const Ref<AnimationClip>& clip : std::vector<Ref<AnimationClip>>(m_Clips)) AddClip(clip);
  if (m_Clip) SetClip(m_Clip);
}

void Animation::SetClip(Ref<AnimationClip> clip) {
  m_Clip = std::move(clip);
  // Another clip of the same name is replaced; the same clip keeps its state.
  if (m_Clip && GetClip(m_Clip->Name()) != m_Clip) AddClip(m_Clip);
}

// Without a name the clip's own is used. Whatever had that name before goes first, along with its
// queued plays, so a name means one clip.
void Animation::AddClip(const Ref<AnimationClip>& clip, const std::string& name) {
  if (!clip) return;
  const std::string& called = name.empty() ? clip->Name() : name;
  RemoveClip(called);
  states_.emplace_back(new AnimationState(called, clip));
  // OnLoaded adds listed clips under their own names, so one that was added under another name
  // stays out of the list.
  if (called == clip->Name() && std::find(m_Clips.begin(), m_Clips.end(), clip) == m_Clips.end())
    m_Clips.push_back(clip);
}

void Animation::RemoveClip(const std::string& name) {
  std::erase_if(queue_, [&name](const Queued& queued) { return queued.state->Name() == name; });
  std::erase_if(states_, [&name](const Ref<AnimationState>& state) { return state->Name() == name; });
  std::erase_if(m_Clips, [&name](const Ref<AnimationClip>& clip) { return clip && clip->Name() == name; });
}

Ref<AnimationState> Animation::State(const std::string& name) const {
  // Queued copies share the name but are passed over: they vanish after playing, and settings made
  // on them would be lost.
  for (const Ref<AnimationState>& state : states_)
    if (state->Name() == name && !state->queued_) return state;
  return nullptr;
}

Ref<AnimationClip> Animation::GetClip(const std::string& name) const {
  Ref<AnimationState> state = State(name);
  return state ? state->Clip() : nullptr;
}

// --- Starting on its own

void Animation::OnEnable() {
  ClipPlayer::OnEnable();
  // Stays false until the first Advance, which lets SetPlayAutomatically take back a start that
  // hasn't been shown.
  advanced_ = false;
  if (m_PlayAutomatically && m_Clip) Play();
}

void Animation::OnDisable() {
  ClipPlayer::OnDisable();
  // Switching off only the component, with its object still active, leaves the states as they are.
  if (m_PlayAutomatically && !Owner().IsActive()) Stop();  // starts afresh when the object is back
}

void Animation::SetPlayAutomatically(bool automatically) {
  if (!automatically && m_PlayAutomatically && !advanced_) Stop();  // it started a moment ago; nobody saw it
  m_PlayAutomatically = automatically;
}

// --- Playing

bool Animation::Play(PlayMode mode) { return m_Clip && Play(m_Clip->Name(), mode); }
bool Animation::Play(const std::string& name, PlayMode mode) { return StartNow(name, 0, mode); }
bool Animation::CrossFade(const std::string& name, float seconds, PlayMode mode) {
  return StartNow(name, seconds, mode);
}

void Animation::PlayByName(std::string name) { name.empty() ? Play() : Play(name); }

bool Animation::StartNow(const std::string& name, float seconds, PlayMode mode) {
  Ref<AnimationState> state = State(name);
  if (!state) {
    Log::Warning(Format("{0} has no clip {1} to play.", OwnerName(), name), this);
    return false;
  }
  // What waits in this layer, or anywhere with kStopAll, is dropped; otherwise it would later cut
  // in on the clip started now.
  std::erase_if(queue_, [&](const Queued& queued) {
    return mode == PlayMode::kStopAll || queued.state->layer == state->layer;
  });
  Start(*state, seconds, mode);
  return true;
}

// Rivals are the enabled states of the same layer, or all with kStopAll. A state that already
// plays isn't woken again: it goes on from its present time and weight, so playing a running clip
// doesn't restart it.
void Animation::Start(AnimationState& state, float seconds, PlayMode mode) {
  for (const Ref<AnimationState>& other : states_)
    if (other != &state && other->enabled && (mode == PlayMode::kStopAll || other->layer == state.layer))
      other->Fade(0, seconds);
  if (!state.enabled) Wake(state);
  state.Fade(1, seconds);
}

void Animation::Wake(AnimationState& state) {
  // Empty slots no longer match the number of tracks, which makes WritePose bind them anew.
  if (!Mixer().Complete(state.slots_)) state.slots_.clear();  // the object may have changed since
  state.Start();
  // Both callers fade right after this, so the clip rises from nothing.
  state.weight = 0;
}

// Leaves other states and the queue alone. A weight of 0 for a clip that isn't playing succeeds
// without waking it.
bool Animation::Blend(const std::string& name, float weight, float seconds) {
  Ref<AnimationState> state = State(name);
  if (!state) return false;
  if (!state->enabled) {
    if (weight <= 0) return true;
    Wake(*state);
  }
  state->Fade(weight, seconds);
  return true;
}

Ref<AnimationState> Animation::PlayQueued(const std::string& name, QueueMode queue, PlayMode mode) {
  return CrossFadeQueued(name, 0, queue, mode);
}

Ref<AnimationState> Animation::CrossFadeQueued(const std::string& name, float seconds, QueueMode queue,
                                               PlayMode mode) {
  Ref<AnimationState> original = State(name);
  if (!original) {
    Log::Warning(Format("{0} has no clip {1} to queue.", OwnerName(), name), this);
    return nullptr;
  }
  // A state of its own lets a clip follow, or fade over, itself; the settings are those of the
  // original at this moment.
  Ref<AnimationState> state(new AnimationState(name, original->Clip()));
  state->queued_ = true;
  state->speed = original->speed;
  state->layer = original->layer;
  state->wrap = original->wrap;
  state->mask_ = original->mask_;
  state->slots_ = original->slots_;
  states_.push_back(state);
  if (queue == QueueMode::kPlayNow) {
    std::erase_if(queue_, [&](const Queued& q) {
      return mode == PlayMode::kStopAll || q.state->layer == state->layer;
    });
    Start(*state, seconds, mode);
  } else {
    queue_.push_back({state, seconds, mode});
    // Run at once, so that with nothing in the way it starts now and not in the next Advance.
    RunQueue();
  }
  return state;
}

// Nobody before it waits, and those that play are over when its fade is.
bool Animation::IsDue(size_t index) const {
  const Queued& next = queue_[index];
  auto concerns = [&next](const AnimationState& other) {
    return next.mode == PlayMode::kStopAll || other.layer == next.state->layer;
  };
  for (size_t i = 0; i < index; ++i)
    if (concerns(*queue_[i].state)) return false;
  for (const Ref<AnimationState>& other : states_) {
    // A state already on its way to 0 holds nobody up.
    bool leaving = other->fadeLeft_ > 0 && other->fadeTarget_ <= 0;
    if (!other->enabled || other->ended_ || leaving || !concerns(*other)) continue;
    // A loop never ends by itself, and at speed 0 a clip never arrives, so what is queued behind
    // them waits until they are stopped or faded out.
    if (WrapOf(*other) != ClipWrap::kOnce || other->speed == 0) return false;
    // Running backwards, the way left is the time itself. At 1.5 of 2 seconds and speed 2, 0.5 is
    // left and takes 0.25 s: a fade of 0.3 s may begin, one of 0.1 s still waits.
    float way = other->speed > 0 ? other->Length() - other->Time() : other->Time();
    if (way / std::abs(other->speed) > next.seconds) return false;
  }
  return true;
}

void Animation::RunQueue() {
  for (size_t i = 0; i < queue_.size();) {
    if (!IsDue(i)) {
      ++i;
      continue;
    }
    // Copied before it is erased. `i` stays, since the next entry moves into its place; that one
    // now finds the state just started in its way if they are rivals.
    Queued next = queue_[i];
    queue_.erase(queue_.begin() + i);
    Start(*next.state, next.seconds, next.mode);
  }
}

void Animation::Stop() {
  queue_.clear();
  for (const Ref<AnimationState>& state : states_) state->Stop();
}

void Animation::Stop(const std::string& name) {
  std::erase_if(queue_, [&name](const Queued& queued) { return queued.state->Name() == name; });
  for (const Ref<AnimationState>& state : states_)
    if (state->Name() == name) state->Stop();
}

void Animation::Rewind() {
  for (const Ref<AnimationState>& state : states_) state->SetTime(0);
}

void Animation::Rewind(const std::string& name) {
  for (const Ref<AnimationState>& state : states_)
    if (state->Name() == name) state->SetTime(0);
}

bool Animation::IsPlaying() const {
  return std::any_of(states_.begin(), states_.end(), [](auto& state) { return state->enabled; });
}

bool Animation::IsPlaying(const std::string& name) const {
  return std::any_of(states_.begin(), states_.end(),
                     [&](auto& s) { return s->enabled && s->Name() == name; });
}

// --- Each frame

ClipWrap Animation::WrapOf(const AnimationState& state) const {
  // The state's own choice comes first, then this component's, then the clip's.
  for (ClipWrap wrap : {state.wrap, m_Wrap, state.Clip()->Wrap()})
    if (wrap != ClipWrap::kDefault) return wrap;
  return ClipWrap::kOnce;
}

void Animation::Advance() {
  advanced_ = true;
  std::vector<const ClipEvent*> events;
  float seconds = Time::DeltaTime();
  for (const Ref<AnimationState>& state : states_) {
    if (state->enabled) state->StepFade(seconds);
    // Asked again, in case the fade has just switched the state off.
    if (state->enabled) state->Advance(seconds, WrapOf(*state), events);
  }
  // Before the pose, so that a clip started here already takes part in it.
  RunQueue();
  WritePose(Switches());
  // After the pose, so that the end of a clip is still written once.
  for (const Ref<AnimationState>& state : states_)
    if (state->ended_) state->Stop();
  // Queued copies go once they neither play nor wait.
  std::erase_if(states_, [this](const Ref<AnimationState>& state) {
    auto waits = [&state](const Queued& queued) { return queued.state == state; };
    return state->queued_ && !state->enabled && std::none_of(queue_.begin(), queue_.end(), waits);
  });
  // Last, because whoever is called may play or remove clips, which would change states_ within
  // the loops above.
  Call(events);
}

void Animation::WritePose(std::vector<PendingSwitch>& switches) {
  std::vector<AnimationState*> playing;
  for (const Ref<AnimationState>& state : states_)
    if (state->enabled) playing.push_back(state.Get());
  // With nothing playing, nothing is written and objects stay as they were left.
  if (playing.empty()) return;
  // Highest layer first; stable, so that states of one layer keep the order in which they were
  // added.
  std::stable_sort(playing.begin(), playing.end(), [](auto* a, auto* b) { return a->layer > b->layer; });
  for (size_t i = 0; i < playing.size(); ++i) {
    AnimationState& state = *playing[i];
    // With layers 1, 1, 0 this happens once, before the third state.
    if (i > 0 && playing[i - 1]->layer != state.layer) Mixer().NextLayer();
    if (state.slots_.size() != state.Clip()->Tracks().size()) {
      state.slots_ = Mixer().Bind(*state.Clip());
      Mixer().Restrict(state.slots_, state.mask_);
    }
    Mixer().Add(*state.Clip(), state.slots_, ClipTimeAt(state.time_, state.Length(), WrapOf(state)),
                state.weight);
  }
  Mixer().Write(PoseMixer::Missing::kLeave, switches);
}

// Shows the present times without moving them on, and runs the switches itself, as no Advance is
// there to hand them over.
void Animation::Sample() {
  std::vector<PendingSwitch> switches;
  WritePose(switches);
  Run(std::move(switches));
}

}  // namespace engine
