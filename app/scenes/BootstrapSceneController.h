#pragma once
// The first scene of all: starts the services and loads what the app itself needs.
#include "framework/app/start/SimpleFlowSceneController.h"

namespace VornaletBundle {

class BootstrapSceneController : public VornaletApp::SimpleFlowSceneController {
 public:
  void OnStart() override;
  void OnSceneDidTransitionIn(Controller* controller, Transition* transition) override;

 private:
  engine::Routine InitializeAsync();
};

}  // namespace VornaletBundle
