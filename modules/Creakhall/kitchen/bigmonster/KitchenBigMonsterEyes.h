#pragma once
// Three eyes on stalks, and the mouth: each can be pulled, and springs back. An eye that is held stirs the
// belly and turns who is in there into its kind.
#include "engine/particles/ParticleSystem.h"
#include "modules/Creakhall/kitchen/KitchenShapes.h"
#include "modules/Creakhall/kitchen/bigmonster/KitchenBigMonsterBrain.h"

namespace Creakhall {

enum class BigBlobFlowReactionEnum { None, ClockWise, CounterClockWise };

class KitchenBigMonsterEyes : public KitchenBigMonsterSubComponent {
 public:
  using Object = engine::Ref<engine::SceneObject>;
  using Vector3 = engine::Vector3;
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;
  void OnTouchStart(STTouch& touch) override;
  void OnTouchUpdate(STTouch& touch) override;
  void OnTouchEnd(STTouch& touch) override;

  bool IsRightEyePoked() const { return eyes_[0].IsPoked(); }
  bool IsMiddleEyePoked() const { return eyes_[1].IsPoked(); }
  bool IsLeftEyePoked() const { return eyes_[2].IsPoked(); }
  bool IsAnyEyePoked() const { return IsRightEyePoked() || IsMiddleEyePoked() || IsLeftEyePoked(); }
  bool IsMultiplePoked() const;  // the mouth counts, too
  bool IsInterestedInTouch(const STTouch& touch) const;

 private:
  struct EyeInfo {
    Object transform;
    NodeShapeEnum shapeEnum = NodeShapeEnum::None;
    BigBlobFlowReactionEnum flowReactionEnum = BigBlobFlowReactionEnum::None;
    Object emitStreamParticlesTransform;
    engine::Color color;  // of that kind
    void Fields(engine::FieldVisitor& f);
  };
  struct KitchenBigMonsterEye {
    bool IsPoked() const { return !pokeTouches_.empty(); }
    bool IsInterestedInTouch(const STTouch& touch, float radius) const;
    void Pull(const STTouch& touch, const KitchenBigMonsterEyes& eyes);
    void LetGo(const STTouch& touch);
    void SpringBack();

    KitchenBigMonsterBrain::Segment* segment = nullptr;
    float pullDampFactor = 1;
    EyeInfo info;
    std::vector<engine::Ref<STTouch>> pokeTouches_;

   private:
    Vector3 offset_, releaseVelocity_;
    float pullMaxReachWeight_ = 0, pullMaxReachLoopTime_ = 0;
  };
  KitchenBigMonsterEye* LatestWithShape();
  void ReactToFlow();
  void Stream(const KitchenBigMonsterEye& eye);

  Object rightEyeTransform, middleEyeTransform, leftEyeTransform, mouthTransform;
  std::vector<EyeInfo> eyeInfos;
  float eyeRadius = 0.5f;
  // Over the finger's distance: how far an eye follows, and how fast it trembles; over time, how it trembles.
  engine::Curve pullDampingCurve{"0:0 1.5:1 3:1.5"}, maxPullLoopCurve{"0:0 0.25:1 0.5:0 0.75:-1 1:0 loop"},
      maxPullLoopSpeedDueToDistanceCurve{"0:0 3:0 6:4"}, eyeCircularParticlesEmitRate{"0.12"};
  engine::Ref<engine::ParticleSystem> flowStreamParticles, flowCircularParticles;

  KitchenBigMonsterEye eyes_[4];  // right, middle, left, mouth
  const KitchenBigMonsterEye* lastTouchedEye_ = nullptr;
  double emitStreamParticles_ = 0;
  float emitCircularParticleTime_ = 0;
};

}  // namespace Creakhall
