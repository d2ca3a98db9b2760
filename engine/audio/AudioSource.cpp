/*
 * Turns play calls on a source into voices of the mix. Play and its relatives only note a start
 * frame and a start sample and enter the source in a shared list; UpdateAll then makes the voice
 * at the end of the frame and copies the current volume, place, pitch and bus to the clip's voice
 * and the one-shots. One-shots get their voices at once, but their settings come the same way.
 * Setters therefore take effect with the next update, while stopping marks the voice directly.
 */
#include "engine/audio/AudioSource.h"

#include <algorithm>
#include <cmath>

#include "engine/audio/AudioListener.h"
#include "engine/audio/AudioLowPass.h"
#include "engine/audio/AudioMixer.h"
#include "engine/audio/AudioOutput.h"
#include "engine/audio/Bus.h"
#include "engine/audio/SoundLoader.h"
#include "engine/audio/SoundMix.h"
#include "engine/audio/StreamedSamples.h"

namespace engine {

// Those that may have a voice.
static std::vector<AudioSource*> sounding;

AudioSource::AudioSource() = default;
// The list holds bare pointers, so a source must leave it before it is gone.
AudioSource::~AudioSource() { std::erase(sounding, this); }

void AudioSource::Fields(FieldVisitor& f) {
  Component::Fields(f);
  f("m_Clip", m_Clip);
  f("m_Group", m_Group);
  f("m_PlayOnStart", m_PlayOnStart);
  f("m_Loop", m_Loop);
  f("m_Mute", m_Mute);
  f("m_Volume", m_Volume);
  f("m_Pitch", m_Pitch);
  f("m_Pan", m_Pan);
  f("m_Priority", m_Priority);
  f("m_SpatialBlend", m_SpatialBlend);
  f("m_MinDistance", m_MinDistance);
  f("m_MaxDistance", m_MaxDistance);
  f("m_RollOff", m_RollOff);
  f("m_Spread", m_Spread);
  f.Operation("Play", this, &AudioSource::Play);
  f.Operation("Pause", this, &AudioSource::Pause);
  f.Operation("Stop", this, &AudioSource::Stop);
}

void AudioSource::OnEnable() {
  if (m_PlayOnStart) Play();
}

void AudioSource::OnDisable() { Stop(); }

void AudioSource::SetClip(Ref<AudioClip> clip) {
  if (clip == m_Clip) return;
  Drop();
  m_Clip = std::move(clip);
}

void AudioSource::SetGroup(Ref<AudioGroup> group) { m_Group = std::move(group); }

namespace {
// A recent start that later ones are compared with. The weak pointer keeps no voice alive just for
// this.
struct Beginning {
  const AudioClip* clip;
  float pitch, loudness;
  double time;
  std::weak_ptr<Voice> voice;
};
}  // namespace

// The same sound twice in one moment isn't two sounds, but one that is too loud: the later one stays silent,
// unless it is the louder one.
static bool IsEcho(const AudioClip& clip, const std::shared_ptr<Voice>& voice, const VoiceSettings& settings,
                   float volume) {
  constexpr double kMoment = 1 / 30.0;
  static std::vector<Beginning> beginnings;
  const double now = AudioClock::Now();
  // Only voices that still exist, weren't stopped and began within the last thirtieth of a second
  // can silence another.
  std::erase_if(beginnings, [&](const Beginning& b) {
    const std::shared_ptr<Voice> heard = b.voice.lock();
    return !heard || heard->wanted.stopped || std::abs(now - b.time) > kMoment;
  });
  // The louder side counts. After a start at 0.5, another at 0.5 is an echo, while one at 0.8 is
  // heard and noted as well.
  const float loudness = std::max(settings.left, settings.right) * volume;
  if (loudness <= 0) return false;  // it may be turned up later
  for (const Beginning& b : beginnings)
    if (b.clip == &clip && b.pitch == settings.pitch && b.loudness >= loudness) return true;
  beginnings.push_back({&clip, settings.pitch, loudness, now, voice});
  return false;
}

// --- Playing

bool AudioSource::Current() const { return pending_ || (voice_ && !voice_->Last().ended); }

// Ends the clip's voice; the next play begins at the start.
void AudioSource::Drop() {
  // The mix may still hold the voice, so it is told to stop before this source lets go of it.
  if (voice_) voice_->wanted.stopped = true;
  voice_ = nullptr;
  pending_ = paused_ = false;
  startFrame_ = 0;
}

// The voice is made at the end of the frame: play may still change its position.
void AudioSource::Begin(int frame, int64_t start) {
  // Drop also resets the start frame and the pause, so the new values have to be set after it.
  Drop();
  if (!m_Clip || !IsActiveAndEnabled()) return;
  startFrame_ = frame;
  start_ = start;
  pending_ = true;
  Join();
}

void AudioSource::Join() {
  // One entry is enough for the clip and all one-shots; a second would update the source twice a
  // frame.
  if (std::find(sounding.begin(), sounding.end(), this) == sounding.end()) sounding.push_back(this);
}

void AudioSource::Play() { PlayAt(0); }
void AudioSource::PlayScheduled(double audioTime) {
  PlayAt(std::llround(std::max(0.0, audioTime) * kMixRate));
}
void AudioSource::PlayDelayed(float seconds) { PlayScheduled(AudioClock::Now() + std::max(0.0f, seconds)); }
void AudioSource::PlayAt(int64_t sample) {
  // A source that is heard starts over at 0. A paused or waiting one keeps its position, and after
  // a natural end TimeSamples gives 0. The position is read here, before Begin drops the voice.
  bool again = Current() && !pending_ && !paused_;
  Begin(again ? 0 : TimeSamples(), sample);
}

void AudioSource::PlayOneShot(const Ref<AudioClip>& clip, float volumeScale) {
  if (!clip || !IsActiveAndEnabled()) return;
  if (auto voice = MakeVoice(*clip, 0, 0, false)) {
    // An echo keeps its voice at volume 0, so IsPlaying holds for as long as if it were heard.
    const float volume = IsEcho(*clip, voice, Settings(), volumeScale) ? 0 : volumeScale;
    oneShots_.push_back({std::move(voice), volume});
  }
  Join();
}

void AudioSource::Stop() {
  Drop();
  for (OneShot& shot : std::exchange(oneShots_, {})) shot.voice->wanted.stopped = true;
}

void AudioSource::Pause() { paused_ = IsPlaying(); }
void AudioSource::Resume() { paused_ = false; }

bool AudioSource::IsPlaying() const {
  // A one-shot that has ended may stay in the list until the next update, so its voice is asked.
  auto heard = [](const OneShot& shot) { return !shot.voice->Last().ended; };
  return !paused_ && (Current() || std::any_of(oneShots_.begin(), oneShots_.end(), heard));
}

// --- The position

int AudioSource::TimeSamples() const {
  // Without a voice the position is the one the next play begins at, also while that play is
  // pending.
  if (!voice_) return startFrame_;
  return voice_->Last().ended ? 0 : static_cast<int>(voice_->Last().frame);
}

void AudioSource::SetTimeSamples(int samples) {
  // A clip of 1000 samples allows 0 to 999; without a clip only 0 is left.
  samples = Clamp(samples, 0, m_Clip ? std::max(0, m_Clip->Samples() - 1) : 0);
  bool playing = Current(), paused = paused_;
  // A playing source gets a new voice at the new position. It takes over the old voice's start
  // sample, so a scheduled sound still waits for its time.
  if (voice_) start_ = voice_->Start();
  if (playing)
    Begin(samples, start_);
  else {
    Drop();
    startFrame_ = samples;
  }
  // Drop and Begin clear the pause, so it is put back: seeking doesn't make a paused source sound.
  paused_ = paused;
}

float AudioSource::Time() const {
  return m_Clip && m_Clip->Rate() > 0
             ? static_cast<float>(static_cast<double>(TimeSamples()) / m_Clip->Rate())
             : 0;
}
void AudioSource::SetTime(float seconds) {
  // Two seconds at 44100 Hz give 88200, one past the end, which SetTimeSamples cuts to 88199.
  if (m_Clip)
    SetTimeSamples(static_cast<int>(std::lround(Clamp(seconds, 0.0f, m_Clip->Length()) * m_Clip->Rate())));
}

// --- What the mixer is told

namespace {

struct Sides {
  float left = 1, right = 1;
};

// Only the far side gets quieter: a pan of 0.5 gives left 0.5 and right 1, and the middle leaves
// both at 1.
Sides Panned(float pan) {
  pan = Clamp(pan, -1.0f, 1.0f);
  return {std::min(1.0f, 1 - pan), std::min(1.0f, 1 + pan)};
}

}  // namespace

float AudioSource::LoudnessAt(float distance) const {
  // The lower bounds keep both the divisor and the span between the distances above zero. With 1
  // and 500, a distance of 250.5 gives 0.5 when linear; a distance of 4 gives 0.25 when
  // logarithmic.
  float nearest = std::max(m_MinDistance, 0.001f), farthest = std::max(m_MaxDistance, nearest * 1.0001f);
  if (m_RollOff == AudioRollOff::kLinear) return 1 - InverseLerp(nearest, farthest, distance);
  return nearest / Clamp(distance, nearest, farthest);
}

VoiceSettings AudioSource::Settings() const {
  Sides sides = Panned(m_Pan);
  // With no blend or no listener, the sides stay as m_Pan sets them and distance has no effect.
  if (AudioListener* listener = m_SpatialBlend > 0 ? AudioListener::Current() : nullptr) {
    // The way to the source as the listener sees it, with x to its right, so turning the listener
    // moves the sound.
    Vector3 way =
        listener->Owner().Rotation().Inverse() * (Owner().Position() - listener->Owner().Position());
    float distance = way.Length(), loudness = LoudnessAt(distance);
    // A source 3 to the right and 4 ahead is 5 away and gets a pan of 0.6; a spread of 90 degrees
    // halves that to 0.3. At distance 0 there is no direction, so it sits in the middle.
    Sides placed = Panned(distance > 0 ? way.x / distance * (1 - Clamp01(m_Spread / 180)) : 0);
    // At a blend of 1 the place has replaced m_Pan entirely; at 0.5 each side is halfway between
    // the two.
    sides = {Lerp(sides.left, placed.left * loudness, m_SpatialBlend),
             Lerp(sides.right, placed.right * loudness, m_SpatialBlend)};
  }
  float volume = m_Mute ? 0 : std::max(0.0f, m_Volume);
  Ref<AudioLowPass> filter = Owner().Get<AudioLowPass>();
  VoiceSettings settings;
  settings.left = sides.left * volume;
  settings.right = sides.right * volume;
  settings.pitch = m_Pitch;
  settings.lowPass = filter && filter->Enabled() ? filter->Cutoff() : 0;
  // Update gives these settings to the one-shots too, so a pause holds them along with the clip.
  settings.held = paused_;
  for (float* value : {&settings.left, &settings.right, &settings.pitch, &settings.lowPass})
    if (!std::isfinite(*value)) *value = 0;  // one such number would silence the whole mix
  return settings;
}

std::shared_ptr<Voice> AudioSource::MakeVoice(const AudioClip& clip, int frame, int64_t start,
                                              bool loop) const {
  std::shared_ptr<SampleSource> samples = clip.Open();
  if (!samples) return nullptr;
  // Played backwards from frame 0 a sound would be over at once, so it begins at its last frame:
  // 999 of 1000.
  if (m_Pitch < 0 && !loop && frame == 0) frame = static_cast<int>(samples->frames) - 1;
  samples->Expect(frame, m_Pitch < 0, loop);
  if (auto music = std::dynamic_pointer_cast<StreamedSamples>(samples)) SoundLoader::Follow(music);
  auto voice = std::make_shared<Voice>(std::move(samples), frame, start);
  TheMix().Add(voice);
  return voice;
}

void AudioSource::Update() {
  // Begin refuses to wait without a clip and SetClip drops a waiting play, so m_Clip is there
  // whenever pending_ is set. If no voice can be made, the source simply counts as ended.
  if (std::exchange(pending_, false)) {
    voice_ = MakeVoice(*m_Clip, startFrame_, start_, m_Loop);
    // Loops, scheduled starts and starts from within the clip are never taken for echoes. The
    // decision is made once and holds for the whole voice.
    if (voice_)
      voice_->silent = !m_Loop && start_ == 0 && startFrame_ == 0 && IsEcho(*m_Clip, voice_, Settings(), 1);
  }
  std::erase_if(oneShots_, [](const OneShot& shot) { return shot.voice->Last().ended; });
  VoiceSettings settings = Settings();
  std::shared_ptr<Bus> group = m_Group ? m_Group->GetBus() : nullptr;
  auto tell = [&](Voice& voice, float volume, bool loop) {
    // This overwrites the stopped flag as well, which is harmless because stopped voices have
    // already left voice_ and oneShots_.
    voice.wanted = settings;
    voice.wanted.left *= volume;
    voice.wanted.right *= volume;
    voice.wanted.loop = loop;
    // The voice shares ownership of the bus, since wanted.bus is only a bare pointer to it.
    voice.group = group;
    voice.wanted.bus = group.get();
  };
  if (voice_) tell(*voice_, voice_->silent ? 0.f : 1.f, m_Loop);
  for (OneShot& shot : oneShots_) tell(*shot.voice, shot.volume, false);
}

void AudioSource::UpdateAll() {
  // Update must not call Join: adding to the list here would break the loop. Sources with nothing
  // left to play leave afterwards, and Join brings them back.
  for (AudioSource* source : sounding) source->Update();
  std::erase_if(sounding,
                [](AudioSource* source) { return !source->Current() && source->oneShots_.empty(); });
}

}  // namespace engine
