#pragma once
#include <span>

#include "engine/core/Fields.h"

namespace Rollmira {

enum class CondimentType {
  None,
  Salt,
  Pepper,
  SoySauce,
  Wasabi,
  Ketchup,
  Sprinkles,
  Mayo,
  SesamSeeds,
  Lemon,
  Roe,
  ChoclateSause,
  HotSauce,
  DressingSauce
};
std::span<const engine::EnumName> EnumNames(CondimentType);

}  // namespace Rollmira
