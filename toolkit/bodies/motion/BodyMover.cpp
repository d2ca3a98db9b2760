/*
 * Turns a motion at a moment into a pose for one body. At gathers channel values in a Stance, lets
 * leaps, gait, floor contact and sitting change it, and then poses the trunk, the head and the
 * limbs. Later steps read what earlier ones left in the Stance, and limbs are placed against the
 * posed trunk, so the order in At matters. body_ is put to rest first, as the steps write into its
 * one shared pose.
 */
#include "toolkit/bodies/motion/BodyMover.h"

#include <algorithm>
#include <cmath>

#include "toolkit/bodies/motion/Smooth.h"

namespace Toolkit {

using namespace engine;

static std::unique_ptr<Gait> GaitOf(const BodyPlan& plan, const BodyMotion& motion, const Manner& manner) {
  if (!motion.Gait()) return nullptr;
  return std::make_unique<Gait>(plan, motion.Gait(), manner, motion.Seconds() / manner.pace);
}

// Members are set up in the order of their declaration: gait_ has to come before seconds_, and
// plan_ and seconds_ before values_, which needs both.
BodyMover::BodyMover(const BodyPlan& plan, const BodyMotion& motion, const Manner& manner)
    : plan_(plan),
      motion_(motion),
      manner_(manner),
      gait_(GaitOf(plan, motion, manner)),
      seconds_(gait_ ? gait_->Seconds() : motion.Seconds() / manner.pace),
      values_(motion, manner, seconds_, OwnLift()),
      body_(plan) {}

// How far the figure holds its arms up at rest.
float BodyMover::OwnLift() const {
  if (plan_.arms.empty()) return 0;
  const Limb& arm = plan_.arms[0];
  Vector3 way = arm.joints.size() < 2 ? Vector3(0, -1, 0) : arm.Way();
  // 0 degrees is an arm hanging straight down, 90 one held straight out to the side.
  return std::atan2(std::abs(way.x), -way.y) * kRadToDeg;
}

BodyPose BodyMover::At(float time) {
  body_.Rest();
  Stance s;
  s.x = values_.At(time);
  ChannelValues& x = s.x;
  s.hang = Clamp01(x[kFloat]);
  Leap(time, s);
  SetFeet(s);
  if (gait_) gait_->Add(time, x, s.feet, s.air);
  GiveWay(s);
  EatFromFloor(s);
  SitDown(s);
  // Rear comes off unscaled, and after EatFromFloor and SitDown, which fill it.
  s.lean = x[kLean] * (plan_.paws ? 0.45f : plan_.flat ? 0.12f : 1.0f) - s.rear;
  s.tilt = x[kTilt] * (plan_.paws ? 0.6f : 1.0f);
  PoseTrunk(s, 1);
  KeepNoseOut(s);
  for (size_t i = 0; i < plan_.legs.size(); ++i) Stand(plan_.legs[i], s.feet[i], s.hang);
  for (const Limb& arm : plan_.arms) Reach(arm, s);
  for (const Limb& tail : plan_.tails) Trail(tail, x[kTail] + s.rear * 0.9f, x[kWag]);
  for (const Limb& ear : plan_.ears) Fold(ear, x[kEars]);
  if (plan_.arms.empty()) ShowWithTail(s);
  for (int i = 0; i < kFaceChannels; ++i) body_.pose.face[i] = x[kSmile + i];
  return body_.pose;
}

// --- The whole

// Crouches, stretches, flies as it was thrown, gives way and settles.
void BodyMover::Leap(float time, Stance& s) const {
  ChannelValues& x = s.x;
  for (const MotionLeap& leap : motion_.Leaps()) {
    float start = leap.from / manner_.pace, end = leap.to / manner_.pace, weight = manner_.weight;
    float high = leap.high * manner_.size, flight = (time - start) / (end - start);
    if (flight > 0 && flight < 1) {
      float arc = 4 * flight * (1 - flight);
      s.air += high * arc;
      s.hang = std::max(s.hang, Smooth(arc * 1.4625f));
      // A negative squash stretches. It is strongest at take-off and landing, gone at the top, and
      // smaller for leaps under 0.25.
      x[kSquash] -= 0.09f * std::abs(1 - 2 * flight) * std::min(1.0f, high * 4);
    }
    // Gathering begins 0.3 seconds times the weight before take-off, where gathered is 1, and ends
    // at 1.25. The body goes down until 0.62, then turns into a stretch upwards that fades out
    // after take-off.
    float gathered = (time - start) / (0.3f * weight) + 1, deep = (0.07f + 0.22f * high) * weight;
    if (gathered > 0 && gathered < 1.25f) {
      float crouch = gathered < 0.62f ? Smooth(gathered / 0.62f)
                                      : LerpUnclamped(1, -0.45f, Smooth((gathered - 0.62f) / 0.38f));
      if (gathered > 1) crouch *= 1 - (gathered - 1) * 4;
      x[kUp] -= deep * crouch;
      x[kLean] += 6 * std::max(crouch, 0.0f);
      x[kNod] += 6 * crouch;
    }
    // The sine starts at 0, so landing brings no jump; more weight makes the swings slower and
    // longer lasting.
    if (time > end) {
      float since = time - end,
            spring = std::exp(-since * 6.5f / weight) * std::sin(since * 13 / weight) * 1.7f;
      x[kUp] -= deep * spring;
      x[kNod] += 9 * spring;
      x[kLean] += 3 * spring;
    }
  }
}

void BodyMover::SetFeet(Stance& s) const {
  float height = plan_.size.height;
  for (const Limb& leg : plan_.legs) {
    int side = leg.right ? 0 : 1;
    float free = plan_.paws && !leg.front ? 0 : 1;  // hind legs stand firm when single feet move
    float raise = s.x[kRaise + side] * free;
    // One entry a leg in the order of plan_.legs, as At and SitDown pair them by index.
    s.feet.push_back(
        {{leg.Side() * s.x[kSpread + side] * height, raise * height, s.x[kStep + side] * height * free},
         raise * 60});
  }
}

// What the legs can't give, the belly gives.
void BodyMover::GiveWay(Stance& s) const {
  float height = plan_.size.height;
  s.up = s.x[kUp] * height;
  s.squash = s.x[kSquash];
  if (s.up < 0 && s.hang < 0.5f) {
    // The legs give less and less, up to their room. With a room of 0.2 and 0.2 to go down they
    // give 0.126; at a height of 1 the other 0.074 adds 0.081 of squash.
    float room = plan_.size.room * 0.8f, given = room > 0 ? room * (1 - std::exp(s.up / room)) : 0;
    s.squash += (-s.up - given) / height * 1.1f;
    s.up = -given;
  }
  s.squash = Clamp(s.squash, -0.3f, 0.35f);
}

// On four legs the mouth goes to the food.
void BodyMover::EatFromFloor(Stance& s) const {
  ChannelValues& x = s.x;
  if (plan_.paws && motion_.Touches() == TouchPlace::kMouth) {
    float touch = std::max(x[kTouch], x[kLeftTouch]);
    x[kLean] += 44 * touch;
    x[kBow] += 40 * touch;
    x[kNod] += 65 * touch;
    x[kUp] -= 0.06f * touch;
    x[kTouch] = x[kLeftTouch] = 0;
  }
  if (plan_.paws && !gait_) {  // sits back to free its paws
    float right = PawServes(x, 0), left = PawServes(x, 1);
    s.rear = 24 * std::max(right, left) + 10 * std::min(right, left);
  }
}

void BodyMover::SitDown(Stance& s) const {
  float sit = Clamp(s.x[kSit], 0.0f, 1.1f), lie = Clamp(s.x[kLie], 0.0f, 1.1f);
  if (!plan_.paws) {
    // Without paws lying counts as sitting; taking the larger keeps the two from adding up.
    sit = std::max(sit, lie);
    lie = 0;
  }
  if (sit + lie <= 0) return;
  float down = plan_.size.room * 0.86f;
  if (plan_.paws) {
    float back = std::max(std::abs(plan_.pivot.z) * 2, 0.1f);
    // Turning about the pivot sinks a place half of back behind it by half of down * sit, and the
    // next line lowers the whole body by the other half. So the rear sits while the front keeps
    // its height, until the clamp stops the turn at 33 degrees.
    s.rear += std::asin(Clamp(down * sit / back, 0.0f, 0.55f)) * kRadToDeg;
    s.up -= down * (sit * 0.5f + lie);
  } else {
    s.up -= down * sit;
  }
  for (size_t i = 0; i < s.feet.size(); ++i) {
    const Limb& leg = plan_.legs[i];
    float length = leg.joints.size() < 2 ? 0 : leg.length * Clamp01(plan_.size.room / 0.15f);
    if (!plan_.paws) {
      s.feet[i].offset += Vector3(leg.Side() * 0.12f, 0.1f, 0.75f) * (length * sit);
      if (length > 0) s.feet[i].pitch -= 58 * sit;
    } else if (leg.front) {
      s.feet[i].offset.z += 0.65f * length * lie;
    } else {
      s.feet[i].offset += Vector3(leg.Side() * 0.15f, 0, 0.35f) * (length * (sit + lie));
    }
  }
}

// --- Trunk and head. `share`: how far it bows of what it should.

void BodyMover::PoseTrunk(const Stance& s, float share) {
  const ChannelValues& x = s.x;
  BodyPose& pose = body_.pose;
  float height = plan_.size.height, links = static_cast<float>(plan_.spine.size());
  Quaternion turn = Quaternion::Euler(s.lean * share, x[kTurn], -s.tilt);
  pose.turn[0] = turn;
  // Adding the pivot and taking off the turned pivot makes the body turn about it instead of the
  // bone's origin.
  pose.move[0] = Vector3(x[kSide] * height, s.up + s.air * height, x[kAhead] * height) + plan_.pivot -
                 turn * plan_.pivot;
  pose.scale[0] = {1 + s.squash * 0.5f, 1 - s.squash, 1 + s.squash * 0.5f};
  for (int bone : plan_.spine)
    pose.turn[bone] = Quaternion::Euler(x[kBow] * share / links * (plan_.paws ? 0.5f : 1.0f),
                                        x[kTwist] / links, -x[kSway] / links);
  if (plan_.head > 0) {
    PoseHead(s, share);
  } else {
    float nod = (x[kNod] * 0.6f + x[kBow] * 0.5f) * (plan_.flat ? 0.2f : 1.0f);
    pose.turn[0] =
        turn * Quaternion::Euler(nod, x[kLook] + x[kTwist] * 0.5f, -(x[kCock] * 0.6f + x[kSway] * 0.5f));
  }
  // KeepNoseOut and the limbs ask body_ for places, so these have to follow the new pose.
  body_.Place();
}

// Half as steady as a glass of water.
void BodyMover::PoseHead(const Stance& s, float share) {
  const ChannelValues& x = s.x;
  BodyPose& pose = body_.pose;
  // Standing, the head undoes 0.45 of what the trunk turns: a lean of 20 gives -9 for neck and
  // head together. Hanging fully, it undoes half as much.
  float steady = 0.45f * (1 - s.hang * 0.5f);
  Vector3 turn(x[kNod] * share * (plan_.flat ? 0.2f : 1.0f) - steady * (s.lean + x[kBow]) * share,
               x[kLook] - steady * x[kTwist], -(x[kCock] - steady * (s.tilt + x[kSway])));
  for (int bone : plan_.neck)
    pose.turn[bone] = Quaternion::Euler(turn * (0.5f / static_cast<float>(plan_.neck.size())));
  pose.turn[plan_.head] = Quaternion::Euler(plan_.neck.empty() ? turn : turn * 0.5f);
  // The head stretches as the body is squashed and keeps its volume: a squash of 0.2 gives 1.08 in
  // height and 0.96 across.
  float give = std::pow(1 - s.squash, -0.35f), thin = std::pow(give, -0.5f);
  pose.scale[plan_.head] = {thin, give, thin};
}

// A nose stays out of the floor: the figure bows less.
void BodyMover::KeepNoseOut(const Stance& s) {
  if (plan_.head < 0 || s.hang >= 0.5f || s.lean + s.x[kBow] + s.x[kNod] <= 20) return;
  auto isDeep = [&] { return body_.Carried(plan_.head, plan_.size.nose).y < 0.05f * plan_.size.height; };
  if (!isDeep()) return;
  // Seven halvings bring low and high to within 1/128 of each other; low moves up when a share
  // keeps the nose clear.
  float low = 0, high = 1;
  for (int i = 0; i < 7; ++i) {
    float middle = (low + high) / 2;
    PoseTrunk(s, middle);
    (isDeep() ? high : low) = middle;
  }
  // The last try may have been too deep, so the trunk is posed once more at low, which is 0 if no
  // try was clear.
  PoseTrunk(s, low);
}

// --- Legs

// Puts a foot where it belongs, with a flat sole.
void BodyMover::Stand(const Limb& leg, const FootPlace& foot, float hang) {
  const Vector3& rest = leg.joints.back();
  Vector3 target = rest + foot.offset;
  float pitch = foot.pitch + hang * 22;
  Quaternion sole = Quaternion::Euler(pitch, 0, 0);
  if (hang > 0) {
    // Where the foot hangs from its parent bone: a bit lower and further back than at rest.
    Vector3 below =
        rest - (leg.parent < 0 ? Vector3() : plan_.At(leg.parent)) + Vector3(0, -0.1f, -0.12f) * plan_.leg;
    Vector3 hanging = body_.PlaceOf(leg.parent) + body_.FacingOf(leg.parent) * below + foot.offset;
    target += (hanging - target) * hang;
    sole = Slerp(sole, body_.FacingOf(leg.parent) * Quaternion::Euler(pitch, 0, 0), hang);
  }
  Quaternion inner = body_.FacingOf(leg.parent).Inverse() * sole;  // seen from the hips
  Vector3 goal = body_.AtRest(leg.parent, target);
  if (leg.joints.size() < 2) {
    body_.pose.move[leg.bones[0]] = goal - rest;
    body_.pose.turn[leg.bones[0]] = inner;
    return;
  }
  BendLeg(leg, goal, inner, foot.offset.y > 0.02f);
  body_.PlaceLimb(leg);
}

// The shorter the leg has to be, the more the shin leans ahead. The thigh turns and stretches to meet it: it
// is half hidden in the belly.
void BodyMover::BendLeg(const Limb& leg, Vector3 goal, const Quaternion& sole, bool lifted) {
  BodyPose& pose = body_.pose;
  size_t joints = leg.joints.size();
  const Vector3 &hip = leg.joints[0], &ankle = leg.joints.back();
  float whole = (ankle - hip).Length(), near = (goal - hip).Length();
  if (lifted && near < 0.5f * whole) {  // keeps off the hip
    // The push down and ahead grows as the foot nears the hip, and gives a direction even when the
    // two meet.
    Vector3 away =
        (goal - hip) / std::max(near, 1e-3f) + Vector3(0, -0.9f, 0.4f) * (1 - near / (0.5f * whole));
    near = 0.5f * whole;
    goal = hip + away.Normalized() * near;
  }
  if (joints == 2) {  // a leg of one link slides into the belly
    Quaternion turn = Quaternion::FromTo(ankle - hip, goal - hip);
    pose.turn[leg.bones[0]] = turn;
    pose.move[leg.bones[0]] = goal - hip - turn * (ankle - hip);
    if (leg.end >= 0) pose.turn[leg.end] = pose.turn[leg.bones[0]].Inverse() * sole;
    return;
  }
  const Vector3& knee = leg.joints[joints - 2];
  Vector3 thigh = knee - hip;
  // Leans once the goal is nearer than 0.98 of the full length. Without a foot bone the shin
  // carries the sole along, so it leans less.
  Quaternion shin =
      sole * Quaternion::Euler(Smooth((0.98f - near / whole) / 0.75f) * (leg.end >= 0 ? 85 : 38), 0, 0);
  // The shin is set first, so this is the way from the hip to where the knee has to be for the
  // ankle to meet the goal.
  Vector3 way = goal - shin * (ankle - knee) - hip;
  // Past this length the thigh stops and the foot stays short of its goal.
  float longest = 1.7f * thigh.Length();
  if (way.Length() > longest) way = way * (longest / way.Length());
  Vector3 from = thigh.Normalized(), to = way.Normalized();
  // It never turns over.
  Quaternion upper = Quaternion::FromTo(from, to + from * (1.1f * Smooth((Angle(from, to) - 40) / 100)));
  pose.turn[leg.bones[0]] = upper;
  float stretch = way.Length() / thigh.Length();
  Vector3 done;
  for (size_t i = 1; i + 2 < joints; ++i) {
    Vector3 link = leg.joints[i] - leg.joints[i - 1];
    pose.move[leg.bones[i]] = link * (stretch - 1);
    done += link * stretch;
  }
  int last = leg.bones[joints - 2];
  // The last bone takes what is left, so the knee ends at way even where the thigh's links aren't
  // in one line.
  pose.move[last] = upper.Inverse() * way - done - (leg.joints[joints - 2] - leg.joints[joints - 3]);
  pose.turn[last] = upper.Inverse() * shin;
  if (leg.end >= 0) pose.turn[leg.end] = shin.Inverse() * sole;
}

}  // namespace Toolkit
