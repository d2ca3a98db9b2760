#include "modules/Creakhall/kitchen/bigmonster/KitchenBigMonsterEyes.h"

#include "engine/core/Time.h"
#include "modules/Creakhall/kitchen/KitchenAudioHub.h"
#include "modules/Creakhall/kitchen/bigmonster/KitchenBigMonster.h"

using namespace engine;

namespace Creakhall {

static constexpr float kToTarget = 400, kDamp = 10, kFastest = 30, kLongestFrame = 1 / 15.0f;

static Vector3 Flat(const Vector3& v) { return {v.x, v.y, 0}; }

// --- One of them

void KitchenBigMonsterEyes::EyeInfo::Fields(FieldVisitor& f) {
  f("transform", transform), f("shapeEnum", shapeEnum), f("flowReactionEnum", flowReactionEnum);
  f("emitStreamParticlesTransform", emitStreamParticlesTransform), f("color", color);
}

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
  const Vector3 point = ray.At((segment->originalPosition.z - ray.origin.z) / ray.direction.z);
  const Vector3 way = Flat(point - segment->position);
  const float distance = way.Length(), most = eyes.pullDampingCurve(distance) * pullDampFactor;
  _offset = Lerp(_offset, distance > most ? way.Normalized() * most : way, soon);
  const float speed = eyes.maxPullLoopSpeedDueToDistanceCurve(distance);
  const float beyond = distance > eyes.pullDampingCurve.Duration() ? 1 : 0;
  _pullMaxReachWeight = Lerp(_pullMaxReachWeight, beyond, soon);
  _pullMaxReachLoopTime += speed * Time::DeltaTime() * _pullMaxReachWeight;
  const float tremble = speed * _pullMaxReachWeight * 0.2f * eyes.maxPullLoopCurve(_pullMaxReachLoopTime);
  segment->extraOffset = _offset + way.Normalized() * tremble;
}

void KitchenBigMonsterEyes::KitchenBigMonsterEye::LetGo(const STTouch& touch) {
  std::erase(_pokeTouches, &touch);
  _offset = segment->extraOffset;
  const float seconds = std::max(Time::DeltaTime(), 0.001f);
  const float turn = Random::Range(2.0f, 10.0f) * (Random::Value() < 0.5f ? -1.0f : 1.0f);
  _releaseVelocity =
      (segment->position - segment->prevPosition) / seconds +
      Quaternion::AngleAxis(turn, {0, 0, 1}) * (segment->originalPosition - segment->pivot->Position());
}

void KitchenBigMonsterEyes::KitchenBigMonsterEye::SpringBack() {
  const float seconds = std::min(Time::DeltaTime(), kLongestFrame);
  const Vector3 way = segment->RestPosition() - segment->pivot->Position();
  _releaseVelocity =
      Flat(_releaseVelocity * (1 - std::min(seconds * kDamp, 1.0f)) + way * (seconds * kToTarget));
  if (_releaseVelocity.Length() > kFastest) _releaseVelocity = _releaseVelocity.Normalized() * kFastest;
  _offset = Flat(_offset + _releaseVelocity * seconds);
  segment->extraOffset = _offset;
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
    _eyes[i].segment = monster->brain.GetSegment(pivots[i]);
    for (const EyeInfo& info : eyeInfos)
      if (info.transform == pivots[i]) _eyes[i].info = info;
  }
  _eyes[3].pullDampFactor = 0.5f;
}

bool KitchenBigMonsterEyes::IsMultiplePoked() const {
  return std::ranges::count_if(_eyes, &KitchenBigMonsterEye::IsPoked) > 1;
}

bool KitchenBigMonsterEyes::IsInterestedInTouch(const STTouch& touch) const {
  return std::ranges::any_of(
      _eyes, [&](const KitchenBigMonsterEye& eye) { return eye.IsInterestedInTouch(touch, eyeRadius); });
}

void KitchenBigMonsterEyes::OnTouchStart(STTouch& touch) {
  for (KitchenBigMonsterEye& eye : _eyes)
    if (eye.IsInterestedInTouch(touch, eyeRadius)) {
      touch.Used = true;
      eye._pokeTouches.push_back(&touch);
    }
}

void KitchenBigMonsterEyes::OnTouchUpdate(STTouch& touch) {
  for (KitchenBigMonsterEye& eye : _eyes)
    if (std::ranges::count(eye._pokeTouches, &touch)) eye.Pull(touch, *this);
}

void KitchenBigMonsterEyes::OnTouchEnd(STTouch& touch) {
  for (KitchenBigMonsterEye& eye : _eyes)
    if (std::ranges::count(eye._pokeTouches, &touch)) eye.LetGo(touch);
}

void KitchenBigMonsterEyes::Tick() {
  for (KitchenBigMonsterEye& eye : _eyes)
    if (!eye.IsPoked()) eye.SpringBack();
  ReactToFlow();
}

// --- The belly

KitchenBigMonsterEyes::KitchenBigMonsterEye* KitchenBigMonsterEyes::LatestWithShape() {
  KitchenBigMonsterEye* latest = nullptr;
  for (KitchenBigMonsterEye& eye : _eyes)
    if (eye.IsPoked() && eye.info.shapeEnum != NodeShapeEnum::None &&
        (!latest || eye._pokeTouches.back()->StartTime > latest->_pokeTouches.back()->StartTime))
      latest = &eye;
  return latest;
}

void KitchenBigMonsterEyes::ReactToFlow() {
  const KitchenBigMonsterEye* eye = LatestWithShape();
  if (!eye) {
    _lastTouchedEye = nullptr;
    if (Time::Now() > _emitStreamParticles + 0.5) flowStreamParticles->Stop();
    return;
  }
  monster->physics.CreateInsideFlow(eye->info.flowReactionEnum == BigBlobFlowReactionEnum::ClockWise);
  monster->ChangeInsideNodesTo(eye->info.shapeEnum);
  Stream(*eye);
}

void KitchenBigMonsterEyes::Stream(const KitchenBigMonsterEye& eye) {
  SceneObject& stream = flowStreamParticles->Owner();
  stream.SetPosition(eye.info.emitStreamParticlesTransform->Position());
  stream.SetRotation(Quaternion::LookRotation(eye.info.emitStreamParticlesTransform->Forward()));
  if (!flowStreamParticles->IsEmitting()) flowStreamParticles->Play();
  if (std::exchange(_lastTouchedEye, &eye) != &eye) {
    _emitStreamParticles = Time::Now();
    flowStreamParticles->main.startColor = flowCircularParticles->main.startColor = eye.info.color;
    AudioManager::PlayEffect(Sound(&KitchenAudioHub::bigMonsterFlowStart));
  }
  if (Time::Now() <= _emitStreamParticles + 0.5 || _emitCircularParticleTime < 0) return;
  if ((_emitCircularParticleTime -= Time::DeltaTime()) >= 0) return;
  _emitCircularParticleTime += eyeCircularParticlesEmitRate(static_cast<float>(Time::Now()));
  _emitCircularParticleTime = std::max(0.0f, _emitCircularParticleTime);
  flowCircularParticles->Emit(1);
}

}  // namespace Creakhall
