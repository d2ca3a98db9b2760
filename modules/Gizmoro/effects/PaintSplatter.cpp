#include "modules/Gizmoro/effects/PaintSplatter.h"

#include "engine/core/Random.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/scene/World.h"
#include "framework/mirelnavigation/SceneObjectUtil.h"
#include "modules/Gizmoro/map/LoadAsset.h"

using namespace engine;

namespace Gizmoro {

void PaintSplatter::Play(const Vector3& place, const Color& color, int drops) {
  Ref<SceneObject> original = LoadAsset<SceneObject>("Splatter.template");
  if (!original) return;
  Ref<SceneObject> object = MirelNavigation::SceneObjectUtil::Instantiate(original);
  object->SetPosition(place);
  Ref<ParticleSystem> paint = object->Get<ParticleSystem>();
  for (int i = 0; i < drops; ++i) {
    EmitParams drop;
    drop.startColor = color;
    Vector2 way = Random::InsideCircle() * 3;
    drop.velocity = Vector3(way.x, Random::Range(2.f, 5.f), way.y);
    drop.position = paint->Owner().Position();
    paint->Emit(drop);
  }
  DestroyAfter(object.Get(), 3);
}

}  // namespace Gizmoro
