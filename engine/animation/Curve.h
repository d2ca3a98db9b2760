#pragma once
// A value over time, drawn by keys. Content writes it in one line:
//   ease 0 1 0.6           from 0 to 1 in 0.6 s, resting at both ends; the seconds may be left out (1)
//   back-out 0 1 0.5       the same along any easing of Easing.h; "linear 0 1 2" is a straight line
//   0.7                    always that value
//   0:0 0.3:1.2 0.5:1      keys (time:value), smooth, never beyond the keys' own values
//   linear 0:0 0.5:1       keys joined by straight lines;  step 0:0 0.5:1  keys that hold their value
//   0:0 0.3:1/2 0.5:1/0/4  with the slope at a key, or one before and one after it
// "loop" or "pingpong" at the end says how it goes on before its first and after its last key.
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Fields.h"

namespace engine {

struct CurveKey {
  float time = 0, value = 0;
  float in = 0, out = 0;  // slopes before and after; an infinite one holds the value up to the next key
  void Fields(FieldVisitor& f);
};

enum class CurveWrap : uint8_t { kClamp, kLoop, kPingPong };

class Curve {
 public:
  Curve() = default;
  explicit Curve(std::vector<CurveKey> keys) : keys_(std::move(keys)) {}  // in order of time
  explicit Curve(std::string_view text) { ReadText(text); }
  static Curve Linear(float from, float to, float seconds = 1);
  static Curve Ease(float from, float to, float seconds = 1);

  float Evaluate(float time) const;  // 0 without keys
  float operator()(float time) const { return Evaluate(time); }
  float Duration() const { return keys_.empty() ? 0 : keys_.back().time; }  // the time of the last key
  bool Empty() const { return keys_.empty(); }
  int Count() const { return static_cast<int>(keys_.size()); }
  const std::vector<CurveKey>& Keys() const { return keys_; }

  // All of these keep the keys in order and give the place of the key that was written.
  int Add(float time, float value);  // smooth with its neighbours
  int Add(const CurveKey& key);      // replaces one at the same time
  int Move(int index, const CurveKey& key);
  void Remove(int index);
  void Smooth();  // gives all keys the slopes of a smooth curve

  CurveWrap before = CurveWrap::kClamp, after = CurveWrap::kClamp;

  void Fields(FieldVisitor& f);
  void ReadText(std::string_view text);  // throws std::invalid_argument

 private:
  void SmoothAt(size_t index);
  void ReadKeys(const std::string& form, const std::vector<std::string>& words);
  void ReadMotion(const std::string& form, const std::vector<std::string>& words);
  std::vector<CurveKey> keys_;
};

}  // namespace engine
