#pragma once
// The view: it slides from station to station, follows a finger on the way, gives way to the tray, and zooms.
#include "engine/render/Camera.h"
#include "toolkit/loop/MasterBehaviour.h"

namespace RollmiraFlat {

class CameraManager : public Toolkit::MasterBehaviour {
 public:
  void LookAt(engine::Vector2 place, bool animate);
  void SlideTo(float way) { slide_ = way; }  // from there, while a finger draws it
  void Zoom(float zoom, engine::Vector2 toward);
  void Shake(float strength) { shake_ = std::max(shake_, strength); }
  void LateTick() override;
  engine::Vector2 Place() const { return Owner().Position().XY(); }
  static constexpr float kUsualHalfHeight = 5;
  float HalfHeight() const;  // of what it sees when it doesn't zoom
  float HalfWidth() const;

 private:
  engine::Vector2 target_, place_, toward_;
  float slide_ = 0, zoom_ = 1, shake_ = 0;
};

}  // namespace RollmiraFlat
