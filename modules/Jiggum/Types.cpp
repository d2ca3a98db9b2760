/*
 * Registers the four types from Toy.h with the engine.
 */
#include "engine/core/Type.h"
#include "modules/Jiggum/Toy.h"

using engine::Types;

namespace Jiggum {

TYPES { Types::Add<ContentInfo, MainSceneController, SceneCover, IntroController>(); }

}  // namespace Jiggum
