#include "tools/synth/Mix.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <numbers>
#include <tuple>

#include "engine/audio/Limiter.h"
#include "tools/synth/Loudness.h"
#include "tools/synth/Room.h"
#include "tools/synth/Score.h"

namespace synth {
namespace {

// LUFS. The app plays all of it 8 dB louder, and most music at half its volume.
constexpr float kMusicLoudness = -23;
constexpr float kSoundLoudness = -18;  // of a short sound's loudest moment
constexpr float kHighestSound = 0.7f;  // clicks are too short to be as loud as that
constexpr float kSeam = 0.05f;         // seconds in which an endless tone's end becomes its start
constexpr float kSilence = 0.001f;
constexpr float kEcho = 0.013f, kEchoVolume = 0.4f;  // from the other wall
constexpr float kTail = 1.2f;                        // seconds that the room rings on

// Turns loud moments down. A loop is heard from its end on first, so that its start knows what was before.
void Limit(Recording& sides, bool loop) {
  engine::Limiter limiter;
  engine::MixBuffer block;
  const size_t size = sides[0].size(), before = loop ? std::min<size_t>(size, kSampleRate) : 0;
  Recording out = sides;
  for (size_t done = 0; done < before + size + engine::Limiter::kAhead;) {
    const size_t count = std::min<size_t>(engine::kMixBlock, before + size + engine::Limiter::kAhead - done);
    for (size_t i = 0; i < count; i++) {
      const size_t at = done + i + size - before;
      const bool silent = !loop && at >= 2 * size;
      block.left[i] = silent ? 0 : sides.front()[at % size];
      block.right[i] = silent ? 0 : sides.back()[at % size];
    }
    limiter.Process(block, int(count));
    for (size_t i = 0; i < count; i++, done++) {
      if (done < before + engine::Limiter::kAhead) continue;
      const size_t at = done - before - engine::Limiter::kAhead;
      out.front()[at] = block.left[i];
      out.back()[at] = out.size() == 2 ? block.right[i] : block.left[i];
    }
  }
  sides = std::move(out);
}

class Studio {
 public:
  explicit Studio(const Score& score) : score_(score), sides_(score.loop ? 2 : 1) {}

  Recording Record() {
    if (score_.loop) Resize(size_t(std::lround(score_.length * kSampleRate)));
    for (const Part& part : score_.parts) Play(part);
    uint32_t seed = 100;
    for (const Tone& tone : score_.tones) Add(PlayDrawn(tone, seed++), tone.at, tone.volume, 0, 1);
    for (const Speech& word : score_.words) Add(Say(word, seed++), word.at, word.volume, 0, 1);
    if (score_.room > 0) AddRoom();
    if (score_.loop) {
      LevelMusic();
    } else {
      LevelSound();
    }
    return std::move(sides_);
  }

 private:
  void Resize(size_t size) {
    for (std::vector<float>& side : sides_) side.resize(size);
    toRoom_.resize(size);
  }

  void Play(const Part& part) {
    // Many notes of a piece are the same one: each is made once.
    std::map<std::tuple<float, long, int, int>, std::vector<float>> known;
    int count = 0;
    for (const Note& note : part.notes) {
      int touch = int(std::lround(note.force * 8)), take = count++ % part.instrument->takes;
      std::vector<float>& samples = known[{note.pitch, std::lround(note.length * 1000), touch, take}];
      if (samples.empty())
        samples = part.instrument->Play(note.pitch, float(note.length), touch / 8.f, take + 1);
      const float volume = part.volume * note.force, pan = part.instrument->wide ? 2 * part.pan : 0;
      Add(samples, note.start, volume, pan, part.instrument->room);
      if (part.instrument->wide && pan != 0 && score_.loop)
        Add(samples, note.start + kEcho + 0.002 * take, kEchoVolume * volume, -pan, 0);
    }
  }

  // One that fills its loop is drawn longer, and its end fades out over its start.
  std::vector<float> PlayDrawn(const Tone& tone, uint32_t seed) const {
    if (!score_.loop || tone.length < score_.length - 0.001) return PlayTone(tone, seed);
    Tone longer = tone;
    longer.length = float(score_.length) + kSeam;
    std::vector<float> samples = PlayTone(longer, seed);
    const size_t seam = samples.size() - sides_[0].size();
    for (size_t i = 0; i < seam; i++) {
      const float way = float(i) / seam * std::numbers::pi_v<float> / 2;
      samples[i] *= std::sin(way);
      samples[samples.size() - seam + i] *= std::cos(way);
    }
    return samples;
  }

  void Add(const std::vector<float>& samples, double start, float volume, float pan, float room) {
    size_t at = size_t(std::lround(start * kSampleRate));
    if (!score_.loop && at + samples.size() > toRoom_.size()) Resize(at + samples.size());
    size_t size = toRoom_.size();
    float angle = (std::clamp(pan, -1.f, 1.f) + 1) * 0.785398f;
    float gains[] = {sides_.size() == 2 ? std::cos(angle) * volume : volume, std::sin(angle) * volume};
    for (size_t done = 0; done < samples.size();) {  // in a loop, what rings past the end goes to the start
      at %= size;
      size_t count = std::min(samples.size() - done, size - at);
      for (size_t side = 0; side < sides_.size(); side++)
        for (size_t i = 0; i < count; i++) sides_[side][at + i] += gains[side] * samples[done + i];
      for (size_t i = 0; i < count; i++) toRoom_[at + i] += room * volume * samples[done + i];
      done += count;
      at += count;
    }
  }

  void AddRoom() {
    if (!score_.loop) Resize(toRoom_.size() + size_t(kTail * kSampleRate));
    Room room;
    size_t size = toRoom_.size();
    // A loop's room still rings from the end of the last time round.
    size_t before = score_.loop ? std::min(size, size_t(2 * kTail * kSampleRate)) : 0;
    for (size_t i = size - before; i < size; i++) room.Run(score_.room * toRoom_[i]);
    for (size_t i = 0; i < size; i++) {
      Room::Sides back = room.Run(score_.room * toRoom_[i]);
      sides_[0][i] += back.left;
      if (sides_.size() == 2) sides_[1][i] += back.right;
    }
  }

  void LevelMusic() {
    float gain = score_.volume * float(std::pow(10, (kMusicLoudness - Loudness(sides_)) / 20));
    for (std::vector<float>& side : sides_)
      for (float& value : side) value *= gain;
    Limit(sides_, true);
    if (score_.chained) FadeEnds();
  }

  // It begins with its own last echo, which isn't what was heard before it.
  void FadeEnds() {
    const size_t fade = kSampleRate / 200;
    for (std::vector<float>& side : sides_)
      for (size_t i = 0; i < std::min(fade, side.size()); i++) {
        side[i] *= float(i) / fade;
        side[side.size() - 1 - i] *= float(i) / fade;
      }
  }

  void LevelSound() {
    std::vector<float>& out = sides_[0];
    while (!out.empty() && std::abs(out.back()) < kSilence) out.pop_back();
    size_t fade = std::min<size_t>(out.size(), kSampleRate / 200);
    size_t longest = size_t(score_.length * kSampleRate);
    if (longest && longest < out.size()) {
      out.resize(longest);
      fade = longest * 2 / 3;
    }
    for (size_t i = 0; i < fade; i++) out[out.size() - 1 - i] *= float(i) / fade;
    float peak = 1e-6f;
    for (float value : out) peak = std::max(peak, std::abs(value));
    const float gain =
        std::min(float(std::pow(10, (kSoundLoudness - LoudestMoment(sides_)) / 20)), kHighestSound / peak);
    for (float& value : out) value *= score_.volume * gain;
    Limit(sides_, false);
  }

  const Score& score_;
  Recording sides_;
  std::vector<float> toRoom_;
};

}  // namespace

Recording Mix(const Score& score) { return Studio(score).Record(); }

}  // namespace synth
