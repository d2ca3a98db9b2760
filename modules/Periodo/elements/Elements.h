#pragma once
// What each element is like, and what turns it into another one.
#include <string>
#include <vector>

#include "engine/core/Fields.h"
#include "engine/core/Math.h"
#include "engine/scene/Asset.h"

namespace Periodo {

enum class BlobEvoCondition : int32_t { OFF, HEAT, MOTION, COLD, VOLTAGE, MIXING };
inline std::span<const engine::EnumName> EnumNames(BlobEvoCondition) {
  static constexpr engine::EnumName names[] = {{"OFF", 0},  {"HEAT", 1},    {"MOTION", 2},
                                               {"COLD", 3}, {"VOLTAGE", 4}, {"MIXING", 5}};
  return names;
}

// What the stations have done to a blob. It cools down by itself; the voltage is the oscillator's.
struct BlobStatusData {
  float Hotness = 0, Motion = 0, Coldness = 0;  // 0 to 100
  float Voltage = 0;                            // 0 to 1
  void Update();                                // once a frame
};

struct BlobEvo {
  std::string TargetDescription;  // the symbol of the other element
  BlobEvoCondition Condition = BlobEvoCondition::OFF;
  float Percent = 1;             // how much it takes; of a voltage, the middle of the right ones
  float Time = 1, Range = 0.1f;  // of a voltage: for how many seconds, and how far from the middle
  void Fields(engine::FieldVisitor& f);
};

// What grows out of a blob's head.
enum class Outgrowth : int32_t { None, Antennae, Horns, Ears, Hair, Spikes, Leaf };
inline std::span<const engine::EnumName> EnumNames(Outgrowth) {
  static constexpr engine::EnumName names[] = {{"None", 0}, {"Antennae", 1}, {"Horns", 2}, {"Ears", 3},
                                               {"Hair", 4}, {"Spikes", 5},   {"Leaf", 6}};
  return names;
}

enum class ShapeType : int32_t { BLOB, MESH, GAS };
inline std::span<const engine::EnumName> EnumNames(ShapeType) {
  static constexpr engine::EnumName names[] = {{"BLOB", 0}, {"MESH", 1}, {"GAS", 2}};
  return names;
}

struct BlobDescription {
  std::string Symbol;
  int AtomicNumber = -1;
  int x = 0, y = 0;                   // in the table; rows grow downwards
  float Width = 1.6f, Height = 1.6f;  // from the middle to the sides
  float Restitution = 0.2f, Friction = 0.4f, MaxDensity = 0.2f, BlobStrength = 8, BlobDamping = 0.35f;
  ShapeType Shape = ShapeType::BLOB;
  int Edges = 6;             // corners of a solid one
  float SuperHeavyness = 0;  // of a solid one: 0 to 1
  engine::Color BlobColor{1, 0, 1};
  int Eyes = 2;
  Outgrowth Head = Outgrowth::None;
  float VoicePitch = 1;
  bool Magnetic = false;
  std::vector<BlobEvo> evos;
  void Fields(engine::FieldVisitor& f);
  const BlobEvo* Rule(BlobEvoCondition condition) const;  // the first one, or none
  bool Freezes() const { return Shape != ShapeType::GAS && !Rule(BlobEvoCondition::COLD); }
};

// How far the rules of one element have come. The first one that is done counts.
class BlobEvoController {
 public:
  void Load(const std::vector<BlobEvo>& evos);
  struct Progress {
    const BlobEvo* evo = nullptr;  // the one that has come farthest
    float share = 0;
    bool IsDone() const { return evo && share >= 0.985f; }
  };
  Progress EvaluateEvo(const BlobStatusData& status, float seconds);

 private:
  struct Rule {
    BlobEvo evo;
    float time = 0;  // with the right voltage
  };
  std::vector<Rule> rules_;
};

class ElementList : public engine::Asset {
 public:
  void Fields(engine::FieldVisitor& f) override;
  const BlobDescription* Find(const std::string& symbol) const;
  const std::vector<BlobDescription>& All() const { return m_Elements; }

 private:
  std::vector<BlobDescription> m_Elements;
};

}  // namespace Periodo
