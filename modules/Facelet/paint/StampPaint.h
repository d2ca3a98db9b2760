#pragma once
// A rubber stamp in hand. Over the part that is near it shows at once how it will lie there. The last one can
// be picked up again until the next one lies somewhere.
#include <string>

#include "modules/Facelet/doll/BodyPart.h"
#include "modules/Facelet/game/Game.h"
#include "modules/Facelet/touch/Gesture.h"

namespace Facelet {

class Loose;
class UserInteraction;

class StampPaint : public IGestureTarget {
 public:
  StampPaint(UserInteraction& hub, size_t hand) : userInteraction_(hub), hand_(hand) {}

  void DragStarted(const std::string& stampName, const engine::Ref<engine::Texture>& picture,
                   const engine::Color& color, bool flipX, engine::Vector2 position);
  void Drag(const Gesture& gesture) override;
  void Pinch(const Gesture& gesture) override;
  void Twist(const Gesture& gesture) override;
  void GestureEnded() override;
  void Disable();  // it stays where it is for good

  bool IsBusy() const { return isDragging_ || isScaling_ || isRotating_; }
  bool LiesOn(const BodyPart* part, engine::Vector2 at) const;  // and can be picked up there
  const engine::Ref<BodyPart>& PreviousCollider() const { return previousCollider_; }

 private:
  void BeginGesture();
  engine::Vector2 Place() const;
  void Follow();
  void Draw();
  bool CheckRange(const BodyPart& part, engine::Vector2 at) const;
  void PickUpAgain();
  UserInteraction& userInteraction_;
  size_t hand_;
  std::string currentStampName_;
  Print print_;
  engine::Ref<BodyPart> currentCollider_, previousCollider_;  // under it now; where it was left
  engine::Vector2 fingerPosition_;
  bool isDragging_ = false, isScaling_ = false, isRotating_ = false;
};

// How stamps are on the part that is near.
struct StampRange {
  float original;           // size, in the doll's units
  float smallest, largest;  // shares of it
  float low, high;          // of the part's length
};
const StampRange& StampRangeOf(GameState state);

}  // namespace Facelet
