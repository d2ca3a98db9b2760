#pragma once
// Glows while the ghost is dragged near, and takes it to the next room when it is let go there.
#include <memory>

#include "engine/core/Math.h"
#include "modules/Hushwick/rooms/RoomsHandler.h"

namespace Hushwick {

class GhostContainer;
class LerpMaterialColor;

class DoorContainer : public Container {
 public:
  DoorContainer();
  ~DoorContainer() override;
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;
  const std::string& LevelToLoad() const { return levelToLoad; }

 private:
  engine::Routine FindGhost();
  void CheckContainsTouch(VTouch* touch);
  void Lerp() { Highlight(false); }
  void LerpBackwards() { Highlight(true); }
  void Highlight(bool backwards);
  void LerpBackwardsIfEndColor();
  void CheckGhostInsideOnRelease(VTouch* touch);
  engine::Routine SwitchRoomNextFrame();
  void StopRoomTransition();
  void StopForShout(bool) { StopRoomTransition(); }

  std::string levelToLoad, goToThisTransformName;
  float fadeTime = 0.6f, highLightLerpTime = 0.25f, transitionSpeed = 1.75f;
  engine::Color lerpStartColor{1, 1, 1, 0}, lerpEndColor{1, 1, 1, 0.6f};
  engine::Ref<engine::SceneObject> behindDoorTransform, lerpTransform;
  std::unique_ptr<SwitchRoom> switchRoom_;
  std::unique_ptr<ContainsTouch> containsTouch_;
  std::unique_ptr<LerpMaterialColor> lerpHighlight_;
  engine::Ref<CBArea> switchRoomArea_;
  engine::Ref<GhostContainer> ghost_;
  engine::Listening heard_;
};

}  // namespace Hushwick
