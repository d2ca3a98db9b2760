#pragma once
#include <string>

#include "engine/scene/SceneObject.h"

namespace Critterdoc {

// The animal of that name acts with its whole body, "<prefix>MinigameInteract", and then rests again,
// "<prefix>MinigameIdle".
void React(const engine::Ref<engine::SceneObject>& animal, const std::string& prefix, float fade = 0.2f,
           float fadeBack = 0.3f);

}  // namespace Critterdoc
