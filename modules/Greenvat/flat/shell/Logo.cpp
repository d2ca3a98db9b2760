/*
 * Draws a word in thick strokes, with a spring for each letter. The constructor lays the letters
 * out; Press and Move choose the pressed one, Tick lets them grow and pulls their squash to its
 * wanted value, Bump gives them speed, and Paint turns squash into width and height. A pressed_
 * equal to the number of letters means that none is pressed.
 */
#include "modules/Greenvat/flat/shell/Logo.h"

#include <algorithm>
#include <string_view>

using namespace engine;

namespace Greenvat::Flat {

static constexpr std::string_view kName = "GREENVAT";
static constexpr float kWidth = 0.72f, kGap = 0.3f, kStroke = 0.25f;  // of a letter's height
static constexpr Color kColors[] = {{0.35f, 0.70f, 0.41f, 1},
                                    {0.61f, 0.77f, 0.24f, 1},
                                    {1, 0.78f, 0.27f, 1},
                                    {1, 0.49f, 0.42f, 1},
                                    {1, 0.44f, 0.65f, 1}};
static constexpr Color kLeaf{0.25f, 0.60f, 0.34f, 1}, kWhite{1, 1, 1, 1};

using Stroke = std::vector<Vector2>;

// Twelve pieces need 13 points, so both ends are included. Angles are in degrees; when to is less
// than from, the arc runs clockwise, as in the R.
static Stroke Arc(Vector2 middle, Vector2 radii, float from, float to) {
  static constexpr int kPieces = 12;
  Stroke stroke;
  for (int i = 0; i <= kPieces; ++i) {
    const float angle = Lerp(from, to, static_cast<float>(i) / kPieces) * kDegToRad;
    stroke.push_back(middle + Vector2(std::cos(angle), std::sin(angle)) * radii);
  }
  return stroke;
}

// In a box from 0 to 0.72 and from 0 to 1.
static std::vector<Stroke> StrokesOf(char letter) {
  const float right = kWidth, half = kWidth / 2;
  switch (letter) {
    case 'G': {
      Stroke bow = Arc({half, 0.5f}, {half, 0.5f}, 45, 350);
      bow.push_back({right, 0.46f});
      bow.push_back({half + 0.08f, 0.46f});
      return {bow};
    }
    case 'R':
      return {{{0, 0}, {0, 1}}, Arc({0.2f, 0.73f}, {0.42f, 0.27f}, 100, -100), {{0.24f, 0.46f}, {0.62f, 0}}};
    case 'E':
      return {{{0.6f, 1}, {0, 1}, {0, 0}, {0.6f, 0}}, {{0, 0.51f}, {0.5f, 0.51f}}};
    case 'N':
      return {{{0, 0}, {0, 1}, {0.64f, 0}, {0.64f, 1}}};
    case 'V':
      return {{{0, 1}, {half, 0}, {right, 1}}};
    case 'A':
      return {{{0, 0}, {half, 1}, {right, 0}}, {{0.17f, 0.34f}, {0.55f, 0.34f}}};
    default:
      // Any letter without a case of its own also ends up here, so a new name needs its strokes
      // above.
      return {{{0, 1}, {right, 1}}, {{half, 1}, {half, 0}}};  // T
  }
}

Logo::Logo(Vector2 middle, float height) : height_(height), pressed_(kName.size()) {
  const float step = (kWidth + kGap) * height, count = static_cast<float>(kName.size());
  for (size_t i = 0; i < kName.size(); ++i) {
    Letter letter;
    letter.strokes = StrokesOf(kName[i]);
    // On a gentle bow.
    const float side = static_cast<float>(i) - (count - 1) / 2;
    // With 8 letters side runs from -3.5 to 3.5, so the outer ones hang 0.045 * 12.25 = 0.55 below
    // the top of the bow.
    letter.at = middle + Vector2(side * step, -0.045f * side * side);
    letter.color = kColors[i % std::size(kColors)];
    // The first letter comes after 0.5 s, the eighth after 0.5 + 0.63 = 1.13 s.
    letter.wait = 0.5f + 0.09f * static_cast<float>(i);
    letters_.push_back(letter);
  }
}

void Logo::Bump() {
  // Only the speed changes here; the spring in Tick does the rest. A letter that hasn't begun to
  // grow loses this push, since Tick then sets its speed anew.
  for (size_t i = 0; i < letters_.size(); ++i) letters_[i].speed += 3 + 0.5f * static_cast<float>(i % 3);
}

size_t Logo::LetterAt(Vector2 at) const {
  for (size_t i = 0; i < letters_.size(); ++i) {
    const Vector2 way = at - letters_[i].at;
    // Half a step to each side lets the fields of neighbours meet without a gap. At a height of
    // 1.25 that is about 0.64.
    if (std::abs(way.x) < (kWidth + kGap) * height_ / 2 && std::abs(way.y) < height_ * 0.65f) return i;
  }
  return letters_.size();
}

bool Logo::Press(Vector2 at) { return (pressed_ = LetterAt(at)) < letters_.size(); }
void Logo::Move(Vector2 at) {
  if (pressed_ < letters_.size()) pressed_ = LetterAt(at);
}

void Logo::Tick(float seconds) {
  time_ += seconds;
  for (size_t i = 0; i < letters_.size(); ++i) {
    Letter& letter = letters_[i];
    if ((letter.wait -= seconds) > 0) continue;
    // Only a letter that starts to grow gets this kick. Squash goes below zero, so it shoots up
    // tall and narrow before it settles.
    if (letter.grown == 0) letter.speed = -4;
    letter.grown = MoveTowards(letter.grown, 1, seconds * 3.5f);
    const float wanted = i == pressed_ ? 0.28f : 0;
    // The spring is worked out in steps of at most 0.01 s, because one long step could make it
    // swing ever wider. A frame of 0.035 s takes three full steps and a half one.
    for (float left = seconds; left > 0; left -= 0.01f) {
      const float step = std::min(left, 0.01f);
      letter.speed += ((wanted - letter.squash) * 210 - letter.speed * 8) * step;
      letter.squash += letter.speed * step;
    }
  }
}

void Logo::Paint(PlantPainter& painter) const {
  // All rims come before all letters, so no white rim covers the letter beside it.
  for (int pass = 0; pass < 2; ++pass)
    for (size_t i = 0; i < letters_.size(); ++i) {
      const Letter& letter = letters_[i];
      if (letter.grown <= 0) continue;
      // The limit holds only for the picture; the spring itself may go further. The 3.5 is the
      // middle of eight letters, so the outer ones lean outwards by 5.6 degrees, and the sine
      // sways each by up to 2.5 more.
      const float squash = Clamp(letter.squash, -0.5f, 0.5f),
                  turn = (2.5f * std::sin(time_ * 1.3f + static_cast<float>(i)) -
                          1.6f * (static_cast<float>(i) - 3.5f)) *
                         kDegToRad;
      const float size = height_ * letter.grown;
      // A fully pressed letter, with squash 0.28, is about 1.17 times as wide and 0.72 times as
      // high.
      const Vector2 x = Vector2(std::cos(turn), std::sin(turn)) * (size * (1 + 0.6f * squash)),
                    y = Vector2(-std::sin(turn), std::cos(turn)) * (size * (1 - squash)),
                    foot = letter.at - y * 0.5f;
      // The strokes begin at the lower left. This shift puts their middle on letter.at, so a
      // letter grows and is squashed around its middle.
      painter.SetPlace([=](Vector2 own) { return foot + x * (own.x - kWidth / 2) + y * own.y; });
      // First a white rim, then the letter.
      const float width = pass == 0 ? kStroke + 0.13f : kStroke;
      for (const Stroke& stroke : letter.strokes)
        for (size_t k = 0; k + 1 < stroke.size(); ++k)
          painter.Limb(stroke[k], (stroke[k] + stroke[k + 1]) * 0.5f, stroke[k + 1], width, width,
                       pass == 0 ? kWhite : letter.color);
      if (pass == 1 && i % 2 == 0) {
        painter.Blade({0.1f, 1.06f}, 120, 0.34f, 0.2f, kLeaf, -20);
        painter.Blade({0.1f, 1.06f}, 60, 0.26f, 0.16f, kLeaf, 20);
      }
    }
  painter.SetPlace({});
}

}  // namespace Greenvat::Flat
