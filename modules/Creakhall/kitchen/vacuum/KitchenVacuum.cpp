#include "modules/Creakhall/kitchen/vacuum/KitchenVacuum.h"

#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/physics2d/Physics2D.h"
#include "modules/Creakhall/cameras/CameraController.h"
#include "modules/Creakhall/house/Tracking.h"
#include "modules/Creakhall/kitchen/Kitchen.h"
#include "modules/Creakhall/saves/Achievements.h"
#include "modules/Creakhall/utils/Utils.h"

using namespace engine;

namespace Creakhall {

static float DegreesBetween(Vector2 a, Vector2 b) {
  const float lengths = a.Length() * b.Length();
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
  _rigidbody = Get<Rigidbody2D>();
  _toy = Get<KitchenToy>();
  Hang();
  _rigidbody->SetIsKinematic(true);
}

// Where it hangs differs with the screen.
void KitchenVacuum::Hang() {
  const Ref<SpringJoint2D> spring = Get<SpringJoint2D>();
  const Vector2 place = jointAnchour->Position().XY();
  if (Distance(spring->ConnectedAnchor(), place) > 0.001f) spring->SetConnectedAnchor(place);
}

// It swings into its place.
void KitchenVacuum::LateSetup() {
  _rigidbody->SetIsKinematic(false);
  _rigidbody->SetPosition(_rigidbody->Position() + (Sucks() ? Vector2(0, -0.5f) : Vector2(0.5f, -0.5f)));
  _rigidbody->SetRotation(Sucks() ? 0 : 45);
}

void KitchenVacuum::OnContactBegin(const Contact2D&) { _lastHitTime = Time::Now(); }

// --- Fingers

bool KitchenVacuum::IsInterestedInTouch(const Toolkit::STTouch&) {
  return Kitchen::Instance()->cameraController->GetCameraTargetID() == 0;
}

Vector3 KitchenVacuum::LimitDraggerPosition(const Vector3& dragPosition) {
  return dragPosition + nozzleTip->Forward() * 0.1f;
}

void KitchenVacuum::OnDragStart(const Vector3&, ObjectDragger& dragger) {
  _hasTouch = _isVacuumOn = true;
  _vacuumState = vacuumDirection;
  _isPendingToThrowNode = !Sucks() && Kitchen::Instance()->bigMonster->HasNodes();
  dragger.defaultTouchOffset.y = 0;
  _blowOutTimer = -0.1f;
  _toy->DisconnectFromJoints();
  Tracking::CatchTouches(Sucks() ? "Vacuum" : "Blower");
  AudioManager::PlayEffect(
      Sound(Sucks() ? &KitchenAudioHub::vacuumHoseGrab : &KitchenAudioHub::birtHoseGrab));
}

void KitchenVacuum::OnDragEnd(const Vector3&, ObjectDragger& dragger) {
  _hasTouch = false;
  // After a tap it goes on until somebody has come out.
  if (_isPendingToThrowNode && dragger.IsTapped()) return;
  _isPendingToThrowNode = false;
  SwitchOff();
}

void KitchenVacuum::SwitchOff() {
  AudioManager::PlayEffect(
      Sound(Sucks() ? &KitchenAudioHub::vacuumHoseRelease : &KitchenAudioHub::birthHoseRelease));
  _isVacuumOn = false;
  _vacuumState = VacuumStates::None;
  UnCloggObject(false);
}

// --- Every step

void KitchenVacuum::RampSpeed() {
  const float goal = _vacuumState == VacuumStates::None ? 0 : _vacuumState == VacuumStates::Suck ? 1 : -1;
  _vacuumSpeed = MoveTowards(_vacuumSpeed, goal, Time::FixedDeltaTime() / speedUpTime);
}

void KitchenVacuum::FixedTick() {
  RampSpeed();
  if (_vacuumSpeed > 0) Suck();
  if (_vacuumSpeed < 0) Blow();
  if (!Sucks()) BlowArea();
  if (_cloggingCollider) MoveClogged();
}

// Each thing between halves the pull.
int KitchenVacuum::CountBetween(const Collider2D& collider, Vector2 way, float distance,
                                uint32_t layers) const {
  std::array<RaycastHit2D, 8> hits;
  const int count =
      Physics2D::Raycast(collider.GetBounds().center.XY(), way, distance, hits, {.layers = layers});
  return static_cast<int>(std::count_if(hits.begin(), hits.begin() + count, [&](const RaycastHit2D& hit) {
    return hit.collider != &collider && &hit.collider->Owner() != &Owner();
  }));
}

void KitchenVacuum::Suck() {
  const Vector3 tip = nozzleTip->Position(), forward = nozzleTip->Forward();
  if (const auto& drops = Kitchen::Instance()->stickyParticles)
    drops->AttractParticles((tip + forward).XY(), *nozzleTip, vacuumDistance);
  std::array<Ref<Collider2D>, 8> found;
  const float radius = vacuumDistance / 2;
  const int count =
      Physics2D::OverlapCircle((tip + forward * radius).XY(), radius, found, {.layers = vacuumMask});
  for (int i = 0; i < count; ++i) {
    Collider2D& collider = *found[static_cast<size_t>(i)];
    Rigidbody2D* body = collider.AttachedBody();
    if (!body || &body->Owner() == &Owner() || collider.Owner().Get<KitchenVacuum>()) continue;
    const Vector2 middle = collider.GetBounds().center.XY(), way = (tip.XY() - middle).Normalized();
    const float distance = Distance(middle, tip.XY()) - collider.GetBounds().extents.XY().Length();
    if (_isVacuumOn && distance < cloggingDistance && !IsClogged()) {
      CloggObject(collider);
      continue;
    }
    const float degrees = DegreesBetween(forward.XY() * -1, way);
    const float force =
        GetVacuumSpeedModifier() * vacuumForce *
        std::pow(0.5f, static_cast<float>(CountBetween(collider, way, distance, vacuumMask))) *
        GetCloggingForceFactor() * vacuumForceDistanceDecrease(distance) * vacuumForceAngleDecrease(degrees);
    body->AddForce(way * force);
  }
}

void KitchenVacuum::BlowAway(Collider2D& collider, const Vector3& end, bool hitsWall) const {
  const Vector3 tip = nozzleTip->Position(), forward = nozzleTip->Forward();
  const Vector2 middle = collider.GetBounds().center.XY(), beyond = middle - end.XY();
  float force = GetVacuumSpeedModifier() * vacuumForce * GetCloggingForceFactor();
  Vector2 way = (middle - tip.XY()).Normalized();
  if (hitsWall || DegreesBetween(forward.XY(), beyond) < 90) {
    way = beyond.Normalized();
    force *= vacuumForceDistanceDecrease(1 + beyond.Length()) / 2;
  } else {
    const float distance = Distance(middle, tip.XY()) - collider.GetBounds().extents.XY().Length();
    force *=
        std::pow(0.5f, static_cast<float>(CountBetween(collider, way * -1, distance, blowCollisionMask))) *
        vacuumForceDistanceDecrease(distance) * vacuumForceAngleDecrease(DegreesBetween(forward.XY(), way));
  }
  collider.AttachedBody()->AddForce(way * force);
}

// A wind goes through the whole room, the weaker the higher the trunk is held.
void KitchenVacuum::BlowArea() const {
  const float share = Clamp01(GetVacuumSpeedModifier()) * GetCloggingForceFactor() *
                      (1 - Clamp01(nozzleTip->Position().y / 6)) * (_vacuumSpeed < 0 ? 1 : 0);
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
  const Vector3 end = wall ? Vector3(wall.point, 0) : tip + forward * vacuumDistance;
  std::array<Ref<Collider2D>, 8> found;
  const int count = Physics2D::OverlapCircle((tip + forward * vacuumDistance).XY(), vacuumDistance, found,
                                             {.layers = vacuumMask});
  for (int i = 0; i < count; ++i) {
    Collider2D& collider = *found[static_cast<size_t>(i)];
    if (collider.AttachedBody() && !collider.Owner().Get<KitchenVacuum>())
      BlowAway(collider, end, static_cast<bool>(wall));
  }
  if (_vacuumState == VacuumStates::Blow) SpitOut();
}

// --- Who comes out

void KitchenVacuum::SpitOut() {
  if (_blowOutTimer > 0) _blowOutTimer -= Time::FixedDeltaTime();
  if (_blowOutTimer >= 0) return;
  if (!_hosePoint) {
    if (!Kitchen::Instance()->bigMonster->HasNodes()) return;
    _hosePoint = vacuumHose.AddPoint(0.8f, false);
    _blowOutAnimationTime = 0;
    return;
  }
  _blowOutAnimationTime += Time::FixedDeltaTime();
  _hosePoint->SetTime(blowOutAnimationCurve(_blowOutAnimationTime));
  if (_blowOutAnimationTime <= blowOutAnimationCurve.Duration()) return;
  _hosePoint->scaleTarget = 0;
  _hosePoint->speed = 4;
  _hosePoint = nullptr;
  ShootOut();
}

static std::pair<size_t, Achievements::BlobType> KindOf(const KitchenNodeMonster* node) {
  if (node && node->nodeShape == NodeShapeEnum::Sphere) return {1, Achievements::BlobType::M};
  if (node && node->nodeShape == NodeShapeEnum::Heavy) return {2, Achievements::BlobType::L};
  return {0, Achievements::BlobType::R};
}

static void PlayOf(const std::vector<AudioManager::Effect>& effects, size_t index) {
  if (index < effects.size()) AudioManager::PlayEffect(effects[index]);
}

void KitchenVacuum::ShootOut() {
  const Ref<KitchenNodeMonster> node = Kitchen::Instance()->bigMonster->Get();
  if (!node) return;
  node->EnablePhysics();
  const float size = node->GetToy().Collider().GetBounds().extents.XY().Length();
  node->ResetAtPosition(Vector3((nozzleTip->Position() + nozzleTip->Forward() * (1.2f * size)).XY(), 0),
                        false);
  _cloggingCollider = &node->GetToy().Collider();
  _cloggingTime = 0;
  const auto [sound, type] = KindOf(node.Get());
  Achievements::CheckBlobUsage(type, false, true);
  if (const Ref<KitchenAudioHub> hub = HubOf<KitchenAudioHub>()) PlayOf(hub->birthHoseShootOut, sound);
  Log::Info("[Kitchen] A blob comes out of the trunk");
  UnCloggObject(true);
  _blowOutTimer = Utils::Range(shootFrequencyRange);
  if (!std::exchange(_isPendingToThrowNode, false) || _hasTouch) return;
  SwitchOff();
}

// --- Who goes in

void KitchenVacuum::CloggObject(Collider2D& collider) {
  _cloggingColliderSize = 2 * collider.GetBounds().extents.XY().Length();
  const float scale = 0.5f + 0.5f * std::min(_cloggingColliderSize / 2, 1.0f);
  if (!_hosePoint) _hosePoint = vacuumHose.AddPoint(scale, true);
  if (_hosePoint) _hosePoint->scaleTarget = scale;
  _cloggingCollider = &collider;
  SceneObject& object = collider.AttachedBody()->Owner();
  if (const Ref<KitchenToy> toy = object.Get<KitchenToy>()) {
    toy->DisconnectFromJoints();
    toy->EnableColliders(false);
  }
  object.Get<Rigidbody2D>()->SetIsKinematic(true);
  object.Get<Rigidbody2D>()->SetSimulated(false);
  _cloggingTime = 0;
  _cloggingStartPosition = object.Position();
  _cloggingStartRotation = object.Rotation();
  const Ref<ISuctionable> own = object.Get<ISuctionable>();
  _iSuctionable = own ? &*own : vaccumSuctionRenderer.OnSuctionStart(object);
}

void KitchenVacuum::MoveClogged() {
  _cloggingTime += Time::FixedDeltaTime();
  const float share = Clamp01(_cloggingTime / 0.2f);
  SceneObject& object = _cloggingCollider->Owner();
  object.SetPosition(Lerp(_cloggingStartPosition, nozzleTip->Position(), share));
  object.SetRotation(
      Slerp(_cloggingStartRotation, Quaternion::FromTo({0, 1, 0}, nozzleTip->Forward()), share));
}

void KitchenVacuum::Swallow() {
  if (_cloggingCollider->Owner().IsActive())
    return _iSuctionable->Suction(nozzleTip->Position(), nozzleTip->Forward());
  const Ref<KitchenNodeMonster> node = _cloggingCollider->Owner().Get<KitchenNodeMonster>();
  if (node) Kitchen::Instance()->bigMonster->Add(*node);
  if (_hosePoint) {
    _hosePoint->scaleTarget = 0.5f + 0.5f * std::min(_cloggingColliderSize / 2, 1.0f);
    _hosePoint->FollowCurve(suctionInBulgeAnimationCurve);
    _hosePoint = nullptr;
  }
  const Ref<KitchenAudioHub> hub = HubOf<KitchenAudioHub>();
  if (hub) PlayOf(hub->vacuumHoseAbsorb, KindOf(node.Get()).first);
  Log::Info(node ? "[Kitchen] The trunk swallows a blob" : "[Kitchen] The trunk swallows a toy");
  UnCloggObject(true);
}

void KitchenVacuum::UnCloggObject(bool swallowed) {
  if (_cloggingCollider) {
    SceneObject& object = _cloggingCollider->Owner();
    const Ref<Rigidbody2D> body = object.Get<Rigidbody2D>();
    Vector3 place = object.Position();
    place.z = 0;
    const bool isBlob = static_cast<bool>(object.Get<KitchenNodeMonster>());
    if (!isBlob) vaccumSuctionRenderer.OnSuctionEnd();
    if (!isBlob || !swallowed) {
      object.SetPosition(place);
      if (const Ref<KitchenToy> toy = object.Get<KitchenToy>()) toy->EnableColliders(true);
      body->SetSimulated(true);
      body->SetIsKinematic(false);
    }
    const bool comesOut = object.IsActive() && body->Simulated();
    if (comesOut) {
      body->AddForce(nozzleTip->Forward().XY() * shootOutStrength, ForceMode2D::kImpulse);
      if (_isVacuumOn) {
        _rigidbody->AddForce(nozzleTip->Forward().XY() * -recoilStrength, ForceMode2D::kImpulse);
        if (const Ref<KitchenAudioHub> hub = HubOf<KitchenAudioHub>()) PlayOf(hub->birthHoseShootOut, 0);
      }
    }
    _cloggingCollider = nullptr;
    _iSuctionable = nullptr;
  }
  if (!swallowed && _hosePoint) {
    _hosePoint->scaleTarget = 0;
    _hosePoint->InvertDirection();
  }
  _hosePoint = nullptr;
}

// --- Every frame

void KitchenVacuum::Tick() {
  if (_isVacuumOn) PlayLoop();
  Hang();
  TurnMuzzle();
  if (!_cloggingCollider) _iSuctionable = nullptr;
  if (_iSuctionable) Swallow();
}

void KitchenVacuum::PlayLoop() {
  const float volume =
      Sucks() ? (IsClogged() ? 0.5f : 1) : std::max(blowOutAnimationCurve(_blowOutAnimationTime), 0.6f);
  const auto loop =
      Sound(Sucks() ? &KitchenAudioHub::vacuumHoseSuckingLoop : &KitchenAudioHub::birthHoseBlowLoop);
  _loop = AudioManager::PlayLoop(loop, _loop, 0.0f, volume * GetVacuumSpeedModifier());
}

// Its end hangs from the ceiling; its mouth turns to what is stuck in it.
void KitchenVacuum::TurnMuzzle() {
  const Vector2 way = (jointAnchour->Position() - Owner().Position()).XY();
  _rigidbody->SetRotation(std::atan2(-way.x, way.y) / kDegToRad);
  if (!nozzle3DPivot) return;
  const Quaternion rest = nozzle3DPivot->Parent()->Rotation();
  Quaternion goal = rest;
  if (_cloggingCollider) {
    const Vector3 look = _cloggingCollider->Owner().Position() - nozzle3DPivot->Position();
    if (look.XY().Length() > 0.1f)
      goal = Slerp(rest, Quaternion::FromTo({0, -1, 0}, look.Normalized()), 0.35f);
  }
  const float rate = _cloggingCollider ? 30 : 20;
  nozzle3DPivot->SetRotation(Slerp(nozzle3DPivot->Rotation(), goal, Clamp01(rate * Time::DeltaTime())));
}

// --- What flies in the stream

void KitchenVacuumParticles::Fields(FieldVisitor& f) {
  f("suckParticles", suckParticles), f("blowParticles", blowParticles);
}

void KitchenVacuumParticles::Setup() {
  if (suckParticles) _suckParticleEmmisionMax = suckParticles->emission.rateOverTime.Evaluate(0, 1);
  if (blowParticles) _blowParticleEmmisionMax = blowParticles->emission.rateOverTime.Evaluate(0, 1);
}

void KitchenVacuumParticles::Emit(const Ref<ParticleSystem>& system, float amount, float most) {
  if (!system) return;
  system->emission.rateOverTime = amount * most;
  if (system->IsEmitting() != amount > 0) amount > 0 ? system->Play() : system->Stop();
}

void KitchenVacuumParticles::Tick() {
  const float speed = vacuum->GetVacuumSpeed(), suck = Clamp01(speed), blow = Clamp01(-speed);
  Emit(suckParticles, vacuum->IsClogged() && suck > 0 ? 0.4f : suck * suck, _suckParticleEmmisionMax);
  Emit(blowParticles, blow * blow, _blowParticleEmmisionMax);
}

}  // namespace Creakhall
