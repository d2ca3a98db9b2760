#include "modules/Creakhall/laboratory/LabMonster.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/core/Random.h"

using namespace engine;

namespace Creakhall {

static constexpr float kPi = std::numbers::pi_v<float>;
static constexpr Color kInk{0.17f, 0.14f, 0.25f, 1}, kWhite{1, 1, 1, 1};

// The liquids give the colour, the solid things the shape. What is in it more often counts more; its id
// chooses the rest.
LabMixResult LabMixResult::Of(const LabMix& mix) {
  LabMixResult result;
  if (mix.IsEmpty()) return result;
  RandomSource random(static_cast<uint64_t>(mix.Id()) + 1);
  static constexpr struct {
    LabFluidComponentType type;
    Color color;
  } liquids[] = {
      {Pink, {1, 0.42f, 0.66f, 1}}, {Yellow, {1, 0.8f, 0.25f, 1}}, {Cyan, {0.25f, 0.78f, 0.86f, 1}}};
  float total = 0;
  Color mixed{0, 0, 0, 0};
  for (const auto& liquid : liquids)
    mixed = mixed + liquid.color * mix.AmountOf(liquid.type), total += mix.AmountOf(liquid.type);
  if (total > 0) result.color = mixed * (1 / total);
  const float salt = mix.AmountOf(Salt), flower = mix.AmountOf(Flower), eye = mix.AmountOf(Eye);
  result.size = 1 + 0.5f * (mix.AmountOf(Cyan) - flower) + 0.2f * mix.AmountOf(Yellow);
  result.eyes = 2 + std::round(eye * 5) * (random.Value() > 0.25f ? 1.0f : -0.2f);
  result.eyeSize = 1 + 0.5f * mix.AmountOf(Yellow) - 0.25f * eye;
  result.mouth = 1 + 1.2f * mix.AmountOf(Pink);
  result.spikes = salt, result.flowers = flower;
  result.fur = salt > 0 && random.Value() > 0.5f ? salt : 0;
  if (salt + flower + eye > 0 || total > 0.5f) result.head = static_cast<HeadShape>(random.Range(0, 4));
  (random.Value() > 0.5f ? result.leftArm : result.rightArm) = 1 + 1.2f * total;
  if (flower == 1) result.size = 0.35f;  // nothing but flowers: tiny
  return result;
}

void LabMonster::Apply(const LabMix& mix, bool animate) {
  mix_ = mix;
  wanted_ = LabMixResult::Of(mix);
  if (animate)
    change_ = wobble_ = 1;
  else
    shown_ = wanted_;
}

void LabMonster::Tick(float seconds) {
  time_ += seconds;
  wobble_ = std::max(0.0f, wobble_ - seconds * 0.9f);
  change_ = std::max(0.0f, change_ - seconds * 1.2f);
  if ((blink_ -= seconds) < 0) blink_ = Random::Range(1.0f, 4.0f);
  const float t = Clamp01(seconds * 5);
  auto go = [t](float& shown, float wanted) { shown += (wanted - shown) * t; };
  shown_.color = Lerp(shown_.color, wanted_.color, t);
  go(shown_.size, wanted_.size), go(shown_.eyeSize, wanted_.eyeSize), go(shown_.mouth, wanted_.mouth),
      go(shown_.spikes, wanted_.spikes);
  go(shown_.flowers, wanted_.flowers), go(shown_.fur, wanted_.fur), go(shown_.leftArm, wanted_.leftArm),
      go(shown_.rightArm, wanted_.rightArm);
  if (change_ < 0.55f) shown_.eyes = wanted_.eyes, shown_.head = wanted_.head;
  Vector2 way = lookAt - Middle();
  look_ += (way / std::max(2.0f, way.Length()) - look_) * Clamp01(seconds * 6);
}

// Of its outline, in units of its size.
float LabMonster::Radius(float degrees) const {
  const float a = degrees * kPi / 180;
  switch (shown_.head) {
    case HeadShape::Triangle:
      return 1.2f - 0.2f * std::sin(3 * a) * 1.1f;
    case HeadShape::Square:
      return 1.12f + 0.1f * -std::cos(4 * a);
    case HeadShape::ZigZag:
      return 1.15f + 0.1f * std::sin(9 * a);
    case HeadShape::Normal:
      break;
  }
  return 1.2f + 0.04f * std::sin(2 * a + time_);
}

void LabMonster::Paint(Pictures::FlatPainter& painter) const {
  const float squash = 1 + 0.16f * std::sin(wobble_ * 17) * wobble_ + 0.02f * std::sin(time_ * 2.3f),
              size = kScale * shown_.size * (1 + 0.3f * std::sin(change_ * kPi));
  const Vector2 foot = at;
  painter.SetPlace([=](Vector2 p) { return foot + Vector2(p.x * squash, p.y / squash) * size; });
  const Color color = Lerp(shown_.color, kWhite, change_ > 0.5f ? (change_ - 0.5f) * 1.4f : 0);
  for (float side : {-1.0f, 1.0f})
    painter.Disc({side * 0.55f, 0.12f}, {0.42f, 0.18f}, Lerp(color, kInk, 0.2f));
  PaintArms(painter);
  const Vector2 middle(0, 1.45f);
  auto around = [&](int count, auto paint) {
    for (int i = 0; i < count; ++i) {
      float degrees = 20 + 320.0f / static_cast<float>(count) * static_cast<float>(i) - 70 +
                      3 * std::sin(time_ * 2 + static_cast<float>(i));
      Vector2 way(std::cos(degrees * kPi / 180), std::sin(degrees * kPi / 180));
      paint(middle + way * Vector2(1.02f, 1.14f) * Radius(degrees), degrees);
    }
  };
  if (shown_.fur > 0.02f)
    around(40, [&](Vector2 p, float d) {
      painter.Leaf(p, d, 0.3f + 0.5f * shown_.fur, 0.16f, Lerp(color, kWhite, 0.25f));
    });
  if (shown_.spikes > 0.02f)
    around(11, [&](Vector2 p, float d) {
      painter.Leaf(p, d, 0.25f + shown_.spikes * 0.9f, 0.3f, Lerp(color, kInk, 0.35f));
    });
  for (int i = 0; i < 60; ++i) {
    float from = 6.0f * static_cast<float>(i), to = from + 6;
    auto point = [&](float d) {
      return middle +
             Vector2(std::cos(d * kPi / 180), std::sin(d * kPi / 180)) * Vector2(1.02f, 1.14f) * Radius(d);
    };
    painter.Triangle(middle, point(from), point(to),
                     from >= 270 || from < 90 ? Lerp(color, kInk, 0.1f) : color);
  }
  const int flowers = static_cast<int>(std::round(shown_.flowers * 9));
  if (flowers > 0)
    around(flowers, [&](Vector2 p, float) {
      for (int petal = 0; petal < 5; ++petal)
        painter.Leaf(p, 72.0f * static_cast<float>(petal) + time_ * 12, 0.26f, 0.2f, {1, 0.95f, 0.98f, 1});
      painter.Disc(p, {0.09f, 0.09f}, {1, 0.78f, 0.27f, 1}, 0, 10);
    });
  PaintFace(painter);
}

void LabMonster::PaintArms(Pictures::FlatPainter& painter) const {
  for (float side : {-1.0f, 1.0f}) {
    float grown = side < 0 ? shown_.leftArm : shown_.rightArm,
          wave = std::sin(time_ * 2 + side) * 0.12f + wobble_ * 0.9f;
    Vector2 shoulder(side * 1.0f, 1.5f),
        hand = shoulder + Vector2(side * 0.62f, -0.25f + wave) * std::sqrt(grown);
    painter.Line(shoulder, hand, 0.3f, 0.24f * grown, Lerp(shown_.color, kInk, 0.12f));
    painter.Disc(hand, {0.2f * grown, 0.2f * grown}, Lerp(shown_.color, kInk, 0.12f), 0, 16);
  }
}

void LabMonster::PaintFace(Pictures::FlatPainter& painter) const {
  const int eyes = std::max(1, static_cast<int>(std::round(shown_.eyes)));
  const float open = blink_ < 0.12f ? 0.08f : 1;
  for (int i = 0; i < eyes; ++i) {
    int row = i / 4, inRow = std::min(eyes - row * 4, 4), column = i % 4;
    float radius = shown_.eyeSize * (eyes == 1 ? 0.46f : eyes == 2 ? 0.34f : 0.25f);
    Vector2 place((static_cast<float>(column) - static_cast<float>(inRow - 1) / 2) * radius * 1.95f,
                  1.72f + 0.55f * static_cast<float>(row));
    painter.Disc(place, {radius, radius * open}, kWhite);
    Vector2 pupil = place + look_ * (radius * 0.4f);
    painter.Disc(pupil, {radius * 0.56f, radius * 0.56f * open}, kInk);
    painter.Disc(pupil + Vector2(radius * 0.18f, radius * 0.2f * open),
                 {radius * 0.16f, radius * 0.16f * open}, kWhite, 0, 8);
  }
  const float mouth = 0.34f * shown_.mouth;
  const Vector2 place(0, 1.12f);
  painter.Bowl(place, {mouth, mouth * (0.7f + 0.8f * wobble_)}, kInk);
  painter.Disc(place - Vector2(0, mouth * (0.36f + 0.4f * wobble_)), {mouth * 0.45f, mouth * 0.2f},
               {1, 0.49f, 0.42f, 1}, 0, 12);
  for (float side : {-1.0f, 1.0f})
    painter.Triangle(place + Vector2(side * mouth * 0.62f, 0), place + Vector2(side * mouth * 0.32f, 0),
                     place + Vector2(side * mouth * 0.47f, -mouth * 0.34f), kWhite);
}

}  // namespace Creakhall
