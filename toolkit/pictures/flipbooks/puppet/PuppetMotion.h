#pragma once
// How a puppet moves: one line a thing that moves, each with a curve over the motion from 0 to 1. Lengths are
// in the units that puppets are drawn in, angles in degrees. Puppets face right.
#include <array>
#include <string>
#include <vector>

#include "engine/animation/Curve.h"
#include "engine/scene/Asset.h"

namespace Toolkit {

enum class PuppetJoint : uint8_t {
  X,
  Y,
  Tilt,
  Stretch,
  Trail,  // the whole figure; Trail: its foot lags behind
  Hips,
  Lean,
  HeadX,
  HeadY,
  Nod,
  Turn,
  Back,  // Turn: 0 from the front, 1 from the side
  NearArm,
  NearElbow,
  FarArm,
  FarElbow,  // 0 hangs, 90 points ahead, or out when seen from the front
  NearFootX,
  NearFootY,
  FarFootX,
  FarFootY,  // from where it stands
  Eyes,
  Lids,
  LookX,
  LookY,
  Brows,
  Frown,  // Eyes: their size; Lids: 1 is shut
  Mouth,
  Wide,
  Smile,  // Mouth: 1 is open
  Holds,
  Sweat,
  Wave,  // Holds: 1 a torch, 2 a toothbrush. Wave: of a ghost's hem
  Open,
  On,    // of furniture: its doors, its light
  Seat,  // how high the thing is that it sits on, whatever its own size
  Lie,   // 1: it has lain down, with its head on the pillow, whatever its own size
  kCount
};
inline std::span<const engine::EnumName> EnumNames(PuppetJoint) {
  static constexpr engine::EnumName names[] = {
      {"X", 0},         {"Y", 1},          {"Tilt", 2},       {"Stretch", 3},    {"Trail", 4},
      {"Hips", 5},      {"Lean", 6},       {"HeadX", 7},      {"HeadY", 8},      {"Nod", 9},
      {"Turn", 10},     {"Back", 11},      {"NearArm", 12},   {"NearElbow", 13}, {"FarArm", 14},
      {"FarElbow", 15}, {"NearFootX", 16}, {"NearFootY", 17}, {"FarFootX", 18},  {"FarFootY", 19},
      {"Eyes", 20},     {"Lids", 21},      {"LookX", 22},     {"LookY", 23},     {"Brows", 24},
      {"Frown", 25},    {"Mouth", 26},     {"Wide", 27},      {"Smile", 28},     {"Holds", 29},
      {"Sweat", 30},    {"Wave", 31},      {"Open", 32},      {"On", 33},        {"Seat", 34},
      {"Lie", 35}};
  return names;
}

class PuppetPose {
 public:
  PuppetPose();  // at rest
  float& operator[](PuppetJoint joint) { return values_[static_cast<size_t>(joint)]; }
  float operator[](PuppetJoint joint) const { return values_[static_cast<size_t>(joint)]; }

 private:
  std::array<float, static_cast<size_t>(PuppetJoint::kCount)> values_{};
};

// In content: "NearArm 0:-30 0.5:30 1:-30"
struct PuppetTrack {
  PuppetJoint joint = PuppetJoint::X;
  engine::Curve curve;
  void Fields(engine::FieldVisitor& f);
  void ReadText(std::string_view text);
};

// In content: "0.25 Step". Each puppet knows what its steps sound like.
struct PuppetSound {
  float at = 0;
  std::string name;
  void Fields(engine::FieldVisitor& f);
  void ReadText(std::string_view text);
};

enum class PuppetGait : uint8_t { kNone, kWalk, kRun };

class PuppetMotion : public engine::Asset {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Apply(float share, PuppetPose& pose) const;  // only what it moves

  float m_Seconds = 1;
  PuppetGait m_Gait = PuppetGait::kNone;  // takes as long as the puppet's own step
  bool m_Loop = false;                    // ends where it begins
  std::vector<PuppetSound> m_Sounds;

 private:
  engine::Ref<PuppetMotion> m_With;  // begins as this one
  std::vector<PuppetTrack> m_Tracks;
};

}  // namespace Toolkit
