/*
 * Runs the loading scene. OnCreate gives the background and the figure the same colour, so the
 * figure blends in at first. Load, started from OnStart, then darkens it to black and goes to the
 * restaurant.
 */
#include "modules/Rollmira/Toy.h"

#include "engine/core/Time.h"
#include "framework/play/navigation/SceneNavigator.h"
#include "toolkit/visit/Visit.h"

using namespace engine;

namespace Rollmira {

void LoaderController::Fields(FieldVisitor& f) {
  f("bodyRenderer", bodyRenderer), f("eyesRenderer", eyesRenderer), f("mainCamera", mainCamera);
  f("fadeInCurve", fadeInCurve), f("startColor", startColor);
}

void LoaderController::SetColor(const Color& color) const {
  bodyRenderer->SetColor(color);
  eyesRenderer->SetColor(color);
}

void LoaderController::OnCreate() {
  mainCamera->backgroundColor = startColor;
  SetColor(startColor);
}

Routine LoaderController::Load() {
  // The app still covers this scene when it begins.
  co_await While([] { return MirelNavigation::SceneNavigator::Instance()->IsBusy(); });
  // The wait is the loop's step, so each pass lasts a frame. Time is added before the curve is
  // read, and the last pass may read past its end.
  for (float time = 0; time <= fadeInCurve.Duration(); co_await NextFrame()) {
    time += Time::DeltaTime();
    SetColor(Lerp(startColor, Color(0, 0, 0, 1), fadeInCurve(time)));
  }
  // Ends on exact black whatever the curve's last value was.
  SetColor({0, 0, 0, 1});
  Toolkit::Visit::GoTo("Restaurant");
}

}  // namespace Rollmira
