#pragma once
// The lever in the cab. It leans to the right, the further the faster; a tap on its plate sets one of four
// notches. With a station near, the sign beside it pops up: brought back to rest now, the lever stops the
// train there.
#include "engine/core/Fields.h"
#include "engine/scene/Component.h"
#include "modules/Tracklet/gui/Blinker.h"
#include "modules/Tracklet/gui/StationAhead.h"
#include "modules/Tracklet/touch/TouchManager.h"

namespace Tracklet {

class FirstPersonSpeedLever final : public engine::Component, public TouchHandler {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void SetLeverToSpeed(float speed, bool animated);
  void ReturnLeverToZero() { SetLeverToSpeed(0, true); }
  void ResetTouchEvent() { activeFingerIndex_ = -1; }
  void Activate() { SetVisible(true); }  // as the cab's view does
  void Deactivate() { SetVisible(false); }
  void pulse();  // its sign
  bool CanStopAtStation() const {
    return targetSpeed_ <= stopSpeedThreshold && station_.CanStop(*trainCtrl_);
  }
  void PostStopSignal();

 private:
  void OnActiveCameraChanged(std::string type);
  void SetVisible(bool visible);
  void OnStopAtTime(float time);
  void ChangeTargetTrainSpeed(float speed);
  void OnNearingStation(float time, TrackEventType type);
  void OnStoppedStation();
  void OnLeavingStation(int index, TrackEventType type);
  void ShowStationSign(bool show, bool animated);
  void Press(bool pressed);

  bool OnFingerDown(int finger, Vector2 position) override;
  bool OnTap(Vector2 position) override;
  bool OnFingerDragBegin(int finger, Vector2 position, Vector2 start) override;
  bool OnFingerDragMove(int finger, Vector2 position, Vector2 delta) override;
  bool OnFingerDragEnd(int finger, Vector2 position) override;

  int NotchAt(Vector2 position) const;  // -1 beside the plate
  float Angle() const;
  void SetAngle(float degrees);
  void SetSpeed(float speed);
  bool StopsNow();  // the lever is low and a station near: it asks for the stop

  engine::Ref<engine::SceneObject> speedLever, baseCollider, handleObject, stationSign, m_CargoSign,
      m_PassengerSign;
  engine::Ref<TrainController> trainCtrl_;
  float LeverTweenTime = 0.3f, touchSensitivity = 4, levelMin_ = 359.9f, levelMax_ = 333,
        stopSpeedThreshold = 0.11f;
  float targetSpeed_ = 0, touchBeganX_ = 0, leverRotationAtTouchBegan_ = 0;
  int activeFingerIndex_ = -1, myLatestSoundPos_ = 0;
  bool isSignVisible_ = false, guiIsVisible_ = false;
  StationAhead station_;
  Blinker blinker_;
};

// Outside the cab is a plain one with a driver; inside, the wagons behind aren't drawn.
class CabinController final : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("m_CabinHiFi", CabinHiFi), f("m_CabinLoFi", CabinLoFi); }
  void OnCreate() override;

 private:
  void OnActiveCameraChanged(std::string type);
  engine::Ref<engine::SceneObject> CabinHiFi, CabinLoFi;
};

}  // namespace Tracklet
