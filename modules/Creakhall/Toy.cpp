/*
 * Asks for 60 frames a second when the first scene is created, and starts the way home if leaving
 * is possible.
 */
#include "modules/Creakhall/Toy.h"

#include "engine/core/Time.h"
#include "engine/device/Quality.h"

using namespace engine;
using Toolkit::Visit;

namespace Creakhall {

void IntroController::OnCreate() {
  Quality::Current().verticalSync = 1;
  Quality::Current().antiAliasing = 0;
  Time::SetTargetFrameRate(60);
}

void GameController::StartExitProcess() {
  if (Visit::CanGoHome()) Visit::GoHomeThrough("Creakhall_IntroVideo");
}

}  // namespace Creakhall
