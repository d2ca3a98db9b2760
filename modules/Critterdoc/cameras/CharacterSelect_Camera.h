#pragma once
// Slides the strip of waiting rooms under a finger and lets it glide on. The camera stands still, the rooms
// move; where they are outlives the scene.
#include <array>

#include "engine/render/Renderer.h"
#include "modules/Critterdoc/touch/Touchable_Abstract.h"

namespace Critterdoc {

class CharacterSelect_Camera : public Touchable_Abstract {
 public:
  static inline engine::Ref<engine::SceneObject> CamTransform;
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnDestroy() override { CamTransform = nullptr; }

  engine::Vector2 Limits() const { return WaitingRoomLimits; }
  void StartPan(float startPosX, float moveToPos, float moveTime, float waitTime, bool useEaseIn) {
    StartRoutine(Pan(startPosX, moveToPos, moveTime, waitTime, useEaseIn));
  }
  // A look along the first rooms, back to the very first.
  void StartOpeningPan(float moveToPos) {
    constexpr float kRooms = 2;
    StartPan(WaitingRoomLimits.y - kRooms * backgroundSize, moveToPos, 3, 0, false);
  }

 protected:
  void OnTouchBegin(const VTouch& touch) override;
  void OnTouchMove(const VTouch& touch) override;
  void OnTouchHold(const VTouch& touch) override { OnTouchMove(touch); }
  void OnTouchFinish(const VTouch& touch) override;

 private:
  void MeasureLimits();
  void SetSpot(float spot);  // within the limits
  void PlaceRooms();
  void SortRooms(float way);
  void SortEndlessRooms(float way);
  void SetRadioVolume() const;
  float WorldX(const VTouch& touch) const;
  engine::Routine SlowDown();
  engine::Routine Pan(float startPosX, float moveToPos, float moveTime, float waitTime, bool useEaseIn);
  engine::Routine NewGameStartedPan();
  engine::Routine FadeInButtons(float duration);
  void SetButtonsAlpha(float alpha) const;

  std::vector<engine::Ref<engine::SceneObject>> RoomPieces;  // from left to right
  bool dontLoop = true;       // the strip has ends; otherwise its rooms come round again
  float backgroundSize = 10;  // the width of a room
  float slideFriction = 1;    // times the step's seconds: what is left of the speed after a step
  engine::Ref<engine::SceneObject> RadioPanObj;
  engine::Ref<engine::Renderer> BackgroundLeft, BackgroundRight;
  engine::Ref<engine::SceneObject> canvasGroup;  // the buttons
  engine::Vector2 WaitingRoomLimits;             // x: the lowest, y: the highest
  float myVelocity_ = 0;                         // a move
  std::array<float, 5> moves_{};                 // the last ones, in a ring
  int movesAmount_ = 0, movesIndex_ = 0;
  float saveTouchPos_ = 0, roomTestPosX_ = 0;
  bool isPanning_ = false;
};

}  // namespace Critterdoc
