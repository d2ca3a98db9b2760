#pragma once
// How a plant looks: it breathes, blinks, looks about, sways with its own movement and shows what it
// inherited.
#include "modules/Greenvat/character/CharacterLegs.h"
#include "modules/Greenvat/character/CharacterMoss.h"
#include "modules/Greenvat/character/Reaction.h"
#include "modules/Greenvat/plants/ApplicationDataManager.h"
#include "modules/Greenvat/view/PlantPainter.h"

namespace Greenvat {

class PlantView {
 public:
  // A seedling has its parent's colours, and a body of its own.
  PlantView(const PlantHub& hub, const PlantSaveData& plant, bool isSeedling = false);
  const PlantSaveData& Data() const { return plant_; }
  const PlantBlueprint& Species() const { return species_; }
  const ColorSet& Colors() const { return colors_; }
  bool IsSeedling() const { return isSeedling_; }

  engine::Vector2 at, velocity;  // of the ground below its feet
  float scale = 1, spin = 0;     // a turn about its own axis, in degrees
  float lean = 0;                // to the side, in degrees
  engine::Vector2 lookAt;        // a point of the world
  bool isInAir = false, speaks = false, gapes = false;
  engine::Color tint{1, 1, 1, 0};  // laid over its colours, as strongly as it is opaque
  bool isSilhouette = false;       // nobody knows its face yet

  void Animate(ReactionEnum reaction);
  void Hop() { Animate(ReactionEnum::Jump); }
  ReactionEnum Reaction() const { return reaction_; }
  bool IsAnimating() const { return reaction_ != ReactionEnum::None; }
  void Wear(int flower);  // on its head, in a free place or instead of the first one
  static void PaintFlower(PlantPainter& painter, engine::Vector2 middle, float radius, int look,
                          float degrees);
  void Push(float strength) { squashSpeed_ += strength; }  // from above; it springs back

  int Tick(float seconds);  // gives how many feet came down
  void Paint(PlantPainter& painter) const;
  void PaintShadow(PlantPainter& painter, float groundY) const;
  // Its head alone, a unit of its own as large as `size`.
  void PaintPortrait(PlantPainter& painter, engine::Vector2 middle, float size, float degrees = 0) const;
  bool Contains(engine::Vector2 point) const;
  float Pitch() const;
  float Height() const;  // in the world
  float HalfWidth() const;
  engine::Vector2 Mouth() const;
  engine::Vector2 Middle() const;

 private:
  struct Body {
    float hip = 0, width = 0, height = 0, stem = 0, head = 0;
    engine::Vector2 middle, neck, crown;
  };
  // From its own units into the world.
  struct Place {
    engine::Vector2 origin, x, y;
    engine::Vector2 operator()(engine::Vector2 own) const { return origin + x * own.x + y * own.y; }
  };
  Body Measure() const;
  bool IsMoss() const { return species_.legs == 0 && !isSeedling_; }
  Place PlaceNow() const;
  engine::Color Tinted(const engine::Color& color) const;
  ColorSet TintedColors(const ColorSet& colors) const;
  void PaintLegs(PlantPainter& painter, const Body& body, const ColorSet& colors) const;
  void PaintMoss(PlantPainter& painter, const ColorSet& colors) const;
  void PaintBlobs(PlantPainter& painter, const Body& body) const;
  void PaintBlob(PlantPainter& painter, int32_t accessory, engine::Vector2 at, float size,
                 float degrees) const;
  void PaintBranches(PlantPainter& painter, const Body& body, const ColorSet& colors) const;
  void PaintBody(PlantPainter& painter, const Body& body, const ColorSet& colors) const;
  void PaintHead(PlantPainter& painter, const ColorSet& colors, engine::Vector2 middle, float radius) const;
  void PaintCrown(PlantPainter& painter, const ColorSet& colors, engine::Vector2 middle, float radius) const;
  void PaintTrap(PlantPainter& painter, const ColorSet& colors, engine::Vector2 middle, float radius) const;
  void PaintCane(PlantPainter& painter, const ColorSet& colors, engine::Vector2 middle, float radius,
                 float side, float sway) const;
  void PaintFace(PlantPainter& painter, engine::Vector2 middle, float radius) const;
  void PaintEye(PlantPainter& painter, engine::Vector2 place, float size) const;
  void PaintMouth(PlantPainter& painter, engine::Vector2 place, float size) const;

  const PlantHub& hub_;
  PlantSaveData plant_;
  const PlantBlueprint& species_;
  const ColorSet& colors_;
  bool isSeedling_;
  CharacterLegs legs_;
  CharacterMoss moss_;  // instead of legs
  float time_, blink_ = 2, open_ = 1;
  float squash_ = 0, squashSpeed_ = 0;
  engine::Vector2 look_, sway_, swaySpeed_, velocityBefore_;  // the head comes after the body
  ReactionEnum reaction_ = ReactionEnum::None;
  float reactionTime_ = 0;
  Pose pose_;
  std::vector<int> worn_;
};

}  // namespace Greenvat
