/*
 * Declares two components that work as a pair: the lever listens for touches, and asks the sign
 * through IsTouched whether a finger meant it. Both hear of cameras and stations by message and
 * keep their own notes, so neither tells the other what to show. The scene objects they move and
 * their tuning values come in through Fields.
 */
#pragma once
// What drives the train from outside, on the screen: a lever, and a sign that slides in when a station is
// near. A tap on the sign stops the train there.
#include "engine/core/Fields.h"
#include "engine/scene/Component.h"
#include "modules/Tracklet/gui/Blinker.h"
#include "modules/Tracklet/gui/StationAhead.h"
#include "modules/Tracklet/touch/TouchManager.h"

namespace engine {
class RectTransform;
}

namespace Tracklet {

class ThirdPersonStopButton final : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  bool IsTouched(engine::Vector2 position) const;

 private:
  void ShowSpeedLever(bool show);
  void OnActiveCameraChanged(std::string type);
  void OnNearingStation(float time, TrackEventType type);
  void OnStoppedStation();
  void OnLeavingStation(int index, TrackEventType type);
  void Show(bool show, TrackEventType type, bool animate);
  void SetX(float x);

  engine::Ref<engine::SceneObject> m_Passenger, m_Cargo;  // the pictures on the sign
  // The sign's anchored x when it is out and when it is put away.
  float m_XPositionOpen = -63, m_XPositionClosed = 63;
  TrackEventType currentStationType_ = TrackEventType::Undefined;
  // The sign opens only while nearStation and isActive_ both hold; isSignVisible_ is what Show
  // last did.
  bool nearStation = false, isSignVisible_ = false, isActive_ = false;
  Blinker blinker_;
};

class ThirdPersonSpeedLever final : public engine::Component, public TouchHandler {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void OnStart() override;

 private:
  using Rectangle = engine::Ref<engine::RectTransform>;
  void ShowSpeedLever(bool show);
  void OnActiveCameraChanged(std::string type);
  void OnStopAtTime(float time);
  void ChangeTargetTrainSpeed(float speed);
  void OnNearingStation(float time, TrackEventType type);
  void OnLeavingStation(int index, TrackEventType type);
  void Show(bool show);

  bool OnFingerDown(int finger, Vector2 position) override;
  bool OnFingerUp(int finger, Vector2 position, float held) override;
  bool OnTap(Vector2 position) override;
  bool OnFingerDragBegin(int finger, Vector2 position, Vector2 start) override;
  bool OnFingerDragMove(int finger, Vector2 position, Vector2 delta) override;
  bool OnFingerDragEnd(int finger, Vector2 position) override;

  bool Holds(Vector2 position) const;
  bool StopsAt(Vector2 position);  // the sign was meant, and the train may stop
  void SetHandleY(float y);
  void SetHandleToSpeed(float speed, bool animated);
  void PressKnob(bool pressed);
  // Tells the train, while SetHandleToSpeed only moves the handle.
  void SetSpeed(float speed);
  float UnitsPerPixel() const;

  Rectangle m_SpeedHandleGroup, m_Handle, m_HandleKnob;
  engine::Ref<ThirdPersonStopButton> m_StopButton;
  engine::Ref<TrainController> trainCtrl_;
  float HandleTweenTime = 0.3f, touchSensitivity = 1, minUpdateTime = 0.1f;
  // targetSpeed_ may be ahead of the last speed posted during a drag. The other two are fixed when
  // a drag begins, one in the handle's units and one in screen pixels.
  float targetSpeed_ = 0, handleYAtTouchBegan_ = 0, touchBeganY_ = 0;
  double lastUpdate_ = 0;
  // The finger is -1 while nobody holds the handle.
  int activeFingerIndex_ = -1, myLatestSoundPos_ = 0;
  // The last word from ShowSpeedLever, kept for a change to a fixed camera.
  bool shouldShow_ = true;
  // Its nearStation is also cleared once a stop has been asked for.
  StationAhead station_;
  std::string activeCameraTag;
};

}  // namespace Tracklet
