#pragma once
// Eats what falls into it, and shows its colours until they are digested. A tap lets every food go there.
#include "engine/render/SkinnedMeshRenderer.h"
#include "modules/Rollmira/tray/TrayPlate.h"
#include "toolkit/motion/Spring.h"

namespace Rollmira {

class TrayTrashCan final : public TrayPlate {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void SetupTrayPlate(int index) override;
  void UpdateTrayPlate() override;
  void AddTrayFood(TrayFood& food) override;
  void RemoveFood(const FoodInstance& food) override;
  bool IsEmpty() const override { return false; }
  Vector3 GetTargetPosition() const override { return foodTarget->Position(); }
  float GetAnimatedScaleFactor(const TrayFood& food) const override;
  void OnFoodImpactPlate() override;
  void Pressed(STTouch& touch) override;
  bool IsOverPlate(const TrayPlate& plate) const;  // hides it
  float LeftEnd() const;                           // of the screen that it takes, in pixels

  Ref<engine::SceneObject> contents;

 private:
  enum class FaceType { None, Sleeping, Happy };
  // A colour of what was eaten.
  struct InsideBit {
    Ref<engine::Renderer> renderer;
    engine::Vector3 scale;
    engine::Color color, start, target;
    float shown = 0, bounceTime = -1, delay = 0;
    bool isShown = false;
    void Tick();
  };
  void TickLid();
  void TickPose();
  void TickThrow();
  void TickBackground();
  void TickDigestion();
  void DestroyLandedFood();
  void ShowBits();
  void SetFace(FaceType face);
  Ref<engine::SceneObject> graphics, bin, lid, foodTarget, insidesPivot;
  Ref<engine::SkinnedMeshRenderer> body;  // with the shapes "Asleep" and "Happy"
  Ref<engine::Renderer> trashModeBackgroundRenderer;
  std::vector<InsideBit> insideBits_;
  FaceType face_ = FaceType::None;
  int foodCount_ = 0;
  float foodCountTimer_ = 0, closeLidTimer_ = -1, openTime_ = -1, closeTime_ = -1, trashModeTime_ = -1,
        alpha_ = 0;
  float prepareTime_ = -1, throwTime_ = -1, randomOffset_ = 0, faceHappy_ = 0;
  engine::Quaternion lidWobble_, binWobble_, openRotation_;
  struct Pose {
    engine::Vector3 position, scale{1, 1, 1};
    engine::Quaternion rotation;
    static Pose Of(const engine::SceneObject& object);
    void Apply(engine::SceneObject& object) const;
  };
  Pose graphicsHome_, binHome_, lidHome_;
  engine::Vector3 openOffset_, insidesHome_;
};

}  // namespace Rollmira
