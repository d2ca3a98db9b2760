#pragma once
// What it thinks of a plate and of a bite, and how much it has had.
#include "modules/Rollmira/customers/CharacterSubComponent.h"
#include "modules/Rollmira/customers/Taste.h"
#include "modules/Rollmira/serving/Meal.h"

namespace Rollmira {

class CharacterTasteReactions final : public CharacterSubComponent {
 public:
  using Stack = Meal::Stack;
  void Fields(engine::FieldVisitor& f) override {
    f("characterTastePreference", characterTastePreference), f("bellyLimit", bellyLimit);
  }
  CharacterPlateReaction GetPlateReaction(const Meal& meal) const;
  CharacterFoodReactions GetFoodReactions(const Stack& foodStack) const;
  void AddToBelly(const Stack& foodStack) { itemsInBelly_ += static_cast<int>(foodStack.size()); }
  void ResetBelly() { itemsInBelly_ = 0; }
  bool IsBelyFull() const;

  engine::Ref<CharacterTastePreferenceBase> characterTastePreference;

 private:
  int bellyLimit = 30, itemsInBelly_ = 0;
};

}  // namespace Rollmira
