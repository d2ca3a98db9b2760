#include "modules/Simmerly/character/CharacterEyesController.h"

#include <cmath>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Simmerly/kitchen/GameCamera.h"
#include "toolkit/touch/RoradeVoriz.h"

using namespace engine;
using namespace Toolkit;

namespace Simmerly {

void CharacterEyesController::OnStart() {
  untilBlink_ = Random::Range(1.f, 4.f);
  RoradeVoriz::Instance()->AddTouchDelegate({this, &CharacterEyesController::OnTouch}, TouchPriority::LAST);
}

void CharacterEyesController::OnTouch(const TouchList& touches) {
  touched_ = !touches.empty() && !touches[0]->Ended();
  if (touched_) finger_ = touches[0]->ScreenPositionAtZ(0).XY();
}

bool CharacterEyesController::FindTarget(Vector2& target) const {
  constexpr float kNotice = 0.1f;  // seconds
  if (!isActive) return false;
  if (touchTimer > kNotice && watchesFingers) return target = finger_, true;
  if (lookTimer <= 0) return false;
  if (lookTransform) return target = lookTransform->Position().XY(), true;
  return lookFood && (target = lookFood->GetCenterInWorld(), true);
}

void CharacterEyesController::Blink() {
  untilBlink_ -= Time::DeltaTime();
  if (untilBlink_ < -0.14f) untilBlink_ = Random::Value() < 0.2f ? 0.12f : Random::Range(1.5f, 4.5f);
  face->blink = untilBlink_ < 0 ? 1 : 0;
}

void CharacterEyesController::OnLateFrame() {
  float dt = Time::DeltaTime();
  touchTimer = touched_ ? touchTimer + dt : 0;
  lookTimer = std::max(0.f, lookTimer - dt);
  Blink();
  Vector2 target, way;
  if (FindTarget(target)) {
    way = target - face->Eyes();
    way = way.Normalized() * std::min(1.f, way.Length() * 0.45f);
  }
  face->look = Lerp(face->look, way, 12 * dt);
  float lean = (ReverseBending ? 11.f : -7.f) * way.x;
  lean_ = Lerp(lean_, lean, 4 * dt);
  neck->SetLocalEulerAngles({0, 0, lean_});
  neck->SetLocalPosition({-0.012f * lean_, 0});
}

}  // namespace Simmerly
