/*
 * Lists the heritable numbers of a plant, gives access to them by InfluenceType, and mixes those
 * of two parents into a new set. Combine leaves both parents as they are and draws its chances
 * from the random source that it is handed.
 */
#include "modules/Greenvat/plants/BreedAttributes.h"

#include <algorithm>

namespace Greenvat {

void BreedAttributes::Fields(engine::FieldVisitor& f) {
  f("size", size), f("crookedness", crookedness), f("bodySize", bodySize), f("headSize", headSize),
      f("mouthSize", mouthSize);
  f("eyeSize", eyeSize), f("branchiness", branchiness), f("blobbiness", blobbiness),
      f("animationSpeed", animationSpeed);
  f("walkingSpeed", walkingSpeed), f("plantIdCurves", plantIdCurves),
      f("curveCombineValue", curveCombineValue);
  f("plantIdVoiceHub", plantIdVoiceHub), f("combinedPitchValue", combinedPitchValue);
}

float& BreedAttributes::operator[](InfluenceType type) {
  // The order must be that of InfluenceType, which differs from the order of the members. Count is
  // no valid index.
  float* attributes[] = {&size,    &bodySize,  &crookedness, &branchiness,  &headSize,
                         &eyeSize, &mouthSize, &blobbiness,  &walkingSpeed, &animationSpeed};
  return *attributes[static_cast<size_t>(type)];
}

BreedAttributes BreedAttributes::Combine(const Parent& base, const Parent& partner,
                                         engine::RandomSource& random) {
  static constexpr int32_t kVenusFlytrap = 58;  // keeps its voice
  static constexpr int32_t kItself = 666;       // above it a donor is the plant's own species
  const BreedAttributes& a = base.attributes;
  BreedAttributes p = partner.attributes;
  // Done on the copy, before the donors are used below.
  for (int32_t* donor : {&p.plantIdCurves, &p.plantIdVoiceHub})
    if (*donor > kItself) *donor = partner.species;
  // From 0.5 to 2, drawn once, so all ten attributes of the partner count equally strongly.
  const float weight = 0.5f + 1.5f * random.Value();
  BreedAttributes result;
  if (base.species == kVenusFlytrap)
    result.plantIdVoiceHub = base.species;
  else if (random.Value() > 0.5f)
    result.plantIdVoiceHub = p.plantIdCurves ? p.plantIdVoiceHub : partner.species;
  else
    result.plantIdVoiceHub = a.plantIdVoiceHub;
  for (int i = 0; i < static_cast<int>(InfluenceType::Count); ++i) {
    InfluenceType type = static_cast<InfluenceType>(i);
    // With 0.2 of a cross-bred base, 0.5 of the partner and a weight of 1.2 this gives 0.8; a
    // weight of 2 would give 1.2, cut to 1.
    result[type] = std::clamp((base.isCrossBred ? a[type] : 0) + p[type] * weight, -1.0f, 1.0f);
  }
  result.plantIdCurves = p.plantIdCurves ? p.plantIdCurves : partner.species;
  // Grows with each generation on the base's side, from 0.5 to 0.6 and so on up to 1.
  result.curveCombineValue = std::clamp(a.curveCombineValue + 0.1f, 0.5f, 1.0f);
  result.combinedPitchValue = base.pitch + (partner.pitch - base.pitch) * random.Value();
  return result;
}

}  // namespace Greenvat
