#pragma once
// Puts the chosen guest at the table.
#include "engine/core/Fields.h"
#include "engine/scene/Component.h"
#include "modules/Simmerly/Toy.h"

namespace Simmerly {

enum class Character { GIRL, BOY, MONSTER };

class CharacterLoader : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("characters", characters); }
  void OnCreate() override;
  static inline Character CharacterToLoad = Character::GIRL;  // the last one stays for the next visit

 private:
  std::vector<engine::Ref<engine::SceneObject>> characters;  // templates, by Character
};

}  // namespace Simmerly
