#pragma once
// What fingers do in the world: they push the view, tap and lift what is there, and put something where
// nothing is. The tools get the fingers for themselves while they are chosen.
#include <optional>

#include "modules/Jiggum/sounds/JelliesAudioHubGame.h"
#include "modules/Jiggum/touch/Gestures.h"
#include "modules/Jiggum/world/Grid.h"

namespace Jiggum {

class JellyObject;

enum class WorldInputMode { Normal, Draw, Delete, CharacterControl, OnlyPan };

class WorldInputManager : public SubComponent {
 public:
  void Setup() override;
  void Tick() override;
  void Unsetup() override;

  WorldInputMode Mode() const { return mode_; }
  void SetMode(WorldInputMode mode);
  const PanGesture& GetPan() const { return *pan_; }  // in the world, in raw positions
  bool IsPlayerPanning() const { return cameraPan_->HasTouch(); }
  bool ShouldReceiveCameraPanTouch(engine::Vector2 screen) const;

 private:
  bool IsCameraTouch(const TiTouch& touch) { return ShouldReceiveCameraPanTouch(touch.Position); }
  void TickCameraPan();
  void TickNormal();
  JellyObject* PendingPlatform() const;
  void OnCameraTap();
  void OnTap();
  void OnDrag();
  bool IsDoubleTap(const PanGesture& pan) const;
  void OnDoubleTap();
  void RememberTap(engine::Vector2 screen);
  static engine::Vector2 WorldAt(engine::Vector2 screen);
  void RenewPan();

  WorldInputMode mode_ = WorldInputMode::Normal;
  std::shared_ptr<TouchReceiver> cameraReceiver_, receiver_;
  std::shared_ptr<PanGesture> cameraPan_, pan_;
  std::optional<Cell> pendingPanMovingPlatform_;  // the one that the finger came down on
  double lastPanUpTime_ = -9;
  engine::Vector2 lastPanUpPosition_;
  bool stoppedCameraPan_ = false;
};

}  // namespace Jiggum
