#pragma once
// What it holds and wears: chopsticks, which some keep in their breast pocket, a phone that glows, a watch.
#include "engine/render/Renderer.h"
#include "modules/Rollmira/customers/CharacterSubComponent.h"

namespace Rollmira {

class CharacterRenderer final : public CharacterSubComponent {
 public:
  using Place = engine::Ref<engine::SceneObject>;
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void LateTick() override;
  void SetChopSticksRenderer(bool enabled);  // in its hand; otherwise in its pocket
  bool HasPocket() const { return static_cast<bool>(breastpocketChopsticks); }
  void PointChopsticks(const engine::Vector3& at) const;
  void ShowPhone(bool show) { phone->SetActive(show); }
  void Glow(float strength) { phoneHaloLocator->SetLocalScale(strength); }

 private:
  Place chopsticks, breastpocketChopsticks, phone, phoneHaloLocator, watchPrefab;
  engine::Ref<engine::Renderer> phoneHalo;
  engine::Vector3 watchOffset, watchRotation, watchScale{1, 1, 1};
  std::string watchPivot;  // a bone
  bool chopstickActive_ = true, didPlayPhoneSound_ = false;
};

}  // namespace Rollmira
