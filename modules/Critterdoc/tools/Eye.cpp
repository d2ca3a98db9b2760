/*
 * Plays the clips of the eye and moves its iris. One routine named Look does the blinking and is
 * restarted when the flask is taken, let go or has healed the eye, while OnFrame draws the iris
 * towards targPos_, which follows the flask as long as that is held. Finish ends the blinking.
 */
#include "modules/Critterdoc/tools/Eye.h"

#include <algorithm>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/physics2d/Collider2D.h"
#include "engine/scene/World.h"

using namespace engine;

namespace Critterdoc {

void Eye::Fields(FieldVisitor& f) {
  f("parallaxSpeed", parallaxSpeed), f("parallaxMultiplier", parallaxMultiplier),
      f("parallaxMaxDist", parallaxMaxDist), f("NotHealedColor", NotHealedColor), f("Iris", MyMR);
}

void Eye::OnStart() {
  MyAnim = GetBelow<Animation>();
  if (!MyMR) MyMR = GetBelow<MeshRenderer>();
  targPos_ = savePos_ = MyMR->Owner().LocalPosition();
  SetTint(NotHealedColor);
  StartLook("OpenToTired", "TiredBlink");
}

void Eye::SetTint(const Color& color) {
  // The block is read first, so that other values in it stay.
  PropertyBlock look = MyMR->GetPropertyBlock();
  look.SetColor("_Color", color);
  MyMR->SetPropertyBlock(look);
}

void Eye::StartLook(const char* first, const char* blink) {
  // Without this the old loop would go on blinking beside the new one.
  StopRoutine("Look");
  StartRoutine(Look(first, blink), "Look");
}

Routine Eye::Look(const char* first, const char* blink) {
  MyAnim->Play(first);
  co_await Seconds(MyAnim->Clip()->Length());
  for (;;) {
    co_await Seconds(Random::Range(0.5f, 3.f));
    if (!isGrabbed_) MyAnim->Play(blink);
  }
}

void Eye::HoldingFlask(bool newGrabbed) {
  if (busy_) return;
  isGrabbed_ = newGrabbed;
  if (isHealed_)
    StartLook("OpenBlink", "OpenBlink");
  else if (isGrabbed_)
    StartLook("TiredToOpen", "OpenBlink");
  else
    StartLook("OpenToTired", "TiredBlink");
  if (!isGrabbed_) targPos_ = savePos_;
}

void Eye::OnFrame() {
  SceneObject& iris = MyMR->Owner();
  if (isGrabbed_ && FlaskTransform) {
    Vector3 way = iris.Parent()->InverseTransformPoint(FlaskTransform->Position()) - savePos_;
    // With a multiplier of 0.01 a flask 50 away shifts the iris by 0.5; one 300 away would give 3
    // and is cut to 1.
    way = Vector3(way.x, way.y, 0) * parallaxMultiplier;
    if (way.Length() > parallaxMaxDist) way = way.Normalized() * parallaxMaxDist;
    targPos_ = savePos_ + way;
  }
  iris.SetLocalPosition(Lerp(iris.LocalPosition(), targPos_, parallaxSpeed * Time::DeltaTime()));
}

bool Eye::HitMe() {
  // Without its collider no further drop can hit it, so it is reported healed once.
  Destroy(Get<Collider2D>());
  isHealed_ = true;
  StartLook("OpenBlink", "OpenBlink");
  StartRoutine(HealEyeColor());
  return CorrectCallback();
}

Routine Eye::HealEyeColor() {
  for (float t = 0; t < 1; co_await NextFrame()) {
    t = std::min(t + Time::DeltaTime() * 1.5f, 1.f);
    SetTint(Lerp(NotHealedColor, Color::White(), t));
  }
}

void Eye::Finish(float waitTime) {
  // Keeps HoldingFlask from starting Look again, whose clips would break into the closing and
  // opening.
  busy_ = true;
  StopRoutine("Look");
  StartRoutine(FinishIE(waitTime));
}

Routine Eye::FinishIE(float waitTime) {
  MyAnim->Play("Close");
  co_await Seconds(waitTime);
  MyAnim->Play("Open");
}

}  // namespace Critterdoc
