#pragma once
// Which station is played at, and how the child gets from one to another: sliding along the main ones, or
// zooming into one and out again behind a colour.
#include "modules/Rollmira/stations/Station.h"
#include "modules/Rollmira/stations/StationDragging.h"
#include "toolkit/touch/RoradeVoriz.h"

namespace Rollmira {

class StationManager : public Toolkit::MasterBehaviour {
 public:
  using Place = engine::Ref<engine::SceneObject>;
  using STTouch = Toolkit::STTouch;
  void Fields(engine::FieldVisitor& f) override;
  void Init() override;
  void Setup() override;
  void LateSetup() override;
  void Tick() override;

  void SetStationSetup();  // the two groups, before anybody starts
  void Select(StationType type, bool animateTransition);
  void SelectStationWithDeltaIndex(int deltaIndex);
  void PressLeftButton() { SelectStationWithDeltaIndex(-1); }
  // Food that is held at the edge of the screen goes on to the neighbour.
  void SelectStationFromHoveringTouch(const STTouch& touch);
  static bool IsScreenPositionOverBorder(engine::Vector2 screenPosition);
  void TransitionTo(StationType type, const Place& targetTransform, bool zoomIn);
  void TransitionToPreviousStation();
  void ExitRestaurant();
  bool IsExitingRestaurant() const { return exitRestaurant_; }
  bool IsTransitioning() const { return isTransitioning_; }
  void LockStationChange() { isStationLocked_ = true; }
  void UnlockStationChange() { isStationLocked_ = false; }

  engine::Ref<Station> GetStation(StationType type) const;
  template <class T>
  engine::Ref<T> GetStation(StationType type) const {
    return GetStation(type).template As<T>();
  }
  StationGroup* StationTypeToStationGroup(StationType type);
  StationType Type() const { return station ? station->type : StationType::None; }
  bool IsAt(StationType type) const { return Type() == type; }
  engine::Vector3 GetInteractionOffset() const;

  void PassTouchFromStation(STTouch& touch);
  void DisableStationDragging() { stationDragging.slideCanStartDragging = false; }
  void OnStationStart();
  void OnStationUpdate();
  void OnStationEnd();

  StationType startingStation = StationType::Door;
  std::vector<engine::Ref<Station>> stations;  // of the current group
  std::vector<StationGroup> stationGroups;     // the main ones; the others
  engine::Ref<Station> station, prevStation;
  StationDragging stationDragging;
  StationGroup* GroupOfNextStation() { return StationTypeToStationGroup(transitionStation_); }
  engine::Event<> onStationTransition, onStationSelect;

 private:
  void OnTouch(const Toolkit::TouchList& touches);
  void FollowTouch();
  void TakeTouch(const Toolkit::TouchList& touches);
  void FinishTransition();
  bool exitRestaurant_ = false, enteredRestaurant_ = false, isTransitioning_ = false,
       isStationLocked_ = false, isZoomingIn_ = false, isDraggingEnabled_ = true, waitsToPassTouch_ = false;
  StationType transitionStation_ = StationType::None;
  Place transitionPivot_;
  engine::Ref<STTouch> touch_;
  float lastChangeDueToHovering_ = -1;
  StationGroup* stationGroup_ = nullptr;
};

}  // namespace Rollmira
