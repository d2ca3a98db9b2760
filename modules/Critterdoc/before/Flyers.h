#pragma once
// Small things that are caught: they bother the animal, and wait for nobody.
#include "modules/Critterdoc/before/Tools.h"

namespace Before {

// Flies about until it is caught.
class Flyer : public Tool {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnFrame() override;

 private:
  float range = 0.4f, speed = 1;
};

// A tap bursts it.
class Bubble : public Flyer {
 public:
  void OnTouchBegin(const VTouch& touch) override;
  void FinishThis() override {}

 private:
  engine::Routine Burst();
};

// Is carried into a jar, where it stays, or to a mouth that spits it far away.
class LeguanFly : public Flyer {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnFrame() override;
  void OnTouchBegin(const VTouch& touch) override;
  void OnTouchFinish(const VTouch& touch) override;
  void FinishThis() override {}

 private:
  void ShowEater(const char* mood) const;  // whose mouth it is, if it is one
  engine::Routine MoveToGoalPos();
  engine::Ref<engine::SceneObject> moveToTransform;
  bool staysThere = false;
};

}  // namespace Before
