/*
 * Throws a blob of paint from one place to another. StartShot copies the template, colours ball
 * and trail and starts Fly on the copy; Fly gets three points from Arc, follows the curve through
 * them and then splashes and paints the block.
 */
#include "modules/Gizmoro/effects/PaintManShot.h"

#include "engine/core/Time.h"
#include "engine/render/Renderer.h"
#include "engine/scene/World.h"
#include "framework/play/navigation/SceneObjectUtil.h"
#include "modules/Gizmoro/effects/PaintSplatter.h"
#include "modules/Gizmoro/map/World.h"
#include "modules/Gizmoro/sounds/Sounds.h"
#include "toolkit/visit/Visit.h"

using namespace engine;

namespace Gizmoro {

Vector3 PaintManShot::CatmullRomStep(const Vector3 (&p)[3], float t) {
  // The parabola through the three points. The weights add up to 1: at 0.25 they are 0.375, 0.75
  // and -0.125.
  return p[0] * (2 * (t - 0.5f) * (t - 1)) + p[1] * (-4 * t * (t - 1)) + p[2] * (2 * t * (t - 0.5f));
}
void PaintManShot::Arc(const Vector3& source, const Vector3& target, Vector3 (&points)[3]) {
  points[0] = source;
  points[2] = target;
  // Between heights 1 and 3 the middle lies at 10.
  points[1] = (source + target) / 2 + Vector3(0, shotHeight, 0);
}

void PaintManShot::StartShot(int blockColor, const Vector3& source, const Vector3& target) {
  Ref<SceneObject> original = Toolkit::Visit::Load<SceneObject>("effects/PaintManShot.template");
  Ref<SceneObject> object = MirelNavigation::SceneObjectUtil::Instantiate(original);
  object->SetPosition(source);
  Ref<PaintManShot> shot = object->Get<PaintManShot>();
  PropertyBlock paint;
  paint.SetColor("_Color", World::Instance()->colorForBlockType(blockColor));
  for (const Ref<Renderer>& one : {shot->ball, shot->trail}) one->SetPropertyBlock(paint);
  shot->StartRoutine(shot->Fly(blockColor, source, target));
}

Routine PaintManShot::Fly(int blockColor, Vector3 source, Vector3 target) {
  constexpr float kTrail = 5;  // seconds, in which it fades
  Vector3 points[3];
  Arc(source, target, points);
  // Takes about 0.7 seconds at any distance, so a far shot flies faster.
  for (float t = 0; t < 1; t += 1.4f * Time::DeltaTime()) {
    Owner().SetPosition(CatmullRomStep(points, t));
    co_await EndOfFrame();
  }
  // The third particle system joins only below half a block.
  PaintSplatter::Play("PaintTouchDown", target, World::Instance()->colorForBlockType(blockColor),
                      target.y < 0.5f);
  // Block types are one above the colour's index, since 0 is an empty block.
  World::Instance()->Blocks().paintAtPosition(target, blockColor + 1);
  AudioManager::PlayAny("paintSplash", 2);
  // Only the ball goes now; the object stays until the trail has faded.
  ball->SetEnabled(false);
  DestroyAfter(&Owner(), kTrail);
}

}  // namespace Gizmoro
