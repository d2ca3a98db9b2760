#pragma once
// The way into the kitchen and out of it. The first scene leads on to the choice of a guest; from there a mill
// grinds until the kitchen is ready (choice/StartMenuTest.h).
#include "framework/play/navigation/SceneController.h"
#include "toolkit/visit/FirstScene.h"
#include "toolkit/visit/ToyInfo.h"
#include "toolkit/visit/Visit.h"

namespace Simmerly {

using Toolkit::PerVisit;

class ContentInfo final : public Toolkit::ToyInfo {};
class MainSceneController final : public MirelNavigation::SceneController {};

class IntroController final : public Toolkit::FirstScene {
 public:
  IntroController() : FirstScene("CharacterSelect", true) {}
};

}  // namespace Simmerly
