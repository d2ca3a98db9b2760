/*
 * Speaks a word from its phonetic spelling. Read splits the text into entries of the sound table
 * and Stress adjusts their lengths. The constructor of Speaker then walks along them with Move and
 * Burst, which lay points on curves for mouth, nose, voice, breath and hiss, while now_ serves as
 * their common clock. Pitch comes last, because it spreads the melody over the finished time. Play
 * changes none of this: it reads the curves step by step, sends voice and breath through a Mouth
 * and adds the hiss from two filters beside it.
 */
#include "tools/synth/Speech.h"

#include <algorithm>
#include <array>
#include <cctype>
#include <cmath>
#include <stdexcept>

#include "tools/synth/BandPass.h"
#include "tools/synth/Mouth.h"
#include "tools/synth/Noise.h"
#include "tools/synth/Tone.h"

namespace synth {
namespace {

// The kind decides how a sound is handled beyond its numbers: vowels stretch with stress and glide
// toward their neighbours, Nose switches the nose on, and a Stop is played by Burst.
enum class Kind { Vowel, Nose, Glide, Hiss, Stop, Pause };

// How a sound is made. Voice and breath go through the mouth; what hisses between the teeth goes past it.
struct Phone {
  const char* name;
  Kind kind;
  std::array<float, 3> resonance;  // Hz
  float lean;                      // how much of the next vowel's shape the mouth has already
  float seconds;                   // of a stop: closed
  float voice, breath, hiss;
  float pitch = 5000, width = 1;  // of the hiss: Hz, octaves
  float burst = 0, puff = 0;      // seconds after a stop: the burst, and the breath before the voice
};

constexpr Phone kPhones[] = {
    {"a", Kind::Vowel, {900, 1450, 2900}, 0, 0.14f, 1, 0, 0},
    {"ae", Kind::Vowel, {780, 1950, 2850}, 0, 0.14f, 1, 0, 0},
    {"e", Kind::Vowel, {620, 2150, 3000}, 0, 0.12f, 1, 0, 0},
    {"i", Kind::Vowel, {370, 2750, 3450}, 0, 0.12f, 1, 0, 0},
    {"o", Kind::Vowel, {570, 1050, 2850}, 0, 0.13f, 1, 0, 0},
    {"u", Kind::Vowel, {410, 1250, 2700}, 0, 0.12f, 1, 0, 0},
    {"m", Kind::Nose, {290, 1150, 2600}, 0.2f, 0.07f, 0.55f, 0, 0},
    {"n", Kind::Nose, {290, 1800, 2900}, 0.2f, 0.065f, 0.55f, 0, 0},
    {"ng", Kind::Nose, {290, 2300, 2800}, 0.4f, 0.08f, 0.5f, 0, 0},
    {"l", Kind::Glide, {420, 1200, 3100}, 0.2f, 0.065f, 0.8f, 0, 0},
    {"r", Kind::Glide, {400, 1350, 1900}, 0.1f, 0.07f, 0.7f, 0, 0},
    {"w", Kind::Glide, {350, 750, 2600}, 0, 0.06f, 0.7f, 0, 0},
    {"y", Kind::Glide, {320, 2750, 3500}, 0, 0.06f, 0.7f, 0, 0},
    {"h", Kind::Hiss, {600, 1600, 2900}, 1, 0.07f, 0, 0.4f, 0},
    {"f", Kind::Hiss, {400, 1150, 2700}, 0.3f, 0.1f, 0, 0, 0.45f, 7000, 2},
    {"th", Kind::Hiss, {400, 1500, 2900}, 0.3f, 0.1f, 0, 0, 0.4f, 6500, 1.5f},
    {"s", Kind::Hiss, {400, 1900, 3000}, 0.2f, 0.12f, 0, 0, 3.25f, 6400, 0.9f},
    {"sh", Kind::Hiss, {400, 2100, 2900}, 0.2f, 0.12f, 0, 0, 1.5f, 3600, 0.8f},
    {"v", Kind::Hiss, {350, 1150, 2700}, 0.3f, 0.06f, 0.4f, 0, 0.18f, 6500, 2},
    {"z", Kind::Hiss, {350, 1900, 3000}, 0.2f, 0.08f, 0.3f, 0, 1.25f, 6400, 0.9f},
    {"b", Kind::Stop, {300, 950, 2500}, 0.3f, 0.05f, 0.2f, 0, 0.88f, 900, 2, 0.009f},
    {"d", Kind::Stop, {300, 1950, 3100}, 0.2f, 0.045f, 0.2f, 0, 0.75f, 4500, 1.4f, 0.009f},
    {"g", Kind::Stop, {300, 2100, 2600}, 0.7f, 0.05f, 0.2f, 0, 1.5f, 2200, 0.8f, 0.009f},
    {"p", Kind::Stop, {300, 950, 2500}, 0.3f, 0.06f, 0, 0.6f, 2, 1000, 2, 0.014f, 0.045f},
    {"t", Kind::Stop, {300, 1950, 3100}, 0.2f, 0.06f, 0, 0.6f, 2, 4800, 1.4f, 0.014f, 0.045f},
    {"k", Kind::Stop, {300, 2100, 2600}, 0.7f, 0.06f, 0, 0.6f, 4, 2400, 1, 0.014f, 0.045f},
    {"j", Kind::Stop, {300, 2100, 2900}, 0.2f, 0.05f, 0.1f, 0, 1.25f, 3600, 0.9f, 0.05f},
    {"ch", Kind::Stop, {300, 2100, 2900}, 0.2f, 0.06f, 0, 0.005f, 1.75f, 3800, 0.9f, 0.08f},
    {"_", Kind::Pause, {500, 1500, 2800}, 1, 0.1f, 0, 0, 0},
};

struct Spoken {
  const Phone* phone;
  // Taken from the table, then changed by ":" and stress; the speed is applied later.
  float seconds;
  int syllable;
  bool stressed = false;
};

const Phone* FindPhone(const std::string& text, size_t at) {
  const Phone* found = nullptr;  // the longest name wins
  for (const Phone& phone : kPhones) {
    size_t length = std::char_traits<char>::length(phone.name), same = 0;
    while (same < length && at + same < text.size() && std::tolower(text[at + same]) == phone.name[same])
      same++;
    // A match replaces an earlier one only if that has a single letter. In "shi" the "s" is found
    // first and gives way to "sh". This works for names of one or two letters, so a longer name
    // would need another test.
    if (same == length && (!found || !found->name[1])) found = &phone;
  }
  return found;
}

std::vector<Spoken> Read(const std::string& text) {
  std::vector<Spoken> word;
  int syllable = 0;
  for (size_t at = 0; at < text.size();) {
    if (text[at] == '-' || text[at] == ' ') {
      syllable++, at++;
    } else if (text[at] == ':' && !word.empty()) {
      // Each colon adds 0.8 of the length in the table, not of the length so far: "a:" lasts 0.14
      // + 0.112 = 0.252 seconds, and "a::" 0.364.
      word.back().seconds += 0.8f * word.back().phone->seconds, at++;
    } else if (const Phone* phone = FindPhone(text, at)) {
      syllable += phone->kind == Kind::Pause;
      // Only the first letter of a sound decides on stress, so "Sh" is stressed and "sH" is not.
      word.push_back({phone, phone->seconds, syllable, std::isupper(text[at]) != 0});
      at += std::char_traits<char>::length(phone->name);
    } else {
      throw std::invalid_argument("\"" + text.substr(at) + "\" can't be said");
    }
  }
  // Stress and Speaker rely on at least one sound, for instance where they take word.back().
  if (word.empty()) throw std::invalid_argument("there is nothing to say");
  return word;
}

// Stressed syllables grow, the others shrink. Without any all are equal.
void Stress(std::vector<Spoken>& word) {
  // Looks at consonants as well as vowels, though only vowels change their length below: "a" goes
  // from 0.14 to 0.175 seconds with stress and to 0.105 without.
  bool any = std::any_of(word.begin(), word.end(), [](const Spoken& s) { return s.stressed; });
  for (Spoken& s : word)
    if (any && s.phone->kind == Kind::Vowel) s.seconds *= s.stressed ? 1.25f : 0.75f;
  // A nasal at the very end rings on: "n" goes from 0.065 to 0.117 seconds.
  if (word.back().phone->kind == Kind::Nose) word.back().seconds *= 1.8f;
}

class Speaker {
 public:
  // Keeps a reference to the speech, which must outlive the Speaker. The lengths have to be final
  // before Move lays the curves.
  Speaker(const Speech& speech, uint32_t seed) : speech_(speech), seed_(seed), word_(Read(speech.text)) {
    Stress(word_);
    for (size_t i = 0; i < word_.size(); i++) Move(i);
    // Brings the sources down to nothing at the end of the last sound.
    Set(voice_, 0), Set(breath_, 0), Set(hiss_, 0);
    Pitch();
  }

  std::vector<float> Play() const {
    Noise noise(seed_ + 7);
    Mouth mouth(Frequency(pitch_.Highest() + 1), seed_);
    BandPass teeth[2];
    std::vector<float> out(size_t((now_ + 0.03f) * kSampleRate));
    // The curves are read once for this many samples and the values are held in between.
    constexpr int kStep = 32;
    for (size_t start = 0; start < out.size(); start += kStep) {
      float time = float(start) / kSampleRate, size = speech_.size;
      mouth.Shape({size * shape_[0].At(time), size * shape_[1].At(time), size * shape_[2].At(time)},
                  Frequency(pitch_.At(time)), nose_.At(time) > 0.5f);
      // The hiss follows the mouth's size only half as far as the resonances do: size 1.2 raises
      // them by 20 percent, but the hiss by 10.
      for (BandPass& band : teeth) band.Tune(hissPitch_.At(time) * (1 + size) / 2, hissWidth_.At(time));
      // Fades over the last 70 ms: 35 ms before the end it is 0.5. After now_ it would be negative
      // and is held at 0, so the extra 0.03 seconds end in silence.
      float end = std::min(1.f, (now_ - time) / 0.07f), fade = std::max(0.f, end);
      float voice = voice_.At(time), hiss = 0.35f * hiss_.At(time);
      // The speaker's own breath is tied to the voice, so it is not heard in sounds without voice.
      float breath = kBreath * (breath_.At(time) + speech_.breath * voice);
      for (size_t i = start; i < std::min(start + kStep, out.size()); i++)
        out[i] = fade * (mouth.Run(voice, breath) + hiss * teeth[1].Run(teeth[0].Run(noise.Next())));
    }
    return out;
  }

 private:
  static constexpr float kBreath = 0.5f;

  void Set(Curve& curve, float value, float after = 0) { curve.points.push_back({now_ + after, value}); }

  // The search starts at i itself, so a vowel finds itself and keeps its own shape. It also looks
  // past pauses.
  const Phone* VowelAfter(size_t i) const {
    for (; i < word_.size(); i++)
      if (word_[i].phone->kind == Kind::Vowel) return word_[i].phone;
    return nullptr;
  }

  float ShapeOf(size_t i, int hollow) const {
    const Phone& phone = *word_[i].phone;
    const Phone* next = VowelAfter(i);
    // Consonants take on part of the vowel to come: "k" before "i" has its second resonance at
    // 2100 + 0.7 * (2750 - 2100) = 2555 Hz. After the last vowel a sound keeps its own shape.
    return next ? phone.resonance[hollow] + phone.lean * (next->resonance[hollow] - phone.resonance[hollow])
                : phone.resonance[hollow];
  }

  // How long the mouth moves within this vowel toward a neighbour.
  float Way(const Spoken& vowel, size_t neighbour) const {
    // For the first sound, i - 1 wraps around to the largest size_t, so this one test covers both
    // ends of the word.
    if (neighbour >= word_.size()) return 0;
    Kind kind = word_[neighbour].phone->kind;
    float way = kind == Kind::Vowel ? 0.06f : kind == Kind::Glide ? 0.065f : 0.045f;
    // Each side may take at most 45 percent of the vowel, so that some of it stands still in the
    // middle. Next to another vowel, an "e" of 0.12 seconds gets 0.054 instead of 0.06.
    return std::min(way / speech_.speed, 0.45f * vowel.seconds / speech_.speed);
  }

  void Move(size_t i) {
    const Spoken& sound = word_[i];
    const Phone& phone = *sound.phone;
    float seconds = sound.seconds / speech_.speed;
    bool vowel = phone.kind == Kind::Vowel;
    // A vowel reaches its shape late and leaves it early by these times; other sounds hold theirs
    // from end to end.
    float in = vowel ? Way(sound, i - 1) : 0, out = vowel ? Way(sound, i + 1) : 0;
    for (int hollow = 0; hollow < 3; hollow++) {
      Set(shape_[hollow], ShapeOf(i, hollow), in);
      Set(shape_[hollow], ShapeOf(i, hollow), seconds - out);
    }
    Set(nose_, phone.kind == Kind::Nose), Set(nose_, phone.kind == Kind::Nose, seconds);
    if (phone.hiss > 0) {
      Set(hissPitch_, phone.pitch), Set(hissPitch_, phone.pitch, seconds + phone.burst);
      Set(hissWidth_, phone.width), Set(hissWidth_, phone.width, seconds + phone.burst);
    }
    // Burst moves now_ on by itself, so the step at the end must be left out.
    if (phone.kind == Kind::Stop) return Burst(phone, seconds);
    constexpr float kSoft = 0.012f;
    for (auto [curve, level] :
         {std::pair{&voice_, phone.voice}, {&breath_, phone.breath}, {&hiss_, phone.hiss}}) {
      Set(*curve, level, kSoft);
      // The level is held until shortly before the end, where the next sound takes over. In a very
      // short sound, max keeps this point from coming before the one above.
      Set(*curve, level, std::max(kSoft, seconds - kSoft));
    }
    now_ += seconds;
  }

  // Silence, the burst, a puff of breath; then the voice comes.
  void Burst(const Phone& phone, float closed) {
    constexpr float kSharp = 0.004f;
    for (Curve* curve : {&voice_, &breath_, &hiss_}) {
      // While the mouth is closed only the voice may sound: 0.2 for "b", nothing for "p".
      float level = curve == &voice_ ? phone.voice : 0;
      Set(*curve, level, 0.01f), Set(*curve, level, closed);
    }
    // From here on, times count from the moment the mouth opens.
    now_ += closed;
    Set(hiss_, phone.hiss, 0.001f), Set(hiss_, phone.hiss, phone.burst);
    Set(hiss_, 0, phone.burst + kSharp);
    Set(breath_, phone.breath, kSharp), Set(breath_, phone.breath, phone.burst + phone.puff);
    now_ += phone.burst + phone.puff;
    // After a puff the voice starts from 0, as in "p", where it waits 0.014 + 0.045 seconds after
    // the opening. Without one it goes on at the level it had.
    Set(breath_, 0, kSharp), Set(voice_, phone.puff > 0 ? 0 : phone.voice);
  }

  // The written pitches, and 1.5 semitones more where the stress lies.
  void Pitch() {
    const std::vector<float>& line = speech_.pitches;
    float time = 0, before = 0;
    // Finds the pitch at a share of the word, from 0 to 1, in a straight line between the written
    // ones. With 60, 64 and 62, a share of 0.25 falls halfway between the first two and gives 62.
    // There must be at least one pitch.
    auto at = [&](float share) {
      float place = share * float(line.size() - 1);
      size_t index = std::min(size_t(place), line.size() - 1), next = std::min(index + 1, line.size() - 1);
      return line[index] + (line[next] - line[index]) * (place - float(index));
    };
    for (const Spoken& sound : word_) {
      float seconds = (sound.seconds + sound.phone->burst + sound.phone->puff) / speech_.speed;
      float lift = sound.stressed ? 1.5f : 0;
      // A consonant keeps the lift of the sound before it, so the voice doesn't drop between a
      // stressed vowel and what follows.
      if (sound.phone->kind != Kind::Vowel) lift = before;
      pitch_.points.push_back({time + seconds / 2, at(std::min(1.f, (time + seconds / 2) / now_)) + lift});
      time += seconds;
      before = lift;
    }
  }

  const Speech& speech_;
  uint32_t seed_;
  std::vector<Spoken> word_;
  float now_ = 0;
  std::array<Curve, 3> shape_;
  Curve nose_, voice_, breath_, hiss_, hissPitch_, hissWidth_, pitch_;
};

}  // namespace

// The pointer leads into the constant table and stays valid. Names must match exactly, in small
// letters.
const std::array<float, 3>* FindVowel(const std::string& name) {
  for (const Phone& phone : kPhones)
    if (name == phone.name && (phone.kind == Kind::Vowel || name == "m")) return &phone.resonance;
  return nullptr;
}

// Runs the parser for its exceptions and drops the result.
void CheckSpeech(const std::string& text) { Read(text); }

std::vector<float> Say(const Speech& speech, uint32_t seed) { return Speaker(speech, seed).Play(); }

}  // namespace synth
