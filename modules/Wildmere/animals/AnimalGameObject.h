#pragma once
// One animal: its looks, its proportions, its voice, and how it grows up when it gets what it loves.
#include <array>

#include "engine/animation/Gradient.h"
#include "engine/render/Renderer.h"
#include "modules/Wildmere/animals/AnimalCategory.h"
#include "toolkit/sound/SABase.h"

namespace Wildmere {

class AnimalBehaviour;
class AnimalFade;
class AnimalObjectInstance;
class Bones;
class Movement;
class TransformScaleRandomizer;

enum class TransformType { Overall, Head, Legs, Ears, Tail, Neck };

// A value for each part of a body that has a size of its own.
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
class AnimalAudioHub final : public engine::Asset {
 public:
  using Effect = engine::Ref<Toolkit::SAEffect>;
  void Fields(engine::FieldVisitor& f) override;
  Effect Eat, EatIntense, EatSniff, Appear, AmbientSounds, FlyOff;
};

class AnimalGameObject final : public engine::Component {
 public:
  using Vector3 = engine::Vector3;
  using Object = engine::Ref<engine::SceneObject>;
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void OnStart() override { Start(); }
  void OnFrame() override;

  AnimalCategory Category = AnimalCategory::Hare;
  AnimalObjectInstance* AnimalInstance = nullptr;  // null once it is gone
  float Radius = 0.6f, CollisionRadius = 0.6f;
  engine::Ref<Wildmere::AnimalAudioHub> AnimalAudioHub;
  engine::Ref<Wildmere::Bones> Bones, ActiveBones;  // of the model in detail; of the one that is shown
  bool AnimateFx = false;                           // seen from near
  AnimalBehaviour& Behaviour() const;
  Movement& Mover() const;
  bool IsAdult() const { return Growth == 2; }
  float BoneScaleFor(TransformType type) const { return boneScaling_[static_cast<size_t>(type)]; }
  const engine::Ref<engine::Renderer>& ActiveMeshRenderer() const { return activeRenderer_; }

  void ShowOverViewVersion() { ShowVersion(true); }
  void ShowZoomViewVersion() { ShowVersion(false); }
  void Grow();      // it ate what it loves
  void Targeted();  // somebody looks at it
  void MakePolar() { Wear(PolarBody, PolarCoat, PolarIncandescent); }
  void MakeVariant() { Wear(VariantBody, VariantCoat, VariantIncandescent); }
  void UpdateAudio();
  void Play(const Wildmere::AnimalAudioHub::Effect& sound) const;
  void DropShadow() const;  // onto the ground below, for those that fly
  void RemoveMe();          // fades away
  void SetFade(float shown);

 private:
  using Scales = std::array<float, Proportions<float>::kParts>;
  void Start();
  void ShowVersion(bool forOverView);
  void Wear(const engine::Ref<engine::Mesh>& body, const engine::Ref<engine::Material>& coat, float glow);
  void ShowLook();
  void ApplyBoneTarget();
  void ShowScales();
  bool GrowUp(float progress);
  bool PopUp(float progress);

  Object AnimalGO, LODAnimalGO, Shadow;
  engine::Gradient AnimalTintColor;
  float OverViewScale = 1, ZoomViewScale = 1, Incandescent = 0, PolarIncandescent = 0,
        VariantIncandescent = 0;
  engine::Ref<engine::Mesh> PolarBody, VariantBody;      // of the model in detail
  engine::Ref<engine::Material> PolarCoat, VariantCoat;  // of the simple one
  Proportions<engine::Vector2> ScaleRange{{0.92f, 1.08f}, {0.95f, 1.06f}, {0.97f, 1.03f},
                                          {0.85f, 1.15f}, {0.85f, 1.15f}, {0.97f, 1.03f}};
  Proportions<float> Teenage{0.9f, 1, 1, 0.8f, 0.6f, 1}, Kid{0.7f, 1.1f, 1, 0.7f, 0.5f, 1.05f};
  float minAmbinenceSoundTime = 3, maxAmbinenceSoundTime = 6;

  engine::Ref<AnimalBehaviour> animalBehaviour_;
  engine::Ref<Movement> movement_;
  engine::Ref<AnimalFade> animalFade_;
  engine::Ref<engine::Renderer> activeRenderer_;
  std::vector<engine::Ref<TransformScaleRandomizer>> tsrList_;
  Scales boneScaling_{}, boneTargetScaling_{}, beginScaling_{}, baseRandomd_{};
  engine::Color finalColor_, underwaterColor_;
  int Growth = 0;  // a kid, a teenager, an adult
  float orgR_ = 0, colorBlend_ = 0, shown_ = 1, glow_ = 0, ambienceSoundTimer_ = 3;
  double lastTimePlayedTargetSound_ = -1;
  bool started_ = false, destroyed_ = false;
};

}  // namespace Wildmere
