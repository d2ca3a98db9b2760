#pragma once
// Something to decorate food with. Let go beside food, or tapped, it flies off.
#include "modules/Rollmira/food/Food.h"

namespace Rollmira {

class Sticker : public Touchable {
 public:
  static engine::Ref<Sticker> Make(const engine::Ref<engine::Sprite>& picture, engine::Vector2 at);
  void Tick() override;
  engine::Ref<Touchable> TakeTouch(engine::Vector2 at) override;
  void MoveTouch(engine::Vector2 from, engine::Vector2 to) override;
  void EndTouch(engine::Vector2 at) override;
  int TouchOrder() const override;

 private:
  void FlyOff();
  engine::Ref<Food> attachedToFood_;
  engine::Vector2 target_, taken_;
  bool held_ = false;
};

// Shows one after the other.
class StickerBox : public Touchable {
 public:
  void Fields(engine::FieldVisitor& f) override { f("stickers", stickers), f("shown", shown); }
  void Tick() override;
  engine::Ref<Touchable> TakeTouch(engine::Vector2 at) override;
  int TouchOrder() const override { return 30; }

 private:
  std::vector<engine::Ref<engine::Sprite>> stickers;
  engine::Ref<engine::SceneObject> shown;
  size_t next_ = 0;
};

}  // namespace Rollmira
