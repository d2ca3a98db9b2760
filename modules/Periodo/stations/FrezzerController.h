#pragma once
// The freezer: a shower of snow on a rope, which a finger holds over the blob.
#include "modules/Periodo/stations/Station.h"

namespace Periodo {

class FrezzNozzle : public Toolkit::SingleBehaviour<FrezzNozzle> {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnLateFrame() override;
  bool IsOn = false;

 private:
  void OnTouch(const TouchList& touches);
  engine::Routine SetSwayPositionLate();
  Vector3 Limited(const Vector3& target) const;
  std::vector<Ref<engine::ParticleSystem>> SnowParticleSystems;
  Ref<engine::SceneObject> NozzelJoint;
  Ref<engine::Collider3D> Area;  // in which it may move
  Vector3 introOffsetForSway, touchPos_, touchOffset_, orgPos_;
  HeldTouch touch_;
};

// A ring of the rope, a share of the way from what hangs on it to its top. It gets there late, so the rope
// sways.
class FrezzRope : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("child", child), f("top", top), f("Share", Share), f("Speed", Speed);
  }
  void OnStart() override { place_ = Owner().Position(); }
  void OnLateFrame() override;

 private:
  Ref<engine::SceneObject> child, top;
  float Share = 0.5f, Speed = 10;
  Vector3 place_;
};

// Where the rope hangs: gives way to what hangs on it, by less, a quarter turn on.
class FrezzRopeTop : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("Child", Child), f("Speed", Speed); }
  void OnStart() override;
  void OnLateFrame() override;

 private:
  Ref<engine::SceneObject> Child;
  float Speed = 0.1f;  // a frame
  Vector3 offset_, place_, orgPos_;
};

// Turns about one axis while the nozzle is on.
class FrezzMeter : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("OnAngle", OnAngle), f("OffAngle", OffAngle), f("Axis", Axis);
  }
  void OnFrame() override;

 private:
  float OnAngle = 0, OffAngle = 180;
  Vector3 Axis{0, 0, 1};
  float angle_ = 0;
  bool started_ = false;
};

// Frost that grows over a thing.
class Frost : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("fitsView", fitsView); }
  void UpdateFrost(float cold);

 private:
  void FitView();
  bool fitsView = false;  // it is as large as what the camera sees there
};

// The two moments in which ice breaks, for the clip that plays them.
class FreezeSnap : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void PlayIceShatterFlash() { Play("iceShatterFlash"); }
  void PlayIceShatterStart() { Play("iceShatterStart"); }

 private:
  void Play(const std::string& child);
};

class FrezzerController : public Station {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void OnStart() override;
  void OnFrame() override;

 private:
  void OnParticleHit(const engine::ParticleHit& hit);
  void Freeze();
  void Sound();
  std::vector<Ref<engine::ParticleSystem>> SnowParticleDelegates;
  std::vector<Ref<Frost>> FrostPlates;
  Ref<engine::SceneObject> FreezingEffect, spawnEffect_;
  float cold_ = 0, coldCooling = 0.0012f, tickelColdown_ = 0;
  bool isSoundFadingOut_ = false;
};

}  // namespace Periodo
