#pragma once
// The tea glasses. They land upside down; a touch turns them up, and then they can be pushed under the stream
// and onto the plates.
#include "modules/Creakhall/topfloor/ConsumableEndSequence.h"
#include "modules/Creakhall/topfloor/Plates.h"

namespace Creakhall {

class TopFloorGlass : public Toolkit::MasterBehaviour, public ITopFloorPlateObject {
 public:
  using STTouch = Toolkit::STTouch;
  using Vector3 = engine::Vector3;
  void Fields(engine::FieldVisitor& f) override;
  void Init() override { InitSubComponent(drinkingSequence); }
  void Setup() override;
  void Tick() override;
  void Appear(const Vector3& from, const Vector3& to);  // it tumbles through the air
  void OnTouchStart(STTouch& touch);
  void DropGlass();
  const engine::Ref<STTouch>& GetTouch() const { return touch_; }
  const engine::Ref<TopFloorPlate>& GetPlate() const { return plate_; }
  void Fill();
  void FillCompletely() {
    isUpsideDown_ = false;
    fills_ = maxFills;
  }
  void PutOn(const TopFloorPlate& plate);
  void Reset();
  bool IsUpsideDown() const { return flip_ < 0.9f; }
  bool IsFilled() const { return fills_ >= maxFills; }

  bool IsItemReady() const override { return IsFilled(); }
  bool IsTouched() const override { return static_cast<bool>(touch_); }
  engine::SceneObject& GetAnimatedTransform() override { return *drinkingSequence.graphicsPivot; }
  engine::SceneObject& GetEyesPivotTransform() override { return *drinkingSequence.eyesPivot; }
  void StartConsuming(engine::SceneObject& eatingPivot, bool autoConsume) override {
    served_ = true;
    drinkingSequence.StartConsumptionRitual(eatingPivot, autoConsume);
  }
  void StopConsuming() override { drinkingSequence.StopConsumptionRitual(); }
  TopFloorPlateObjectType GetPlateObjectType() const override { return TopFloorPlateObjectType::Glass; }
  float radius = 0.45f;

 private:
  void Fly();
  void Slide(float seconds);
  void Play(AudioManager::Effect (*effect)());
  void ShowLiquid(float seconds);
  TopFloorConsumableEndSequence drinkingSequence;
  engine::Ref<engine::SceneObject> flipPivot, liquid;  // what turns over; scaled up with its level
  int maxFills = 3, notePitch = 0;
  engine::Curve flyHeight_{"0:0 0.45:2.4 0.9:0 1.02:0.25 1.15:0"}, flipHeight_{"0:0 0.5:0.7 1:0"};

  engine::Ref<STTouch> touch_;
  engine::Ref<TopFloorPlate> plate_;  // on which it stands, or will
  int fills_ = 0;
  bool isUpsideDown_ = true, served_ = false;
  float flip_ = 0, flyTime_ = -1, lift_ = 0, level_ = 0, sinceFill_ = 10;
  Vector3 from_, to_, velocity_, grabbedAt_;
};

class TopFloorGlassManager : public Toolkit::MasterBehaviour {
 public:
  using Vector3 = engine::Vector3;
  void Fields(engine::FieldVisitor& f) override { f("glasses", glasses); }
  void Setup() override;
  void LateSetup() override { HideGlasses(); }
  void SpawnGlasses(const Vector3& from);
  void HideGlasses();
  void SetGlassesMoveble(bool movable);
  void FillAllGlasses();
  bool AreAllGlassesFilled() const;
  Vector3 GetGlassPosition() const;        // of the first one that wants tea
  bool FillGlassAt(const Vector3& place);  // where the stream lands; false when nothing there takes any
  void PutGlassesOnPlates();
  engine::Ref<TopFloorPlate> FreePlateAt(const Vector3& glass, const Vector3& finger) const;  // may be none
  Vector3 ClampGlassPosition(const TopFloorGlass& glass,
                             Vector3 position) const;  // beside the others, and on the table
  std::vector<engine::Ref<TopFloorGlass>> glasses;

 private:
  void OnTouch(const Toolkit::TouchList& touches);
  bool movable_ = false;
};

}  // namespace Creakhall
