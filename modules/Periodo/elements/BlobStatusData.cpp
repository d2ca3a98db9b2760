/*
 * Lets a blob's heat, motion and cold fade frame by frame, and turns them into how far a rule has
 * come, where 1 is done. Voltage rules need the controller, which remembers time between calls.
 */
#include "modules/Periodo/elements/BlobStatusData.h"

#include <algorithm>

using namespace engine;

namespace Periodo {

// Caps at 100 before the step, so 250 becomes 99.9 with a step of 0.1. The last line also catches
// values that fell below 0.
static void Cool(float& value, float step) {
  if (value == 0) return;
  value = std::min(value, 100.0f) - step;
  if (value < 0.01f) value = 0;
}

void BlobStatusData::Update() {
  Cool(Hotness, 0.1f);
  Cool(Motion, MotionCooling);
  if (Frozzen)
    Coldness = FrezzLimit;
  else
    Cool(Coldness, ColdnessCooling);
}

void BlobEvo::Fields(FieldVisitor& f) {
  f("TargetDescription", TargetDescription), f("Condition", Condition), f("Percent", Percent);
  f("ChainEvo", ChainEvo), f("Secret", Secret), f("Time", Time), f("Range", Range);
}

float BlobEvo::EvaluateEvo(const BlobStatusData& status) const {
  if (Condition == BlobEvoCondition::HEAT) return status.Hotness / 100 / Percent;
  if (Condition == BlobEvoCondition::MOTION) return status.Motion / 100 / Percent;
  if (Condition == BlobEvoCondition::COLD) return status.Coldness / 100 / Percent;
  return 0;
}

float BlobEvoController::EvaluateEvo(const BlobStatusData& status, float seconds) {
  if (evo_.Condition != BlobEvoCondition::VOLTAGE) return evo_.EvaluateEvo(status);
  // With Percent 0.7, Range 0.35 and Time 2.5, one second at 0.8 gives 0.4.
  const bool isRight =
      status.Voltage > evo_.Percent - evo_.Range && status.Voltage < evo_.Percent + evo_.Range;
  time_ = std::max(0.0f, time_ + (isRight ? seconds : -seconds));
  return time_ / evo_.Time;
}

}  // namespace Periodo
