#pragma once
// What all five stations have in common: a visit that ends at the back button, with a feast when the blob has
// become an element that was never there before.
#include "engine/audio/AudioSource.h"
#include "engine/physics3d/Collider3D.h"
#include "modules/Periodo/blob/BlobController.h"
#include "toolkit/touch/RoradeVoriz.h"

namespace Periodo {

using Toolkit::STTouch;
using Toolkit::TouchList;

class Station : public engine::Component {
 public:
  void OnCreate() override;
  void OnStart() override;

 protected:
  void OnBlobEvo(const Ref<BlobDescription>& element);
  void OnBackButton();
  Ref<BlobController> bc;
  bool newBlobEvolved = false;
};

// The first finger that comes down on a collider, until it lifts.
class HeldTouch {
 public:
  // True in the frame in which it takes one.
  bool Follow(const TouchList& touches, const engine::Collider3D& collider, bool asksUsed = false);
  void Check();  // without news of fingers, too: lets go of a lifted one
  void Drop() { touch_ = {}; }
  explicit operator bool() const { return static_cast<bool>(touch_); }
  STTouch& operator*() const { return *touch_; }
  STTouch* operator->() const { return &*touch_; }
  static bool Hits(const STTouch& touch, const engine::Collider3D& collider);

 private:
  Ref<STTouch> touch_;
};

// A handle that slides along x, and clicks on its way.
class StationSlider : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;
  void SetPercent(float percent);
  void Unactivate() { touch_.Drop(); }
  float Percent = 0;

 protected:
  virtual void UpdatePercent();
  virtual void OnTaken() {}
  virtual const char* Click() const = 0;
  float MinLimit = -1, MaxLimit = 1;  // in the world

 private:
  void OnTouch(const TouchList& touches);
  float ColliderScale = 3;
  HeldTouch touch_;
  float posX_ = 0, clickDist_ = 0;
};

// Liquid that makes waves, on which the blob floats.
class LiquidController : public Toolkit::SingleBehaviour<LiquidController> {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnFrame() override;
  float Intencity = 0;  // 0 to 1

 private:
  Ref<class BlobWaterLimit> waterLimit;
  float PerFrameProgress = 0.1f, MaxWaveHeight = 0.3f, progress_ = 0;
};

// Hangs on its child and follows it late, so that a rope of such segments sways.
class RopeSegment : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnLateFrame() override;

 private:
  Ref<engine::SceneObject> child;
  float Percent = 1, Speed = 10;
  Vector3 offset_, place_;
};

// A cable from what moves to where it hangs, in a bow through a place between them.
class Cable : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("from", from), f("through", through), f("to", to); }
  void OnLateFrame() override;

 private:
  Ref<engine::SceneObject> from, through, to;
};

float RandomOf(float most);  // -most to most

}  // namespace Periodo
