// What grows, floats and lies about in the open.
#include <cmath>

#include "modules/Jiggum/objects/AnimatedObjects.h"
#include "modules/Jiggum/objects/ObjectBrush.h"

using namespace engine;

namespace Jiggum {

using namespace Tone;
using Type = JObjectType;

// The cell's x shifts the phase, so neighbours of the same age sway out of step. The result stays
// within 0.05 either way; painters multiply it where a part should move further.
static float SwayOf(const JObjectView& o) {
  return 0.05f * std::sin(o.age * 1.7f + static_cast<float>(o.RootObject().GridPosition.x));
}

// --- Plants

static void AppleTree(ObjectBrush& b, const JObjectView& o) {
  // The foot of the trunk gets none of it, the top the whole and the crown one and a half times,
  // so the tree bends from the ground and the face stays on its disc.
  const float sway = SwayOf(o);
  b.Line({0, 0}, {sway, 1.5f}, 0.36f, 0.24f, DarkWood);
  b.Line({0, 0.8f}, {0.45f + sway, 1.4f}, 0.14f, 0.1f, DarkWood);
  b.Disc({-0.42f + sway, 1.6f}, {0.55f, 0.5f}, Leaf);
  b.Disc({0.45f + sway, 1.65f}, {0.55f, 0.52f}, Leaf);
  b.Disc({sway * 1.5f, 2.25f}, {0.7f, 0.68f}, Lerp(Leaf, Sun, 0.18f));
  b.Face({sway * 1.5f, 2.2f}, 0.62f, o.age);
  for (const Vector2 at : {Vector2(-0.6f, 1.5f), Vector2(0.62f, 1.62f), Vector2(0.3f, 1.42f)})
    b.Disc(at + Vector2(sway, 0), {0.1f, 0.1f}, Red, 0, 12);
}

static void FirTree(ObjectBrush& b, const JObjectView& o) {
  const float sway = SwayOf(o);
  b.Line({0, 0}, {0, 0.7f}, 0.3f, 0.26f, DarkWood);
  for (int i = 0; i < 3; ++i) {
    // Each tier is higher, narrower and leans further than the one below: the last has low 1.89,
    // half 0.55 and three times the sway. A tier is 1.05 high but the next starts after 0.72, so
    // no gap shows.
    const float low = 0.45f + 0.72f * static_cast<float>(i), half = 0.95f - 0.2f * static_cast<float>(i),
                lean = sway * static_cast<float>(i + 1);
    const Color green = Lerp({0.16f, 0.5f, 0.42f, 1}, Leaf, 0.3f * static_cast<float>(i));
    b.Triangle({{-half + lean, low}, green}, {{half + lean, low}, Lerp(green, Ink, 0.2f)},
               {{lean * 1.4f, low + 1.05f}, green});
    // The discs stand 0.54 of half apart with a radius of 0.27 of it, so they just touch and hide
    // the straight edge.
    for (float x : {-0.6f, -0.2f, 0.2f, 0.6f})
      b.Disc({x * half * 1.35f + lean, low}, {half * 0.27f, 0.1f}, green, 0, 12);
  }
  b.Face({sway * 2, 1.35f}, 0.5f, o.age);
  b.Disc({sway * 4, 2.9f}, {0.1f, 0.1f}, Sun, 0, 10);
}

static void PalmTree(ObjectBrush& b, const JObjectView& o) {
  const float sway = SwayOf(o) * 2;
  Vector2 before{-0.2f, 0};
  // The square of t bends the trunk: without sway it stands at -0.1 half way up, not at 0. Each
  // piece starts wider than the one below ended, 0.26 after 0.22 for the first two, which makes
  // rings.
  for (int i = 1; i <= 6; ++i) {
    const float t = static_cast<float>(i) / 6;
    const Vector2 at{-0.2f + 0.4f * t * t + sway * t, 2.2f * t};
    b.Line(before, at, 0.3f - 0.02f * static_cast<float>(i), 0.24f - 0.02f * static_cast<float>(i),
           i % 2 ? Wood : Lerp(Wood, Cream, 0.2f));
    before = at;
  }
  // From here on before is the top of the trunk, and the rest hangs on it. The seven leaves fan
  // out from -35 to 211 degrees, turned by the doubled sway by at most 6.
  for (int i = 0; i < 7; ++i)
    b.Leaf(before, -35 + 41.0f * static_cast<float>(i) + 60 * sway, 1.0f, 0.3f,
           i % 2 ? Leaf : Lerp(Leaf, Sun, 0.25f));
  for (float x : {-0.14f, 0.14f}) b.Disc(before + Vector2(x, -0.1f), {0.14f, 0.14f}, DarkWood, 0, 14);
  b.Eye(before + Vector2(-0.14f, -0.08f), 0.07f);
  b.Eye(before + Vector2(0.14f, -0.08f), 0.07f);
}

static void BeanStalk(ObjectBrush& b, const JObjectView& o) {
  // All parts are placed through this curve, so leaves and eyes stay on the stalk as it moves. The
  // sway grows from none at the ground to 0.9 of it where y is 3.
  auto stalk = [&](float y) { return Vector2(0.17f * std::sin(y * 3.2f) + SwayOf(o) * y * 0.3f, y); };
  for (int i = 0; i < 12; ++i)
    b.Line(stalk(0.25f * static_cast<float>(i)), stalk(0.25f * static_cast<float>(i + 1)), 0.15f, 0.15f,
           i % 2 ? Leaf : Lerp(Leaf, Sun, 0.12f));
  for (int i = 0; i < 6; ++i)
    b.Leaf(stalk(0.3f + 0.48f * static_cast<float>(i)), i % 2 ? 25 : 155, 0.42f, 0.24f,
           Lerp(Leaf, Sun, 0.25f));
  b.Leaf(stalk(1.7f), -60, 0.45f, 0.14f, {0.55f, 0.78f, 0.3f, 1});
  b.Eye(stalk(2.86f), 0.12f);
}

static void Flower(ObjectBrush& b, const JObjectView& o) {
  const float sway = SwayOf(o);
  b.Line({0, 0}, {sway, 0.55f}, 0.07f, 0.06f, Leaf);
  b.Leaf({0, 0.12f}, 28, 0.36f, 0.15f, Leaf);
  b.Leaf({0, 0.08f}, 152, 0.36f, 0.15f, Leaf);
  // Petals 51.4 degrees apart close the circle and go round once in 45 seconds. The middle is
  // painted after them and covers their inner ends.
  for (int i = 0; i < 7; ++i)
    b.Disc(Vector2(sway, 0.66f) + Around(51.4f * static_cast<float>(i) + o.age * 8, 0.2f), {0.12f, 0.12f},
           Pink, 0, 12);
  b.Disc({sway, 0.66f}, {0.17f, 0.17f}, Sun);
  b.Face({sway, 0.68f}, 0.26f, o.age);
}

// Only the cap and its darker rim follow width. The spots are fixed and reach out to 0.39, so a
// cap much narrower than 0.42 would leave them in the air.
static void PaintMushroom(ObjectBrush& b, const JObjectView& o, const Color& cap, float width) {
  b.Box({-0.19f, 0}, {0.19f, 0.5f}, Cream, 0.12f);
  b.Face({0, 0.3f}, 0.34f, o.age);
  b.Disc({0, 0.52f}, {width, 0.13f}, Lerp(cap, Ink, 0.25f));
  b.Disc({0, 0.62f}, {width, 0.28f}, cap);
  b.Disc({-0.24f, 0.67f}, {0.1f, 0.08f}, White, 0, 12);
  b.Disc({0.06f, 0.77f}, {0.11f, 0.08f}, White, 0, 12);
  b.Disc({0.31f, 0.62f}, {0.08f, 0.07f}, White, 0, 12);
}
static void Mushroom(ObjectBrush& b, const JObjectView& o) { PaintMushroom(b, o, Red, 0.5f); }
static void OtherMushroom(ObjectBrush& b, const JObjectView& o) { PaintMushroom(b, o, Violet, 0.42f); }

static void Cactus(ObjectBrush& b, const JObjectView& o) {
  // The arms come first, because their inner ends at 0.2 lie inside the body, which reaches 0.25
  // to each side and covers them.
  b.Line({-0.2f, 0.7f}, {-0.4f, 0.8f}, 0.17f, 0.17f, Leaf);
  b.Line({-0.4f, 0.8f}, {-0.4f, 1.15f}, 0.17f, 0.15f, Leaf);
  b.Line({0.2f, 0.9f}, {0.4f, 1.0f}, 0.17f, 0.17f, Leaf);
  b.Line({0.4f, 1.0f}, {0.4f, 1.4f}, 0.17f, 0.15f, Leaf);
  b.Box({-0.25f, 0}, {0.25f, 1.8f}, Lerp(Leaf, Sky, 0.2f), 0.24f);
  b.Face({0, 1.35f}, 0.42f, o.age);
  for (int i = 0; i < 5; ++i) b.Leaf({0, 1.78f}, 30 + 30.0f * static_cast<float>(i), 0.2f, 0.1f, Pink);
}

// Now and then somebody looks out of it.
static void HighGrass(ObjectBrush& b, const JObjectView& o) {
  // The negative half of the sine is cut off, so the eyes stay down for about 3.9 seconds and then
  // need as long to come up and go down. They are painted before the blades, which hide them.
  const float peek =
      std::max(0.0f, std::sin(o.age * 0.8f + static_cast<float>(o.RootObject().GridPosition.x)));
  b.Eye({-0.13f, 0.12f + 0.5f * peek}, 0.1f);
  b.Eye({0.13f, 0.12f + 0.5f * peek}, 0.1f);
  for (int i = 0; i < 8; ++i) {
    const float x = -0.42f + 0.12f * static_cast<float>(i), wave = 7 * std::sin(o.age * 2 + x * 5);
    // The blades lean outwards. i * 5 % 8 gives 0, 5, 2, 7, 4, 1, 6, 3, so the lengths look mixed
    // but stay the same from frame to frame.
    b.Leaf({x, 0}, 90 - x * 40 + wave, 0.62f + 0.3f * static_cast<float>(i * 5 % 8) / 8, 0.15f,
           i % 2 ? Leaf : Lerp(Leaf, Sun, 0.3f));
  }
}

static void Shrubbery(ObjectBrush& b, const JObjectView& o) {
  for (const Vector2 at : {Vector2(-0.27f, 0.26f), Vector2(0.27f, 0.28f)}) b.Disc(at, {0.27f, 0.28f}, Leaf);
  // Only this disc and its face sway. SwayOf gives the same value twice in a frame, so they stay
  // together.
  b.Disc({SwayOf(o), 0.5f}, {0.36f, 0.4f}, Lerp(Leaf, Sun, 0.15f));
  b.Face({SwayOf(o), 0.5f}, 0.42f, o.age);
  for (const Vector2 at :
       {Vector2(-0.34f, 0.3f), Vector2(0.36f, 0.34f), Vector2(0.16f, 0.76f), Vector2(-0.2f, 0.12f)})
    b.Disc(at, {0.06f, 0.06f}, Pink, 0, 10);
}

static void Stub(ObjectBrush& b, const JObjectView& o) {
  // A sway of 0.05 becomes 10 degrees of turn. The leaves start just below the top, and the box
  // painted after them hides their roots.
  b.Leaf({0.3f, 0.84f}, 60 + 200 * SwayOf(o), 0.3f, 0.14f, Leaf);
  b.Leaf({0.3f, 0.84f}, 130 + 200 * SwayOf(o), 0.24f, 0.12f, Leaf);
  for (float x : {-0.42f, 0.42f}) b.Disc({x * 0.9f, 0.08f}, {0.14f, 0.1f}, DarkWood, 0, 12);
  b.Box({-0.42f, 0}, {0.42f, 0.86f}, DarkWood, 0.06f);
  b.Disc({0, 0.86f}, {0.42f, 0.12f}, Wood);
  b.Disc({0, 0.86f}, {0.26f, 0.07f}, Lerp(Wood, Cream, 0.4f));
  b.Disc({0, 0.86f}, {0.1f, 0.03f}, Wood, 0, 12);
  b.Face({0, 0.5f}, 0.46f, o.age);
}

static void TreeBranch(ObjectBrush& b, const JObjectView& o) {
  const float sway = SwayOf(o);
  b.Line({-0.5f, 0.3f}, {0.36f, 0.52f + sway}, 0.2f, 0.09f, DarkWood);
  b.Line({-0.1f, 0.4f}, {0.1f, 0.78f + sway}, 0.1f, 0.06f, DarkWood);
  // The first two places are the tips of the lines above and get the same sway, so a change to a
  // tip has to be made here too.
  for (const Vector2 at : {Vector2(0.1f, 0.78f), Vector2(0.36f, 0.52f), Vector2(0.14f, 0.46f)}) {
    b.Leaf(at + Vector2(0, sway), 70 + 300 * sway, 0.26f, 0.15f, Leaf);
    b.Leaf(at + Vector2(0, sway), -10, 0.26f, 0.15f, Lerp(Leaf, Sun, 0.25f));
  }
  b.Eye({-0.26f, 0.4f}, 0.09f);
}

// --- Fruits

static void Apple(ObjectBrush& b, const JObjectView&) {
  b.Line({0, 0.7f}, {0.06f, 0.9f}, 0.06f, 0.05f, DarkWood);
  b.Leaf({0.03f, 0.8f}, 20, 0.3f, 0.16f, Leaf);
  // The two discs cross at about 0.73 and leave a dent there. The stalk starts at 0.7 and is
  // painted first, so its foot is hidden.
  b.Disc({-0.14f, 0.42f}, {0.27f, 0.36f}, Red);
  b.Disc({0.14f, 0.42f}, {0.27f, 0.36f}, Red);
  b.Disc({-0.2f, 0.56f}, {0.06f, 0.09f}, {1, 1, 1, 0.7f}, 0, 10);
}

static void Eggplant(ObjectBrush& b, const JObjectView& o) {
  const Color skin{0.42f, 0.22f, 0.55f, 1};
  b.Disc({-0.04f, 0.34f}, {0.32f, 0.33f}, skin);
  b.Disc({0.08f, 0.58f}, {0.21f, 0.26f}, skin, -20);
  b.Disc({-0.16f, 0.44f}, {0.05f, 0.12f}, {1, 1, 1, 0.5f}, -15, 10);
  for (float way : {-70.0f, -10.0f, 50.0f, 110.0f, 170.0f})
    b.Leaf({0.16f, 0.8f}, way - 110, 0.2f, 0.11f, Leaf);
  b.Line({0.16f, 0.8f}, {0.26f, 0.96f}, 0.07f, 0.06f, Leaf);
  b.Face({-0.02f, 0.36f}, 0.34f, o.age);
}

static void PaintBerries(ObjectBrush& b, const JObjectView& o, const Color& color) {
  // The order counts: the berry at {0, 0.52} comes last, so it lies over the other two and carries
  // the face.
  for (const Vector2 at : {Vector2(-0.2f, 0.28f), Vector2(0.2f, 0.3f), Vector2(0, 0.52f)}) {
    b.Line(at, {0, 0.84f}, 0.04f, 0.04f, Leaf);
    b.Disc(at, {0.21f, 0.21f}, color);
    b.Disc(at + Vector2(-0.07f, 0.08f), {0.05f, 0.04f}, {1, 1, 1, 0.7f}, 30, 8);
  }
  b.Leaf({0, 0.82f}, 20, 0.34f, 0.18f, Leaf);
  b.Leaf({0, 0.82f}, 160, 0.34f, 0.18f, Leaf);
  b.Face({0, 0.52f}, 0.26f, o.age);
}
static void RedBerries(ObjectBrush& b, const JObjectView& o) { PaintBerries(b, o, Red); }
static void BlueBerries(ObjectBrush& b, const JObjectView& o) {
  PaintBerries(b, o, {0.32f, 0.42f, 0.88f, 1});
}

// It beats.
static void HeartFruit(ObjectBrush& b, const JObjectView& o) {
  // The sixth power leaves a short beat about every 1.05 seconds and near stillness between: a
  // sine of 0.5 adds only 0.00125, a sine of 1 the full 0.08.
  const float size = 1 + 0.08f * std::pow(std::abs(std::sin(o.age * 3)), 6.0f);
  for (float x : {-0.17f, 0.17f}) b.Disc({x * size, 0.56f}, Vector2(0.23f, 0.23f) * size, Pink);
  b.Triangle({-0.385f * size, 0.5f}, {0.385f * size, 0.5f}, {0, 0.06f}, Pink);
  b.Leaf({0, 0.74f}, 60, 0.26f, 0.13f, Leaf);
  b.Face({0, 0.5f}, 0.36f, o.age);
}

static void Diamond(ObjectBrush& b, const JObjectView& o) {
  const Color light = Lerp(Sky, White, 0.55f), dark = Lerp(Sky, Violet, 0.4f);
  static constexpr Vector2 kTop[] = {{-0.42f, 0.6f}, {-0.22f, 0.86f}, {0.22f, 0.86f}, {0.42f, 0.6f}};
  b.Triangle(kTop[0], kTop[1], {-0.14f, 0.6f}, Sky);
  b.Triangle(kTop[1], kTop[2], {-0.14f, 0.6f}, light);
  b.Triangle(kTop[2], {0.14f, 0.6f}, {-0.14f, 0.6f}, light);
  b.Triangle(kTop[2], kTop[3], {0.14f, 0.6f}, Sky);
  b.Triangle(kTop[0], {-0.14f, 0.6f}, {0, 0.06f}, light);
  b.Triangle({-0.14f, 0.6f}, {0.14f, 0.6f}, {0, 0.06f}, Sky);
  b.Triangle({0.14f, 0.6f}, kTop[3], {0, 0.06f}, dark);
  // Below zero the sine is cut off, so for half of the time the four leaves have no size.
  // Otherwise they make a cross that turns by 40 degrees a second.
  const float glint = std::max(0.0f, std::sin(o.age * 2.3f));
  for (int i = 0; i < 4; ++i)
    b.Leaf({0.2f, 0.76f}, 90.0f * static_cast<float>(i) + o.age * 40, 0.3f * glint, 0.08f * glint, White);
}

// --- In the air

static void PaintCloud(ObjectBrush& b, const JObjectView& o, const Color& low, const Color& high) {
  // Rain, snow and lightning are painted before this is called, so that they come out from behind
  // the cloud.
  for (const Vector2 at : {Vector2(-0.62f, 0.42f), Vector2(0.6f, 0.4f)}) b.Disc(at, {0.38f, 0.34f}, low);
  b.Disc({-0.12f, 0.56f}, {0.5f, 0.44f}, high);
  b.Box({-0.8f, 0.06f}, {0.8f, 0.4f}, low, 0.17f);
  b.Face({0, 0.5f}, 0.5f, o.age);
}
static void Cloud(ObjectBrush& b, const JObjectView& o) { PaintCloud(b, o, {0.94f, 0.97f, 1, 1}, White); }

static constexpr Color kDull{0.68f, 0.74f, 0.86f, 1}, kDim{0.78f, 0.83f, 0.93f, 1};

// What falls out of a cloud, `way` from 0 to 1.
template <class Flake>
static void Fall(const JObjectView& o, float speed, Flake&& flake) {
  for (int i = 0; i < 9; ++i) {
    // Each one is 0.37 of the way ahead of its left neighbour, so they don't fall as a row. At a
    // speed of 1.2 each starts again after 0.83 seconds.
    const float way = std::fmod(o.age * speed + 0.37f * static_cast<float>(i), 1);
    flake(Vector2(-0.72f + 0.18f * static_cast<float>(i), 0.1f - 1.7f * way), way, i);
  }
}

static void RainCloud(ObjectBrush& b, const JObjectView& o) {
  // A drop fades to 0.75 half way down and to nothing at the end, so its jump back to the cloud
  // isn't seen.
  Fall(o, 1.2f,
       [&](Vector2 at, float way, int) { b.Leaf(at, 90, 0.2f, 0.08f, Sky.WithAlpha(1 - way * way)); });
  PaintCloud(b, o, kDull, kDim);
}

static void SnowCloud(ObjectBrush& b, const JObjectView& o) {
  Fall(o, 0.35f, [&](Vector2 at, float way, int i) {
    b.Disc(at + Vector2(0.1f * std::sin(way * 12 + static_cast<float>(i)), 0), {0.055f, 0.055f},
           White.WithAlpha(1 - way * way), 0, 8);
  });
  PaintCloud(b, o, kDim, White);
}

static void ThunderCloud(ObjectBrush& b, const JObjectView& o) {
  // A flash of 0.25 seconds comes every 2.6 seconds, and one of half a second after use. sinceUse
  // starts at 100, so a new view doesn't count as just used.
  if (std::fmod(o.age, 2.6f) < 0.25f || o.sinceUse < 0.5f)
    for (float x : {-0.35f, 0.35f}) {
      b.Triangle({x - 0.12f, 0.1f}, {x + 0.14f, 0.1f}, {x - 0.06f, -0.55f}, Sun);
      b.Triangle({x - 0.1f, -0.3f}, {x + 0.16f, -0.3f}, {x - 0.02f, -1.15f}, Sun);
    }
  PaintCloud(b, o, {0.44f, 0.44f, 0.62f, 1}, {0.56f, 0.56f, 0.74f, 1});
}

static void Rainbow(ObjectBrush& b, const JObjectView& o) {
  static constexpr Color kBands[] = {Red, Orange, Sun, Leaf, Sky, Violet};
  // The bands lie 0.15 apart but are 0.16 wide, so they overlap and no gap shows. The count must
  // match kBands.
  for (int i = 0; i < 6; ++i)
    b.Arc({0, 0.1f}, 1.78f - 0.15f * static_cast<float>(i), 0.16f, 0, 180, kBands[i].WithAlpha(0.9f));
  // The ends of the bands are about 1.4 from the middle, so these small clouds cover them. Adding
  // x sets the two faces' times 2.8 apart.
  for (float x : {-1.4f, 1.4f}) {
    b.Disc({x - 0.25f, 0.24f}, {0.3f, 0.24f}, {0.94f, 0.97f, 1, 1});
    b.Disc({x + 0.25f, 0.22f}, {0.3f, 0.22f}, {0.94f, 0.97f, 1, 1});
    b.Disc({x, 0.34f}, {0.36f, 0.32f}, White);
    b.Face({x, 0.34f}, 0.34f, o.age + x);
  }
}

static void Balloon(ObjectBrush& b, const JObjectView& o) {
  const float sway = SwayOf(o);
  const Vector2 at{sway * 2.5f, 1.3f + 0.08f * std::sin(o.age * 1.4f)};
  b.Line({0, 0.05f}, {sway, 0.5f}, 0.025f, 0.025f, Ink);
  b.Line({sway, 0.5f}, at - Vector2(0, 0.5f), 0.025f, 0.025f, Ink);
  b.Triangle(at + Vector2(0, -0.42f), at + Vector2(-0.1f, -0.58f), at + Vector2(0.1f, -0.58f), Violet);
  b.Disc(at, {0.42f, 0.5f}, Violet);
  b.Disc(at + Vector2(-0.16f, 0.2f), {0.07f, 0.12f}, {1, 1, 1, 0.6f}, -25, 10);
}

// --- Animals, and what is left of them

static void PaintFish(ObjectBrush& b, const JObjectView& o, float size, const Color& color) {
  // For one second after use the tail beats about four times as fast. Only its outer corners take
  // the wag, so it stays on the body.
  const float wag = 0.16f * std::sin(o.age * (o.sinceUse < 1 ? 25.0f : 6.0f));
  // size stretches the body only along x: the big fish is twice as long but just as high.
  const Vector2 at{0.05f * size, 0.5f + 0.05f * std::sin(o.age * 1.6f)};
  b.Triangle(at + Vector2(-0.26f * size, 0), at + Vector2(-0.5f * size, 0.22f + wag),
             at + Vector2(-0.46f * size, -0.2f + wag), Lerp(color, Ink, 0.15f));
  b.Leaf(at + Vector2(-0.1f * size, 0.18f), 120, 0.3f, 0.2f, Lerp(color, Ink, 0.15f));
  b.Disc(at, {0.36f * size, 0.3f}, color);
  for (float x : {-0.14f, -0.02f})
    b.Arc(at + Vector2(x * size, 0), 0.12f, 0.03f, -60, 60, Lerp(color, White, 0.4f));
  b.Eye(at + Vector2(0.17f * size, 0.08f), 0.1f);
  b.Bowl(at + Vector2(0.25f * size, -0.08f), {0.07f * size, 0.06f}, Ink);
  // The bubble rises by 0.6 in two seconds and is clear by then, so its return to the mouth isn't
  // seen.
  const float rise = std::fmod(o.age * 0.5f, 1);
  b.Disc(at + Vector2(0.4f * size, rise * 0.6f), {0.05f, 0.05f}, {0.85f, 0.95f, 1, 1 - rise}, 0, 10);
}
static void Fish(ObjectBrush& b, const ToggleFlipObject& o) { PaintFish(b, o, 1, Orange); }
static void BigFish(ObjectBrush& b, const ToggleFlipObject& o) { PaintFish(b, o, 2, {0.3f, 0.55f, 0.9f, 1}); }

static void PaintBone(ObjectBrush& b, float degrees) {
  const Vector2 middle{0, 0.45f};
  const Color ivory = Lerp(Cream, Steel, 0.4f);  // the inventory is as bright as cream
  for (float end : {0.0f, 180.0f}) {
    const Vector2 at = middle + Around(degrees + end, 0.32f);
    for (float side : {-90.0f, 90.0f})
      b.Disc(at + Around(degrees + side, 0.09f), {0.12f, 0.12f}, ivory, 0, 14);
  }
  b.Line(middle - Around(degrees, 0.32f), middle + Around(degrees, 0.32f), 0.15f, 0.15f, ivory);
}
static void Bone(ObjectBrush& b, const JObjectView& o) {
  // Shake falls from 1 to 0 in the second after use, so the bone swings up to 40 degrees around
  // its 25 and comes to rest there.
  PaintBone(b, 25 + 40 * o.Shake() * std::sin(o.age * 20));
}
static void CrossedBones(ObjectBrush& b, const JObjectView&) {
  PaintBone(b, 45);
  PaintBone(b, 135);
}

// It chatters.
static void Skull(ObjectBrush& b, const JObjectView& o) {
  // The absolute value lets the jaw go only down, by up to 0.1, and it is shut again a second
  // after use.
  const float jaw = 0.1f * o.Shake() * std::abs(std::sin(o.age * 22));
  b.Box({-0.22f, 0.04f - jaw}, {0.22f, 0.3f - jaw}, Lerp(Cream, Steel, 0.3f), 0.08f);
  b.Disc({0, 0.54f}, {0.42f, 0.38f}, Cream);
  for (float x : {-0.17f, 0.17f}) {
    b.Disc({x, 0.52f}, {0.13f, 0.14f}, Ink);
    b.Disc({x + 0.02f * std::sin(o.age), 0.52f}, {0.05f, 0.05f}, Sun, 0, 10);
  }
  b.Triangle({-0.05f, 0.34f}, {0.05f, 0.34f}, {0, 0.42f}, Ink);
  for (float x : {-0.12f, 0.0f, 0.12f}) b.Box({x - 0.05f, 0.18f}, {x + 0.05f, 0.28f}, White, 0.02f);
}

static void Turd(ObjectBrush& b, const JObjectView& o) {
  const Color brown{0.55f, 0.36f, 0.24f, 1};
  b.Disc({0, 0.16f}, {0.44f, 0.17f}, brown);
  b.Disc({0, 0.36f}, {0.33f, 0.16f}, Lerp(brown, Cream, 0.08f));
  b.Disc({0, 0.54f}, {0.22f, 0.14f}, Lerp(brown, Cream, 0.15f));
  b.Leaf({-0.05f, 0.6f}, 70, 0.26f, 0.18f, Lerp(brown, Cream, 0.2f));
  b.Face({0, 0.4f}, 0.42f, o.age);
  for (int i = 0; i < 2; ++i) {  // flies
    // The two flies are half a turn apart on a circle squashed to 0.42 by 0.16, and go round in
    // about 2.8 seconds.
    const Vector2 at =
        Vector2(0, 0.72f) + Vector2(0.42f, 0.16f) * Around(o.age * 130 + 180.0f * static_cast<float>(i), 1);
    b.Disc(at, {0.035f, 0.03f}, Ink, 0, 8);
    b.Disc(at + Vector2(0, 0.04f), {0.04f, 0.02f + 0.015f * std::sin(o.age * 60)}, {1, 1, 1, 0.8f}, 20, 8);
  }
}

static void Rock(ObjectBrush& b, const JObjectView& o) {
  b.Disc({0, 0.36f}, {0.5f, 0.42f}, Steel);
  b.Box({-0.48f, 0}, {0.48f, 0.4f}, Steel, 0.14f);
  b.Disc({-0.2f, 0.6f}, {0.12f, 0.06f}, Lerp(Steel, White, 0.5f), 25, 10);
  b.Face({0.04f, 0.42f}, 0.44f, o.age);
}

// The table is static, so the span stays valid after the call. A painter is reached from outside
// only through its entry here.
std::span<const ObjectPicture> PicturesOfNature() {
  static constexpr ObjectPicture pictures[] = {{Type::Tree1, AppleTree},
                                               {Type::Tree2, FirTree},
                                               {Type::Tree3, PalmTree},
                                               {Type::BeanStalk, BeanStalk},
                                               {Type::Flower, Flower},
                                               {Type::Mushroom, Mushroom},
                                               {Type::Mushroom_Var, OtherMushroom},
                                               {Type::Cactus, Cactus},
                                               {Type::HighGrass, HighGrass},
                                               {Type::Shrubbery, Shrubbery},
                                               {Type::Stub, Stub},
                                               {Type::TreeBranch, TreeBranch},
                                               {Type::Apple, Apple},
                                               {Type::Eggplant, Eggplant},
                                               {Type::Berries_Red, RedBerries},
                                               {Type::Berries_Blue, BlueBerries},
                                               {Type::HeartFruit, HeartFruit},
                                               {Type::Diamond, Diamond},
                                               {Type::Cloud, Cloud},
                                               {Type::Cloud_Rain, RainCloud},
                                               {Type::Cloud_Snow, SnowCloud},
                                               {Type::Cloud_Thunder, ThunderCloud},
                                               {Type::Rainbow, Rainbow},
                                               {Type::Balloon, Balloon},
                                               {Type::Fish, As<ToggleFlipObject, Fish>},
                                               {Type::Fish_Big, As<ToggleFlipObject, BigFish>},
                                               {Type::Skeleton_Bone, Bone},
                                               {Type::Skeleton_BoneX, CrossedBones},
                                               {Type::Skeleton_Skull, Skull},
                                               {Type::Turd, Turd},
                                               {Type::Rock, Rock}};
  return pictures;
}

}  // namespace Jiggum
