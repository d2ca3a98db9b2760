#pragma once
// What makes a bred plant differ from its species: ten numbers from -1 to 1, and whose ways and voice it has.
#include <array>
#include <cstdint>

#include "engine/core/Fields.h"
#include "engine/core/Random.h"

namespace Greenvat {

enum class InfluenceType {
  Size,
  BodySize,
  Crookedness,
  Branchiness,
  HeadSize,
  EyeSize,
  MouthSize,
  Blobbiness,
  WalkingSpeed,
  AnimationSpeed,
  Count,
};
inline std::span<const engine::EnumName> EnumNames(InfluenceType) {
  static constexpr engine::EnumName names[] = {
      {"Size", 0},    {"BodySize", 1},  {"Crookedness", 2}, {"Branchiness", 3},  {"HeadSize", 4},
      {"EyeSize", 5}, {"MouthSize", 6}, {"Blobbiness", 7},  {"WalkingSpeed", 8}, {"AnimationSpeed", 9}};
  return names;
}

struct BreedAttributes {
  float size = 0.5f, crookedness = 0.1f, bodySize = 0.1f, headSize = 0.5f, mouthSize = 0.5f, eyeSize = 0.5f,
        branchiness = 0.5f, blobbiness = 0.5f, animationSpeed = 0.5f, walkingSpeed = 0.5f;
  int32_t plantIdCurves = 0;
  float curveCombineValue = 0.5f;
  int32_t plantIdVoiceHub = 0;
  float combinedPitchValue = 0.5f;

  void Fields(engine::FieldVisitor& f);
  float& operator[](InfluenceType type);
  float operator[](InfluenceType type) const { return const_cast<BreedAttributes&>(*this)[type]; }

  struct Parent;
  // Of a plant and its partner. A plant that is no cross-breed itself has nothing of its own to pass on.
  static BreedAttributes Combine(const Parent& base, const Parent& partner, engine::RandomSource& random);
};

struct BreedAttributes::Parent {
  BreedAttributes attributes;
  int32_t species = 0;
  bool isCrossBred = false;
  float pitch = 1;
};

}  // namespace Greenvat
