#pragma once
// Pins its object to a corner, an edge or the middle of what a camera shows.
#include "engine/render/Camera.h"
#include "toolkit/screen/ScreenFitted.h"

namespace Toolkit {

class ViewportAnchor : public ScreenFitted {
 public:
  enum class Column { Left, Center, Right };
  enum class Row { Bottom, Center, Top };
  void Fields(engine::FieldVisitor& f) override;
  void Fit() override { CorrectPosition(); }
  void CorrectPosition();

  Column XAnchor = Column::Left;
  Row YAnchor = Row::Bottom;
  engine::Vector2 Anchor;                      // from there, in world units
  engine::Ref<engine::Camera> ViewportCamera;  // none: the scene's
  float dist = 0;                              // in front of the camera; 0: where the object is
  bool followsCamera =
      false;  // the offset runs along the object and the camera, and the object keeps the distance
  bool PixelCorrect = false;  // on whole pixels
  float notchMoveFactor = 0;  // moved inwards by that much of what the screen's notches hide at that side

 private:
  float Inset() const;
};

}  // namespace Toolkit
