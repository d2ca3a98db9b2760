#pragma once
// The piece of a face that is in hand: from the strip, or one that lay on the face.
#include "modules/Facelet/paint/FaceStampPaint.h"
#include "modules/Facelet/touch/Gesture.h"

namespace Facelet {

class UserInteraction;

class FaceHand : public IGestureTarget {
 public:
  explicit FaceHand(UserInteraction& hub) : userInteraction_(hub) {}
  void DragStarted(const engine::Ref<FaceStampPaint>& part, engine::Vector2 position);
  void Aim(const engine::Ref<FaceStampPaint>& part) { part_ = part; }  // it lies on the face
  void Drag(const Gesture& gesture) override;
  void GestureEnded() override;

 private:
  void Follow(engine::Vector2 position);
  UserInteraction& userInteraction_;
  engine::Ref<FaceStampPaint> part_;
  bool isDragging_ = false, draggingOldFaceStamp_ = true, isPlaced_ = true;
};

}  // namespace Facelet
