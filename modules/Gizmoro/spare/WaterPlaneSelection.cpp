/*
 * At start puts simpleWater to sleep and wakes reflectiveBumpWater, skipping either if unset;
 * reflectiveWater stays as it was.
 */
#include "modules/Gizmoro/spare/WaterPlaneSelection.h"

using namespace engine;

namespace Gizmoro {

void WaterPlaneSelection::Fields(FieldVisitor& f) {
  f("reflectiveBumpWater", reflectiveBumpWater), f("reflectiveWater", reflectiveWater),
      f("simpleWater", simpleWater);
}

void WaterPlaneSelection::OnStart() {
  if (simpleWater) simpleWater->SetActive(false);
  if (reflectiveBumpWater) reflectiveBumpWater->SetActive(true);
}

}  // namespace Gizmoro
