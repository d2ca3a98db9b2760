/*
 * Moves a fish sideways between two limits, with a bob and a wagging turn on top. A tap on the
 * tank turns it round and sets a fright that speeds up both its way and its clock, then fades.
 */
#include "modules/Rollmira/room/Goldfish.h"

#include <cmath>

#include "engine/core/Time.h"
#include "engine/physics3d/Physics3D.h"
#include "modules/Rollmira/room/Room.h"
#include "modules/Rollmira/shaping/ShapeMachine.h"
#include "modules/Rollmira/touch/TouchPriority.h"

using namespace engine;

namespace Rollmira {

void Goldfish::Fields(FieldVisitor& f) { f("tank", tank), f("reach", reach), f("speed", speed); }

void Goldfish::Setup() {
  home_ = Owner().LocalPosition();
  // Fish that start at different places thus do not bob in step.
  time_ = home_.x * 9;
  way_ = Owner().LocalEulerAngles().y > 90 ? 1 : -1;
  turned_ = way_ > 0 ? 180 : 0;
  Toolkit::RoradeVoriz::Instance()->AddTouchDelegate({this, &Goldfish::OnTouch}, STTouchPriority::MIN);
}

void Goldfish::OnTouch(const Toolkit::TouchList& touches) {
  RaycastHit3D hit;
  for (Toolkit::STTouch* touch : touches) {
    if (touch->Used || touch->State != Toolkit::STTouchState::Release || !touch->Tapped()) continue;
    if (!tank->Raycast(touch->ToRay(), 14, hit)) continue;
    fright_ = 1;
    way_ = -way_;
  }
}

void Goldfish::Tick() {
  // Six times as fast right after a knock, and back towards 1 as the fright fades.
  float seconds = Time::DeltaTime(), haste = 1 + 5 * fright_;
  fright_ = Lerp(fright_, 0, seconds);
  time_ += seconds * haste;
  turned_ = Lerp(turned_, way_ > 0 ? 180 : 0, 5 * seconds);
  Vector3 place = Owner().LocalPosition();
  place.x += way_ * speed * haste * seconds;
  // Set by the side it is on, not flipped, so a fish still outside on the next tick keeps heading
  // back.
  if (std::abs(place.x) > reach) way_ = place.x > 0 ? -1 : 1;
  // From the home height, so the bobbing does not add up.
  place.y = home_.y + 0.05f * std::sin(time_ * 1.3f);
  Owner().SetLocalPosition(place);
  Owner().SetLocalEulerAngles({0, turned_ + 9 * std::sin(time_ * 7), 0});
}

}  // namespace Rollmira
