/*
 * Runs a blob that can be held, thrown, fed and turned into another kind. A small firm shape in
 * the solver moves it; the soft skin, the gliding colour and the face are laid over that and only
 * follow. Touches, impacts, meals and hoses mostly set timers, which Tick runs down; State ranks
 * them into one mood, and WantedFace turns the mood into the numbers that the painting uses. What
 * others report for a frame has to arrive before Tick, which forgets it at its end.
 */
#include "modules/Creakhall/kitchen/KitchenNodeMonster.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Log.h"
#include "engine/core/Random.h"

using namespace engine;
using namespace Toolkit;

namespace Creakhall {

// All in seconds: the gap between two taps, the toy's way to the mouth, the end of the chewing,
// and how long a meal lasts.
static constexpr float kDoubleTap = 0.3f, kBite = 0.25f, kChewed = 1.1f, kFull = 9;
static constexpr float kFirm = 0.72f;  // the share of it that the solver knows

// --- Kinds

static float Brick(float angle) {
  const float x = std::abs(std::cos(angle)), y = std::abs(std::sin(angle));
  // A square with round corners: 0.98 toward the sides and about 1.21 toward the corners.
  return 0.98f / std::pow(std::pow(x, 5.0f) + std::pow(y, 5.0f), 0.2f);
}
static float Balloon(float angle) {
  const float down = std::max(0.0f, -std::sin(angle));
  // The high power leaves only a small knot at the bottom: 1.3 straight down, but 1.04 at 30
  // degrees beside it.
  return 1 + 0.3f * std::pow(down, 14.0f);
}

namespace {
struct Kind {
  // The note is in semitones, upright is the strength of the spring that rights it in Move, and an
  // outline of null is round.
  float radius, density, gravity, bounce, note, upright;
  float (*outline)(float);
};
}  // namespace
static const Kind& KindOf(NodeShapeEnum shape) {
  static constexpr Kind sphere{0.86f, 1, 1, 0.45f, 0, 60, nullptr},
      heavy{0.9f, 4, 1.3f, 0.02f, -5, 160, &Brick}, light{0.74f, 0.7f, 0, 0.6f, 8, 40, &Balloon};
  // Any shape that is neither heavy nor light gets the values of the sphere.
  return shape == NodeShapeEnum::Heavy ? heavy : shape == NodeShapeEnum::Light ? light : sphere;
}

KitchenNodeMonster::KitchenNodeMonster(KitchenFloor& floor, const Looks& looks, Vector2 at, int note)
    : KitchenThing(floor), looks_(looks), color_(looks.color), note_(note) {
  BodyDef def(BodyType::DYNAMIC_BODY);
  def.position = at;
  def.linearDamping = 0.25f;
  def.angularDamping = 1.5f;
  body_ = B2D::CreateBody(floor.World(), def);
  lookAt_ = at;
  // Random starts keep several blobs from hopping and breathing in step.
  idle_ = Random::Range(1.0f, 5.0f);
  time_ = Random::Range(0.0f, 9.0f);
  ChangeShape(looks.nodeShape, looks.color);
  // Set at once, as a new blob shouldn't grow into its size; later changes glide in Tick.
  radius_ = KindOf(looks.nodeShape).radius;
}

// The solver's shape and the gravity change at once, while the visible colour and radius ease
// toward the new kind in Tick.
void KitchenNodeMonster::ChangeShape(NodeShapeEnum shape, const Color& color) {
  looks_.nodeShape = shape;
  looks_.color = color;
  const Kind& kind = KindOf(shape);
  ShapeDef def(kind.density);
  def.restitution = kind.bounce;
  def.friction = 0.5f;
  B2D::DestroyShape(fixture_);
  // Smaller than what is seen, 0.62 for a sphere of 0.86, so the skin has a soft rim to give way
  // with.
  const float size = kind.radius * kFirm;
  fixture_ = kind.outline == &Brick ? B2D::AddBoxShape(body_, size, size, {}, 0, def)
                                    : B2D::AddCircleShape(body_, size, def);
  B2D::SetGravityScale(body_, kind.gravity);
  skin_.ApplyForce({0, 12});
}

// --- What is done to it

void KitchenNodeMonster::OnPress(int finger, Vector2 at) {
  KitchenThing::OnPress(finger, at);
  // Not 0: a little has to be left, so that Move still sees it run out, gives the gravity back and
  // plays the pop. A blob that doesn't hang stays at 0.
  onWall_ = std::min(onWall_, 0.001f);
  skin_.ApplyForce({0, 7});
  Say(holds_.size() > 1 ? KitchenSound::Giggle : KitchenSound::Squeal);
}

void KitchenNodeMonster::OnLift(int finger, bool tapped) {
  KitchenThing::OnLift(finger, tapped);
  // Another finger still has it, so it isn't let go yet.
  if (IsHeld()) return;
  // Has to be read before sinceLift_ starts again: a tap that ends within 0.3 seconds of the last
  // lift is a double one.
  wantsFreedom_ = tapped && sinceLift_ < kDoubleTap;
  sinceLift_ = 0;
  // After a throw it can stick to a wall for 1.3 seconds; a tap takes that away.
  sticky_ = tapped ? 0 : 1.3f;
  if (tapped) AddVelocity({Random::Range(-2.0f, 2.0f), 7});
  if (Velocity().Length() > 11) Say(KitchenSound::Squeal, 5);
}

void KitchenNodeMonster::OnImpact(Vector2 change) {
  const float strength = change.Length();
  skin_.ApplyForce(change);
  // Soft knocks only make the skin wobble.
  if (strength < 7) return;
  hit_ = 0.5f;
  // The change points away from what was hit, so going back along it finds the side that touched.
  // A strength of 10 throws 6 drops at speed 3.
  floor_.Splash(At() - change.Normalized() * Radius(), Lerp(looks_.color, kWhite, 0.25f),
                static_cast<int>(strength * 0.6f), strength * 0.3f);
  if (looks_.nodeShape == NodeShapeEnum::Heavy) floor_.Shake(std::min(1.0f, strength / 16));
  floor_.Play(KitchenSound::Slap, KindOf(looks_.nodeShape).note + static_cast<float>(note_));
  if (strength > 10) Say(KitchenSound::Oof);
  StickToWall(change);
}

// Balls that are thrown at a wall or the ceiling hang there for a while.
void KitchenNodeMonster::StickToWall(Vector2 change) {
  // A push that is mostly upward comes from below: (1, 8) is a floor, (8, 1) a wall and (0, -8)
  // the ceiling.
  const bool isFloor = change.y > std::abs(change.x);
  const Rect& room = floor_.Room();
  const bool isWall =
      At().x < room.x + Radius() || At().x > room.XMax() - Radius() || At().y > room.YMax() - Radius();
  if (looks_.nodeShape != NodeShapeEnum::Sphere || isFloor || !isWall || sticky_ <= 0 || onWall_ > 0) return;
  onWall_ = Random::Range(1.2f, 2.4f);
  // Without gravity it hangs; Move counts the time down and restores the weight.
  B2D::SetGravityScale(body_, 0);
  floor_.Play(KitchenSound::Stick, static_cast<float>(note_));
}

void KitchenNodeMonster::Say(KitchenSound sound, float note) {
  // One voice at a time, at least 0.35 seconds apart. Callers that must be heard set quiet_ to 0
  // first.
  if (quiet_ > 0) return;
  quiet_ = 0.35f;
  floor_.Play(sound, note + static_cast<float>(note_) + KindOf(looks_.nodeShape).note);
}

void KitchenNodeMonster::Hop() {
  AddVelocity({Random::Range(-2.5f, 2.5f), Random::Range(5.0f, 8.0f)});
  skin_.ApplyForce({0, 8});
}

void KitchenNodeMonster::Sing(float note) {
  singing_ = 0.42f;
  skin_.ApplyForce({0, 9});
  // Goes past Say, so the melody keeps its exact note and isn't swallowed by the pause between
  // voices.
  floor_.Play(KitchenSound::Sing, note);
}

// --- Meals

// Fed by hand, it always has room for some more.
bool KitchenNodeMonster::CanEat(const KitchenToy& toy) const {
  if (meal_ || !IsThere() || !toy.IsThere() || toy.IsFlying() || IsFlying()) return false;
  // From the hand it eats again a second after its last meal, when full_ has gone from 9 below 8.
  // A toy that lies about has to wait until full_ is 0, and must have been idle for more than 0.6
  // seconds.
  return toy.IsHeld() ? full_ < kFull - 1 : full_ <= 0 && toy.IdleTime() > 0.6f;
}

void KitchenNodeMonster::Eat(KitchenToy& toy) {
  // The toy is only pointed to, so it has to live until Digest lets it go.
  meal_ = &toy;
  mealFrom_ = toy.At();
  mealTime_ = 0;
  full_ = kFull;
  toy.BeSwallowed();
}

void KitchenNodeMonster::Digest(float seconds) {
  full_ = std::max(0.0f, full_ - seconds);
  if (!meal_) return;
  const float before = mealTime_;
  mealTime_ += seconds;
  // True only in the frame that crosses the bite, so the gulp comes once for each meal.
  if (before < kBite && mealTime_ >= kBite) {
    Say(KitchenSound::Gulp);
    skin_.ApplyForce({0, 14});
  }
  // One chew for each 0.16 seconds: the remainder is smaller than the frame only just after a
  // multiple. With frames of 0.017, a time of 0.165 leaves 0.005 and chews, while 0.182 leaves
  // 0.022 and doesn't.
  if (std::fmod(mealTime_, 0.16f) < seconds) skin_.ApplyForce({6, 0});
  if (mealTime_ < kChewed) return;
  // Emptied before the change, so from here on the blob no longer counts as eating.
  KitchenToy& eaten = *std::exchange(meal_, nullptr);
  eaten.ComeFree();
  BecomeLike(eaten.Shape(), eaten.MakesOfBlob(), eaten.GetColor());
}

void KitchenNodeMonster::BecomeLike(ToyShapeEnum eaten, NodeShapeEnum shape, const Color& color) {
  static constexpr Color kSoot{0.36f, 0.33f, 0.42f, 1};
  const bool burst = eaten == ToyShapeEnum::Cracker;
  // A cracker leaves it sooty, whatever colour the toy had; the splash below still has the toy's
  // colour.
  ChangeShape(shape, burst ? kSoot : color);
  Log::Info("[Kitchen] A blob has eaten, and changes");
  // Away from the room it changes silently, without splash, burp or blast.
  if (!IsThere()) return;
  floor_.Splash(Mouth(), color, 10, 4);
  BeHappy(1);
  quiet_ = 0;
  Say(KitchenSound::Burp);
  if (burst) {
    // Blast passes over its source, so the blob gets its own jump and spin here.
    floor_.Blast(At(), *this);
    AddVelocity({0, 14});
    B2D::SetAngularVelocity(body_, 18);
  }
  if (eaten == ToyShapeEnum::SodaBottle) Fly(3);
}

// --- Hoses

void KitchenNodeMonster::OnSuction() {
  scared_ = 1.6f;
  onWall_ = 0;
  // Done here because Move, which otherwise ends the hanging, doesn't run while the blob isn't
  // there.
  B2D::SetGravityScale(body_, KindOf(looks_.nodeShape).gravity);
  quiet_ = 0;
  Say(KitchenSound::Squeal, 7);
}

void KitchenNodeMonster::OnSpit() {
  BeHappy(1.5f);
  quiet_ = 0;
  Say(KitchenSound::Giggle);
}

// --- Other kinds

void KitchenNodeMonster::ChangeShapeTo(NodeShapeEnum shape, float timer) {
  // A change that is under way can't be replaced or put off; a timer below 0 means that none is.
  if (_changeShapeTimer >= 0 || shape == Shape()) return;
  nextShape_ = shape;
  _changeShapeTimer = timer;
}

void KitchenNodeMonster::RunShapeTimer(float seconds) {
  // The value of the shape is the index, so a new shape needs its colour here, in the same order.
  static constexpr Color kColors[] = {
      {}, {0.25f, 0.72f, 0.7f, 1}, {0.5f, 0.4f, 0.9f, 1}, {1, 0.62f, 0.25f, 1}};
  static constexpr int kNotes = 9;
  if (_changeShapeTimer < 0) return;
  // Shivers every 0.12 seconds until the change, by the same remainder test as the chewing.
  if (std::fmod(_changeShapeTimer, 0.12f) < seconds) skin_.ApplyForce({7, 0});
  if ((_changeShapeTimer -= seconds) >= 0) return;
  ChangeShape(nextShape_, kColors[static_cast<size_t>(nextShape_)]);
  // Each change pops a semitone higher, and after nine it starts again from the lowest.
  floor_.Play(KitchenSound::Pop, static_cast<float>(changes_++ % kNotes));
}

// --- Every frame

void KitchenNodeMonster::Tick(float seconds) {
  KitchenThing::Tick(seconds);
  Digest(seconds);
  RunShapeTimer(seconds);
  time_ += seconds;
  sinceLift_ += seconds;
  color_ = Lerp(color_, looks_.color, Ease(5, seconds));
  // These all stop at 0, so elsewhere "above 0" means that the state still lasts.
  for (float* left : {&hit_, &happy_, &dizzy_, &sticky_, &quiet_, &lookFor_, &scared_, &singing_})
    *left = std::max(0.0f, *left - seconds);
  radius_ += (KindOf(looks_.nodeShape).radius - radius_) * Ease(7, seconds);
  if (IsThere()) Move(seconds);
  MoveSkin(seconds);
  MoveFace(seconds);
  // These hold for one frame only. Whoever pulls, presses or tempts the blob has to say so again
  // before each Tick.
  pulled_ = 0;
  isReaching_ = isHungry_ = false;
  sides_.clear();
}

void KitchenNodeMonster::Move(float seconds) {
  const Kind& kind = KindOf(looks_.nodeShape);
  // Brought to between -pi and pi, so it rights itself the short way: 350 degrees count as -10.
  const float turned = std::remainder(B2D::GetAngle(body_), 2 * kPi),
              turning = B2D::GetAngularVelocity(body_);
  // Only a spin that lasts makes it dizzy: over 9 for more than a quarter of a second without a
  // break.
  spinning_ = std::abs(turning) > 9 ? spinning_ + seconds : 0;
  if (spinning_ > 0.25f) dizzy_ = 1.6f;
  if (!IsHeld() && !IsFlying())
    B2D::SetAngularVelocity(body_, (turning - turned * kind.upright * seconds) *
                                       (1 - Ease(kind.upright > 100 ? 12 : 5.0f, seconds)));
  if (onWall_ > 0) {
    onWall_ -= seconds;
    // Set anew each frame, so it creeps down the wall slowly whatever else pushes it.
    B2D::SetLinearVelocity(body_, {0, -0.35f});
    if (onWall_ <= 0) {
      B2D::SetGravityScale(body_, kind.gravity);
      floor_.Play(KitchenSound::Pop, 5);
    }
  }
  if (looks_.nodeShape == NodeShapeEnum::Light) {  // it wants up, and takes along who hangs on it
    const float height = floor_.Room().YMax() - 3.1f + 0.5f * std::sin(time_ * 0.9f);
    // Pulled toward a height that sways about 3.1 below the ceiling, by 10 for each unit it is
    // off. The upper limit is the greater one, so it can lift a load but sinks gently.
    AddVelocity(Vector2(0.5f * std::sin(time_ * 0.6f), Clamp((height - At().y) * 10, -8.0f, 30.0f)) *
                seconds);
    AddVelocity(Velocity() * -Ease(2, seconds));
  }
  // The time runs on while it is busy, so an overdue hop comes as soon as it is idle again.
  if ((idle_ -= seconds) > 0 || State() != BlobFaceState::Idle) return;
  idle_ = Random::Range(2.5f, 8.0f);
  if (looks_.nodePersonality != NodePersonality::Sleepy && looks_.nodeShape == NodeShapeEnum::Sphere) Hop();
}

void KitchenNodeMonster::MoveSkin(float seconds) {
  const Rect& room = floor_.Room();
  // The four edges of the room, with normals that point outward. For a flat side only the distance
  // along the normal matters, so the other coordinate can be 0.
  Press({{0, room.y}, {0, -1}});
  Press({{0, room.YMax()}, {0, 1}});
  Press({{room.x, 0}, {-1, 0}});
  Press({{room.XMax(), 0}, {1, 0}});
  std::vector<KitchenMonsterBody::Pull> pulls;
  for (const Hold& hold : holds_) {
    const Vector2 way = hold.at - At();
    // 1 means that the finger is as far from the middle as the hold's own distance. At half of it,
    // one finger is raised to 1 and two press the skin to 0.5.
    const float factor = way.Length() / hold.distance;
    // One finger takes it along; two can press it, too.
    pulls.push_back({way.Normalized(), Clamp(factor, holds_.size() > 1 ? 0.45f : 1.0f, 1.9f)});
  }
  // It breathes: the radius swells and shrinks by 2.5 percent.
  KitchenMonsterBody::Place place{At(), Velocity(), Radius() * (1 + 0.025f * std::sin(time_ * 2.4f)),
                                  B2D::GetAngle(body_), KindOf(looks_.nodeShape).outline};
  // Long frames would make the springs burst.
  for (float left = std::min(seconds, 0.1f); left > 0; left -= 1 / 60.0f)
    skin_.Tick(std::min(left, 1 / 60.0f), place, sides_, pulls);
}

// The order is the rank: the first that fits wins, so a held blob shows no pain and a hit one
// doesn't sing.
BlobFaceState KitchenNodeMonster::State() const {
  if (!IsThere()) return scared_ > 0 ? BlobFaceState::Suction : BlobFaceState::Squeezed;
  if (holds_.size() > 1 || pulled_ > 1.15f) return BlobFaceState::Pulling;
  if (IsHeld()) return BlobFaceState::Drag;
  if (hit_ > 0) return BlobFaceState::Hit;
  if (dizzy_ > 0) return BlobFaceState::Spinning;
  if (singing_ > 0) return BlobFaceState::Singing;
  if (happy_ > 0) return BlobFaceState::Grabbed;
  // A third of a round skin pressed to half its radius gives 0.25, just enough to look squeezed.
  return skin_.Pressed() > 0.24f ? BlobFaceState::Squeezed : BlobFaceState::Idle;
}

KitchenNodeMonster::Face KitchenNodeMonster::WantedFace() const {
  // Until the bite the mouth gapes for the toy; after it the sine opens and shuts it about three
  // times a second.
  if (meal_ && mealTime_ > kBite) return {0.5f, 1, 0.25f + 0.2f * std::sin(time_ * 20), 0.8f};
  if (meal_ || isHungry_) return {1.15f, 1.1f, 1.5f, 1.5f};
  switch (State()) {
    case BlobFaceState::Hit:
      return {0.08f, 1, 0.25f, 0.7f};
    case BlobFaceState::Drag:
      return {1.15f, 0.85f, 1 + 0.25f * std::sin(time_ * 22), 0.9f};
    case BlobFaceState::Suction:
      return {1.3f, 0.5f, 1.3f, 0.6f};
    case BlobFaceState::Pulling:
      return {1.1f, 0.6f, 0.9f, 1.5f};
    case BlobFaceState::Spinning:
      return {0.95f, 0.6f, 0.4f, 1.1f};
    case BlobFaceState::Squeezed:
      return {0.12f, 1, 0.35f, 0.5f};
    case BlobFaceState::Grabbed:
      return {0.7f, 1.1f, 1, 1.4f};
    case BlobFaceState::Singing:
      return {0.1f, 1, 1.3f, 0.8f};
    case BlobFaceState::Idle:
      break;
  }
  // Its character shows only when nothing else is going on.
  switch (looks_.nodePersonality) {
    case NodePersonality::Sad:
      // The mouth below 0 is what makes PaintMouth draw hanging corners.
      return {0.8f, 1.1f, -0.35f, 0.9f};
    case NodePersonality::SuperHappy:
      return {1.05f, 1, 0.75f, 1.35f};
    case NodePersonality::Thoughtful:
      return {0.9f, 0.9f, 0.3f, 0.45f};
    case NodePersonality::Sleepy:
      return {0.4f, 1, 0.3f + 0.25f * std::sin(time_ * 1.3f), 0.6f};
    case NodePersonality::Normal:
      break;
  }
  return {};
}

void KitchenNodeMonster::MoveFace(float seconds) {
  const Face wanted = WantedFace();
  const float t = Ease(16, seconds);
  face_.eyes += (wanted.eyes - face_.eyes) * t;
  face_.pupils += (wanted.pupils - face_.pupils) * t;
  face_.mouth += (wanted.mouth - face_.mouth) * t;
  face_.width += (wanted.width - face_.width) * t;
  // PaintEyes shuts the eyes while less than 0.12 is left, so each blink is the end of one wait.
  if ((blink_ -= seconds) < 0) blink_ = Random::Range(1.0f, 4.5f);
  reach_ += ((isReaching_ ? 1.0f : 0.0f) - reach_) * Ease(9, seconds);
  // Without something to look at, it looks where it moves.
  Vector2 way = lookFor_ > 0 ? lookAt_ - At() : Velocity() * 0.3f;
  if (dizzy_ > 0) way = WayAt(time_ * 11) * 3;
  // From 1.5 away on the look is at its full length; nearer it shrinks, 0.75 giving half. The
  // limit also keeps a way of 0 from dividing by zero.
  look_ += (way / std::max(1.5f, way.Length()) - look_) * Ease(10, seconds);
}

// --- What is seen

void KitchenNodeMonster::PaintArm(Pictures::FlatPainter& painter) const {
  if (reach_ < 0.05f || !IsThere()) return;
  const Color color = Lerp(color_, kInk, 0.12f);
  // The arm grows with reach_, but stops at four fifths of the way.
  const Vector2 hand = Lerp(At(), reachTo_, reach_ * 0.8f);
  painter.SetPlace({});
  painter.Line(At(), hand, 0.5f, 0.2f, color);
  painter.Disc(hand, {0.17f, 0.17f}, color, 0, 14);
  for (int finger = -1; finger <= 1; ++finger)
    painter.Disc(hand + WayAt(std::atan2(reachTo_.y - At().y, reachTo_.x - At().x) +
                              0.8f * static_cast<float>(finger)) *
                            0.17f,
                 {0.08f, 0.08f}, color, 0, 10);
}

Vector2 KitchenNodeMonster::Mouth() const {
  const Vector2 x = WayAt(B2D::GetAngle(body_));
  // A little below the middle as the blob itself is turned: straight down when upright, to the
  // right after a quarter turn counterclockwise.
  return At() - Vector2(-x.y, x.x) * (0.3f * Radius());
}

void KitchenNodeMonster::Paint(Pictures::FlatPainter& painter) const {
  if (!IsSeen()) return;
  const Rect bounds = skin_.Bounds();
  const Vector2 middle = bounds.Center(), size = bounds.Size() / 2;
  const Vector2 x = WayAt(B2D::GetAngle(body_)), y(-x.y, x.x);
  // Maps -1 to 1 onto the box around the skin, turned with the body. Horns and face are drawn in
  // these units, so they are squashed along with the skin.
  painter.SetPlace([=](Vector2 p) { return middle + (x * p.x + y * p.y) * size; });
  // Drawn before the skin, which hides their roots; the face has to come after it.
  PaintHorns(painter);
  painter.SetPlace({});
  PaintSkin(painter);
  painter.SetPlace([=](Vector2 p) { return middle + (x * p.x + y * p.y) * size; });
  PaintEyes(painter);
  PaintMouth(painter);
  painter.SetPlace({});
  // The toy flies to the mouth and shrinks: halfway, at 0.125 seconds, it has 0.65 of its size.
  if (meal_ && mealTime_ < kBite)
    meal_->PaintAt(painter, Lerp(mealFrom_, Mouth(), mealTime_ / kBite), mealTime_ * 9,
                   1 - 0.7f * mealTime_ / kBite);
}

void KitchenNodeMonster::PaintSkin(Pictures::FlatPainter& painter) const {
  const Vector2 at = At();
  const Color dark = Lerp(color_, kInk, 0.2f), light = Lerp(color_, kWhite, 0.35f);
  // A fan of triangles around the body's middle. Size and shift let the same outline serve for
  // both layers.
  auto fill = [&](Vector2 shift, float size, const Color& color) {
    for (size_t i = 0; i < KitchenMonsterBody::kPoints; ++i) {
      const Vector2 a = skin_.Point(i), b = skin_.Point((i + 1) % KitchenMonsterBody::kPoints);
      painter.Triangle(at + shift, at + shift + (b - at) * size, at + shift + (a - at) * size, color);
    }
  };
  fill({}, 1, dark);
  // Smaller and moved up to the left, so the dark layer shows as a rim that is widest at the lower
  // right.
  fill(Vector2(-0.07f, 0.05f) * Radius(), 0.9f, color_);
  for (int i = 0; i < 4; ++i) {  // bubbles rise in it
    const float number = static_cast<float>(i), t = std::fmod(time_ * 0.22f + 0.27f * number, 1.0f),
                size = (0.04f + 0.02f * number) * std::sin(t * kPi) * Radius();
    painter.Disc(at + Vector2(0.6f * std::sin(number * 2.3f + time_ * 0.3f), t * 1.1f - 0.55f) * Radius(),
                 {size, size}, light, 0, 10);
  }
  painter.Disc(at + Vector2(-0.42f, 0.5f) * Radius(), Vector2(0.16f, 0.08f) * Radius(), {1, 1, 1, 0.7f}, 40,
               12);
}

void KitchenNodeMonster::PaintHorns(Pictures::FlatPainter& painter) const {
  const Color color = Lerp(color_, kInk, 0.35f);
  // In degrees: a steady sway of 7, and a lean of up to 20 toward the side it moves to, full at
  // speed 10.
  const float sway = 7 * std::sin(time_ * 3) - 20 * Clamp(Velocity().x * 0.1f, -1.0f, 1.0f);
  for (int i = 0; i < looks_.horns; ++i) {
    // Counted from the middle: -0.5 and 0.5 for two horns, -1, 0 and 1 for three, so they stand
    // evenly about the top.
    const float side = static_cast<float>(i) - static_cast<float>(looks_.horns - 1) / 2;
    const Vector2 foot = WayAt(kPi / 2 - side * 0.62f) * 0.88f;
    const float degrees = 90 - side * 42 + sway;
    if (looks_.horns == 1) {  // a feeler
      const Vector2 end = foot + WayAt(degrees * kPi / 180) * 0.5f;
      painter.Line(foot, end, 0.09f, 0.06f, color);
      painter.Disc(end, {0.13f, 0.13f}, color_, 0, 14);
    } else {
      painter.Leaf(foot, degrees, 0.5f, 0.34f, color);
    }
  }
}

void KitchenNodeMonster::PaintEyes(Pictures::FlatPainter& painter) const {
  const int eyes = looks_.eyes;
  const float size = eyes == 1 ? 0.4f : eyes == 2 ? 0.29f : 0.22f;
  // A blink brings even wide eyes below the 0.2 that counts as shut.
  const float open = (blink_ < 0.12f ? 0.08f : 1) * face_.eyes;
  for (int i = 0; i < eyes; ++i) {
    const float side = static_cast<float>(i) - static_cast<float>(eyes - 1) / 2;
    // Just over two radii apart, so neighbours don't touch; the middle one of three sits higher.
    const Vector2 place(side * size * 2.05f, 0.22f + (eyes == 3 && i == 1 ? 0.16f : 0));
    if (open < 0.2f) {  // shut tight
      // The inner ends are up and the outer ones down. PaintEye would draw a level line for the
      // same opening.
      const float tilt = side < 0 ? -0.1f : 0.1f;
      painter.Line(place + Vector2(-size * 0.8f, tilt), place + Vector2(size * 0.8f, -tilt), 0.08f, 0.08f,
                   kInk);
      continue;
    }
    PaintEye(painter, place, size, look_, std::min(open, 1.25f), face_.pupils);
  }
}

void KitchenNodeMonster::PaintMouth(Pictures::FlatPainter& painter) const {
  // The sign of the mouth only picks the shape; its size gives the height.
  const float wide = 0.26f * face_.width, high = 0.42f * std::abs(face_.mouth);
  const Vector2 place(0, looks_.eyes == 1 ? -0.28f : -0.2f);
  if (face_.mouth < 0) {  // its corners hang
    for (float side : {-1.0f, 1.0f})
      painter.Line(place - Vector2(0, high * 0.3f), place + Vector2(side * wide, -high), 0.07f, 0.06f, kInk);
    return;
  }
  // The least height keeps a shut mouth visible as a thin line.
  painter.Bowl(place, {wide, std::max(0.06f, high)}, kInk);
  painter.Disc(place, {wide, high * 0.25f}, kInk, 0, 16);
  // Room for the tongue starts at a mouth of about 0.38.
  if (high > 0.16f)
    painter.Disc(place - Vector2(0, high * 0.68f), {wide * 0.5f, high * 0.26f}, kTongue, 0, 14);
}

}  // namespace Creakhall
