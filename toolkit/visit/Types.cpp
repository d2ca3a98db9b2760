/*
 * Adds the three classes of a visit that content can place to the engine's types.
 */
#include "engine/core/Type.h"
#include "toolkit/visit/BackKey.h"
#include "toolkit/visit/FirstScene.h"
#include "toolkit/visit/ToyInfo.h"
#include "toolkit/visit/Visit.h"

using engine::Types;

namespace Toolkit {

TYPES { Types::Add<BackKey, FirstScene, VisitButton>(); }

}  // namespace Toolkit
