// What stands in a house.
#include <cmath>

#include "modules/Jiggum/objects/AnimatedObjects.h"
#include "modules/Jiggum/objects/DoorObject.h"
#include "modules/Jiggum/objects/ObjectBrush.h"

using namespace engine;

namespace Jiggum {

using namespace Tone;
using Type = JObjectType;

static void Door(ObjectBrush& b, const DoorObject& o) {
  b.Box({-0.5f, 0}, {0.5f, 1.95f}, DarkWood, 0.3f);
  if (o.Opened() > 0.01f) {  // open: light, and its leaf at the side
    b.Box({-0.42f, 0}, {0.42f, 1.86f}, Sun, 0.26f);
    // The leaf keeps its left edge and narrows with the cosine: half open it is 0.88 * 0.71 = 0.62
    // wide. The floor of 0.2 leaves 0.18 of it when the door is fully open, where the cosine is
    // zero.
    b.Box({-0.46f, 0}, {-0.46f + 0.88f * std::max(0.2f, std::cos(o.Opened() * kPi / 2)), 1.86f},
          Lerp(Pink, Ink, 0.1f), 0.08f);
    return;
  }
  b.Box({-0.42f, 0}, {0.42f, 1.86f}, Pink, 0.26f);
  b.Box({-0.28f, 0.2f}, {0.28f, 0.78f}, Lerp(Pink, White, 0.18f));
  b.Disc({0, 1.32f}, {0.24f, 0.24f}, Sky);
  b.Eye({0, 1.32f}, 0.15f);
  b.Disc({0.3f, 0.92f}, {0.065f, 0.065f}, Sun, 0, 10);
}

// Touched, its hands show what time it is.
static void Clock(ObjectBrush& b, const ClockObject& o) {
  // The shake goes into the angle of bells, marks and hands alike, so that the clock tilts as one.
  // The round discs of the face need only the lift.
  const float shake = o.shakenBy, y = 0.48f + o.liftedBy;
  for (float side : {-1.0f, 1.0f})
    b.Disc(Vector2(0, y + 0.02f) + Around(90 + side * 38 + shake, 0.46f), {0.14f, 0.14f}, Sun);
  b.Disc({0, y}, {0.45f, 0.45f}, Red);
  b.Disc({0, y}, {0.35f, 0.35f}, Cream);
  for (int i = 0; i < 12; ++i)
    b.Disc(Vector2(0, y) + Around(30.0f * static_cast<float>(i) + shake, 0.29f), {0.022f, 0.022f}, Ink, 0, 6);
  // The hands count clockwise from the top, while 90 is up for Around, hence the subtraction. The
  // first values, 304 and 60, give -214 and 30: about ten past ten.
  b.Line({0, y}, Vector2(0, y) + Around(90 - o.hours + shake, 0.16f), 0.06f, 0.05f, Ink);
  b.Line({0, y}, Vector2(0, y) + Around(90 - o.minutes + shake, 0.25f), 0.04f, 0.03f, Pink);
}

static void Ladder(ObjectBrush& b, const JObjectView&) {
  // Six rungs, half a cell apart, from 0.25 to 2.75. The rails come afterwards and cover their
  // ends.
  for (int i = 0; i < 6; ++i)
    b.Line({-0.32f, 0.25f + 0.5f * static_cast<float>(i)}, {0.32f, 0.25f + 0.5f * static_cast<float>(i)},
           0.1f, 0.1f, Wood);
  b.Line({-0.34f, 0.06f}, {-0.34f, 2.94f}, 0.12f, 0.12f, DarkWood);
  b.Line({0.34f, 0.06f}, {0.34f, 2.94f}, 0.12f, 0.12f, DarkWood);
}

static void Bed(ObjectBrush& b, const BedObject& o) {
  b.Box({-0.98f, 0}, {-0.84f, 0.95f}, DarkWood, 0.06f);
  b.Box({0.86f, 0}, {0.98f, 0.6f}, DarkWood, 0.05f);
  b.Box({-0.9f, 0.14f}, {0.92f, 0.4f}, Wood);
  // Only a quarter of the sinking shows. With 0.4 cells, the mattress goes down by 0.1, from 0.62
  // to 0.52. Mattress and blanket lose height as their lower edges stay, but the pillow moves as a
  // whole.
  const float sinks = 0.25f * o.Sinks();
  b.Box({-0.86f, 0.32f}, {0.88f, 0.62f - sinks}, Cream, 0.12f);
  b.Box({-0.3f, 0.3f}, {0.9f, 0.7f - sinks}, Sky, 0.14f);
  b.Box({-0.82f, 0.5f - sinks}, {-0.36f, 0.76f - sinks}, White, 0.11f);
}

static void Lamp(ObjectBrush& b, const LampObject& o) {
  const Color shade = o.IsOn() ? Sun : Lerp(Sun, Ink, 0.25f);
  // Drawn first, to lie behind the lamp. The field stretches it in width and height.
  if (o.IsOn()) b.Glow({0, 1.45f}, Vector2(1.6f, 1.6f) * o.field, {1, 0.93f, 0.55f, 0.6f});
  b.Box({-0.26f, 0}, {0.26f, 0.1f}, DarkWood, 0.05f);
  b.Line({0, 0.06f}, {0, 1.3f}, 0.09f, 0.07f, DarkWood);
  b.Disc({0, 1.26f}, {0.14f, 0.14f}, o.IsOn() ? White : Steel);
  // The three triangles stand side by side, from -0.42 to 0.42 without a gap, and their tips lean
  // inwards. The box after them fills the notches between the tips.
  for (float x : {-0.42f, -0.14f, 0.14f})
    b.Triangle({x, 1.25f}, {x + 0.28f, 1.25f}, {x * 0.55f + 0.08f, 1.85f}, shade);
  b.Box({-0.2f, 1.4f}, {0.2f, 1.86f}, shade);
  b.Box({-0.42f, 1.24f}, {0.42f, 1.4f}, shade, 0.07f);
}

static void HangingLamp(ObjectBrush& b, const LampObject& o) {
  const Color shade = o.IsOn() ? Pink : Lerp(Pink, Ink, 0.25f);
  if (o.IsOn()) b.Glow({0, 0.25f}, Vector2(1.4f, 1.4f) * o.field, {1, 0.93f, 0.55f, 0.6f});
  // The cord ends at 1, the upper edge of the cell, so that the lamp hangs from whatever is above.
  b.Line({0, 0.72f}, {0, 1}, 0.05f, 0.05f, Ink);
  b.Disc({0, 0.34f}, {0.15f, 0.15f}, o.IsOn() ? White : Steel);
  b.Disc({0, 0.42f}, {0.46f, 0.09f}, Lerp(shade, Ink, 0.2f));
  // The upper half of a circle, drawn after the bulb, so that the bulb only peeps out below the
  // rim.
  b.Arc({0, 0.42f}, 0.22f, 0.46f, 0, 180, shade);
  b.Disc({0, 0.82f}, {0.09f, 0.07f}, Sun, 0, 10);
}

static void TreasureChest(ObjectBrush& b, const TreasureChestObject& o) {
  const float lid = 0.34f * o.Opened();
  // The jewels are drawn before lid and chest and show only in the gap between them. They reach
  // 0.52 + 0.07 + 0.11 = 0.7 at most, below the edge of the open lid at 0.84. Each bobs two
  // radians ahead of the one before.
  if (o.on > 0.3f)
    for (int i = 0; i < 5; ++i)
      b.Disc({-0.3f + 0.15f * static_cast<float>(i),
              0.52f + 0.07f * std::sin(o.age * 4 + static_cast<float>(i) * 2)},
             {0.11f, 0.11f}, i % 2 ? Sun : Pink);
  b.Box({-0.46f, 0.5f + lid}, {0.46f, 0.84f + lid}, DarkWood, 0.16f);
  b.Box({-0.46f, 0}, {0.46f, 0.52f}, Wood);
  b.Box({-0.1f, 0.4f}, {0.1f, 0.6f}, Sun, 0.05f);
  b.Eye({-0.24f, 0.66f + lid}, 0.09f);
  b.Eye({0.24f, 0.66f + lid}, 0.09f);
}

static void Flag(ObjectBrush& b, const FlagObject& o) {
  // The cloth climbs from 1.0 to 1.7. At the top its upper corner is at 1.82, just under the knob.
  // The wave moves only the free tip; the two corners at the pole stay put.
  const float height = 1.0f + 0.7f * o.Raised(), wave = 0.06f * std::sin(o.age * 5);
  b.Line({-0.36f, 0.03f}, {-0.36f, 1.9f}, 0.08f, 0.07f, Steel);
  b.Disc({-0.36f, 1.92f}, {0.08f, 0.08f}, Sun, 0, 10);
  b.Triangle({-0.33f, height + 0.12f}, {-0.33f, height - 0.42f}, {0.46f, height - 0.16f + wave}, Pink);
  b.Disc({-0.14f, height - 0.14f}, {0.09f, 0.09f}, White, 0, 10);
}

static void Chair(ObjectBrush& b, const JObjectView& o) {
  // Seen from the side: the rear leg goes on upwards and carries the back cushion.
  b.Box({-0.42f, 0}, {-0.3f, 0.96f}, DarkWood, 0.05f);
  b.Box({0.28f, 0}, {0.4f, 0.44f}, DarkWood, 0.05f);
  b.Box({-0.42f, 0.34f}, {0.44f, 0.48f}, Wood, 0.06f);
  b.Box({-0.46f, 0.6f}, {-0.24f, 1}, Sky, 0.1f);
  b.Box({-0.3f, 0.44f}, {0.42f, 0.62f}, Sky, 0.09f);
  b.Face({0.08f, 0.54f}, 0.24f, o.age);
}

static void Table(ObjectBrush& b, const JObjectView&) {
  // The legs lean inwards: their feet are at 0.78, their tops at 0.73.
  for (float x : {-0.78f, 0.78f}) b.Line({x, 0.05f}, {x * 0.94f, 0.75f}, 0.12f, 0.14f, DarkWood);
  b.Box({-1, 0.72f}, {1, 0.9f}, Wood, 0.08f);
  // Five discs, each touching the next, make the scalloped hem. The cloth drawn over them ends at
  // 0.7, so only their lower parts, down to 0.6, can be seen.
  for (int i = 0; i < 5; ++i)
    b.Disc({-0.52f + 0.26f * static_cast<float>(i), 0.72f}, {0.13f, 0.12f}, i % 2 ? Red : White, 0, 12);
  b.Box({-0.66f, 0.7f}, {0.66f, 0.94f}, Cream, 0.05f);
}

static void Sofa(ObjectBrush& b, const JObjectView& o) {
  const Color light = Lerp(Violet, White, 0.22f);
  b.Box({-0.9f, 0.2f}, {0.9f, 0.98f}, Violet, 0.24f);
  b.Face({0, 0.76f}, 0.5f, o.age);
  // The two cushions overlap by 0.02 in the middle, so that no violet line shows between them. The
  // arms come last and cover their outer ends.
  b.Box({-0.8f, 0.12f}, {0.01f, 0.5f}, light, 0.12f);
  b.Box({-0.01f, 0.12f}, {0.8f, 0.5f}, light, 0.12f);
  for (float x : {-0.88f, 0.88f})
    b.Box({x - 0.12f, 0.06f}, {x + 0.12f, 0.66f}, Lerp(Violet, Ink, 0.12f), 0.12f);
}

static void Toilet(ObjectBrush& b, const ToiletObject& o) {
  // At rest the lid stands at 12 degrees. A shake between -15 and 5 moves it between 27 and 7, so
  // it opens further than it closes.
  const float lid = 12 - o.shakenBy;
  b.Box({-0.46f, 0.36f}, {-0.18f, 0.98f}, White, 0.08f);
  b.Disc({-0.32f, 0.86f}, {0.05f, 0.05f}, Sky, 0, 8);
  b.Box({-0.18f, 0}, {0.26f, 0.32f}, Lerp(White, Steel, 0.35f), 0.08f);
  b.Disc({0.08f, 0.38f}, {0.38f, 0.2f}, White);
  b.Disc({0.08f, 0.46f}, {0.34f, 0.08f}, Sky);
  // Drops leap only during the shake. The absolute sine makes them bounce off 0.5 rather than dip
  // below it, and each is one radian ahead of the last.
  for (int i = 0; i < 4 && o.Shake() > 0; ++i)
    b.Disc({-0.1f + 0.13f * static_cast<float>(i),
            0.5f + 0.4f * std::abs(std::sin(o.sinceUse * 9 + static_cast<float>(i)))},
           {0.05f, 0.07f}, Sky, 0, 8);
  b.Line({-0.22f, 0.54f}, Vector2(-0.22f, 0.54f) + Around(lid, 0.64f), 0.1f, 0.08f, Pink);
  // The eyes turn with the same angle as the lid, but start 0.06 higher, to sit on top of it.
  b.Eye(Vector2(-0.22f, 0.6f) + Around(lid, 0.3f), 0.08f);
  b.Eye(Vector2(-0.22f, 0.6f) + Around(lid, 0.5f), 0.08f);
}

// Its door turns to the side, and there is light, which flickers.
static void Fridge(ObjectBrush& b, const FridgeObject& o) {
  b.Box({-0.48f, 0}, {0.48f, 1.98f}, Lerp(Sky, Ink, 0.2f), 0.16f);
  // The inside is always drawn, and the doors hide it. Being on gives 0.4 of the warm colour and
  // the flickering light up to 0.6 more, so a flicker never takes away all of the glow.
  b.Box({-0.38f, 0.1f}, {0.38f, 1.88f}, Lerp(Steel, Cream, 0.4f * o.on + 0.6f * o.light), 0.1f);
  for (float y : {0.6f, 1.2f}) b.Line({-0.36f, y}, {0.36f, y}, 0.04f, 0.04f, Steel);
  b.Disc({0.1f, 0.78f}, {0.13f, 0.14f}, Red);
  b.Box({-0.26f, 0.64f}, {-0.08f, 1}, White, 0.04f);
  b.Disc({0.02f, 1.3f}, {0.24f, 0.1f}, Sun);
  b.Box({0.04f, 0.14f}, {0.3f, 0.44f}, Leaf, 0.06f);
  // Both doors share this edge and hang at -0.48. Half open they are 0.96 * 0.71 = 0.68 wide;
  // fully open, the floor of 0.18 leaves 0.17.
  const float right = -0.48f + 0.96f * std::max(std::cos(o.Opened() * kPi / 2), 0.18f);
  b.Box({-0.48f, 0.02f}, {right, 1.3f}, Sky, 0.12f);
  b.Box({-0.48f, 1.33f}, {right, 1.98f}, Sky, 0.14f);
  // The handle and the face have fixed places and don't narrow with the doors, so they are left
  // out once these begin to open.
  if (o.on > 0.3f) return;
  b.Line({0.34f, 0.8f}, {0.34f, 1.12f}, 0.06f, 0.06f, White);
  b.Face({-0.04f, 1.68f}, 0.46f, o.age);
}

// Its door falls open towards us.
static void Stove(ObjectBrush& b, const StoveObject& o) {
  const Color fire = Lerp(Red, Orange, 0.5f + 0.5f * std::sin(o.age * 17));
  // The upper edge sinks from 0.5 to 0.1, slowly at first: half open it is at 0.38. It stays above
  // the lower edge at 0.08, so the box never turns over.
  const float top = 0.5f - 0.4f * (1 - std::cos(o.Opened() * kPi / 2));
  if (o.on > 0.5f) b.Puffs({0, 1}, o.age, White);
  b.Box({-0.28f, 0.76f}, {0.28f, 0.98f}, Red, 0.06f);
  b.Line({-0.4f, 0.9f}, {0.4f, 0.9f}, 0.05f, 0.05f, Red);
  b.Disc({0, 1 + 0.03f * o.on * std::sin(o.age * 20)}, {0.27f, 0.05f}, Steel);
  b.Box({-0.48f, 0}, {0.48f, 0.78f}, White, 0.1f);
  b.Box({-0.34f, 0.1f}, {0.34f, 0.5f}, fire, 0.08f);
  // The open door is 0.06 wider on each side, as it has come nearer to us.
  b.Box({-0.36f - 0.06f * o.on, 0.08f}, {0.36f + 0.06f * o.on, top}, {0.25f, 0.22f, 0.35f, 1}, 0.05f);
  for (float x : {-0.3f, 0.0f, 0.3f}) b.Disc({x, 0.64f}, {0.06f, 0.06f}, Steel, 0, 10);
  // The eyes don't follow the door: they look from it when it is closed, and from the fire when it
  // is open.
  b.Eye({-0.14f, 0.34f}, 0.08f);
  b.Eye({0.14f, 0.34f}, 0.08f);
}

static void CoffeePot(ObjectBrush& b, const CoffeePotObject& o) {
  const float hop = o.liftedBy;
  // It steams for three seconds after each use, longer than the lid rattles.
  if (o.sinceUse < 3) b.Puffs({0, 0.95f}, o.age, White);
  b.Arc({0.36f, 0.42f}, 0.16f, 0.08f, -80, 80, DarkWood);
  b.Line({-0.3f, 0.4f}, {-0.46f, 0.66f}, 0.16f, 0.08f, Red);
  // The body comes after the handle and the spout and hides where they are joined. Only the lid
  // and its knob hop.
  b.Box({-0.34f, 0}, {0.36f, 0.72f}, Red, 0.18f);
  b.Disc({0.01f, 0.74f + hop}, {0.27f, 0.07f}, DarkWood, o.shakenBy);
  b.Disc({0.01f, 0.84f + hop}, {0.07f, 0.07f}, Sun, 0, 10);
  b.Face({0, 0.42f}, 0.42f, o.age);
}

// Somebody is at home when there is light.
static void Window(ObjectBrush& b, const JObjectView& o) {
  b.Box({-0.5f, 0}, {0.5f, 1}, Wood, 0.1f);
  b.Box({-0.4f, 0.12f}, {0.4f, 0.9f}, Lerp(Sky, Sun, o.on), 0.05f);
  if (o.on > 0.5f) {
    // Body and face follow the same sine and so sway together. The body reaches 0.1 + 0.2 = 0.3 to
    // either side, within the pane's 0.4, and the bars drawn later pass in front of it.
    b.Disc({0.1f * std::sin(o.age), 0.26f}, {0.2f, 0.26f}, Violet);
    b.Face({0.1f * std::sin(o.age), 0.34f}, 0.3f, o.age);
  }
  b.Line({0, 0.12f}, {0, 0.9f}, 0.05f, 0.05f, Cream);
  b.Line({-0.4f, 0.55f}, {0.4f, 0.55f}, 0.05f, 0.05f, Cream);
  b.Box({-0.54f, 0}, {0.54f, 0.12f}, Cream, 0.05f);
}

static void RoundWindow(ObjectBrush& b, const JObjectView& o) {
  // The fish needs 1 / 0.3 = 3.3 seconds from -0.6 to 0.6 and then starts again at the left.
  const float swim = std::fmod(o.age * 0.3f, 1) * 1.2f - 0.6f;
  b.Disc({0, 0.5f}, {0.5f, 0.5f}, Sun);
  b.Disc({0, 0.5f}, {0.37f, 0.37f}, Lerp(Sky, {0.2f, 0.36f, 0.7f, 1}, o.on));
  // It is drawn over the rim, so it shows only near the middle, for about 1.2 seconds of each
  // crossing.
  if (o.on > 0.5f && std::abs(swim) < 0.22f) {
    b.Disc({swim, 0.5f}, {0.14f, 0.09f}, Orange, 0, 12);
    b.Triangle({swim - 0.1f, 0.5f}, {swim - 0.22f, 0.6f}, {swim - 0.22f, 0.4f}, Orange);
    b.Eye({swim + 0.06f, 0.52f}, 0.035f);
  }
  b.Disc({-0.14f, 0.66f}, {0.1f, 0.04f}, {1, 1, 1, 0.6f}, 35, 10);
  // Eight rivets at 0.435, midway between the pane's edge at 0.37 and the rim's at 0.5.
  for (int i = 0; i < 8; ++i)
    b.Disc(Vector2(0, 0.5f) + Around(45.0f * static_cast<float>(i), 0.435f), {0.035f, 0.035f}, DarkWood, 0,
           8);
}

static void Chimney(ObjectBrush& b, const JObjectView& o) {
  if (o.on > 0.1f) b.Puffs({0, 1}, o.age, {0.93f, 0.93f, 1, 1});
  b.Box({-0.34f, 0}, {0.34f, 0.84f}, Lerp(Red, Wood, 0.5f), 0.04f);
  b.Box({-0.42f, 0.8f}, {0.42f, 1}, Lerp(Red, DarkWood, 0.6f), 0.05f);
  // One brick in each row, and every other row is shifted by 0.3, as in a bond. The top one ends
  // at 0.75, below the cap.
  for (int i = 0; i < 5; ++i)
    b.Box({-0.28f + (i % 2 ? 0.3f : 0), 0.08f + 0.145f * static_cast<float>(i)},
          {-0.04f + (i % 2 ? 0.3f : 0), 0.17f + 0.145f * static_cast<float>(i)}, Lerp(Red, Cream, 0.35f),
          0.02f);
}

static void TulipInVase(ObjectBrush& b, const JObjectView& o) {
  const float sway = 0.04f * std::sin(o.age * 1.7f);
  b.Line({0, 0.3f}, {sway, 0.7f}, 0.05f, 0.05f, Leaf);
  b.Leaf({0, 0.36f}, 55, 0.34f, 0.12f, Leaf);
  b.Leaf({0, 0.36f}, 128, 0.3f, 0.12f, Leaf);
  // The middle petal is last in the list, to lie over the outer two, and alone is plain red. All
  // three start at the swaying end of the stem, so the blossom stays on it.
  for (float way : {-24.0f, 24.0f, 0.0f})
    b.Leaf({sway, 0.64f}, 90 + way, 0.36f, 0.2f, way == 0 ? Red : Lerp(Red, Pink, 0.5f));
  // The vase is drawn after the stem and the leaves, to hide their lower ends.
  b.Disc({0, 0.18f}, {0.24f, 0.2f}, Sky);
  b.Box({-0.13f, 0.3f}, {0.13f, 0.42f}, Sky, 0.05f);
  b.Face({0, 0.2f}, 0.26f, o.age);
}

static void Fence(ObjectBrush& b, const JObjectView&) {
  // The rails stick out of the cell by 0.02 on both sides, so that fences next to each other join.
  // The gap between posts is 0.11 within a cell and 0.12 across the border.
  for (float y : {0.26f, 0.6f}) b.Box({-0.52f, y}, {0.52f, y + 0.12f}, Lerp(Cream, Wood, 0.35f), 0.03f);
  for (float x : {-0.33f, 0.0f, 0.33f}) {
    b.Box({x - 0.11f, 0}, {x + 0.11f, 0.82f}, Cream, 0.03f);
    b.Triangle({x - 0.11f, 0.8f}, {x + 0.11f, 0.8f}, {x, 0.98f}, Cream);
  }
}

static void Bunting(ObjectBrush& b, const JObjectView& o) {
  static constexpr Color kFlags[] = {Red, Sun, Sky, Leaf, Pink, Violet, Orange};
  // The rope sags as a parabola: 0.68 high in the middle and about 0.9 at the ends.
  auto rope = [](float x) { return Vector2(x, 0.68f + 0.24f * x * x); };
  // As many steps as kFlags has colours; change both together, or the index leaves the array. The
  // x in the sine lets the wave run along the rope.
  for (int i = 0; i < 7; ++i) {
    const float x = -0.96f + 0.275f * static_cast<float>(i), wave = 0.06f * std::sin(o.age * 3 + x * 4);
    b.Line(rope(x), rope(x + 0.275f), 0.035f, 0.035f, DarkWood);
    b.Triangle(rope(x + 0.02f), rope(x + 0.25f), rope(x + 0.135f) + Vector2(wave, -0.36f), kFlags[i]);
  }
}

static void Postbox(ObjectBrush& b, const JObjectView& o) {
  b.Line({0, 0}, {0, 0.4f}, 0.14f, 0.14f, DarkWood);
  b.Line({0.4f, 0.5f}, Vector2(0.4f, 0.5f) + Around(90 * o.on, 0.42f), 0.05f, 0.05f, Sun);
  b.Disc(Vector2(0.4f, 0.5f) + Around(90 * o.on, 0.4f), {0.1f, 0.1f}, Sun, 0, 10);
  // The letter rises from 0.6 to 0.9 as the arm turns upright. It is drawn before the box, which
  // ends at 0.92 and so hides it while this is off.
  b.Box({-0.22f, 0.6f + 0.3f * o.on}, {0.22f, 0.9f + 0.3f * o.on}, White, 0.03f);
  b.Triangle({-0.2f, 0.88f + 0.3f * o.on}, {0.2f, 0.88f + 0.3f * o.on}, {0, 0.72f + 0.3f * o.on}, Steel);
  b.Box({-0.44f, 0.32f}, {0.42f, 0.92f}, Red, 0.26f);
  b.Line({-0.2f, 0.76f}, {0.2f, 0.76f}, 0.06f, 0.06f, Ink);
  b.Face({0, 0.62f}, 0.36f, o.age);
}

// Turns around its post.
static void SignPost(ObjectBrush& b, const JObjectView& o) {
  // Goes from 1 through 0 to -1. The board uses its size alone, so that left stays left of right,
  // while the arrow and the eye keep the sign and change sides. At a quarter of the way it is
  // 0.71, and the board is 0.48 wide.
  const float way = std::cos(o.on * kPi);
  b.Line({0, 0}, {0, 0.95f}, 0.12f, 0.12f, DarkWood);
  b.Box({-0.34f * std::abs(way), 0.5f}, {0.34f * std::abs(way), 0.86f}, Wood, 0.05f);
  b.Triangle({way * 0.3f, 0.92f}, {way * 0.3f, 0.44f}, {way * 0.54f, 0.68f}, Wood);
  b.Eye({way * 0.12f, 0.69f}, 0.1f);
}

static void Donut(ObjectBrush& b, const JObjectView&) {
  b.Disc({0, 0.45f}, {0.42f, 0.4f}, {0.87f, 0.62f, 0.36f, 1});
  b.Disc({0, 0.49f}, {0.39f, 0.35f}, Pink);
  // The hole is only painted on; what stands behind the donut doesn't show through.
  b.Disc({0, 0.47f}, {0.13f, 0.11f}, {0.75f, 0.48f, 0.3f, 1});
  // Seven times 51 is nearly a full circle. Turning each sprinkle by another 77 degrees makes them
  // look strewn.
  for (int i = 0; i < 7; ++i)
    b.Disc(Vector2(0, 0.49f) + Around(51.0f * static_cast<float>(i), 0.26f), {0.05f, 0.022f},
           i % 2 ? Sun : White, 77.0f * static_cast<float>(i), 6);
}

std::span<const ObjectPicture> PicturesAtHome() {
  // Pictures that read the fields of their own class go in through As, the others as they are. The
  // array is static because the span returned only points to it.
  static constexpr ObjectPicture pictures[] = {{Type::Door, As<DoorObject, Door>},
                                               {Type::Clock, As<ClockObject, Clock>},
                                               {Type::Ladder, Ladder},
                                               {Type::Bed, As<BedObject, Bed>},
                                               {Type::Lamp, As<LampObject, Lamp>},
                                               {Type::LampUpsideDown, As<LampObject, HangingLamp>},
                                               {Type::TreasureChest, As<TreasureChestObject, TreasureChest>},
                                               {Type::Flag, As<FlagObject, Flag>},
                                               {Type::Chair, Chair},
                                               {Type::Table, Table},
                                               {Type::Sofa, Sofa},
                                               {Type::Toilet, As<ToiletObject, Toilet>},
                                               {Type::Fridge, As<FridgeObject, Fridge>},
                                               {Type::Stove, As<StoveObject, Stove>},
                                               {Type::CoffeePot, As<CoffeePotObject, CoffeePot>},
                                               {Type::Window, Window},
                                               {Type::Window_Round, RoundWindow},
                                               {Type::Chimney, Chimney},
                                               {Type::TulipInVase, TulipInVase},
                                               {Type::Fence, Fence},
                                               {Type::Bunting, Bunting},
                                               {Type::Postbox, Postbox},
                                               {Type::SignPost, SignPost},
                                               {Type::Donut, Donut}};
  return pictures;
}

}  // namespace Jiggum
