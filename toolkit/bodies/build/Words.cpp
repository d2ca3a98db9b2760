/*
 * Splits a line of a written figure at spaces and hands out its words from left to right. The
 * NextIs questions look ahead without moving on; the reading methods go through Next, which moves
 * next_ and throws at the end of the line. A word is used up even when reading it fails.
 */
#include "toolkit/bodies/build/Words.h"

#include <algorithm>
#include <stdexcept>

#include "engine/core/Text.h"

namespace Toolkit::BodyBuild {

using namespace engine;

Words::Words(std::string_view line) : words_(Split(line, ' ')) { std::erase(words_, ""); }

const std::string& Words::Next() {
  if (AtEnd())
    throw std::invalid_argument("something is missing after \"" + (next_ ? words_[next_ - 1] : "") + "\"");
  return words_[next_++];
}

// Looks at the first part alone: 0.2,x passes here and is refused by Numbers.
bool Words::NextIsNumber() const {
  double number;
  return !AtEnd() && ParseFloat(Split(words_[next_], ',')[0], number);
}

bool Words::NextIsColor() const {
  return !AtEnd() && words_[next_].size() == 6 &&
         words_[next_].find_first_not_of("0123456789ABCDEFabcdef") == std::string::npos;
}

float Words::Number() {
  const std::string& word = Next();
  double number;
  if (!ParseFloat(word, number)) throw std::invalid_argument(word + " is no number");
  return static_cast<float>(number);
}

int Words::Numbers(Vector3& numbers) {
  const std::string& word = Next();
  std::vector<std::string> parts = Split(word, ',');
  if (parts.size() > 3) throw std::invalid_argument(word + " has more than three numbers");
  // Axes that aren't written stay 0: 0.2 gives (0.2, 0, 0) and returns 1.
  numbers = {};
  for (size_t i = 0; i < parts.size(); ++i) {
    double number;
    if (!ParseFloat(parts[i], number)) throw std::invalid_argument(word + " isn't made of numbers");
    numbers[static_cast<int>(i)] = static_cast<float>(number);
  }
  return static_cast<int>(parts.size());
}

Vector3 Words::Place() {
  Vector3 place;
  // Numbers has moved on already, so the word to name is the one before next_.
  if (Numbers(place) != 3) throw std::invalid_argument(words_[next_ - 1] + " needs three numbers");
  return place;
}

Color Words::Color() {
  // Has to be asked before Next moves on, or the word after the colour would be tested.
  bool isColor = NextIsColor();
  const std::string& word = Next();
  engine::Color color;
  if (!isColor || !ParseColor("#" + word, color))
    throw std::invalid_argument(word + " is no colour such as F98B3A");
  return color;
}

std::vector<float> Words::AllNumbers() {
  std::vector<float> all;
  while (NextIsNumber()) all.push_back(Number());
  return all;
}

// A word with one or two numbers throws here; it doesn't end the list.
std::vector<Vector3> Words::AllPlaces() {
  std::vector<Vector3> all;
  while (NextIsNumber()) all.push_back(Place());
  return all;
}

}  // namespace Toolkit::BodyBuild
