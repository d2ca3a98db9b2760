#include "engine/core/Type.h"
#include "modules/Facelet/Toy.h"
#include "modules/Facelet/game/MenuScene.h"

using engine::Types;

namespace Facelet {

TYPES {
  Types::Add<ContentInfo, FadeIn, IntroScene, IntroSceneActivator, MainSceneController, MenuScene,
             MoviePlayer>();
}

}  // namespace Facelet
