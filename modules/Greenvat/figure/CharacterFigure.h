#pragma once
// A plant's soft figure in the scene: its body, legs and leaves move, and its face shows how it feels.
#include <array>
#include <memory>

#include "engine/animation/Animator.h"
#include "engine/render/SkinnedMeshRenderer.h"
#include "modules/Greenvat/accessories/CharacterAttachmentPoints.h"
#include "modules/Greenvat/figure/CharacterBody.h"
#include "modules/Greenvat/figure/CharacterLegs.h"
#include "modules/Greenvat/figure/MossEyes.h"
#include "modules/Greenvat/figure/TransformWeight.h"
#include "modules/Greenvat/saves/ApplicationDataManager.h"
#include "toolkit/bodies/LivingBody.h"

namespace Greenvat {

class CharacterFigure {
 public:
  // Where it stands and how it is held, in this frame.
  struct Stance {
    engine::Vector3 at;
    float scale = 1, turn = 0;   // degrees about its own axis, from facing the viewer
    float lean = 0, squash = 0;  // degrees to the side; above 0 it is flat and wide
    float gapes = 0;             // its mouth is open
  };
  CharacterFigure(const PlantHub& hub, const PlantSaveData& plant, bool isSeedling,
                  engine::SceneObject* owner = nullptr);
  ~CharacterFigure();
  CharacterFigure(const CharacterFigure&) = delete;

  void Tick(const Stance& stance, const CharacterMotion& motion);
  void LateTick();               // once its clips have posed it: its legs and leaves follow the body
  void Show(float depth) const;  // in this frame; who isn't shown again hides by itself
  void SetColor(const engine::Color& color);
  void SetSilhouette(const engine::Color& color, float amount);  // 1: an even shadow
  void SetTint(const Tint& tint);
  void LookAt(engine::Vector2 place);
  void LookAt(const engine::Vector3& place);
  void LookWithEyes(bool doLookAt, const engine::Vector3& place);
  void Shut(bool areShut) { areEyesShut_ = areShut; }
  void AnimateEyeReaction(std::string_view state) { attachmentPoints_.AnimateEyeReaction(state); }
  void AnimateMouthReaction(std::string_view state) { attachmentPoints_.AnimateMouthReaction(state); }

  // Off, with everybody's states and clips that fit this figure; and the joints that these move, its hips
  // first.
  engine::Ref<engine::Animator> AddAnimator(const PlantHub& hub) const;
  std::vector<TransformWeight> AnimatedJoints(
      std::span<const engine::Ref<engine::AnimationClip>> clips) const;
  // Stands as in a moment of a clip, as long as nothing else moves it.
  void Strike(const PlantHub& hub, const Greenvat::Pose& pose) const;

  CharacterBody& Body() { return body_; }
  CharacterCurveCombiner& CurveCombiner() { return *parts_.combiner; }
  const CharacterAttachmentPoints& AttachmentPoints() const { return attachmentPoints_; }
  CharacterAttachmentPoints& AttachmentPoints() { return attachmentPoints_; }
  CharacterLegs& Legs() { return *legs_; }
  engine::SceneObject& Root() const { return *parts_.root; }
  engine::SceneObject& Bone(std::string_view name) const;  // the figure's root when there is none
  engine::Vector3 Head() const;
  engine::Vector3 Mouth() const;
  float Height() const { return height_; }  // at a scale of 1
  engine::Vector3 DrawnSize() const;        // with all that grows on it

 private:
  // What makes it another one than its species.
  void TakeAfter(const PlantHub& hub, const PlantSaveData& plant, bool isSeedling);
  void AddAccessories(const PlantHub& hub, const PlantSaveData& plant, bool isSeedling);
  void AddLegs();
  void DestroyDueToError();
  void AddLeaves();
  void CallHooks(const CharacterMotion& motion);
  void Pose(const Stance& stance);

  FigureParts parts_;
  CharacterBody body_;
  std::unique_ptr<CharacterLegs> legs_;
  std::unique_ptr<MossEyes> mossEyes_;  // of moss only
  engine::Ref<engine::SkinnedMeshRenderer> skin_;
  engine::Ref<Toolkit::LivingBody> life_;
  engine::Ref<engine::SceneObject> head_;
  CharacterAttachmentPoints attachmentPoints_;
  Toolkit::SoftLinks leaves_;
  CharacterMotion::State before_ = CharacterMotion::State::Idle;
  engine::Ref<engine::Material> material_;
  float height_ = 2, scale_ = 0;
  mutable bool isShown_ = false;
  bool areEyesShut_ = false, eyesLook_ = true;
  engine::Vector3 watched_;
};

}  // namespace Greenvat
