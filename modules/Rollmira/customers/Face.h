#pragma once
// What shows how a customer feels: eyes that follow what matters, a mouth, a colour. It wants the food under
// the finger when it likes it, and shows when it doesn't.
#include "engine/render/Renderer.h"
#include "modules/Rollmira/customers/Taste.h"
#include "toolkit/loop/MasterBehaviour.h"

namespace Rollmira {

enum class Expression : uint8_t {
  Smile,
  Flat,
  Open,
  Chew,
  Grin,
  Yuck,
  Drool,
  Oh
};  // in the order of `mouths`

class Face : public Toolkit::MasterBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Tick() override;
  void Show(Expression expression) { expression_ = expression; }
  void SetChewing(bool chewing) { chewing_ = chewing; }
  void SetAsleep(bool asleep) { asleep_ = asleep; }
  void SetTint(const engine::Color& tint) { tint_ = tint; }
  void Blink() { untilBlink_ = 0; }
  void LookLike(const Face& other);
  engine::Vector2 Mouth() const { return mouth->Owner().Position().XY(); }

  engine::Ref<CharacterTastePreference> taste;
  float voicePitch = 1;

 private:
  Expression Felt();
  void MoveEyes();
  engine::Ref<engine::SpriteRenderer> body, mouth;
  std::vector<engine::Ref<engine::SceneObject>> eyes, pupils;
  std::vector<engine::Ref<engine::Sprite>> mouths;
  Expression expression_ = Expression::Smile;
  engine::Color tint_ = engine::Color::White();
  float untilBlink_ = 2, untilDrop_ = 0;
  bool chewing_ = false, asleep_ = false;
};

}  // namespace Rollmira
