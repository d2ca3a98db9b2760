#pragma once
// Keeps an object at its distance from an edge of the screen, whatever the screen's shape.
#include "modules/Hushwick/game/Container.h"

namespace Hushwick {

class CRoom;

class EdgePosition : public Container {
 public:
  enum class ScreenVerticalAlignment { TOP, CENTER, BOTTOM, NONE };
  enum class ScreenHorizontalAlignment { LEFT, MIDDLE, RIGHT, NONE };
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void OnEnable() override {
    Listen(Events::PreSwitchRoom, this, &EdgePosition::PlaceAgain);
    Listen(Events::ResizeCamera, this, &EdgePosition::SetInitialPosition);  // the new room's own has come
  }
  void SetInitialPosition();

 private:
  void PlaceAgain(CRoom*) { SetInitialPosition(); }
  engine::Routine WaitForCamera();
  void KeepSize(float viewSize);
  engine::Ref<CBArea> positionArea;
  bool setInitPosOnStart = true;
  engine::Vector3 Offset{0, 0, -2.5f};  // pixels of the reference screen; a depth in the world
  ScreenVerticalAlignment verticalAlignment = ScreenVerticalAlignment::NONE;
  ScreenHorizontalAlignment horizontalAlignment = ScreenHorizontalAlignment::NONE;
  float RefScreenSize = 720;  // its shorter side
  float grown_ = 1;
};

}  // namespace Hushwick
