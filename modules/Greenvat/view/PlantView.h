#pragma once
// A plant that lives: it breathes, blinks, looks about, hops when it is touched, and shows what it inherited.
#include "modules/Greenvat/plants/ApplicationDataManager.h"
#include "toolkit/pictures/FlatPainter.h"

namespace Greenvat {

using Pictures::FlatPainter;

class PlantView {
 public:
  PlantView(const PlantHub& hub, const PlantSaveData& plant);
  const PlantSaveData& Data() const { return plant_; }

  engine::Vector2 at;           // where its feet stand
  float scale = 1, spin = 0;    // a turn about its own axis, in degrees
  engine::Vector2 lookAt;       // a point of the world
  bool walks = false;
  void Hop() { hop_ = 1; }      // and laughs
  void Tick(float seconds);
  void Paint(FlatPainter& painter) const;
  bool Contains(engine::Vector2 point) const;
  float Pitch() const;

 private:
  struct Body {
    float height, width, stem, head;
    engine::Vector2 middle, neck, crown;
  };
  Body Measure() const;
  void PaintLegs(FlatPainter& painter, const Body& body) const;
  void PaintBranches(FlatPainter& painter, const Body& body) const;
  void PaintHead(FlatPainter& painter, const PlantBlueprint& species, const ColorSet& colors, engine::Vector2 middle, float radius) const;
  void PaintFace(FlatPainter& painter, engine::Vector2 middle, float radius) const;

  const PlantHub& hub_;
  PlantSaveData plant_;
  const PlantBlueprint& species_;
  const ColorSet& colors_;
  float time_ = 0, blink_ = 2, open_ = 1, hop_ = 0;
  engine::Vector2 look_;
};

}  // namespace Greenvat
