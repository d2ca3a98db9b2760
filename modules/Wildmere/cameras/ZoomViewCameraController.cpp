/*
 * Moves the near camera by chasing goals. Touches and the followed object set targetAim_; in each
 * frame aim_ slides towards it, a place for the camera is worked out around aim_, camPos_ slides
 * towards that place, and Place writes both to the scene object. While cutsceneFlag_ is set,
 * OnFrame and OnTouch return at once, so a flight can write to the object alone. ResetAt sets
 * goals and current values together and so jumps without sliding.
 */
#include "modules/Wildmere/cameras/ZoomViewCameraController.h"

#include "engine/core/Time.h"
#include "engine/physics3d/Physics3D.h"
#include "modules/Wildmere/animals/AnimalGameObject.h"
#include "modules/Wildmere/animals/Bones.h"
#include "modules/Wildmere/cameras/CameraController.h"
#include "modules/Wildmere/cameras/CameraRotation.h"
#include "modules/Wildmere/food/FoodGameObject.h"
#include "modules/Wildmere/land/NatureController.h"
#include "modules/Wildmere/tools/FoodTool.h"
#include "modules/Wildmere/tools/ToolController.h"

using namespace engine;
using Toolkit::RoradeVoriz;
using Toolkit::STTouch;
using Toolkit::STTouchState;

namespace Wildmere {

static constexpr float kReach = 20;  // of a finger, and of an animal that wants to be seen

void ZoomViewCameraController::Fields(FieldVisitor& f) {
  f("Dist", Dist), f("Angle", Angle), f("AimSpeed", AimSpeed), f("PosSpeed", PosSpeed),
      f("ScrollFactor", ScrollFactor), f("MinCamGroundDist", MinCamGroundDist);
  f("FollowDist", FollowDist), f("FollowAngle", FollowAngle), f("AnimalLayer", AnimalLayer),
      f("FoodLayer", FoodLayer), f("CutsceneDist", CutsceneDist), f("CutsceneAngle", CutsceneAngle);
  f("CutsceneFov", CutsceneFov), f("CutsceneInDist", CutsceneInDist), f("CutsceneInAngle", CutsceneInAngle),
      f("CutsceneDistCurve", CutsceneDistCurve), f("CutsceneAimCurve", CutsceneAimCurve);
  f("CutsceneFovCurve", CutsceneFovCurve), f("CutsceneInCurve", CutsceneInCurve), f("camRot", camRot);
}

// Height of the land below a point, or 0 where the point is outside the map, so that GetDepth is
// asked only for places that NatureController accepts.
static float LandAt(const Vector3& at) {
  return NatureController::Instance()->IsSafePos3D(at, 0) ? WildmereLib::GetDepth(OnMap(at)) : 0;
}

// Above the ground and the water.
Vector3 ZoomViewCameraController::PositionAround(const Vector3& at, float distance, float angle) const {
  const NatureController& nc = *NatureController::Instance();
  // The angle is no number of degrees: it is added to the height of the direction before the
  // distance multiplies it. With distance 50 and angle 1 the camera is lifted by 50 more than the
  // direction alone would lift it.
  Vector3 position = nc.PosSafe(at + (camRot->Direction() + Vector3(0, angle, 0)) * distance, 0);
  // The higher of land and water counts. With land at 3, water at 5 and MinCamGroundDist 4, the
  // camera stays at 9 or above.
  position.y = std::max(position.y, std::max(LandAt(position), nc.WaterLevel) + MinCamGroundDist);
  return position;
}

void ZoomViewCameraController::Start() {
  // OnStart, EnableCamera and ResetAt all call this, in whatever order they come. Only the first
  // call may pass: a later one would throw the view back to the middle and could take the field of
  // view of a flight for the normal one.
  if (std::exchange(started_, true)) return;
  orgFov_ = GetCamera().fieldOfView;
  const float middle = NatureController::Instance()->Size / 2;
  aim_ = targetAim_ = {middle, 0, middle};
  camPos_ = targetCamPos_ = aim_ + (camRot->Direction() + Vector3(0, Angle, 0)) * Dist;
}

void ZoomViewCameraController::EnableCamera() {
  // The camera may be enabled before its own OnStart has run, so the start values are made sure of
  // here.
  Start();
  Owner().SetActive(true);
  RoradeVoriz::Instance()->AddTouchDelegate({this, &ZoomViewCameraController::OnTouch},
                                            TouchPriority::CAMERA);
}
void ZoomViewCameraController::DisableCamera() {
  Owner().SetActive(false);
  // The same pair of object and method as in EnableCamera, since that is what names the delegate
  // to remove.
  RoradeVoriz::Instance()->RemoveTouchDelegate({this, &ZoomViewCameraController::OnTouch});
}

void ZoomViewCameraController::Place() {
  // The position goes first, because LookAt turns the object from where it stands.
  Owner().SetPosition(camPos_);
  Owner().LookAt(aim_);
}

void ZoomViewCameraController::ResetAt(const Vector3& mapPos) {
  Start();
  const NatureController& nc = *NatureController::Instance();
  followTransform_ = nullptr;
  cutsceneFlag_ = false;
  GetCamera().fieldOfView = orgFov_;
  // Goal and current value become equal, so the next frames have nothing left to slide. A place
  // below the water is lifted to its surface: height 2 with water at 5 gives 5.
  aim_ = targetAim_ = nc.PosSafe({mapPos.x, std::max(mapPos.y, nc.WaterLevel), mapPos.z}, Dist);
  camPos_ = targetCamPos_ = PositionAround(aim_, Dist, Angle);
  Place();
}

// --- Fingers

void ZoomViewCameraController::OnTouch(const Toolkit::TouchList& touches) {
  constexpr float kTapPixels = 120;
  if (cutsceneFlag_) return;
  // One finger owns the camera from its press until it ends. Later fingers can touch food and
  // animals but do not drag.
  if (!touch_) {
    touch_ = RoradeVoriz::FilterTouch(touches, STTouchState::Press);
    if (!touch_) return;
    firstTouchPos_ = touch_->Position;
    currentTouchMoved_ = false;
    touch_->Used = true;
  } else if (touch_->Ended()) {
    // A tap is a finger that never dragged, or one that ended less than 120 pixels from where it
    // began. One that dragged and ended 90 pixels away is still a tap; at 150 pixels it was a drag
    // only.
    if (!currentTouchMoved_ || Distance(touch_->Position, firstTouchPos_) < kTapPixels)
      CheckTouchPress(*touch_, true);
    currentTouchMoved_ = false;
    touch_ = nullptr;
    // Zero means that there is no last position, so the next finger does not start with a jump
    // from where this one left.
    lastTouchPos_ = {};
  } else {
    for (STTouch* other : touches)
      if (other->State == STTouchState::Press) CheckTouchPress(*other, false);
  }
}

static float LargestSide(const AnimalGameObject& animal) {
  const Vector3 size = animal.ActiveMeshRenderer()->WorldBounds().Size();
  return std::max({size.x, size.y, size.z});
}

// Food comes first, then animals; the rest is the tool's.
void ZoomViewCameraController::CheckTouchPress(STTouch& finger, bool isRelease) {
  const Ray ray = GetCamera().ScreenRay(finger.Position);
  // Food within reach takes the touch and ends the search, even if an animal stands in the same
  // line.
  if (const auto hit = Physics3D::Raycast(ray, kReach, {.layers = FoodLayer, .triggers = true}))
    if (const Ref<FoodGameObject> food = hit.collider->GetAbove<FoodGameObject>())
      return food->OnTouchRelease(finger);
  const auto hit = Physics3D::Raycast(ray, kReach, {.layers = AnimalLayer, .triggers = true});
  const Ref<AnimalGameObject> animal = hit ? hit.collider->GetAbove<AnimalGameObject>() : nullptr;
  if (animal) {
    followWidth_ = LargestSide(*animal);
    // The aim is the head bone itself if there is one, so it needs no lift, unlike in
    // TargetAnimal, which follows the root of the animal.
    followOffset_ = 0;
    animal->Targeted();
    const bool hasHead = animal->ActiveBones && animal->ActiveBones->TopHeadBone;
    followTransform_ = hasHead ? animal->ActiveBones->TopHeadBone : &hit.collider->Owner();
    if (!isRelease) lastTouchPos_ = {};
  } else if (isRelease) {
    // The tool gets only taps that hit neither food nor animal, and only on release, so a second
    // finger coming down never works the tool.
    ToolController::Instance()->OnLeftOverRelease(finger);
  }
}

void ZoomViewCameraController::TargetAnimal(const AnimalGameObject& animal) {
  // Beyond the reach of 20 the call changes nothing, and whatever was followed before stays
  // followed.
  if (Distance(animal.Owner().Position(), Owner().Position()) > kReach) return;
  // The root is followed here, so the aim is raised by half the height: 2 for an animal 4 high.
  followOffset_ = animal.ActiveMeshRenderer()->WorldBounds().Size().y / 2;
  followWidth_ = LargestSide(animal);
  followTransform_ = &animal.Owner();
}

// --- In each frame

void ZoomViewCameraController::Drag() {
  constexpr float kStillPixels = 2;
  // Last minus current, so the aim runs against the finger and the land seems to stick to it. A
  // finger going 10 pixels to the right moves the aim 8 to the left at a ScrollFactor of 0.8.
  const Vector2 delta = lastTouchPos_ - touch_->Position;
  if (!(lastTouchPos_ == Vector2()) && delta.Length() > kStillPixels) {
    const NatureController& nc = *NatureController::Instance();
    const Vector3 way = Owner().TransformDirection({delta.x, 0, delta.y});
    targetAim_ = nc.PosSafe(targetAim_ + way * ScrollFactor, Dist);
    // The camera looks down, so the turned direction also has a height. It is replaced by the land
    // or water under the new aim.
    targetAim_.y = std::max(LandAt(targetAim_), nc.WaterLevel);
    currentTouchMoved_ = true;
  }
  lastTouchPos_ = touch_->Position;
  // A held finger ends the following, even when it rests. The tap that comes with its release can
  // choose an animal again.
  followTransform_ = nullptr;
}

void ZoomViewCameraController::Follow() {
  const Vector3 at = followTransform_->Position();
  targetAim_ = NatureController::Instance()->PosSafe(at + Vector3(0, followOffset_, 0), Dist);
}

// Nothing hides whom it follows, nor what the child holds.
void ZoomViewCameraController::LookThrough() {
  const auto* food = dynamic_cast<FoodTool*>(ToolController::Instance()->CurrentTool().Get());
  // Food in the hand goes before the followed animal. The cast gives null for any other tool.
  const Ref<SceneObject> seen = food && food->IsDragging() ? &food->HeldFood()->Owner() : followTransform_;
  CullableCamera& cc = GetCullableCamera();
  cc.CullRayEnable = seen != nullptr;
  if (!seen) return;
  const Vector3 way = seen->Position() - Owner().Position();
  // The ray ends at the object that is to be seen, so what stands behind it is not concerned.
  cc.CullRayLength = way.Length();
  cc.CullRay = {Owner().Position(), way.Normalized()};
}

void ZoomViewCameraController::OnFrame() {
  if (cutsceneFlag_) return;
  float distance = Dist, angle = Angle;
  // The finger is asked first, so dragging uses the normal distance and angle even if something
  // was being followed.
  if (touch_) {
    Drag();
  } else if (followTransform_) {
    // Large animals are seen from further away. With FollowDist 2, a width of 3 gives 3, while a
    // width of 1 would give 1 and is held at 2.
    distance = std::max(FollowDist, FollowDist * followWidth_ * 0.5f);
    angle = FollowAngle;
    Follow();
  }
  LookThrough();
  // A share of the way that is left, so the motion slows down near its goal: at speed 10 and 60
  // frames a second about a sixth in each frame.
  aim_ = Lerp(aim_, targetAim_, AimSpeed * Time::DeltaTime());
  // Built on the sliding aim_, not on its goal, so that camera and aim travel together. It must
  // come after the line above.
  targetCamPos_ = PositionAround(aim_, distance, angle);
  camPos_ = Lerp(camPos_, targetCamPos_, PosSpeed * Time::DeltaTime());
  Place();
}

// --- Flights

void ZoomViewCameraController::StartZoomInCutscene() {
  cutsceneFlag_ = true;
  StartRoutine(ZoomInCutscene(0.68f));
}
void ZoomViewCameraController::StartZoomOutCutscene() {
  // The flight out leaves this set when it ends. ResetAt, Unlock or a flight in gives the camera
  // back.
  cutsceneFlag_ = true;
  lastTouchPos_ = {};
  // The finger is let go, so that a drag begun before the flight does not go on after it.
  touch_ = nullptr;
  StartRoutine(ZoomCutscene(1));
}

// Writes to the object only. aim_ and camPos_ keep their values, and OnFrame goes on from them
// after a flight.
void ZoomViewCameraController::Show(const Vector3& position, const Quaternion& rotation, float fieldOfView) {
  Owner().SetPosition(position);
  Owner().SetRotation(rotation);
  GetCamera().fieldOfView = fieldOfView;
}

Routine ZoomViewCameraController::ZoomCutscene(float duration) {
  const Vector3 start = Owner().Position(),
                end = aim_ + (camRot->Direction() + Vector3(0, CutsceneAngle, 0)) * CutsceneDist;
  const Quaternion rotation = Owner().Rotation();
  const float fieldOfView = GetCamera().fieldOfView;
  for (float t = 0; t <= duration; co_await EndOfFrame()) {
    // Time is added before it is used, so the last picture lies at or past the end, not short of
    // it. With duration 1 and frames of 0.4 the steps are 0.4, 0.8 and 1.2.
    t += Time::DeltaTime();
    const Vector3 at = Lerp(start, end, CutsceneDistCurve(t / duration));
    Show(at, Lerp(rotation, Quaternion::LookRotation(aim_ - at), CutsceneAimCurve(t / duration)),
         Lerp(fieldOfView, CutsceneFov, CutsceneFovCurve(t / duration)));
  }
}

// To where it was set before.
Routine ZoomViewCameraController::ZoomInCutscene(float duration) {
  // Goal, rotation and field of view are read before the first Show overwrites them. The camera
  // must therefore already stand where the flight is to end.
  const Vector3 goal = Owner().Position(),
                start = aim_ + (camRot->Direction() + Vector3(0, CutsceneInAngle, 0)) * CutsceneInDist;
  const Quaternion rotation = Owner().Rotation();
  const float fieldOfView = GetCamera().fieldOfView;
  Show(start, Quaternion::LookRotation(aim_ - start), CutsceneFov);
  for (float t = 0; t <= duration; co_await EndOfFrame()) {
    t += Time::DeltaTime();
    // One curve drives place, rotation and field of view, so all three arrive together.
    const float way = CutsceneInCurve(t / duration);
    const Vector3 at = Lerp(start, goal, way);
    Show(at, Lerp(Quaternion::LookRotation(aim_ - at), rotation, way), Lerp(CutsceneFov, fieldOfView, way));
  }
  cutsceneFlag_ = false;
}

}  // namespace Wildmere
