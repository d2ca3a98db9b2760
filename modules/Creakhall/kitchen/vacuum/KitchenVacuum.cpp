/*
 * Runs a trunk that either sucks or blows, depending on vacuumDirection. A drag switches it on,
 * and FixedTick ramps a signed speed, positive for sucking and negative for blowing, from which
 * the forces follow. Sucking pulls things in until one gets stuck in the mouth; Tick then has it
 * sucked in until it is switched off, and a blob goes to the big monster. Blowing takes blobs from
 * the monster and shoots them out. Both ways end in UnCloggObject, which clears the shared state
 * of the thing in the mouth.
 */
#include "modules/Creakhall/kitchen/vacuum/KitchenVacuum.h"

#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/physics2d/Physics2D.h"
#include "modules/Creakhall/cameras/CameraController.h"
#include "modules/Creakhall/game/Tracking.h"
#include "modules/Creakhall/game/Utils.h"
#include "modules/Creakhall/kitchen/Kitchen.h"
#include "modules/Creakhall/saves/Achievements.h"

using namespace engine;

namespace Creakhall {

static float DegreesBetween(Vector2 a, Vector2 b) {
  const float lengths = a.Length() * b.Length();
  // A vector without length counts as 0 degrees, and the clamp keeps rounding from pushing the
  // cosine out of the range of acos.
  return lengths > 0 ? std::acos(Clamp(Dot(a, b) / lengths, -1.0f, 1.0f)) / kDegToRad : 0;
}

void KitchenVacuum::Fields(FieldVisitor& f) {
  f("jointAnchour", jointAnchour), f("nozzleTip", nozzleTip), f("vacuumDirection", vacuumDirection);
  f("vacuumMask", vacuumMask), f("blowCollisionMask", blowCollisionMask), f("vacuumForce", vacuumForce);
  f("vacuumDistance", vacuumDistance), f("vacuumForceDistanceDecrease", vacuumForceDistanceDecrease);
  f("vacuumForceAngleDecrease", vacuumForceAngleDecrease), f("speedUpCurve", speedUpCurve);
  f("speedUpTime", speedUpTime), f("cloggingDistance", cloggingDistance);
  f("cloggingForceFactor", cloggingForceFactor), f("nozzle3DPivot", nozzle3DPivot);
  f("suctionInBulgeAnimationCurve", suctionInBulgeAnimationCurve);
  f("blowOutAnimationCurve", blowOutAnimationCurve), f("shootFrequencyRange", shootFrequencyRange);
  f("shootOutStrength", shootOutStrength), f("recoilStrength", recoilStrength);
  f("blowAreaStrength", blowAreaStrength);
  f("vacuumHose", vacuumHose), f("vaccumSuctionRenderer", vaccumSuctionRenderer);
  f("vacuumParticles", vacuumParticles);
}

void KitchenVacuum::Init() {
  for (Toolkit::SubComponent* part :
       std::initializer_list<Toolkit::SubComponent*>{&vacuumHose, &vaccumSuctionRenderer, &vacuumParticles})
    AddSubComponent(*part);
}

void KitchenVacuum::Setup() {
  rigidbody_ = Get<Rigidbody2D>();
  toy_ = Get<KitchenToy>();
  Hang();
  // Held still until LateSetup lets it go, so that it does not start swinging during setup.
  rigidbody_->SetIsKinematic(true);
}

// Where it hangs differs with the screen.
void KitchenVacuum::Hang() {
  const Ref<SpringJoint2D> spring = Get<SpringJoint2D>();
  const Vector2 place = jointAnchour->Position().XY();
  // Tick calls this every frame, so the joint is only touched when the place has really changed.
  if (Distance(spring->ConnectedAnchor(), place) > 0.001f) spring->SetConnectedAnchor(place);
}

// It swings into its place.
void KitchenVacuum::LateSetup() {
  rigidbody_->SetIsKinematic(false);
  // Set off its resting place by half a unit, the blower sideways and tilted as well, so that the
  // spring has something to pull back.
  rigidbody_->SetPosition(rigidbody_->Position() + (Sucks() ? Vector2(0, -0.5f) : Vector2(0.5f, -0.5f)));
  rigidbody_->SetRotation(Sucks() ? 0 : 45);
}

void KitchenVacuum::OnContactBegin(const Contact2D&) { lastHitTime_ = Time::Now(); }

// --- Fingers

bool KitchenVacuum::IsInterestedInTouch(const Toolkit::STTouch&) {
  return Kitchen::Instance()->cameraController->GetCameraTargetID() == 0;
}

Vector3 KitchenVacuum::LimitDraggerPosition(const Vector3& dragPosition) {
  return dragPosition + nozzleTip->Forward() * 0.1f;
}

void KitchenVacuum::OnDragStart(const Vector3&, ObjectDragger& dragger) {
  hasTouch_ = isVacuumOn_ = true;
  vacuumState_ = vacuumDirection;
  // Only the blower owes a blob, and only if the monster has one at this moment. OnDragEnd uses
  // this to keep it running after a tap.
  isPendingToThrowNode_ = !Sucks() && Kitchen::Instance()->bigMonster->HasNodes();
  dragger.defaultTouchOffset.y = 0;
  // Below zero, so SpitOut starts on the first blob without waiting.
  blowOutTimer_ = -0.1f;
  toy_->DisconnectFromJoints();
  Tracking::CatchTouches(Sucks() ? "Vacuum" : "Blower");
  AudioManager::PlayEffect(
      Sound(Sucks() ? &KitchenAudioHub::vacuumHoseGrab : &KitchenAudioHub::birtHoseGrab));
}

void KitchenVacuum::OnDragEnd(const Vector3&, ObjectDragger& dragger) {
  hasTouch_ = false;
  // After a tap it goes on until somebody has come out.
  if (isPendingToThrowNode_ && dragger.IsTapped()) return;
  isPendingToThrowNode_ = false;
  SwitchOff();
}

// The state ends at once but the speed does not: RampSpeed brings it down, so the pull or the wind
// fades out.
void KitchenVacuum::SwitchOff() {
  AudioManager::PlayEffect(
      Sound(Sucks() ? &KitchenAudioHub::vacuumHoseRelease : &KitchenAudioHub::birthHoseRelease));
  isVacuumOn_ = false;
  vacuumState_ = VacuumStates::None;
  UnCloggObject(false);
}

// --- Every step

void KitchenVacuum::RampSpeed() {
  const float goal = vacuumState_ == VacuumStates::None ? 0 : vacuumState_ == VacuumStates::Suck ? 1 : -1;
  // With a speedUpTime of 0.5, it takes half a second from standstill to full speed, and as long
  // back.
  vacuumSpeed_ = MoveTowards(vacuumSpeed_, goal, Time::FixedDeltaTime() / speedUpTime);
}

void KitchenVacuum::FixedTick() {
  RampSpeed();
  if (vacuumSpeed_ > 0) Suck();
  if (vacuumSpeed_ < 0) Blow();
  // Called at standstill too, since it also switches the winds off again.
  if (!Sucks()) BlowArea();
  if (cloggingCollider_) MoveClogged();
}

// Each thing between halves the pull.
int KitchenVacuum::CountBetween(const Collider2D& collider, Vector2 way, float distance,
                                uint32_t layers) const {
  std::array<RaycastHit2D, 8> hits;
  const int count =
      Physics2D::Raycast(collider.GetBounds().center.XY(), way, distance, hits, {.layers = layers});
  // The ray starts in the middle of the thing itself, so its own collider has to be left out, and
  // the trunk's as well.
  return static_cast<int>(std::count_if(hits.begin(), hits.begin() + count, [&](const RaycastHit2D& hit) {
    return hit.collider != &collider && &hit.collider->Owner() != &Owner();
  }));
}

// Neither the two trunks nor what says no.
bool KitchenVacuum::Moves(const Collider2D& collider) {
  // Something without a body cannot take a force, and the callers use AttachedBody without asking
  // again. What does not implement IKitchenVacuumable can be moved.
  if (!collider.AttachedBody() || collider.Owner().Get<KitchenVacuum>()) return false;
  const Ref<IKitchenVacuumable> own = collider.Owner().Get<IKitchenVacuumable>();
  return !own || own->Vacuumable();
}

void KitchenVacuum::Suck() {
  const Vector3 tip = nozzleTip->Position(), forward = nozzleTip->Forward();
  if (const auto& drops = Kitchen::Instance()->stickyParticles)
    drops->AttractParticles((tip + forward).XY(), *nozzleTip, vacuumDistance);
  std::array<Ref<Collider2D>, 8> found;
  // The circle begins at the nozzle and ends at vacuumDistance: for a distance of 4 it has a
  // radius of 2 and its middle 2 units ahead.
  const float radius = vacuumDistance / 2;
  const int count =
      Physics2D::OverlapCircle((tip + forward * radius).XY(), radius, found, {.layers = vacuumMask});
  for (int i = 0; i < count; ++i) {
    Collider2D& collider = *found[static_cast<size_t>(i)];
    if (!Moves(collider)) continue;
    const Vector2 middle = collider.GetBounds().center.XY(), way = (tip.XY() - middle).Normalized();
    // Measured to about the edge, with half the diagonal of the bounds taken off. A thing with
    // extents of 0.3 and 0.4 whose middle is 2 units away is at 1.5; close to the nozzle this can
    // be negative.
    const float distance = Distance(middle, tip.XY()) - collider.GetBounds().extents.XY().Length();
    // Only one thing gets stuck at a time, and only while the trunk is on; as the speed fades out
    // it still pulls but catches nothing.
    if (isVacuumOn_ && distance < cloggingDistance && !IsClogged()) {
      CloggObject(collider);
      continue;
    }
    // The way leads to the nozzle, so forward is turned round: what lies straight ahead is at 0
    // degrees.
    const float degrees = DegreesBetween(forward.XY() * -1, way);
    // All factors multiply, so any of them at zero stops the pull. Two things in between leave a
    // quarter of it.
    const float force =
        GetVacuumSpeedModifier() * vacuumForce *
        std::pow(0.5f, static_cast<float>(CountBetween(collider, way, distance, vacuumMask))) *
        GetCloggingForceFactor() * vacuumForceDistanceDecrease(distance) * vacuumForceAngleDecrease(degrees);
    collider.AttachedBody()->AddForceAtPosition(way * force, tip.XY());  // which turns what is bottom-heavy
  }
}

void KitchenVacuum::BlowAway(Collider2D& collider, const Vector3& end, bool hitsWall) const {
  const Vector3 tip = nozzleTip->Position(), forward = nozzleTip->Forward();
  const Vector2 middle = collider.GetBounds().center.XY(), beyond = middle - end.XY();
  // With a wall in the stream, or for what lies past its end, the push goes out from the end point
  // instead of the nozzle, so things are driven apart where the wind arrives.
  const bool isBeyond = hitsWall || DegreesBetween(forward.XY(), beyond) < 90;
  const Vector2 way = (isBeyond ? beyond : middle - tip.XY()).Normalized();
  const float distance =
      isBeyond ? beyond.Length() : Distance(middle, tip.XY()) - collider.GetBounds().extents.XY().Length();
  // The count looks back against the push, towards where the wind comes from. Past the end the
  // distance curve is read at 1 minus the distance, so 0.4 units off means 0.6.
  float force =
      GetVacuumSpeedModifier() * vacuumForce * GetCloggingForceFactor() *
      std::pow(0.5f, static_cast<float>(CountBetween(collider, way * -1, distance, blowCollisionMask)));
  // What flies past the end of the stream is on the curve's other side.
  force *= isBeyond ? vacuumForceDistanceDecrease(1 - distance)
                    : vacuumForceDistanceDecrease(distance) *
                          vacuumForceAngleDecrease(DegreesBetween(forward.XY(), way));
  collider.AttachedBody()->AddForceAtPosition(way * force, isBeyond ? end.XY() : tip.XY());
}

// A wind goes through the whole room, the weaker the higher the trunk is held.
void KitchenVacuum::BlowArea() const {
  // At a height of 3 the wind is halved, from 6 upwards there is none. The last factor leaves it
  // out unless the trunk is really blowing.
  const float share = Clamp01(GetVacuumSpeedModifier()) * GetCloggingForceFactor() *
                      (1 - Clamp01(nozzleTip->Position().y / 6)) * (vacuumSpeed_ < 0 ? 1 : 0);
  for (const Ref<AreaEffector2D>& wind : Kitchen::Instance()->blowAreaEffectors) {
    wind->forceVariation = blowAreaStrength * share;
    wind->forceAngle = 90 + 28.64789f * nozzleTip->Forward().x;
    wind->Owner().SetActive(share > 0.01f);
  }
}

void KitchenVacuum::Blow() {
  const Vector3 tip = nozzleTip->Position(), forward = nozzleTip->Forward();
  if (const auto& drops = Kitchen::Instance()->stickyParticles)
    drops->WobbleParticles(tip.XY(), vacuumDistance);
  const RaycastHit2D wall =
      Physics2D::Raycast(tip.XY(), forward.XY(), vacuumDistance, {.layers = blowCollisionMask});
  // The stream ends at the first wall, or at full distance if there is none.
  const Vector3 end = wall ? Vector3(wall.point, 0) : tip + forward * vacuumDistance;
  std::array<Ref<Collider2D>, 8> found;
  // Reaches from the nozzle to twice vacuumDistance, so that it also finds what lies beyond the
  // end of the stream.
  const int count = Physics2D::OverlapCircle((tip + forward * vacuumDistance).XY(), vacuumDistance, found,
                                             {.layers = vacuumMask});
  for (int i = 0; i < count; ++i) {
    Collider2D& collider = *found[static_cast<size_t>(i)];
    if (Moves(collider)) BlowAway(collider, end, static_cast<bool>(wall));
  }
  // Once switched off, the fading wind still pushes but no further blob is started.
  if (vacuumState_ == VacuumStates::Blow) SpitOut();
}

// --- Who comes out

void KitchenVacuum::SpitOut() {
  // Goes through its stages over many steps: wait for the timer, put a bulge into the hose, move
  // it along the curve, and shoot when the curve has run out. hosePoint_ tells whether a bulge is
  // under way.
  if (blowOutTimer_ > 0) blowOutTimer_ -= Time::FixedDeltaTime();
  if (blowOutTimer_ >= 0) return;
  if (!hosePoint_) {
    if (!Kitchen::Instance()->bigMonster->HasNodes()) return;
    hosePoint_ = vacuumHose.AddPoint(0.8f, false);
    blowOutAnimationTime_ = 0;
    return;
  }
  blowOutAnimationTime_ += Time::FixedDeltaTime();
  hosePoint_->SetTime(blowOutAnimationCurve(blowOutAnimationTime_));
  if (blowOutAnimationTime_ <= blowOutAnimationCurve.Duration()) return;
  // The bulge shrinks away by itself from here; letting go of it makes room for the next one.
  hosePoint_->scaleTarget = 0;
  hosePoint_->speed = 4;
  hosePoint_ = nullptr;
  ShootOut();
}

// The number picks the sound in the hub's lists. Without a node, as for a toy, it is 0.
static std::pair<size_t, Achievements::BlobType> KindOf(const KitchenNodeMonster* node) {
  if (node && node->nodeShape == NodeShapeEnum::Sphere) return {1, Achievements::BlobType::M};
  if (node && node->nodeShape == NodeShapeEnum::Heavy) return {2, Achievements::BlobType::L};
  return {0, Achievements::BlobType::R};
}

static void PlayOf(const std::vector<AudioManager::Effect>& effects, size_t index) {
  // A list that is too short just means no sound.
  if (index < effects.size()) AudioManager::PlayEffect(effects[index]);
}

void KitchenVacuum::ShootOut() {
  const Ref<KitchenNodeMonster> node = Kitchen::Instance()->bigMonster->Get();
  // The monster was asked before the bulge set off, so by now it may have nobody left.
  if (!node) return;
  node->EnablePhysics();
  const float size = node->GetToy().Collider().GetBounds().extents.XY().Length();
  // Set in front of the mouth by 1.2 times its half diagonal, so that it starts clear of the
  // nozzle: 0.5 gives 0.6 units. Its depth goes to zero.
  node->ResetAtPosition(Vector3((nozzleTip->Position() + nozzleTip->Forward() * (1.2f * size)).XY(), 0),
                        false);
  // Entered as if it were stuck, so that UnCloggObject gives it the same push and recoil as
  // anything else that leaves the mouth.
  cloggingCollider_ = &node->GetToy().Collider();
  cloggingTime_ = 0;
  const auto [sound, type] = KindOf(node.Get());
  Achievements::CheckBlobUsage(type, false, true);
  if (const Ref<KitchenAudioHub> hub = HubOf<KitchenAudioHub>()) PlayOf(hub->birthHoseShootOut, sound);
  Log::Info("[Kitchen] A blob comes out of the trunk");
  UnCloggObject(true);
  blowOutTimer_ = Utils::Range(shootFrequencyRange);
  // A tap is owed a single blob, after which the trunk switches itself off. With a finger on it,
  // or nothing owed, it goes on. The flag is cleared either way.
  if (!std::exchange(isPendingToThrowNode_, false) || hasTouch_) return;
  SwitchOff();
}

// --- Who goes in

void KitchenVacuum::CloggObject(Collider2D& collider) {
  cloggingColliderSize_ = 2 * collider.GetBounds().extents.XY().Length();
  // Half size at least and full size from a diagonal of 2 upwards; a diagonal of 1 gives 0.75.
  const float scale = 0.5f + 0.5f * std::min(cloggingColliderSize_ / 2, 1.0f);
  if (!hosePoint_) hosePoint_ = vacuumHose.AddPoint(scale, true);
  if (hosePoint_) hosePoint_->scaleTarget = scale;
  cloggingCollider_ = &collider;
  SceneObject& object = collider.AttachedBody()->Owner();
  if (const Ref<KitchenToy> toy = object.Get<KitchenToy>()) {
    toy->DisconnectFromJoints();
    toy->EnableColliders(false);
  }
  // Taken out of the physics, because MoveClogged now sets its place directly and forces would
  // work against that.
  object.Get<Rigidbody2D>()->SetIsKinematic(true);
  object.Get<Rigidbody2D>()->SetSimulated(false);
  cloggingTime_ = 0;
  cloggingStartPosition_ = object.Position();
  cloggingStartRotation_ = object.Rotation();
  const Ref<ISuctionable> own = object.Get<ISuctionable>();
  // Things without a way of their own to be sucked in are handled by the renderer. The pointer
  // goes with cloggingCollider_, and both are cleared together.
  iSuctionable_ = own ? &*own : vaccumSuctionRenderer.OnSuctionStart(object);
}

void KitchenVacuum::MoveClogged() {
  cloggingTime_ += Time::FixedDeltaTime();
  // Reaches the nozzle in 0.2 seconds, halfway after 0.1, and from then on stays on it however the
  // trunk swings.
  const float share = Clamp01(cloggingTime_ / 0.2f);
  SceneObject& object = cloggingCollider_->Owner();
  object.SetPosition(Lerp(cloggingStartPosition_, nozzleTip->Position(), share));
  object.SetRotation(
      Slerp(cloggingStartRotation_, Quaternion::FromTo({0, 1, 0}, nozzleTip->Forward()), share));
}

void KitchenVacuum::Swallow() {
  // Being switched off is the sign that it is through; until then it is told the nozzle's place
  // every frame and nothing below happens.
  if (cloggingCollider_->Owner().IsActive())
    return iSuctionable_->Suction(nozzleTip->Position(), nozzleTip->Forward());
  const Ref<KitchenNodeMonster> node = cloggingCollider_->Owner().Get<KitchenNodeMonster>();
  if (node) Kitchen::Instance()->bigMonster->Add(*node);
  if (hosePoint_) {
    hosePoint_->scaleTarget = 0.5f + 0.5f * std::min(cloggingColliderSize_ / 2, 1.0f);
    // The bulge travels on alone along the curve, and hosePoint_ is freed for the next catch.
    hosePoint_->FollowCurve(suctionInBulgeAnimationCurve);
    hosePoint_ = nullptr;
  }
  const Ref<KitchenAudioHub> hub = HubOf<KitchenAudioHub>();
  if (hub) PlayOf(hub->vacuumHoseAbsorb, KindOf(node.Get()).first);
  Log::Info(node ? "[Kitchen] The trunk swallows a blob" : "[Kitchen] The trunk swallows a toy");
  UnCloggObject(true);
}

// Used for three endings: let go, swallowed and shot out. With nothing stuck, it only deals with
// the bulge.
void KitchenVacuum::UnCloggObject(bool swallowed) {
  if (cloggingCollider_) {
    SceneObject& object = cloggingCollider_->Owner();
    const Ref<Rigidbody2D> body = object.Get<Rigidbody2D>();
    Vector3 place = object.Position();
    place.z = 0;
    const bool isBlob = static_cast<bool>(object.Get<KitchenNodeMonster>());
    if (!isBlob) vaccumSuctionRenderer.OnSuctionEnd();
    // A toy gets its colliders and physics back even when swallowed, since CloggObject took them
    // away. A blob is left out if it was swallowed, which is also how ShootOut calls this, having
    // restored its physics already.
    if (!isBlob || !swallowed) {
      object.SetPosition(place);
      if (const Ref<KitchenToy> toy = object.Get<KitchenToy>()) toy->EnableColliders(true);
      body->SetSimulated(true);
      body->SetIsKinematic(false);
    }
    // Tells what leaves through the mouth from what has gone in: a swallowed thing is inactive and
    // gets no push.
    const bool comesOut = object.IsActive() && body->Simulated();
    if (comesOut) {
      body->AddForce(nozzleTip->Forward().XY() * shootOutStrength, ForceMode2D::kImpulse);
      if (isVacuumOn_) {
        rigidbody_->AddForce(nozzleTip->Forward().XY() * -recoilStrength, ForceMode2D::kImpulse);
        if (const Ref<KitchenAudioHub> hub = HubOf<KitchenAudioHub>()) PlayOf(hub->birthHoseShootOut, 0);
      }
    }
    cloggingCollider_ = nullptr;
    iSuctionable_ = nullptr;
  }
  // What was not swallowed sends its bulge back the way it came, shrinking.
  if (!swallowed && hosePoint_) {
    hosePoint_->scaleTarget = 0;
    hosePoint_->InvertDirection();
  }
  hosePoint_ = nullptr;
}

// --- Every frame

void KitchenVacuum::Tick() {
  if (isVacuumOn_) PlayLoop();
  Hang();
  TurnMuzzle();
  // Swallow reads both pointers, so the second must not outlast the first.
  if (!cloggingCollider_) iSuctionable_ = nullptr;
  if (iSuctionable_) Swallow();
}

void KitchenVacuum::PlayLoop() {
  const float volume =
      Sucks() ? (IsClogged() ? 0.5f : 1) : std::max(blowOutAnimationCurve(blowOutAnimationTime_), 0.6f);
  const auto loop =
      Sound(Sucks() ? &KitchenAudioHub::vacuumHoseSuckingLoop : &KitchenAudioHub::birthHoseBlowLoop);
  loop_ = AudioManager::PlayLoop(loop, loop_, 0.0f, volume * GetVacuumSpeedModifier());
}

// Its end hangs from the ceiling; its mouth turns to what is stuck in it.
void KitchenVacuum::TurnMuzzle() {
  const Vector2 way = (jointAnchour->Position() - Owner().Position()).XY();
  // Turns its upper side to the anchor: straight above is 0 degrees, and an anchor to its right
  // gives -90.
  rigidbody_->SetRotation(std::atan2(-way.x, way.y) / kDegToRad);
  if (!nozzle3DPivot) return;
  const Quaternion rest = nozzle3DPivot->Parent()->Rotation();
  Quaternion goal = rest;
  if (cloggingCollider_) {
    const Vector3 look = cloggingCollider_->Owner().Position() - nozzle3DPivot->Position();
    // Too close to the pivot there is no steady direction, and the mouth would jitter. Otherwise
    // it goes about a third of the way: 40 degrees off means a turn of 14.
    if (look.XY().Length() > 0.1f)
      goal = Slerp(rest, Quaternion::FromTo(rest * Vector3(0, 1, 0), look.Normalized()) * rest, 0.35f);
  }
  const float rate = cloggingCollider_ ? 30 : 20;
  // Covers a share of the rest each frame, half of it at a rate of 30 and 60 frames a second; the
  // clamp stops long frames from overshooting.
  nozzle3DPivot->SetRotation(Slerp(nozzle3DPivot->Rotation(), goal, Clamp01(rate * Time::DeltaTime())));
}

// --- What flies in the stream

void KitchenVacuumParticles::Fields(FieldVisitor& f) {
  f("suckParticles", suckParticles), f("blowParticles", blowParticles);
}

void KitchenVacuumParticles::Setup() {
  // Read once before the first Tick, because Emit overwrites the rate and the full value would be
  // lost.
  if (suckParticles) suckParticleEmmisionMax_ = suckParticles->emission.rateOverTime.Evaluate(0, 1);
  if (blowParticles) blowParticleEmmisionMax_ = blowParticles->emission.rateOverTime.Evaluate(0, 1);
}

void KitchenVacuumParticles::Emit(const Ref<ParticleSystem>& system, float amount, float most) {
  if (!system) return;
  system->emission.rateOverTime = amount * most;
  // Play and Stop are called only when emission has to change, not every frame.
  if (system->IsEmitting() != amount > 0) amount > 0 ? system->Play() : system->Stop();
}

void KitchenVacuumParticles::Tick() {
  const float speed = vacuum->GetVacuumSpeed(), suck = Clamp01(speed), blow = Clamp01(-speed);
  // The square keeps the stream thin while the trunk speeds up: half speed gives a quarter.
  // Something in the mouth holds it at 0.4 whatever the speed.
  Emit(suckParticles, vacuum->IsClogged() && suck > 0 ? 0.4f : suck * suck, suckParticleEmmisionMax_);
  Emit(blowParticles, blow * blow, blowParticleEmmisionMax_);
}

}  // namespace Creakhall
