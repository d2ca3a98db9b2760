/*
 * Lets things be dragged, held by tentacles through joints, and animated and heard when touched,
 * hit or reached for. Setup and LateSetup collect the body, the colliders and the original pose;
 * after that the callbacks start and stop clocks, which Tick turns into one scale offset. Joints,
 * holders and tentacles lie in three lists where one index means one holder, so they must change
 * together. If the toy is itself a blob, its node answers for grabs and touches. The manager adds
 * the curves that toys share and a common limit on collision sounds.
 */
#include "modules/Creakhall/kitchen/toys/KitchenToy.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/scene/World.h"
#include "modules/Creakhall/game/Tracking.h"
#include "modules/Creakhall/game/Utils.h"
#include "modules/Creakhall/kitchen/Kitchen.h"

using namespace engine;
using Toolkit::ShadowManager;
using Toolkit::STTouch;

namespace Creakhall {

static constexpr float kGrabPause = 0.2f;  // after a release nobody can hold it for so long

// Adds before it returns, so the first value read after Start is already one frame old. A stopped
// clock would count up from -1, so callers ask IsRunning first.
float KitchenToy::Clock::Advance() { return time += Time::DeltaTime(); }

void KitchenToy::Fields(FieldVisitor& f) {
  f("graphicsPivot", graphicsPivot), f("jointType", jointType), f("toyShape", toyShape);
  f("isDispensible", isDispensible), f("centerOfMassOffset", centerOfMassOffset);
  f("collisionScaleFactor", collisionScaleFactor), f("canDance", canDance), f("collisionType", collisionType);
  f("collisionSoundEffect", collisionSoundEffect), f("pickUpSoundEffect", pickUpSoundEffect);
  f("releaseSoundEffect", releaseSoundEffect);
}

void KitchenToy::Setup() {
  const Kitchen& kitchen = *Kitchen::Instance();
  toyManager_ = kitchen.toysManager;
  rigidbody_ = Get<Rigidbody2D>();
  dragJoint_ = Get<TargetJoint2D>();
  // OnDragUpdate multiplies this kept value, not the current one; otherwise the softness would
  // build up from frame to frame.
  if (dragJoint_) originalFrequency_ = dragJoint_->Frequency();
  if (graphicsPivot) {
    originalGraphicsLocalScale_ = graphicsPivot->LocalScale();
    originalGraphicsLocalRotation_ = graphicsPivot->LocalRotation();
  }
  // The offset is added to the centre the body already has, so a second run on the same body would
  // shift it again.
  rigidbody_->SetCenterOfMass(rigidbody_->CenterOfMass() + centerOfMassOffset);
  const auto hub = HubOf<KitchenAudioHub>();
  const auto* kind = hub ? hub->GetCollisionCharacteristic(collisionType) : nullptr;
  if (!kind) return;
  if (!collisionSoundEffect) collisionSoundEffect = kind->collisionEffect;
  if (!pickUpSoundEffect) pickUpSoundEffect = kind->pickupEffect;
  if (!releaseSoundEffect) releaseSoundEffect = kind->releaseEffect;
}

void KitchenToy::LateSetup() {
  OnShapeChange();
  ShowShadow();
  if (isDispensible) Kitchen::Instance()->toyDispenser->Register(*this);
}

// Inactive colliders count too. EnableColliders works on this list alone, so a collider added
// later is left out until this is called again.
void KitchenToy::OnShapeChange() {
  collider_ = GetBelow<Collider2D>(Inactive::kInclude);
  colliders_ = GetAllBelow<Collider2D>(Inactive::kInclude);
}

void KitchenToy::EnableColliders(bool enable) const {
  for (const Ref<Collider2D>& collider : colliders_) collider->SetEnabled(enable);
}

void KitchenToy::OnEnable() {
  // LateSetup is the first to find the collider and makes the shadow itself, so an earlier enable
  // has nothing to do here.
  if (collider_) ShowShadow();
}

void KitchenToy::OnDisable() {
  if (!toyManager_) return;  // it has hardly come, or all of the kitchen goes
  // Switching a toy off, as the box does when it takes one back, thus also frees it from its
  // holders.
  DisconnectFromJoints();
  DropShadow();
}

void KitchenToy::ShowShadow() {
  if (!graphicsPivot || IsNode() || shadow_) return;
  shadow_ = ShadowManager::DoShadowFor(Owner(), {1, 1, 1});
  if (!shadow_) return;
  shadow_->FollowRendererBounds({graphicsPivot->GetBelow<Renderer>()});
  shadow_->SetRendererBoundsScaleCorrection({1, 0.5f, 1});
}

void KitchenToy::DropShadow() {
  // The pointer doesn't own the shadow, so it is ended only while it still belongs to this toy.
  if (shadow_ && shadow_->IsOf(Owner())) shadow_->DestroyWithAnimation();
  shadow_ = nullptr;
}

// --- Every frame

void KitchenToy::Tick() {
  if (releaseTimer_ >= 0) releaseTimer_ -= Time::DeltaTime();
  // GrabTick sets the flag and every Tick clears it, so a Tick that finds it unset knows that
  // nobody has reached since the last one. OnGrabEnd must come before grabbingToy_ is cleared, as
  // it hands that toy to the node.
  if (isGrabbing_ && !isGrabbingTarget_) {
    OnGrabEnd();
    grabbingToy_ = nullptr;
    isGrabbing_ = false;
  }
  isGrabbingTarget_ = false;
  if (graphicsPivot) {
    // Built from the original scale each time, so offsets don't pile up and the toy ends at its
    // true size.
    graphicsPivot->SetLocalScale(originalGraphicsLocalScale_ + ScaleOffset());
    if (canDance) Dance();
  }
  const float speed = rigidbody_->Velocity().Length();
  if (!swooshTriggered_ && speed > 20) PlaySwoosh();
  // Two thresholds keep one throw to one sound: speeds of 21, 10 and 25 sound once, and only after
  // a fall to 1 or less does the next 21 sound again.
  swooshTriggered_ = speed > (swooshTriggered_ ? 1 : 20);
}

Vector3 KitchenToy::ScaleOffset() {
  const KitchenToysManager& feel = *toyManager_;
  Vector3 offset;
  // A press holds its last scale until OnDragEnd stops the clock. The release then multiplies that
  // scale, so it goes on without a jump: with the default curve 0.2 becomes -0.12 after 0.12
  // seconds, 0.06 after 0.25 and 0 after 0.4.
  if (touchAnimationTime_.IsRunning()) {
    const auto& curve = IsGrabbed() ? feel.onTouchPressWhenGrabbedScaleCurve : feel.onTouchPressScaleCurve;
    touchScale_ = Vector3(curve.Evaluate(touchAnimationTime_.Advance()), 0);
    offset += touchScale_;
  } else if (touchReleaseAnimationTime_.IsRunning()) {
    offset += touchScale_ * feel.onTouchReleaseScaleCurve(touchReleaseAnimationTime_.Advance());
    if (touchReleaseAnimationTime_.time > feel.onTouchReleaseScaleCurve.Duration())
      touchReleaseAnimationTime_.Stop();
  }
  // Runs beside the touch and grab animations, and its offset is added to theirs.
  if (onCollisionAnimationTime_.IsRunning()) {
    const auto& curve = feel.onCollisionScaleCurve;
    offset += Vector3(curve.Evaluate(onCollisionAnimationTime_.Advance()) * collisionScaleFactor, 0);
    if (onCollisionAnimationTime_.time > std::max(curve.x.Duration(), curve.y.Duration()))
      onCollisionAnimationTime_.Stop();
  }
  if (grabAnimationTime_.IsRunning()) {
    grabScale_ = Vector3(feel.onGrabScaleCurve.Evaluate(grabAnimationTime_.Advance()), 0);
    offset += grabScale_;
  } else if (grabReleaseAnimationTime_.IsRunning()) {
    offset += grabScale_ * feel.onGrabReleaseScaleCurve(grabReleaseAnimationTime_.Advance());
    if (grabReleaseAnimationTime_.time > feel.onGrabReleaseScaleCurve.Duration()) {
      grabReleaseAnimationTime_.Stop();
      grabScale_ = {};
    }
  }
  return offset;
}

// All that is held sways in step.
void KitchenToy::Dance() {
  // About a sixth of the way in a frame at 60 frames a second; a frame of 0.1 seconds or more goes
  // straight to the goal.
  const float share = Clamp01(10 * Time::DeltaTime());
  float sign = 1;
  // A toy held upside down against the hand turns the other way. The tentacle list can be read
  // here because IsGrabbed tells that its twin list isn't empty.
  if (IsGrabbed() && Dot(connectedTentacles.front()->HandUp(), graphicsPivot->Up()) < 0) sign = -1;
  bobbingWeight_ = Lerp(bobbingWeight_, IsGrabbed() ? 1 : 0, share);
  bobbingLerpedSign_ = Lerp(bobbingLerpedSign_, sign, share);
  const float degrees = toyManager_->bobbingRotationCurve(static_cast<float>(Time::Now()));
  // Starts from the original rotation, so a weight that fades to 0 brings the toy back to it.
  graphicsPivot->SetLocalRotation(
      originalGraphicsLocalRotation_ *
      Quaternion::AngleAxis(bobbingLerpedSign_ * bobbingWeight_ * degrees, {0, 0, 1}));
}

void KitchenToy::PlaySwoosh() const {
  // Only speed to the right raises the note: 0.5 gives 2, 1 or more gives 4, and any move to the
  // left gives 0.
  const float note = 4 * Clamp01(rigidbody_->Velocity().x);
  AudioManager::PlayEffect(Sound(&KitchenAudioHub::swooshEffect), Owner().Position(),
                           AudioManager::kOwnVolume, Utils::ComputeNotePitch(note));
}

void KitchenToy::OnContactBegin(const Contact2D& contact) {
  // A contact can come before Setup has found the manager, which both the sound and its volume
  // need.
  if (!toyManager_) return;
  PlayCollision(contact);
  // A bounce that is running isn't started again, or quick contacts would hold it at its
  // beginning.
  if (contact.relativeVelocity.Length() > 0.5f && !onCollisionAnimationTime_.IsRunning())
    onCollisionAnimationTime_.Start();
}

void KitchenToy::PlayCollision(const Contact2D& contact) {
  const Ref<KitchenToy> other = toyManager_->GetToy(*contact.other);
  // Against a blob or a trunk a plain toy stays silent, so that one knock isn't heard from both
  // sides.
  const bool isHeardFromOther = other && (other->IsNode() || other->Get<KitchenVacuum>());
  if (IsNode() || isHeardFromOther || !collisionSoundEffect) return;
  // With the default curve a speed up to 2 gives 0 and no sound; 6 gives 0.4, which an effect
  // volume of 0.5 brings to 0.2.
  const float volume = toyManager_->soundToVelocityCurve(contact.relativeVelocity.Length()) *
                       collisionSoundEffect->GetVolume();
  if (volume <= 0 || Time::Now() - lastSoundEffectTriggerTime_ <= 0.1) return;
  // Noted even if the manager's limit is used up and nothing is heard, so this toy still waits 0.1
  // seconds before it asks again.
  lastSoundEffectTriggerTime_ = Time::Now();
  toyManager_->PlayLimitedCollisionEffect(collisionSoundEffect, volume, Owner());
}

// --- Fingers

bool KitchenToy::HasTouch() const { return node ? node->HasTouch() : hasTouch_; }

void KitchenToy::OnDragStart(const Vector3&, ObjectDragger&) {
  if (IsNode()) return;
  hasTouch_ = true;
  // A second finger finds the clock running, and neither restarts the animation nor repeats the
  // sound.
  if (!touchAnimationTime_.IsRunning()) {
    touchAnimationTime_.Start();
    AudioManager::PlayEffect(pickUpSoundEffect, Owner().Position());
  }
  touchReleaseAnimationTime_.Stop();
  for (const auto& tentacle : connectedTentacles) tentacle->OnToyDragStart();
}

// Whoever hangs on many others follows more softly.
void KitchenToy::OnDragUpdate(const Vector3&, ObjectDragger&) {
  if (!dragJoint_) return;
  const Curve& softness = Kitchen::Instance()->nodesManager->weightToFrequencyMultiplierCurve;
  dragJoint_->SetFrequency(originalFrequency_ * (group ? softness(group->liftingWeight) : 1));
  if (!isDispensible) return;
  hasTouch_ = true;  // also when another finger has just let go of it
  dragJoint_->SetEnabled(true);
}

void KitchenToy::OnDragEnd(const Vector3&, ObjectDragger&) {
  if (toyShape != ToyShapeEnum::None) Tracking::CatchTouches(NameOf(toyShape));
  // Stands before the return for blobs, because OnDragUpdate changes their frequency too.
  if (dragJoint_) dragJoint_->SetFrequency(originalFrequency_);
  if (rigidbody_->Velocity().Length() > 3) PlaySwoosh();
  if (IsNode()) return;
  hasTouch_ = false;
  if (!touchReleaseAnimationTime_.IsRunning()) {
    // The press clock has to stop, as ScaleOffset looks at the release clock only when it doesn't
    // run.
    touchAnimationTime_.Stop();
    touchReleaseAnimationTime_.Start();
    const float pitch = toyShape == ToyShapeEnum::Ukelele
                            ? Utils::ComputeNotePitch(static_cast<float>(Random::Range(0, 4)))
                            : Toolkit::kOwnPitch;
    AudioManager::PlayEffect(releaseSoundEffect, Owner().Position(), AudioManager::kOwnVolume, pitch);
  }
  // Tentacles are told before CountTaps, which may free the toy and empty this very list.
  for (const auto& tentacle : connectedTentacles) tentacle->OnToyDragEnd();
  CountTaps();
}

// Twice: it gets free. Once: what drives it turns round or stops.
void KitchenToy::CountTaps() {
  // Every release counts, however long the touch was; -1 means there was none yet. If a tap may
  // last 0.3 seconds, two releases less than 0.45 seconds apart make a pair.
  const bool isQuick = lastTapTime_ >= 0 && Time::Now() - lastTapTime_ < 1.5f * STTouch::timeForTap;
  lastTapTime_ = Time::Now();
  tapCount_ = isQuick ? tapCount_ + 1 : 1;
  if (isQuick) return DisconnectFromJoints();
  for (const Ref<Joint2D>& joint : joints_) {
    if (Ref<WheelJoint2D> wheel = joint.As<WheelJoint2D>()) {
      // The motor is a copy, so the turned speed has no effect until it is set again.
      JointMotor2D motor = wheel->Motor();
      motor.speed = -motor.speed;
      wheel->SetMotor(motor);
    } else if (Ref<HingeJoint2D> hinge = joint.As<HingeJoint2D>()) {
      hinge->SetUseMotor(!hinge->UseMotor());
      // A hinge that loses its motor keeps half its spin and runs down instead of stopping dead.
      if (!hinge->UseMotor()) rigidbody_->SetAngularVelocity(rigidbody_->AngularVelocity() / 2);
    }
  }
}

// --- Who reaches for it

void KitchenToy::GrabTick(KitchenToy& grabbing) {
  if (grabbingToy_ != &grabbing) {
    // Set before OnGrabStart, which passes this toy on to the node.
    grabbingToy_ = &grabbing;
    OnGrabStart();
  }
  isGrabbingTarget_ = true;
  grabbingTime_ = isGrabbing_ ? grabbingTime_ + Time::DeltaTime() : 0;
  isGrabbing_ = true;
  if (node) node->OnGrabUpdate(grabbing);
}

void KitchenToy::OnGrabStart() {
  if (node) return node->OnGrabStart(*grabbingToy_);
  if (grabAnimationTime_.IsRunning()) return;
  grabAnimationTime_.Start();
  grabReleaseAnimationTime_.Stop();
}

void KitchenToy::OnGrabEnd() {
  // A blob without a grabber falls through to the clocks below, as there is nobody to name to its
  // node.
  if (node && grabbingToy_) return node->OnGrabEnd(*grabbingToy_);
  if (grabReleaseAnimationTime_.IsRunning()) return;
  grabAnimationTime_.Stop();
  grabReleaseAnimationTime_.Start();
}

bool KitchenToy::IsPulledBy(const KitchenMonsterTentacle& tentacle) const {
  if (hasTouch_ || (node && node->HasTouch())) return true;
  // The tentacle that asks is left out, or its own pull would count as somebody else's.
  return std::ranges::any_of(connectedTentacles,
                             [&](const auto& other) { return other != &tentacle && other->IsNodePulled(); });
}

bool KitchenToy::IsAvailableForRecycling() const {
  return isDispensible && !hasTouch_ && !isGrabbing_ && !isGrabbingTarget_ && !group && !IsNode();
}

// --- Joints

void KitchenToy::ConnectToJoint(Ref<Joint2D> joint, KitchenNodeMonster& holder,
                                KitchenMonsterTentacle& tentacle) {
  // All three lists grow here together, in the same order, which ReleaseFromJoint relies on to
  // find the joint by its tentacle's index.
  joint->SetConnectedBody(rigidbody_);
  joints_.push_back(std::move(joint));
  connectedNodes.emplace_back(&holder);
  connectedTentacles.emplace_back(&tentacle);
}

void KitchenToy::ReleaseFromJoint(KitchenNodeMonster& holder, KitchenMonsterTentacle& tentacle, bool pulled) {
  const auto found = std::ranges::find(connectedTentacles, &tentacle);
  if (found != connectedTentacles.end()) {
    const auto index = found - connectedTentacles.begin();
    tentacle.ReleaseToy();
    Destroy(joints_[static_cast<size_t>(index)]);
    joints_.erase(joints_.begin() + index);
    connectedNodes.erase(connectedNodes.begin() + index);
    connectedTentacles.erase(found);
    releaseTimer_ = kGrabPause;
    // The group is emptied before the manager works on the old one. Afterwards the toy takes its
    // node's group, or that of its first remaining holder.
    holder.Manager().UpdateGroup(std::exchange(group, nullptr));
    if (node)
      group = node->group;
    else if (IsGrabbed())
      group = connectedNodes.front()->group;
  }
  // Comes last, so that whatever overrides OnToyImpact finds the lists and the group up to date.
  if (pulled) OnToyImpact(true);
}

void KitchenToy::DisconnectFromJoints() {
  // A toy that nobody holds isn't thrown, so a double tap on a free one leaves its speed alone.
  if (joints_.empty()) return;
  // Starts upward, so holders that cancel out still give a way to fly: ways of (2, 0) and (-2, 0)
  // add up to nothing and leave (0, 1).
  Vector2 direction(0, 1);
  for (const Ref<Joint2D>& joint : joints_) {
    if (!joint) continue;
    const Vector2 way = Owner().Position().XY() - joint->Owner().Position().XY();
    // The way leads from holder to toy, so the minus pushes the holder off, and harder the farther
    // away it is.
    joint->Owner().Get<Rigidbody2D>()->AddForceAtPosition(way * -100, Owner().Position().XY(),
                                                          ForceMode2D::kImpulse);
    Destroy(joint);
    direction += way;
  }
  joints_.clear();
  for (const auto& tentacle : connectedTentacles) tentacle->ReleaseToy();
  connectedTentacles.clear();
  connectedNodes.clear();
  direction = direction.Normalized();
  rigidbody_->SetVelocity(rigidbody_->Velocity() + direction * Random::Range(10.0f, 20.0f));
  const float spin = Random::Range(10.0f, 20.0f) * (direction.x >= 0 ? 1 : -1);
  rigidbody_->SetAngularVelocity(rigidbody_->AngularVelocity() + spin);
  releaseTimer_ = kGrabPause;
  // When the scene ends, the toy may be disabled after the kitchen has gone.
  if (const Ref<Kitchen> kitchen = Kitchen::Instance())
    kitchen->nodesManager->UpdateGroup(std::exchange(group, nullptr));
}

void KitchenToy::OnImpactToyGroupGroup() {
  OnToyImpact(false);
  if (!group) return;
  // Both loops run over copies, because an impact may make a blob let go and change the lists. A
  // toy held by two tentacles is told twice.
  for (const auto& member : std::vector(group->monsterNodes))
    for (const auto& tentacle : std::vector(member->tentacles))
      if (const Ref<KitchenToy> held = tentacle->GetGrabbedToy()) held->OnToyImpact(false);
}

// --- All of them

void KitchenToysManager::Fields(FieldVisitor& f) {
  f("onTouchPressScaleCurve", onTouchPressScaleCurve),
      f("onTouchReleaseScaleCurve", onTouchReleaseScaleCurve);
  f("onTouchPressWhenGrabbedScaleCurve", onTouchPressWhenGrabbedScaleCurve);
  f("onCollisionScaleCurve", onCollisionScaleCurve), f("onGrabScaleCurve", onGrabScaleCurve);
  f("onGrabReleaseScaleCurve", onGrabReleaseScaleCurve), f("bobbingRotationCurve", bobbingRotationCurve);
  f("soundToVelocityCurve", soundToVelocityCurve);
}

void KitchenToysManager::Tick() {
  resetCollisionCounterTimer_ -= Time::DeltaTime();
  // The first Tick already fills the allowance, then one follows about every second. What is left
  // over isn't carried on.
  if (resetCollisionCounterTimer_ >= 0) return;
  availableCollisions_ = MAX_COLLISIONS_PER_SECOND;
  resetCollisionCounterTimer_ = 1;
}

Ref<KitchenToy> KitchenToysManager::GetToy(const Collider2D& collider) const {
  const Rigidbody2D* body = collider.AttachedBody();
  // The collider may sit on a child, so the toy is looked up on the object that has the body.
  return (body ? body->Owner() : collider.Owner()).Get<KitchenToy>();
}

void KitchenToysManager::PlayLimitedCollisionEffect(const AudioManager::Effect& effect, float volume,
                                                    const SceneObject& place) {
  // A sound beyond the limit is dropped, not kept for later.
  if (availableCollisions_ <= 0) return;
  --availableCollisions_;
  AudioManager::PlayEffect(effect, place.Position(), volume);
}

}  // namespace Creakhall
