#include "engine/core/Type.h"
#include "modules/Simmerly/flow/AudioHubs.h"
#include "modules/Simmerly/flow/FadeQuad.h"
#include "modules/Simmerly/flow/MusicPlayer.h"
#include "modules/Simmerly/flow/Scenes.h"
#include "modules/Simmerly/flow/StartMenuTest.h"

using engine::Types;

namespace Simmerly {

TYPES {
  Types::Add<ContentInfo>("Simmerly.ContentInfo");
  Types::Add<MainSceneController>("Simmerly.MainSceneController");
  Types::Add<IntroController>("Simmerly.IntroController");
  Types::Add<FadeQuad>("Simmerly.FadeQuad");
  Types::Add<MusicPlayer>("Simmerly.MusicPlayer");
  Types::Add<SelectionAudioHub>("Simmerly.SelectionAudioHub");
  Types::Add<GameAudioHub>("Simmerly.GameAudioHub");
  Types::Add<CharacterSelectButton>("Simmerly.CharacterSelectButton");
  Types::Add<StartMenuTest>("Simmerly.StartMenuTest");
  Types::Add<MenuButton>("Simmerly.MenuButton");
  Types::Add<Loading>("Simmerly.Loading");
}

}  // namespace Simmerly
