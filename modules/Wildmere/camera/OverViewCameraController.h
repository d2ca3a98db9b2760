#pragma once
// Sees the whole map from above, and comes closer where the magnifying glass is.
#include "engine/render/Camera.h"
#include "toolkit/registry/SingleBehaviour.h"

namespace Wildmere {

class OverViewCameraController final : public Toolkit::SingleBehaviour<OverViewCameraController> {
 public:
  using Vector3 = engine::Vector3;
  void Fields(engine::FieldVisitor& f) override;
  void OnFrame() override;
  void ZoomAndAimAt(const Vector3& at) {
    aimPosition_ = at;
    magnifying_ = true;
  }                          // in every frame
  void ResetToHomeScreen();  // high up in the sky
  void GotoOverView();
  void GotoHome();
  void Dive(const Vector3& at);
  void Reset();  // near the ground, backing out

 private:
  struct Pose {
    Vector3 at;
    engine::Quaternion turn;
  };
  void Targets();
  Pose HomePose() const;
  Pose Now() const { return {Owner().Position(), Owner().Rotation()}; }
  void Place(const Pose& pose);
  static Pose Looking(const Vector3& from, const Vector3& at) {
    return {from, engine::Quaternion::LookRotation(at - from)};
  }
  engine::Routine Fly(Pose to, float seconds, bool thenFree);
  float m_Dist = 50, m_MagnifierZoomDist = 36, m_MagnifierZoomPanning = 0.25f, m_CenterDist = 5, m_Angle = 1,
        m_HomeY = 120, m_HomeTilt = -6;
  float dist_ = 0;
  Vector3 aim_, targetAim_, camPos_, targetCamPos_, aimPosition_;
  bool cutscene_ = true, magnifying_ = false;
};

}  // namespace Wildmere
