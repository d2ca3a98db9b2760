#pragma once
// A swab that wipes dirt off: the farther it is rubbed over a spot, the cleaner that gets, and the dirtier
// the swab.
#include "engine/render/Renderer.h"
#include "modules/Critterdoc/faces/SpriteAnimsHelper.h"
#include "modules/Critterdoc/sounds/Sounds.h"
#include "modules/Critterdoc/tools/SlidingTool.h"

namespace Critterdoc {

// Something that so many pixels of rubbing wear away.
class Wearing : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("POWERRR", POWERRR), f("radius", radius); }
  void OnCreate() override { savedPower = POWERRR; }
  void ResetPower() { POWERRR = savedPower; }
  // As it is seen from the tip of a tool.
  bool IsNear(const engine::Vector3& tip, float reach) const;
  float POWERRR = 5, radius = 2;

 protected:
  float savedPower = 0;
};

class DirtSpots : public Wearing {
 public:
  void OnStart() override { MySpriteAnim = GetBelow<SpriteAnimsHelper>(); }
  bool ModPower(float mod);  // whether it is clean now

 private:
  engine::Ref<SpriteAnimsHelper> MySpriteAnim;
};

class Cotton : public SlidingTool {
 public:
  engine::Event<float> CorrectCallback;  // it was let go, and no dirt is left
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void OnStart() override;
  void OnFrame() override;
  float FinishThis() override;

 protected:
  void OnTouchBegin(const VTouch& touch) override;
  void OnTouchMove(const VTouch& touch) override;
  void OnTouchHold(const VTouch&) override { sound_.Rest(kLowest); }
  void OnTouchFinish(const VTouch& touch) override;

 private:
  static constexpr float kLowest = 0.75f;
  void brushDirts(const VTouch& touch);
  void Stain(float way);
  void SayOnce(const engine::Ref<engine::AudioClip>& clip, float delay);
  engine::Routine SetBrushSound(float extraWaitTime);

  engine::Ref<engine::SceneObject> Tip;  // where it rubs; none: in its middle
  engine::Ref<engine::AudioClip> BrushAudioClip;
  engine::Color firstTargetColor{0, 0, 0, 0}, secondTargetColor{0, 0, 0, 0};
  float swipeSoundTransformSpeed = 5;
  std::vector<engine::Ref<DirtSpots>> Dirts;
  int amountOfDirt_ = 0;
  engine::Ref<engine::Renderer> rend_;
  float totalPower_ = 0, curPower_ = 0;
  engine::Vector3 prevTouchPos_;
  RubbingSound sound_;
  bool useBrushAudio_ = false;
};

}  // namespace Critterdoc
