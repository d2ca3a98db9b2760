/*
 * Sets a camera's view for the screen, finding the camera on first use if none is given.
 */
#include "toolkit/screen/AspectRatioFOV.h"

using namespace engine;

namespace Toolkit {

void AspectRatioFOV::Fields(FieldVisitor& f) {
  f("cam", cam), f("range", range), f("baseSize", baseSize), f("maxSize", maxSize);
  f("baseFov", baseFov), f("maxFov", maxFov), f("aspectCurve", aspectCurve);
}

void AspectRatioFOV::Fit() {
  if (!cam) cam = Get<Camera>();
  if (!cam) cam = Camera::Main();
  // A filled curve wins over the range, and sets fieldOfView even on an orthographic camera.
  if (!aspectCurve.Empty())
    cam->fieldOfView = aspectCurve(ScreenAspect());
  else if (cam->orthographic)
    cam->orthographicSize = Lerp(baseSize, maxSize, range.Share());
  else
    cam->fieldOfView = Lerp(baseFov, maxFov, range.Share());
}

}  // namespace Toolkit
