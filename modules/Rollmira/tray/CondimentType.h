#pragma once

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

}  // namespace Rollmira
