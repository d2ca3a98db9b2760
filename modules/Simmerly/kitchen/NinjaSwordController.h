#pragma once
// Strokes over the cutting board cut all that they cross. A quick stroke downwards cuts even what it began
// on.
#include "engine/particles/ParticleSystem.h"
#include "engine/render/TrailRenderer.h"
#include "modules/Simmerly/food/FoodController.h"

namespace Simmerly {

class NinjaSwordController : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;

 private:
  struct Entry {
    engine::Ref<FoodGameObject> food;
    engine::Vector2 at;  // where the stroke went in
  };
  void OnTouch(const Toolkit::TouchList& touches);
  bool IsOverBoard(engine::Vector2 at) const;
  bool TakesFrom(const Toolkit::STTouch& touch, engine::Vector2 from, engine::Vector2 to) const;
  void Begin(Toolkit::STTouch& touch);
  void Swing(engine::Vector2 from, engine::Vector2 to);
  engine::Vector2 TakeEntry(const FoodGameObject& food, engine::Vector2 otherwise);
  void Slice(FoodGameObject& food, engine::Vector2 from, engine::Vector2 to);

  engine::Vector2 size;  // of the place over the board
  engine::Ref<engine::TrailRenderer> SwishEffect;
  engine::Ref<engine::ParticleSystem> splash;
  engine::Ref<Toolkit::SAEffect> cut;
  engine::Ref<Toolkit::STTouch> touch_;
  std::vector<Entry> entries_;
};

}  // namespace Simmerly
