#pragma once
// Something to feed plants with. It turns over in the hand, lets go a piece with each good shake, and flies
// back to its place.
#include "modules/Greenvat/plants/PlantHub.h"
#include "modules/Greenvat/view/PlantPainter.h"

namespace Greenvat {

struct NutrientPiece {
  NutrientType type = NutrientType::Manure;
  engine::Vector2 at, speed;
  float decay = 0;  // seconds on the floor
};

class ShakeableContainer {
 public:
  ShakeableContainer(NutrientType type, engine::Vector2 place) : type_(type), place_(place), at_(place) {}
  bool Contains(engine::Vector2 point) const;
  void Grab(engine::Vector2 finger);
  void Drag(engine::Vector2 finger) { finger_ = finger; }
  void Release();
  bool IsHeld() const { return isHeld_; }
  engine::Vector2 Opening() const;
  NutrientType Type() const { return type_; }

  enum class News { None, Shaken, Landed };
  News Tick(float seconds);
  NutrientPiece TakePiece();  // after it was shaken
  void Paint(PlantPainter& painter, engine::Vector2 shelf) const;
  static void PaintPiece(PlantPainter& painter, const NutrientPiece& piece);

 private:
  void PaintContents(PlantPainter& painter) const;
  NutrientType type_;
  engine::Vector2 place_, at_, finger_, grip_, from_, wayBefore_;
  float turn_ = 0, turnFrom_ = 0, shake_ = 0, cooldown_ = 0, returning_ = 1.1f, returnTime_ = 0.3f,
        slosh_ = 0, sloshSpeed_ = 0;
  bool isHeld_ = false;
};

}  // namespace Greenvat
