#pragma once
// How the module is entered: the intro, the choice of a guest, a short wait, the kitchen.
#include "framework/play/navigation/SceneController.h"
#include "toolkit/visit/FirstScene.h"
#include "toolkit/visit/ToyInfo.h"

namespace Simmerly {

class ContentInfo final : public Toolkit::ToyInfo {};
class MainSceneController : public MirelNavigation::SceneController {};

class IntroController : public Toolkit::FirstScene {
 public:
  IntroController() : FirstScene("CharacterSelect", true) {}
};

}  // namespace Simmerly
