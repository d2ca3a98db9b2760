#pragma once
// Moss has no legs: it humps up and stretches out like a looper. Its rear end holds while it stretches, and
// its front end while it bunches up, which is how it gets on.
#include <vector>

#include "modules/Greenvat/figure/CharacterLegs.h"

namespace Greenvat {

class CharacterMoss final : public CharacterLegs {
 public:
  using Vector3 = engine::Vector3;
  enum class ContractionState { None, Contracting, Expanding };
  explicit CharacterMoss(std::vector<engine::Ref<engine::SceneObject>> joints,
                         std::vector<engine::Ref<engine::SceneObject>> eyes = {});
  void Setup() override;
  void Tick() override;
  void OnFlyStart() override { pendingToContract_ = true; }
  bool WantsToUpdatePosition() const override { return true; }
  Vector3 TakeStep() override { return std::exchange(step_, Vector3()); }
  int TakeFootsteps() override { return std::exchange(stretched_, 0); }

 private:
  struct Joint {
    engine::Ref<engine::SceneObject> transform;
    float curveValue = 0;  // 0 at the left end, 1 at the right one
    Vector3 originalLocalPosition;
  };
  void Contract();
  void Expand();
  bool Cycle();  // false when it rests
  size_t Anchor(float way) const;
  void PlaceJoints(float width);

  std::vector<Joint> joints;
  std::vector<engine::Ref<engine::SceneObject>> eyes_;
  std::vector<engine::Vector3> eyesAtRest_;
  ContractionState contractionState_ = ContractionState::None;
  float length_ = 1, restY_ = 0, targetHeight_ = 0, currentHeight_ = 0;
  Vector3 step_;
  int stretched_ = 0;
  bool pendingToContract_ = false;
};

}  // namespace Greenvat
