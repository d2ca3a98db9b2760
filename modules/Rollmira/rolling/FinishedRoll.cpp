/*
 * Flies one finished roll from a start to a target pose along named curves. Leap takes the roll
 * and switches its physics off, Tick moves it on each frame, and End gives it back to physics. A
 * time_ below 0 means that nothing is leaping, and End then does nothing.
 */
#include "modules/Rollmira/rolling/FinishedRoll.h"

#include "engine/core/Time.h"
#include "modules/Rollmira/food/FoodDragger.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/game/Hubs.h"
#include "modules/Rollmira/game/Utils.h"

using namespace engine;

namespace Rollmira {

using RollingUtils::RollCurve;

void FinishedRoll::Leap(const Ref<Food>& roll, const TransformState& start, const TransformState& target) {
  // Puts down a roll that is still leaping, or it would stay without physics.
  End();
  roll_ = roll;
  start_ = start;
  target_ = target;
  time_ = 0;
  roll->DisablePhysics();
  PlaceAt(0);
}

void FinishedRoll::PlaceAt(float time) {
  const auto& offset = (*Curves().rollTool)["rollFinniehedMoveRotationOffsetCurve"];
  float place = RollCurve("rollFinniehedMovePositionCurve")(time);
  SceneObject& body = roll_->Owner();
  Vector3 up(0, 0, -RollCurve("rollFinniehedMoveJumpCurve")(time));
  body.SetPosition(start_.position + (target_.position - start_.position) * place + up);
  Quaternion turn = Utils::SlerpUnclamped(start_.rotation, target_.rotation,
                                          RollCurve("rollFinniehedMoveRotationCurve")(time));
  // Multiplied from the right, so the offset turns the roll about its own axes.
  body.SetRotation(turn * Quaternion::Euler(offset.Evaluate(time)));
  body.SetLocalScale(Lerp(start_.localScale, target_.localScale, place));
}

void FinishedRoll::Tick() {
  if (!IsLeaping()) return;
  // A destroyed or grabbed roll ends the leap early.
  if (!Lying() || roll_->dragger) return End();
  time_ += Time::DeltaTime();
  PlaceAt(time_);
  // The longest curve decides, so that none is cut off.
  float duration = std::max({RollCurve("rollFinniehedMovePositionCurve").Duration(),
                             RollCurve("rollFinniehedMoveRotationCurve").Duration(),
                             RollCurve("rollFinniehedMoveJumpCurve").Duration(),
                             (*Curves().rollTool)["rollFinniehedMoveRotationOffsetCurve"].Duration()});
  if (time_ >= duration) End();
}

void FinishedRoll::End() {
  if (!IsLeaping()) return;
  time_ = -1;
  if (!Lying()) return;
  roll_->Owner().SetLocalScale(target_.localScale);
  // Whoever drags it decides where it is; only its scale is settled.
  if (!roll_->dragger) {
    roll_->Owner().SetPosition(target_.position);
    roll_->Owner().SetRotation(target_.rotation);
  }
  roll_->EnablePhysics();
}

}  // namespace Rollmira
