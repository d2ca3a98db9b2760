/*
 * Draws a character from flat shapes and keeps it in motion. Tick asks PoseOf for the pose that
 * suits the controller's state and eases pose_ towards it, next to blinking, turning, looking and
 * a springy squash. Paint then chooses a body by id, and the painter sends its points through
 * Place, which leans, stretches, turns and moves them into the world. Tick has to run before
 * Paint, because it sets the position and whether the back is shown. The walking phase drives both
 * the swing of the legs and TakesStep.
 */
#include "modules/Jiggum/view/CharacterView.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Random.h"
#include "modules/Jiggum/sound/MusicManager.h"

using namespace engine;
using Pictures::FlatPainter;

namespace Jiggum {

static constexpr Color kInk{0.17f, 0.14f, 0.25f, 1}, kWhite{1, 1, 1, 1}, kTongue{1, 0.45f, 0.45f, 1},
    kSun{1, 0.784f, 0.27f, 1};
static constexpr float kQuirkEvery = 7, kQuirk = 1.6f;
// 90 gives (1, 0) and 180 gives (0, 1). PaintArm mirrors x for the far arm; PaintLegs doesn't, so
// a positive angle brings either leg ahead.
static Vector2 Way(float degrees) {
  return {std::sin(degrees * kDegToRad), -std::cos(degrees * kDegToRad)};
}  // 0 is down

// --- What it does

CharacterView::Pose CharacterView::PoseOf(const JCharacterController& c) const {
  // This is the pose to aim at, not the one seen at once. Fields that a return leaves out keep the
  // defaults of Pose. In Normal the order of the tests ranks them: dancing, stuck, running,
  // greeting, and quirks last.
  Pose pose;
  // swing follows the distance covered, so it stops with the character; fast follows time and goes
  // on.
  const float swing = std::sin(phase_), speed = std::abs(c.Velocity().x), fast = std::sin(age_ * 26);
  switch (c.State()) {
    case CharacterState::Normal:
      if (c.IsDancing()) {
        // It is 1 on one beat, 0 halfway and -1 on the next, so the body is lowest, at 0.93, on
        // the beat.
        float beat = std::cos(danceTime_ / MusicManager::TimeBetweenBeats * kPi);  // to a side with each beat
        return {.nearArm = 120 + 50 * beat,
                .farArm = 120 - 50 * beat,
                .nearLeg = 18 * beat,
                .farLeg = -18 * beat,
                .lean = 9 * beat,
                .tall = 1 - 0.07f * std::abs(beat),
                .mouth = 0.8f};
      }
      if (c.IsStuck())
        return {.nearArm = 70 + 30 * fast,
                .farArm = 70 - 30 * fast,
                .lean = 8 * std::sin(age_ * 9),
                .tall = 1.06f,
                .mouth = 0.5f,
                .lids = 0.6f};
      // At phase 0 the legs meet while the body is 1.05 tall and lifted by 0.05; a quarter turn
      // later they are 40 degrees ahead and behind, and it is 0.95 tall and back on the ground.
      if (speed > 0.3f)
        return {.nearArm = 25 - 35 * swing,
                .farArm = 25 + 35 * swing,
                .nearLeg = 40 * swing,
                .farLeg = -40 * swing,
                .lean = -5,
                .tall = 1 + 0.05f * std::cos(2 * phase_),
                .mouth = 0.3f,
                .lift = 0.05f * std::abs(std::cos(phase_))};
      pose.tall = 1 + 0.02f * std::sin(age_ * 2.4f);
      // greeting_ runs from 1.2 down to 0, so the sine passes about three half waves: three hops,
      // the last ending on the ground.
      if (greeting_ > 0)
        return {.nearArm = 150 + 25 * std::sin(age_ * 16),
                .lean = 6,
                .mouth = 0.9f,
                .lift = 0.12f * std::abs(std::sin(greeting_ * 8))};
      Quirk(c.Id(), pose);
      return pose;
    case CharacterState::Jumping:
      return {.nearArm = 140,
              .farArm = 140,
              .nearLeg = 25,
              .farLeg = -30,
              .lean = -6,
              .tall = 1.12f,
              .mouth = 0.6f};
    case CharacterState::Falling:
      return {.nearArm = 130 + 30 * fast,
              .farArm = 130 - 30 * fast,
              .nearLeg = 20,
              .farLeg = -20,
              .tall = 1.06f,
              .mouth = 1,
              .lids = 1.15f};
    case CharacterState::Flying:
      return {.nearArm = 100 + 60 * fast,
              .farArm = 100 + 60 * fast,
              .nearLeg = -35,
              .farLeg = -45,
              .lean = -18,
              .mouth = 0.7f};
    case CharacterState::Crouching:
      return {.nearArm = 70 + 30 * swing,
              .farArm = 70 - 30 * swing,
              .nearLeg = 60 * swing,
              .farLeg = -60 * swing,
              .tall = 0.5f,
              .mouth = 0.1f,
              .lids = 0.8f};
    case CharacterState::Punching: {
      // The sine peaks about every 0.2 seconds, which makes two straight punches before 0.4 and
      // raised ones after. The arm grows to 1.8 times its length.
      bool first = c.StateTime() < 0.4f;
      return {.nearArm = first ? 80.0f : 125.0f,
              .farArm = 30,
              .nearLeg = 20,
              .farLeg = -25,
              .lean = first ? -12.0f : -6.0f,
              .mouth = 0.9f,
              .lids = 0.7f,
              .reach = 1 + 0.8f * std::abs(std::sin(c.StateTime() * 15.7f))};
    }
    case CharacterState::ClimbingWall: {
      // Taken from the position, so the limbs rest when the climber does. The far arm's angle is
      // negative because PaintArm mirrors it: -150 points up and ahead, towards the wall.
      float pull = std::sin(c.Position().y * 5);
      return {.nearArm = 125 + 35 * pull,
              .farArm = -150 + 30 * pull,
              .nearLeg = 35 - 25 * pull,
              .farLeg = 35 + 25 * pull,
              .lean = -8,
              .mouth = 0.2f};
    }
    case CharacterState::ClimbingCeiling: {
      float pull = std::sin(c.Position().x * 5);
      return {.nearArm = 165 + 20 * pull,
              .farArm = 165 - 20 * pull,
              .nearLeg = 20 * pull,
              .farLeg = 20 * pull,
              .lean = 7 * std::sin(age_ * 3),
              .tall = 1.04f,
              .mouth = 0.3f};
    }
    case CharacterState::SwingingUp: {
      // It stays at 0.55 until 0.75 seconds, is 0.775 at 0.95 and stands at full height from 1.15
      // on.
      if (c.IsPulledUp())
        return {.nearArm = 60,
                .farArm = 60,
                .tall = 0.55f + 0.45f * Clamp01((c.StateTime() - 0.75f) * 2.5f),
                .mouth = 0.5f};
      return {.nearArm = 155,
              .farArm = -170,
              .nearLeg = 30 * fast,
              .farLeg = -30 * fast,
              .lean = -5,
              .tall = 1.1f,
              .mouth = 0.7f};
    }
    case CharacterState::ClimbingObject: {
      float pull = std::sin(c.Position().y * 6);
      return {.nearArm = 150 + 25 * pull,
              .farArm = 150 - 25 * pull,
              .nearLeg = 12 - 12 * pull,
              .farLeg = 12 + 12 * pull};
    }
    case CharacterState::Teleporting:
      break;
  }
  return pose;
}

// What each does when it stands about for a while.
void CharacterView::Quirk(int id, Pose& pose) const {
  // The first 1.6 of every 7 seconds belong to the quirk, and 2.3 seconds per id keep the
  // characters from acting at once. there rises from 0 to 1 at 0.8 seconds and falls back, so the
  // movement fades in and out.
  const float t = std::fmod(age_ + 2.3f * static_cast<float>(id), kQuirkEvery);
  if (t > kQuirk) return;
  const float there = std::sin(t / kQuirk * kPi), wave = std::sin(t * 18);
  if (id == PEMBIT) {
    pose.nearArm = 20 + 130 * there;
    pose.farArm = 20 + 130 * there;
    pose.reach = 1 - 0.35f * there;
    pose.mouth = 0.5f * there;
    pose.tall += 0.04f * wave * there;
  }
  if (id == QUIB) {
    pose.mouth = there;
    pose.lids = 1 - 0.5f * there;
    pose.lean = 10 * there;
  }
  if (id == SWOOPIT) {
    pose.nearArm = 20 + (70 + 30 * wave) * there;
    pose.farArm = pose.nearArm;
    pose.lift = 0.1f * std::abs(wave) * there;
    pose.mouth = 0.6f * there;
  }
}

// A share of 1 arrives at once. The callers clamp it, since a long frame would otherwise shoot
// past the goal.
static void Ease(float& value, float to, float share) { value += (to - value) * share; }

void CharacterView::Tick(const JCharacterController& c, float seconds, Vector2 lookAt, float danceTime) {
  danceTime_ = danceTime;
  age_ += seconds;
  greeting_ -= seconds;
  blink_ -= seconds;
  // A step is half a wave, pi: about 0.87 units of running or 0.63 of crouching. The amount is
  // never negative, which TakesStep relies on.
  phase_ += std::abs(c.Velocity().x) * seconds * (c.State() == CharacterState::Crouching ? 5.0f : 3.6f);
  const Pose to = PoseOf(c);
  const float share = Clamp01(seconds * 16);
  Ease(pose_.nearArm, to.nearArm, share);
  Ease(pose_.farArm, to.farArm, share);
  Ease(pose_.nearLeg, to.nearLeg, share);
  Ease(pose_.farLeg, to.farLeg, share);
  Ease(pose_.lean, to.lean, share);
  Ease(pose_.tall, to.tall, share);
  Ease(pose_.mouth, to.mouth, share);
  Ease(pose_.lift, to.lift, share);
  Ease(pose_.reach, to.reach, share);
  // The lids aim at 0 during the last 0.12 seconds of the countdown, and the next line then draws
  // a new wait. They ease faster than the rest, or so short a blink would hardly close them.
  Ease(pose_.lids, blink_ < 0.12f ? 0 : to.lids, Clamp01(seconds * 28));
  if (blink_ <= 0) blink_ = Random::Range(1.2f, 4.0f);
  Ease(turn_, static_cast<float>(c.Facing()), Clamp01(seconds * 14));
  // A damped spring that swings back to 0 after Squash has given it speed. Steps are cut at 0.03
  // seconds because longer ones would make it swing ever wider.
  squashSpeed_ += (-squash_ * 420 - squashSpeed_ * 13) * std::min(seconds, 0.03f);
  squash_ = std::clamp(squash_ + squashSpeed_ * std::min(seconds, 0.03f), -0.4f, 0.35f);
  // Measured from about eye height. Far points give length 1 and near ones less: (3, 4) becomes
  // (0.6, 0.8), while (0.3, 0) stays, so the pupils don't jump when the target is close.
  const Vector2 way = lookAt - (c.Position() + Vector2(0, 1.2f));
  look_ += (way / std::max(1.0f, way.Length()) - look_) * Clamp01(seconds * 8);
  showsBack_ = c.State() == CharacterState::ClimbingObject;
  at_ = c.Position() + Vector2(0, pose_.lift);
}

bool CharacterView::TakesStep() {
  // Two steps within one frame count as one, since the whole phase is taken over.
  if (phase_ - stepped_ < kPi) return false;
  stepped_ = phase_;
  return true;
}

// --- Its body: x ahead, y up from the ground, about 1.7 tall

Vector2 CharacterView::Place(Vector2 point) const {
  // Points lean around a hinge at 0.8 first and are turned and stretched afterwards, so the lean
  // flips with the facing and stretching keeps y 0 on the ground.
  static constexpr float kHinge = 0.8f;
  // What it loses in height it gains in width: 0.5 tall is 1.41 wide. A crouch of 0.5 with a
  // squash of -0.4 leaves 0.1, so the lower limit keeps the width bounded.
  const float tall = pose_.tall + squash_, wide = 1 / std::sqrt(std::max(tall, 0.3f));
  const float turn = std::abs(turn_) < 0.25f ? (turn_ < 0 ? -0.25f : 0.25f) : turn_;  // never a line
  // A negative lean tips forward: at -18 a point 1 above the hinge moves 0.31 ahead.
  const float sine = std::sin(-pose_.lean * kDegToRad), cosine = std::cos(pose_.lean * kDegToRad);
  Vector2 p{point.x, point.y - kHinge};
  p = {p.x * cosine + p.y * sine, p.y * cosine - p.x * sine + kHinge};
  return at_ + Vector2(p.x * turn * wide, p.y * tall);
}

void CharacterView::PaintArm(FlatPainter& painter, const Limbs& limbs, bool near, float hand) const {
  // reach lengthens just the near arm, the one that punches.
  const float side = near ? 1.0f : -1.0f, angle = near ? pose_.nearArm : pose_.farArm;
  const Vector2 from{side * limbs.shoulder, limbs.height}, way = Way(angle) * Vector2(side, 1);
  const Vector2 to = from + way * (limbs.arm * (near ? pose_.reach : 1));
  painter.Line(from, to, limbs.width, limbs.width * 0.85f, limbs.color);
  painter.Disc(to, {hand, hand}, limbs.color, 0, 14);
}

void CharacterView::PaintLegs(FlatPainter& painter, const Limbs& limbs, Vector2 foot) const {
  for (float side : {-1.0f, 1.0f}) {
    const float angle = side > 0 ? pose_.nearLeg : pose_.farLeg;
    // The hip sits a leg and half a foot's height up, so the foot of a straight leg touches the
    // ground: with 0.24 and 0.09 its middle is at 0.09.
    const Vector2 hip{side * limbs.hip, limbs.leg + foot.y}, end = hip + Way(angle) * limbs.leg;
    painter.Line(hip, end, limbs.width, limbs.width, limbs.color);
    painter.Disc(end + Vector2(foot.x * 0.35f, 0), foot, limbs.color, angle * 0.5f, 14);
  }
}

void CharacterView::PaintEye(FlatPainter& painter, Vector2 middle, float radius) const {
  const float open = std::min(pose_.lids, 1.15f);
  if (open < 0.12f) return painter.Disc(middle, {radius * 0.85f, 0.022f}, kInk, 0, 10);
  painter.Disc(middle, {radius, radius * open}, kWhite, 0, 20);
  // Place mirrors x when the character faces left, so the look is mirrored here first to end up on
  // the right side.
  const Vector2 look{look_.x * (turn_ < 0 ? -1.0f : 1.0f), look_.y};
  const Vector2 pupil = middle + look * Vector2(radius * 0.36f, radius * 0.36f * open);
  painter.Disc(pupil, {radius * 0.58f, radius * 0.58f * std::min(open, 1.0f)}, kInk, 0, 16);
  painter.Disc(pupil + Vector2(radius * 0.2f, radius * 0.22f * open), {radius * 0.17f, radius * 0.17f},
               kWhite, 0, 8);
}

void CharacterView::PaintMouth(FlatPainter& painter, Vector2 middle, float width) const {
  const float open = 0.03f + 0.17f * pose_.mouth;
  painter.Bowl(middle, {width, open}, kInk);
  if (pose_.mouth > 0.35f)
    painter.Disc(middle - Vector2(0, open * 0.7f), {width * 0.5f, open * 0.28f}, kTongue, 0, 10);
}

// A sturdy one with horns, fists and one tooth.
void CharacterView::PaintPembit(FlatPainter& painter) const {
  static constexpr Color kBody{0.98f, 0.49f, 0.25f, 1}, kLimb{0.89f, 0.38f, 0.2f, 1},
      kBelly{1, 0.82f, 0.62f, 1}, kHorn{1, 0.95f, 0.85f, 1};
  const Limbs limbs{kLimb, 0.4f, 0.92f, 0.36f, 0.2f, 0.24f, 0.19f};
  // Later shapes cover earlier ones: the far arm and legs go behind the body, the face on it and
  // the near arm over all. The other two bodies keep this order too.
  PaintArm(painter, limbs, false, 0.16f);
  PaintLegs(painter, limbs, {0.17f, 0.09f});
  painter.Leaf({-0.26f, 1.42f}, 118, 0.42f, 0.2f, kHorn);
  painter.Leaf({0.26f, 1.42f}, 62, 0.42f, 0.2f, kHorn);
  painter.Disc({0, 0.78f}, {0.48f, 0.5f}, kBody);
  painter.Disc({0, 1.18f}, {0.43f, 0.4f}, kBody);
  if (!showsBack_) {
    painter.Disc({0.06f, 0.64f}, {0.29f, 0.31f}, kBelly);
    PaintEye(painter, {-0.1f, 1.26f}, 0.145f);
    PaintEye(painter, {0.24f, 1.26f}, 0.145f);
    PaintMouth(painter, {0.08f, 1.04f}, 0.19f);
    painter.Triangle({-0.03f, 1.045f}, {0.05f, 1.045f}, {0.01f, 0.965f}, kWhite);
  }
  PaintArm(painter, limbs, true, 0.18f);
}

// A lanky one with a single eye, round fingertips, a curled tail and a long tongue.
void CharacterView::PaintQuib(FlatPainter& painter) const {
  static constexpr Color kBody{0.13f, 0.72f, 0.68f, 1}, kLimb{0.09f, 0.6f, 0.6f, 1},
      kBelly{0.76f, 0.96f, 0.82f, 1};
  const Limbs limbs{kLimb, 0.27f, 0.86f, 0.46f, 0.15f, 0.32f, 0.12f};
  // Joined ends of the tail share the same wag and width, so it doesn't come apart; its root stays
  // still.
  const float wag = 0.05f * std::sin(age_ * 4);
  painter.Line({-0.2f, 0.5f}, {-0.5f, 0.42f + wag}, 0.2f, 0.13f, kLimb);
  painter.Line({-0.5f, 0.42f + wag}, {-0.62f, 0.66f + wag}, 0.13f, 0.09f, kLimb);
  painter.Line({-0.62f, 0.66f + wag}, {-0.48f, 0.74f + wag}, 0.09f, 0.07f, kLimb);
  PaintArm(painter, limbs, false, 0.1f);
  PaintLegs(painter, limbs, {0.18f, 0.07f});
  for (int i = 0; i < 3; ++i)
    painter.Leaf({-0.2f + 0.13f * static_cast<float>(i), 1.54f}, 125 - 22.0f * static_cast<float>(i), 0.26f,
                 0.15f, kSun);
  painter.Disc({0, 0.72f}, {0.31f, 0.43f}, kBody);
  painter.Disc({0.02f, 1.24f}, {0.42f, 0.38f}, kBody);
  if (!showsBack_) {
    painter.Disc({0.05f, 0.66f}, {0.19f, 0.3f}, kBelly);
    PaintEye(painter, {0.09f, 1.3f}, 0.245f);
    PaintMouth(painter, {0.1f, 1.0f}, 0.16f);
    if (pose_.mouth > 0.75f)
      painter.Line({0.12f, 0.95f}, {0.34f, 0.8f + 0.1f * std::sin(age_ * 14)}, 0.08f, 0.1f, kTongue);
  }
  PaintArm(painter, limbs, true, 0.105f);
}

// A round bird with a tuft and wings that are too small.
void CharacterView::PaintSwoopit(FlatPainter& painter) const {
  static constexpr Color kBody{0.53f, 0.38f, 0.86f, 1}, kWing{0.42f, 0.28f, 0.74f, 1},
      kBelly{0.9f, 0.85f, 1, 1}, kBeak{1, 0.72f, 0.2f, 1};
  const Limbs legs{kBeak, 0, 0, 0, 0.16f, 0.2f, 0.075f};
  // Turns arm angles, where 0 is down, into leaf angles, where 0 is ahead: 90 gives 0 for the near
  // wing and 180 for the far one. The second leaf hangs 22 degrees lower on both sides.
  auto wing = [&](float side, float angle) {
    painter.Leaf({side * 0.38f, 1.0f}, side > 0 ? angle - 90 : 270 - angle, 0.62f, 0.36f, kWing);
    painter.Leaf({side * 0.4f, 0.98f}, side > 0 ? angle - 112 : 292 - angle, 0.46f, 0.26f, kWing);
  };
  wing(-1, pose_.farArm);
  PaintLegs(painter, legs, {0.16f, 0.055f});
  for (int i = 0; i < 3; ++i)
    painter.Leaf({0, 1.42f},
                 62 + 28.0f * static_cast<float>(i) + 6 * std::sin(age_ * 5 + static_cast<float>(i)),
                 0.44f - 0.06f * static_cast<float>(i), 0.13f, kSun);
  painter.Disc({0, 0.86f}, {0.5f, 0.6f}, kBody);
  if (!showsBack_) {
    painter.Disc({0.07f, 0.62f}, {0.33f, 0.32f}, kBelly);
    PaintEye(painter, {-0.08f, 1.12f}, 0.165f);
    PaintEye(painter, {0.28f, 1.12f}, 0.165f);
    // With the mouth at 1 the lower half drops to -30 degrees and the upper rises to 12.8.
    const float open = 22 * pose_.mouth;
    painter.Leaf({0.04f, 0.92f}, -8 - open, 0.3f, 0.12f, {0.9f, 0.55f, 0.1f, 1});
    painter.Leaf({0.04f, 0.94f}, 4 + open * 0.4f, 0.36f, 0.15f, kBeak);
  }
  wing(1, pose_.nearArm);
}

void CharacterView::Paint(Mesh& mesh, const JCharacterController& character) {
  FlatPainter painter(mesh);
  painter.SetPlace([this](Vector2 point) { return Place(point); });
  if (character.IsHidden()) {
    // Only its eyes are seen on their way through the jelly.
    at_ = character.Transporter().Position() - Vector2(0, 0.5f);
    // A neutral pose keeps lean and blinking out of the eyes, which sit at height 0.5 to make up
    // for the shift above. The kept pose goes back afterwards so that easing carries on from it.
    const Pose kept = std::exchange(pose_, Pose());
    PaintEye(painter, {-0.17f, 0.5f}, 0.15f);
    PaintEye(painter, {0.17f, 0.5f}, 0.15f);
    pose_ = kept;
    return;
  }
  if (character.Id() == PEMBIT)
    PaintPembit(painter);
  else if (character.Id() == QUIB)
    PaintQuib(painter);
  else
    PaintSwoopit(painter);
}

}  // namespace Jiggum
