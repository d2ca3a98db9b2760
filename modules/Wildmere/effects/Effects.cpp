#include "modules/Wildmere/effects/Effects.h"

#include "engine/animation/Easing.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Wildmere/effects/AudioHub.h"

using namespace engine;

namespace Wildmere {

void Effects::Fields(FieldVisitor& f) { f("m_Effects", m_Effects), f("m_Trail", m_Trail); }

void Effects::Fire(const std::string& name, const Vector3& at, const Color* color) {
  if (!Instance()) return;
  for (const Effect& effect : Instance()->m_Effects) {
    if (effect.name != name) continue;
    EmitParams params;
    params.position = at;
    params.applyShapeToPosition = true;
    if (color) params.startColor = *color;
    return effect.system->Emit(params, RoundToInt(Random::Range(effect.count.x, effect.count.y)));
  }
  Log::Warning("There is no effect " + name + ".");
}

void Effects::FireLater(const std::string& name, const Vector3& at, float seconds) {
  if (Instance()) Instance()->CallAfter(seconds, [name, at] { Fire(name, at); });
}

void Effects::Mark(const std::string& name, const Vector3& at, float bursts) {
  if (Random::Value() < bursts * Time::DeltaTime()) Fire(name, at);
}

void Effects::MakeTrails(const Vector3& from, const Vector3& to, float duration) {
  if (!Instance()) return;
  const Vector3 side = Cross({0, 1, 0}, (to - from).Normalized());
  for (float lean : {0.0f, 1.0f, -1.0f}) {
    Ref<SceneObject> object = Instantiate(Instance()->m_Trail.Get(), &Instance()->Owner());
    object->SetPosition(from);
    Ref<AnimalTrail> trail = object->GetOrAdd<AnimalTrail>();
    trail->From = from;
    trail->To = to;
    trail->Duration = duration;
    trail->Middle = to + Vector3(0, lean == 0 ? 22.0f : 14.0f, 0) + side * (lean * 14);
  }
  AudioHub::Play("NewAnimalAppeardSwish");
}

void AnimalTrail::OnFrame() {
  timer_ += Time::DeltaTime();
  float way = EaseInOut(Easing::kSine, Clamp01(timer_ / Duration));
  Owner().SetPosition(Lerp(Lerp(From, Middle, way), Lerp(Middle, To, way), way));
  if (timer_ > Duration + 0.5f) Destroy(&Owner());
}

}  // namespace Wildmere
