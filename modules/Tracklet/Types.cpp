/*
 * Registers the classes that Toy.h declares, without the plain Scenes constants, in engine::Types.
 */
#include "engine/core/Type.h"
#include "modules/Tracklet/Toy.h"

using engine::Types;

namespace Tracklet {

TYPES {
  Types::Add<ContentInfo, MainSceneController, SceneBeforeContentHandler, ProjectNavigator,
             GameSceneController>();
}

}  // namespace Tracklet
