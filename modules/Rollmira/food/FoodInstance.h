#pragma once
// A piece of food as it is, wherever it is shown: its body, how it is cooked and seasoned, and what belongs
// to it. Others show it: a body in the scene, on the tray, or on the plate.
#include <array>

#include "engine/render/Material.h"
#include "modules/Rollmira/food/FoodBlueprint.h"

namespace engine {
class SceneObject;
}

namespace Rollmira {

class Food;
class PlatingFood;
class TrayFood;
struct CondimentParticles;

class FoodInstance final : public engine::Asset {
 public:
  template <class T>
  using Ref = engine::Ref<T>;
  using Vector3 = engine::Vector3;
  using Matrix4 = engine::Matrix4;
  using List = std::vector<Ref<FoodInstance>>;

  explicit FoodInstance(Ref<FoodBlueprint> kind) : blueprint(std::move(kind)) {}
  ~FoodInstance() override;
  void CopyBlueprintsBody();
  // Rolled or shaped, it looks like that from now on.
  void TakeBody(const Ref<Toolkit::FoodMesh>& newLook, float size, const Vector3& turn);
  void UpdateDisplayMesh(Ref<engine::Mesh> mesh);  // it isn't whole any more
  void UpdateHullPaths(HullPaths paths);
  void SetExtrusionInfo(const engine::Bounds& bounds);

  // --- Where it is
  void UpdateTRS(const engine::SceneObject& place);
  void FetchTRS();
  engine::Bounds GetCombinedLocalBounds() const;
  // In the world, with all that belongs to it; without its turn, if that is wanted.
  engine::Bounds GetCombinedBounds(bool normalizeRotation = false) const;

  // --- What belongs to it. Those pieces are drawn with it, and have nothing else that shows them.
  bool IsRoot() const { return root_ == nullptr; }
  FoodInstance& Root() { return root_ ? *root_ : *this; }
  const List& GetAttachedFoodInstances() const { return attached_; }
  void AttachFood(FoodInstance& other, const Vector3& offset = {});  // where it is now, moved by so much
  void DettachFood(FoodInstance& other);
  void AttachFoodInstances(const List& list, const Vector3& offset);

  // --- What it does to who eats it
  void AddFoodEffect(FoodEffect effect, float amount, float min = -FoodAffectance::FOOD_AFFECTANCE_MAX,
                     float max = FoodAffectance::FOOD_AFFECTANCE_MAX);
  float GetFoodAffectance(FoodEffect effect) const {
    return condimentsAffectances_[static_cast<size_t>(effect)];
  }
  std::array<float, kFoodEffects> GetFoodAffectances() const;  // with what it has by itself
  // What is rolled in. Each filling is tasted by itself; of the others each kind counts once.
  void AddFilling(const FoodInstance& other);
  void RememberFood(const FoodInstance& other);
  void CopyStateFrom(const FoodInstance& other);
  void UpdateCookingState(FoodCookingState state, float delta);
  // A drop hit it there. With `splatFood` it leaves its colour.
  void OnCondimentParticleCollision(const CondimentParticles& particles,
                                    const std::vector<FoodAffectance>& effects, const Vector3& worldPoint);

  // --- How it is drawn
  const Ref<Toolkit::FoodMesh>& Look() const { return look ? look : blueprint->DisplayMesh; }
  void EnableRendering(bool enabled = true, bool disableMakingKinematic = false);
  void RenderAttachments(const engine::SceneObject& renderTransform, MaterialType materialType);
  void SetPlatingPropertyBlock(float highlightAmount, float removalAmount);
  void SetShadowStrength(float strength);  // below others on the tray
  void EndPlatingPropertyBlock() { SetPlatingPropertyBlock(0, 0); }
  const engine::PropertyBlock& GetPropertyBlock() const { return block_; }
  uint32_t LookVersion() const { return lookVersion_; }  // grows with each change of the block

  bool IsRoll() const { return rollShape != RollShape::None; }
  bool IsFreshFromBox() const { return isFreshFromBox; }
  bool IsWhole() const { return isWhole_; }
  engine::Color GetParticleColor() const;
  float LengthFromCut() const;  // in heights
  // Leans it so that who looks at the table from above sees what it is like inside.
  engine::Quaternion TipToShowCut(float furtherDegrees = 0) const;

  const Ref<FoodBlueprint> blueprint;
  int instanceID = 0, cutPiecesGroupID = 0, cutsBeforeDisappear = 0;
  float scaleFactor = 1;
  bool isFreshFromBox = true, destroyOnCut = false, isExtrusion = false;
  RollShape rollShape = RollShape::None;
  FoodExtrusionFoodShapeType shapeType = FoodExtrusionFoodShapeType::None;
  engine::Bounds shapeBounds;  // of what came out of the shape machine, as it was then
  engine::Bounds whole;        // what the grain is stretched over
  engine::Vector2 cutWay;      // to where its cut face looks; none: it wasn't cut
  std::vector<FoodType> rememberedFoodTypes;
  Ref<Toolkit::FoodMesh> look;  // of what was rolled or shaped; none: its kind's
  Ref<engine::Mesh> displayMesh;
  HullPaths hullPaths;
  Matrix4 localToWorldMatrix, worldToLocalMatrix, objectToRootLocalMatrix;
  Ref<Food> foodGameObject;
  Ref<TrayFood> trayFood;
  Ref<PlatingFood> platingFood;
  Ref<engine::SceneObject> transform;  // of who shows it
  float linearDragBase = 0, angularDragBase = 0.05f;
  float lastInteractionTime = 0, lastSteamTime = 0, lastOilBubbleTime = 0;
  float friedFactor = 0;

 private:
  Vector3 PointInMesh(const Vector3& worldPoint) const;
  void TakeTasteOf(const FoodInstance& other);
  void Splat(const CondimentParticles& particles, const Vector3& point, float reach);
  void SetFloat(const char* name, float value);
  FoodInstance* root_ = nullptr;
  List attached_;
  std::array<float, kFoodEffects> condimentsAffectances_{};
  engine::PropertyBlock block_;
  uint32_t lookVersion_ = 0;
  float shadowStrength_ = 0;
  bool isWhole_ = false;
};

}  // namespace Rollmira
