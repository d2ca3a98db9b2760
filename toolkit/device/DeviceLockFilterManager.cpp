#include "toolkit/device/DeviceLockFilterManager.h"

#include "engine/core/Time.h"
#include "engine/device/Quality.h"
#include "engine/device/Screen.h"
#include "engine/physics2d/PhysicsSettings2D.h"

using namespace engine;

namespace Toolkit {

void DeviceLockFilterManager::Fields(FieldVisitor& f) {
  f("antialiasingFilter", antialiasingFilter), f("lockFramerate", lockFramerate);
  f("lowQualityPhysicsFilter", lowQualityPhysicsFilter), f("screenResolutionCheck", screenResolutionCheck);
}

static bool Passed(const DeviceLockFilterManager::Filter& filter) { return filter && filter->Passed(); }

void DeviceLockFilterManager::OnCreate() {
  bool isSlow = Passed(lockFramerate);
  Quality::Current().antiAliasing = Passed(antialiasingFilter) ? 0 : 4;
  Quality::Current().verticalSync = isSlow ? 0 : 1;
  Time::SetTargetFrameRate(isSlow ? 30 : 60);
  if (Passed(screenResolutionCheck)) {
    restore_.Add([full = Screen::Height()] { Screen::SetResolution(full); });
    Screen::SetResolution(Screen::Height() / 2);
  }
  if (!Passed(lowQualityPhysicsFilter)) return;
  PhysicsSettings2D& physics = PhysicsSettings2D::Current();
  restore_.Add([before = physics, step = Time::FixedDeltaTime()] {
    PhysicsSettings2D::Current() = before;
    Time::SetFixedDeltaTime(step);
  });
  Time::SetFixedDeltaTime(1 / 30.f);
  physics.positionIterations = 1;
  physics.velocityIterations = 4;
  physics.linearSleepTolerance = 0.1f;
  physics.angularSleepTolerance = 4;
  physics.timeToSleep = 0.2f;
}

}  // namespace Toolkit
