#include "engine/audio/AudioClip.h"
#include "engine/core/Type.h"
#include "framework/app/start/IntroSceneController.h"
#include "framework/app/start/SimpleFlowSceneController.h"
#include "framework/app/start/TitleSceneController.h"

using engine::Types;

TYPES {
  Types::Add<VornaletApp::IntroSceneController>("VornaletApp.IntroSceneController");
  Types::Add<VornaletApp::SimpleFlowSceneController>("VornaletApp.SimpleFlowSceneController");
  Types::Add<VornaletApp::TitleSceneController>("VornaletApp.TitleSceneController");
  Types::Add<VornaletApp::TitleSceneTouchAreaObserver>("VornaletApp.TitleSceneTouchAreaObserver");
}
