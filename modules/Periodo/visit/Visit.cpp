/*
 * Handles the module's start and end. The intro scene passes on to the next one as soon as it is
 * in, the configuration component warms up the listed shaders once, and CleanStaticObjects resets
 * state that isn't tied to one scene.
 */
#include "modules/Periodo/visit/Visit.h"

#include "engine/core/Log.h"
#include "engine/render/Shader.h"
#include "framework/vornaletapp/modulescenes/SceneDirectors.h"
#include "modules/Periodo/blob/BlobController.h"
#include "modules/Periodo/elements/ElementList.h"
#include "modules/Periodo/elements/EvolutionTracker.h"
#include "modules/Periodo/lab/PulldownChart.h"
#include "modules/Periodo/sound/AudioManager.h"
#include "modules/Periodo/sound/Music.h"
#include "modules/Periodo/title/ScreenFade.h"
#include "modules/Periodo/visit/SceneSwitch.h"

using namespace engine;

namespace Periodo {

void IntroController::OnSceneDidTransitionIn(Controller* controller, Transition* transition) {
  SimpleFlowSceneController::OnSceneDidTransitionIn(controller, transition);
  // The base class deals with the finished transition before the next one is asked for.
  NavigateToNextScene();
}

void ApplicationConfig::Fields(FieldVisitor& f) { f("MSAAFilter", MSAAFilter), f("shaders", shaders); }

void ApplicationConfig::OnCreate() {
  // Once hasRun is set, further calls return here, so there is no second warm-up.
  if (std::exchange(hasRun, true)) return;
  StartRoutine(Warmup());
  // Having no filter at all counts as passed.
  Log::Info(!MSAAFilter || MSAAFilter->Passed() ? "MSAA filter passed" : "MSAA filter not passed");
}

Routine ApplicationConfig::Warmup() {
  co_await NextFrame();
  // Names that Find doesn't know are skipped, so one bad entry doesn't stop the rest.
  for (const std::string& name : shaders)
    if (Ref<Shader> shader = Shader::Find(name)) shader->Program(0, {});
}

// Static values outlive the scene's objects. A new static that holds something of a visit needs
// its reset here, or the next visit begins with what is left over.
void CleanStaticObjects() {
  AudioManager::Leave();
  RoomAmbience::Leave();
  BlobController::Forget();
  ApplicationConfig::Forget();
  PulldownChart::StartPulledDown = false;
  ScreenHandle::LeftPeriodicTableTime = 0;
  ContinuousMusicPlayer::Forget();
  EvolutionTracker::Forget();
  ScreenFade::Forget();
  SceneSwitch::Forget();
  ElementList::Forget();
  SceneDirector::TargetScene = "Lab";
}

}  // namespace Periodo
