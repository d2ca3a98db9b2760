/*
 * While held, the item eases after the finger, tips over once the finger is well above its resting
 * place, and spices the highest food beneath it each time it goes down and up again. Touches only
 * update the grip; the movement happens in OnFrame, which compares the item's height before and
 * after Follow. Shakes are therefore measured on the eased motion, not on the finger. Once let go,
 * it eases back to where it stood at the start.
 */
#include "modules/Simmerly/kitchen/TrayItem.h"

#include <cmath>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/render/Renderer.h"

using namespace engine;
using namespace Toolkit;

namespace Simmerly {

static constexpr float kMouth = 0.6f;   // how far the holes are from the middle
static constexpr float kShake = 0.12f;  // down at least so far, and up again
static constexpr float kDose = 0.25f;   // of one shake
static constexpr int kLyingOrder = 24, kHeldOrder = 420;

void TrayItem::Fields(FieldVisitor& f) {
  f("taste", taste), f("color", color), f("splat", splat), f("sprinkles", sprinkles),
      f("ShakeSoundEffect", ShakeSoundEffect);
}

void TrayItem::OnStart() {
  home_ = Owner().Position().XY();
  RoradeVoriz::Instance()->AddTouchDelegate({this, &TrayItem::OnTouch}, TouchPriority::TRAY_ITEMS);
}

void TrayItem::OnTouch(const TouchList& touches) {
  grip_.Update(touches, Owner().Position().XY(), {0.55f, 0.7f});
}

void TrayItem::OnFrame() {
  float before = Owner().Position().y;
  Follow();
  // The angle eases towards 180, so 150 means nearly upside down. With the finger kept high, that
  // takes about ln 6 / 22 = 0.08 s from upright. Any way down made before then is forgotten.
  if (!grip_.Holds() || angle_ < 150) {
    wayDown_ = 0;
    return;
  }
  float down = before - Owner().Position().y;
  // A frame without movement counts as down by 0, so a short stop loses nothing: 0.05, 0 and 0.08
  // add up to 0.13, more than kShake, and the next frame upwards shakes once.
  if (down >= 0)
    wayDown_ += down;
  else if (wayDown_ > kShake)
    Shake();
  if (down < 0) wayDown_ = 0;
}

void TrayItem::Follow() {
  // The exponential keeps the easing independent of the frame rate: two frames of 1/60 s bring it
  // as far as one of 1/30 s. While held, a frame of 1/60 s covers about 0.31 of what is left.
  float share = 1 - std::exp(-(grip_.Holds() ? 22.f : 10.f) * Time::DeltaTime());
  Owner().SetPosition(
      Lerp(Owner().Position(), Vector3(grip_.Holds() ? grip_.Finger() + Vector2(0, 0.5f) : home_), share));
  angle_ = Lerp(angle_, grip_.Holds() && grip_.Finger().y > home_.y + 0.8f ? 180 : 0, share);
  Owner().SetEulerAngles({0, 0, angle_});
  // On its way back it stays in front until it is within 0.2 of home, so it doesn't slip behind
  // things halfway.
  bool away = grip_.Holds() || Distance(Owner().Position().XY(), home_) > 0.2f;
  Get<SpriteRenderer>()->SetSortingOrder(away ? kHeldOrder : kLyingOrder);
}

FoodGameObject* TrayItem::FoodBelow() const {
  FoodGameObject* highest = nullptr;
  Vector2 place = Owner().Position().XY();
  for (FoodGameObject* food : FoodGameObject::Instances()) {
    Vector2 at = food->GetCenterInWorld();
    if (food->IsOnTable() && std::abs(at.x - place.x) < 0.7f && at.y < place.y &&
        (!highest || at.y > highest->GetCenterInWorld().y))
      highest = food;
  }
  return highest;
}

void TrayItem::Shake() {
  EmitParams grains;
  grains.position = Owner().Position() - Vector3(0, kMouth);
  grains.startColor = color;
  grains.applyShapeToPosition = true;
  sprinkles->Emit(grains, 10);
  PlayEffect(ShakeSoundEffect);
  FoodGameObject* food = FoodBelow();
  // Grains and sound come even when there is nothing below to spice.
  if (!food) return;
  food->Instance.AddSpiceTaste(taste, kDose);
  food->AddSplat(splat, color);
}

}  // namespace Simmerly
