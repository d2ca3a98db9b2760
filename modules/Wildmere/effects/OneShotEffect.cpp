/*
 * Plays bursts and markers from shared emitters. Fire checks the distance, plays the sound and
 * starts a routine that waits, moves the emitter and emits. A marker is asked for anew in each
 * frame, and its late frame switches the particles on or off accordingly.
 */
#include "modules/Wildmere/effects/OneShotEffect.h"

#include "engine/core/Random.h"
#include "modules/Wildmere/cameras/CameraController.h"
#include "modules/Wildmere/land/NatureController.h"
#include "modules/Wildmere/sounds/AudioHub.h"

using namespace engine;

namespace Wildmere {

void OneShotEffect::Fields(FieldVisitor& f) {
  f("MovesFirst", MovesFirst), f("Frames", Frames), f("EmitAmount", EmitAmount), f("SizeFactor", SizeFactor),
      f("OffsetY", OffsetY);
  f("Sound", Sound), f("SoundEverywhere", SoundEverywhere), f("MaxDistanceEffect", MaxDistanceEffect);
}

bool OneShotEffect::PassesCull(const Vector3& at) const {
  if (MaxDistanceEffect <= 0) return true;
  // An effect with a distance limit is never shown in another view than the near one.
  if (NatureController::Instance()->ViewMode != NatureViewMode::ZoomView) return false;
  const SceneObject& zoomCam = CameraController::Instance()->ZoomviewCamera().GetTrans();
  // A positive z in the camera's own space means in front of it.
  return MapDistance(zoomCam.Position(), at) < MaxDistanceEffect && zoomCam.InverseTransformPoint(at).z > 0;
}

void OneShotEffect::PlaySound(const Vector3& at) const {
  if (Sound.empty()) return;
  SoundEverywhere ? AudioHub::Play(Sound) : AudioHub::Play(Sound, at);
}

void OneShotEffect::Fire(const Vector3& at, const EffectStart& start) {
  if (!PassesCull(at)) return;
  const Vector3 place = at + Vector3(0, OffsetY, 0);
  if (MovesFirst) Owner().SetPosition(place);
  // This asks whether a delay was given, not how long it is: with a delay of 0 the sound comes
  // from the routine instead.
  if (!start.delay) PlaySound(place);
  StartRoutine(FireCO(place, start));
}

// Both arguments are copies, because the routine lives on after the caller's values are gone.
Routine OneShotEffect::FireCO(Vector3 at, EffectStart start) {
  if (start.delay) {
    co_await Seconds(*start.delay);
    PlaySound(at);
  }
  for (int i = 0; i < Frames; ++i) co_await EndOfFrame();
  // Moved only now, so that an earlier burst still waiting comes out at its own place.
  if (!MovesFirst) Owner().SetPosition(at);
  Emit(start);
}

void OneShotEffect::Emit(const EffectStart& start) {
  if (start.up) Owner().SetRotation(Quaternion::FromTo({0, 1, 0}, *start.up));
  // Values that are not given stay as the burst before left them. A size of 1.5 with SizeFactor 2
  // gives 3.
  if (start.size) part_->main.startSize = *start.size * SizeFactor;
  if (start.rotation) part_->main.startRotation = *start.rotation;
  if (start.color) part_->main.startColor = *start.color;
  if (EmitAmount.x > 0)
    part_->Emit(Random::Range(static_cast<int>(EmitAmount.x), static_cast<int>(EmitAmount.y) + 1));
  else
    part_->Play();
}

void OneShotEffect::Stop() { part_->Stop(); }

// --- Markers

void EffectMarker::Fields(FieldVisitor& f) {
  f("OnWater", OnWater), f("FollowsGround", FollowsGround), f("Restarts", Restarts);
}
void EffectMarker::OnStart() {
  parts_ = GetAllBelow<ParticleSystem>();
  // Nothing shows until the first mark.
  Emit(false);
}

void EffectMarker::Emit(bool on) const {
  for (const Ref<ParticleSystem>& part : parts_) part->emission.enabled = on;
}

void EffectMarker::MarkAtPos(const Vector3& worldPos) {
  Vector3 at = worldPos;
  if (OnWater) at.y = NatureController::Instance()->WaterLevel;
  if (FollowsGround) {
    const Vector3 normal = WildmereLib::GetNormal(OnMap(worldPos));
    Owner().SetRotation(Quaternion::FromTo({0, 1, 0}, normal));
    // Two units against the normal; on flat ground the marker is 2 lower.
    at -= normal * 2;
  }
  Owner().SetPosition(at);
  turnOnFalg_ = true;
}

void EffectMarker::OnLateFrame() {
  // A mark lasts for one frame. The late frame that sees it switches on and arms the other flag;
  // the next one switches off, unless a new mark has come, in which case the first branch wins
  // again.
  if (std::exchange(turnOnFalg_, false)) {
    Emit(true);
    // Needs at least one particle system on or below the object.
    if (Restarts) parts_.front()->Play();
    turnOffFalg_ = true;
  } else if (std::exchange(turnOffFalg_, false)) {
    Emit(false);
  }
}

}  // namespace Wildmere
