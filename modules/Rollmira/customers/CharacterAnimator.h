#pragma once
// A customer's body: a soft figure whose eyes follow what matters, with its faces and moves. It wants the
// food under the finger when it likes it, and shows when it doesn't.
#include "engine/render/SkinnedMeshRenderer.h"
#include "modules/Rollmira/customers/Taste.h"
#include "toolkit/bodies/LivingBody.h"

namespace Rollmira {

enum class Expression : uint8_t { Smile, Flat, Open, Chew, Grin, Yuck, Drool, Oh, Hate, Hot, Confused };

class CharacterAnimator final : public engine::Component {
 public:
  using Vector3 = engine::Vector3;
  void Fields(engine::FieldVisitor& f) override { f("body", body), f("tastePreference", tastePreference); }
  void OnStart() override;
  void OnFrame() override;
  void OnLateFrame() override;

  void Show(Expression expression) { expression_ = expression; }
  void SetChewing(bool chewing) { chewing_ = chewing; }
  void SetAsleep(bool asleep) { asleep_ = asleep; }
  void SetTint(const engine::Color& tint) { tint_ = tint; }
  void Poke() { body->Jiggle(1); }
  void Play(const std::string& clip) { body->PlayThen(clip, rest_); }
  void Rest(const std::string& clip);  // what it does between its moves
  void Turn(const engine::Quaternion& rotation) { facing_ = rotation; }
  const engine::SceneObject& Mouth() const { return *mouth_; }
  engine::SceneObject& Hand() const { return *hand_; }
  std::vector<engine::Ref<engine::SceneObject>> Ears() const;

  engine::Ref<CharacterTastePreference> tastePreference;

 private:
  Expression Felt() const;
  void LookAround();
  engine::Ref<Toolkit::LivingBody> body;
  engine::Ref<engine::SceneObject> mouth_, hand_;
  engine::Ref<engine::SkinnedMeshRenderer> skin_;
  std::vector<float> weights_;  // of the figure's shapes
  std::string rest_ = "Idle";
  Expression expression_ = Expression::Smile;
  engine::Color tint_ = engine::Color::White(), shown_ = engine::Color::White();
  engine::Quaternion facing_;
  bool chewing_ = false, asleep_ = false;
};

}  // namespace Rollmira
