#pragma once
// A pot. What is planted in it grows piece by piece, sways, wobbles when it is poked, and looks at who comes
// by.
#include <memory>
#include <optional>

#include "modules/Greenvat/flat/view/Particles.h"
#include "modules/Greenvat/flat/view/PlantView.h"
#include "modules/Greenvat/shell/AudioHub.h"

namespace Greenvat::Flat {

class PottedPlant {
 public:
  static constexpr int32_t kMaxGrowHeight = 8;
  PottedPlant(const PlantHub& species, const AudioHub& sounds, PotSaveData& save, engine::Vector2 at);

  void Setup(const PlantSaveData* plant);  // that stands in it already; none when it is empty
  void PotPlant(const PlantSaveData& plant, int32_t count);  // instead of what was there
  bool HasPlant() const { return head_ != nullptr; }
  void Water(float value);  // each whole one lets it grow
  bool IsPot(engine::Vector2 at) const;
  bool Poke(engine::Vector2 at);  // false when nothing is there
  void Bounce() { squashSpeed_ += 4; }
  void LookAt(engine::Vector2 at) { lookAt_ = at; }
  engine::Vector2 Position() const { return at_; }
  engine::Vector2 Rim() const { return at_ + engine::Vector2(0, 1.05f); }

  void Notice(engine::Vector2 creature, float speed);  // it leans towards who passes by
  void Tick(float seconds, Particles& particles);
  void Paint(PlantPainter& painter, bool isOffered) const;  // offered: seedlings could go into it

 private:
  struct Joint {
    engine::Vector2 at;
    float degrees = 0;
  };
  std::vector<Joint> Joints() const;  // from the rim to the head
  void PaintPot(PlantPainter& painter) const;
  void PaintPiece(PlantPainter& painter, const Joint& foot, const Joint& top, size_t index) const;
  const PlantHub& species_;
  const AudioHub& sounds_;
  PotSaveData& save_;
  engine::Vector2 at_, lookAt_;
  std::unique_ptr<PlantView> head_;
  float grown_ = 0, water_ = 0, time_ = 0, sinceCheck_ = 0, squash_ = 0, squashSpeed_ = 0;
  float lean_ = 0, wantedLean_ = 0;  // of each piece, in degrees
  float pokeTime_ = 10;
  size_t poked_ = 0;
};

}  // namespace Greenvat::Flat
