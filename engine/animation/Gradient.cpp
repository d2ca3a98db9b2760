/*
 * Looks up a colour and an alpha in two separate lists of keys and joins them. ReadText collects
 * keys in local lists, fills in the times left out, and passes both to Set, which sorts them; the
 * search in Evaluate needs that order. A bad word throws before anything is stored, so the
 * gradient then keeps its old keys.
 */
#include "engine/animation/Gradient.h"

#include <algorithm>
#include <stdexcept>

#include "engine/core/Text.h"

namespace engine {

namespace {

template <class K, class V>
V At(const std::vector<K>& keys, V K::*value, float time, bool steps, V none) {
  if (keys.empty()) return none;
  // Takes the first key at or after the time. With steps, keys at 0, 0.5 and 1 give the colour of
  // 0.5 for a time of 0.2.
  auto next = std::find_if(keys.begin(), keys.end(), [time](const K& key) { return key.time >= time; });
  if (next == keys.end()) return keys.back().*value;
  if (next == keys.begin() || steps) return (*next).*value;
  // The key before lies strictly earlier than time, so the span between the two is never zero.
  return Lerp(next[-1].*value, (*next).*value, InverseLerp(next[-1].time, next->time, time));
}

// Takes "0.3:" off the word; without it the time is NaN.
float TakeTime(std::string_view& word) {
  size_t colon = word.find(':');
  if (colon == std::string_view::npos) return NAN;
  double time;
  if (!ParseFloat(word.substr(0, colon), time) || !std::isfinite(time))
    throw std::invalid_argument(Format("a gradient needs times as numbers: '{0}'", word));
  word.remove_prefix(colon + 1);
  return static_cast<float>(time);
}

template <class K>
void Spread(std::vector<K>& keys) {
  // The place counts all keys, timed or not: of three, a middle one at 0.2 leaves 0 and 1 to its
  // neighbours. A single key gets 0 instead of a division by zero.
  for (size_t i = 0; i < keys.size(); ++i)
    if (std::isnan(keys[i].time))
      keys[i].time = keys.size() > 1 ? static_cast<float>(i) / (keys.size() - 1) : 0;
}

template <class K>
void Sort(std::vector<K>& keys) {
  // Stable, so two keys at one time stay as written and make a hard edge: the first ends the
  // stretch before, the second begins the one after.
  std::stable_sort(keys.begin(), keys.end(), [](const K& a, const K& b) { return a.time < b.time; });
}

}  // namespace

void Gradient::Key::Fields(FieldVisitor& f) { f("time", time), f("color", color); }
void Gradient::AlphaKey::Fields(FieldVisitor& f) { f("time", time), f("alpha", alpha); }
void Gradient::Fields(FieldVisitor& f) { f("colors", colors_), f("alphas", alphas_), f("steps", steps); }

Color Gradient::Evaluate(float time) const {
  Color color = At(colors_, &Key::color, time, steps, Color(1, 1, 1, 1));
  // The alpha list decides alone; the alpha inside a colour key is replaced.
  return color.WithAlpha(At(alphas_, &AlphaKey::alpha, time, steps, 1.0f));
}

void Gradient::Set(std::vector<Key> colors, std::vector<AlphaKey> alphas) {
  colors_ = std::move(colors);
  alphas_ = std::move(alphas);
  Sort(colors_);
  Sort(alphas_);
}

void Gradient::ReadText(std::string_view text) {
  std::vector<Key> colors;
  std::vector<AlphaKey> alphas;
  bool inAlphas = false, stepped = false;
  for (const std::string& part : Split(text, ' ')) {
    std::string_view word = part;
    if (word.empty()) continue;
    // "alpha" switches all later words to alphas, while "steps" may stand anywhere.
    if (word == "alpha" || word == "steps") {
      (word == "alpha" ? inAlphas : stepped) = true;
      continue;
    }
    float time = TakeTime(word);
    double alpha;
    Color color;
    if (inAlphas ? !ParseFloat(word, alpha) : !ParseColor(word, color))
      throw std::invalid_argument(
          Format("a gradient needs {0}: '{1}'", inAlphas ? "an alpha" : "a colour such as #ffcc00", word));
    if (inAlphas)
      alphas.push_back({time, static_cast<float>(alpha)});
    else
      colors.push_back({time, color});
  }
  Spread(colors);
  Spread(alphas);
  // Must come after Spread, so that the copied times are numbers and no longer NaN.
  if (!inAlphas)
    for (const Key& key : colors) alphas.push_back({key.time, key.color.a});
  Set(std::move(colors), std::move(alphas));
  steps = stepped;
}

}  // namespace engine
