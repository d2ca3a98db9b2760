/*
 * Declares the component behind the two station arrows, with one Side for each and the state of a
 * single finger shared between them.
 */
#pragma once
// The two arrows that lead along the main stations.
#include "modules/Rollmira/gui/RoomArrowButton.h"
#include "toolkit/touch/RoradeVoriz.h"

namespace Rollmira {

class StationNavigationCornerButtons final : public Toolkit::MasterBehaviour {
 public:
  using STTouch = Toolkit::STTouch;
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;

  void Enable(bool enable);
  // More than a question: true means that the finger is now grabbed and its arrow pressed.
  bool IsInterestedInTouch(STTouch& touch);
  bool HasTouch() const { return touchedSide_ != nullptr; }
  void ForceTouchRelease();

 private:
  struct Side {
    engine::Ref<RoomArrowButton> button;
    // Steps along the stations, -1 or 1; unused when the type is Fridge.
    int way = 0;
    StationNavigationButtonType type = StationNavigationButtonType::None;
    float interactionTimer = 0;  // a finger that comes too early doesn't open the fridge
  };
  void OnTouch(const Toolkit::TouchList& touches);
  bool IsOnArrow(const STTouch& touch) const;
  void OnStationSelect();
  void OnStationTransition();
  void ApplyStationSelect(bool skipAnimation);
  void TickTouch();
  void Choose(const Side& side);

  Side left_{.way = -1}, right_{.way = 1};
  // Points to left_ or right_, or is null exactly when no finger is grabbed.
  Side* touchedSide_ = nullptr;
  engine::Ref<STTouch> grabbedTouch_;
  // Negative when no selection waits to be shown.
  float stationSelectTimer_ = -1;
};

}  // namespace Rollmira
