#include "modules/Creakhall/kitchen/bigmonster/KitchenBigMonsterMoves.h"

#include "engine/core/Time.h"
#include "modules/Creakhall/kitchen/Kitchen.h"

using namespace engine;

namespace Creakhall {

static bool IsSince(double stamp, double seconds) { return Time::Now() - stamp > seconds; }

// --- Where it is held

void KithchenBigMonsterHoldPoints::Init() {
  for (const Ref<SceneObject>& place : holdPointsTransforms) {
    const Vector3 at = place->Position();
    _holdPoints.push_back({place, place->Get<TargetJoint2D>(), at, at, {}, {}, nullptr, 0});
  }
}

void KithchenBigMonsterHoldPoints::OnTouchStart(STTouch& touch) {
  const Vector3 at = monster->PointOf(touch);
  HoldPoint* nearest = nullptr;
  for (HoldPoint& point : _holdPoints)
    if (!point.touch &&
        (!nearest || (point.position - at).SqrLength() < (nearest->position - at).SqrLength()))
      nearest = &point;
  if (!nearest) return;
  nearest->touch = &touch;
  nearest->lastAcivationTime = Time::Now();
  nearest->targetJoint2D->SetTarget(at.XY());
  nearest->targetJoint2D->SetEnabled(true);
}

void KithchenBigMonsterHoldPoints::OnTouchEnd(STTouch& touch) {
  for (HoldPoint& point : _holdPoints)
    if (point.touch == &touch) {
      point.touch = nullptr;
      point.targetJoint2D->SetEnabled(false);
    }
}

void KithchenBigMonsterHoldPoints::FixedTick() {
  for (const HoldPoint& point : _holdPoints)
    if (point.touch) point.targetJoint2D->SetTarget(monster->PointOf(*point.touch).XY());
}

void KithchenBigMonsterHoldPoints::Tick() {
  for (HoldPoint& point : _holdPoints) {
    point.position = point.transform->Position();
    const Vector3 offset = point.position - point.origPosition;
    point.deltaOffset = std::exchange(point.prevOffset, offset) - offset;
  }
}

Vector3 KithchenBigMonsterHoldPoints::CurrentOffset() const {
  Vector3 sum;
  for (const HoldPoint& point : _holdPoints) sum += point.transform->Position() - point.origPosition;
  return _holdPoints.empty() ? sum : sum / static_cast<float>(_holdPoints.size());
}

const KithchenBigMonsterHoldPoints::HoldPoint* KithchenBigMonsterHoldPoints::GetLatestUsedHoldPoint() const {
  const HoldPoint* best = nullptr;
  for (const HoldPoint& point : _holdPoints) {
    if (!point.touch) continue;
    const float way = point.deltaOffset.Length();
    if (!best || point.lastAcivationTime > best->lastAcivationTime ||
        (way > 0.1f && way > best->deltaOffset.Length()))
      best = &point;
  }
  return best;
}

// --- Arms

void KitchenBigMonsterTentacles::LateSetup() {
  for (const char* name : {"l_armTopMid_JNT", "l_armLowMid_JNT", "r_armLowMid_JNT", "r_armTopTip_JNT"})
    if (Ref<SceneObject> middle = trans->FindBelow(name)) _tenticles.push_back({middle, middle->Position()});
}

void KitchenBigMonsterTentacles::LateTick() {
  const Vector3 offset = monster->holdPoints.CurrentOffset();
  const Vector3 way = offset.Normalized() * (dampeningCurve(std::min(offset.Length() / 3, 1.0f)) * 0.8f);
  for (const KitchenBigMonsterTentacle& arm : _tenticles)
    arm.tenticleMiddle->SetPosition(arm.origMiddlePos + way);
}

void KitchenBigMonsterStemBrainToEye::OnLateFrame() {
  const Vector3 place = Target->Position();
  const Quaternion rotation = Target->Rotation();
  StemEnd->SetPosition(place + offset_);
  Target->SetPosition(place);
  Target->SetRotation(rotation);
}

// --- The dent

void KitchenBigMonsterRenderer::Fields(FieldVisitor& f) {
  f("targetRenderer", targetRenderer), f("clampDeformPositionCurve", clampDeformPositionCurve);
  f("strengthStartCurve", strengthStartCurve), f("strengthEndCurve", strengthEndCurve);
}

bool KitchenBigMonsterRenderer::IsVisible() const {
  const CameraController& view = *Game::Instance()->currentRoom->cameraController;
  return !view.CameraTimeIsOne() || view.GetCameraTargetID() != 0;
}

void KitchenBigMonsterRenderer::SetDeformPosition(const Vector3& point) {
  _deformTargetPosition = point;
  _isSettingDeformPosition = true;
  if (_defomAnimationTime >= 0) return;
  _defomAnimationTime = 0;
  _deformPosition = point;
  _velocity = {};
}

void KitchenBigMonsterRenderer::Tick() {
  const float seconds = std::min(Time::DeltaTime(), 1 / 30.0f);
  const Vector3 middle = trans->Position();
  Vector2 way = (_deformTargetPosition - middle).XY();
  way = way.Normalized() * std::min(way.Length(), clampDeformPositionCurve(way.Length()));
  const Vector3 ahead = middle + Vector3(way, 0) - _deformPosition;
  _velocity = _velocity * (1 - Clamp01(9 * seconds));
  _velocity += ahead.Normalized() * (250 * seconds * std::min(ahead.Length() * 0.5f, 1.0f));
  _deformPosition += _velocity * seconds;
  float strength;
  if (std::exchange(_isSettingDeformPosition, false)) {
    _defomAnimationTime += seconds;
    _deformEndAnimationTime = 0;
    strength = _deformStrengthAtRelease = strengthStartCurve(_defomAnimationTime) * 0.8f;
  } else {
    strength = _deformStrengthAtRelease * strengthEndCurve(_deformEndAnimationTime);
    _defomAnimationTime = -1;
    _deformEndAnimationTime += seconds;
  }
  const Vector3 dent = targetRenderer->Owner().InverseTransformPoint(_deformPosition);
  targetRenderer->OwnMaterial().SetVector("_DeformPosition", {dent.x, dent.y, dent.z, strength});
}

// --- Pupils

void KitchenBigMonsterLookAt::Setup() {
  for (const char* side : {"Left", "Middle", "Right"}) {
    const std::string name = side;
    _eyes.emplace_back(trans->FindBelow(name + "Eye"), trans->FindBelow(name + "Pupil"), eyesLookAtOffset,
                       5.0f, false);
  }
}

bool KitchenBigMonsterLookAt::LookAtHoldPoint(Vector3& target) {
  const KithchenBigMonsterHoldPoints::HoldPoint* held = monster->holdPoints.GetLatestUsedHoldPoint();
  if (held) {
    if (!_holdPoint) _holdPointStartTimestamp = Time::Now();
    _holdPointStopTimestamp = Time::Now();
    _holdPoint = held->transform;
  }
  if (_holdPoint && IsSince(_holdPointStartTimestamp, 0.2) && !IsSince(_holdPointStopTimestamp, 2)) {
    target = _holdPoint->Position();
    return true;
  }
  if (!held) _holdPoint = nullptr;
  return false;
}

// While it is stirred in there, it watches one after the other.
bool KitchenBigMonsterLookAt::LookInside(Vector3& target) {
  const std::vector<Ref<KitchenNodeMonster>>& nodes = monster->nodes;
  if (std::ranges::count(nodes, _insideMonsterLookAt) == 0) _insideMonsterLookAt = nullptr;
  if (nodes.empty()) return false;
  if (monster->physics.IsSuctionActive() || monster->physics.IsBlowActive()) {
    if (!_insideMonsterLookAt || IsSince(_insideMonsterLookAtNodeStartTime, 5)) {
      if (!_insideMonsterLookAt) _insideMonsterLookAtStartTimeStamp = Time::Now();
      _insideMonsterLookAt = nodes[static_cast<size_t>(Random::Range(0, static_cast<int>(nodes.size())))];
      _insideMonsterLookAtNodeStartTime = Time::Now();
    }
    _insideMonsterLookAtTimeStamp = Time::Now();
  }
  if (!_insideMonsterLookAt) return false;
  if (IsSince(_insideMonsterLookAtTimeStamp, 0.5)) {
    _insideMonsterLookAt = nullptr;
    return false;
  }
  target = _insideMonsterLookAt->Owner().Position() - Vector3(0, 0.5f, 0);
  return IsSince(_insideMonsterLookAtStartTimeStamp, 0.5);
}

void KitchenBigMonsterLookAt::LateTick() {
  Vector3 target;
  bool hasTarget = LookAtHoldPoint(target);
  if (Vector3 inside; LookInside(inside)) {
    target = inside;
    hasTarget = true;
  }
  for (KitchenMonsterEye& eye : _eyes) eye.Update(target, hasTarget);
}

// --- Reactions

static constexpr float kEyePokeTime = 0.5f;
static constexpr int kPokesToBurp = 10;

static float NextBreak() { return Random::Range(45.0f, 120.0f); }

void KitchenBigMonsterAnimator::Setup() {
  _idleBreakerTimestamp = Time::Now();
  _idleBreakerTime = NextBreak();
}

void KitchenBigMonsterAnimator::Tick() {
  const KitchenBigMonsterEyes& eyes = monster->eyes;
  if (eyes.IsMultiplePoked()) _multiEyesPokeTimestamp = Time::Now();
  if (eyes.IsAnyEyePoked()) _eyePokeTimestamp = Time::Now();
  const bool isCalm = IsSince(_eyePokeTimestamp, kEyePokeTime);
  if (!isCalm) {
    mainAnimation->ResetTrigger("ReactionPoke");
    mainAnimation->ResetTrigger("ReactionPokeDone");
    _numberOfpokes = 0;
  }
  mainAnimation->SetBool("RightEyePoked", eyes.IsRightEyePoked());
  mainAnimation->SetBool("MiddleEyePoked", eyes.IsMiddleEyePoked());
  mainAnimation->SetBool("LeftEyePoked", eyes.IsLeftEyePoked());
  mainAnimation->SetBool("PokeTimeOk", isCalm);
  mainAnimation->SetBool("MultiPokeTimeOk", IsSince(_multiEyesPokeTimestamp, kEyePokeTime));
  if (!IsSince(_idleBreakerTimestamp, _idleBreakerTime)) return;
  if (monster->IsVisible()) mainAnimation->SetTrigger("IdleBreaker");
  _idleBreakerTimestamp = Time::Now();
  _idleBreakerTime = NextBreak();
}

void KitchenBigMonsterAnimator::LateTick() {
  Vector3 weights = faceWeights->LocalPosition();
  for (int i = 0; i < 3; ++i) face->SetBlendShapeWeight(i, 100 * Clamp01(weights[i]));
}

// None comes twice in a row.
int KitchenBigMonsterAnimator::GetNextReactionNumber() {
  const auto pick = _reactionsPool.begin() + Random::Range(0, static_cast<int>(_reactionsPool.size()));
  const int next = *pick;
  _reactionsPool.erase(pick);
  if (_latestReaction >= 0) _reactionsPool.push_back(_latestReaction);
  return _latestReaction = next;
}

void KitchenBigMonsterAnimator::OnTouchEnd(STTouch& touch) {
  if (!touch.Tapped() || monster->eyes.IsAnyEyePoked()) return;
  const bool isReacting =
      mainAnimation->GetBool("ReactionPokeDone") || mainAnimation->GetBool("ReactionBurpDone");
  if (IsSince(_pokeTimeStamp, 4)) _numberOfpokes = 0;
  if (!isReacting && _numberOfpokes >= kPokesToBurp) {
    mainAnimation->SetTrigger("ReactionBurp");
    mainAnimation->SetTrigger("ReactionBurpDone");
    _numberOfpokes = 0;
  } else if (!isReacting) {
    mainAnimation->SetTrigger("ReactionPoke");
    mainAnimation->SetTrigger("ReactionPokeDone");
    mainAnimation->SetInteger("ReactionNumber", GetNextReactionNumber());
  }
  ++_numberOfpokes;
  _pokeTimeStamp = Time::Now();
}

}  // namespace Creakhall
