/*
 * Finds an effect among the children of this object by name and type, then passes the call on to
 * it.
 */
#include "modules/Wildmere/effects/Effects.h"

#include "engine/core/Log.h"

using namespace engine;

namespace Wildmere {

template <class T>
Ref<T> Effects::Find(const std::string& name) {
  // Silent before the object exists, in contrast to a wrong name.
  if (!Instance()) return nullptr;
  if (const Ref<SceneObject> object = Instance()->Owner().FindChild(name))
    if (const Ref<T> effect = object->Get<T>()) return effect;
  // Reached when the child is missing and also when it lacks the wanted component.
  Log::Warning("There is no effect " + name + ".");
  return nullptr;
}

void Effects::Fire(const std::string& name, const Vector3& at, const EffectStart& start) {
  if (const Ref<OneShotEffect> effect = Find<OneShotEffect>(name)) effect->Fire(at, start);
}
void Effects::MarkAtPos(const std::string& name, const Vector3& at) {
  if (const Ref<EffectMarker> effect = Find<EffectMarker>(name)) effect->MarkAtPos(at);
}

}  // namespace Wildmere
