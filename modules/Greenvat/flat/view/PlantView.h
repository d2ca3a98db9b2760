#pragma once
// How a plant looks: its soft figure breathes, looks about, walks, and shows how it feels.
#include <memory>

#include "modules/Greenvat/character/Reaction.h"
#include "modules/Greenvat/figure/CharacterFigure.h"
#include "modules/Greenvat/flat/view/PlantPainter.h"
#include "modules/Greenvat/plants/ApplicationDataManager.h"

namespace Greenvat::Flat {

class PlantView {
 public:
  // A seedling has its parent's colours, and a body of its own.
  PlantView(const PlantHub& hub, const PlantSaveData& plant, bool isSeedling = false);
  const PlantSaveData& Data() const { return plant_; }
  const PlantBlueprint& Species() const { return species_; }
  const ColorSet& Colors() const { return colors_; }
  bool IsSeedling() const { return isSeedling_; }

  engine::Vector2 at, velocity;  // of the ground below its feet
  float depth = 0;               // how far behind on the floor
  float scale = 1, spin = 0;     // a turn about its own axis, in degrees
  float lean = 0;                // to the side, in degrees
  engine::Vector2 lookAt;        // a point of the world
  bool isInAir = false, isHeld = false, speaks = false, gapes = false;
  float underWater = 0;
  engine::Color tint{1, 1, 1, 0};  // laid over its colours, as strongly as it is opaque
  bool isSilhouette = false;       // nobody knows its face yet

  void Animate(ReactionEnum reaction);
  void FadeOut();
  void Hop() { Animate(ReactionEnum::Jump); }
  ReactionEnum Reaction() const { return reaction_; }
  bool IsAnimating() const { return reaction_ != ReactionEnum::None; }
  void Wear(int flower);  // on its head, in a free place or instead of the first one
  static void PaintFlower(PlantPainter& painter, engine::Vector2 middle, float radius, int look,
                          float degrees);
  void Push(float strength) { squashSpeed_ += strength; }  // from above; it springs back
  void Touch();                                            // a finger has come down on it
  void Shove(engine::Vector2 way);                         // somebody has bumped into it

  int Tick(float seconds);  // gives how many feet came down
  // Its head on a stem, instead of Tick.
  void TickPortrait(float seconds, engine::Vector2 middle, float size, float degrees = 0);
  void Paint(PlantPainter& painter) const;
  void PaintShadow(PlantPainter& painter, float groundY) const;
  bool Contains(engine::Vector2 point) const;
  float Pitch() const;
  float Height() const;  // in the world
  float HalfWidth() const;
  engine::Vector2 Mouth() const { return figure_.Mouth().XY(); }
  engine::Vector2 Middle() const { return figure_.Head().XY(); }

 private:
  void Live(float seconds);
  CharacterMotion MotionNow(float seconds);
  CharacterFigure::Stance StanceNow() const;
  float Size() const;  // of its figure

  PlantSaveData plant_;
  const PlantBlueprint& species_;
  const ColorSet& colors_;
  bool isSeedling_;
  CharacterFigure figure_;
  CharacterMotion motion_;
  float squash_ = 0, squashSpeed_ = 0, turn_ = 0, time_ = 0;
  ReactionEnum reaction_ = ReactionEnum::None;
  float reactionTime_ = 0;
  Pose pose_;
  std::vector<int> worn_;
};

}  // namespace Greenvat::Flat
