#pragma once
// What the stations have done to a blob, and what turns an element into another one.
#include <string>
#include <vector>

#include "engine/core/Fields.h"

namespace Periodo {

enum class BlobEvoCondition : int32_t { OFF, HEAT, MOTION, COLD, VOLTAGE, MIXING };

// It cools down by itself; both voltages are the oscillator's.
struct BlobStatusData {
  static constexpr float MotionCooling = 0.2f, ColdnessCooling = 0.2f;  // a frame
  static constexpr float ColdnessLimit = 20;                            // from here on gas looks snowy
  static constexpr float VoltageLimit = 0.2f;  // from here on it looks stormy or electric
  static constexpr float FrezzLimit = 80;

  float Hotness = 0, Motion = 0, Coldness = 0;  // 0 to 100
  float Voltage = 0, EffectVoltage = 0;         // 0 to 1; the second follows slowly
  bool Exploded = false;                        // it lies about in pieces
  bool Frozzen = false;                         // in a block of ice
  void Update();                                // once a frame
  void Reset() { *this = {}; }
};

struct BlobEvo {
  std::string TargetDescription;  // the symbol of the other element
  BlobEvoCondition Condition = BlobEvoCondition::OFF;
  float Percent = 1;             // how much it takes; of a voltage, the middle of the right ones
  bool ChainEvo = false;         // the new element's own rules count at once
  bool Secret = false;           // the table doesn't tell before it has happened
  float Time = 1, Range = 0.1f;  // of a voltage: for how many seconds, and how far from the middle
  void Fields(engine::FieldVisitor& f);
  float EvaluateEvo(const BlobStatusData& status) const;  // 1: done
};

// One rule of the current element, with the time that the voltage was right.
class BlobEvoController {
 public:
  explicit BlobEvoController(const BlobEvo& evo) : evo_(evo) {}
  float EvaluateEvo(const BlobStatusData& status, float seconds);
  const BlobEvo& Evo() const { return evo_; }

 private:
  BlobEvo evo_;
  float time_ = 0;
};

}  // namespace Periodo
