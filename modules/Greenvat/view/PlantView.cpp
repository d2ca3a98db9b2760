#include "modules/Greenvat/view/PlantView.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/core/Random.h"

using namespace engine;

namespace Greenvat {

static constexpr Color kInk{0.17f, 0.14f, 0.25f, 1}, kWhite{1, 1, 1, 1};
static constexpr float kPi = std::numbers::pi_v<float>;

static const ColorSet& ColorsOf(const PlantHub& hub, int32_t index) {
  return hub.ColorSets()[static_cast<size_t>(std::max(index, 0)) % hub.ColorSets().size()];
}

PlantView::PlantView(const PlantHub& hub, const PlantSaveData& plant)
    : hub_(hub), plant_(plant), species_(hub.BlueprintOf(plant.baseType)), colors_(ColorsOf(hub, plant.colorSetIndex)), time_(Random::Value() * 5) {
  if (!plant_.eyeID) plant_.eyeID = species_.eyeAccessory;
  if (!plant_.mouthID) plant_.mouthID = species_.mouthAccessory;
}

float PlantView::Pitch() const { return plant_.isCrossBred ? plant_.breedAttributes.combinedPitchValue : species_.pitch; }

void PlantView::Tick(float seconds) {
  time_ += seconds * (1 + 0.5f * plant_.breedAttributes.animationSpeed);
  hop_ = std::max(0.0f, hop_ - seconds * 1.4f);
  if ((blink_ -= seconds) < 0) blink_ = Random::Range(1.0f, 4.0f);
  open_ += ((blink_ < 0.12f ? 0.05f : 1.0f) - open_) * Clamp01(seconds * 25);
  Vector2 way = lookAt - at - Vector2(0, 1.5f);
  look_ += (way / std::max(1.5f, way.Length()) - look_) * Clamp01(seconds * 7);
}

// All in its own units, with the feet at the origin.
PlantView::Body PlantView::Measure() const {
  const BreedAttributes& a = plant_.breedAttributes;
  Body body;
  float breath = 1 + 0.03f * std::sin(time_ * 2.6f);
  body.width = (0.42f + 0.16f * a.bodySize + 0.12f * a.blobbiness) * breath;
  body.height = (0.5f + 0.14f * a.bodySize) / breath;
  body.stem = 0.28f + 0.22f * a.size;
  body.head = 0.5f + 0.16f * a.headSize;
  body.middle = {0, 0.34f + body.height};
  body.neck = body.middle + Vector2(0, body.height * 0.75f);
  body.crown = body.neck + Vector2(a.crookedness * 0.35f + 0.05f * std::sin(time_ * 1.7f), body.stem + body.head * 0.8f);
  return body;
}

void PlantView::Paint(FlatPainter& painter) const {
  const Body body = Measure();
  const float jump = std::sin(std::min(1.0f, hop_ * 2) * kPi) * 0.5f, squash = 1 + 0.12f * std::sin(hop_ * 14) * hop_;
  const float turn = std::cos(spin * kPi / 180);
  const Vector2 foot = at;
  const float size = scale;
  painter.SetPlace([=](Vector2 p) { return foot + Vector2(p.x * turn * squash, p.y / squash + jump) * size; });
  PaintLegs(painter, body);
  PaintBranches(painter, body);
  painter.Line(body.neck, body.crown, 0.24f, 0.17f, colors_.leaf);
  painter.Disc(body.middle, {body.width, body.height}, colors_.body);
  painter.Disc(body.middle + Vector2(-body.width * 0.45f, body.height * 0.5f), {0.09f, 0.05f}, kWhite.WithAlpha(0.5f), 30, 10);
  // What it has from others grows on its body.
  for (size_t i = 0; i < plant_.blobAccessories.size(); ++i)
    if (const PlantBlueprint* owner = hub_.OwnerOfAccessory(plant_.blobAccessories[i])) {
      float angle = 200 + 35 * static_cast<float>(i);
      Vector2 place = body.middle + Vector2(std::cos(angle * kPi / 180) * body.width, std::sin(angle * kPi / 180) * body.height) * 0.62f;
      painter.Disc(place, {0.1f, 0.1f}, ColorsOf(hub_, owner->colorSetIndex).accent, 0, 12);
    }
  PaintHead(painter, species_, colors_, body.crown, body.head);
  PaintFace(painter, body.crown, body.head * 0.62f);
}

void PlantView::PaintLegs(FlatPainter& painter, const Body& body) const {
  for (float side : {-1.0f, 1.0f}) {
    float step = walks ? std::sin(time_ * 9 + side) : 0;
    Vector2 foot(side * body.width * 0.55f + step * 0.14f, std::max(0.0f, walks ? std::cos(time_ * 9 + side) * 0.1f : 0) + 0.06f);
    painter.Line({side * body.width * 0.45f, body.middle.y - body.height * 0.6f}, foot, 0.17f, 0.13f, colors_.leaf);
    painter.Disc(foot + Vector2(side * 0.05f, 0), {0.17f, 0.08f}, colors_.leaf, 0, 14);
  }
}

// Leaves at its sides; a bred plant has some of its ancestors'.
void PlantView::PaintBranches(FlatPainter& painter, const Body& body) const {
  int pairs = 1 + static_cast<int>(std::lround(Clamp01(plant_.breedAttributes.branchiness) * 2));
  for (int i = 0; i < pairs; ++i)
    for (float side : {-1.0f, 1.0f}) {
      Color color = colors_.leaf;
      float length = 0.62f - 0.1f * static_cast<float>(i), width = 0.26f;
      size_t own = static_cast<size_t>(i * 2 + (side > 0));
      if (own < plant_.branchAccessories.size())
        if (const PlantBlueprint* owner = hub_.OwnerOfAccessory(plant_.branchAccessories[own])) {
          color = ColorsOf(hub_, owner->colorSetIndex).leaf;
          width = owner->head == HeadShape::Fern || owner->head == HeadShape::Palm ? 0.14f : owner->head == HeadShape::Ball ? 0.4f : 0.26f;
          length += owner->head == HeadShape::Palm ? 0.25f : 0;
        }
      float wave = 8 * std::sin(time_ * 2.2f + static_cast<float>(i)) + 40 * hop_;
      float up = 18 + 26 * static_cast<float>(i) + wave;
      painter.Leaf(body.middle + Vector2(side * body.width * 0.7f, body.height * (0.1f + 0.3f * static_cast<float>(i))), side > 0 ? up : 180 - up, length, width, color);
    }
}

void PlantView::PaintHead(FlatPainter& painter, const PlantBlueprint& species, const ColorSet& colors, Vector2 middle, float radius) const {
  const float sway = 3 * std::sin(time_ * 1.9f);
  auto ring = [&](int count, float length, float width, const Color& color, float offset = 0) {
    for (int i = 0; i < count; ++i) {
      float degrees = 90 + offset + sway + 360.0f * static_cast<float>(i) / static_cast<float>(count);
      painter.Leaf(middle + Vector2(std::cos(degrees * kPi / 180), std::sin(degrees * kPi / 180)) * (radius * 0.45f), degrees, length, width, color);
    }
  };
  switch (species.head) {
    case HeadShape::Petals:
      ring(species.petals, radius * (0.55f + species.petalLength), radius * 4.6f / static_cast<float>(species.petals), colors.head);
      break;
    case HeadShape::Fern:
      for (int i = -2; i <= 2; ++i) painter.Leaf(middle, 90 + sway + 24.0f * static_cast<float>(i), radius * 2.1f, radius * 0.42f, colors.head);
      break;
    case HeadShape::Palm:
      for (int i = -2; i <= 2; ++i) painter.Leaf(middle + Vector2(0, radius * 0.5f), 90 + sway * 2 + 42.0f * static_cast<float>(i), radius * 1.9f, radius * 0.5f, colors.leaf);
      break;
    case HeadShape::Cactus: ring(14, radius * 0.75f, radius * 0.14f, colors.accent); break;
    case HeadShape::Moss: ring(16, radius * 0.72f, radius * 0.42f, colors.head); break;
    case HeadShape::Ball:
    case HeadShape::Pumpkin: break;
  }
  painter.Disc(middle, {radius * 0.95f, radius * (species.head == HeadShape::Pumpkin ? 0.82f : 0.95f)}, species.head == HeadShape::Petals ? colors.accent : colors.head);
  if (species.head == HeadShape::Pumpkin)
    for (float x : {-0.5f, 0.5f}) painter.Disc(middle + Vector2(x * radius, 0), {radius * 0.42f, radius * 0.8f}, Lerp(colors.head, kWhite, 0.12f));
  if (species.head == HeadShape::Pumpkin || species.head == HeadShape::Ball)
    painter.Leaf(middle + Vector2(0, radius * 0.8f), 75 + sway * 2, radius * 0.7f, radius * 0.35f, colors.leaf);
  if (species.head == HeadShape::Ball)
    for (int i = -1; i <= 1; ++i) painter.Disc(middle + Vector2(0.45f * static_cast<float>(i) * radius, radius * 0.62f), {radius * 0.06f, radius * 0.12f}, kInk, 0, 8);
}

void PlantView::PaintFace(FlatPainter& painter, Vector2 middle, float radius) const {
  const BreedAttributes& a = plant_.breedAttributes;
  const float eye = radius * (0.42f + 0.14f * a.eyeSize), apart = plant_.eyeID == 6 ? 0.62f : 0.48f;
  const bool happy = hop_ > 0.1f;
  // Some have a single eye, some three.
  const int eyes = plant_.eyeID == 5 ? 1 : plant_.eyeID == 71 ? 3 : 2;
  for (int i = 0; i < eyes; ++i) {
    float x = eyes == 1 ? 0 : (static_cast<float>(i) / static_cast<float>(eyes - 1) * 2 - 1) * radius * apart * (eyes == 3 ? 1.35f : 1);
    float grown = eyes == 1 ? eye * 1.4f : eyes == 3 ? eye * 0.8f : eye;
    Vector2 place = middle + Vector2(x, radius * 0.28f + (eyes == 3 && i == 1 ? radius * 0.3f : 0));
    painter.Disc(place, {grown, grown * open_}, kWhite, 0, 18);
    Vector2 pupil = place + look_ * Vector2(grown * 0.35f, grown * 0.35f * open_);
    painter.Disc(pupil, {grown * 0.56f, grown * 0.56f * open_}, kInk, 0, 14);
    painter.Disc(pupil + Vector2(grown * 0.18f, grown * 0.2f * open_), {grown * 0.17f, grown * 0.17f * open_}, kWhite, 0, 8);
  }
  const float mouth = radius * (0.3f + 0.16f * a.mouthSize);
  const Vector2 place = middle + Vector2(0, -radius * 0.42f);
  if (!happy && plant_.mouthID == 86) return painter.Line(place - Vector2(mouth * 0.7f, 0), place + Vector2(mouth * 0.7f, 0), 0.05f, 0.05f, kInk);
  painter.Bowl(place + Vector2(0, mouth * 0.2f), {mouth, mouth * (happy ? 1.3f : 0.75f)}, kInk);
  painter.Disc(place + Vector2(0, -mouth * (happy ? 0.75f : 0.3f)), {mouth * 0.45f, mouth * 0.22f}, {1, 0.49f, 0.42f, 1}, 0, 10);
  if (plant_.mouthID == 87) painter.Disc(place + Vector2(0, mouth * 0.08f), {mouth * 0.22f, mouth * 0.2f}, kWhite, 0, 8);
}

bool PlantView::Contains(Vector2 point) const {
  Body body = Measure();
  Vector2 own = (point - at) / std::max(0.01f, scale);
  return std::abs(own.x) < std::max(body.width, body.head) + 0.15f && own.y > -0.1f && own.y < body.crown.y + body.head;
}

}  // namespace Greenvat
