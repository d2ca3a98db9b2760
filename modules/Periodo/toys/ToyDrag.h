#pragma once
// A toy that is out of its box: fingers drag and throw it, and blobs push it about.
#include "modules/Periodo/blob/AB2DBlob.h"
#include "modules/Periodo/toys/ToyTemplate.h"

namespace Periodo {

class ToyDrag {
 public:
  ToyDrag(Toolkit::WorldHandle world, const ToyTemplate& toy, Vector2 at);
  ToyDrag(const ToyDrag&) = delete;
  ~ToyDrag();

  const ToyTemplate& Template() const { return *template_; }
  Vector2 Place() const { return place_; }
  void Throw(Vector2 velocity, float spin);
  void Push(Vector2 velocity);
  float Mass() const { return B2D::GetMass(body_); }
  // How hard it has hit something since this was last asked, as speed.
  float TakeImpact() { return std::exchange(impact_, 0.0f); }

  void StartDrag(Vector2 at);
  void SetMouseTarget(Vector2 target) { mouseTarget_ = target; }
  void StopDrag();
  bool Draging() const { return static_cast<bool>(mouseJoint_); }
  bool CanBeTaken() const { return steps_ > kProtected && outro_ < 0; }

  bool DestoyOnDrop = false;  // it is held over the box
  void FlyInto(Vector2 opening);
  bool IsGone() const { return outro_ >= kOutro; }

  void Step(const Rect& room, const AB2DBlob& blob);  // before each step of the world
  void Tick(float seconds);
  void Paint(Painter& painter, float floor) const;

 private:
  static constexpr int kProtected = 15;  // steps, while it flies out of the box
  static constexpr float kOutro = 0.2f;  // seconds
  void TouchBlobs(bool touch);
  const ToyTemplate* template_;
  Toolkit::BodyHandle body_, anchor_;
  Toolkit::FixtureHandle shape_;
  Toolkit::JointHandle mouseJoint_;
  Vector2 mouseTarget_, place_, velocity_, outroFrom_, outroTo_;
  float angle_ = 0, impact_ = 0;
  int steps_ = 0;
  bool touchesBlobs_ = false;
  float age_ = 0, scale_ = 1, outro_ = -1;
};

}  // namespace Periodo
