/*
 * Computes a value from a time along sorted keys, with a cubic piece between neighbours that is
 * shaped by the slopes at its ends. Slopes are written in the text, worked out from neighbouring
 * keys, or sampled from an easing. No two keys may share a time, since Slope divides by the gap;
 * Add and ReadKeys see to that. ReadText builds a new curve and copies it over at the end, so a
 * faulty text leaves the old one in place.
 */
#include "engine/animation/Curve.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <stdexcept>

#include "engine/animation/Easing.h"
#include "engine/core/Text.h"

namespace engine {

namespace {

// As a slope, says that the value holds until the next key and then jumps.
constexpr float kStep = std::numeric_limits<float>::infinity();

float Slope(const CurveKey& a, const CurveKey& b) { return (b.value - a.value) / (b.time - a.time); }

float Between(const CurveKey& a, const CurveKey& b, float time) {
  // One infinite side is enough to make a step. This must come before the cubic, where infinity
  // times 0 would give NaN.
  if (std::isinf(a.out) || std::isinf(b.in)) return a.value;
  // t runs from 0 to 1 within the piece, so slopes per unit of time are multiplied by its length.
  // From 0 to 1 with flat ends, t = 0.25 gives 3/16 - 2/64 = 0.15625.
  float length = b.time - a.time, t = (time - a.time) / length, t2 = t * t, t3 = t2 * t;
  return (2 * t3 - 3 * t2 + 1) * a.value + (t3 - 2 * t2 + t) * length * a.out +  //
         (3 * t2 - 2 * t3) * b.value + (t3 - t2) * length * b.in;
}

float Wrapped(float time, float first, float last, CurveWrap wrap) {
  float length = last - first;
  if (length <= 0 || wrap == CurveWrap::kClamp) return Clamp(time, first, last);
  return first + (wrap == CurveWrap::kLoop ? Repeat(time - first, length) : PingPong(time - first, length));
}

void JoinByLines(std::vector<CurveKey>& keys) {
  for (size_t i = 1; i < keys.size(); ++i) keys[i - 1].out = keys[i].in = Slope(keys[i - 1], keys[i]);
}

// Each piece is the cubic through four points of the motion, so that cubic ones, also bouncing, are met
// exactly.
std::vector<CurveKey> Sample(Easing easing, EaseSide side, float from, float to, float seconds) {
  bool swings = easing == Easing::kElastic || easing == Easing::kBounce;
  const int pieces = easing == Easing::kLinear ? 1 : swings ? 44 : 8;
  // Turns a change per piece into one per second. Linear from 0 to 10 in 2 seconds: one piece,
  // slope = 5, and v = 0, 1/3, 2/3, 1 gives 5 * 1 at both ends.
  const float change = to - from, slope = change * pieces / seconds;
  std::vector<CurveKey> keys{{0, from}};
  for (int i = 0; i < pieces; ++i) {
    float v[4];
    for (int k = 0; k < 4; ++k) v[k] = engine::Ease(easing, side, (i + k / 3.0f) / pieces);
    // This key's incoming slope came from the piece before; the two may differ, which allows a
    // corner.
    keys.back().out = slope * (-11 * v[0] + 18 * v[1] - 9 * v[2] + 2 * v[3]) / 2;
    float in = slope * (-2 * v[0] + 9 * v[1] - 18 * v[2] + 11 * v[3]) / 2;
    keys.push_back({seconds * (i + 1) / pieces, from + change * v[3], in});
  }
  return keys;
}

[[noreturn]] void Fail(std::string_view what, std::string_view word) {
  throw std::invalid_argument(Format("a curve {0}: '{1}'", what, word));
}

float Number(std::string_view word) {
  double value;
  // NaN and infinity are refused, as in a slope they mean "not given" and "step".
  if (!ParseFloat(word, value) || !std::isfinite(value)) Fail("needs a number", word);
  return static_cast<float>(value);
}

std::vector<std::string> Words(std::string_view text) {
  std::vector<std::string> words = Split(Replace(std::string(text), "\t", " "), ' ');
  std::erase(words, "");
  return words;
}

// "0.3:1", "0.3:1/2", "0.3:1/0/4". Slopes that aren't given are NaN.
CurveKey ReadKey(const std::string& word) {
  size_t colon = word.find(':');
  // Without a colon this takes an empty rest instead of letting substr throw, so the check below
  // can report the word, which mustn't be empty.
  std::vector<std::string> parts =
      Split(std::string_view(word).substr(std::min(colon, word.size() - 1) + 1), '/');
  if (colon == std::string::npos || parts.size() > 3) Fail("needs time:value/slope/slope", word);
  CurveKey key{Number(word.substr(0, colon)), Number(parts[0]), NAN, NAN};
  if (parts.size() > 1) {
    key.in = Number(parts[1]);
    // With one slope, back() is that same part: "0.3:1/2" gives 2 on both sides, "0.3:1/0/4" gives
    // 0 and 4.
    key.out = Number(parts.back());
  }
  return key;
}

}  // namespace

void CurveKey::Fields(FieldVisitor& f) { f("time", time), f("value", value), f("in", in), f("out", out); }

void Curve::Fields(FieldVisitor& f) { f("keys", keys_), f("before", before), f("after", after); }

Curve Curve::Linear(float from, float to, float seconds) {
  std::vector<CurveKey> keys{{0, from}, {seconds, to}};
  JoinByLines(keys);
  return Curve(std::move(keys));
}

Curve Curve::Ease(float from, float to, float seconds) { return Curve({{0, from}, {seconds, to}}); }

float Curve::Evaluate(float time) const {
  if (keys_.empty()) return 0;
  float first = keys_.front().time, last = keys_.back().time;
  if (time < first) time = Wrapped(time, first, last, before);
  if (time > last) time = Wrapped(time, first, last, after);
  // Also catches NaN, and makes sure that next[-1] exists below.
  if (!(time > first)) return keys_.front().value;
  auto next = std::upper_bound(keys_.begin(), keys_.end(), time,
                               [](float t, const CurveKey& key) { return t < key.time; });
  return next == keys_.end() ? keys_.back().value : Between(next[-1], *next, time);
}

// Flat where the values turn round, and never so steep that the curve leaves the range of its neighbours.
void Curve::SmoothAt(size_t i) {
  CurveKey& key = keys_[i];
  size_t last = keys_.size() - 1;
  // A loop of three or more keys is smoothed across its seam: both ends use the last and the first
  // piece and get the same slope.
  bool ends = i == 0 || i == last, closed = after == CurveWrap::kLoop && last > 1;
  key.in = key.out = 0;
  if (ends && !closed) return;
  float a = ends ? Slope(keys_[last - 1], keys_[last]) : Slope(keys_[i - 1], key);
  float b = ends ? Slope(keys_[0], keys_[1]) : Slope(key, keys_[i + 1]);
  // The harmonic mean leans to the flatter side: slopes 1 and 3 give 2 * 3 / 4 = 1.5.
  if (a * b > 0) key.in = key.out = 2 * a * b / (a + b);
}

void Curve::Smooth() {
  for (size_t i = 0; i < keys_.size(); ++i) SmoothAt(i);
}

int Curve::Add(const CurveKey& key) {
  auto place = std::lower_bound(keys_.begin(), keys_.end(), key.time,
                                [](const CurveKey& k, float t) { return k.time < t; });
  if (place != keys_.end() && place->time == key.time)
    *place = key;
  else
    place = keys_.insert(place, key);
  return static_cast<int>(place - keys_.begin());
}

int Curve::Add(float time, float value) {
  int index = Add(CurveKey{time, value});
  // Neighbours are smoothed too, as their slopes depend on the new key; this replaces slopes set
  // by hand.
  for (int i = std::max(index - 1, 0); i <= std::min(index + 1, Count() - 1); ++i) SmoothAt(i);
  return index;
}

// The key may land at another index or replace one with the same time, so go on with the index
// returned.
int Curve::Move(int index, const CurveKey& key) {
  Remove(index);
  return Add(key);
}

void Curve::Remove(int index) {
  if (index < 0 || index >= Count()) throw std::out_of_range(Format("a curve has no key {0}", index));
  keys_.erase(keys_.begin() + index);
}

// The words are keys.
void Curve::ReadKeys(const std::string& form, const std::vector<std::string>& words) {
  std::vector<CurveKey> written;
  for (const std::string& word : words) {
    written.push_back(ReadKey(word));
    if (written.size() > 1 && !(written.back().time > written[written.size() - 2].time))
      Fail("needs its keys in order of time", word);
  }
  keys_ = written;
  if (form == "linear")
    JoinByLines(keys_);
  else if (form == "step")
    for (CurveKey& key : keys_) key.in = key.out = kStep;
  else if (form.empty() || form == "smooth")
    Smooth();
  else
    Fail("knows no such way between keys", form);
  // Written slopes win over computed ones. Looking at `in` is enough, as ReadKey sets both or
  // neither.
  for (size_t i = 0; i < keys_.size(); ++i)
    if (!std::isnan(written[i].in)) keys_[i] = written[i];
}

// The words are: from, to, seconds.
void Curve::ReadMotion(const std::string& form, const std::vector<std::string>& words) {
  Easing easing = Easing::kLinear;
  EaseSide side = EaseSide::kIn;
  if (form != "ease" && !ParseEasing(form, easing, side)) Fail("knows no such form", form);
  if (words.size() != 2 && words.size() != 3) Fail("of this form needs: from, to, seconds", form);
  float from = Number(words[0]), to = Number(words[1]), seconds = words.size() == 3 ? Number(words[2]) : 1;
  // Without a third word seconds is 1, so words[2] exists here.
  if (seconds <= 0) Fail("must take some time", words[2]);
  keys_ = form == "ease" ? Ease(from, to, seconds).keys_ : Sample(easing, side, from, to, seconds);
}

void Curve::ReadText(std::string_view text) {
  std::vector<std::string> words = Words(text);
  Curve read;
  // Taken before the keys are read, as smoothing them looks at `after`.
  if (!words.empty() && (words.back() == "loop" || words.back() == "pingpong")) {
    read.before = read.after = words.back() == "loop" ? CurveWrap::kLoop : CurveWrap::kPingPong;
    words.pop_back();
  }
  std::string form;
  // A first word without any digit is the form: "linear 0:0 1:2 loop" gives linear, two keys and a
  // loop.
  if (!words.empty() && words[0].find_first_of("0123456789") == std::string::npos) {
    form = words[0];
    words.erase(words.begin());
  }
  if (!words.empty() && words[0].find(':') != std::string::npos)
    read.ReadKeys(form, words);
  else if (!form.empty())
    read.ReadMotion(form, words);
  else if (words.size() == 1)
    read.keys_ = {{0, Number(words[0])}};
  else if (!words.empty())
    Fail("needs one number, or keys such as 0:0 1:2", text);
  *this = read;
}

}  // namespace engine
