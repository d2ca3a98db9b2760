/*
 * Moves a tool through its life on screen: in to a resting pose, back to it when asked, and out
 * again to be destroyed. MovePose does the moving for each of these, spread over frames. The pose
 * in rest is shared state: OnCreate fills it, ObjIn renews it on arrival, and SlideBack and
 * TurnTowards read it. StopSliding ends routines by the names they were started under, so it
 * leaves ObjOut, which has none, running.
 */
#include "modules/Critterdoc/tools/SlidingTool.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Time.h"
#include "engine/scene/World.h"
#include "modules/Critterdoc/touch/ViewPlane.h"
#include "toolkit/motion/Follow.h"

using namespace engine;

namespace Critterdoc {

Routine MovePose(Ref<SceneObject> object, Pose to, float seconds, EaseSide side) {
  Pose from = Pose::Of(*object);
  double start = Time::Now();
  // The object is checked again after each wait, since it may be destroyed while it moves.
  for (float t = 0; t < 1 && object; co_await NextFrame()) {
    // Progress comes from the clock and not from counted frames, so a slow device takes larger
    // steps in the same time. The cap at 1 ends the loop.
    t = std::min(Ease(Easing::kCubic, side, static_cast<float>(Time::Now() - start) / seconds), 1.f);
    object->SetPosition(Lerp(from.position, to.position, t));
    object->SetRotation(Lerp(from.rotation, to.rotation, t));
  }
}

Routine ComeIntoReach(Ref<SceneObject> tool) {
  constexpr float kSeconds = 0.25f;
  const Vector3 here = tool->Position();
  const Vector2 seen = ScreenPoint(here), free = InReach(seen);
  // A difference of one pixel or less counts as in reach, so rounding starts no movement.
  if (Distance(seen, free) > 1)
    co_await MovePose(tool, {WorldPoint(free, here.z), tool->Rotation()}, kSeconds, EaseSide::kInOut);
}

void SlidingTool::Fields(FieldVisitor& f) {
  Pickable::Fields(f);
  f("InTransform", InTransform), f("OutTransform", OutTransform), f("PickAudioClips", PickAudioClips),
      f("InAudioClip", InAudioClip), f("FinishAudioClip", FinishAudioClip),
      f("CancelAudioClip", CancelAudioClip), f("inAudioDelay", inAudioDelay), f("inTime", inTime),
      f("outTime", outTime), f("followSpeed", followSpeed);
}

void SlidingTool::OnCreate() { rest = Pose::Of(InTransform ? *InTransform : Owner()); }

void SlidingTool::OnStart() {
  Pickable::OnStart();
  MyAudio = GetBelow<AudioSource>();
  if (!MyAudio) {
    MyAudio = Owner().Add<AudioSource>();
    MyAudio->SetPlayOnStart(false);
  }
}

Routine SlidingTool::ObjIn(float delay) {
  co_await Seconds(delay);
  co_await MovePose(&Owner(), Pose::Of(*InTransform), inTime, EaseSide::kOut);
  rest = Pose::Of(Owner());
}

Routine SlidingTool::ObjOut() {
  busy = true;
  co_await MovePose(&Owner(), Pose::Of(*OutTransform), outTime, EaseSide::kIn);
  Destroy(&Owner());
}

void SlidingTool::StopSliding() {
  StopRoutine("ObjIn");
  StopRoutine("ResetObjPos");
  StopRoutine("ComeIntoReach");
}

float SlidingTool::FinishThis() {
  Say(MyAudio, FinishAudioClip);
  return Leave();
}

float SlidingTool::Leave() {
  // The caller gets the time until the tool is gone: outTime if it slides away, 0 if there is
  // nowhere to slide to and it is destroyed at once.
  if (OutTransform) {
    StartRoutine(ObjOut());
    return outTime;
  }
  Destroy(&Owner());
  return 0;
}

void SlidingTool::Follow(Vector2 screen, float z) {
  Owner().SetPosition(
      Toolkit::Follow(Owner().Position(), WorldPoint(screen, z), followSpeed, Time::DeltaTime()));
}

float SlidingTool::DistanceTo(const SceneObject& goal) const {
  Vector3 here = Owner().Position();
  // The goal is first shifted along the line of sight to the tool's own depth, so a gap in depth
  // alone adds nothing.
  return Distance(here.XY(), SeenAt(goal.Position(), here.z).XY());
}

void SlidingTool::TurnTowards(const SceneObject& goal, float radius) {
  float way = DistanceTo(goal), edge = LeftEdge(Owner().Position().z);
  // With radius 1, edge -5 and way 2 this is (4 - 1) / 25 = 0.12, so the tool is turned 88 percent
  // towards the goal. Within the radius it is negative and the turn is complete; from 1 upwards
  // the resting rotation stays. Squaring removes the sign of the left edge.
  float far = (way * way - radius * radius) / (edge * edge);
  Owner().SetRotation(Lerp(rest.rotation, goal.Rotation(), far < 0 ? 1 : 1 - std::min(far, 1.f)));
}

}  // namespace Critterdoc
