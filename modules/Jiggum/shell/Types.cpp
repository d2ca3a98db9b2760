#include "engine/core/Type.h"
#include "modules/Jiggum/shell/GameState.h"
#include "modules/Jiggum/shell/Jellies.h"
#include "modules/Jiggum/shell/Scenes.h"

using engine::Types;

namespace Jiggum {

TYPES {
  Types::Add<ContentInfo>("Jiggum.ContentInfo");
  Types::Add<MainSceneController>("Jiggum.MainSceneController");
  Types::Add<IntroController>("Jiggum.IntroController");
  Types::Add<Loader>("Jiggum.Loader");
  Types::Add<LoadingAnimation>("Jiggum.LoadingAnimation");
  Types::Add<LoadingController>("Jiggum.LoadingController");
  Types::Add<Jellies>("Jiggum.Jellies");
  Types::Add<ActivationCountLimiter>("Jiggum.ActivationCountLimiter");
}

}  // namespace Jiggum
