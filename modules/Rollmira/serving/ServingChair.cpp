/*
 * Moves the joints of the drawn chair to match the chair that belongs to the seated customer.
 * SwitchChair() picks that chair and remembers the one before, and LateTick() blends between the
 * two. With nobody seated, the drawn joints stay as they are.
 */
#include "modules/Rollmira/serving/ServingChair.h"

#include "engine/core/Time.h"
#include "modules/Rollmira/customers/Character.h"

using namespace engine;

namespace Rollmira {

void ServingChair::Fields(FieldVisitor& f) {
  f("renderedChair", renderedChair), f("chairCharachter_a", chairCharachter_a);
  f("chairCharachter_b", chairCharachter_b), f("chairCharachter_c", chairCharachter_c);
}

const ServingChair::Chair& ServingChair::ChairOf(const Character& character) const {
  return OwnOf(character, chairCharachter_a, chairCharachter_b, chairCharachter_c);
}

Ref<Animator> ServingChair::GetAnimator(const Character& character) const {
  return ChairOf(character)->Get<Animator>();
}

void ServingChair::SwitchChair(const Character& character, bool crossFade) {
  oldChair_ = activeChair_;
  // From 0 the blend runs for one second, while 1 means it is over at once.
  transition_ = crossFade ? 0 : 1;
  activeChair_ = ChairOf(character);
  usingCharacter_ = &character;
}

void ServingChair::RemoveFromChair(const Character& character) {
  // Only the customer who holds the chair can give it up, so one who leaves late doesn't unseat
  // the next.
  if (usingCharacter_ != &character) return;
  usingCharacter_ = nullptr;
  activeChair_ = nullptr;
}

void ServingChair::LateTick() {
  transition_ = MoveTowards(transition_, 1, Time::DeltaTime());
  if (!activeChair_ || !usingCharacter_) return;
  for (const char* joint : {"chairBase_JNT", "chairSeat_JNT", "chairTop_CTR"}) {
    Chair target = activeChair_->FindBelow(joint), drawn = renderedChair->FindBelow(joint);
    if (!target || !drawn) continue;
    // Without an earlier chair, as after RemoveFromChair(), both ends of the blend are the target
    // and the pose is taken at once.
    Chair old = transition_ < 1 && oldChair_ ? oldChair_->FindBelow(joint) : target;
    drawn->SetPosition(Lerp(old->Position(), target->Position(), transition_));
    drawn->SetRotation(Slerp(old->Rotation(), target->Rotation(), transition_));
    if (drawn->Name() == "chairBase_JNT") drawn->SetLocalScale({1, target->LossyScale().y, 1});
  }
}

}  // namespace Rollmira
