/*
 * Declares the component that shows a food instance through a mesh renderer on a graphics object,
 * which can lag behind its owner. Subclasses hook into setting and removing the instance, station
 * changes and the plane offset. The resting pose and the travel's start pose are held apart, and
 * each step blends between them.
 */
#pragma once
// Shows a food in the restaurant. What is seen may still be on its way while the object is there already.
#include <optional>

#include "engine/render/Renderer.h"
#include "modules/Rollmira/food/FoodInstance.h"
#include "toolkit/motion/Curves.h"

namespace Rollmira {

class FoodDragger;

class SceneFood : public engine::Component {
 public:
  template <class T>
  using Ref = engine::Ref<T>;
  using Vector3 = engine::Vector3;
  using Quaternion = engine::Quaternion;
  using Curve = Toolkit::Vector3AnimationCurve;
  void Fields(engine::FieldVisitor& f) override;
  void OnFrame() override;
  void OnLateFrame() override;
  void OnDestroy() override;

  virtual void SetFoodInstance(const Ref<FoodInstance>& food);
  virtual void OnRemoveFoodInstance();
  virtual float GetPhysicsPlaneOffset() const { return 0; }
  virtual void OnStationChange() {}
  virtual void SetRendererEnabled(bool enabled);

  // What is seen comes from there. No curve: the usual one from the tray.
  void LerpGraphicsIntoScene(const Curve* curve, const Vector3& startPos, const Quaternion& startRot,
                             const Vector3& startScale);
  // With the start equal to the resting scale, the blend gives the resting scale at any progress,
  // so the rest of the travel no longer changes size.
  void UpdateLerpGraphicsScale() { lerpStartScale_ = graphicsScale_; }
  bool IsLerpingGraphics() const { return lerpTime_ >= 0; }
  // Lasts for one late frame only.
  void ForceRender() { isPendingToRender_ = true; }
  void SetMaterialType(MaterialType type);
  MaterialType GetMaterialType() const { return materialType_; }
  engine::SceneObject& Graphics() const { return meshRenderer->Owner(); }
  engine::Bounds RendererBounds() const { return meshRenderer->WorldBounds(); }

  Ref<engine::MeshRenderer> meshRenderer;
  Ref<FoodInstance> foodInstance;
  Ref<FoodDragger> dragger;
  // When false, destroying this component leaves the food instance alone.
  bool callDestroyEvent = true;

 protected:
  void ShowMesh();
  Vector3 graphicsPosition_, graphicsScale_{1, 1, 1};  // at rest
  Quaternion graphicsRotation_;

 private:
  void StepLerp();
  void RenderAttachments();
  MaterialType defaultMaterialType = MaterialType::Normal, materialType_ = MaterialType::Normal;
  const Curve* lerpCurve_ = nullptr;
  // Seconds since the travel began; negative means none is running.
  float lerpTime_ = -1;
  Vector3 lerpStartPos_, lerpStartScale_;
  Quaternion lerpStartRot_;
  // The last look version passed to the renderer.
  uint32_t seenLook_ = 0;
  bool isPendingToRender_ = true;
};

}  // namespace Rollmira
