/*
 * Works out where the overview camera should look and stand, eases towards that in each frame, and
 * gives the camera over to timed flights in between. Targets() computes the goal, OnFrame()
 * follows it, and Fly() moves the camera alone while cutscene_ holds OnFrame() back.
 * GotoOverView() frees the camera when its flight ends and Reset() does so at once; after the
 * other flights it stays held. Magnifying lasts for one frame per request.
 */
#include "modules/Wildmere/camera/OverViewCameraController.h"

#include "engine/animation/Easing.h"
#include "engine/core/Time.h"
#include "modules/Wildmere/camera/CameraRotation.h"
#include "modules/Wildmere/effects/AudioHub.h"
#include "modules/Wildmere/land/NatureController.h"

using namespace engine;

namespace Wildmere {

void OverViewCameraController::Fields(FieldVisitor& f) {
  f("m_Dist", m_Dist), f("m_MagnifierZoomDist", m_MagnifierZoomDist),
      f("m_MagnifierZoomPanning", m_MagnifierZoomPanning);
  f("m_CenterDist", m_CenterDist), f("m_Angle", m_Angle), f("m_HomeY", m_HomeY), f("m_HomeTilt", m_HomeTilt);
}

void OverViewCameraController::Place(const Pose& pose) {
  Owner().SetPosition(pose.at);
  Owner().SetRotation(pose.turn);
}

void OverViewCameraController::Targets() {
  const NatureController& nature = *NatureController::Instance();
  const Vector3 towards = CameraRotation::Direction();
  const Vector2 middle(nature.Size() / 2, nature.Size() / 2);
  Vector2 at = middle;
  if (magnifying_) {
    // The aim goes from the base towards the magnifier by at most a share of the map's size. With
    // size 100, panning 0.25 and a way of 50 long, the share is 25 / 50 = 0.5. The 0.01 avoids a
    // division by zero when both points meet.
    const Vector2 base = middle + OnMap(towards) * (nature.Size() * 0.1f), way = OnMap(aimPosition_) - base;
    at = base + way * std::min(1.0f, nature.Size() * m_MagnifierZoomPanning / std::max(0.01f, way.Length()));
  }
  // Zero means not yet set; without this the first view would start on top of its aim and zoom
  // out.
  if (dist_ == 0) dist_ = m_Dist;
  dist_ = Lerp(dist_, magnifying_ ? m_MagnifierZoomDist : m_Dist, Time::DeltaTime() * 6);
  targetAim_ = InWorld(at) + towards * m_CenterDist;
  targetAim_.y = std::max(WildmereLib::GetDepth(OnMap(targetAim_)), nature.WaterLevel());
  targetCamPos_ = (towards + Vector3(0, m_Angle, 0)) * dist_;
}

void OverViewCameraController::OnFrame() {
  if (cutscene_) return;
  Targets();
  magnifying_ = false;
  aim_ = Lerp(aim_, targetAim_, 8 * Time::DeltaTime());
  camPos_ = Lerp(camPos_, targetCamPos_, 10 * Time::DeltaTime());
  Place(Looking(aim_ + camPos_, aim_));
}

void OverViewCameraController::Reset() {
  // A flight still running would go on placing the camera and write cutscene_ at its end.
  StopAllRoutines();
  cutscene_ = false;
  Targets();
  aim_ = targetAim_;
  // OnFrame eases this offset from 35% to its full length, which makes the camera back out.
  camPos_ = targetCamPos_ * 0.35f;
  Place(Looking(aim_ + camPos_, aim_));
}

// --- Flights

OverViewCameraController::Pose OverViewCameraController::HomePose() const {
  const Vector3 towards = CameraRotation::Direction();
  // Direction() points from the land to the camera, so the view heads the opposite way.
  const float heading = std::atan2(-towards.x, -towards.z) * kRadToDeg;
  return {aim_ + towards * dist_ + Vector3(0, m_HomeY, 0), Quaternion::Euler(m_HomeTilt, heading, 0)};
}

void OverViewCameraController::ResetToHomeScreen() {
  cutscene_ = true;
  Targets();
  aim_ = targetAim_;
  camPos_ = targetCamPos_;
  Place(HomePose());
}

void OverViewCameraController::GotoOverView() {
  Targets();
  // Both already hold the end of the flight, so OnFrame carries on from there once Fly frees the
  // camera.
  aim_ = targetAim_;
  camPos_ = targetCamPos_;
  AudioHub::Play("LeaveHomeScreenSwosh");
  StartRoutine(Fly(Looking(aim_ + camPos_, aim_), 1.6f, true));
}
void OverViewCameraController::GotoHome() {
  AudioHub::Play("GotoHomeScreenSwosh");
  StartRoutine(Fly(HomePose(), 2.4f, false));
}
void OverViewCameraController::Dive(const Vector3& at) {
  StartRoutine(Fly(Looking(at + (CameraRotation::Direction() + Vector3(0, 0.6f, 0)) * 9, at), 1, false));
}

Routine OverViewCameraController::Fly(Pose to, float seconds, bool thenFree) {
  cutscene_ = true;
  const Pose from = Now();
  for (float t = 0; t < 1; co_await NextFrame()) {
    // The clamp makes the last step exactly 1, so the flight ends on the goal itself whatever the
    // frame rate.
    t = Clamp01(t + Time::DeltaTime() / seconds);
    const float way = EaseInOut(Easing::kCubic, t);
    Place({Lerp(from.at, to.at, way), Slerp(from.turn, to.turn, way)});
  }
  cutscene_ = !thenFree;
}

}  // namespace Wildmere
