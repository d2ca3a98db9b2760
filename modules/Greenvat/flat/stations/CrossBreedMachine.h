#pragma once
// What goes on in the cross-breed machine: juice rises in its glasses, runs through the pipe in lumps, and a
// screen shows how hard it works.
#include "modules/Greenvat/flat/view/PlantPainter.h"

namespace Greenvat::Flat {

class CrossBreedMachine {
 public:
  struct Juices {
    engine::Color left, right;
  };
  void Start(const Juices& juices) {
    juices_ = juices;
    time_ = 0;
  }
  void Tick(float seconds, bool isWorking);
  void PaintJuice(PlantPainter& painter) const;  // behind the glass
  void PaintPipe(PlantPainter& painter) const;
  void PaintScreen(PlantPainter& painter, engine::Vector2 shake) const;

 private:
  float Level() const;  // of the juice, 0 to 1
  void PaintGlass(PlantPainter& painter, float middle, const engine::Color& juice) const;
  Juices juices_;
  float time_ = 100, shown_ = 0, effort_ = 0;  // since the start; of the screen; 0 to 1
};

}  // namespace Greenvat::Flat
