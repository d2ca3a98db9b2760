#pragma once
// What shows how a customer feels: a soft figure whose eyes follow what matters, with its faces and moves. It
// wants the food under the finger when it likes it, and shows when it doesn't.
#include <optional>

#include "engine/render/SkinnedMeshRenderer.h"
#include "modules/RollmiraFlat/customers/Taste.h"
#include "toolkit/bodies/LivingBody.h"
#include "toolkit/loop/MasterBehaviour.h"

namespace RollmiraFlat {

enum class Expression : uint8_t { Smile, Flat, Open, Chew, Grin, Yuck, Drool, Oh, Hate, Hot, Confused };

class Face : public Toolkit::MasterBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override { Wear(figure); }
  void Tick() override;
  void LateTick() override;
  void Show(Expression expression) { expression_ = expression; }
  void SetChewing(bool chewing) { chewing_ = chewing; }
  void SetAsleep(bool asleep) { asleep_ = asleep; }
  void SetTint(const engine::Color& tint) { tint_ = tint; }
  void Poke() { body_->Jiggle(1); }
  void Play(const std::string& clip) { body_->PlayThen(clip, "Idle"); }
  void Walk(float way);  // that way; 0: it stands and looks at the child
  void LookLike(const Face& other);
  engine::Vector2 Mouth() const { return mouth_->Position().XY(); }

  engine::Ref<CharacterTastePreference> taste;
  float voicePitch = 1;

 private:
  void Wear(const engine::Ref<engine::SceneObject>& which);
  Expression Felt();
  engine::Ref<engine::SceneObject> figure;  // a template
  engine::Ref<engine::SceneObject> worn_, mouth_;
  engine::Ref<Toolkit::LivingBody> body_;
  engine::Ref<engine::SkinnedMeshRenderer> skin_;
  std::vector<float> weights_;  // of the figure's shapes
  Expression expression_ = Expression::Smile;
  engine::Color tint_ = engine::Color::White(), shown_ = engine::Color::White();
  float untilDrop_ = 0, way_ = 0, turned_ = 0;
  bool chewing_ = false, asleep_ = false;
};

}  // namespace RollmiraFlat
