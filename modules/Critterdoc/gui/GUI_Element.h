#pragma once
// Placed at an edge of the screen and seen by the camera of the buttons. A collider says how large it is for
// fingers, and is gone afterwards.
#include "modules/Critterdoc/touch/Touchable_Abstract.h"

namespace Critterdoc {

enum class ScreenVerticalAlignment { Top = 0, Center = 1, Bottom = 2 };
enum class ScreenHorizontalAlignment { Left = 0, Middle = 1, Right = 2 };

class GUI_Element : public Touchable_Abstract {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  virtual void UpdateScreenPosFromWorld();  // after it has moved

 protected:
  engine::Vector2 onScreenPos, onScreenSize;  // pixels
  float onScreenRadiusSqr = 0;
  bool rectCollider = false;

 private:
  void Measure();
  engine::Vector2 AlignedPosition() const;
  void Place();
  static constexpr float RefScreenSize = 720;  // of the shorter side
  bool useAbsoluteWorldPosition = false;       // stays where it is
  engine::Vector3 Offset;                      // pixels of the reference screen from the edges; z: depth
  ScreenVerticalAlignment VerticalAlignment = ScreenVerticalAlignment::Top;
  ScreenHorizontalAlignment HorizontalAlignment = ScreenHorizontalAlignment::Left;
  bool useInWorldGraphicRadiusOverride = false;
  float inWorldGraphicRadius = 0.5f;
  engine::Vector3 inWorldOffset_;
};

// Only placed.
class GUI_BasicObject : public GUI_Element {
 public:
  void OnStart() override;
  void MyTouchTest(VTouch&) override {}
  void MyTouchFunction(VTouch&) override {}
};

}  // namespace Critterdoc
