#pragma once
// What the fifteen treatments have in common. Each is a class of its own, named after the animal; it waits
// for its tools to tell what has happened, lets the animal react, and ends with the way to the kitchen.
#include "engine/scene/World.h"
#include "modules/Critterdoc/faces/SpriteAnimsHelper.h"
#include "modules/Critterdoc/game/GUI_Controller.h"
#include "modules/Critterdoc/sounds/Sounds.h"
#include "modules/Critterdoc/tools/BodyReaction.h"
#include "modules/Critterdoc/touch/Touchable_Abstract.h"

namespace Critterdoc {

// From the first moment of the end on nothing can be touched.
inline void BlockInput() { VirtualTouch::inputBusy = true; }
// Every face that can.
inline void BeGlad() {
  for (const engine::Ref<SpriteAnimsHelper>& face : engine::World::FindAll<SpriteAnimsHelper>())
    if (face->FindAnimation("VeryHappy")) {
      face->StopRandomAnims();
      face->Play("VeryHappy");
    }
}
inline void GoToFeeding() { GUI_Controller::SwitchScene("_Feeding", GUI_Controller::TransitionType::Stars); }

// Parts of a face that act together.
class Face {
 public:
  Face() = default;
  explicit Face(std::vector<engine::Ref<SpriteAnimsHelper>> parts) : parts_(std::move(parts)) {}
  float Play(const std::string& name) const {  // how long it takes
    for (const engine::Ref<SpriteAnimsHelper>& part : parts_)
      if (part) part->Play(name);
    return Length();
  }
  float Length() const { return parts_.empty() || !parts_[0] ? 0 : parts_[0]->GetLengthSeconds(); }

 private:
  std::vector<engine::Ref<SpriteAnimsHelper>> parts_;
};

inline float LengthOf(const engine::Ref<engine::Animation>& animation) {
  return animation && animation->Clip() ? animation->Clip()->Length() : 0;
}

}  // namespace Critterdoc
