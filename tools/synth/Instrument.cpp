/*
 * Turns single notes into samples for a fixed set of named instruments. FindInstrument looks a
 * name up in the one Band, and Play returns the samples of a note. Struck adds up fading partials
 * itself, while Held and Beaten fill in a Tone and leave the sound to PlayTone. Play is const and
 * gets its seed from the caller, so one note leaves nothing behind for the next.
 */
#include "tools/synth/Instrument.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <memory>
#include <numbers>

#include "tools/synth/Noise.h"
#include "tools/synth/Speech.h"
#include "tools/synth/Tone.h"

namespace synth {
namespace {

// A bar, tine or string that is struck once and rings: a few partials that die away one after another.
class Struck : public Instrument {
 public:
  // `ratio` multiplies the note's frequency; 1 is the note itself.
  struct Partial {
    float ratio, level, seconds;  // seconds: until it can't be heard, at middle C
  };

  Struck(std::vector<Partial> partials, float knock, bool damped)
      : partials_(std::move(partials)), knock_(knock), damped_(damped) {}

  std::vector<float> Play(float pitch, float length, float force, uint32_t seed) const override {
    // Higher notes die away sooner: 20 semitones halve the time. Pitch 60 gives 1, 80 gives 0.5
    // and 40 gives 2.
    float fading = std::exp2((60 - pitch) / 20);
    float longest = 0;
    for (const Partial& partial : partials_) longest = std::max(longest, partial.seconds * fading);
    // Only a damped instrument heeds the note's length; the others ring until their longest
    // partial is gone.
    if (damped_) longest = std::min(longest, length + kDamping);
    std::vector<float> out(size_t(longest * kSampleRate));
    for (const Partial& partial : partials_) {
      // A soft stroke wakes the high partials less.
      float level = partial.level * (partial.ratio > 1 ? force : 1);
      Ring(out, Frequency(pitch) * partial.ratio, level, partial.seconds * fading);
    }
    // The order matters: Begin has to soften the knock along with the partials, and End comes last
    // so that the final sample is zero.
    Knock(out, force, seed);
    Begin(out);
    End(out, damped_ ? kDamping : 0.03f);
    return out;
  }

 private:
  static constexpr float kDamping = 0.09f;

  // Adds level * keep^i * sin(i * turn) without a sine per sample: each value follows from the two
  // before it. `before` is set to the value at i = -1, so the wave starts at zero and rises.
  static void Ring(std::vector<float>& out, float frequency, float level, float seconds) {
    // Samples at 44100 Hz can't carry more than 22050; higher partials would come back as wrong,
    // lower tones.
    if (frequency > 15000) return;
    double turn = 2 * std::numbers::pi * frequency / kSampleRate;
    // The factor for one sample, chosen so that after `seconds` a thousandth of the level is left.
    double keep = std::pow(0.001, 1.0 / (seconds * kSampleRate));
    double c1 = 2 * keep * std::cos(turn), c2 = -keep * keep;
    double now = 0, before = -std::sin(turn) / keep * level;
    // Runs a fifth longer than `seconds`, down to about 0.00025 of the level, so that the stop
    // isn't heard.
    size_t count = std::min(out.size(), size_t(seconds * 1.2f * kSampleRate));
    for (size_t i = 0; i < count; i++) {
      out[i] += float(now);
      double next = c1 * now + c2 * before;
      before = now;
      now = next;
    }
  }

  void Knock(std::vector<float>& out, float force, uint32_t seed) const {
    Noise noise(seed);
    float level = knock_ * force, smooth = 0;
    // 900 samples are about 20 ms, in which the level falls to some 0.4 percent. `smooth` follows
    // the noise slowly and so takes off its highest parts.
    for (size_t i = 0; i < std::min<size_t>(out.size(), 900); i++, level *= 0.994f) {
      smooth += 0.2f * (noise.Next() - smooth);
      out[i] += level * smooth;
    }
  }

  // The mallet's felt: without it each note starts with a click.
  static void Begin(std::vector<float>& out) {
    constexpr size_t kCount = 100;
    for (size_t i = 0; i < std::min(out.size(), kCount); i++) {
      // An S-curve over about 2 ms, level at both ends: sample 50 is halved.
      float way = float(i) / kCount;
      out[i] *= way * way * (3 - 2 * way);
    }
  }

  static void End(std::vector<float>& out, float seconds) {
    size_t count = std::min(out.size(), size_t(seconds * kSampleRate));
    // Counts from the back, so i = 0 silences the last sample.
    for (size_t i = 0; i < count; i++) out[out.size() - 1 - i] *= float(i) / count;
  }

  std::vector<Partial> partials_;
  float knock_;
  bool damped_;
};

// The partials of a string plucked at 0.23 of its length: those with a node near that spot are
// weak, as n = 13 with 13 * 0.23 = 2.99. Higher ones also fade sooner: of 2.4 seconds the second
// keeps about 1.4.
std::vector<Struck::Partial> String(int partials, float seconds) {
  std::vector<Struck::Partial> list;
  for (int n = 1; n <= partials; n++) {
    float level = std::abs(std::sin(std::numbers::pi_v<float> * n * 0.23f)) / std::pow(float(n), 0.95f);
    list.push_back({float(n), level * 1.4f, seconds / std::pow(float(n), 0.8f)});
  }
  return list;
}

// An instrument that is blown, bowed or sung: it holds its note.
class Held : public Instrument {
 public:
  // Band fills this in by name, and C++ wants those names in the order of declaration.
  struct Manner {
    float attack, release;
    float sustain = 1, fall = 1;  // sinks to `sustain` over `fall` seconds
    float vibrato = 0;            // semitones
    float scoop = 0;              // semitones below the note where it starts
    float chorus = 0;             // semitones between its two voices; 0: one voice
    // Has to be a vowel that FindVowel knows, for Voice uses the result at once. Null leaves the
    // resonances as Tone has them.
    const char* vowel = nullptr;
    float breath = 0;  // heard beside the tone, most of all at the start
  };

  Held(Wave wave, Manner manner) : wave_(wave), manner_(manner) {}

  std::vector<float> Play(float pitch, float length, float force, uint32_t seed) const override {
    Tone tone = Voice(pitch, length);
    std::vector<float> out = manner_.chorus ? PlayTwice(tone, pitch, seed) : PlayTone(tone, seed);
    // Evened out before the breath is added, so the gain doesn't change how loud the breath is.
    Even(out);
    if (manner_.breath) Blow(out, pitch, seed);
    return out;
  }

 private:
  // Two voices around the note: a chorus of 0.1 puts them 0.05 semitones below and above. The
  // second is quieter and has its own wobble and seed, so they don't move in step. Both keep the
  // same length, which the loop that adds them relies on.
  std::vector<float> PlayTwice(Tone tone, float pitch, uint32_t seed) const {
    tone.pitch = Pitch(pitch - manner_.chorus / 2);
    std::vector<float> out = PlayTone(tone, seed);
    tone.pitch = Pitch(pitch + manner_.chorus / 2);
    tone.wobbleRate = 4.3f;
    std::vector<float> second = PlayTone(tone, seed + 1);
    for (size_t i = 0; i < out.size(); i++) out[i] += 0.4f * second[i];
    return out;
  }

  void Blow(std::vector<float>& out, float pitch, uint32_t seed) const {
    Tone air;
    air.wave = Wave::Noise;
    air.length = float(out.size()) / kSampleRate;
    // The noise lies two octaves above the note, but no higher than 108.
    air.pitch = std::min(pitch + 24, 108.f);
    air.width = 2;
    // The root of 3.3 is about 1.8: the breath's level starts that much higher than it is held,
    // and sinks between 0.05 and 0.12 seconds.
    const float start = std::sqrt(3.3f * manner_.breath), held = std::sqrt(manner_.breath);
    air.level = Curve(
        {{0, start}, {0.05f, start}, {0.12f, held}, {air.length - manner_.release, held}, {air.length, 0}});
    const std::vector<float> noise = PlayTone(air, seed + 2);
    // The length went through a float in seconds, so the two may differ by a sample.
    for (size_t i = 0; i < std::min(out.size(), noise.size()); i++) out[i] += noise[i];
  }

  // A mouth lets some pitches through better than others; the singer makes up for it.
  void Even(std::vector<float>& out) const {
    // Measures up to half a second after the attack, and in a short note starts no later than its
    // middle.
    size_t start = std::min(out.size() / 2, size_t(manner_.attack * kSampleRate));
    size_t end = std::min(out.size(), start + kSampleRate / 2);
    // Not zero, so that silence doesn't divide by it.
    float power = 1e-9f;
    for (size_t i = start; i < end; i++) power += out[i] * out[i];
    // Brings the root mean square to 0.45: a stretch that measures 0.9 gets a gain of 0.5.
    float gain = 0.45f / std::sqrt(power / (end - start));
    for (float& value : out) value *= gain;
  }

  // Slides up from `scoop` semitones below and arrives after 0.09 seconds.
  Curve Pitch(float pitch) const { return Curve({{0, pitch - manner_.scoop}, {0.09f, pitch}}); }

  Tone Voice(float pitch, float length) const {
    const Manner& m = manner_;
    Tone tone;
    tone.wave = wave_;
    // Even the shortest note gets its whole attack, and the release comes on top: hum with 0.05
    // seconds lasts 0.09 + 0.16 = 0.25.
    tone.length = std::max(length, m.attack) + m.release;
    tone.pitch = Pitch(pitch);
    float end = tone.length - m.release;
    // The level when the release begins, which may be on the way down. For bass with `end` at
    // 0.362, half of the fall is over: 1 - 0.45 * 0.5 = 0.775.
    float left = 1 - (1 - m.sustain) * std::min(1.f, (end - m.attack) / m.fall);
    tone.level = Curve({{0, 0}, {m.attack, 1}});
    // Left out when the note ends sooner, since the points have to stay in order of time.
    if (end > m.attack + m.fall) tone.level.points.push_back({m.attack + m.fall, m.sustain});
    tone.level.points.push_back({end, left});
    tone.level.points.push_back({tone.length, 0});
    tone.wobbleRate = 5.1f;
    // The vibrato sets in between 0.2 and 0.6 seconds, so very short notes stay straight.
    tone.wobbleDepth = Curve({{0.2f, 0}, {0.6f, m.vibrato}});
    if (m.vowel)
      for (int i = 0; i < 3; i++) tone.resonance[i] = (*FindVowel(m.vowel))[i];
    return tone;
  }

  Wave wave_;
  Manner manner_;
};

// A drum, a brush, a bubble: one tone whose curves move with the note's pitch and not with its length.
class Beaten : public Instrument {
 public:
  explicit Beaten(Tone tone) : tone_(std::move(tone)) {}

  std::vector<float> Play(float pitch, float, float, uint32_t seed) const override {
    Tone tone = tone_;
    // The stored points are semitones from the note, so they are moved in a copy. The drum's 14,
    // 3, 0 become 57, 46, 43 for a note of 43.
    for (Curve::Point& point : tone.pitch.points) point.value += pitch;
    return PlayTone(tone, seed);
  }

 private:
  Tone tone_;
};

// `pitch` holds offsets that Beaten adds to the note; the rest of the Tone keeps its defaults.
Tone Beat(Wave wave, float length, std::vector<Curve::Point> pitch, std::vector<Curve::Point> level,
          float width = 1) {
  Tone tone;
  tone.wave = wave;
  tone.length = length;
  tone.pitch = Curve(std::move(pitch));
  tone.level = Curve(std::move(level));
  tone.width = width;
  return tone;
}

// Makes and owns all instruments. What is sung, blown or struck at a pitch goes through Add, the
// percussion through AddBeat, which sets a few more fields first.
class Band {
 public:
  Band() {
    Add("marimba", 0.8f,
        new Struck({{1, 1, 1.5f}, {3.93f, 0.22f, 0.35f}, {9.4f, 0.09f, 0.1f}, {16.1f, 0.04f, 0.05f}}, 0.7f,
                   false));
    Add("kalimba", 0.9f,
        new Struck({{1, 1, 2.3f}, {2.01f, 0.12f, 1.1f}, {5.6f, 0.12f, 0.3f}, {11.2f, 0.05f, 0.12f}}, 0.6f,
                   false));
    // 2.76 and 5.4 are the overtones of a free metal bar, which aren't whole multiples.
    Add("glockenspiel", 1,
        new Struck({{1, 0.8f, 3.4f}, {2.76f, 0.2f, 1.6f}, {5.4f, 0.07f, 0.6f}}, 0.05f, false));
    // The only damped one: its strings stop with the note.
    Add("pluck", 0.8f, new Struck(String(18, 2.4f), 0.15f, true));
    Add("bass", 0.15f,
        new Held(Wave::Round, {.attack = 0.012f, .release = 0.09f, .sustain = 0.55f, .fall = 0.7f}));
    Add("hum", 1,
        new Held(Wave::Voice, {.attack = 0.09f,
                               .release = 0.16f,
                               .vibrato = 0.16f,
                               .scoop = 0.5f,
                               .chorus = 0.1f,
                               .vowel = "m"}));
    Add("ooh", 1,
        new Held(Wave::Voice, {.attack = 0.07f,
                               .release = 0.18f,
                               .vibrato = 0.2f,
                               .scoop = 0.7f,
                               .chorus = 0.12f,
                               .vowel = "u"}));
    Add("pad", 1, new Held(Wave::Triangle, {.attack = 0.35f, .release = 0.6f, .chorus = 0.14f}));
    Add("whistle", 1,
        new Held(Wave::Sine,
                 {.attack = 0.05f, .release = 0.09f, .vibrato = 0.2f, .scoop = 0.6f, .breath = 0.07f}));
    Add("clarinet", 0.9f,
        new Held(Wave::Hollow, {.attack = 0.035f,
                                .release = 0.07f,
                                .sustain = 0.8f,
                                .vibrato = 0.08f,
                                .scoop = 0.15f,
                                .breath = 0.07f}));
    Add("melodica", 0.9f,
        new Held(Wave::Reed, {.attack = 0.04f,
                              .release = 0.07f,
                              .sustain = 0.85f,
                              .vibrato = 0.06f,
                              .chorus = 0.08f,
                              .breath = 0.05f}));
    // Has to follow the Add above: before it, the look-up would create an empty pointer.
    players["bass"]->wide = false;
    AddBeat("woodblock", 0.6f, 79, new Struck({{1, 1, 0.16f}, {2.42f, 0.4f, 0.1f}}, 0.3f, false));
    AddBeat("drum", 0.2f, 43,
            new Beaten(Beat(Wave::Sine, 0.26f, {{0, 14}, {0.03f, 3}, {0.2f, 0}},
                            {{0, 0}, {0.004f, 1}, {0.26f, 0}})));
    AddBeat("bubble", 0.7f, 76,
            new Beaten(Beat(Wave::Sine, 0.1f, {{0, -9}, {0.07f, 0}},
                            {{0, 0}, {0.01f, 0.8f}, {0.05f, 1}, {0.1f, 0}})));
    AddBeat("brush", 0.4f, 100,
            new Beaten(Beat(Wave::Noise, 0.2f, {{0, 3}, {0.2f, -4}},
                            {{0, 0}, {0.012f, 1}, {0.06f, 0.5f}, {0.2f, 0}}, 2)));
    AddBeat("shaker", 0.3f, 115,
            new Beaten(Beat(Wave::Noise, 0.09f, {{0, 0}}, {{0, 0}, {0.025f, 1}, {0.09f, 0}}, 0.9f)));
  }

  std::map<std::string, std::unique_ptr<Instrument>> players;

 private:
  // Takes over the instrument; adding a name again would delete the earlier one.
  void Add(const char* name, float room, Instrument* instrument) {
    instrument->room = room;
    players[name].reset(instrument);
  }

  static constexpr float kDeepest = 50;  // what sounds deeper stays in the middle

  void AddBeat(const char* name, float room, float beat, Instrument* instrument) {
    instrument->beat = beat;
    instrument->takes = 4;
    // Of the beats below only the drum, at 43, isn't wide.
    instrument->wide = beat > kDeepest;
    Add(name, room, instrument);
  }
};

// Built at the first call and kept until the program ends, so pointers into it stay valid.
const Band& TheBand() {
  static const Band band;
  return band;
}

}  // namespace

// Null for an unknown name. The band keeps ownership, so the caller mustn't delete the result.
const Instrument* FindInstrument(const std::string& name) {
  auto found = TheBand().players.find(name);
  return found == TheBand().players.end() ? nullptr : found->second.get();
}

std::string InstrumentNames() {
  std::string names;
  // The map is sorted, so the names come in alphabetical order.
  for (auto& [name, player] : TheBand().players) names += (names.empty() ? "" : ", ") + name;
  return names;
}

}  // namespace synth
