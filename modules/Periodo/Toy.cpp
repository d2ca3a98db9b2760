/*
 * Moves on from the intro once its scene is in, and warms up the shaders one frame after the first
 * config of a visit was created.
 */
#include "modules/Periodo/Toy.h"

#include "engine/core/Log.h"
#include "toolkit/effects/WarmUp.h"

using namespace engine;

namespace Periodo {

void IntroController::OnSceneDidTransitionIn(Controller* controller, Transition* transition) {
  SimpleFlowSceneController::OnSceneDidTransitionIn(controller, transition);
  NavigateToNextScene();
}

void ApplicationConfig::Fields(FieldVisitor& f) { f("MSAAFilter", MSAAFilter), f("shaders", shaders); }

void ApplicationConfig::OnCreate() {
  // Later configs in the same visit stop here, before the warm-up and the log.
  if (std::exchange(*hasRun_, true)) return;
  StartRoutine(Warmup());
  Log::Info(!MSAAFilter || MSAAFilter->Passed() ? "MSAA filter passed" : "MSAA filter not passed");
}

Routine ApplicationConfig::Warmup() {
  co_await NextFrame();
  Toolkit::WarmUp(shaders);
}

}  // namespace Periodo
