#pragma once
// The chair before the belt. Each customer sits on it in its own way: the one that is drawn goes from one
// pose to the next.
#include "engine/animation/Animator.h"
#include "toolkit/loop/MasterBehaviour.h"

namespace Rollmira {

class Character;

class ServingChair final : public Toolkit::MasterBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void LateTick() override;
  void SwitchChair(const Character& character, bool crossFade);
  void RemoveFromChair(const Character& character);
  // It is told all that the customer's own is told.
  engine::Ref<engine::Animator> GetAnimator(const Character& character) const;
  bool IsSyncedToCharacter() const { return usingCharacter_ != nullptr; }

 private:
  using Chair = engine::Ref<engine::SceneObject>;
  const Chair& ChairOf(const Character& character) const;
  Chair renderedChair, chairCharachter_a, chairCharachter_b, chairCharachter_c, oldChair_, activeChair_;
  const Character* usingCharacter_ = nullptr;
  float transition_ = 1;
};

}  // namespace Rollmira
