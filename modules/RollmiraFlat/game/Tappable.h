#pragma once
// A thing in the room that answers a tap: it squashes, sounds, and does what the scene says.
#include "engine/ui/AuthoredEvent.h"
#include "modules/RollmiraFlat/game/Game.h"
#include "modules/RollmiraFlat/game/Jelly.h"

namespace RollmiraFlat {

class Tappable : public Touchable {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Tick() override;
  engine::Ref<Touchable> TakeTouch(engine::Vector2 at) override;
  void EndTouch(engine::Vector2 at) override;
  int TouchOrder() const override { return order; }
  void Show(bool show) { shown_ = show; }

  engine::AuthoredEvent<> onTap;

 private:
  bool IsAt(engine::Vector2 at) const;
  engine::Vector2 size{1.3f, 1.3f}, middle;  // of what can be touched
  int order = Order::kTool;
  Sound sound = Sound::Take;
  bool shown_ = true;
  float scale_ = 1;
  Jelly jelly_;
};

}  // namespace RollmiraFlat
