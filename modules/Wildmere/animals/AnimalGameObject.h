#pragma once
// One animal: its looks, its proportions, its voice, and how it grows up when it gets what it loves.
#include <array>
#include <memory>

#include "engine/animation/Gradient.h"
#include "engine/render/Renderer.h"
#include "modules/Wildmere/habitat/Habitat.h"
#include "modules/Wildmere/land/CollisionCircle.h"
#include "toolkit/sound/SABase.h"

namespace Wildmere {

class AnimalBehaviour;
class AnimalFade;
class Movement;

enum class AnimalCategory { Bird, Hare, Bear, Fox, Deer, Beaver, Wolf };
inline std::span<const engine::EnumName> EnumNames(AnimalCategory) {
  static constexpr engine::EnumName names[] = {{"Bird", 0}, {"Hare", 1},   {"Bear", 2}, {"Fox", 3},
                                               {"Deer", 4}, {"Beaver", 5}, {"Wolf", 6}};
  return names;
}

// A number for each part of a body that has a size of its own.
template <class T>
struct Proportions {
  T Overall, Head, Legs, Ears, Tail, Neck;
  static constexpr size_t kParts = 6;
  void Fields(engine::FieldVisitor& f) {
    f("Overall", Overall), f("Head", Head), f("Legs", Legs), f("Ears", Ears), f("Tail", Tail),
        f("Neck", Neck);
  }
  std::array<T, kParts> All() const { return {Overall, Head, Legs, Ears, Tail, Neck}; }
};

// What a kind of animals sounds like.
struct AnimalAudioHub {
  engine::Ref<Toolkit::SAEffect> Appear, AmbientSounds, Eat, EatIntense, EatSniff, FlyOff;
  void Fields(engine::FieldVisitor& f) {
    f("Appear", Appear), f("AmbientSounds", AmbientSounds), f("Eat", Eat), f("EatIntense", EatIntense),
        f("EatSniff", EatSniff), f("FlyOff", FlyOff);
  }
};

class AnimalGameObject final : public engine::Component, public CollisionRefObject {
 public:
  using Vector3 = engine::Vector3;
  using Sound = engine::Ref<Toolkit::SAEffect>;
  static constexpr float kCollisionRadius = 0.6f;
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void OnStart() override;
  void OnFrame() override;

  AnimalCategory Category = AnimalCategory::Hare;
  AnimalPopulationInstance* Population = nullptr;
  BioSphere* Home = nullptr;
  std::unique_ptr<CollisionCircle> Circle;
  const AnimalAudioHub& Audio() const { return m_Audio; }
  AnimalBehaviour& Behaviour() const;
  Movement& Mover() const;
  float Radius() const { return m_Radius * base_[0]; }
  bool IsAdult() const { return growth_ == 2; }
  bool AnimateFx() const;  // seen from near

  void ShowVersion(bool forOverView);
  void Grow();      // it ate what it loves
  void Targeted();  // somebody looks at it
  void MakePolar() { Wear(m_PolarBody, m_PolarCoat); }
  void MakeVariant() { Wear(m_VariantBody, m_VariantCoat); }
  void UpdateAudio();
  void Play(const Sound& sound) const;
  void RemoveMe();  // fades away
  void BeThere();   // from the start, without an entrance
  void SetFade(float shown);
  // A place on it, such as "Mouth"; its middle when it has none.
  Vector3 PlaceOf(const char* part) const;
  Vector3 Wettest() const;           // where water drips from next
  engine::SceneObject& Top() const;  // above its head: for thoughts

 private:
  using Scales = std::array<float, Proportions<float>::kParts>;
  void Wear(const engine::Ref<engine::Mesh>& body, const engine::Ref<engine::Material>& coat);
  void ShowLook();
  void FindParts();
  Scales TargetScales() const;
  engine::Routine GrowUp(bool pops);
  void ShowScales();

  float m_Radius = 0.6f, m_OverViewScale = 2.2f;
  engine::Ref<engine::SceneObject> m_Model, m_Simple;
  engine::Ref<engine::MeshRenderer> m_Shadow;
  engine::Ref<engine::Material> m_PolarCoat, m_VariantCoat;  // of the simple model
  engine::Ref<engine::Mesh> m_PolarBody, m_VariantBody;
  engine::Gradient AnimalTintColor;
  Proportions<engine::Vector2> m_ScaleRange{{0.92f, 1.08f}, {0.95f, 1.06f}, {0.97f, 1.03f},
                                            {0.85f, 1.15f}, {0.85f, 1.15f}, {0.97f, 1.03f}};
  Proportions<float> m_Teenage{0.9f, 1, 1, 0.8f, 0.6f, 1}, m_Kid{0.7f, 1.1f, 1, 0.7f, 0.5f, 1.05f};
  AnimalAudioHub m_Audio;

  engine::Ref<AnimalBehaviour> behaviour_;
  engine::Ref<Movement> movement_;
  engine::Ref<AnimalFade> fade_;
  std::array<std::vector<engine::Ref<engine::SceneObject>>, Proportions<float>::kParts> parts_;
  Scales base_{}, scales_{};
  engine::Color finalColor, underwaterColor;
  int growth_ = 0;  // a kid, a teenager, an adult
  float colorBlend = 0, shown_ = 1, ambienceSoundTimer = 3;
  double lastTimePlayedTargetSound = -1;
  bool destroyed = false;
};

}  // namespace Wildmere
