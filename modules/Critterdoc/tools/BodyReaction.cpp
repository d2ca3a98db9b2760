/*
 * Rewinds the reaction clip first, so that a second touch during a reaction starts it over, then
 * queues the idle clip; without an animal or an Animation nothing happens.
 */
#include "modules/Critterdoc/tools/BodyReaction.h"

#include "engine/animation/Animation.h"

using namespace engine;

namespace Critterdoc {

void React(const Ref<SceneObject>& animal, const std::string& prefix, float fade, float fadeBack) {
  Ref<Animation> body = animal ? animal->GetBelow<Animation>() : nullptr;
  if (!body) return;
  body->Rewind(prefix + "MinigameInteract");
  body->CrossFade(prefix + "MinigameInteract", fade);
  body->CrossFadeQueued(prefix + "MinigameIdle", fadeBack);
}

}  // namespace Critterdoc
