/*
 * Makes flashes at random intervals and ties sound, particles and the blob's charge to them.
 * Flashes holds the timing: a subclass calls RunFlashes from its OnFrame and may answer in
 * OnFlash, while a routine plays the flash itself. Sparks also come from touches and collisions,
 * and last until their ammo is spent; the thunder fades with the KillTimer on its object.
 * Switching an object off resets its flashes.
 */
#include "modules/Periodo/effects/BlobElectricity.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Periodo/blob/BlobDrag.h"
#include "modules/Periodo/blob/BlobFaceController.h"
#include "modules/Periodo/effects/EffectGroup.h"
#include "modules/Periodo/game/Load.h"
#include "modules/Periodo/stations/OscillatorController.h"

using namespace engine;

namespace Periodo {

void Flashes::Fields(FieldVisitor& f) {
  f("flashes", flashes), f("lightningPlane", lightningPlane), f("timeRangeMin", timeRangeMin);
  f("timeRangeMax", timeRangeMax), f("flashInterval", flashInterval);
}

// A stopped ShowFlash doesn't reach its last lines, so its work is done here: a flashRunning_ left
// true would block later flashes that aren't brief. targetTime_ keeps the wait drawn last.
void Flashes::Reset() {
  StopAllRoutines();
  flashRunning_ = false;
  timer_ = 0;
  for (const Ref<SceneObject>& flash : flashes)
    if (flash) flash->SetActive(false);
  if (lightningPlane) lightningPlane->SetActive(false);
}

void Flashes::RunFlashes(float seconds) {
  // Unless they are brief, the timer stands still while a flash is seen, so the wait counts from
  // its end. targetTime_ begins at 0, which makes the very first flash come at once.
  if ((flashRunning_ && !areBrief_) || flashes.empty()) return;
  timer_ += seconds;
  if (timer_ < targetTime_) return;
  targetTime_ = Random::Range(timeRangeMin, timeRangeMax);
  timer_ = 0;
  StartRoutine(ShowFlash(flashes[static_cast<size_t>(Random::Range(0, static_cast<int>(flashes.size())))]));
  OnFlash();
}

Routine Flashes::ShowFlash(Ref<SceneObject> flash) {
  flashRunning_ = true;
  flash->Rotate({0, 0, Random::Range(0.0f, 360.0f)});
  flash->SetActive(true);
  if (lightningPlane) lightningPlane->SetActive(true);
  co_await Seconds(flashInterval);
  // With an interval of 0.06 the flash turns at 0.06 and goes out at 0.12; the plane goes out at
  // the first of these if brief, else at the second.
  if (lightningPlane && areBrief_) lightningPlane->SetActive(false);
  flash->Rotate({0, 0, Random::Range(90.0f, 270.0f)});
  co_await Seconds(flashInterval);
  flash->SetActive(false);
  if (lightningPlane && !areBrief_) lightningPlane->SetActive(false);
  flashRunning_ = false;
}

// --- Sparks

void BlobElectricity::Fields(FieldVisitor& f) {
  Flashes::Fields(f);
  f("SparkEffect", SparkEffect), f("SplatCount", SplatCount), f("ammo", ammo);
}

void BlobElectricity::OnCreate() {
  for (int i = 0; i < SplatCount; ++i) splatPool_.push_back(Make(SparkEffect));
  AudioManager::PreLoad("electricSpark1");
  AudioManager::PreLoad("electricSpark2");
  BlobController::Instance()->OnBlobNormalCollision.Add(this, &BlobElectricity::OnBlobNormalCollision);
  BlobController::Instance()->Get<BlobDrag>()->OnBlobTouch.Add(this, &BlobElectricity::OnBlobTouch);
}
void BlobElectricity::OnDestroy() {
  for (const Ref<SceneObject>& spark : splatPool_) Destroy(spark);
}

void BlobElectricity::Spark(const Vector3& at) {
  // The blob's events may still arrive after OnFrame has switched this object off.
  if (!IsActiveAndEnabled()) return;
  // The pool is used in turns and must not be empty. With 4 sparks the fifth takes the first one
  // again, even if that is still playing.
  PlayAt(splatPool_[nextSplat_], at);
  nextSplat_ = (nextSplat_ + 1) % splatPool_.size();
  AudioManager::Play(Random::Range(0, 2) ? "electricSpark1" : "electricSpark2");
}
void BlobElectricity::OnBlobTouch(const Vector3& at) { Spark(at); }
void BlobElectricity::OnBlobNormalCollision(float strength, const Vector2& way, const Vector3& at) {
  // Drops weak hits and those whose place is practically the origin.
  if (strength >= 0.01f && at.SqrLength() > 1e-10f) Spark(at + Vector3(way * 0.3f));
}

void BlobElectricity::OnFrame() {
  Ref<BlobController> blob = BlobController::Instance();
  if (!blob) return;
  Owner().SetPosition(blob->Position());
  Owner().SetLocalScale(blob->ShadowWidth / 6);
  RunFlashes(Time::DeltaTime());
  const bool isDragged = blob->Get<BlobDrag>()->Draging;
  if (Ref<AudioSource> sound = Get<AudioSource>()) {
    sound->SetVolume(isDragged ? 1 : 0.2f);
    sound->SetPitch(isDragged ? 1.15f : 1);
  }
  if (Ref<ParticleSystem> emitter = GetBelow<ParticleSystem>()) {
    emitter->main.startSize = isDragged ? 4 : 2;
    emitter->emission.rateOverTime = isDragged ? 30 : 15;
  }
  // A full 20 lasts 10 seconds while dragged and about 28 at rest. Once it is spent, the charge
  // and the tickling end with it.
  ammo -= (isDragged ? 2 : 0.7f) * Time::DeltaTime();
  if (ammo > 0) return;
  blob->StatusData().Voltage = 0;
  blob->Face().DragIsTickeling = false;
  Owner().SetActive(false);
}

// --- Thunder

void KillTimer::OnFrame() {
  life_ -= Time::DeltaTime();
  if (life_ <= 0) Owner().SetActive(false);
}

void BlobLightning::OnCreate() {
  for (const char* sound : {"thunder1", "thunder2", "thunder3", "electricSpark1"})
    AudioManager::PreLoad(sound);
}
void BlobLightning::OnFrame() {
  Ref<BlobController> blob = BlobController::Instance();
  if (!blob) return;
  Owner().SetPosition(blob->Position() + Vector3(0, 0, -0.3f));
  RunFlashes(Time::DeltaTime());
  // Falls from 1 to 0 with the time left: 5 of 20 seconds give 0.25.
  if (Ref<KillTimer> timer = Get<KillTimer>()) blob->Gas().SetStormyness(timer->TimeLeft() / timer->LifeTime);
}
void BlobLightning::OnFlash() {
  // 0 stands for the spark, 1 to 3 for the thunder of that number.
  const int sound = Random::Range(0, 4);
  AudioManager::Play(sound == 0 ? "electricSpark1" : "thunder" + std::to_string(sound),
                     Random::Range(1.0f, 2.0f), Random::Range(0.05f, 0.7f));
}
void BlobLightning::OnDisable() {
  Ref<BlobController> blob = BlobController::Instance();
  // With a timer the charge counts as used up however the object was switched off; without one it
  // stays. The blob may already be gone by then.
  if (blob && Get<KillTimer>()) blob->StatusData().Voltage = blob->StatusData().EffectVoltage = 0;
  Flashes::OnDisable();
}

void LightningOscillator::Fields(FieldVisitor& f) {
  Flashes::Fields(f);
  f("animationCtrl", animationCtrl);
}

void LightningOscillator::OnFlash() {
  if (animationCtrl) animationCtrl->Rotate({0, 0, Random::Range(0.0f, 360.0f)});
}

void LightningOscillator::OnFrame() {
  Ref<OscillatorController> station = OscillatorController::Instance();
  // Below 0.7 the timer keeps its value, and a flash that has begun still plays to its end.
  if (station && station->Voltage >= 0.7f) RunFlashes(Time::DeltaTime());
}

}  // namespace Periodo
