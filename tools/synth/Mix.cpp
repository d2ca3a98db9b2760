#include "tools/synth/Mix.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <tuple>

#include "tools/synth/Loudness.h"
#include "tools/synth/Room.h"
#include "tools/synth/Score.h"

namespace synth {
namespace {

constexpr float kMusicLoudness = -20;  // LUFS
constexpr float kSoundPeak = 0.5f;     // -6 dB
constexpr float kSilence = 0.001f;
constexpr float kTail = 1.2f;  // seconds that the room rings on

// Straight up to half, then bending toward 0.85: no peak is cut off.
float Bend(float value) {
  float size = std::abs(value);
  if (size <= 0.5f) return value;
  return std::copysign(0.5f + 0.35f * std::tanh((size - 0.5f) / 0.35f), value);
}

class Studio {
 public:
  explicit Studio(const Score& score) : score_(score), sides_(score.loop ? 2 : 1) {}

  Recording Record() {
    if (score_.loop) Resize(size_t(std::lround(score_.length * kSampleRate)));
    for (const Part& part : score_.parts) Play(part);
    uint32_t seed = 100;
    for (const Tone& tone : score_.tones) Add(PlayTone(tone, seed++), tone.at, tone.volume, 0, 1);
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
      Add(samples, note.start, part.volume * note.force, part.pan, part.instrument->room);
    }
  }

  void Add(const std::vector<float>& samples, double start, float volume, float pan, float room) {
    size_t at = size_t(std::lround(start * kSampleRate));
    if (!score_.loop && at + samples.size() > toRoom_.size()) Resize(at + samples.size());
    size_t size = toRoom_.size();
    float angle = (pan + 1) * 0.785398f;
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
      for (float& value : side) value = Bend(value * gain);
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
    for (float& value : out) value = Bend(value * score_.volume * kSoundPeak / peak);
  }

  const Score& score_;
  Recording sides_;
  std::vector<float> toRoom_;
};

}  // namespace

Recording Mix(const Score& score) { return Studio(score).Record(); }

}  // namespace synth
