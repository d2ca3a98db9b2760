/*
 * Reads face shapes and their changes from short lines of words, and mixes two sets of numbers
 * into one between them. ReadShape takes a name, a colour, a form and a place, then pairs of word
 * and value; ReadChanges only sorts words and values by the shapes they name. Apply gives a single
 * word its meaning, and ReadShape uses it for what it does not handle itself. Text that can't be
 * understood throws std::invalid_argument with the word in question.
 */
#include "toolkit/pictures/faces/FaceShape.h"

#include <algorithm>
#include <limits>
#include <stdexcept>

#include "engine/core/Text.h"

using namespace engine;

namespace Pictures {

namespace {

std::vector<std::string> Words(std::string_view text) {
  std::vector<std::string> words = Split(text, ' ');
  // Several spaces in a row leave empty words behind.
  std::erase(words, "");
  return words;
}

float Number(const std::string& text) {
  double value = 0;
  if (!ParseFloat(text, value)) throw std::invalid_argument("\"" + text + "\" is no number.");
  return static_cast<float>(value);
}

// "1.2" is the same both ways.
Vector2 Pair(const std::string& text) {
  size_t comma = text.find(',');
  if (comma == std::string::npos) return {Number(text), Number(text)};
  return {Number(text.substr(0, comma)), Number(text.substr(comma + 1))};
}

Color ReadColor(const std::string& text) {
  Color color;
  if (!ParseColor("#" + text, color)) throw std::invalid_argument("\"" + text + "\" is no colour.");
  return color;
}

bool IsPoint(const std::string& word) {
  // The comma is required, as a lone number could be the value of some other word.
  return word.find(',') != std::string::npos && (word[0] == '-' || (word[0] >= '0' && word[0] <= '9'));
}

void ReadPoints(const std::string& values, FaceNumbers& numbers) {
  numbers.points.clear();
  numbers.corners.clear();
  for (std::string word : Words(values)) {
    // An exclamation mark makes a corner: "10,20 30,40!" gives two points, the second of them
    // sharp. Both lists stay equally long, which Mix and the outlines rely on.
    bool corner = word.back() == '!';
    if (corner) word.pop_back();
    numbers.points.push_back(Pair(word));
    numbers.corners.push_back(corner ? 1 : 0);
  }
}

int IndexOf(const std::string& name, const std::vector<FaceShape>& shapes) {
  for (size_t i = 0; i < shapes.size(); ++i)
    if (shapes[i].name == name) return static_cast<int>(i);
  throw std::invalid_argument("There is no shape " + name + ".");
}

Vector2 MiddleOf(const FaceShape& shape) {
  if (shape.rest.points.empty()) return {};
  // Their first point is the middle already, the second a half size. Other forms take the middle
  // of the box around their points.
  if (shape.form == FaceShape::Form::kOval || shape.form == FaceShape::Form::kBox)
    return shape.rest.points[0];
  constexpr float kFar = std::numeric_limits<float>::max();
  Vector2 least{kFar, kFar}, most{-kFar, -kFar};
  for (Vector2 point : shape.rest.points) {
    least = {std::min(least.x, point.x), std::min(least.y, point.y)};
    most = {std::max(most.x, point.x), std::max(most.y, point.y)};
  }
  return (least + most) / 2;
}

}  // namespace

// A share outside 0 to 1 goes past the ends, which lets a movement overshoot. What has limits is
// clamped: a width from 4 to 0 would be -0.8 at 1.2, and becomes 0. What isn't mixed, such as
// points that `from` lacks, is that of `to`.
FaceNumbers Mix(const FaceNumbers& from, const FaceNumbers& to, float share) {
  auto mix = [share](auto a, auto b) { return a + (b - a) * share; };
  FaceNumbers mixed = to;
  mixed.color = {Clamp01(mix(from.color.r, to.color.r)), Clamp01(mix(from.color.g, to.color.g)),
                 Clamp01(mix(from.color.b, to.color.b)), 1};
  for (size_t i = 0; i < std::min(from.points.size(), to.points.size()); ++i) {
    mixed.points[i] = mix(from.points[i], to.points[i]);
    mixed.corners[i] = Clamp01(mix(from.corners[i], to.corners[i]));
  }
  mixed.size = mix(from.size, to.size);
  mixed.by = mix(from.by, to.by);
  mixed.open = mix(from.open, to.open);
  mixed.span = mix(from.span, to.span);
  mixed.turn = mix(from.turn, to.turn);
  mixed.wide = std::max(0.f, mix(from.wide, to.wide));
  mixed.sharp = mix(from.sharp, to.sharp);
  mixed.round = mix(from.round, to.round);
  mixed.shade = mix(from.shade, to.shade);
  mixed.along = mix(from.along, to.along);
  return mixed;
}

void Apply(const std::string& word, const std::string& values, FaceNumbers& numbers) {
  if (word == "at") {
    size_t before = numbers.points.size();
    ReadPoints(values, numbers);
    // Points are mixed one by one, so a look may move them but not add or drop any.
    if (numbers.points.size() != before)
      throw std::invalid_argument("A look needs as many points as the shape has: " + values);
  } else if (word == "as") {
    numbers.color = ReadColor(values);
  } else if (word == "size") {
    numbers.size = Pair(values);
  } else if (word == "by") {
    numbers.by = Pair(values);
  } else if (word == "open") {
    numbers.open = Pair(values);
  } else if (word == "span") {
    numbers.span = Pair(values);
  } else if (float* number = word == "turn" || word == "tilt" ? &numbers.turn
                             : word == "wide"                 ? &numbers.wide
                             : word == "sharp"                ? &numbers.sharp
                             : word == "round"                ? &numbers.round
                             : word == "shade"                ? &numbers.shade
                             : word == "u"                    ? &numbers.along
                                                              : nullptr) {
    *number = Number(values);
  } else {
    throw std::invalid_argument("\"" + word + "\" is no word for a shape.");
  }
}

// Changes are separated by semicolons, and one can name several shapes: "a+b at 0,0 10,5! size
// 1.2" gives a and b the word "at" with "0,0 10,5!" and "size" with "1.2". Empty parts are
// skipped.
std::vector<FaceChange> ReadChanges(std::string_view text) {
  std::vector<FaceChange> changes;
  for (const std::string& one : Split(text, ';')) {
    std::vector<std::string> words = Words(one);
    if (words.empty()) continue;
    FaceChange change{Split(words[0], '+'), {}};
    for (size_t i = 1; i < words.size(); ++i) {
      std::string word = words[i], values;
      // Each word takes one value, whatever it looks like; "at" goes on as long as points follow.
      while (i + 1 < words.size() && (values.empty() || (word == "at" && IsPoint(words[i + 1]))))
        values += (values.empty() ? "" : " ") + words[++i];
      change.words.emplace_back(word, values);
    }
    changes.push_back(std::move(change));
  }
  return changes;
}

FaceShape ReadShape(std::string_view text, const std::vector<FaceShape>& others) {
  using enum FaceShape::Form;
  static const std::vector<std::pair<std::string, FaceShape::Form>> kForms = {
      {"oval", kOval}, {"box", kBox},       {"blob", kBlob},
      {"line", kLine}, {"edge", kUpperRim}, {"foot", kLowerRim}};
  std::vector<std::string> words = Words(text);
  if (words.size() < 4)
    throw std::invalid_argument("A shape has a name, a colour, a form and its place: " + std::string(text));
  FaceShape shape;
  shape.name = words[0];
  shape.rest.color = ReadColor(words[1]);
  auto form =
      std::find_if(kForms.begin(), kForms.end(), [&](const auto& one) { return one.first == words[2]; });
  if (form == kForms.end()) throw std::invalid_argument("\"" + words[2] + "\" is no form.");
  shape.form = form->second;
  size_t at = 3;
  if (shape.form == kUpperRim || shape.form == kLowerRim) {
    // Looked up among the shapes given, so what a shape refers to must have been read before it.
    shape.rim = IndexOf(words[at++], others);
  } else {
    std::string points;
    while (at < words.size() && IsPoint(words[at])) points += words[at++] + " ";
    ReadPoints(points, shape.rest);
  }
  while (at + 1 < words.size()) {
    const std::string &word = words[at], &value = words[at + 1];
    at += 2;
    if (word == "in") {
      shape.inside = IndexOf(value, others);
    } else if (word == "on" || word == "under") {
      shape.host = IndexOf(value, others);
      shape.hangsBelow = word == "under";
      // The next word is taken as the place on the host, so it can be left out only at the end of
      // the text.
      if (at < words.size()) shape.rest.along = Number(words[at++]);
    } else {
      Apply(word, value, shape.rest);
    }
  }
  // Last, when the points are settled; turning and scaling go about this middle.
  shape.middle = MiddleOf(shape);
  return shape;
}

}  // namespace Pictures
