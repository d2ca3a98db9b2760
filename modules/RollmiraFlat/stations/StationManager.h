#pragma once
// Owns the current station, and the two ways to another one: sliding along the counter, and zooming in and
// out behind a colour. A finger on nothing draws the view sideways.
#include "modules/RollmiraFlat/stations/Station.h"

namespace RollmiraFlat {

class StationManager : public Touchable {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("stations", stations), f("startingStation", startingStation), f("titleColor", titleColor);
  }
  void Setup() override;
  void LateSetup() override;

  const engine::Ref<Station>& Selected() const { return station_; }
  bool IsAt(StationType type) const { return station_ && station_->type == type; }
  engine::Ref<Station> GetStation(StationType type) const;
  void Select(StationType type, bool animateTransition = true);
  void SelectStationWithDeltaIndex(int delta);
  // Food that comes along is put down there.
  void TransitionTo(StationType type, engine::Vector2 toward, engine::Ref<Food> food = nullptr);
  void TransitionToPreviousStation();
  bool IsTransitioning() const { return transitioning_; }

  engine::Ref<Touchable> TakeTouch(engine::Vector2 at) override;
  void MoveTouch(engine::Vector2 from, engine::Vector2 to) override;
  void EndTouch(engine::Vector2 at) override;
  int TouchOrder() const override { return Order::kRoom; }

 private:
  engine::Routine Zoom(StationType type, engine::Vector2 toward, bool zoomIn, engine::Ref<Food> food);
  engine::Routine Fade(float from, float to, float zoomFrom, float zoomTo);
  std::vector<engine::Ref<Station>> stations;  // the main ones first, from left to right
  StationType startingStation = StationType::Door;
  engine::Color titleColor{1, 0.97f, 0.9f, 1};  // from which the restaurant appears
  engine::Ref<Station> station_, previous_;
  engine::Vector2 toward_;
  engine::Color fadeColor_;
  float slid_ = 0;
  bool transitioning_ = false;
};

}  // namespace RollmiraFlat
