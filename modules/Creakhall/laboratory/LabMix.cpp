/*
 * Keeps the last five components and derives the mask and the number of a mix anew after each
 * addition, since dropping the oldest shifts the places of the others.
 */
#include "modules/Creakhall/laboratory/LabMix.h"

#include <algorithm>

#include "engine/core/EnumNames.h"
#include "engine/core/Text.h"

namespace Creakhall {

void LabMix::Add(LabFluidComponentType component) {
  static constexpr int kKinds = 7;  // one more than there are, as stored mixes count
  mix_.push_back(component);
  if (mix_.size() > kMostComponents) mix_.erase(mix_.begin());
  bitMask_ = id_ = 0;
  int place = 1;
  for (LabFluidComponentType each : mix_) {
    bitMask_ |= each;
    // Each place weighs seven times the one before, so order counts: Pink, Yellow gives 0 + 1 * 7
    // = 7, and Yellow, Pink gives 1.
    id_ += __builtin_ctz(static_cast<unsigned>(each)) * place;
    place *= kKinds;
  }
}

float LabMix::AmountOf(LabFluidComponentType component) const {
  // A share of five places, not of those filled: two Pink alone are 0.4.
  return static_cast<float>(std::count(mix_.begin(), mix_.end(), component)) / kMostComponents;
}

std::string LabMix::ToString() const {
  std::vector<std::string> names;
  for (LabFluidComponentType component : mix_) names.push_back(engine::NameOf(component));
  return engine::Join(names, ", ");
}

LabMix LabMix::FromString(const std::string& text) {
  LabMix mix;
  for (const std::string& part : engine::Split(text, ','))
    for (const engine::EnumName& name : engine::NamesOf<LabFluidComponentType>())
      if (engine::Trim(part) == name.name) mix.Add(static_cast<LabFluidComponentType>(name.value));
  return mix;
}

}  // namespace Creakhall
