/*
 * Holds the state of one tank: touch handlers write what is held and where, Work advances hose,
 * stream and water from it, and painting only reads.
 */
#pragma once
// A tank to fill with a shower and to empty by its plug. The plant stands, swims and gets wet in it.
#include "modules/Greenvat/flat/character/CharacterWaterTankController.h"
#include "modules/Greenvat/flat/stations/WorkStationController.h"

namespace Greenvat::Flat {

class WaterTankController : public WorkStationController {
 public:
  void OnStart() override;

 private:
  enum class Held { Nothing, Hose, Plug };
  struct StreamPoint {
    engine::Vector2 at, speed;
  };
  bool TakeTouch(engine::Vector2 at) override;
  // Only remembers the place; MoveHose follows it in the next Work.
  void HoldTouch(engine::Vector2 at) override { finger_ = at; }
  void EndTouch(engine::Vector2 at, bool tapped) override;
  void Work(float seconds) override;
  void PaintBehind(PlantPainter& painter) override;
  void PaintInFront(PlantPainter& painter) override;
  void OnPlantChanged() override;

  void MoveHose(float seconds);
  void MoveStream(float seconds);
  void MoveWater(float seconds);
  void ToggleSink();
  float SurfaceAt(float x) const;
  void PaintWater(PlantPainter& painter, const engine::Color& top, const engine::Color& bottom,
                  float lifted) const;
  void PaintHose(PlantPainter& painter) const;
  void PaintPlug(PlantPainter& painter) const;

  Held held_ = Held::Nothing;
  // The hose starts above its resting place and so swings down into view on entry.
  engine::Vector2 hose_{3, 6}, hoseSpeed_, finger_;
  // Oldest first, in the order in which they left the hose.
  std::vector<StreamPoint> stream_;
  // level_ runs from empty at 0 to full at 1, plug_ from seated at 0 to lifted at 1. nextPoint_
  // and nextBubble_ count down in seconds.
  float nextPoint_ = 0, level_ = 0, waves_ = 0, plug_ = 0, nextBubble_ = 0;
  bool isOpen_ = false, hitsPlant_ = false;
  CharacterWaterTankController character_;
};

}  // namespace Greenvat::Flat
