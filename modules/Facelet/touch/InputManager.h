#pragma once
// Whom a finger means: something that lies on the doll, the part that is painted, or the doll, which is
// turned.
#include <map>

#include "engine/scene/Component.h"
#include "modules/Facelet/touch/Gesture.h"

namespace engine {
struct Touch;
}

namespace Facelet {

class RotationManager3D;
class UserInteraction;

class InputManager : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnFrame() override;

  // Also that of the buttons and strips. What a finger carries falls or stays; it does nothing more.
  void DisableInput();
  void EnableInput();
  bool IsEnabled() const { return inputEnabled_; }
  // Whether a finger may take something from a strip: it is the only one, and nothing has changed under it.
  bool CanTake(int finger) const;
  // A finger that came down on a strip carries something now.
  void TakeOver(int finger, IGestureTarget& target);

 private:
  struct Finger {
    engine::Vector2 start, position;
    float seconds = 0;
    bool isOnGui = false;  // a button's or a strip's
    bool isSpent = false;  // does nothing until it is lifted
    bool canTap = true;    // it came down while the input was on
  };
  void OnFingerDown(const engine::Touch& touch);
  void OnFingerUp(int index);
  void RunOneFinger(int index, engine::Vector2 delta);
  void RunTwoFingers();
  void OnTap(engine::Vector2 position);
  void OnDrag(const Gesture& gesture);
  void EndGesture();
  bool ShouldPaint(const Gesture& gesture) const;
  void PaintIfItShould(Gesture gesture);
  void DrawDebugRays(engine::Vector2 position) const;
  engine::Ref<UserInteraction> userInteraction;
  engine::Ref<RotationManager3D> characterRotationManager;
  engine::Ref<engine::SceneObject> gui;         // sleeps while the input is off
  float minDragDistance = 14, paintAngle = 50;  // on a tall screen; degrees
  bool inputEnabled_ = true;

  std::map<int, Finger> fingers_;
  IGestureTarget* selectedObject_ = nullptr;
  bool dragInProgress_ = false, twistInProgress_ = false, isOnPart_ = false, isPainting_ = false,
       didDrag_ = false;
  float gap_ = 0, direction_ = 0;  // of two fingers
};

}  // namespace Facelet
