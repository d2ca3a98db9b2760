#pragma once
// A lamp on a jointed arm, that shines while it is held, and a lever for its colour. Some plants bask in the
// light until they are warm, others flee from it.
#include <array>

#include "modules/Greenvat/character/CharacterGrowLightController.h"
#include "modules/Greenvat/lab/Creatures.h"
#include "modules/Greenvat/stations/WorkStationController.h"

namespace Greenvat {

class GrowLightController : public WorkStationController {
 public:
  void OnStart() override;

 private:
  enum class Held { Nothing, Lamp, Lever };
  bool TakeTouch(engine::Vector2 at) override;
  void HoldTouch(engine::Vector2 at) override;
  void EndTouch(engine::Vector2 at, bool tapped) override;
  void Work(float seconds) override;
  void PaintBehind(PlantPainter& painter) override;
  void PaintInFront(PlantPainter& painter) override;
  void OnPlantChanged() override;

  void MoveLamp(float seconds);
  void Startle();
  void SetLevel(int level);
  float SpotOnFloor() const;  // the x where the middle of the beam meets the plant's ground
  engine::Color BeamColor() const;
  void PaintArm(PlantPainter& painter) const;
  void PaintBeam(PlantPainter& painter) const;
  void PaintLever(PlantPainter& painter) const;

  Held held_ = Held::Nothing;
  engine::Vector2 head_{5, 6}, headSpeed_, finger_;
  float turn_ = 0, turnSpeed_ = 0;  // of the lamp, in degrees from straight down
  float light_ = 0;                 // 0 to 1
  int level_ = 0;
  float leverAngle_ = 0, levelMix_ = 1;
  engine::Color colorBefore_;
  Storm storm_;
  CharacterGrowLightController character_;
};

}  // namespace Greenvat
