/*
 * Lets fingers grab and pull three eyes and a mouth, springs them back on release, and has a held
 * eye drive the flow in the belly. A touch belongs to the one eye that took it at its start:
 * updates pull that eye, and the end of the touch frees it. Tick springs back whatever nobody
 * holds. Pull and spring both act through extraOffset of the eye's segment, which the brain adds
 * when it places the part. Among held eyes with a shape, the one touched last decides direction,
 * shape and color of the flow.
 */
#include "modules/Creakhall/kitchen/bigmonster/KitchenBigMonsterEyes.h"

#include "engine/core/Time.h"
#include "modules/Creakhall/kitchen/KitchenAudioHub.h"
#include "modules/Creakhall/kitchen/bigmonster/KitchenBigMonster.h"

using namespace engine;

namespace Creakhall {

// Pull of the spring, its damping, its top speed and the cap on a frame. Without the cap, a frame
// of 0.1 s would throw an eye that is 1 away 3 units far, at top speed, and past its goal.
static constexpr float kToTarget = 400, kDamp = 10, kFastest = 30, kLongestFrame = 1 / 15.0f;

static Vector3 Flat(const Vector3& v) { return {v.x, v.y, 0}; }

// --- One of them

void KitchenBigMonsterEyes::EyeInfo::Fields(FieldVisitor& f) {
  f("transform", transform), f("shapeEnum", shapeEnum), f("flowReactionEnum", flowReactionEnum);
  f("emitStreamParticlesTransform", emitStreamParticlesTransform), f("color", color);
}

// Meets the touch ray with the plane at the eye's depth and measures the distance in x and y. From
// z = -10 with a direction of z = 1, an eye at z = 0 is met at 10. The ray must not run parallel
// to that plane, as the division is by its z.
bool KitchenBigMonsterEyes::KitchenBigMonsterEye::IsInterestedInTouch(const STTouch& touch,
                                                                      float radius) const {
  const Vector3 place = segment->pivot->Position();
  const Ray ray = touch.ToRay();
  const Vector3 point = ray.At((place.z - ray.origin.z) / ray.direction.z);
  return !touch.Used && Flat(point - place).Length() < radius;
}

// As far as its stalk allows; pulled farther, it trembles.
void KitchenBigMonsterEyes::KitchenBigMonsterEye::Pull(const STTouch& touch,
                                                       const KitchenBigMonsterEyes& eyes) {
  const float soon = Clamp01(Time::DeltaTime() * 10);
  const Ray ray = touch.ToRay();
  // Uses the depth noted at Setup, so the plane of the finger stays put while the eye moves.
  const Vector3 point = ray.At((segment->originalPosition.z - ray.origin.z) / ray.direction.z);
  // Measured from position, which lacks extraOffset: otherwise the eye's own pull would shorten
  // the way and it would creep back.
  const Vector3 way = Flat(point - segment->position);
  // By default a finger 3 away gets an eye 1.5 far, and the mouth, with its factor of 0.5, 0.75
  // far.
  const float distance = way.Length(), most = eyes.pullDampingCurve(distance) * pullDampFactor;
  offset_ = Lerp(offset_, distance > most ? way.Normalized() * most : way, soon);
  const float speed = eyes.maxPullLoopSpeedDueToDistanceCurve(distance);
  // The last key of the curve marks the end of the stalk, 3 by default. The weight eases in and
  // out, so the tremble does not start with a jerk.
  const float beyond = distance > eyes.pullDampingCurve.Duration() ? 1 : 0;
  pullMaxReachWeight_ = Lerp(pullMaxReachWeight_, beyond, soon);
  pullMaxReachLoopTime_ += speed * Time::DeltaTime() * pullMaxReachWeight_;
  // At a distance of 6 the default speed is 4: with full weight that is four swings a second, 0.8
  // to either side along the pull.
  const float tremble = speed * pullMaxReachWeight_ * 0.2f * eyes.maxPullLoopCurve(pullMaxReachLoopTime_);
  segment->extraOffset = offset_ + way.Normalized() * tremble;
}

void KitchenBigMonsterEyes::KitchenBigMonsterEye::LetGo(const STTouch& touch) {
  std::erase(pokeTouches_, &touch);
  // Takes over the tremble as well, so the spring starts from the offset that was last set.
  offset_ = segment->extraOffset;
  // A frame of no length would otherwise divide by zero.
  const float seconds = std::max(Time::DeltaTime(), 0.001f);
  const float turn = Random::Range(2.0f, 10.0f) * (Random::Value() < 0.5f ? -1.0f : 1.0f);
  // The speed at which the part was lagging, plus a push toward where it stood at Setup. The push
  // is turned by 2 to 10 degrees to either side, so the eye does not swing back on a straight
  // line.
  releaseVelocity_ =
      (segment->position - segment->prevPosition) / seconds +
      Quaternion::AngleAxis(turn, {0, 0, 1}) * (segment->originalPosition - segment->pivot->Position());
}

void KitchenBigMonsterEyes::KitchenBigMonsterEye::SpringBack() {
  const float seconds = std::min(Time::DeltaTime(), kLongestFrame);
  // Aims at the rest position and not at an offset of zero, so an eye that nobody touched also
  // bobs when the body moves.
  const Vector3 way = segment->RestPosition() - segment->pivot->Position();
  // Speed first, then the offset from the new speed. For a gap of 1 and a frame of 1/60 s, an eye
  // at rest gains a speed of 6.7 and moves 0.11.
  releaseVelocity_ =
      Flat(releaseVelocity_ * (1 - std::min(seconds * kDamp, 1.0f)) + way * (seconds * kToTarget));
  if (releaseVelocity_.Length() > kFastest) releaseVelocity_ = releaseVelocity_.Normalized() * kFastest;
  offset_ = Flat(offset_ + releaseVelocity_ * seconds);
  segment->extraOffset = offset_;
}

// --- All of them

void KitchenBigMonsterEyes::Fields(FieldVisitor& f) {
  f("rightEyeTransform", rightEyeTransform), f("middleEyeTransform", middleEyeTransform);
  f("leftEyeTransform", leftEyeTransform), f("mouthTransform", mouthTransform), f("eyeInfos", eyeInfos);
  f("eyeRadius", eyeRadius), f("pullDampingCurve", pullDampingCurve);
  f("maxPullLoopCurve", maxPullLoopCurve);
  f("maxPullLoopSpeedDueToDistanceCurve", maxPullLoopSpeedDueToDistanceCurve);
  f("eyeCircularParticlesEmitRate", eyeCircularParticlesEmitRate);
  f("flowStreamParticles", flowStreamParticles), f("flowCircularParticles", flowCircularParticles);
}

void KitchenBigMonsterEyes::Setup() {
  const Object pivots[] = {rightEyeTransform, middleEyeTransform, leftEyeTransform, mouthTransform};
  for (size_t i = 0; i < 4; ++i) {
    // Each of the four pivots needs a segment in the brain, because the touch and spring code uses
    // it unasked. The pointer leads into the brain's list, which must keep its size from here on.
    eyes_[i].segment = monster->brain.GetSegment(pivots[i]);
    // The info is copied, and with two for the same pivot the later one wins. A pivot without one
    // keeps the shape None and so stirs nothing.
    for (const EyeInfo& info : eyeInfos)
      if (info.transform == pivots[i]) eyes_[i].info = info;
  }
  eyes_[3].pullDampFactor = 0.5f;
}

bool KitchenBigMonsterEyes::IsMultiplePoked() const {
  return std::ranges::count_if(eyes_, &KitchenBigMonsterEye::IsPoked) > 1;
}

bool KitchenBigMonsterEyes::IsInterestedInTouch(const STTouch& touch) const {
  return std::ranges::any_of(
      eyes_, [&](const KitchenBigMonsterEye& eye) { return eye.IsInterestedInTouch(touch, eyeRadius); });
}

void KitchenBigMonsterEyes::OnTouchStart(STTouch& touch) {
  for (KitchenBigMonsterEye& eye : eyes_)
    if (eye.IsInterestedInTouch(touch, eyeRadius)) {
      // Set inside the loop, so the remaining eyes no longer want this touch. Where two overlap,
      // the first in the order right, middle, left, mouth gets it.
      touch.Used = true;
      eye.pokeTouches_.push_back(&touch);
    }
}

void KitchenBigMonsterEyes::OnTouchUpdate(STTouch& touch) {
  for (KitchenBigMonsterEye& eye : eyes_)
    if (std::ranges::count(eye.pokeTouches_, &touch)) eye.Pull(touch, *this);
}

void KitchenBigMonsterEyes::OnTouchEnd(STTouch& touch) {
  for (KitchenBigMonsterEye& eye : eyes_)
    if (std::ranges::count(eye.pokeTouches_, &touch)) eye.LetGo(touch);
}

void KitchenBigMonsterEyes::Tick() {
  // A held eye is left alone here, as the spring would overwrite the offset that Pull has set.
  for (KitchenBigMonsterEye& eye : eyes_)
    if (!eye.IsPoked()) eye.SpringBack();
  ReactToFlow();
}

// --- The belly

KitchenBigMonsterEyes::KitchenBigMonsterEye* KitchenBigMonsterEyes::LatestWithShape() {
  KitchenBigMonsterEye* latest = nullptr;
  // Touches are added at the back, so back() is the newest on that eye; IsPoked is asked first,
  // since back() needs a list that is not empty.
  for (KitchenBigMonsterEye& eye : eyes_)
    if (eye.IsPoked() && eye.info.shapeEnum != NodeShapeEnum::None &&
        (!latest || eye.pokeTouches_.back()->StartTime > latest->pokeTouches_.back()->StartTime))
      latest = &eye;
  return latest;
}

void KitchenBigMonsterEyes::ReactToFlow() {
  const KitchenBigMonsterEye* eye = LatestWithShape();
  if (!eye) {
    // Forgotten on release, so that holding the same eye again counts as a new start, with color
    // and sound.
    lastTouchedEye_ = nullptr;
    // Even after a short poke the stream runs for half a second from its start.
    if (Time::Now() > emitStreamParticles_ + 0.5) flowStreamParticles->Stop();
    return;
  }
  // Runs in each frame while an eye is held, so the flow lasts as long as the hold. A reaction of
  // None goes the same way as CounterClockWise.
  monster->physics.CreateInsideFlow(eye->info.flowReactionEnum == BigBlobFlowReactionEnum::ClockWise);
  monster->ChangeInsideNodesTo(eye->info.shapeEnum);
  Stream(*eye);
}

void KitchenBigMonsterEyes::Stream(const KitchenBigMonsterEye& eye) {
  SceneObject& stream = flowStreamParticles->Owner();
  stream.SetPosition(eye.info.emitStreamParticlesTransform->Position());
  stream.SetRotation(Quaternion::LookRotation(eye.info.emitStreamParticlesTransform->Forward()));
  if (!flowStreamParticles->IsEmitting()) flowStreamParticles->Play();
  // True just in the frame in which another eye takes over, so sound and color are not started
  // anew in each frame.
  if (std::exchange(lastTouchedEye_, &eye) != &eye) {
    emitStreamParticles_ = Time::Now();
    flowStreamParticles->main.startColor = flowCircularParticles->main.startColor = eye.info.color;
    AudioManager::PlayEffect(Sound(&KitchenAudioHub::bigMonsterFlowStart));
  }
  // The circling particles wait until the stream has run for half a second.
  if (Time::Now() <= emitStreamParticles_ + 0.5 || emitCircularParticleTime_ < 0) return;
  if ((emitCircularParticleTime_ -= Time::DeltaTime()) >= 0) return;
  // The curve gives seconds between two particles. Adding it keeps the overshoot: from 0, a frame
  // of 0.02 s leads to -0.02 and then to 0.1 with the default of 0.12.
  emitCircularParticleTime_ += eyeCircularParticlesEmitRate(static_cast<float>(Time::Now()));
  // Drops what a long frame leaves over, -0.3 + 0.12 for instance, so that no backlog builds up.
  emitCircularParticleTime_ = std::max(0.0f, emitCircularParticleTime_);
  flowCircularParticles->Emit(1);
}

}  // namespace Creakhall
