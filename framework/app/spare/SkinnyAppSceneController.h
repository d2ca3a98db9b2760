#pragma once
// A bare scene for a new toy, as long as it has no other: its name, and a button that leads to the menu.
//   class FirstScene : public VornaletApp::SkinnyAppSceneController {
//    public:
//     void OnCreate() override { Reset<Poplift::ContentInfo>(); }
//   };
// Main.scene is then `objects: {Poplift: {FirstScene: {}}}`.
#include "engine/core/Type.h"
#include "framework/play/navigation/SceneController.h"

namespace VornaletApp {

class SkinnyAppSceneController : public MirelNavigation::SceneController {
 public:
  void OnCreate() override = 0;  // calls Reset
  void OnSceneDidTransitionIn(MirelNavigation::SceneController* controller,
                              MirelNavigation::SceneTransition* transition) override;

 protected:
  // Makes what the scene lacks, and tells the navigator of it. The type is the one by which the toy is known.
  template <class T>
  void Reset() {
    Reset(engine::TypeOf<T>());
  }
  void Reset(const engine::Type& type);
  void OnHomeButtonClick();
};

}  // namespace VornaletApp
