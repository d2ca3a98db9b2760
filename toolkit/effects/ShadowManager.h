#pragma once
// Soft dark patches under what moves. Whoever wants one asks for it, and gives it back:
//   shadow = ShadowManager::DoShadowFor(Owner(), size);
//   shadow->DestroyWithAnimation();     // not to be used any more
#include <memory>

#include "engine/core/Fields.h"
#include "engine/render/Renderer.h"
#include "toolkit/registry/SingleBehaviour.h"

namespace Toolkit {

// What a shadow is drawn with. What is left empty is the template's.
struct ShadowLook {
  engine::Ref<engine::Mesh> mesh;
  engine::Ref<engine::Sprite> sprite;
  engine::Ref<engine::Material> material;
};

class Shadow {
 public:
  using Vector3 = engine::Vector3;
  using Renderers = std::vector<engine::Ref<engine::Renderer>>;
  // A volume darkens what is inside it, on whatever height that lies. Else it is a flat picture.
  explicit Shadow(engine::Ref<engine::SceneObject> shadow, bool isVolume = false);
  void Setup(engine::SceneObject& target, const Vector3& size, const ShadowLook& look = {});
  bool Tick();  // false once it is free for another one
  bool IsOf(const engine::SceneObject& object) const { return target_ == &object && !isFreeing_; }

  // --- Where it lies
  // On this height, and smaller the higher the target is above it; else under the target itself. A target
  // that sinks below it by `disappearLength` has no shadow. Volumes find their floor themselves, unless forced.
  void LockShadowPlane(float height, float disappearLength = 0.1f, bool forceLocking = false);
  void MoveShadowPlane(float height) { plane_ = height; }
  void SetDynamicShadowPlane(const engine::Ref<engine::SceneObject>& plane) { planeObject_ = plane; }
  void SetShadowOffset(const Vector3& offset) { offset_ = offset; }
  // Turns with the target, upright or as it tilts.
  void FollowRotation(bool follows = true, bool staysUpright = true);

  // --- What it looks like, until another one takes it
  void SetMesh(const engine::Ref<engine::Mesh>& mesh);  // as large as the one before
  void SetMaterial(const engine::Ref<engine::Material>& material);

  // --- How large it is
  void SetShadowScale(const Vector3& size);
  void GrowTo(const Vector3& size) { size_ = size; }  // softly
  void SetShadowScaleFactor(float factor) { scaleFactor_ = factor; }
  // As large as they are; without any, as all below the target.
  void FollowRendererBounds(Renderers renderers = {});
  void SetRendererBoundsScaleCorrection(const Vector3& correction) { correction_ = correction; }

  // --- How it comes and goes
  void AnimateShadowAppear(float seconds = 0.3f);
  void ResetScale();  // grows from nothing
  void Destroy();
  // It shrinks where it is, sliding by the offset.
  void DestroyWithAnimation(const Vector3& offset = {}, float speed = 20);
  bool IsFreeing() const { return isFreeing_; }
  void DrawVolume(const engine::Ref<engine::Material>& material) const;
  void FinishFreeing() {
    if (isFreeing_) Destroy();
  }

 private:
  Vector3 Size() const;
  Vector3 Place(float& share) const;
  bool TickFreeing();
  void SetLook(const ShadowLook& look);
  engine::Ref<engine::SceneObject> shadow_, target_, planeObject_;
  engine::Ref<engine::Renderer> renderer_;
  ShadowLook ownLook_;
  std::vector<engine::Ref<engine::Material>> ownMaterials_;  // none: those of every picture
  Vector3 pictureSize_, size_, offset_, correction_{1, 1, 1}, freeingTarget_;
  Renderers renderers_;
  float plane_ = 0, disappearLength_ = 0.1f, scaleFactor_ = 1, freeingSpeed_ = 20;
  float appearSeconds_ = 0.3f, appearTime_ = -1;  // below 0: it has appeared
  bool isVolume_ = false, isLocked_ = false, isFreeing_ = false, followsRotation_ = false,
       staysUpright_ = true;
};

class ShadowManager : public SingleBehaviour<ShadowManager, SinglePolicy::kHolderClears> {
 public:
  enum class ShadowShapeEnum { None, Default, Cube, Cylinder, Cone };
  struct ShadowShapeInfo : ShadowLook {
    ShadowShapeEnum shadowShape = ShadowShapeEnum::Default;
    void Fields(engine::FieldVisitor& f);
  };
  void Fields(engine::FieldVisitor& f) override;
  void OnLateFrame() override;
  // None where the scene has no manager.
  static Shadow* DoShadowFor(engine::SceneObject& object, const engine::Vector3& size,
                             ShadowShapeEnum shape = ShadowShapeEnum::None);
  // Those that are about to go are gone: while nobody sees it.
  static void FinishFreeingAnimations();
  // A photo shows all shadows where they are now.
  void SetForPhoto() { OnLateFrame(); }
  void ToggleShadowRendering();  // for developers

 private:
  Shadow* GetShadow();
  void DrawVolumes() const;
  engine::Ref<engine::SceneObject> shadowTemplate;  // flat, seen from above; or a closed volume
  std::vector<ShadowShapeInfo> shadowShapes;
  // With volumes, two shadows that overlap are no darker than one. Each is drawn with one material, or with two:
  // the first marks what it darkens.
  bool useStencilShadows = false, splitStencilPasses = false;
  engine::Ref<engine::Material> stencilShadowMaterial, stencilShadowStartPassMaterial,
      stencilShadowEndPassMaterial;
  bool setStartingLockPosition = false, renderShadows_ = true;
  float startingLockPositionY = 0;
  std::vector<std::unique_ptr<Shadow>> activeShadows_, shadowPool_;
};

// The shadow of a thing that comes and goes.
class OwnShadow {
 public:
  // Makes it when there is none. It lies at this height, and is so large from now on.
  void Tick(engine::SceneObject& object, const engine::Vector3& size, float plane);
  void Drop();
  Shadow* operator->() const { return shadow_; }
  bool IsOf(const engine::SceneObject& object) const { return shadow_ && shadow_->IsOf(object); }

 private:
  Shadow* shadow_ = nullptr;
  const engine::SceneObject* object_ = nullptr;
};

// Placed by hand, under one thing.
class SimpleShadow : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("target", target); }
  void OnStart() override;
  void OnLateFrame() override;

 private:
  engine::Ref<engine::SceneObject> target;
  engine::Ref<engine::Renderer> renderer_;
  engine::Vector3 place_, scale_, size_;
  engine::Quaternion rotation_;
};

}  // namespace Toolkit
