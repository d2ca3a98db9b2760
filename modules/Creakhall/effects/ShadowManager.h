#pragma once
// Soft dark patches under what moves. Whoever wants one asks for it, and gives it back:
//   shadow = ShadowManager::DoShadowFor(Owner(), size);
//   shadow->DestroyWithAnimation();     // not to be used any more
#include <memory>

#include "engine/core/Fields.h"
#include "engine/render/Renderer.h"
#include "toolkit/loop/MasterBehaviour.h"
#include "toolkit/registry/SingleBehaviour.h"

namespace Creakhall {

class Shadow {
 public:
  using Vector3 = engine::Vector3;
  using Renderers = std::vector<engine::Ref<engine::Renderer>>;
  explicit Shadow(engine::Ref<engine::SceneObject> shadow);
  void Setup(engine::SceneObject& target, const Vector3& size);
  bool Tick();  // false once it is free for another one
  bool IsOf(const engine::SceneObject& object) const { return target_ == &object && !isFreeing_; }

  void LockShadowPlane(float height) {
    plane_ = height;
    isLocked_ = true;
  }
  void FollowRendererBounds(
      Renderers renderers = {});  // as large as they are; without any, as all below the target
  void SetMaterial(const engine::Ref<engine::Material>& material);
  void ResetScale();
  void Destroy();
  void DestroyWithAnimation();

 private:
  Vector3 Size() const;
  Vector3 Place(float& share) const;
  engine::Ref<engine::SceneObject> shadow_, target_;
  Vector3 pictureSize_, size_, lastPlace_;
  Renderers renderers_;
  float plane_ = 0;
  bool isLocked_ = false, isFreeing_ = false;
};

class ShadowManager : public Toolkit::SingleBehaviour<ShadowManager, Toolkit::SinglePolicy::kHolderClears> {
 public:
  enum class ShadowShapeEnum { None, Default, Cube };
  struct ShadowShapeInfo {
    ShadowShapeEnum shadowShape = ShadowShapeEnum::Default;
    engine::Ref<engine::Material> material;
    void Fields(engine::FieldVisitor& f);
  };
  void Fields(engine::FieldVisitor& f) override;
  void OnLateFrame() override;
  // None where the room has no manager.
  static Shadow* DoShadowFor(engine::SceneObject& object, const engine::Vector3& size,
                             ShadowShapeEnum shape = ShadowShapeEnum::None);

 private:
  Shadow* GetShadow();
  engine::Ref<engine::SceneObject> shadowTemplate;  // flat, seen from above
  std::vector<ShadowShapeInfo> shadowShapes;
  bool setStartingLockPosition = false;
  float startingLockPositionY = 0;
  std::vector<std::unique_ptr<Shadow>> _activeShadows, _shadowPool;
};
inline std::span<const engine::EnumName> EnumNames(ShadowManager::ShadowShapeEnum) {
  static constexpr engine::EnumName names[] = {{"None", 0}, {"Default", 1}, {"Cube", 2}};
  return names;
}

// The shadow of a thing that comes and goes.
class OwnShadow {
 public:
  // Makes it when there is none. It lies at this height.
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

}  // namespace Creakhall
