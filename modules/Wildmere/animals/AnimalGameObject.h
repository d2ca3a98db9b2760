#pragma once
// One animal: its looks, its proportions, and how it grows up when it gets what it loves.
#include <memory>

#include "engine/render/Renderer.h"
#include "modules/Wildmere/habitat/Habitat.h"
#include "modules/Wildmere/land/CollisionCircle.h"
#include "toolkit/sound/SABase.h"

namespace Wildmere {

class AnimalBehaviour;
class Movement;

enum class AnimalCategory { Bird, Hare, Bear, Fox, Deer, Beaver, Wolf };
inline std::span<const engine::EnumName> EnumNames(AnimalCategory) {
  static constexpr engine::EnumName names[] = {{"Bird", 0}, {"Hare", 1},   {"Bear", 2}, {"Fox", 3},
                                               {"Deer", 4}, {"Beaver", 5}, {"Wolf", 6}};
  return names;
}

class AnimalGameObject final : public engine::Component, public CollisionRefObject {
 public:
  using Vector3 = engine::Vector3;
  static constexpr float kCollisionRadius = 0.6f;
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void OnFrame() override;

  AnimalCategory Category = AnimalCategory::Hare;
  AnimalPopulationInstance* Population = nullptr;
  BioSphere* Home = nullptr;
  std::unique_ptr<CollisionCircle> Circle;
  AnimalBehaviour& Behaviour() const;
  Movement& Mover() const;
  float Radius() const { return m_Radius * OverallScale(); }
  float OverallScale() const { return parts_[0].scale; }
  bool IsAdult() const { return growth_ == 2; }
  bool AnimateFx() const;  // seen from near

  void ShowVersion(bool forOverView);
  void Grow();      // it ate what it loves
  void Targeted();  // somebody looks at it
  void MakePolar() { Wear(m_PolarCoat); }
  void MakeVariant() { Wear(m_VariantCoat); }
  void UpdateAudio();
  void RemoveMe();  // shrinks away
  void BeThere() {
    life_ = 1;
    ShowScales();
  }  // from the start, without an entrance
  // A place on it, such as "Mouth"; its middle when it has none.
  Vector3 PlaceOf(const char* part) const;
  engine::SceneObject& Top() const;  // above its head: for thoughts

 private:
  struct Part {
    float base = 1, scale = 1, from = 1;  // its own size, as it is now, and before it began to grow
  };
  void Call() const;
  void Wear(const engine::Ref<engine::Material>& coat);
  float TargetOf(size_t part) const;
  engine::Routine GrowUp();
  void ShowScales();
  float m_Radius = 0.6f, m_OverViewScale = 2.2f;
  engine::Ref<engine::SceneObject> m_Model, m_Simple;
  engine::Ref<engine::MeshRenderer> m_Shadow;
  std::vector<engine::Ref<engine::Material>> m_Coats;  // one of them
  engine::Ref<engine::Material> m_PolarCoat, m_VariantCoat;
  engine::Vector2 m_ScaleRange{0.92f, 1.08f};  // of each part
  engine::Ref<Toolkit::SAEffect> m_Voice;

  engine::Ref<AnimalBehaviour> behaviour_;
  engine::Ref<Movement> movement_;
  static constexpr size_t kParts = 4;
  Part parts_[kParts];
  int growth_ = 0;  // a kid, a teenager, an adult
  float life_ = -1, soundTimer_ = 3;
  double lastCall_ = -1;
  bool leaves_ = false;
};

}  // namespace Wildmere
