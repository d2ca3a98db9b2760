#pragma once
// Fingers on the board: one taps or pans, two zoom. Others are for the plant that stands before it.
#include <iterator>
#include <list>

#include "modules/Greenvat/chart/ChartBoard.h"
#include "modules/Greenvat/touch/TouchSystem.h"

namespace Greenvat {

class ChartInputController : public ITouchReceiver {
 public:
  using Vector2 = engine::Vector2;
  explicit ChartInputController(ChartBoard& board);
  ~ChartInputController() override;
  bool ShouldReceiveTouch(const Toolkit::STTouch&) override { return shouldReceiveTouch; }
  void ReceiveTouch(Toolkit::STTouch& touch) override;
  int GetTouchPriority() const override { return 4; }

  bool HasInput() const { return !panStates_.empty(); }
  bool IsPinching() const { return panStates_.size() >= 2; }
  bool IsTapping() const { return HasInput() && !Newest().hasMovedOutsideTapThreshold; }
  bool IsTapReleased() const { return IsTapping() && Newest().IsEnded(); }
  Vector2 GetTapPosition() const { return board_.PointAt(Newest().CurrentTransformedPosition); }
  Vector2 GetCenter() const;  // of the board, so that what is below the fingers stays there
  float GetZoom() const;
  void UnretainReleases();
  bool shouldReceiveTouch = true;

 private:
  const PanState& Newest() const { return *panStates_.back(); }
  const PanState& SecondNewest() const { return **std::next(panStates_.rbegin()); }
  float CurrentDistance() const;
  Vector2 Middle() const;
  void StartAnew();
  ChartBoard& board_;
  std::list<HeldTouch> panStates_;  // the newest one last
  float startPinchDistance_ = 1, startZoom_ = 1;
  Vector2 start_;  // the point of the board below the fingers
};

class CharacterPlant;

class ChartPlantTouchReceiver : public ITouchReceiver {
 public:
  ChartPlantTouchReceiver() { TouchSystem::AddTouchReceiver(*this); }
  ~ChartPlantTouchReceiver() override { TouchSystem::RemoveTouchReceiver(*this); }
  bool ShouldReceiveTouch(const Toolkit::STTouch& touch) override;
  void ReceiveTouch(Toolkit::STTouch& touch) override;
  int GetTouchPriority() const override { return 5; }
  void Tick();

 private:
  HeldTouch panState_;
};

}  // namespace Greenvat
