/*
 * Turns fingers on the big monster into the movement of its body, arms, skin, pupils and face.
 * Each touch takes hold of a free point through a joint; how far these points have moved shifts
 * the arms, and the latest one used draws the pupils. The renderer springs a dent after the
 * pressed place and swaps the materials of nodes that go in or out. The animator takes poked eyes
 * and taps, and turns them into the flags and triggers of the animation.
 */
#include "modules/Creakhall/kitchen/bigmonster/KitchenBigMonsterMoves.h"

#include "engine/core/Time.h"
#include "modules/Creakhall/kitchen/Kitchen.h"

using namespace engine;

namespace Creakhall {

// True when more than that many seconds have passed; at exactly that many it is still false.
static bool IsSince(double stamp, double seconds) { return Time::Now() - stamp > seconds; }

// --- Where it is held

void KithchenBigMonsterHoldPoints::Init() {
  for (const Ref<SceneObject>& place : holdPointsTransforms) {
    // Must run while the points are at rest, since their offsets are measured from here.
    const Vector3 at = place->Position();
    holdPoints_.push_back({place, place->Get<TargetJoint2D>(), at, at, {}, {}, nullptr, 0});
  }
}

void KithchenBigMonsterHoldPoints::OnTouchStart(STTouch& touch) {
  const Vector3 at = monster->PointOf(touch);
  // Points that are held are passed over, so a second finger gets one of its own. When none is
  // free, the touch holds nothing.
  HoldPoint* nearest = nullptr;
  for (HoldPoint& point : holdPoints_)
    if (!point.touch &&
        (!nearest || (point.position - at).SqrLength() < (nearest->position - at).SqrLength()))
      nearest = &point;
  if (!nearest) return;
  nearest->touch = &touch;
  nearest->lastAcivationTime = Time::Now();
  // The target comes before the joint is switched on, or the joint could pull toward where the
  // last finger was.
  nearest->targetJoint2D->SetTarget(at.XY());
  nearest->targetJoint2D->SetEnabled(true);
}

void KithchenBigMonsterHoldPoints::OnTouchEnd(STTouch& touch) {
  for (HoldPoint& point : holdPoints_)
    if (point.touch == &touch) {
      // The pointer must go when the touch ends, because FixedTick reads the finger through it.
      point.touch = nullptr;
      point.targetJoint2D->SetEnabled(false);
    }
}

// Moves the targets in step with the physics, which is what the joints act in.
void KithchenBigMonsterHoldPoints::FixedTick() {
  for (const HoldPoint& point : holdPoints_)
    if (point.touch) point.targetJoint2D->SetTarget(monster->PointOf(*point.touch).XY());
}

void KithchenBigMonsterHoldPoints::Tick() {
  for (HoldPoint& point : holdPoints_) {
    point.position = point.transform->Position();
    const Vector3 offset = point.position - point.origPosition;
    // The old offset less the new one, so it points against the movement. GetLatestUsedHoldPoint
    // needs just its length.
    point.deltaOffset = std::exchange(point.prevOffset, offset) - offset;
  }
}

// The mean over all points, held or not: with four of them, one dragged by 2 gives 0.5. It reads
// the transforms directly, so it does not depend on Tick having run. Without points it is zero and
// nothing is divided.
Vector3 KithchenBigMonsterHoldPoints::CurrentOffset() const {
  Vector3 sum;
  for (const HoldPoint& point : holdPoints_) sum += point.transform->Position() - point.origPosition;
  return holdPoints_.empty() ? sum : sum / static_cast<float>(holdPoints_.size());
}

const KithchenBigMonsterHoldPoints::HoldPoint* KithchenBigMonsterHoldPoints::GetLatestUsedHoldPoint() const {
  const HoldPoint* best = nullptr;
  for (const HoldPoint& point : holdPoints_) {
    if (!point.touch) continue;
    const float way = point.deltaOffset.Length();
    // A newer press takes over from the best so far, and so does a point that moved by more than
    // 0.1 and farther than that one in the last tick. The result is null when nothing is held.
    if (!best || point.lastAcivationTime > best->lastAcivationTime ||
        (way > 0.1f && way > best->deltaOffset.Length()))
      best = &point;
  }
  return best;
}

// --- Arms

void KitchenBigMonsterTentacles::LateSetup() {
  for (const char* name : {"l_armTopMid_JNT", "l_armLowMid_JNT", "r_armLowMid_JNT", "r_armTopTip_JNT"})
    if (Ref<SceneObject> middle = trans->FindBelow(name)) tenticles_.push_back({middle, middle->Position()});
}

void KitchenBigMonsterTentacles::LateTick() {
  const Vector3 offset = monster->holdPoints.CurrentOffset();
  // The curve is read from 0 to 1: an offset of 1.5 reads it at 0.5, and from 3 on the arms go no
  // farther.
  const Vector3 way = offset.Normalized() * (dampeningCurve(std::min(offset.Length() / 3, 1.0f)) * 0.8f);
  // Set from the noted place and not added to the present one, so the shift cannot pile up over
  // the frames.
  for (const KitchenBigMonsterTentacle& arm : tenticles_)
    arm.tenticleMiddle->SetPosition(arm.origMiddlePos + way);
}

void KitchenBigMonsterStemBrainToEye::OnLateFrame() {
  // Kept aside and put back below: if Target hangs under StemEnd, moving StemEnd would carry it
  // along.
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
  f("materialTranslators", materialTranslators);
}

void KitchenBigMonsterRenderer::MonsterMaterialTranslator::Fields(FieldVisitor& f) {
  f("originalMaterial", originalMaterial), f("translatedMaterial", translatedMaterial);
}

bool KitchenBigMonsterRenderer::IsVisible() const {
  const CameraController& view = *Game::Instance()->currentRoom->cameraController;
  // Out of sight only when the camera has finished its move and its target is 0; during a move it
  // counts as visible.
  return !view.CameraTimeIsOne() || view.GetCameraTargetID() != 0;
}

// To be called in each frame of a press, because Tick uses up the flag and takes a frame without a
// call for the release.
void KitchenBigMonsterRenderer::SetDeformPosition(const Vector3& point) {
  deformTargetPosition_ = point;
  isSettingDeformPosition_ = true;
  // A time below 0 means that no press is running. Then the dent starts right at the point; later
  // calls move just the target, and the dent springs after it.
  if (defomAnimationTime_ >= 0) return;
  defomAnimationTime_ = 0;
  deformPosition_ = point;
  velocity_ = {};
}

void KitchenBigMonsterRenderer::Tick() {
  // The cap keeps the spring steady: a longer frame would push the dent far past its target.
  const float seconds = std::min(Time::DeltaTime(), 1 / 30.0f);
  const Vector3 middle = trans->Position();
  Vector2 way = (deformTargetPosition_ - middle).XY();
  // Keeps the dent near the middle as the curve says, and never beyond the pressed point.
  way = way.Normalized() * std::min(way.Length(), clampDeformPositionCurve(way.Length()));
  const Vector3 ahead = middle + Vector3(way, 0) - deformPosition_;
  velocity_ = velocity_ * (1 - Clamp01(9 * seconds));
  // The pull grows up to a distance of 2 and stays the same beyond. At 1 away, a frame of 1/60 s
  // adds a speed of about 2.1.
  velocity_ += ahead.Normalized() * (250 * seconds * std::min(ahead.Length() * 0.5f, 1.0f));
  deformPosition_ += velocity_ * seconds;
  float strength;
  if (std::exchange(isSettingDeformPosition_, false)) {
    defomAnimationTime_ += seconds;
    deformEndAnimationTime_ = 0;
    // The strength is noted in each frame of the press, so that the fade starts from the last one,
    // however short the press was.
    strength = deformStrengthAtRelease_ = strengthStartCurve(defomAnimationTime_) * 0.8f;
  } else {
    // Read before the time moves on, so the first frame after the press takes the curve at 0.
    strength = deformStrengthAtRelease_ * strengthEndCurve(deformEndAnimationTime_);
    defomAnimationTime_ = -1;
    deformEndAnimationTime_ += seconds;
  }
  // The shader gets the place in the renderer's own space, with the strength as the fourth number.
  const Vector3 dent = targetRenderer->Owner().InverseTransformPoint(deformPosition_);
  targetRenderer->OwnMaterial().SetVector("_DeformPosition", {dent.x, dent.y, dent.z, strength});
}

// --- Who is inside

const KitchenBigMonsterRenderer::Entries& KitchenBigMonsterRenderer::EntriesOf(KitchenNodeMonster& node) {
  // Searched once for each node and then kept. The match goes by the original material, so the
  // first call has to come before any swap; afterwards the node could no longer be recognized by
  // it.
  const auto [known, isNew] = translatedEntries_.try_emplace(&node);
  if (!isNew) return known->second;
  for (const Ref<Renderer>& renderer : node.GetAllBelow<Renderer>(Inactive::kInclude)) {
    const auto translator = std::ranges::find(materialTranslators, renderer->SharedMaterial(),
                                              &MonsterMaterialTranslator::originalMaterial);
    // Renderers whose material has no translator are left out, so going in or out does not change
    // them. The entries point into materialTranslators, which must not be resized.
    if (translator != materialTranslators.end()) known->second.push_back({renderer, &*translator});
  }
  return known->second;
}

void KitchenBigMonsterRenderer::OnNodeAdd(KitchenNodeMonster& node) {
  // No translated material means that this piece is not to be seen inside, so it is switched off.
  // OnNodeRemove undoes both cases.
  for (const auto& [renderer, translator] : EntriesOf(node))
    if (translator->translatedMaterial)
      renderer->SetSharedMaterial(translator->translatedMaterial);
    else
      renderer->SetEnabled(false);
}

void KitchenBigMonsterRenderer::OnNodeRemove(KitchenNodeMonster& node) {
  for (const auto& [renderer, translator] : EntriesOf(node))
    if (translator->translatedMaterial)
      renderer->SetSharedMaterial(translator->originalMaterial);
    else
      renderer->SetEnabled(true);
}

// --- Pupils

void KitchenBigMonsterLookAt::Setup() {
  for (const char* side : {"Left", "Middle", "Right"}) {
    const std::string name = side;
    eyes_.emplace_back(trans->FindBelow(name + "Eye"), trans->FindBelow(name + "Pupil"), eyesLookAtOffset,
                       5.0f, false);
  }
}

bool KitchenBigMonsterLookAt::LookAtHoldPoint(Vector3& target) {
  const KithchenBigMonsterHoldPoints::HoldPoint* held = monster->holdPoints.GetLatestUsedHoldPoint();
  if (held) {
    // Stamped on the first hold only, while the stop stamp moves along as long as something is
    // held.
    if (!holdPoint_) holdPointStartTimestamp_ = Time::Now();
    holdPointStopTimestamp_ = Time::Now();
    holdPoint_ = held->transform;
  }
  // The pupils wait 0.2 s and stay for 2 s after the release: a hold from 0 s to 1 s is watched
  // until 3 s. One released after 0.1 s is dropped below and never watched.
  if (holdPoint_ && IsSince(holdPointStartTimestamp_, 0.2) && !IsSince(holdPointStopTimestamp_, 2)) {
    target = holdPoint_->Position();
    return true;
  }
  if (!held) holdPoint_ = nullptr;
  return false;
}

// While it is stirred in there, it watches one after the other.
bool KitchenBigMonsterLookAt::LookInside(Vector3& target) {
  const std::vector<Ref<KitchenNodeMonster>>& nodes = monster->nodes;
  // A node that has left the belly is forgotten before anything reads its position.
  if (std::ranges::count(nodes, insideMonsterLookAt_) == 0) insideMonsterLookAt_ = nullptr;
  if (nodes.empty()) return false;
  if (monster->physics.IsSuctionActive() || monster->physics.IsBlowActive()) {
    if (!insideMonsterLookAt_ || IsSince(insideMonsterLookAtNodeStartTime_, 5)) {
      // Stamped when the watching begins and not when it moves on to another node, so the half
      // second at the end is waited for once.
      if (!insideMonsterLookAt_) insideMonsterLookAtStartTimeStamp_ = Time::Now();
      insideMonsterLookAt_ = nodes[static_cast<size_t>(Random::Range(0, static_cast<int>(nodes.size())))];
      insideMonsterLookAtNodeStartTime_ = Time::Now();
    }
    insideMonsterLookAtTimeStamp_ = Time::Now();
  }
  if (!insideMonsterLookAt_) return false;
  // Without suction or blowing it goes on watching for half a second, then forgets the node.
  if (IsSince(insideMonsterLookAtTimeStamp_, 0.5)) {
    insideMonsterLookAt_ = nullptr;
    return false;
  }
  target = insideMonsterLookAt_->Owner().Position() - Vector3(0, 0.5f, 0);
  // The target is filled in before it counts, so the caller has to go by the result.
  return IsSince(insideMonsterLookAtStartTimeStamp_, 0.5);
}

void KitchenBigMonsterLookAt::LateTick() {
  Vector3 target;
  // Runs even when the inside wins below, since its stamps have to be kept up in each frame.
  bool hasTarget = LookAtHoldPoint(target);
  // Takes a target of its own, so one that does not count yet leaves the hold point's in place.
  // What happens inside goes before a finger.
  if (Vector3 inside; LookInside(inside)) {
    target = inside;
    hasTarget = true;
  }
  for (KitchenMonsterEye& eye : eyes_) eye.Update(target, hasTarget);
}

// --- Reactions

static constexpr float kEyePokeTime = 0.5f;
static constexpr int kPokesToBurp = 10;

static float NextBreak() { return Random::Range(45.0f, 120.0f); }

void KitchenBigMonsterAnimator::Setup() {
  // Starting from now keeps a breaker from playing right at the beginning.
  idleBreakerTimestamp_ = Time::Now();
  idleBreakerTime_ = NextBreak();
}

void KitchenBigMonsterAnimator::Tick() {
  const KitchenBigMonsterEyes& eyes = monster->eyes;
  if (eyes.IsMultiplePoked()) multiEyesPokeTimestamp_ = Time::Now();
  if (eyes.IsAnyEyePoked()) eyePokeTimestamp_ = Time::Now();
  const bool isCalm = IsSince(eyePokeTimestamp_, kEyePokeTime);
  // An eye that is poked, or was within the last half second, takes back a waiting poke reaction
  // and starts the count toward the burp over.
  if (!isCalm) {
    mainAnimation->ResetTrigger("ReactionPoke");
    mainAnimation->ResetTrigger("ReactionPokeDone");
    numberOfpokes_ = 0;
  }
  mainAnimation->SetBool("RightEyePoked", eyes.IsRightEyePoked());
  mainAnimation->SetBool("MiddleEyePoked", eyes.IsMiddleEyePoked());
  mainAnimation->SetBool("LeftEyePoked", eyes.IsLeftEyePoked());
  mainAnimation->SetBool("PokeTimeOk", isCalm);
  mainAnimation->SetBool("MultiPokeTimeOk", IsSince(multiEyesPokeTimestamp_, kEyePokeTime));
  if (!IsSince(idleBreakerTimestamp_, idleBreakerTime_)) return;
  // The wait is drawn anew even when the monster is out of sight, so a missed breaker is dropped
  // and does not play the moment it comes into view.
  if (monster->IsVisible()) mainAnimation->SetTrigger("IdleBreaker");
  idleBreakerTimestamp_ = Time::Now();
  idleBreakerTime_ = NextBreak();
}

void KitchenBigMonsterAnimator::LateTick() {
  // The clips' helper carries three weights as x, y and z of its local position: 0.25 in x sets
  // the first blend shape to 25.
  Vector3 weights = faceWeights->LocalPosition();
  for (int i = 0; i < 3; ++i) face->SetBlendShapeWeight(i, 100 * Clamp01(weights[i]));
}

// None comes twice in a row.
int KitchenBigMonsterAnimator::GetNextReactionNumber() {
  const auto pick = reactionsPool_.begin() + Random::Range(0, static_cast<int>(reactionsPool_.size()));
  const int next = *pick;
  reactionsPool_.erase(pick);
  // The last number returns to the pool only after the next is drawn. From 0, 1 and 2, drawing 1
  // leaves 0 and 2, and the next draw brings 1 back. The pool must start with at least two
  // numbers.
  if (latestReaction_ >= 0) reactionsPool_.push_back(latestReaction_);
  return latestReaction_ = next;
}

void KitchenBigMonsterAnimator::OnTouchEnd(STTouch& touch) {
  if (!touch.Tapped() || monster->eyes.IsAnyEyePoked()) return;
  // The Done triggers are set together with a reaction, so one that is still set tells that the
  // reaction is under way.
  const bool isReacting =
      mainAnimation->GetBool("ReactionPokeDone") || mainAnimation->GetBool("ReactionBurpDone");
  if (IsSince(pokeTimeStamp_, 4)) numberOfpokes_ = 0;
  // Ten taps with no more than 4 s between them fill the count, and the eleventh burps. It then
  // counts as the first of the next round.
  if (!isReacting && numberOfpokes_ >= kPokesToBurp) {
    mainAnimation->SetTrigger("ReactionBurp");
    mainAnimation->SetTrigger("ReactionBurpDone");
    numberOfpokes_ = 0;
  } else if (!isReacting) {
    mainAnimation->SetTrigger("ReactionPoke");
    mainAnimation->SetTrigger("ReactionPokeDone");
    mainAnimation->SetInteger("ReactionNumber", GetNextReactionNumber());
  }
  // Taps during a reaction count as well, although they start none.
  ++numberOfpokes_;
  pokeTimeStamp_ = Time::Now();
}

}  // namespace Creakhall
