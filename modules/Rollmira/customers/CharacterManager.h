#pragma once
// Customers come one after the other, for ever.
#include "modules/Rollmira/customers/Character.h"
#include "modules/Rollmira/stations/ServingStation.h"

namespace Rollmira {

class CharacterManager : public Toolkit::MasterBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override { f("characters", characters), f("serving", serving); }
  void Setup() override;
  bool IsSomebodyHungry() const { return active_ && active_->IsWaitingForFood(); }

 private:
  engine::Routine Visits();
  std::vector<engine::Ref<Character>> characters;
  engine::Ref<ServingStation> serving;
  engine::Ref<Character> active_;
};

}  // namespace Rollmira
