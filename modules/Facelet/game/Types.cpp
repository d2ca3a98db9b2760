#include "engine/core/Type.h"
#include "modules/Facelet/game/Entry.h"
#include "modules/Facelet/game/MenuScene.h"

using engine::Types;

namespace Facelet {

TYPES {
  Types::Add<ContentInfo>("Facelet.ContentInfo");
  Types::Add<FadeIn>("Facelet.FadeIn");
  Types::Add<IntroScene>("Facelet.IntroScene");
  Types::Add<IntroSceneActivator>("Facelet.IntroSceneActivator");
  Types::Add<MainSceneController>("Facelet.MainSceneController");
  Types::Add<MenuScene>("Facelet.MenuScene");
  Types::Add<MoviePlayer>("Facelet.MoviePlayer");
}

}  // namespace Facelet
