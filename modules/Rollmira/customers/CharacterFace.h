#pragma once
// A customer's soft figure: its eyes follow what matters, and its face and colour go with what its animator
// does (the tag of the state). It wants the food under the finger when it likes it, and shows when it
// doesn't.
#include "engine/animation/Animator.h"
#include "engine/render/SkinnedMeshRenderer.h"
#include "modules/Rollmira/customers/Taste.h"
#include "toolkit/bodies/LivingBody.h"

namespace Rollmira {

class CharacterFace final : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("body", body), f("tastePreference", tastePreference); }
  void OnStart() override;
  void OnFrame() override;
  void OnLateFrame() override;
  void Poke() { body->Jiggle(1); }

 private:
  struct Look {
    std::string_view tag, shape;
    float weight;
    engine::Color blush = engine::Color(0, 0, 0, 0);  // how much of it its fur takes on: alpha
  };
  const Look& Shown() const;
  void LookAround();
  void FindFur();
  void Blush();
  engine::Ref<Toolkit::LivingBody> body;
  engine::Ref<CharacterTastePreferenceBase> tastePreference;
  engine::Ref<engine::SkinnedMeshRenderer> skin_;
  engine::Ref<engine::Animator> animator_;
  std::vector<float> weights_;      // of the figure's shapes
  std::vector<uint32_t> fur_;       // vertices
  engine::Color ownColor_, color_;  // of the fur, without a blush and now
};

}  // namespace Rollmira
