/*
 * Gives each toy a round body, a reaction to taps and knocks, and a picture. A tap squashes it,
 * makes it hop and may light its fuse; Tick burns the fuse down, after which a bottle flies off
 * and a cracker vanishes in a blast. Squash, fuse and clock are kept as numbers that Tick moves on
 * and the painting reads. PaintAt lays a local frame, in which 1 is the toy's radius, over the
 * painter, and the static painters below draw in it.
 */
#include "modules/Creakhall/kitchen/KitchenToy.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Random.h"

using namespace engine;
using namespace Toolkit;

namespace Creakhall {

static constexpr float kFuseTime = 1, kShootTime = 4;
static constexpr Color kLeaf{0.35f, 0.7f, 0.41f, 1}, kBrown{0.54f, 0.32f, 0.19f, 1};

namespace {
struct Kind {
  Color color;
  NodeShapeEnum makes;
  float radius;
};
}  // namespace
static const Kind& KindOf(ToyShapeEnum shape) {
  using enum NodeShapeEnum;
  static constexpr Kind kinds[] = {
      {{0.85f, 0.55f, 0.25f, 1}, Sphere, 0.52f},  // in the order of the shapes
      {{0.9f, 0.25f, 0.25f, 1}, Sphere, 0.42f},  {{1, 0.85f, 0.25f, 1}, Sphere, 0.45f},
      {{0.95f, 0.9f, 0.8f, 1}, Sphere, 0.42f},   {{1, 0.55f, 0.2f, 1}, Sphere, 0.45f},
      {{0.3f, 0.7f, 0.4f, 1}, Heavy, 0.55f},     {{0.92f, 0.28f, 0.24f, 1}, Sphere, 0.4f},
      {{0.35f, 0.65f, 0.98f, 1}, Heavy, 0.42f},  {{1, 0.68f, 0.84f, 1}, Light, 0.45f},
      {{0.66f, 0.42f, 0.85f, 1}, Heavy, 0.45f},  {{0.45f, 0.85f, 0.6f, 1}, Sphere, 0.45f},
      {{1, 0.78f, 0.27f, 1}, Light, 0.45f}};
  return kinds[static_cast<size_t>(shape)];
}

KitchenToy::KitchenToy(KitchenFloor& floor, ToyShapeEnum toyShape)
    : KitchenThing(floor), toyShape_(toyShape) {
  BodyDef def(BodyType::DYNAMIC_BODY);
  // A feather loses its speed much sooner, and so sinks slowly.
  def.linearDamping = toyShape == ToyShapeEnum::Feather ? 3 : 0.2f;
  def.angularDamping = 1.2f;
  body_ = B2D::CreateBody(floor.World(), def);
  ShapeDef shape(0.5f);
  shape.restitution = 0.5f;
  shape.friction = 0.5f;
  // The body is a little smaller than the picture, so toys seem to touch: a radius of 0.4 collides
  // at 0.34.
  B2D::AddCircleShape(body_, Radius() * 0.85f, shape);
  // Needs the body made above. The toy stays inactive and unseen until Appear.
  Vanish();
}

NodeShapeEnum KitchenToy::MakesOfBlob() const { return KindOf(toyShape_).makes; }
// Shrinks with Size while a hose or belly carries it, and so does the picture, which is scaled by
// it.
float KitchenToy::Radius() const { return KindOf(toyShape_).radius * Size(); }
const Color& KitchenToy::GetColor() const { return KindOf(toyShape_).color; }

void KitchenToy::OnLift(int finger, bool tapped) {
  // The finger's joint has to go before the hop, or it would hold the toy back.
  KitchenThing::OnLift(finger, tapped);
  if (!tapped) return;
  squash_ = 1;
  AddVelocity({Random::Range(-2.0f, 2.0f), 6});
  LiteFuse();
  if (toyShape_ == ToyShapeEnum::Ukelele)
    floor_.Play(KitchenSound::Pluck, static_cast<float>(2 * Random::Range(0, 5)));
}

void KitchenToy::LiteFuse() {
  const bool goesOff = toyShape_ == ToyShapeEnum::Cracker || toyShape_ == ToyShapeEnum::SodaBottle;
  // A second tap neither restarts a burning fuse nor lights a bottle in flight.
  if (!goesOff || fuse_ > 0 || IsFlying()) return;
  fuse_ = kFuseTime;
  floor_.Play(KitchenSound::Fizz);
}

void KitchenToy::OnImpact(Vector2 change) {
  // A change of 6 squashes by half, 12 or more fully. A weaker knock doesn't cut short a stronger
  // one still fading.
  squash_ = std::max(squash_, std::min(1.0f, change.Length() / 12));
  // Softer knocks squash without a sound, and rattling is heard at most once in 0.15 seconds.
  if (quiet_ > 0 || change.Length() < 5) return;
  quiet_ = 0.15f;
  const bool sings = toyShape_ == ToyShapeEnum::Ukelele;
  floor_.Play(sings ? KitchenSound::Pluck : KitchenSound::Take, static_cast<float>(Random::Range(0, 8) - 4));
}

void KitchenToy::Tick(float seconds) {
  KitchenThing::Tick(seconds);
  time_ += seconds;
  idle_ = IsHeld() || !IsThere() ? 0 : idle_ + seconds;
  // A full squash fades in 0.4 seconds.
  squash_ = std::max(0.0f, squash_ - seconds * 2.5f);
  quiet_ -= seconds;
  // A toy that is carried off or put away loses its fuse, and has to be lit anew.
  if (fuse_ <= 0 || !IsThere()) {
    fuse_ = 0;
    return;
  }
  if ((fuse_ -= seconds) > 0) return;
  // The fuse is spent by now; from here IsFlying keeps it from being lit again.
  if (toyShape_ == ToyShapeEnum::SodaBottle) return Fly(kShootTime);
  const Vector2 at = At();
  // Out of the room before the blast, so IsThere is already false for whatever Blast does with it.
  Vanish();
  floor_.Blast(at, *this);
}

// --- What is seen

void KitchenToy::Paint(Pictures::FlatPainter& painter) const {
  if (!IsSeen()) return;
  // Runs from 0 to 1 as the fuse burns. Half way the picture trembles by up to 0.06 and is 1.125
  // times as large; the body itself stays as it is.
  const float lit = fuse_ > 0 ? kFuseTime - fuse_ : 0;
  PaintAt(painter, At() + Random::InsideCircle() * 0.12f * lit, B2D::GetAngle(body_), 1 + 0.25f * lit);
}

static void PaintFruit(Pictures::FlatPainter& painter, ToyShapeEnum shape, const Color& color) {
  switch (shape) {
    case ToyShapeEnum::Apple:
      painter.Line({0, 0.6f}, {0.12f, 1.1f}, 0.14f, 0.1f, kBrown);
      painter.Leaf({0.08f, 0.8f}, 25, 0.7f, 0.36f, kLeaf);
      painter.Disc({-0.3f, 0}, {0.68f, 0.85f}, color);
      painter.Disc({0.3f, 0}, {0.68f, 0.85f}, color);
      break;
    case ToyShapeEnum::Banana:
      // Nine discs along a parabola: t runs from -0.5 to 0.5, so the ends lie at a height of 0.075
      // and the middle at -0.3, while the thickness goes from about 0.21 at the ends to 0.41
      // between.
      for (int i = 0; i < 9; ++i) {
        const float t = static_cast<float>(i) / 8 - 0.5f, thick = 0.34f * std::cos(t * 2.3f) + 0.07f;
        painter.Disc({t * 1.9f, 1.5f * t * t - 0.3f}, {thick, thick}, color, 0, 14);
      }
      painter.Disc({-0.98f, 0.12f}, {0.12f, 0.12f}, kBrown, 0, 10);
      painter.Disc({0.98f, 0.12f}, {0.1f, 0.1f}, kBrown, 0, 10);
      break;
    case ToyShapeEnum::Carrot:
      // Leaf takes degrees, unlike WayAt, which takes radians. The root comes after and covers
      // where the leaves start.
      for (float side : {-25.0f, 0.0f, 25.0f}) painter.Leaf({0, 0.5f}, 90 + side, 0.75f, 0.3f, kLeaf);
      painter.Leaf({0, 0.75f}, -90, 2, 1.1f, color);
      break;
    case ToyShapeEnum::Watermelon:
      // Rind, pale edge and flesh, each smaller and laid over the one before.
      painter.Bowl({0, 0.45f}, {1.1f, 1.15f}, color);
      painter.Bowl({0, 0.45f}, {0.95f, 0.98f}, {0.85f, 0.95f, 0.75f, 1});
      painter.Bowl({0, 0.45f}, {0.85f, 0.86f}, {0.95f, 0.33f, 0.36f, 1});
      for (int i = -1; i <= 1; ++i)
        painter.Disc({0.38f * static_cast<float>(i), 0.14f - (i == 0 ? 0.25f : 0)}, {0.06f, 0.1f}, kInk, 0,
                     8);
      break;
    default:  // a mushroom
      painter.Line({0, 0.2f}, {0, -0.6f}, 0.55f, 0.7f, {0.98f, 0.92f, 0.84f, 1});
      painter.Disc({0, 0.3f}, {1, 0.62f}, color);
      for (int i = -1; i <= 1; ++i)
        painter.Disc({0.5f * static_cast<float>(i), i == 0 ? 0.52f : 0.28f}, {0.15f, 0.12f}, kWhite, 0, 12);
  }
}

static void PaintTreasure(Pictures::FlatPainter& painter, ToyShapeEnum shape, const Color& color,
                          float time) {
  switch (shape) {
    case ToyShapeEnum::Ukelele:
      painter.Line({0, 0.2f}, {0, 1.25f}, 0.22f, 0.2f, kBrown);
      painter.Line({-0.14f, 1.25f}, {0.14f, 1.25f}, 0.2f, 0.2f, kBrown);
      painter.Disc({0, -0.4f}, {0.72f, 0.6f}, color);
      painter.Disc({0, 0.22f}, {0.52f, 0.42f}, color);
      painter.Disc({0, -0.1f}, {0.2f, 0.2f}, kInk, 0, 14);
      // Drawn last, so that the string runs over the hole.
      painter.Line({0, -0.6f}, {0, 1.2f}, 0.04f, 0.04f, kWhite);
      break;
    case ToyShapeEnum::Bone:
      painter.Line({-0.6f, 0}, {0.6f, 0}, 0.42f, 0.42f, color);
      for (float x : {-0.75f, 0.75f})
        for (float y : {-0.22f, 0.22f}) painter.Disc({x, y}, {0.28f, 0.28f}, color, 0, 14);
      break;
    case ToyShapeEnum::Diamond: {
      // Two shades of the toy's own colour make the facets; the lower three triangles meet in one
      // tip.
      const Color dark = Lerp(color, kInk, 0.25f), light = Lerp(color, kWhite, 0.45f);
      painter.Triangle({-1, 0.3f}, {-0.5f, 0.8f}, {0, 0.3f}, light);
      painter.Triangle({-0.5f, 0.8f}, {0.5f, 0.8f}, {0, 0.3f}, color);
      painter.Triangle({0.5f, 0.8f}, {1, 0.3f}, {0, 0.3f}, light);
      painter.Triangle({-1, 0.3f}, {-0.3f, 0.3f}, {0, -0.95f}, color);
      painter.Triangle({-0.3f, 0.3f}, {0.3f, 0.3f}, {0, -0.95f}, light);
      painter.Triangle({0.3f, 0.3f}, {1, 0.3f}, {0, -0.95f}, dark);
      break;
    }
    case ToyShapeEnum::Feather:
      painter.Leaf({0, -0.8f}, 90, 2, 0.85f, color);
      painter.Line({0, -1.1f}, {0, 0.7f}, 0.08f, 0.04f, kWhite);
      break;
    default:  // a star
      // Leaves at 90, 162, 234, 306 and 378 degrees, so one tip points straight up.
      for (int i = 0; i < 5; ++i) painter.Leaf({0, 0}, 90 + 72 * static_cast<float>(i), 1.15f, 0.95f, color);
      painter.Disc({0, 0}, {0.5f, 0.5f}, color);
      // The direction given to the eyes turns by a radian a second, once round in about 6.3
      // seconds.
      for (float side : {-0.2f, 0.2f}) PaintEye(painter, {side, 0.06f}, 0.17f, WayAt(time));
  }
}

static void PaintRocket(Pictures::FlatPainter& painter, ToyShapeEnum shape, const Color& color, bool lit) {
  if (shape == ToyShapeEnum::Cracker) {
    painter.Line({0, 0.7f}, {0.25f, 1.15f}, 0.08f, 0.06f, kWhite);
    // Only while the fuse burns. The bottle below looks the same lit or not, but PaintAt's caller
    // still makes it tremble and swell.
    if (lit) painter.Disc({0.25f, 1.2f}, {0.2f, 0.2f}, kGold, 0, 10);
    painter.Box({0, 0}, {0.48f, 0.8f}, 0.16f, color);
    for (float y : {-0.45f, 0.45f}) painter.Box({0, y}, {0.48f, 0.1f}, 0.02f, kGold);
    painter.Disc({0, 0}, {0.2f, 0.2f}, kWhite, 0, 12);
    return;
  }
  painter.Box({0, 0.85f}, {0.17f, 0.3f}, 0.06f, color);
  painter.Disc({0, 0.35f}, {0.45f, 0.4f}, color);
  painter.Box({0, -0.3f}, {0.45f, 0.7f}, 0.18f, color);
  painter.Box({0, -0.25f}, {0.45f, 0.28f}, 0.04f, kWhite);
  painter.Box({0, 1.15f}, {0.22f, 0.09f}, 0.05f, kGold);
  painter.Disc({0, -0.25f}, {0.16f, 0.16f}, {0.92f, 0.28f, 0.24f, 1}, 0, 12);
}

void KitchenToy::PaintAt(Pictures::FlatPainter& painter, Vector2 at, float angle, float size) const {
  const Vector2 x = WayAt(angle), y(-x.y, x.x);
  // A wobble that dies away: as squash_ falls from 1 to 0, the sine swings a little over twice,
  // and ever more weakly.
  const float flat = 0.22f * squash_ * std::sin(squash_ * 14);
  // What it gains in width it loses in height. This is applied after the turning, so a toy
  // flattens along the room's axes however it lies.
  const Vector2 scale = Vector2(1 + flat, 1 - flat) * Radius() * size;
  // Copies what it needs, so the painter can call it throughout the drawing.
  painter.SetPlace([=](Vector2 p) { return at + (x * p.x + y * p.y) * scale; });
  using enum ToyShapeEnum;
  const Color& color = GetColor();
  if (toyShape_ == Cracker || toyShape_ == SodaBottle)
    PaintRocket(painter, toyShape_, color, fuse_ > 0);
  else if (toyShape_ == Apple || toyShape_ == Banana || toyShape_ == Carrot || toyShape_ == Watermelon ||
           toyShape_ == Shroom)
    PaintFruit(painter, toyShape_, color);
  else
    PaintTreasure(painter, toyShape_, color, time_);
  // Takes the frame off again, or whatever is painted next would land inside this toy's.
  painter.SetPlace({});
}

}  // namespace Creakhall
