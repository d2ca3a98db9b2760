/*
 * Registers the start configuration, its loader and DebugInstantiator with the engine's Types.
 */
#include "engine/core/Type.h"
#include "modules/Rollmira/debug/StartConfiguration.h"

using engine::Types;

namespace Rollmira {

TYPES { Types::Add<SceneStartEditorConfiguration, SceneStartEditorConfigurationLoader, DebugInstantiator>(); }

}  // namespace Rollmira
