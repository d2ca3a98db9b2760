// Machines, and parts of them.
#include <cmath>

#include "modules/Jiggum/objects/AnimatedObjects.h"
#include "modules/Jiggum/objects/ExplosiveObjects.h"
#include "modules/Jiggum/objects/ObjectBrush.h"
#include "modules/Jiggum/objects/Radios.h"

using namespace engine;

namespace Jiggum {

using namespace Tone;
using Type = JObjectType;
using State = ExplosiveObject::State;

// Both parts of its antenna slide out.
static void Radio(ObjectBrush& b, const RadioObject& o) {
  // The absolute value folds the sine's lower half up, so two beats fall in each unit of age. The
  // factor o.on lets them fade with the switch: at 0 the radio stands still.
  const float beat = o.on * std::abs(std::sin(o.age * 2 * kPi));
  // Both ends lie on one ray from the foot, so the two parts stay joined at any stage. As o.on
  // goes from 0 to 1, the lower end moves from 0.12 to 0.37 and the upper one from 0.2 to 0.7.
  const Vector2 foot{0.2f, 0.62f}, way = Around(72 + o.AntennaRotation(), 1),
                                   lower = foot + way * (0.12f + 0.25f * o.on),
                                   upper = foot + way * (0.2f + 0.5f * o.on);
  // The antenna comes before the body: its foot at 0.62 lies below the box's top at 0.74, and the
  // box then covers the joint.
  b.Line(foot, lower, 0.07f, 0.06f, Steel);
  b.Line(lower, upper, 0.04f, 0.03f, Steel);
  b.Disc(upper, {0.05f, 0.05f}, Red, 0, 8);
  b.Line({-0.28f, 0.7f}, {0.1f, 0.88f}, 0.06f, 0.06f, DarkWood);
  b.Box({-0.48f, 0}, {0.48f, 0.74f + 0.06f * beat}, Pink, 0.14f);
  b.Disc({-0.2f, 0.36f}, Vector2(0.22f, 0.22f) * (1 + 0.15f * beat), Cream);
  b.Disc({-0.2f, 0.36f}, Vector2(0.13f, 0.13f) * (1 + 0.3f * beat), Ink);
  b.Eye({0.24f, 0.46f}, 0.11f, o.IsOn() ? 1 : 0.05f);
  b.Bowl({0.24f, 0.26f}, {0.11f, 0.03f + 0.09f * beat}, Ink);
  if (o.on > 0.5f) b.Notes({-0.3f, 0.9f}, o.age);
}

// The stand is drawn at fixed places, while the rocket goes wherever RocketPosition takes it.
static void Firework(ObjectBrush& b, const FireworkObject& o) {
  b.Line({0.24f, 0.03f}, {0.24f, 0.75f}, 0.06f, 0.06f, DarkWood);
  b.Box({-0.36f, 0}, {0.4f, 0.12f}, Wood, 0.05f);
  const float size = o.RocketSize(), time = o.TimeInState();
  const bool flies = o.GetState() == State::Flight;
  // Each corner of the rocket is this point plus an offset times size, so the rocket moves and
  // shrinks as one towards its foot. A new part needs the same form or it will drift off.
  const Vector2 at = Vector2(0, 0.12f) + o.RocketPosition();
  for (float side : {-1.0f, 1.0f})
    b.Triangle(at + Vector2(side * 0.12f, 0.22f) * size, at + Vector2(side * 0.3f, 0.02f) * size,
               at + Vector2(side * 0.12f, 0.04f) * size, Sun);
  b.Box(at + Vector2(-0.16f, 0.02f) * size, at + Vector2(0.16f, 0.56f) * size, Sky, 0.06f * size);
  b.Triangle(at + Vector2(-0.2f, 0.54f) * size, at + Vector2(0.2f, 0.54f) * size,
             at + Vector2(0, 0.86f) * size, Red);
  b.Eye(at + Vector2(0, 0.36f) * size, 0.11f * size);
  if (o.GetState() == State::Fuse || flies) b.Spark(at - Vector2(0, 0.02f), time);
  // The flame points down and flickers in length between 0.4 and 0.6. It is drawn in flight alone,
  // whereas the spark also shows while the fuse burns.
  if (flies) b.Leaf(at, -90, 0.5f + 0.1f * std::sin(time * 50), 0.24f, {1, 0.6f, 0.2f, 1});
}

static void Bomb(ObjectBrush& b, const BombObject& o) {
  const bool burns = o.GetState() == State::Fuse;
  // Squaring the time makes the sine swing ever faster the longer the fuse burns. Outside the Fuse
  // state left is 1 and angry 0, which gives a whole fuse and a calm bomb.
  const float time = o.TimeInState(), left = burns ? o.Left() : 1,
              angry = burns ? 0.05f * std::sin(time * time * 14) : 0;
  // The tip slides down to the cap as the fuse is used up: from (0.37, 0.98) with all of it left
  // to (0.17, 0.78) with none. The spark sits on this same point.
  const Vector2 end = Vector2(0.17f, 0.78f) + Vector2(0.2f, 0.2f) * left;
  b.Line({0.15f, 0.72f}, end, 0.06f, 0.05f, Wood);
  // The body swells and shrinks by a twentieth and reddens just in the swelling half, so the
  // flashes quicken along with the trembling.
  b.Disc({0, 0.42f}, Vector2(0.43f, 0.42f) * (1 + angry), burns && angry > 0 ? Lerp(Ink, Red, 0.7f) : Ink);
  b.Box({0, 0.72f}, {0.26f, 0.86f}, {0.3f, 0.25f, 0.42f, 1}, 0.05f);
  b.Disc({-0.2f, 0.62f}, {0.09f, 0.06f}, {1, 1, 1, 0.5f}, 35, 10);
  b.Eye({-0.13f, 0.44f}, 0.12f + angry);
  b.Eye({0.17f, 0.44f}, 0.12f + angry);
  b.Bowl({0.02f, 0.28f}, {0.1f, burns ? 0.12f : 0.05f}, Red);
  if (burns) b.Spark(end, time);
}

static void Propeller(ObjectBrush& b, const PropellerObject& o) {
  static constexpr Color kBlades[] = {Red, Sun, Sky};
  b.Line({0, 0}, {0, 0.55f}, 0.16f, 0.1f, Steel);
  // Three blades, 120 degrees apart, start from one point; the white hub drawn after them hides
  // where they meet.
  for (int i = 0; i < 3; ++i)
    b.Leaf({0, 0.58f}, 120.0f * static_cast<float>(i) + o.angle, 0.46f, 0.2f, kBlades[i]);
  b.Disc({0, 0.58f}, {0.1f, 0.1f}, White);
  b.Eye({0, 0.58f}, 0.08f);
}

// Seen from its side, as on an aeroplane's nose.
static void NosePropeller(ObjectBrush& b, const PropellerObject& o) {
  // The circle of the blades is seen edge on, so just the cosine of their length shows: 0.46 at 0
  // degrees, 0.23 at 60 and nothing at 90. Its sign doesn't matter, because both sides are drawn.
  const float height = 0.46f * std::cos(o.angle * kDegToRad);
  // A pale disc stands for the blur of fast blades. It sets in above 0.3, at an opacity of about
  // 0.12, and grows denser with o.on.
  if (o.on > 0.3f) b.Disc({0.22f, 0.5f}, {0.06f, 0.48f}, {1, 1, 1, 0.4f * o.on});
  for (float side : {-1.0f, 1.0f}) b.Line({0.22f, 0.5f}, {0.22f, 0.5f + side * height}, 0.1f, 0.15f, Red);
  b.Box({-0.46f, 0.24f}, {0.2f, 0.76f}, Sky, 0.16f);
  b.Disc({0.24f, 0.5f}, {0.14f, 0.12f}, Sun);
  b.Face({-0.14f, 0.54f}, 0.38f, o.age);
}

static void Tv(ObjectBrush& b, const TVObject& o) {
  // The glow comes first so that it lies behind the set and shows around it.
  if (o.IsOn()) b.Glow({-0.1f, 0.4f}, {1.15f, 0.95f}, Sky.WithAlpha(0.6f * o.light));
  for (float side : {-1.0f, 1.0f}) b.Line({0, 0.76f}, {side * 0.22f, 1.0f}, 0.04f, 0.03f, Steel);
  b.Box({-0.48f, 0}, {0.48f, 0.8f}, Wood, 0.14f);
  // The hue is a fraction of a full turn, hence the division by 360: an angle of 90 gives 0.25.
  b.Box({-0.39f, 0.12f}, {0.2f, 0.69f},
        o.IsOn() ? Color::Hsv(o.angle / 360, 0.45f, 1) : Color(0.25f, 0.22f, 0.35f, 1), 0.12f);
  if (o.on > 0.5f) b.Face({-0.1f + 0.06f * std::sin(o.age * 5), 0.46f}, 0.4f, o.age);
  b.Disc({0.33f, 0.56f}, {0.07f, 0.07f}, o.IsOn() ? Sun : DarkWood, 0, 10);
  b.Disc({0.33f, 0.36f}, {0.05f, 0.05f}, DarkWood, 0, 10);
}

static void DiscoBall(ObjectBrush& b, const JObjectView& o) {
  // Six beams, 60 degrees apart, grow out of the ball with o.on and turn with age. They are drawn
  // before the ball, which covers their inner ends.
  if (o.on > 0.05f)
    for (int i = 0; i < 6; ++i)
      b.Leaf({0, 0.5f}, 60.0f * static_cast<float>(i) + o.age * 50, 2.4f * o.on, 0.5f,
             Color::Hsv(static_cast<float>(i) / 6, 0.5f, 1).WithAlpha(0.28f));
  b.Line({0, 0.9f}, {0, 1}, 0.05f, 0.05f, Ink);
  b.Disc({0, 0.48f}, {0.42f, 0.42f}, Steel);
  // The test against 7 drops the four corners of the 5 by 5 grid and leaves 21 tiles. The
  // farthest, at (2, 1), reaches 0.35 + 0.06 from the middle and stays within the radius of 0.42;
  // a corner at (2, 2) would stick out.
  for (int x = -2; x <= 2; ++x)
    for (int y = -2; y <= 2; ++y)
      if (x * x + y * y < 7)
        b.Disc({0.155f * static_cast<float>(x), 0.48f + 0.155f * static_cast<float>(y)}, {0.06f, 0.06f},
               Lerp(White, Sky,
                    0.5f + 0.5f * std::sin(o.age * 3 * (0.3f + o.on) + static_cast<float>(x * 3 + y * 5))),
               45, 4);
}

static void Trumpet(ObjectBrush& b, const JObjectView& o) {
  // Shake opens the bell: at 1 its half width swings between 0.3 and 0.39, at 0 it keeps its plain
  // size. The triangle and the rim share this factor, or they would come apart.
  const float blow = 1 + 0.3f * o.Shake() * std::abs(std::sin(o.age * 20));
  b.Line({-0.46f, 0.5f}, {0.2f, 0.5f}, 0.09f, 0.1f, Sun);
  b.Ring({-0.06f, 0.36f}, 0.17f, 0.07f, Lerp(Sun, DarkWood, 0.3f));
  b.Triangle({0.1f, 0.5f}, {0.42f, 0.5f + 0.3f * blow}, {0.42f, 0.5f - 0.3f * blow}, Sun);
  b.Disc({0.42f, 0.5f}, {0.08f, 0.31f * blow}, Lerp(Sun, DarkWood, 0.3f));
  for (float x : {-0.2f, -0.08f, 0.04f}) {
    b.Line({x, 0.5f}, {x, 0.7f}, 0.05f, 0.05f, Steel);
    b.Disc({x, 0.72f}, {0.05f, 0.03f}, White, 0, 8);
  }
  b.Eye({-0.24f, 0.56f}, 0.08f);
  if (o.sinceUse < 1.4f) b.Notes({0.36f, 0.8f}, o.age);
}

static void SteeringWheel(ObjectBrush& b, const SteeringWheelObject& o) {
  // The spokes end at 0.38, under the ring that is drawn next. The hub and its eye ignore the
  // rotation, so the eye stays upright while the wheel turns.
  for (int i = 0; i < 3; ++i)
    b.Line({0, 0.5f},
           Vector2(0, 0.5f) + Around(-90 + 120.0f * static_cast<float>(i) + o.TargetRotation(), 0.38f), 0.13f,
           0.09f, Steel);
  b.Ring({0, 0.5f}, 0.4f, 0.13f, Ink);
  b.Disc({0, 0.5f}, {0.16f, 0.16f}, Red);
  b.Eye({0, 0.5f}, 0.1f);
}

static void ShipsWheel(ObjectBrush& b, const SteeringWheelObject& o) {
  // These spokes reach 0.45, well past the ring at 0.29, and so serve as the handles.
  for (int i = 0; i < 8; ++i)
    b.Line({0, 0.5f}, Vector2(0, 0.5f) + Around(45.0f * static_cast<float>(i) + o.TargetRotation(), 0.45f),
           0.07f, 0.1f, Wood);
  b.Ring({0, 0.5f}, 0.29f, 0.1f, DarkWood);
  b.Disc({0, 0.5f}, {0.13f, 0.13f}, Sun);
  b.Eye({0, 0.5f}, 0.08f);
}

static void Wheel(ObjectBrush& b, const SpinningObject& o) {
  b.Disc({0, 0.48f}, {0.48f, 0.48f}, Ink);
  b.Disc({0, 0.48f}, {0.32f, 0.32f}, Steel);
  // The angle is subtracted here, while Propeller adds it to its blades.
  for (int i = 0; i < 5; ++i)
    b.Disc(Vector2(0, 0.48f) + Around(72.0f * static_cast<float>(i) - o.angle, 0.22f), {0.07f, 0.07f}, Ink, 0,
           10);
  b.Disc({0, 0.48f}, {0.11f, 0.11f}, Sun);
  b.Eye({0, 0.48f}, 0.08f);
}

// The posts fill the full height from 0 to 1, so girders stacked on each other join without a gap.
// They are drawn after the braces and cover their ends: a brace reaches 0.34 and a post begins at
// 0.3. Two shades keep the crossing braces apart.
static void Girder(ObjectBrush& b, const JObjectView&) {
  b.Line({-0.34f, 0.08f}, {0.34f, 0.92f}, 0.1f, 0.1f, Lerp(Sun, DarkWood, 0.35f));
  b.Line({0.34f, 0.08f}, {-0.34f, 0.92f}, 0.1f, 0.1f, Lerp(Sun, DarkWood, 0.25f));
  for (float x : {-0.4f, 0.4f}) {
    b.Box({x - 0.1f, 0}, {x + 0.1f, 1}, Sun, 0.02f);
    for (float y : {0.16f, 0.5f, 0.84f}) b.Disc({x, y}, {0.035f, 0.035f}, DarkWood, 0, 8);
  }
}

static void GirderConnector(ObjectBrush& b, const JObjectView& o) {
  // The plate is as wide as a girder from outer edge to outer edge, 0.5 to each side, so the two
  // line up.
  b.Box({-0.5f, 0}, {0.5f, 1}, Sun, 0.1f);
  b.Box({-0.38f, 0.12f}, {0.38f, 0.88f}, Lerp(Sun, DarkWood, 0.22f), 0.08f);
  for (float x : {-0.42f, 0.42f})
    for (float y : {0.08f, 0.92f}) b.Disc({x, y}, {0.045f, 0.045f}, DarkWood, 0, 8);
  b.Face({0, 0.55f}, 0.48f, o.age);
}

static void PlatformHome(ObjectBrush& b, const JObjectView& o) {
  b.Disc({0, 0.5f}, {0.3f, 0.3f}, Violet);
  b.Disc({0, 0.5f}, {0.2f, 0.2f}, Cream);
  // The knobs straddle the rim at 0.3 and go round at 40 degrees for each unit of age, a full turn
  // in 9.
  for (int i = 0; i < 8; ++i)
    b.Disc(Vector2(0, 0.5f) + Around(45.0f * static_cast<float>(i) + o.age * 40, 0.32f), {0.07f, 0.07f},
           Violet, 0, 8);
  b.Eye({0, 0.5f}, 0.14f);
}

std::span<const ObjectPicture> PicturesOfTech() {
  // As fits a picture that takes a special view class to the signature shared by the table; those
  // that take a JObjectView go in as they are. The table must be static, since the span that is
  // returned owns nothing and would otherwise point at a dead array.
  static constexpr ObjectPicture pictures[] = {
      {Type::Bomb, As<BombObject, Bomb>},
      {Type::Fireworks, As<FireworkObject, Firework>},
      {Type::MovingObject, PlatformHome},
      {Type::Radio, As<RadioObject, Radio>},
      {Type::Propeller, As<PropellerObject, Propeller>},
      {Type::Propeller_CameraFacing, As<PropellerObject, NosePropeller>},
      {Type::TV, As<TVObject, Tv>},
      {Type::DiscoBall, DiscoBall},
      {Type::Trumpet, Trumpet},
      {Type::SteeringWheel, As<SteeringWheelObject, SteeringWheel>},
      {Type::SteeringWheel_Boat, As<SteeringWheelObject, ShipsWheel>},
      {Type::Wheel, As<SpinningObject, Wheel>},
      {Type::VerticalGirder, Girder},
      {Type::GirderConnector, GirderConnector}};
  return pictures;
}

}  // namespace Jiggum
