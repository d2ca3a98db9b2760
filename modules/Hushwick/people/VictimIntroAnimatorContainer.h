/*
 * Starts the Direct routine once when it starts, and from the moment it is enabled lets a press of
 * the start button call StopEverything. The scene objects, the loader and the fade colour are
 * fields of the object, so its routines share them.
 */
#pragma once
// Directs the title: the ghost appears out of the dark, shouts, and the game begins.
#include "engine/core/Math.h"
#include "modules/Hushwick/animation/MeshAnimator.h"
#include "modules/Hushwick/game/Container.h"

namespace Hushwick {

class GhostIntroAnimatorContainer;
class StartButtonContainer;

class VictimIntroAnimatorContainer : public Container {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnEnable() override {
    Listen(Events::StartButtonPressed, this, &VictimIntroAnimatorContainer::StopEverything);
  }
  void OnStart() override { StartRoutine(Direct()); }

 private:
  engine::Routine Direct();
  engine::Routine FadeGhostColor(float delay);
  void StopEverything();
  engine::Routine MoveObjToSpotAndScale(float goalScale, float time);
  engine::Ref<StartButtonContainer> startButtonContainer;
  engine::Ref<engine::SceneObject> introGhostTransform, ghostGoalSpot, ghostFadeRenderer;
  // Almost black with a touch of blue, and fully opaque, since the last number is alpha.
  engine::Color introFadeColor{0.05f, 0.04f, 0.12f, 1};
  engine::Ref<MeshAnimationAsset> loaderAsset;
  engine::Ref<MeshAnimator> loaderAnimator;
  bool hasPressedPlay_ = false;
};

}  // namespace Hushwick
