/*
 * Lets a finger drag a snow nozzle and turns the time it is held into cold. The nozzle sets IsOn
 * in its late frame; the station, the meter and the shower sound read it from there. The station
 * gathers cold_, passes it to the frost plates and lets the blob's Coldness follow, until the blob
 * freezes. The rope parts only follow positions and have no effect on the cold.
 */
#include "modules/Periodo/stations/FrezzerController.h"

#include "engine/core/Time.h"
#include "engine/render/Camera.h"
#include "modules/Periodo/Toy.h"
#include "modules/Periodo/blob/BlobFaceController.h"
#include "modules/Periodo/effects/EffectGroup.h"
#include "modules/Periodo/game/Load.h"
#include "modules/Periodo/sounds/AudioManager.h"

using namespace engine;
using Toolkit::RoradeVoriz;

namespace Periodo {

// --- The nozzle

void FrezzNozzle::Fields(FieldVisitor& f) {
  f("SnowParticleSystems", SnowParticleSystems), f("NozzelJoint", NozzelJoint), f("Area", Area);
  f("introOffsetForSway", introOffsetForSway);
}

void FrezzNozzle::OnStart() {
  touchPos_ = orgPos_ = Owner().Position();
  RoradeVoriz::Instance()->AddTouchDelegate({this, &FrezzNozzle::OnTouch}, TouchPriority::Tools);
  StartRoutine(SetSwayPositionLate());
}

// Moves the nozzle off its place once orgPos_ is stored. OnLateFrame then draws it back there,
// which sets the rope swaying.
Routine FrezzNozzle::SetSwayPositionLate() {
  co_await EndOfFrame();
  Owner().SetPosition(Owner().Position() + introOffsetForSway);
}

void FrezzNozzle::OnTouch(const TouchList& touches) {
  const bool isTaken = touch_.Follow(touches, *Get<Collider3D>(), true);
  if (!touch_) return;
  touch_->Used = true;
  const Vector3 at = touch_->ScreenPositionAtDepthOnPlane(Owner().Position().z);
  // The gap between finger and nozzle is kept from the first touch, so the nozzle doesn't jump:
  // held one unit left of its centre, it stays one unit to the right of the finger.
  if (isTaken) touchOffset_ = at - Owner().Position();
  touchPos_ = at - touchOffset_;
}

Vector3 FrezzNozzle::Limited(const Vector3& target) const {
  static constexpr float kAboveBlob = 10;
  const Bounds area = Area->GetBounds();
  const Vector3 low = Area->Owner().Position() - area.extents, high = Area->Owner().Position() + area.extents;
  const Ref<BlobController>& blob = BlobController::Instance();  // none while it lies about in pieces
  const float lowest = blob ? std::max(low.y, blob->Position().y + kAboveBlob) : low.y;
  // The upper edge is applied last and wins, since a high blob can push lowest above high.y.
  return {Clamp(target.x, low.x, high.x), std::min(std::max(target.y, lowest), high.y), target.z};
}

void FrezzNozzle::OnLateFrame() {
  touch_.Check();
  IsOn = static_cast<bool>(touch_);
  for (const Ref<ParticleSystem>& snow : SnowParticleSystems) snow->emission.enabled = IsOn;
  const Vector3 at = Owner().Position();
  const Ref<BlobController>& blob = BlobController::Instance();
  // Without a blob the direction is straight up, which gives an aim of 0.
  const Vector2 fromBlob = blob ? (at - blob->Position()).XY() : Vector2(0, 1);
  // A nozzle right above the blob has 90 degrees here, so aim is 0; one level with it on the right
  // gets -90.
  const float aim = IsOn ? std::atan2(fromBlob.y, fromBlob.x) * kRadToDeg - 90 : 0;
  // The cap at 1 keeps a long frame from carrying the nozzle past its target. Once let go, it
  // returns five times slower than it follows.
  const float share = std::min(1.0f, (IsOn ? 10 : 2) * Time::DeltaTime());
  Owner().SetPosition(Lerp(at, Limited(IsOn ? touchPos_ : orgPos_), share));
  const Vector3 head = NozzelJoint->LocalEulerAngles();
  NozzelJoint->SetLocalEulerAngles({head.x, head.y, LerpAngle(head.z, aim, 10 * Time::DeltaTime())});
}

void FrezzRope::OnLateFrame() {
  const Vector3 to = Lerp(child->Position(), top->Position(), Share);
  // place_ is kept apart from the object's own position, so a parent that moves doesn't carry the
  // ring along.
  place_ += (to - place_) * std::min(1.0f, Speed * Time::DeltaTime());
  Owner().SetPosition(place_);
}

void FrezzRopeTop::OnStart() {
  place_ = orgPos_ = Owner().LocalPosition();
  offset_ = orgPos_ - Child->LocalPosition();
}
void FrezzRopeTop::OnLateFrame() {
  static constexpr float kGiving = 0.4f;
  // place_ is where the top would be if it followed the child fully; only a turned and weakened
  // share of that way is used. A child that stays one unit to the right ends up lowering the top
  // by 0.4.
  place_ += (Child->LocalPosition() + offset_ - place_) * Speed;
  const Vector3 moved = place_ - orgPos_;
  Owner().SetLocalPosition(orgPos_ + Vector3(moved.y * kGiving, -moved.x * kGiving, -moved.z));
}

void FrezzMeter::OnFrame() {
  const float to = FrezzNozzle::Instance()->IsOn ? OnAngle : OffAngle;
  // On the first frame the old started_ is false, so the meter takes its angle at once instead of
  // swinging there from 0.
  angle_ = std::exchange(started_, true) ? LerpAngle(angle_, to, 5 * Time::DeltaTime()) : to;
  Owner().SetLocalEulerAngles(Axis * angle_);
}

static float Growing(float cold) { return cold * cold; }
// Measures the view at the frost's own depth from two opposite corners, then centres, turns and
// scales the frost to match. Without a camera it stays as it is.
void Frost::FitView() {
  const Ref<Camera> camera = Camera::Main();
  if (!camera) return;
  const float away = camera->Owner().InverseTransformPoint(Owner().Position()).z;
  const Vector3 corner = camera->ViewportToWorld({0, 0, away}),
                opposite = camera->ViewportToWorld({1, 1, away});
  Owner().SetPosition((corner + opposite) * 0.5f);
  Owner().SetRotation(camera->Owner().Rotation());
  const Vector3 size = camera->Owner().InverseTransformDirection(opposite - corner);
  Owner().SetLocalScale({size.x, size.y, 1});
}

void Frost::UpdateFrost(float cold) {
  if (fitsView) FitView();
  Material& frost = Get<Renderer>()->OwnMaterial();
  // The channels start one after another: the second is full from cold 0.25, the third begins at
  // 0.1 and the first at 0.3. At cold 0.5 they are about 0.10, 1 and 0.23.
  frost.SetVector("_Mask", {Growing(Clamp01(cold - 0.3f) * 1.6f), Clamp01(4 * cold),
                            Growing(Clamp01(cold - 0.1f) * 1.2f), 1});
  frost.SetFloat("_Progress", 0.8f * cold);
}

void FreezeSnap::Fields(FieldVisitor& f) {
  f.Operation("PlayIceShatterFlash", this, &FreezeSnap::PlayIceShatterFlash);
  f.Operation("PlayIceShatterStart", this, &FreezeSnap::PlayIceShatterStart);
}

void FreezeSnap::Play(const std::string& child) {
  if (Ref<SceneObject> emitter = Owner().FindChild(child)) emitter->Get<ParticleSystem>()->Play();
}

// --- The station

void FrezzerController::Fields(FieldVisitor& f) {
  f("SnowParticleDelegates", SnowParticleDelegates), f("FrostPlates", FrostPlates);
  f("FreezingEffect", FreezingEffect), f("coldCooling", coldCooling);
}

void FrezzerController::OnCreate() {
  Station::OnCreate();
  for (const char* sound : {"showerOn", "showerOff", "elementFreezes"}) AudioManager::PreLoad(sound);
}
void FrezzerController::OnStart() {
  Station::OnStart();
  for (const Ref<ParticleSystem>& snow : SnowParticleDelegates)
    snow->hit.Add(this, &FrezzerController::OnParticleHit);
  spawnEffect_ = Make(FreezingEffect);
}

// Only hits on the blob's own object push it. Each hit restarts the second of tickling that
// OnFrame counts down.
void FrezzerController::OnParticleHit(const ParticleHit& hit) {
  if (hit.collider && &hit.collider->Owner() == &bc->Owner())
    bc->PushBlob(hit.normal.XY(), hit.velocity.XY(), hit.point.XY());
  tickelColdown_ = 1;
}

void FrezzerController::OnFrame() {
  static constexpr float kGrowing = 0.005f;
  // Cooling is added here because the next line takes it off again, which leaves a gain of 0.005 a
  // frame, about 200 frames to the top. As the cap comes first, cold_ settles at 0.9988 with the
  // default cooling, so Coldness is led to 99.88 and not quite 100.
  if (FrezzNozzle::Instance()->IsOn) cold_ = std::min(cold_ + coldCooling + kGrowing, 1.0f);
  if (cold_ > 0) cold_ -= coldCooling;
  cold_ = Clamp01(cold_);
  for (const Ref<Frost>& plate : FrostPlates) plate->UpdateFrost(cold_);
  float& coldness = bc->StatusData().Coldness;
  coldness = MoveTowards(coldness, 100 * cold_, 30 * Time::DeltaTime());
  Freeze();
  if (!bc->GotEvolutionForCondition(BlobEvoCondition::COLD)) {
    tickelColdown_ -= Time::DeltaTime();
    bc->Face().Ticklish = tickelColdown_ > 0;
  }
  Sound();
}

void FrezzerController::Freeze() {
  const BlobStatusData& status = bc->StatusData();
  // Frezz() comes last because it does the freezing. If it returns false, nothing is shown or
  // played and the next frame tries again.
  if (!BlobController::Instance() || status.Frozzen || status.Coldness < BlobStatusData::FrezzLimit ||
      !bc->Frezz())
    return;
  PlayAt(spawnEffect_, bc->Position());
  AudioManager::Play("elementFreezes");
}

// The lower the nozzle, the higher it sounds.
void FrezzerController::Sound() {
  Ref<AudioSource> sound = Get<AudioSource>();
  const bool isOn = FrezzNozzle::Instance()->IsOn;
  if (isOn) {
    // Brings back the volume that a fade has lowered, so snow that returns in mid-fade is loud at
    // once.
    sound->SetVolume(std::max(1.0f, sound->Volume()));
    if (!sound->IsPlaying()) {
      AudioManager::Play("showerOn");
      sound->Play();
    }
    isSoundFadingOut_ = false;
    const float height = FrezzNozzle::Instance()->Owner().Position().y - 13.4f;
    // The pitch changes between nozzle heights 10.7, where it is 1.8, and 13.7, where it is 0.9.
    sound->SetPitch(Clamp((height + 1.7f) * -0.3f + 1.5f, 0.9f, 1.8f));
  } else if (sound->IsPlaying()) {
    // The flag lets the closing sound play once for each fade, which takes a third of a second
    // from volume 1.
    if (!std::exchange(isSoundFadingOut_, true)) AudioManager::Play("showerOff");
    sound->SetVolume(sound->Volume() - 3 * Time::DeltaTime());
    if (sound->Volume() <= 0) sound->Stop();
  }
}

}  // namespace Periodo
