/*
 * Draws the game's objects out of simple flat shapes. Paint first installs a place function that
 * holds foot, scale and squash, and then passes the object by category to PaintHome, PaintNature
 * or PaintTech, which choose by type. Their coordinates are in cells, with x 0 in the middle and y
 * 0 at the foot. Later shapes cover earlier ones, so the order of the calls is part of each
 * picture. Idle motion comes from age, `on` blends between two looks, act and actTime drive
 * running actions, and bump squashes the figure. PaintPlatform is an entry of its own with its own
 * place function.
 */
#include "modules/Jiggum/view/ObjectPainter.h"

#include <algorithm>
#include <chrono>
#include <cmath>
#include <ctime>

using namespace engine;

namespace Jiggum {

using Type = JObjectType;

static constexpr Color kInk{0.17f, 0.14f, 0.25f, 1}, kWhite{1, 1, 1, 1}, kSun{1, 0.784f, 0.27f, 1}, kWood{0.72f, 0.46f, 0.29f, 1}, kDarkWood{0.56f, 0.34f, 0.22f, 1},
    kRed{0.93f, 0.32f, 0.34f, 1}, kLeaf{0.3f, 0.66f, 0.34f, 1}, kSky{0.45f, 0.76f, 0.98f, 1}, kPink{0.91f, 0.36f, 0.62f, 1}, kViolet{0.5f, 0.36f, 0.78f, 1}, kSteel{0.66f, 0.7f, 0.82f, 1},
    kCream{1, 0.95f, 0.85f, 1};
// Angles run counter-clockwise from the right: 0 degrees gives (radius, 0) and 90 gives (0,
// radius).
static Vector2 Around(float degrees, float radius) { return {std::cos(degrees * kDegToRad) * radius, std::sin(degrees * kDegToRad) * radius}; }

void ObjectPainter::Box(Vector2 low, Vector2 high, const Color& color, float radius) {
  // The shade keeps the alpha of the colour, so translucent boxes stay evenly translucent.
  const Color shade = Lerp(color, {0.17f, 0.1f, 0.3f, color.a}, 0.16f);
  const Vector2 middle = (low + high) / 2;
  // These are the centres of the rounded corners, counter-clockwise from the upper right. The
  // radius must not exceed half the shorter side, or the centres would change places.
  const Vector2 corners[] = {{high.x - radius, high.y - radius}, {low.x + radius, high.y - radius}, {low.x + radius, low.y + radius}, {high.x - radius, low.y + radius}};
  static constexpr int kPieces = 4;
  // The point at 360 degrees on the last corner is also where the final arc ends, so starting from
  // it closes the outline without an extra triangle.
  Vector2 before = corners[3] + Around(360, radius);
  for (int corner = 0; corner < 4; ++corner)
    for (int i = 0; i <= kPieces; ++i) {
      const Vector2 at = corners[corner] + Around(90.0f * static_cast<float>(corner) + 90.0f * static_cast<float>(i) / kPieces, radius);
      // A fan from the middle, coloured per vertex: points right of the middle are darker, which
      // gives a soft shadow on that side.
      painter_.Triangle({middle, color}, {before, before.x > middle.x ? shade : color}, {at, at.x > middle.x ? shade : color});
      before = at;
    }
}

void ObjectPainter::Eye(Vector2 middle, float radius, float open) {
  // An almost closed eye becomes a thin dark line, since flattened discs would hardly be seen.
  if (open < 0.1f) return painter_.Disc(middle, {radius, 0.02f}, kInk, 0, 8);
  painter_.Disc(middle, {radius, radius * open}, kWhite, 0, 16);
  painter_.Disc(middle, {radius * 0.58f, radius * 0.58f * open}, kInk, 0, 12);
  painter_.Disc(middle + Vector2(radius * 0.2f, radius * 0.22f), {radius * 0.17f, radius * 0.17f}, kWhite, 0, 6);
}

void ObjectPainter::Face(Vector2 middle, float width, float age) {
  // Closes the eyes for 0.13 seconds in every 3.7. Callers that pass shifted ages get faces that
  // blink at different times.
  const float open = std::fmod(age, 3.7f) < 0.13f ? 0 : 1;
  Eye(middle + Vector2(-width * 0.3f, 0), width * 0.2f, open), Eye(middle + Vector2(width * 0.3f, 0), width * 0.2f, open);
  painter_.Bowl(middle - Vector2(0, width * 0.24f), {width * 0.17f, width * 0.14f}, kInk);
}

void ObjectPainter::Spark(Vector2 at, float age) {
  // The size flickers between 0.06 and 0.14 while the five rays, 72 degrees apart, spin at 400
  // degrees per second.
  const float size = 0.1f + 0.04f * std::sin(age * 40);
  for (int i = 0; i < 5; ++i) painter_.Leaf(at, 72.0f * static_cast<float>(i) + age * 400, size * 2.2f, size, kSun);
  painter_.Disc(at, {size * 0.7f, size * 0.7f}, kWhite, 0, 8);
}

// --- At home

void ObjectPainter::Door() {
  // The dark frame is drawn first and stays visible as a border, because the door leaf on it is
  // smaller on the left, right and top.
  Box({-0.5f, 0}, {0.5f, 1.95f}, kDarkWood, 0.3f), Box({-0.42f, 0}, {0.42f, 1.86f}, kPink, 0.26f);
  Box({-0.28f, 0.2f}, {0.28f, 0.78f}, Lerp(kPink, kWhite, 0.18f)), painter_.Disc({0, 1.32f}, {0.24f, 0.24f}, kSky), Eye({0, 1.32f}, 0.15f);
  painter_.Disc({0.3f, 0.92f}, {0.065f, 0.065f}, kSun, 0, 10);
}

// The hands show what time it is.
void ObjectPainter::Clock(const JellyObject& o) {
  const std::time_t now = std::time(nullptr);
  std::tm local{};
  localtime_r(&now, &local);
  // The minutes are added as a fraction, so the hour hand creeps on between the hours. The shake
  // for the two bells grows with the bump and is zero at rest.
  const float hours = static_cast<float>(local.tm_hour) + static_cast<float>(local.tm_min) / 60, shake = 30 * o.bump * std::sin(o.age * 50);
  for (float side : {-1.0f, 1.0f}) painter_.Disc(Vector2(0, 0.5f) + Around(90 + side * 38 + shake, 0.46f), {0.14f, 0.14f}, kSun);
  painter_.Disc({0, 0.48f}, {0.45f, 0.45f}, kRed), painter_.Disc({0, 0.48f}, {0.35f, 0.35f}, kCream);
  for (int i = 0; i < 12; ++i) painter_.Disc(Vector2(0, 0.48f) + Around(30.0f * static_cast<float>(i), 0.29f), {0.022f, 0.022f}, kInk, 0, 6);
  // An hour is 30 degrees, clockwise from the top. At 15:30 this is 90 - 15.5 * 30 = -375, the
  // same as -15, halfway between three and four; whole turns need no removing.
  painter_.Line({0, 0.48f}, Vector2(0, 0.48f) + Around(90 - hours * 30, 0.16f), 0.06f, 0.05f, kInk);
  // A minute is 6 degrees, so at quarter past the hand is at 0 and points right.
  painter_.Line({0, 0.48f}, Vector2(0, 0.48f) + Around(90 - static_cast<float>(local.tm_min) * 6, 0.25f), 0.04f, 0.03f, kPink);
}

void ObjectPainter::PaintHome(const JellyObject& o) {
  switch (o.Blueprint->Type) {
    case Type::Door: return Door();
    case Type::Clock: return Clock(o);
    case Type::Ladder:
      // Six rungs half a cell apart, from 0.25 to 2.75, fill a ladder three cells high. The rails
      // come afterwards and cover the ends of the rungs.
      for (int i = 0; i < 6; ++i) painter_.Line({-0.32f, 0.25f + 0.5f * static_cast<float>(i)}, {0.32f, 0.25f + 0.5f * static_cast<float>(i)}, 0.1f, 0.1f, kWood);
      painter_.Line({-0.34f, 0.06f}, {-0.34f, 2.94f}, 0.12f, 0.12f, kDarkWood), painter_.Line({0.34f, 0.06f}, {0.34f, 2.94f}, 0.12f, 0.12f, kDarkWood);
      return;
    case Type::Bed:
      Box({-0.98f, 0}, {-0.84f, 0.95f}, kDarkWood, 0.06f), Box({0.86f, 0}, {0.98f, 0.6f}, kDarkWood, 0.05f);
      Box({-0.9f, 0.14f}, {0.92f, 0.4f}, kWood), Box({-0.86f, 0.32f}, {0.88f, 0.62f}, kCream, 0.12f);
      Box({-0.3f, 0.3f}, {0.9f, 0.7f}, kSky, 0.14f), Box({-0.82f, 0.5f}, {-0.36f, 0.76f}, kWhite, 0.11f);
      return;
    case Type::Lamp:
      // The glow is drawn first so that it lies behind the lamp. Its radius grows with `on` and
      // flickers slightly, while the colours below switch at once with ToggleOn.
      if (o.on > 0.05f) painter_.Disc({0, 1.45f}, Vector2(0.95f, 0.95f) * (o.on + 0.03f * std::sin(o.age * 13)), {1, 0.93f, 0.55f, 0.35f}, 0, 24);
      Box({-0.26f, 0}, {0.26f, 0.1f}, kDarkWood, 0.05f), painter_.Line({0, 0.06f}, {0, 1.3f}, 0.09f, 0.07f, kDarkWood);
      painter_.Disc({0, 1.26f}, {0.14f, 0.14f}, o.ToggleOn ? kWhite : kSteel);
      for (float x : {-0.42f, -0.14f, 0.14f}) painter_.Triangle({x, 1.25f}, {x + 0.28f, 1.25f}, {x * 0.55f + 0.08f, 1.85f}, o.ToggleOn ? kSun : Lerp(kSun, kInk, 0.25f));
      Box({-0.2f, 1.4f}, {0.2f, 1.86f}, o.ToggleOn ? kSun : Lerp(kSun, kInk, 0.25f)), Box({-0.42f, 1.24f}, {0.42f, 1.4f}, o.ToggleOn ? kSun : Lerp(kSun, kInk, 0.25f), 0.07f);
      return;
    case Type::TreasureChest: {
      // The lid rises by up to 0.34, and its eyes use the same offset so that they ride along.
      const float lid = 0.34f * o.on;
      // The contents appear only once the lid has risen about 0.1. They come before lid and box,
      // which cover their edges.
      if (o.on > 0.3f)
        for (int i = 0; i < 5; ++i) painter_.Disc({-0.3f + 0.15f * static_cast<float>(i), 0.52f + 0.07f * std::sin(o.age * 4 + static_cast<float>(i) * 2)}, {0.11f, 0.11f}, i % 2 ? kSun : kPink);
      Box({-0.46f, 0.5f + lid}, {0.46f, 0.84f + lid}, kDarkWood, 0.16f), Box({-0.46f, 0}, {0.46f, 0.52f}, kWood), Box({-0.1f, 0.4f}, {0.1f, 0.6f}, kSun, 0.05f);
      Eye({-0.24f, 0.66f + lid}, 0.09f), Eye({0.24f, 0.66f + lid}, 0.09f);
      return;
    }
    case Type::Chair:
      for (float x : {-0.28f, 0.28f}) painter_.Line({x, 0.05f}, {x, 0.42f}, 0.09f, 0.09f, kDarkWood);
      Box({-0.36f, 0.4f}, {-0.24f, 0.98f}, kDarkWood, 0.05f), Box({-0.36f, 0.36f}, {0.36f, 0.5f}, kWood, 0.06f), Box({-0.26f, 0.5f}, {0.34f, 0.6f}, kRed, 0.05f);
      return;
    case Type::Table:
      for (float x : {-0.8f, 0.8f}) painter_.Line({x, 0.05f}, {x, 0.8f}, 0.12f, 0.12f, kDarkWood);
      Box({-0.7f, 0.66f}, {0.7f, 0.84f}, kDarkWood, 0.05f), Box({-0.98f, 0.8f}, {0.98f, 1}, kWood, 0.08f), Face({0, 0.74f}, 0.3f, o.age);
      return;
    case Type::Sofa:
      Box({-0.9f, 0.1f}, {0.9f, 0.95f}, kViolet, 0.22f), Box({-0.98f, 0.08f}, {-0.7f, 0.66f}, Lerp(kViolet, kInk, 0.2f), 0.13f), Box({0.7f, 0.08f}, {0.98f, 0.66f}, Lerp(kViolet, kInk, 0.2f), 0.13f);
      Box({-0.72f, 0.2f}, {0, 0.52f}, Lerp(kViolet, kWhite, 0.25f), 0.1f), Box({0, 0.2f}, {0.72f, 0.52f}, Lerp(kViolet, kWhite, 0.25f), 0.1f), Face({0, 0.76f}, 0.44f, o.age);
      return;
    case Type::Fridge:
      Box({-0.44f, 0}, {0.44f, 1.92f}, Lerp(kSteel, kWhite, 0.5f), 0.12f);
      // The inside is drawn only while the door is open a little, and before the door so that the
      // door can cover it.
      if (o.on > 0.05f) {
        Box({-0.36f, 0.1f}, {0.36f, 1.22f}, {1, 0.97f, 0.75f, 1}, 0.06f), Box({-0.34f, 0.62f}, {0.34f, 0.66f}, kSteel, 0.02f);
        painter_.Disc({-0.16f, 0.8f}, {0.12f, 0.13f}, kRed), painter_.Disc({0.16f, 0.78f}, {0.1f, 0.11f}, kSun), Box({-0.22f, 0.14f}, {0, 0.46f}, kSky, 0.05f), painter_.Disc({0.18f, 0.24f}, {0.12f, 0.1f}, kLeaf);
      }
      // The door is hinged at the left: its left edge stays at -0.4 while its width shrinks from
      // 0.8 to 0.144 as `on` goes to 1, which looks like a door swinging towards the viewer.
      Box({-0.4f, 0.06f}, {-0.4f + 0.8f * (1 - 0.82f * o.on), 1.26f}, kSky, 0.09f), Box({-0.4f, 1.32f}, {0.4f, 1.86f}, kSky, 0.09f), Face({0, 1.6f}, 0.5f, o.age);
      return;
    case Type::Toilet: {
      // Both factors are absolute, so the lid only lifts and never sinks through the seat. A bump
      // of 0.2 rattles it by up to 8 degrees.
      const float lid = 40 * std::abs(o.bump) * std::abs(std::sin(o.age * 30));
      Box({-0.44f, 0.4f}, {-0.14f, 1}, kWhite, 0.07f), painter_.Disc({-0.29f, 0.86f}, {0.05f, 0.05f}, kSteel, 0, 8);
      Box({-0.16f, 0}, {0.2f, 0.3f}, Lerp(kSteel, kWhite, 0.7f), 0.08f), painter_.Bowl({0.06f, 0.52f}, {0.36f, 0.36f}, kWhite), painter_.Disc({0.06f, 0.5f}, {0.37f, 0.08f}, kSky);
      painter_.Line({-0.24f, 0.56f}, Vector2(-0.24f, 0.56f) + Around(lid, 0.64f), 0.1f, 0.1f, kPink), Eye({-0.02f, 0.32f}, 0.07f), Eye({0.16f, 0.32f}, 0.07f);
      return;
    }
    case Type::Window:
      // Here `on` stands for night: the sky darkens, the disc fades from sun to cream, and the
      // cloud drops to 30 percent alpha. The bars come last, in front of it all.
      Box({-0.48f, 0.02f}, {0.48f, 0.98f}, kWood, 0.1f), Box({-0.38f, 0.12f}, {0.38f, 0.88f}, Lerp(kSky, {0.16f, 0.14f, 0.36f, 1}, o.on), 0.06f);
      painter_.Disc({0.16f, 0.64f}, {0.11f, 0.11f}, Lerp(kSun, kCream, o.on)), painter_.Disc({-0.16f, 0.36f}, {0.16f, 0.08f}, kWhite.WithAlpha(1 - 0.7f * o.on), 0, 12);
      Box({-0.03f, 0.1f}, {0.03f, 0.9f}, kWood, 0.02f), Box({-0.4f, 0.47f}, {0.4f, 0.53f}, kWood, 0.02f);
      return;
    case Type::Flag: {
      // The flag climbs 0.7 along the pole as `on` goes to 1. Only the free tip gets the wave, so
      // the other two corners stay on the pole.
      const float height = 1.0f + 0.7f * o.on, wave = 0.06f * std::sin(o.age * 5);
      painter_.Line({-0.36f, 0.03f}, {-0.36f, 1.9f}, 0.08f, 0.07f, kSteel), painter_.Disc({-0.36f, 1.92f}, {0.08f, 0.08f}, kSun, 0, 10);
      painter_.Triangle({-0.33f, height + 0.12f}, {-0.33f, height - 0.42f}, {0.46f, height - 0.16f + wave}, kPink);
      painter_.Disc({-0.14f, height - 0.14f}, {0.09f, 0.09f}, kWhite, 0, 10);
      return;
    }
    // Types without a case of their own end here too, and so do objects of any category that Paint
    // does not send elsewhere.
    default:  // the doughnut
      painter_.Disc({0, 0.45f}, {0.42f, 0.4f}, {0.87f, 0.62f, 0.36f, 1}), painter_.Disc({0, 0.49f}, {0.39f, 0.35f}, kPink), painter_.Disc({0, 0.47f}, {0.13f, 0.11f}, {0.75f, 0.48f, 0.3f, 1});
      // Seven steps of 51 degrees make almost a full ring, and turning each sprinkle by another 77
      // makes them look strewn.
      for (int i = 0; i < 7; ++i) painter_.Disc(Vector2(0, 0.49f) + Around(51.0f * static_cast<float>(i), 0.26f), {0.05f, 0.022f}, i % 2 ? kSun : kWhite, 77.0f * static_cast<float>(i), 6);
  }
}

// --- In the open

void ObjectPainter::PaintNature(const JellyObject& o) {
  // The column is added to the phase, so plants next to each other do not sway in step.
  const float sway = 0.05f * std::sin(o.age * 1.7f + static_cast<float>(o.GridPosition.x));
  switch (o.Blueprint->Type) {
    case Type::Tree1:
      // The trunk stays fixed at its foot and only its upper end sways. The crown uses the same
      // offset, so the two do not come apart.
      painter_.Line({0, 0}, {sway, 1.5f}, 0.36f, 0.24f, kDarkWood), painter_.Line({0, 0.8f}, {0.45f + sway, 1.4f}, 0.14f, 0.1f, kDarkWood);
      painter_.Disc({-0.42f + sway, 1.6f}, {0.55f, 0.5f}, kLeaf), painter_.Disc({0.45f + sway, 1.65f}, {0.55f, 0.52f}, kLeaf);
      painter_.Disc({sway * 1.5f, 2.25f}, {0.7f, 0.68f}, Lerp(kLeaf, kSun, 0.18f)), Face({sway * 1.5f, 2.2f}, 0.62f, o.age);
      for (const Vector2 at : {Vector2(-0.6f, 1.5f), Vector2(0.62f, 1.62f), Vector2(0.3f, 1.42f)}) painter_.Disc(at + Vector2(sway, 0), {0.1f, 0.1f}, kRed, 0, 12);
      return;
    case Type::Tree2:
      painter_.Line({0, 0}, {0, 0.8f}, 0.3f, 0.26f, kDarkWood);
      for (int i = 0; i < 3; ++i) {
        // Each tier is narrower and leans further than the one below: the lowest is 0.95 to either
        // side and leans by one sway, the top one 0.51 and three. Going upwards, each tier covers
        // the tip of the one beneath.
        const float y = 0.5f + 0.68f * static_cast<float>(i), half = 0.95f - 0.22f * static_cast<float>(i), lean = sway * static_cast<float>(i + 1);
        painter_.Triangle({{-half + lean, y}, Lerp(kLeaf, kSky, 0.12f)}, {{half + lean, y}, Lerp(kLeaf, kInk, 0.25f)}, {{lean * 1.3f, y + 1.1f}, Lerp(kLeaf, kSky, 0.12f)});
      }
      Face({sway, 1.1f}, 0.55f, o.age), painter_.Disc({sway * 3.8f, 2.94f}, {0.09f, 0.09f}, kSun, 0, 10);
      return;
    case Type::HighGrass:
      // Remainders vary the blades without random numbers, so they look the same in each frame:
      // the height runs through four steps from 0.6 to 0.99, the tilt through -9, 0 and 9 degrees.
      // The cosine makes them sway by different amounts.
      for (int i = 0; i < 9; ++i) painter_.Leaf({-0.4f + 0.1f * static_cast<float>(i), 0}, 90 + 40 * sway * std::cos(static_cast<float>(i)) * 6 + static_cast<float>(i % 3 - 1) * 9, 0.6f + 0.13f * static_cast<float>(i * 5 % 4), 0.15f, i % 2 ? kLeaf : Lerp(kLeaf, kSun, 0.25f));
      Eye({-0.1f, 0.2f}, 0.09f), Eye({0.12f, 0.2f}, 0.09f);
      return;
    case Type::Rainbow:
      for (int i = 0; i < 6; ++i) {
        // The bands shrink from 1.9 to 1.05 in steps of 0.17. Each is 0.18 wide, so they overlap a
        // little and leave no gaps.
        const float radius = 1.9f - 0.17f * static_cast<float>(i);
        // 24 pieces of 7.5 degrees make the half circle.
        for (int k = 0; k < 24; ++k) painter_.Line(Around(7.5f * static_cast<float>(k), radius), Around(7.5f * static_cast<float>(k + 1), radius), 0.18f, 0.18f, Color::Hsv(static_cast<float>(i) / 7, 0.5f, 1));
      }
      // The clouds hide the ends of the bow. Adding x to the age keeps the two faces from blinking
      // together.
      for (float x : {-1.5f, 1.5f}) painter_.Disc({x, 0.14f}, {0.5f, 0.24f}, kWhite), Face({x, 0.18f}, 0.36f, o.age + x);
      return;
    case Type::Cloud_Rain:
      // The test of `on` sits in the loop condition, so no drop is drawn while the rain is off.
      for (int i = 0; i < 9 && o.on > 0.2f; ++i) {
        // Each drop's share of its way down, from 0 to 1 and then again from the top. The steps of
        // 0.37 spread the drops over the height, and the cloud drawn later hides where they start.
        const float fall = std::fmod(o.age * 1.3f + 0.37f * static_cast<float>(i), 1);
        painter_.Disc({-0.72f + 0.18f * static_cast<float>(i), 1.2f - 1.2f * fall}, {0.035f, 0.09f}, kSky.WithAlpha(1 - 0.6f * fall), 0, 8);
      }
      for (const Vector2 at : {Vector2(-0.6f, 1.42f), Vector2(0.6f, 1.4f)}) painter_.Disc(at, {0.38f, 0.32f}, kSteel);
      painter_.Disc({0, 1.55f}, {0.5f, 0.42f}, Lerp(kSteel, kWhite, 0.3f)), Box({-0.78f, 1.1f}, {0.78f, 1.42f}, kSteel, 0.15f), Face({0, 1.48f}, 0.5f, o.age);
      return;
    case Type::Fish: {
      // The fish drifts to and fro and its other parts are placed relative to this point, so a new
      // part has to start from it as well.
      const Vector2 at{0.12f * std::sin(o.age * 1.2f), 0.5f + 0.06f * std::sin(o.age * 2)};
      // Both halves of the tail get the same swing of 25 degrees and so beat together.
      painter_.Leaf(at - Vector2(0.2f, 0), 150 + 25 * std::sin(o.age * 9), 0.34f, 0.24f, kRed), painter_.Leaf(at - Vector2(0.2f, 0), 210 + 25 * std::sin(o.age * 9), 0.34f, 0.24f, kRed);
      painter_.Disc(at, {0.36f, 0.25f}, {1, 0.58f, 0.3f, 1}), painter_.Leaf(at + Vector2(-0.05f, 0.16f), 70, 0.24f, 0.2f, kRed);
      Eye(at + Vector2(0.17f, 0.05f), 0.09f), painter_.Bowl(at + Vector2(0.25f, -0.08f), {0.06f, 0.05f}, kInk);
      return;
    }
    case Type::HeartFruit:
      painter_.Leaf({0, 0.82f}, 60, 0.24f, 0.14f, kLeaf), painter_.Disc({-0.17f, 0.6f}, {0.23f, 0.23f}, kPink), painter_.Disc({0.17f, 0.6f}, {0.23f, 0.23f}, kPink);
      // The triangle closes the two discs into a heart; its upper edge lies inside them.
      painter_.Triangle({-0.38f, 0.52f}, {0.38f, 0.52f}, {0, 0.08f}, kPink), painter_.Disc({-0.2f, 0.68f}, {0.07f, 0.05f}, {1, 1, 1, 0.7f}, 30, 10);
      return;
    case Type::Flower:
      painter_.Line({0, 0}, {sway, 0.55f}, 0.07f, 0.06f, kLeaf), painter_.Leaf({0, 0.12f}, 28, 0.36f, 0.15f, kLeaf), painter_.Leaf({0, 0.08f}, 152, 0.36f, 0.15f, kLeaf);
      // Seven petals 51.4 degrees apart fill the circle and turn slowly, 8 degrees per second. The
      // yellow centre is drawn over their inner ends.
      for (int i = 0; i < 7; ++i) painter_.Disc(Vector2(sway, 0.66f) + Around(51.4f * static_cast<float>(i) + o.age * 8, 0.2f), {0.12f, 0.12f}, kPink, 0, 12);
      painter_.Disc({sway, 0.66f}, {0.17f, 0.17f}, kSun), Face({sway, 0.68f}, 0.26f, o.age);
      return;
    case Type::Mushroom:
      Box({-0.19f, 0}, {0.19f, 0.5f}, kCream, 0.12f), Face({0, 0.3f}, 0.34f, o.age);
      painter_.Disc({0, 0.52f}, {0.5f, 0.13f}, Lerp(kRed, kInk, 0.25f)), painter_.Disc({0, 0.62f}, {0.5f, 0.28f}, kRed);
      painter_.Disc({-0.24f, 0.67f}, {0.1f, 0.08f}, kWhite, 0, 12), painter_.Disc({0.06f, 0.77f}, {0.11f, 0.08f}, kWhite, 0, 12), painter_.Disc({0.31f, 0.62f}, {0.08f, 0.07f}, kWhite, 0, 12);
      return;
    case Type::Cactus:
      // The arms begin inside the body, at 0.2 where it reaches to 0.25, and are drawn first, so
      // the body hides the joints.
      painter_.Line({-0.2f, 0.7f}, {-0.4f, 0.8f}, 0.17f, 0.17f, kLeaf), painter_.Line({-0.4f, 0.8f}, {-0.4f, 1.15f}, 0.17f, 0.15f, kLeaf);
      painter_.Line({0.2f, 0.9f}, {0.4f, 1.0f}, 0.17f, 0.17f, kLeaf), painter_.Line({0.4f, 1.0f}, {0.4f, 1.4f}, 0.17f, 0.15f, kLeaf);
      Box({-0.25f, 0}, {0.25f, 1.8f}, Lerp(kLeaf, kSky, 0.2f), 0.24f), Face({0, 1.35f}, 0.42f, o.age);
      for (int i = 0; i < 5; ++i) painter_.Leaf({0, 1.78f}, 30 + 30.0f * static_cast<float>(i), 0.2f, 0.1f, kPink);
      return;
    case Type::Cloud:
      for (const Vector2 at : {Vector2(-0.62f, 0.42f), Vector2(0.6f, 0.4f)}) painter_.Disc(at, {0.38f, 0.34f}, {0.94f, 0.97f, 1, 1});
      painter_.Disc({-0.12f, 0.56f}, {0.5f, 0.44f}, kWhite), Box({-0.8f, 0.06f}, {0.8f, 0.4f}, {0.94f, 0.97f, 1, 1}, 0.17f), Face({0, 0.5f}, 0.5f, o.age);
      return;
    case Type::Rock:
      painter_.Disc({0, 0.36f}, {0.5f, 0.42f}, kSteel), Box({-0.48f, 0}, {0.48f, 0.4f}, kSteel, 0.14f);
      painter_.Disc({-0.2f, 0.6f}, {0.12f, 0.06f}, Lerp(kSteel, kWhite, 0.5f), 25, 10), Face({0.04f, 0.42f}, 0.44f, o.age);
      return;
    case Type::Balloon: {
      // The balloon drifts and bobs, while its string is tied at a fixed foot and ends at the
      // lower edge of the moving balloon.
      const Vector2 at{sway * 2.5f, 1.3f + 0.08f * std::sin(o.age * 1.4f)};
      painter_.Line({0, 0.05f}, {sway, 0.5f}, 0.025f, 0.025f, kInk), painter_.Line({sway, 0.5f}, at - Vector2(0, 0.5f), 0.025f, 0.025f, kInk);
      painter_.Triangle(at + Vector2(0, -0.42f), at + Vector2(-0.1f, -0.58f), at + Vector2(0.1f, -0.58f), kViolet);
      painter_.Disc(at, {0.42f, 0.5f}, kViolet), painter_.Disc(at + Vector2(-0.16f, 0.2f), {0.07f, 0.12f}, {1, 1, 1, 0.6f}, -25, 10);
      return;
    }
    // This also stands for nature types without a case above.
    default:  // the apple
      painter_.Line({0, 0.7f}, {0.06f, 0.9f}, 0.06f, 0.05f, kDarkWood), painter_.Leaf({0.03f, 0.8f}, 20, 0.3f, 0.16f, kLeaf);
      painter_.Disc({-0.14f, 0.42f}, {0.27f, 0.36f}, kRed), painter_.Disc({0.14f, 0.42f}, {0.27f, 0.36f}, kRed), painter_.Disc({-0.2f, 0.56f}, {0.06f, 0.09f}, {1, 1, 1, 0.7f}, 0, 10);
  }
}

// --- Machines

void ObjectPainter::Radio(const JellyObject& o) {
  // The absolute sine peaks twice a second. Multiplied by `on`, it stills the box, the speaker and
  // the mouth when the radio is off.
  const float beat = o.on * std::abs(std::sin(o.age * 2 * kPi));
  // The aerial's tip moves from (0.3, 0.95) to (0.4, 1.25) as the radio comes on, and the knob
  // uses the same sum to stay on it.
  painter_.Line({0.2f, 0.72f}, Vector2(0.3f, 0.95f) + Vector2(0.1f, 0.3f) * o.on, 0.05f, 0.03f, kSteel), painter_.Disc(Vector2(0.3f, 0.95f) + Vector2(0.1f, 0.3f) * o.on, {0.05f, 0.05f}, kRed, 0, 8);
  painter_.Line({-0.28f, 0.7f}, {0.1f, 0.88f}, 0.06f, 0.06f, kDarkWood);
  Box({-0.48f, 0}, {0.48f, 0.74f + 0.06f * beat}, kPink, 0.14f);
  painter_.Disc({-0.2f, 0.36f}, Vector2(0.22f, 0.22f) * (1 + 0.15f * beat), kCream), painter_.Disc({-0.2f, 0.36f}, Vector2(0.13f, 0.13f) * (1 + 0.3f * beat), kInk);
  Eye({0.24f, 0.46f}, 0.11f, o.ToggleOn ? 1 : 0.05f), painter_.Bowl({0.24f, 0.26f}, {0.11f, 0.03f + 0.09f * beat}, kInk);
  for (int i = 0; i < 2 && o.on > 0.5f; ++i) {  // notes
    // A note takes about 1.4 seconds to rise, and the second is half a cycle behind. It has faded
    // out fully when it starts again, so the jump back is not seen.
    const float t = std::fmod(o.age * 0.7f + 0.5f * static_cast<float>(i), 1);
    const Vector2 at{-0.3f + 0.5f * static_cast<float>(i) + 0.12f * std::sin(t * 9), 0.9f + t * 0.9f};
    const Color fading = kViolet.WithAlpha(1 - t);
    painter_.Disc(at, {0.09f, 0.07f}, fading, 20, 10), painter_.Line(at + Vector2(0.07f, 0), at + Vector2(0.07f, 0.28f), 0.03f, 0.03f, fading);
  }
}

void ObjectPainter::Firework(const JellyObject& o) {
  painter_.Line({0.24f, 0.03f}, {0.24f, 0.75f}, 0.06f, 0.06f, kDarkWood), Box({-0.36f, 0}, {0.4f, 0.12f}, kWood, 0.05f);
  // On its return the rocket grows from a tenth to full size. The offsets of its parts are
  // multiplied by this too, so it grows out of its base; the stand keeps its size.
  const float size = o.act == JellyObject::Act::Return ? 0.1f + 0.9f * Clamp01(o.actTime / o.actLength) : 1;
  // The stand above is drawn at a fixed place, and only what starts from this point flies.
  const Vector2 at = Vector2(0, 0.12f) + o.RocketPosition();
  for (float side : {-1.0f, 1.0f}) painter_.Triangle(at + Vector2(side * 0.12f, 0.22f) * size, at + Vector2(side * 0.3f, 0.02f) * size, at + Vector2(side * 0.12f, 0.04f) * size, kSun);
  Box(at + Vector2(-0.16f, 0.02f) * size, at + Vector2(0.16f, 0.56f) * size, kSky, 0.06f * size), painter_.Triangle(at + Vector2(-0.2f, 0.54f) * size, at + Vector2(0.2f, 0.54f) * size, at + Vector2(0, 0.86f) * size, kRed);
  Eye(at + Vector2(0, 0.36f) * size, 0.11f * size);
  // The spark burns both on the fuse and in flight; the flame below belongs to the flight alone.
  if (o.act == JellyObject::Act::Fuse || o.act == JellyObject::Act::Flight) Spark(at - Vector2(0, 0.02f), o.actTime);
  if (o.act == JellyObject::Act::Flight) painter_.Leaf(at, -90, 0.5f + 0.1f * std::sin(o.actTime * 50), 0.24f, {1, 0.6f, 0.2f, 1});
}

void ObjectPainter::PaintTech(const JellyObject& o) {
  switch (o.Blueprint->Type) {
    case Type::Radio: return Radio(o);
    case Type::Fireworks: return Firework(o);
    case Type::Bomb: {
      const bool burns = o.act == JellyObject::Act::Fuse;
      // The remaining fuse goes from 1 to 0. Squaring the time makes the pulse faster the longer
      // it burns. Without a burning fuse neither actTime nor actLength is read.
      const float left = burns ? 1 - Clamp01(o.actTime / o.actLength) : 1, angry = burns ? 0.05f * std::sin(o.actTime * o.actTime * 14) : 0;
      // Halfway through, the end is at (0.27, 0.88); at the close it reaches the cap at (0.17,
      // 0.78). The spark sits on this same point.
      const Vector2 end = Vector2(0.17f, 0.78f) + Vector2(0.2f, 0.2f) * left;
      painter_.Line({0.15f, 0.72f}, end, 0.06f, 0.05f, kWood);
      // The body turns red only while the pulse swells it, so colour and size beat together.
      painter_.Disc({0, 0.42f}, Vector2(0.43f, 0.42f) * (1 + angry), burns && angry > 0 ? Lerp(kInk, kRed, 0.7f) : kInk), Box({0, 0.72f}, {0.26f, 0.86f}, {0.3f, 0.25f, 0.42f, 1}, 0.05f);
      painter_.Disc({-0.2f, 0.62f}, {0.09f, 0.06f}, {1, 1, 1, 0.5f}, 35, 10);
      Eye({-0.13f, 0.44f}, 0.12f + angry), Eye({0.17f, 0.44f}, 0.12f + angry), painter_.Bowl({0.02f, 0.28f}, {0.1f, burns ? 0.12f : 0.05f}, kRed);
      if (burns) Spark(end, o.actTime);
      return;
    }
    case Type::Trumpet: {
      // A bump in either direction widens the bell. The triangle and the disc at its mouth take
      // the same amount, which keeps their edges joined.
      const float toot = std::abs(o.bump);
      painter_.Line({-0.42f, 0.5f}, {0.2f, 0.5f}, 0.1f, 0.14f, kSun), painter_.Line({-0.3f, 0.32f}, {0.1f, 0.32f}, 0.1f, 0.1f, Lerp(kSun, kInk, 0.12f));
      painter_.Triangle({0.12f, 0.5f}, {0.46f, 0.78f + toot}, {0.46f, 0.22f - toot}, kSun), painter_.Disc({0.46f, 0.5f}, {0.07f, 0.29f + toot}, Lerp(kSun, kInk, 0.3f));
      for (float x : {-0.16f, -0.02f, 0.12f}) painter_.Line({x, 0.36f}, {x, 0.68f}, 0.07f, 0.07f, kCream);
      Eye({-0.24f, 0.56f}, 0.07f), Eye({-0.1f, 0.56f}, 0.07f);
      return;
    }
    case Type::SteeringWheel: {
      // The wheel swings to and fro by up to 500 degrees times the bump and comes to rest upright
      // as the bump fades.
      const float turn = 500 * o.bump * std::sin(o.age * 9);
      painter_.Line({0, 0}, {0, 0.5f}, 0.14f, 0.12f, kSteel), painter_.Disc({0, 0.54f}, {0.44f, 0.44f}, kDarkWood), painter_.Disc({0, 0.54f}, {0.33f, 0.33f}, kCream);
      for (int i = 0; i < 3; ++i) painter_.Line({0, 0.54f}, Vector2(0, 0.54f) + Around(90 + 120.0f * static_cast<float>(i) + turn, 0.38f), 0.1f, 0.1f, kDarkWood);
      painter_.Disc({0, 0.54f}, {0.13f, 0.13f}, kRed), Eye({0, 0.54f}, 0.09f);
      return;
    }
    case Type::Wheel:
      painter_.Disc({0, 0.46f}, {0.46f, 0.46f}, kInk, 0, 24), painter_.Disc({0, 0.46f}, {0.32f, 0.32f}, kSteel);
      // The angle is worked out from the age and not summed up, so with `on` at 0 the bolts always
      // stand in the same place.
      for (int i = 0; i < 5; ++i) painter_.Disc(Vector2(0, 0.46f) + Around(72.0f * static_cast<float>(i) + o.age * 200 * o.on, 0.2f), {0.055f, 0.055f}, kInk, 0, 8);
      Eye({0, 0.46f}, 0.11f);
      return;
    case Type::VerticalGirder:
      Box({-0.48f, 0}, {0.48f, 2}, kRed, 0.06f), Box({-0.3f, 0.1f}, {0.3f, 1.9f}, Lerp(kRed, kInk, 0.35f), 0.05f);
      // Two crosses lie one above the other, from 0.1 to 0.95 and from 1.05 to 1.9.
      for (int i = 0; i < 2; ++i) painter_.Line({-0.36f, 0.1f + 0.95f * static_cast<float>(i)}, {0.36f, 0.95f + 0.95f * static_cast<float>(i)}, 0.13f, 0.13f, kRed), painter_.Line({0.36f, 0.1f + 0.95f * static_cast<float>(i)}, {-0.36f, 0.95f + 0.95f * static_cast<float>(i)}, 0.13f, 0.13f, kRed);
      for (float y : {0.1f, 1.0f, 1.9f}) painter_.Disc({-0.39f, y}, {0.045f, 0.045f}, kCream, 0, 8), painter_.Disc({0.39f, y}, {0.045f, 0.045f}, kCream, 0, 8);
      return;
    case Type::Propeller:
      painter_.Line({0, 0}, {0, 0.55f}, 0.16f, 0.1f, kSteel);
      // Even when off, the blades drift at 12 degrees per second; fully on they reach 512.
      for (int i = 0; i < 3; ++i) painter_.Leaf({0, 0.58f}, 120.0f * static_cast<float>(i) + o.age * (12 + 500 * o.on), 0.46f, 0.2f, i == 0 ? kRed : i == 1 ? kSun : kSky);
      painter_.Disc({0, 0.58f}, {0.1f, 0.1f}, kWhite), Eye({0, 0.58f}, 0.08f);
      return;
    case Type::TV: {
      for (float side : {-1.0f, 1.0f}) painter_.Line({0, 0.76f}, {side * 0.22f, 1.0f}, 0.04f, 0.03f, kSteel);
      // The screen changes at once with ToggleOn and then runs through the hues in five seconds,
      // while the face waits until `on` has passed one half.
      Box({-0.48f, 0}, {0.48f, 0.8f}, kWood, 0.14f), Box({-0.39f, 0.12f}, {0.2f, 0.69f}, o.ToggleOn ? Color::Hsv(std::fmod(o.age * 0.2f, 1), 0.45f, 1) : Color(0.25f, 0.22f, 0.35f, 1), 0.12f);
      if (o.on > 0.5f) Face({-0.1f + 0.06f * std::sin(o.age * 5), 0.46f}, 0.4f, o.age);
      painter_.Disc({0.33f, 0.56f}, {0.07f, 0.07f}, o.ToggleOn ? kSun : kDarkWood, 0, 10), painter_.Disc({0.33f, 0.36f}, {0.05f, 0.05f}, kDarkWood, 0, 10);
      return;
    }
    case Type::DiscoBall: {
      if (o.on > 0.05f)
        for (int i = 0; i < 6; ++i) painter_.Leaf({0, 0.5f}, 60.0f * static_cast<float>(i) + o.age * 50, 2.4f * o.on, 0.5f, Color::Hsv(static_cast<float>(i) / 6, 0.5f, 1).WithAlpha(0.28f));
      painter_.Line({0, 0.9f}, {0, 1}, 0.05f, 0.05f, kInk), painter_.Disc({0, 0.48f}, {0.42f, 0.42f}, kSteel);
      for (int x = -2; x <= 2; ++x)
        for (int y = -2; y <= 2; ++y)
          if (x * x + y * y < 7) painter_.Disc({0.155f * static_cast<float>(x), 0.48f + 0.155f * static_cast<float>(y)}, {0.06f, 0.06f}, Lerp(kWhite, kSky, 0.5f + 0.5f * std::sin(o.age * 3 * (0.3f + o.on) + static_cast<float>(x * 3 + y * 5))), 45, 4);
      return;
    }
    // Tech types without a case above are shown as this marker as well.
    default:  // where a platform belongs
      painter_.Disc({0, 0.5f}, {0.3f, 0.3f}, kViolet), painter_.Disc({0, 0.5f}, {0.2f, 0.2f}, kCream);
      for (int i = 0; i < 8; ++i) painter_.Disc(Vector2(0, 0.5f) + Around(45.0f * static_cast<float>(i) + o.age * 40, 0.32f), {0.07f, 0.07f}, kViolet, 0, 8);
      Eye({0, 0.5f}, 0.14f);
  }
}

void ObjectPainter::Paint(const JellyObject& o, Vector2 foot, float scale) {
  // The figure gets narrower as it gets taller: a bump of 0.2 makes it 1.2 high and 0.88 wide. The
  // foot is at y 0, so it stays on the ground.
  const float tall = 1 + o.bump, wide = 1 - 0.6f * o.bump;
  const float shake = o.act == JellyObject::Act::Fuse ? 0.05f * std::sin(o.actTime * 70) : 0;
  // This has to be set before any shape is drawn. It captures by value, so it does not depend on
  // the locals of this call once the painter has stored it.
  painter_.SetPlace([=](Vector2 p) { return foot + Vector2((p.x * wide + shake) * scale, p.y * tall * scale); });
  if (o.Blueprint->Category == InventoryCategory::Nature) PaintNature(o);
  else if (o.Blueprint->Category == InventoryCategory::Tech) PaintTech(o);
  else PaintHome(o);
}

void ObjectPainter::PaintPlatform(const JellyObject& o, Vector2 foot, bool touched) {
  // Replaces the place function of the object painted before, whose foot and squash would
  // otherwise still apply. There is no scale or bump here.
  painter_.SetPlace([=](Vector2 p) { return foot + p; });
  // The track is laid around the middle of the way and stays put; only what is placed from `at`
  // moves with the platform.
  const Vector2 way = o.Platform.HalfWay(), middle{0, 0.8f}, at = o.Platform.Position() - Vector2(0.5f, 0);
  const int dots = static_cast<int>(way.Length() * 2);
  for (int i = -dots; i <= dots; ++i) {
    // Larger dots mark the two ends where the platform turns.
    const float size = std::abs(i) == dots ? 0.12f : 0.05f;
    painter_.Disc(middle + way * (static_cast<float>(i) / static_cast<float>(dots)), {size, size}, {1, 1, 1, 0.75f}, 0, 10);
  }
  // The halo is wider than the platform, 1.15 against 0.9 to either side, and comes first, so it
  // shows as a glow around it.
  if (touched) painter_.Disc(at + middle, {1.15f, 0.5f}, {1, 1, 1, 0.4f}, 0, 24);
  Box(at + Vector2(-0.9f, 0.6f), at + Vector2(0.9f, 1), kViolet, 0.18f), Box(at + Vector2(-0.84f, 0.86f), at + Vector2(0.84f, 0.98f), Lerp(kViolet, kWhite, 0.4f), 0.05f);
  Face(at + Vector2(0, 0.78f), 0.3f, o.age);
}

}  // namespace Jiggum
