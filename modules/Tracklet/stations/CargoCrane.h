#pragma once
// The crane of a cargo station. When the train stands here it fetches a load by itself; then the child says
// what goes where. It walks from clip to clip: when one has ended, checkNextState says what it did and which
// comes next.
#include <string>
#include <vector>

#include "engine/core/Fields.h"
#include "engine/scene/Component.h"
#include "modules/Tracklet/gui/NiceButton.h"
#include "modules/Tracklet/stations/CargoControl.h"
#include "modules/Tracklet/stations/StationController.h"
#include "toolkit/visit/Visit.h"

namespace Tracklet {

class MusicController;
class TrainController;

class CargoCrane final : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void OnFrame() override;

  void stopped();
  void departed(engine::SceneObject& station);
  void carButtonPressed();
  void craneButtonPressed();
  // The next station has something to fetch before the train gets there.
  static void placeCargoAtNextStation(const engine::SceneObject& station);
  static constexpr int numberOfCargoStations = 3;

  void initCargoSupply(const std::string& stationName);
  std::string getRandomCargo();
  // What an empty box becomes where it is filled; none elsewhere.
  std::string FilledHere(const std::string& type) const;

 private:
  void setCargoType();
  void playStateAnimation(const std::string& anim);
  void checkNextState();
  void cargoWasClicked(engine::Ref<CargoControl> control);
  void TriggerWasTouched() { triggerIsControlled_ = true; }
  void playCargoThud();
  void SetTouchable(bool touchable);
  void inactivateButtons();
  void ShowCarButton();
  void finishCraneBuisness();
  void SetShadow(bool shown, float seconds, float delay = 0);
  static void Hand(CargoControl& from, CargoControl& to);

  engine::Ref<CargoControl> TrainCargo, craneCargo, groundCargo;
  engine::Ref<engine::SceneObject> cargoCarShadow_;
  engine::Ref<NiceButton> cargoCarButton_, cargoCraneButton;
  std::vector<engine::Ref<CraneTouchArea>> m_TouchAreas;
  engine::Ref<TrainController> trainCtrl_;
  engine::Ref<MusicController> music_;
  std::vector<std::string> stationCargoTypes_, availableCargoTypes_;
  std::string state_ = "inactive_idle", lastType_;
  bool IsActive = false, firstGet_ = true;
  static inline Toolkit::PerVisit<bool> triggerIsControlled_;  // the next draw is the box with the fuse
};

class CargoCarButton final : public NiceButton {
 public:
  void buttonReleased() override;  // told to the crane where the train stands
};
class CargoCraneButton final : public NiceButton {
 public:
  void buttonReleased() override;
};

class CargoStationController final : public StationController {
 public:
  void OnStart() override;

 private:
  void TrainStopped() override;
  void TrainLeaves() override;
  CargoCrane& crane() const { return *GetBelow<CargoCrane>(); }
};

}  // namespace Tracklet
