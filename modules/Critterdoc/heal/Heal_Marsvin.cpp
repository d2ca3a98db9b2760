/*
 * Brushes teeth: the finger moves the eyes, and the nearness of the toothpaste to the mouth
 * decides foam, sound and cheeks. At rest the cheeks are puffed; they go flat as the brush comes
 * near and stay flat once isDone is set. OnStart stores the rest positions that later moves are
 * reckoned from, and ResetStuff glides back to rest at the start and after a touch.
 */
#include "modules/Critterdoc/heal/Heal_Marsvin.h"

#include <algorithm>

#include "engine/animation/Easing.h"
#include "engine/core/Time.h"
#include "modules/Critterdoc/touch/ViewPlane.h"

using namespace engine;

namespace Critterdoc {

void Heal_Marsvin::Fields(FieldVisitor& f) {
  Touchable_Abstract::Fields(f);
  f("EyesTransform", EyesTransform), f("CheekLeft", CheekLeft), f("CheekRight", CheekRight),
      f("Mouth", Mouth), f("MouthRadius", MouthRadius), f("ToothPaste", ToothPaste),
      f("brushSoundTransformSpeed", brushSoundTransformSpeed);
}

void Heal_Marsvin::OnStart() {
  Touchable_Abstract::OnStart();
  if (ToothPaste) toothPastParticles_ = ToothPaste->Get<ParticleSystem>();
  if (EyesTransform) eyesRootPos_ = EyesTransform->Position();
  if (CheekLeft) cheekLeftRootPos_ = CheekLeft->Position();
  if (CheekRight) cheekRightRootPos_ = CheekRight->Position();
  if (Mouth) mouthSaveScale_ = Mouth->LocalScale();
  TouchPosTest = TouchDepthTest = TouchTest::kNone;
  StartRoutine(ResetStuff(), "ResetStuff");
}

Vector3 Heal_Marsvin::Finger(const VTouch& touch) const {
  return WorldPoint(touch.position, Mouth ? Mouth->Position().z : 0);
}

void Heal_Marsvin::SetEyesPos(const Vector3& newPos) {
  constexpr float kFollows = 0.025f;
  // Reckoned from the stored place, so that moves do not pile up: a finger 4 units to the side
  // shifts the eyes by 0.1, and their depth is kept.
  Vector3 way = newPos - eyesRootPos_;
  if (EyesTransform) EyesTransform->SetPosition(eyesRootPos_ + Vector3(way.x, way.y, 0) * kFollows);
}

void Heal_Marsvin::SetPuff(float puff) {
  constexpr float kPuffed = 0.75f, kMouth = 0.1f;
  // Kept so that ResetStuff can start from the present puff.
  puff_ = puff;
  Vector3 out(kPuffed * puff, 0, 0);
  if (CheekLeft) CheekLeft->SetPosition(cheekLeftRootPos_ + out);
  if (CheekRight) CheekRight->SetPosition(cheekRightRootPos_ - out);
  if (Mouth) Mouth->SetLocalScale(engine::Scale(mouthSaveScale_, {1, 1 - kMouth * puff, 1}));
}

void Heal_Marsvin::Foam(bool foams) {
  if (toothPastParticles_) toothPastParticles_->emission.rateOverDistance = foams ? 20 : 0;
  if (!foams) sound_.Rest(0);
}

void Heal_Marsvin::OnTouchBegin(const VTouch& touch) {
  SetEyesPos(Finger(touch));
  // Otherwise the glide back would go on pulling at eyes and cheeks under the finger.
  StopRoutine("ResetStuff");
}

void Heal_Marsvin::OnTouchMove(const VTouch& touch) {
  Vector3 finger = Finger(touch);
  SetEyesPos(finger);
  Vector3 mouth = Mouth->Position();
  // The toothpaste is taken at the mouth's depth first, so that the two can be compared in one
  // plane.
  float sqrWay = (SeenAt(ToothPaste->Position(), mouth.z).XY() - mouth.XY()).SqrLength();
  bool brushes = sqrWay < MouthRadius * MouthRadius && !isDone && ToothPaste->IsActive();
  Foam(brushes);
  if (brushes) {
    sound_.Rub((finger - prevTouchPos_).SqrLength(), 15, 0.75f);
    Ref<AudioSource> source = Get<AudioSource>();
    if (source && !source->IsPlaying()) source->Play();
  }
  // Reckoned on the squared way: flat up to 5, half at 15, full from 25, which is 5 units from the
  // mouth.
  SetPuff(isDone ? 0 : Clamp01(sqrWay * 0.05f - 0.25f));
  prevTouchPos_ = finger;
}

void Heal_Marsvin::OnTouchFinish(const VTouch&) {
  StartRoutine(ResetStuff(), "ResetStuff");
  Foam(false);
}

Routine Heal_Marsvin::ResetStuff() {
  constexpr float kSeconds = 0.15f;
  Vector3 eyes = EyesTransform ? EyesTransform->Position() : eyesRootPos_;
  float from = puff_;
  double start = Time::Now();
  for (float t = 0; t < 1; co_await NextFrame()) {
    // Capped at 1, so the last step lands on the target and ends the loop.
    t = std::min(EaseOut(Easing::kCubic, static_cast<float>(Time::Now() - start) / kSeconds), 1.f);
    if (EyesTransform) EyesTransform->SetPosition(Lerp(eyes, eyesRootPos_, t));
    SetPuff(Lerp(from, isDone ? 0 : 1, t));  // the brush may say so after the finger is gone
  }
}

void Heal_Marsvin::OnFrame() { sound_.Follow(Get<AudioSource>(), brushSoundTransformSpeed); }

}  // namespace Critterdoc
