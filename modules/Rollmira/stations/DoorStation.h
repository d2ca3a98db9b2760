#pragma once
#include "modules/Rollmira/stations/Station.h"

namespace Rollmira {

// Where the child comes in. New ones get time to look about before they can leave, and are led to the fridge.
class DoorStation final : public Station {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void OnStationUpdate() override;

 private:
  void OnStationSelect();
  int tutorialShowCount = 3;
  float delayToShowHomeButton = 10, delayToOpenFridge = 20, fridgeFoodReminder = 15;  // seconds
  bool isTutorialPending_ = false, isPendingToShowHomeButton_ = false;
  float timeAtStation_ = 0;
  int foodReminderCount_ = 0;
};

}  // namespace Rollmira
