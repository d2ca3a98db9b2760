#include "modules/Rollmira/rolling/FinishedRoll.h"

#include "engine/core/Time.h"
#include "modules/Rollmira/effects/ParticleEffectsManager.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/game/Hubs.h"
#include "modules/Rollmira/room/Room.h"

using namespace engine;

namespace Rollmira {

void FinishedRoll::Leap(const Ref<Food>& roll, const Vector3& from, const Vector3& to) {
  End();
  roll_ = roll;
  from_ = from;
  to_ = to;
  rotation_ = roll->Owner().Rotation();
  time_ = 0;
  roll->DisablePhysics();
  roll->Owner().SetPosition(from);
}

void FinishedRoll::Tick() {
  if (!roll_) return;
  if (!IsFree()) return End();
  const Toolkit::CurveTable& curves = *Curves().rollTool;
  const auto& turn = curves["rollFinniehedMoveRotationOffsetCurve"];
  const Curve& place = curves["rollFinniehedMovePositionCurve"].x;
  const Curve& jump = curves["rollFinniehedMoveJumpCurve"].x;
  time_ += Time::DeltaTime();
  Vector3 up(0, 0, -jump(time_)), angles = turn.Evaluate(time_);
  roll_->Owner().SetPosition(from_ + (to_ - from_) * place(time_) + up);
  roll_->Owner().SetRotation(rotation_ * Quaternion::Euler(angles.x, angles.y, angles.z));
  if (time_ >= std::max({turn.Duration(), place.Duration(), jump.Duration()})) End();
}

void FinishedRoll::End() {
  if (IsFree()) {
    roll_->Owner().SetPosition(to_);
    roll_->Owner().SetRotation(rotation_);
    roll_->EnablePhysics();
  }
  roll_ = nullptr;
}

}  // namespace Rollmira
