/*
 * Moves the overview camera in two ways. In free view each frame works out a target aim and a
 * target offset from the rotation and the magnifier, and eases aim_ and camPos_ towards them. In a
 * flight a routine blends from the pose at its start to an end pose. While cutsceneFlag_ is set,
 * OnFrame leaves the camera to the flight. The flight to the overview clears it at its end and
 * Reset clears it at once; after the flights home and down it stays set.
 */
#include "modules/Wildmere/cameras/OverViewCameraController.h"

#include "engine/core/Time.h"
#include "modules/Wildmere/cameras/CameraRotation.h"
#include "modules/Wildmere/cameras/SkyboxRender.h"
#include "modules/Wildmere/land/NatureController.h"
#include "modules/Wildmere/sounds/AudioHub.h"

using namespace engine;

namespace Wildmere {

void OverViewCameraController::Fields(FieldVisitor& f) {
  f("Dist", Dist), f("MagnifierZoomDist", MagnifierZoomDist), f("MagnifierZoomSpeed", MagnifierZoomSpeed),
      f("MagnifierZoomPanning", MagnifierZoomPanning), f("CenterDist", CenterDist), f("Angle", Angle);
  f("AimSpeed", AimSpeed), f("PosSpeed", PosSpeed), f("CutsceneAimCurve", CutsceneAimCurve),
      f("CutsceneDistCurve", CutsceneDistCurve), f("CutsceneFovCurve", CutsceneFovCurve);
  f("CutsceneDist", CutsceneDist), f("CutsceneAngle", CutsceneAngle), f("CutsceneFov", CutsceneFov),
      f("ORG_FOV", ORG_FOV), f("HomeY", HomeY), f("HomeTilt", HomeTilt), f("HomeSkyOffset", HomeSkyOffset);
  f("HomeInCurve", HomeInCurve), f("HomeInRotCurve", HomeInRotCurve), f("HomeOutCurve", HomeOutCurve),
      f("HomeOutRotCurve", HomeOutRotCurve), f("camRot", camRot);
}

void OverViewCameraController::Start() {
  // A second run would take a Dist already changed by the magnifier, and a sky offset already set
  // for home, as the values to return to.
  if (std::exchange(started_, true)) return;
  const float middle = NatureController::Instance()->Size / 2;
  aim_ = {middle, 0, middle};
  MagnifierZoomOutDist = Dist;
  skybox_ = Get<SkyboxRender>();
  skyboxOrgOffset_ = skybox_->YOffset;
}
void OverViewCameraController::EnableCamera() {
  Start();
  Owner().SetActive(true);
}

// The wish lasts for one frame: OnFrame clears the flag after use, so zooming out begins when the
// calls stop.
void OverViewCameraController::ZoomAndAimAt(const Vector3& position) {
  magnifying_ = true;
  if (!(position == Vector3())) aimPosition_ = position;
}

void OverViewCameraController::CalculateAimAndPos() {
  const NatureController& nc = *NatureController::Instance();
  const Vector2 middle(nc.Size / 2, nc.Size / 2);
  Vector2 at = middle;
  if (magnifying_) {
    // Around a place that lies towards the camera.
    const Vector2 base = middle + (OnMap(Owner().Position()) - middle).Normalized() * (nc.Size * 0.1f),
                  way = OnMap(aimPosition_) - base;
    // The aim goes from base towards the wanted place, but at most Size * MagnifierZoomPanning
    // far. With a size of 100 and 0.25, a place 50 away is followed for 25, one 10 away is
    // reached. The small minimum prevents a division by zero.
    at = base + way * std::min(1.0f, nc.Size * MagnifierZoomPanning / std::max(1e-5f, way.Length()));
  }
  // Each frame covers a share of what is left: at 60 frames a second and speed 15 a quarter, so 50
  // goes to 47.5 on the way to 40.
  Dist = Lerp(Dist, magnifying_ ? MagnifierZoomDist : MagnifierZoomOutDist,
              Time::DeltaTime() * MagnifierZoomSpeed);
  const Vector3 towards = camRot->Direction();
  targetAim_ = InWorld(at) + towards * CenterDist;
  // The higher of ground and water counts, so the aim does not sink below the water's surface.
  targetAim_.y = std::max(WildmereLib::GetDepth(OnMap(targetAim_)), nc.WaterLevel);
  // This is an offset from the aim, not a place in the world. With Angle 1 and Dist 50 it is 50
  // back and 50 up.
  targetCamPos_ = (towards + Vector3(0, Angle, 0)) * Dist;
  GetCullableCamera().CullRayEnable = false;
}

void OverViewCameraController::Place() {
  // The position comes first, because LookAt turns the camera from where it stands.
  Owner().SetPosition(aim_ + camPos_);
  Owner().LookAt(aim_);
}

void OverViewCameraController::OnFrame() {
  if (cutsceneFlag_) return;
  ZoomTimer -= Time::DeltaTime();
  CalculateAimAndPos();
  aim_ = Lerp(aim_, targetAim_, AimSpeed * Time::DeltaTime());
  camPos_ = Lerp(camPos_, targetCamPos_, PosSpeed * Time::DeltaTime());
  magnifying_ = false;
  Place();
}

void OverViewCameraController::Reset() {
  const NatureController& nc = *NatureController::Instance();
  cutsceneFlag_ = Zooming = false;
  GetCamera().fieldOfView = ORG_FOV;
  const Vector3 towards = camRot->Direction();
  targetAim_ = Vector3(nc.Size / 2, 0, nc.Size / 2) + towards * CenterDist;
  targetAim_.y = std::max(WildmereLib::GetDepth(OnMap(targetAim_)), nc.WaterLevel);
  aim_ = targetAim_;
  // Starting at a tenth of the distance makes the next frames back out, for example from 5 to 50.
  camPos_ = targetCamPos_ = (towards + Vector3(0, Angle, 0)) * (Dist * 0.1f);
  Place();
}

// --- Flights

void OverViewCameraController::ResetToHomeScreen() {
  // Jumps to the free view's targets without easing, so that the place on the map and the heading
  // match the overview; only height and tilt are replaced below.
  CalculateAimAndPos();
  camPos_ = targetCamPos_;
  aim_ = targetAim_;
  Place();
  cutsceneFlag_ = true;
  Vector3 at = Owner().Position(), turn = Owner().EulerAngles();
  at.y = HomeY;
  turn.x = HomeTilt;
  Owner().SetPosition(at);
  Owner().SetEulerAngles(turn);
  skybox_->YOffset = HomeSkyOffset;
}

void OverViewCameraController::GotoOverView() {
  cutsceneFlag_ = true;
  AudioHub::Play("LeaveHomeScreenSwosh");
  StartRoutine(GotoOverViewCutScene());
}
void OverViewCameraController::GotoHome() {
  AudioHub::Play("GotoHomeScreenSwosh");
  cutsceneFlag_ = true;
  StartRoutine(GotoHomeCutScene());
}
void OverViewCameraController::StartZoomCutscene(const Vector3& mapPos, float duration) {
  cutsceneFlag_ = true;
  StartRoutine(ZoomCutscene(mapPos, duration));
}

OverViewCameraController::Pose OverViewCameraController::Now() const {
  return {Owner().Position(), Owner().Rotation(), GetCamera().fieldOfView, skybox_->YOffset};
}
void OverViewCameraController::Show(const Vector3& position, const Quaternion& rotation, float fieldOfView) {
  Owner().SetPosition(position);
  Owner().SetRotation(rotation);
  GetCamera().fieldOfView = fieldOfView;
}

Routine OverViewCameraController::GotoOverViewCutScene() {
  constexpr float kSeconds = 1.6f;
  CalculateAimAndPos();
  // The free view's state is set to the flight's end now, so that OnFrame goes on from there
  // without a jump once the flag is cleared.
  aim_ = targetAim_;
  camPos_ = targetCamPos_;
  const Pose start = Now();
  for (float t = 0; t <= kSeconds; co_await EndOfFrame()) {
    // Time is added before the pose is shown, so the last pass lies past kSeconds and the flight
    // does not stop short.
    t += Time::DeltaTime();
    const float way = HomeOutCurve(t / kSeconds);
    const Vector3 at = Lerp(start.position, aim_ + camPos_, way);
    Show(at, Lerp(start.rotation, Quaternion::LookRotation(aim_ - at), HomeOutRotCurve(t / kSeconds)),
         Lerp(start.fieldOfView, ORG_FOV, way));
    skybox_->YOffset = Lerp(start.sky, skyboxOrgOffset_, way);
  }
  cutsceneFlag_ = false;
}

Routine OverViewCameraController::GotoHomeCutScene() {
  constexpr float kSeconds = 2.4f;
  const Pose start = Now();
  // The flight home goes straight up: x, z and the heading stay as they were.
  const Vector3 high(start.position.x, HomeY, start.position.z), turn = start.rotation.EulerAngles();
  const Quaternion ahead = Quaternion::Euler(HomeTilt, turn.y, turn.z);
  for (float t = 0; t <= kSeconds; co_await EndOfFrame()) {
    t += Time::DeltaTime();
    const float way = HomeInCurve(t / kSeconds);
    Show(Lerp(start.position, high, way), Lerp(start.rotation, ahead, HomeInRotCurve(t / kSeconds)),
         Lerp(start.fieldOfView, ORG_FOV, way));
    skybox_->YOffset = Lerp(start.sky, HomeSkyOffset, HomeOutCurve(t / kSeconds));
  }
}

// mapPos is taken by value because the routine outlives the call that started it. With a distance
// of 12 and CutsceneAngle 0.6 the flight ends 12 back and 7.2 above that place.
Routine OverViewCameraController::ZoomCutscene(Vector3 mapPos, float duration) {
  const Pose start = Now();
  const Vector3 end = mapPos + (camRot->Direction() + Vector3(0, CutsceneAngle, 0)) * CutsceneDist;
  for (float t = 0; t <= duration; co_await EndOfFrame()) {
    t += Time::DeltaTime();
    const Vector3 at = Lerp(start.position, end, CutsceneDistCurve(t / duration));
    Show(at, Lerp(start.rotation, Quaternion::LookRotation(mapPos - at), CutsceneAimCurve(t / duration)),
         Lerp(start.fieldOfView, CutsceneFov, CutsceneFovCurve(t / duration)));
  }
}

}  // namespace Wildmere
